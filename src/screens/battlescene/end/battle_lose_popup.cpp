/*
 * Fills the popup after a lost battle with advice, two figures and the ways out. ResultButtons
 * offers either a retry with its price or only the exit, and serves the win popup as well. Both
 * classes read the mode from comingBattle, so that must still describe the battle just fought.
 */
#include "screens/battlescene/end/battle_lose_popup.h"

#include "battle/around/defeat.h"
#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "battle/look/summoner/summoner_look.h"
#include "core/global/belongings.h"
#include "data/model/user_data.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/window/shown.h"

namespace BattleUI {

COMPONENT(ResultButtons)
COMPONENT(BattleLosePopup)

void ResultButtons::Created() {
    Belongings::changed.Add({this, &ResultButtons::ShowPrice});  // a new level brings new energy
}

void ResultButtons::Show(bool hasRetry) {
    ShowPair(_Exit, !hasRetry);
    _Retry->SetActive(hasRetry);
    ShowPrice();
}

void ResultButtons::ShowPrice() {
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    const auto price = mode ? PriceOf(*mode, comingBattle.stageIdx) : std::nullopt;
    // Without a known mode or a price the label keeps its former content.
    if (price) _Price->ShowEntry(*price);
}

void BattleLosePopup::Opened() {
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    // An unknown mode offers no retry.
    _ButtonGrid->Show(mode && mode->retryAfterLoss);
    _Advice->SetText(Defeat::Last().Advice());
    ShowBoth();
}

void BattleLosePopup::ShowBoth() const {
    const Data::UserData& user = Data::UserData::Instance();
    // She has just stood in the battle, so her model is at hand.
    const TemplateRef summoner = Template::Find(SummonerLook::Body(user.Gender));
    // A stage without a model is switched off rather than left empty.
    _SummonerStage->Owner().SetActive(summoner != nullptr);
    if (summoner) _SummonerStage->Show(*summoner);
    _SummonerStage->SetFoot("own");
    const std::shared_ptr<PetData> friendly = user.GetRepresentPet();
    _PetStage->Owner().SetActive(friendly != nullptr);
    // The turn waits in the callback, because the model may not be there yet when ShowPet returns.
    if (friendly) _PetStage->ShowPet(*friendly, {this, [this](Object&) { _PetStage->Face(true); }});
}

}  // namespace BattleUI
