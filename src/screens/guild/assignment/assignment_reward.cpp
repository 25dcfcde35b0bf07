/*
 * Shows progress and rewards, both for a chapter beside the board and for a single assignment
 * inside its popup. AssignmentReward::Init finds the assignment to watch, then fills the icons
 * from the table and the count, bar and button from the record. The popup keeps the index of its
 * assignment, and RefreshPopup writes everything anew from it, on opening and when the records
 * change.
 */
#include "screens/guild/assignment/assignment_reward.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/guild/assignment/assignment_main.h"
#include "screens/guild/assignment/assignment_records.h"
#include "screens/guild/institution/quests/quest_way.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/window/shown.h"

namespace AssignmentUI {

COMPONENT(AssignmentReward)
COMPONENT(AssignmentInfoPopup)

namespace {

RowRef<JsonData::AssignmentListData> AssignmentRow(int assignment) {
    return FindRow(DataManager::Instance()._AssignmentTable, &JsonData::AssignmentTable::AssignmentList,
                   assignment);
}

}  // namespace

void AssignmentReward::Init(int index) {
    const int completion = CompletionIndexOf(index);
    // One index serves both uses: a chapter is replaced by its completing assignment, and anything
    // that is no chapter is taken as an assignment. This needs the two kinds of index to stay
    // distinct.
    const int watched = completion != 0 ? completion : index;
    if (const auto row = AssignmentRow(watched)) SetRewardIcon(row->nRewardGroup);
    const auto record = RecordOf(watched);
    if (!record) return;
    rewardCount->SetText(Format("{0} / {1}", record->CheckValue, record->CheckValueMax));
    rewardBar->Show(record->CheckValue, record->CheckValueMax);
    SetRewardBtn(*record);
}

// Reads the table without a check; Init calls it only once a row has been found there. Rows beyond
// the fourth of a group are not shown.
void AssignmentReward::SetRewardIcon(int rewardGroup) {
    constexpr size_t MOST = 4;
    rewardIcon->Clear();
    for (const auto& [key, row] : DataManager::Instance()._AssignmentTable->AssignmentReward) {
        if (row.nGroupIdx != rewardGroup || rewardIcon->Count() == MOST) continue;
        auto* portrait = rewardIcon->Add<ItemPortrait>();
        portrait->SetItemInfo(static_cast<Data::ITEM_TYPE>(row.nItemType), row.nItemIdx);
        portrait->SetCount(row.nItemCnt);
        portrait->ExplainAtTouch();
    }
}

void AssignmentReward::SetRewardBtn(const QuestData& record) {
    const QuestData::QUEST_STATE state = record.QuestState;
    // Exactly one of three is shown: the reward button when COMPLETE, the way button while
    // PROCESSING with somewhere to go, else the label. _WayBtn is optional; without it the label
    // says that it is in progress.
    const bool hasWay =
        _WayBtn && state == QuestData::PROCESSING && !GuildUI::WayTo(*record.QuestTableData).empty();
    _BtnReward->SetActive(state == QuestData::COMPLETE);
    SetShown(_WayBtn, hasWay);
    _NoReward->Owner().SetActive(state != QuestData::COMPLETE && !hasWay);
    _NoReward->SetText(state == QuestData::REWARD ? "보상을 받았어요"
                       : state == QuestData::LOCK ? "아직 잠겨 있어요"
                                                  : "진행 중");
}

void AssignmentInfoPopup::Open(int index) {
    if (!AssignmentRow(index)) return;
    // Must be set before the popup opens, because Opened calls RefreshPopup, which reads it.
    index_ = index;
    Popup::Open();
}

void AssignmentInfoPopup::RefreshPopup() {
    const auto row = AssignmentRow(index_);
    if (!row) return;
    _Title->SetText(row->GetQuestTitle());
    _Content1->SetText(row->GetQuestContent());
    // A short one stands in the middle of its letter.
    const float top = std::min(_Content1->Height(), _ContentScrollView->ViewSize().y) / 2;
    // Half the text's height, but at most half the view: in a view 300 high, a text of 200 is put
    // at 100 and one of 500 at 150.
    _Content1->Owner().SetPosition({_Content1->Owner().Position().x, top, 0});
    _Content2->SetText(DisplayText(row->strSummaryExplain));
    _Icon->SetSpriteName(row->nIcon);
    _AssignmentReward->Init(index_);
    _ContentScrollView->ResetPosition();
    const auto record = RecordOf(index_);
    if (!record) return;
    // Relies on the order of the states: those before COMPLETE count as not achieved, COMPLETE and
    // later ones as achieved.
    ShowPair(_Condition, record->QuestState < QuestData::COMPLETE);
}

void AssignmentInfoPopup::BtnGetReward() {
    if (IsOpen()) SendGetReward(index_);
}

void AssignmentInfoPopup::Go() {
    if (const auto record = RecordOf(index_)) GuildUI::GoTo(*record->QuestTableData);
}

}  // namespace AssignmentUI
