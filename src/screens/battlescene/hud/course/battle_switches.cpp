/*
 * Flips three settings and shows each as a pair of objects. A click changes the stored value first
 * and then calls Refresh, which reads all of them back: automatic play from ZoneManager, the other
 * two from GlobalData. Automatic play and the side view are also passed on to what is running, the
 * battle and its camera.
 */
#include "screens/battlescene/hud/course/battle_switches.h"

#include "battle/around/zone_manager.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "core/global/global_data.h"
#include "data/battle/coming_battle.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "screens/battlescene/stage/battle_camera.h"
#include "ui/pieces/window/shown.h"

COMPONENT(BattleSwitches)

using Data::AppData, Data::GlobalData;

void BattleSwitches::Refresh() {
    const GlobalData& global = *GlobalData::Instance();
    ShowPair(_Auto, ZoneManager::Instance().IsBattleAuto());
    ShowPair(_SideView, global.appData.sideView);
    ShowPair(_AutoRetry, global.isAutoRetry);
    _AutoRetryParent->SetActive(comingBattle.battleMode == BattleMode::Chellenge ||
                                comingBattle.battleMode == BattleMode::BossStage);
    // Only after the retry switch has been shown or hidden, so that the row closes or opens its
    // gap.
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
}

void BattleSwitches::OnClickAuto() {
    // The second click of a quick pair would switch it straight back.
    if (Touch::Current().isRepeated) return;
    ZoneManager& zone = ZoneManager::Instance();
    zone.SetBattleAuto(!zone.IsBattleAuto());
    Refresh();
    // Outside a battle the choice just stays with the zone.
    if (BattleMgrBase::Instance) BattleMgrBase::Instance->PlayerSetAuto(zone.IsBattleAuto());
}

void BattleSwitches::OnClickSideView() {
    GlobalData& global = *GlobalData::Instance();
    global.Change(&AppData::sideView, !global.appData.sideView);
    Refresh();
    // Who catches a young monster is seen from close by; the choice holds from the next battle on.
    const BattleMgrBase* battle = BattleMgrBase::Instance;
    BattleScreen* screen = BattleScreen::current;
    if (!screen || (battle && !battle->IsFought())) return;
    // An open panel keeps its room.
    const BattleCamera* camera = BattleCamera::current.get();
    // Only a camera at its basic place is set there anew. One elsewhere, or none, takes the other
    // way.
    if (camera && camera->GetPosition() == CameraPositon::Basic)
        screen->CameraChange(CameraPositon::Basic);
    else
        screen->MoveCameraBack();
}

void BattleSwitches::OnClickAutoRetry() {
    if (Touch::Current().isRepeated) return;
    GlobalData& global = *GlobalData::Instance();
    global.isAutoRetry = !global.isAutoRetry;
    Refresh();
}
