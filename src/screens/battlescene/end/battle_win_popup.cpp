/*
 * Shows what a won battle has brought: experience, gold, items, perhaps a caught pet, and the
 * fighters with their gains. Open copies the reward and puts the summoner in front of the pets in
 * fighters_; Opened fills everything in and then opens the level-up popup if a pet has grown.
 * Meanwhile the sheets are transparent, until the closed event of that popup calls Return. Rows
 * are numbered through fighters_, but the level-up popup numbers only grown pets, so ItemTouch
 * converts between the two.
 */
#include "screens/battlescene/end/battle_win_popup.h"

#include <algorithm>
#include <cmath>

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

// The grid that shows so many cells largest in a room: cells in a line, and their scale.
struct Lines {
    int perLine;
    float scale;
};

// Tries one to three lines and takes the scale at which both width and height fit. Eight cells of
// 100 by 100 in a room of 600 by 240 fit at 0.75 in one line, at 1.2 in two and at 0.8 in three,
// so the result is four per line at 1.2.
Lines LargestLines(int count, Vec2 cell, Vec2 room) {
    constexpr float LARGEST = 1.7f, LEAST = 0.74f;  // what is smaller scrolls
    constexpr float WORTH_A_LINE = 1.15f;
    Lines best{std::max(count, 1), 0};
    for (int lines = 1; lines <= 3; ++lines) {
        // Rounds up, so the last line may be shorter: five cells in two lines make three per line.
        const int perLine = (std::max(count, 1) + lines - 1) / lines;
        const Vec2 fits = room / (cell * Vec2(perLine, lines));
        const float scale = std::min({fits.x, fits.y, LARGEST});
        // Another line has to make the cells more than 15 percent larger than the best so far; for
        // less the fewer lines stay.
        if (scale > best.scale * WORTH_A_LINE) best = {perLine, scale};
    }
    // The scale stops at LEAST and the width alone decides: a room 600 wide holds eight cells of
    // 100 at 0.74.
    if (best.scale < LEAST) return {static_cast<int>(room.x / (cell.x * LEAST)), LEAST};
    return best;
}

const char* WhereFindsWent(std::optional<Data::AutoSellType> disposal) {
    if (!disposal) return "이번에는 주운 것이 없어요.";
    return disposal == Data::AutoSellType::SELL ? "주운 장비는 바로 팔았어요."
                                                : "주운 장비는 바로 길드에 기부했어요.";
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
    _PetListView->chosen.Add({this, &BattleWinPopup::ItemTouch});
    _BattleLevelUpPopup->closed.Add({this, &BattleWinPopup::Return});
}

void BattleWinPopup::Open(const BattleReward& reward) {
    // Kept as a copy, because the rows and the level-up popup still read it long after the call.
    reward_ = reward;
    fighters_ = reward.pets;
    fighters_.insert(fighters_.begin(), reward.summoner);
    Popup::Open();
}

void BattleWinPopup::Opened() {
    // Without a running battle no boss is known, and the plain victory title is used.
    const std::string boss = BattleMgrBase::Instance ? BattleMgrBase::Instance->beatenBoss : "";
    _Title->SetText(boss.empty() ? DisplayText("승리") : Format(DisplayText("{0} 격파!"), boss));
    _ExpLabel->SetText(Format("EXP +{0:n0}", reward_.exp));
    _ShareLabel->SetText(Format(DisplayText("각자 +{0:n0}"), reward_.summoner.info.nGetExp));
    _GoldLabel->SetText(Format("{0:n0}", reward_.gold));
    // A caught pet takes a cell of its own among the items; ShowFind counts the same way.
    const size_t finds = reward_.items.size() + (reward_.captured ? 1 : 0);
    // Needs fighters_ and the number of finds, and settles lines and scale before the lists are
    // filled.
    ShareHeight(static_cast<int>(finds));
    _PetListView->Fill<PetExpItem>(fighters_.size(), {this, &BattleWinPopup::ShowFighter});
    _ItemListView->Fill<FoundCell>(finds, {this, &BattleWinPopup::ShowFind});
    _NothingFound->SetActive(finds == 0);
    _NothingText->SetText(WhereFindsWent(reward_.disposal));
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    _ButtonGrid->Show(mode && mode->retryAfterWin);
    ShowWinners();
    // Must come before the level-up popup, which makes the sheets transparent again if anyone has
    // grown; the other way round they would show beneath it.
    SetSeen(true);
    OpenBattleLevelUpPopup(0);
}

// The letter is as high as its rows. The goods have all that is left below it, down to the buttons.
void BattleWinPopup::ShareHeight(int finds) const {
    constexpr float HEAD = 72, FOOT = 16, BUTTONS = -254, AIR = 14;
    auto& fighters = static_cast<Grid&>(*_PetListView->Layout());
    // Four fighters stand two by two, any other number three to a line: five make (5 + 2) / 3 = 2
    // rows.
    const int count = static_cast<int>(fighters_.size()), perLine = count == 4 ? 2 : 3;
    fighters.SetPerLine(perLine);
    const int rows = (count + perLine - 1) / perLine;
    _Letter->SetSize({_Letter->Size().x, HEAD + fighters.CellSize().y * static_cast<float>(rows) + FOOT});
    // The lower edge of the letter, measured down from its position by its height.
    const float top = _Letter->Owner().Position().y - _Letter->Size().y;

    auto& goods = static_cast<Grid&>(*_ItemListView->Layout());
    auto* room = _ItemListView->Owner().Get<Widget>();
    // The space between letter and buttons less some air at both ends: with top at 100 it is 100 +
    // 254 - 28 = 326 high, and its middle lies at (100 - 254) / 2 = -77.
    const Vec2 size(room->Size().x, top - BUTTONS - 2 * AIR);
    const Lines lines = LargestLines(finds, goods.CellSize(), size);
    const float used = std::ceil(static_cast<float>(finds) / static_cast<float>(lines.perLine)) *
                       goods.CellSize().y * lines.scale;
    // Shrinks the room to the rows in use so that few goods sit in the middle; more rows than fit
    // keep the full height. Eight finds at four per line, 100 high and scaled by 1.2, use 240.
    room->SetSize({size.x, std::min(size.y, used)});
    _ItemListView->Enlarge(lines.scale);
    goods.SetPerLine(lines.perLine);
    room->Owner().SetPosition({0, (top + BUTTONS) / 2, 0});
    _NothingFound->SetPosition({0, (top + BUTTONS) / 2, 0});
}

// The summoner, and who was caught or else the pet that has come furthest: all have just been there, so their
// models are at hand.
void BattleWinPopup::ShowWinners() const {
    auto stand = [](ModelStage& stage, const std::string& model) {
        const TemplateRef figure = model.empty() ? nullptr : Template::Find(model);
        // An empty name or a model that is not loaded switches the stage off.
        stage.Owner().SetActive(figure != nullptr);
        if (!figure) return;
        stage.Show(*figure);
        stage.SetFoot("own");
    };
    // Among equal levels the first in the list wins, and an empty list gives end, which must not
    // be dereferenced below.
    const auto best =
        std::ranges::max_element(reward_.pets, {}, [](const ExpGain& each) { return each.pet->level(); });
    stand(*_SummonerStage, SummonerLook::Body(Data::UserData::Instance().Gender));
    // A catch goes before the best pet; with neither, the empty name passed below hides the stage.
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
    // Index 0 went to the caught pet, so index 1 is items[0].
    cell.Show(reward_.items[static_cast<size_t>(index - 1)]);
}

// Finds the place of the touched pet among the grown ones by counting those before it. With a
// summoner who has no pet entry, then A without a new level, B and C with some, touching C at
// index 3 gives 1, and the popup's list is B, C.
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
    // Keeps the order of the pets, on which the count in ItemTouch relies.
    for (const ExpGain& each : reward_.pets)
        if (each.info.nLevelUpCount > 0) grown.push_back(each);
    // Nobody has grown, so the sheets stay visible.
    if (grown.empty()) return;
    SetSeen(false);
    _BattleLevelUpPopup->Open(std::move(grown), first);
}

void BattleWinPopup::Frame() {
    // The signal can arrive after Opened has written its line, and then replaces it.
    if (areFindsKept.Take()) _NothingText->SetText("주운 장비는 가방에 있어요.");
}

void BattleWinPopup::CloseLevelUps() {
    _BattleLevelUpPopup->Close();
}

void BattleWinPopup::SetSeen(bool isSeen) {
    // Only the alpha changes; the sheets stay active underneath.
    for (const Ref<Panel>& sheet : _Sheets) sheet->SetAlpha(isSeen ? 1 : 0);
}

void BattleWinPopup::Return() {
    SetSeen(true);
    _PetListView->Refresh();  // the bars have filled unseen
}

}  // namespace BattleUI
