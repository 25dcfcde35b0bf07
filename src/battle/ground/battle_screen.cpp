/*
 * Returns the camera to the view that sideView chooses, side or back.
 */
#include "battle/ground/battle_screen.h"

#include "core/global/global_data.h"

void BattleScreen::MoveCameraBack() {
    CameraChange(Data::GlobalData::Instance()->appData.sideView ? CameraPositon::Side : CameraPositon::Back);
}
