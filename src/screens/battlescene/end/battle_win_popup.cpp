#include "screens/battlescene/end/battle_win_popup.h"

#include <algorithm>

#include "battle/flow/stage/battle_modes.h"
#include "battle/look/summoner/summoner_look.h"
#include "data/model/user_data.h"
#include "engine/layout/template.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/end/battle_level_up_popup.h"
#include "screens/battlescene/end/battle_lose_popup.h"
#include "screens/battlescene/end/pet_exp_item.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"

namespace BattleUI {

COMPONENT(BattleWinPopup)

void BattleWinPopup::Created() {
    for (const Ref<CellGrid>& list : _PetListView)
        if (list) list->chosen.Add({this, &BattleWinPopup::ItemTouch});
}

void BattleWinPopup::Open(const BattleReward& reward) {
    reward_ = reward;
    fighters_ = reward.pets;
    fighters_.insert(fighters_.begin(), reward.summoner);
    Popup::Open();
}

void BattleWinPopup::Opened() {
    constexpr size_t FEW = 4, TWO_ROWS = 6;
    if (_ExpLabel) _ExpLabel->SetText(Format("EXP +{0:n0}", reward_.exp));
    if (_GoldLabel) _GoldLabel->SetText(Format("{0:n0}", reward_.gold));
    for (size_t i = 0; i < _PetListView.size(); ++i) {
        CellGrid* list = _PetListView[i].get();
        if (!list) continue;
        const bool isUsed = (fighters_.size() > FEW) == (i == 1);
        list->Owner().SetActive(isUsed);
        if (!isUsed) continue;
        if (auto* grid = list->Owner().Get<Grid>())
            grid->SetCellSize({grid->CellSize().x, fighters_.size() > TWO_ROWS ? 66 : 98});
        list->Fill<PetExpItem>(fighters_.size(), {this, &BattleWinPopup::ShowFighter});
    }
    if (_ItemListView)
        _ItemListView->Fill<ItemPortrait>(reward_.items.size(), {this, &BattleWinPopup::ShowItem});
    if (_NothingFound) _NothingFound->SetActive(reward_.items.empty());
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    if (_ButtonGrid) _ButtonGrid->Show(mode && mode->retryAfterWin);
    ShowWinners();
    OpenBattleLevelUpPopup(0);
}

// The summoner, and the pet that has come furthest: both have just fought, so their models are at hand.
void BattleWinPopup::ShowWinners() const {
    auto stand = [](const Ref<ModelStage>& stage, const std::string& model) {
        const TemplateRef figure = model.empty() ? nullptr : Template::Find(model);
        if (!stage) return;
        stage->Owner().SetActive(figure != nullptr);
        if (!figure) return;
        stage->Show(*figure);
        stage->SetFoot("own");
    };
    const auto best =
        std::ranges::max_element(reward_.pets, {}, [](const ExpGain& each) { return each.pet->level(); });
    stand(_SummonerStage, SummonerLook::Body(Data::UserData::Instance().Gender));
    stand(_PetStage, best == reward_.pets.end() ? "" : std::to_string(best->pet->model_idx));
}

void BattleWinPopup::Closed() {
    if (!_BattleLevelUpPopup) return;
    _BattleLevelUpPopup->Close();
    _BattleLevelUpPopup->Owner().SetActive(false);
}

void BattleWinPopup::ShowFighter(PetExpItem& row, int index) {
    row.SetExpInfo(fighters_[static_cast<size_t>(index)]);
}

void BattleWinPopup::ShowItem(ItemPortrait& cell, int index) {
    cell.SetItemInfo(reward_.items[static_cast<size_t>(index)]);
    cell.SetEnableTooltip(true, false);
}

void BattleWinPopup::ItemTouch(int index) {
    const ExpGain& touched = fighters_[static_cast<size_t>(index)];
    if (!touched.pet || touched.info.nLevelUpCount <= 0) return;
    int before = 0;
    for (int i = 0; i < index; ++i)
        if (fighters_[static_cast<size_t>(i)].pet && fighters_[static_cast<size_t>(i)].info.nLevelUpCount > 0)
            ++before;
    OpenBattleLevelUpPopup(before);
}

void BattleWinPopup::OpenBattleLevelUpPopup(int first) {
    std::vector<ExpGain> grown;
    for (const ExpGain& each : reward_.pets)
        if (each.info.nLevelUpCount > 0) grown.push_back(each);
    if (!grown.empty() && _BattleLevelUpPopup) _BattleLevelUpPopup->Open(std::move(grown), first);
}

}  // namespace BattleUI
