#include "screens/battlescene/end/battle_lose_popup.h"

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/stage/battle_modes.h"
#include "engine/scene/object.h"
#include "engine/toolkit/tween/tweens.h"
#include "ui/pieces/window/on_off.h"

namespace BattleUI {

COMPONENT(ResultButtons)
COMPONENT(BattleLosePopup)

void ResultButtons::Show(bool hasRetry) {
    ShowPair(_Exit, !hasRetry);
    if (_Retry) _Retry->SetActive(hasRetry);
}

void BattleLosePopup::Opened() {
    constexpr float TO_FALL = 0.9f;  // seconds: one sees the summoner tip over
    if (auto* fade = Owner().Get<TweenAlpha>()) fade->SetDelay(BattleMgrBase::Instance ? TO_FALL : 0);
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    if (_ButtonGrid) _ButtonGrid->Show(mode && mode->retryAfterLoss);
}

}  // namespace BattleUI
