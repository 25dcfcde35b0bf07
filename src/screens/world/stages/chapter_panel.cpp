/*
 * Runs the list of adventures. Choosing a tab builds a page of chapters into page_, and the card
 * list is then filled from it, each card finding its chapter by its index. The chosen difficulty
 * is kept outside the window and decides what a story page holds. Created connects the signals,
 * the first Refresh opens the tabs, and later ones leave the page alone, renewing just the ticket
 * count and following a wanted path.
 */
#include "screens/world/stages/chapter_panel.h"

#include <algorithm>

#include "core/at_restart.h"
#include "core/global/belongings.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "screens/world/stages/chapter_item.h"
#include "screens/world/stages/chapter_row.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/drop_down.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/price_label.h"
#include "ui/screen_hooks.h"

namespace StageUI {

COMPONENT(ChapterPanel)

namespace {
// The one that the player chose last, also after a battle.
StageDifficulty _Difficulty = StageDifficulty::NORMAL;
const AtRestart forgetDifficulty([] { _Difficulty = StageDifficulty::NORMAL; });
}  // namespace

void ChapterPanel::Created() {
    std::vector<DropDown::Choice> choices;
    // The number of a choice is the value of the enumerator, which ChangeDifficulty casts back.
    for (StageDifficulty each : EnumValues<StageDifficulty>())
        choices.push_back({static_cast<int>(each), std::string(EnumText(each))});
    _DifficultySelect->Fill(std::move(choices));
    _DifficultySelect->Show(static_cast<int>(_Difficulty));
    _DifficultySelect->chosen.Add({this, &ChapterPanel::ChangeDifficulty});
    _ChapterList->chosen.Add({this, &ChapterPanel::TouchChapter});
    Belongings::changed.Add({this, &ChapterPanel::ShowTicket});
}

// What was open when the player went on to a team is still open afterwards.
void ChapterPanel::Refresh() {
    // The exchange hands back the old flag, so the tabs are opened by the first refresh alone.
    if (!std::exchange(isMade_, true)) _Tabs->Open<StageType>({this, &ChapterPanel::ShowKind});
    ShowTicket();
    ScreenHooks::ReachMoment(TourMoment::Chapters);
    // Comes last, because ShowPath searches page_, which the tabs have to fill first.
    if (const int stage = wantedPath.Take(); stage > 0) ShowPath(stage);
}

void ChapterPanel::ShowKind(StageType type) {
    // The new page has to stand before the list is filled, since ShowChapter reads page_.chapters
    // by index.
    page_ = MakePage(type, _Difficulty);
    _ChapterList->Clear();
    _ChapterList->Tidy();
    _ChapterList->Fill<ChapterItem>(page_.chapters.size(), {this, &ChapterPanel::ShowChapter});
    _DifficultySelect->Owner().SetActive(type == StageType::STORY);
    ShowTicket();
}

// For whoever comes because of it: unfolded already.
void ChapterPanel::ShowPath(int stage) {
    const DataManager& tables = DataManager::Instance();
    if (const auto row = FindRow(tables._StageTable, &JsonData::StageTable::stage, stage)) {
        // Set before the tab is chosen, because ShowKind builds the page from it.
        _Difficulty = static_cast<StageDifficulty>(row->m_btdifficulttype);
        _DifficultySelect->Show(row->m_btdifficulttype);
        _Tabs->Choose(static_cast<StageType>(row->nStageType));
    } else {
        const bool isFloor = tables._AbyssLabyrinth->LabyStage.contains(stage);
        _Tabs->Choose(isFloor ? StageType::LABYRINTH : StageType::DAILYSTAGE);
    }
    // A stage that no chapter lists leaves the cards as they are, for example a floor that
    // MakePage did not list.
    for (int i = 0; i < static_cast<int>(page_.chapters.size()); ++i) {
        if (std::ranges::count(page_.chapters[static_cast<size_t>(i)].rows, stage, &EntryRow::number) == 0)
            continue;
        TouchChapter(i);
        _ChapterList->Cell(i)->Get<ChapterItem>()->ShowPath(stage);
    }
}

void ChapterPanel::ShowTicket() {
    // Zero means that the page asks for no ticket. That is also so before the first page is made,
    // when a change of belongings may already call this.
    _TicketGroup->SetActive(page_.ticket > 0);
    _Corner->Reposition();
    if (page_.ticket > 0)
        _TicketCnt->ShowItem(page_.ticket, Data::UserData::Instance().CountUsingIdx(page_.ticket));
}

void ChapterPanel::ChangeDifficulty(int difficulty) {
    const auto chosen = static_cast<StageDifficulty>(difficulty);
    // Choosing the same difficulty again must not rebuild the page, which would replace the cards.
    if (std::exchange(_Difficulty, chosen) == chosen) return;
    _DifficultySelect->Show(difficulty);
    ShowKind(StageType::STORY);
}

void ChapterPanel::ShowChapter(ChapterItem& card, int index) {
    card.Show(page_.chapters[static_cast<size_t>(index)], _Difficulty);
}

// One chapter at a time: the open one has to be folded first.
void ChapterPanel::TouchChapter(int index) {
    // The index has to be that of a card in the list. With card 0 open, a touch on card 2 returns
    // without doing anything, while a touch on card 0 folds it.
    ChapterItem* touched = nullptr;
    for (int i = 0; i < static_cast<int>(_ChapterList->Count()); ++i) {
        auto* card = _ChapterList->Cell(i)->Get<ChapterItem>();
        if (i == index)
            touched = card;
        else if (card->IsOpen())
            return;
    }
    touched->Toggle();
    // So few cards are laid out to the width of the window, so the view is brought back within its
    // bounds.
    if (_ChapterList->Count() <= ChapterRow::FEW) _ChapterList->View()->RestrictWithinBounds();
    ScreenHooks::ReachMoment(TourMoment::ChapterTouched);
}

}  // namespace StageUI
