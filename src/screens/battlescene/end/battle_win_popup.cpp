#include "screens/battlescene/end/battle_win_popup.h"

#include <algorithm>

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/stage/battle_modes.h"
#include "battle/look/summoner/summoner_look.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/layout/template.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/battlescene/end/battle_level_up_popup.h"
#include "screens/battlescene/end/battle_lose_popup.h"
#include "screens/battlescene/end/pet_exp_item.h"
#include "ui/items/item_portrait.h"
#include "ui/pets/pet_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/stage/model_stage.h"

namespace BattleUI {

COMPONENT(FoundCell)
COMPONENT(BattleWinPopup)

namespace {

// Rows share the height that the letter has for them; a lone one stands in its middle.
void ShareRows(Grid& grid, int count) {
    constexpr float ROOM = 196, LOWEST = 66;
    const int rows = (count + grid.PerLine() - 1) / grid.PerLine();
    grid.SetCellSize({grid.CellSize().x, std::max(ROOM / static_cast<float>(rows), LOWEST)});
}

}  // namespace

void FoundCell::Show(const std::shared_ptr<Data::ItemDataBase>& item) {
    _Pet->Owner().SetActive(false);
    _Item->SetItemInfo(item);
    _Item->ExplainAtTouch();
}

void FoundCell::Show(const std::shared_ptr<PetData>& pet) {
    _Item->Owner().SetActive(false);
    _Pet->Owner().SetActive(true);
    _Pet->SetPetInfo(pet);
    _Pet->SetEntryMark(false);
}

void BattleWinPopup::Created() {
    for (const Ref<CellGrid>& list : _PetListView) list->chosen.Add({this, &BattleWinPopup::ItemTouch});
    _BattleLevelUpPopup->closed.Add({this, &BattleWinPopup::Return});
}

void BattleWinPopup::Open(const BattleReward& reward) {
    reward_ = reward;
    fighters_ = reward.pets;
    fighters_.insert(fighters_.begin(), reward.summoner);
    Popup::Open();
}

void BattleWinPopup::Opened() {
    constexpr size_t FEW = 4;
    const std::string boss = BattleMgrBase::Instance ? BattleMgrBase::Instance->beatenBoss : "";
    _Title->SetText(boss.empty() ? DisplayText("승리") : Format(DisplayText("{0} 격파!"), boss));
    _ExpLabel->SetText(Format("EXP +{0:n0}", reward_.exp));
    _ShareLabel->SetText(Format(DisplayText("각자 +{0:n0}"), reward_.summoner.info.nGetExp));
    _GoldLabel->SetText(Format("{0:n0}", reward_.gold));
    for (size_t i = 0; i < _PetListView.size(); ++i) {
        CellGrid* list = _PetListView[i].get();
        const bool isUsed = (fighters_.size() > FEW) == (i == 1);
        list->Owner().SetActive(isUsed);
        if (!isUsed) continue;
        if (auto* grid = list->Owner().Get<Grid>()) ShareRows(*grid, static_cast<int>(fighters_.size()));
        list->Fill<PetExpItem>(fighters_.size(), {this, &BattleWinPopup::ShowFighter});
    }
    const size_t finds = reward_.items.size() + (reward_.captured ? 1 : 0);
    _ItemListView->Fill<FoundCell>(finds, {this, &BattleWinPopup::ShowFind});
    _NothingFound->SetActive(finds == 0);
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    _ButtonGrid->Show(mode && mode->retryAfterWin);
    ShowWinners();
    SetSeen(true);
    OpenBattleLevelUpPopup(0);
}

// The summoner, and who was caught or else the pet that has come furthest: all have just been there, so their
// models are at hand.
void BattleWinPopup::ShowWinners() const {
    auto stand = [](ModelStage& stage, const std::string& model) {
        const TemplateRef figure = model.empty() ? nullptr : Template::Find(model);
        stage.Owner().SetActive(figure != nullptr);
        if (!figure) return;
        stage.Show(*figure);
        stage.SetFoot("own");
    };
    const auto best =
        std::ranges::max_element(reward_.pets, {}, [](const ExpGain& each) { return each.pet->level(); });
    stand(*_SummonerStage, SummonerLook::Body(Data::UserData::Instance().Gender));
    const PetData* beside = reward_.captured             ? reward_.captured.get()
                            : best == reward_.pets.end() ? nullptr
                                                         : best->pet.get();
    stand(*_PetStage, beside ? std::to_string(beside->model_idx) : "");
}

void BattleWinPopup::Closed() {
    _BattleLevelUpPopup->Close();
    _BattleLevelUpPopup->Owner().SetActive(false);
}

void BattleWinPopup::ShowFighter(PetExpItem& row, int index) {
    row.SetExpInfo(fighters_[static_cast<size_t>(index)]);
}

// Whoever was caught comes first.
void BattleWinPopup::ShowFind(FoundCell& cell, int index) {
    if (!reward_.captured) return cell.Show(reward_.items[static_cast<size_t>(index)]);
    if (index == 0) return cell.Show(reward_.captured);
    cell.Show(reward_.items[static_cast<size_t>(index - 1)]);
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
    if (grown.empty()) return;
    SetSeen(false);
    _BattleLevelUpPopup->Open(std::move(grown), first);
}

void BattleWinPopup::SetSeen(bool isSeen) {
    for (const Ref<Panel>& sheet : _Sheets) sheet->SetAlpha(isSeen ? 1 : 0);
}

void BattleWinPopup::Return() {
    SetSeen(true);
    for (const Ref<CellGrid>& list : _PetListView)
        if (list->Owner().ActiveSelf()) list->Refresh();  // the bars have filled unseen
}

}  // namespace BattleUI
