/*
 * Runs the window of chapters: a menu of chapters, the board of the chosen one, its reward, and a
 * popup for a touched assignment. Refresh fills the menu through ShowChapter; an entry that is
 * switched on reports its chapter to OnChangeToggle, which loads board and reward. Later changes
 * arrive as a signal that Frame takes up. curAssignmentGroup_ is 0 until a chapter is first
 * chosen, and board and reward are left alone until then.
 */
#include "screens/guild/assignment/assignment_main.h"

#include "core/global/global_data.h"
#include "data/model/progress/assignments.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/service/services.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/toggle.h"
#include "screens/guild/assignment/assignment_list.h"
#include "screens/guild/assignment/assignment_records.h"
#include "screens/guild/assignment/assignment_reward.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/values/red_dot.h"

using Data::GlobalData;

namespace AssignmentUI {

COMPONENT(AssignmentMenuSlot)
COMPONENT(AssignmentMain)

namespace {

// ShowChapter and the menu slot dereference the result without a check, so a chapter that is not
// found must still yield a row.
RowRef<JsonData::AssignmentConfigData> ChapterRow(int chapter) {
    return OrEmpty(FindRow(DataManager::Instance()._AssignmentTable,
                           &JsonData::AssignmentTable::AssignmentConfig, chapter));
}

}  // namespace

void AssignmentMenuSlot::Init(int chapter, bool isLock, bool hasReward) {
    const auto row = ChapterRow(chapter);
    chapter_ = chapter;
    for (const auto& title : _Title) title->SetText(row->strChapter);
    for (const auto& sub : _Sub) sub->SetText(isLock ? row->strLockExplain : row->strOpenExplain);
    _LockIcon->SetActive(isLock);
    _Dot->Set(hasReward);
}

void AssignmentMenuSlot::Created() {
    // The entry that is switched off reports a change as well; without the check it would choose
    // its own chapter again.
    Owner().Get<Toggle>()->change.Add({this, [this](Toggle& toggle) {
                                           if (toggle.IsOn()) chosen(chapter_);
                                       }});
}

void AssignmentMain::Created() {
    // Has to be in place before Refresh first fills the menu, or the entries made there would have
    // no listener for their choice.
    _AssignmentMenu->made.Add({this, &AssignmentMain::ListenTo});
    _AssignmentList->touched.Add({this, &AssignmentMain::ItemTouch});
}

void AssignmentMain::ListenTo(Object& entry) {
    entry.Get<AssignmentMenuSlot>()->chosen = {this, &AssignmentMain::OnChangeToggle};
}

void AssignmentMain::ItemTouch(int assignment) {
    if (RecordOf(assignment)) _AssignmentPopup->Open(assignment);
}

void AssignmentMain::Open() {
    Owner().SetActive(true);
    Refresh();
    // Just for the first opening; later ones keep the chapter chosen last. Refresh must have run,
    // as it fills chapters_ and makes the cells. If FIRST_GROUP_INDEX is third in chapters_, place
    // is 2; if it is missing, the first entry is taken, and with no entries nothing is chosen.
    if (curAssignmentGroup_ == 0) {
        const auto first = std::ranges::find(chapters_, FIRST_GROUP_INDEX);
        const auto place = first != chapters_.end() ? first - chapters_.begin() : 0;
        if (const Object* entry = _AssignmentMenu->Cell(static_cast<int>(place)))
            entry->Get<Toggle>()->Set(true);
    }
    _ScrollView->ResetPosition();
}

void AssignmentMain::Close() {
    Owner().SetActive(false);
}

void AssignmentMain::Shown() {
    if (GlobalData* global = GlobalData::Instance()) global->HideUiModels();
}

void AssignmentMain::Hidden() {
    if (GlobalData* global = GlobalData::Instance()) global->ShowUiModels();
}

void AssignmentMain::Frame() {
    if (!RefreshAssignmentList.Take()) return;
    Refresh();
    if (_AssignmentPopup->IsOpen()) _AssignmentPopup->RefreshPopup();
}

void AssignmentMain::Refresh() {
    // Rebuilt before the menu is touched, because ShowChapter turns a cell's index into a chapter
    // through this list.
    chapters_.clear();
    if (const auto& table = DataManager::Instance()._AssignmentTable)
        for (const auto& [chapter, row] : table->AssignmentConfig) chapters_.push_back(chapter);
    if (_AssignmentMenu->Count() == 0)
        _AssignmentMenu->Fill<AssignmentMenuSlot>(chapters_.size(), {this, &AssignmentMain::ShowChapter});
    else
        _AssignmentMenu->Refresh(chapters_.size());
    if (curAssignmentGroup_ == 0) return;
    // The chapter is the same, so its lines can stay; only the slots and the reward depend on the
    // records.
    _AssignmentList->RefreshIcon();
    _AssignmentReward->Init(curAssignmentGroup_);
}

void AssignmentMain::ShowChapter(AssignmentMenuSlot& slot, int index) {
    const int chapter = chapters_[static_cast<size_t>(index)];
    slot.Init(chapter, IsLockedInMenu(*ChapterRow(chapter), CompletionOf(chapter).get()), HasReward(chapter));
}

void AssignmentMain::OnChangeToggle(int chapter) {
    curAssignmentGroup_ = chapter;
    _AssignmentList->InitAssignmentList(chapter);
    _AssignmentReward->Init(chapter);
    _ScrollView->ResetPosition();
}

void AssignmentMain::BtnGetReward() {
    // A chapter's reward is asked for under the index of the assignment that completes it, while
    // analytics gets the chapter itself: 601000 is sent as "achievement_601000".
    const int completion = CompletionIndexOf(curAssignmentGroup_);
    if (completion == 0) return;
    SendGetReward(completion);
    const std::string chapter = std::to_string(curAssignmentGroup_);
    if (const auto& analytics = Services::Get().analytics)
        analytics->Send("achievement_" + chapter, {{"group", chapter}});
}

}  // namespace AssignmentUI
