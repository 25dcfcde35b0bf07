#include "screens/battlescene/end/battle_lose_popup.h"

#include "battle/flow/stage/battle_modes.h"
#include "engine/scene/object.h"
#include "ui/pieces/window/shown.h"

namespace BattleUI {

COMPONENT(ResultButtons)
COMPONENT(BattleLosePopup)

void ResultButtons::Show(bool hasRetry) {
    ShowPair(_Exit, !hasRetry);
    _Retry->SetActive(hasRetry);
}

void BattleLosePopup::Opened() {
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    _ButtonGrid->Show(mode && mode->retryAfterLoss);
}

}  // namespace BattleUI
