/*
 * Turns the stored speed of the stage or the arena into the scale of the game's time and into the
 * one picture that is lit. A touch first stores the next speed and then goes through Apply, so the
 * stored setting decides both. Lock and a beaten summoner put the scale back to 1 but leave the
 * setting alone, and so a later Apply finds the choice again.
 */
#include "screens/battlescene/hud/course/speed_control.h"

#include <utility>

#include "battle/flow/player_mgr_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/touch/button.h"

COMPONENT(SpeedControl)

using Data::AppData, Data::GlobalData;

namespace {

int AppData::* Setting(SpeedControl::Battle battle) {
    return battle == SpeedControl::Battle::Arena ? &AppData::colosseumSpeed : &AppData::battleSpeed;
}

}  // namespace

void SpeedControl::Apply() {
    const int speed = GlobalData::Instance()->appData.*Setting(battle);
    if (auto* button = Owner().Get<Button>()) button->SetInteractive(true);
    Show(speed);
    if (speed == 0 || speed == 1) Time::SetScale(speed == 1 ? 2 : 1);
}

void SpeedControl::Lock() {
    if (auto* button = Owner().Get<Button>()) button->SetInteractive(false);
    Show(0);
    Time::SetScale(1);
}

void SpeedControl::Frame() {
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const bool isBeaten = side && side->_Summoner && side->_Summoner->GetState().NOW_HP <= 0;
    // exchange hands back the state of the frame before, so the rest runs only when it turns. A
    // summoner who has life again gets the chosen speed back through Apply.
    if (std::exchange(isBeaten_, isBeaten) == isBeaten) return;
    if (isBeaten)
        Time::SetScale(1);
    else
        Apply();
}

void SpeedControl::Show(int speed) {
    if (speed < 0 || static_cast<size_t>(speed) >= _Speed.size()) return;
    for (size_t i = 0; i < _Speed.size(); ++i) _Speed[i]->SetActive(i == static_cast<size_t>(speed));
}

void SpeedControl::OnClickSpeedChange() {
    GlobalData& global = *GlobalData::Instance();
    global.Change(Setting(battle), Next(global.appData.*Setting(battle)));
    Apply();
}

void SpeedControl::Destroyed() {
    Time::SetScale(1);
}
