/*
 * Draws the assignments of one chapter as slots on a grid, with elbow lines to their followers.
 * InitAssignmentList switches to a chapter: it hides the old slots, shows the new ones through
 * RefreshIcon and lays the lines through InitLine. Slots come from the player's records, lines
 * from the table alone. Both are reused: slots by assignment index, lines as a pool whose first
 * lineCount_ entries are in use.
 */
#include "screens/guild/assignment/assignment_list.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/palette.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/guild/assignment/assignment_records.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/link_line.h"
#include "ui/pieces/values/red_dot.h"

namespace AssignmentUI {

COMPONENT(AssignmentSlot)
COMPONENT(AssignmentList)

namespace {

// A row with -1 in either coordinate has no place on the board: it gets no slot, and no line
// starts from it.
bool IsOnBoard(const JsonData::AssignmentListData& row, int chapter) {
    return row.nAssginmentGroup == chapter && row.nIconLocaX != -1 && row.nIconLocaY != -1;
}

Vec2 PlaceOf(const JsonData::AssignmentListData& row) {
    return AssignmentList::ConvertIndexToPosition(row.nIconLocaX, row.nIconLocaY);
}

}  // namespace

void AssignmentSlot::Init(const JsonData::AssignmentListData& row) {
    _Icon->SetSpriteName(row.nIcon);
    _Name->SetText(row.strIconSubject);
}

void AssignmentSlot::SetLook(AssignmentLook look, bool hasReward) {
    constexpr float FADED = 0.35f;
    const bool isLocked = look == AssignmentLook::Locked, isTaken = look == AssignmentLook::Rewarded;
    _Sticker->SetSpriteName(isLocked ? "sticker_closed" : isTaken ? "sticker_done" : "sticker");
    _Icon->SetAlpha(isLocked ? FADED : 1);
    _Block->SetActive(isLocked);
    _Clear->SetActive(isTaken);
    _Name->SetColor(NamedColor(isLocked ? "brown2" : "brown"));
    _Dot->Set(hasReward);
}

void AssignmentList::InitAssignmentList(int assignmentGroup) {
    for (const auto& [index, slot] : slotList_) slot->Owner().SetActive(false);
    // RefreshIcon picks its rows by this chapter, so it has to be set first. RefreshIcon hides
    // nothing itself, hence the loop above.
    curAssignmentGroup_ = assignmentGroup;
    RefreshIcon();
    InitLine(assignmentGroup);
}

void AssignmentList::RefreshIcon() {
    const auto* list = Data::UserData::Instance().GetQuestList(Data::QUEST_GROUP::ASSIGNMENT);
    if (!list) return;
    const bool isLocked = IsLocked(CompletionOf(curAssignmentGroup_).get());
    float width = 0;
    for (const auto& quest : *list) {
        const auto* row = dynamic_cast<const JsonData::AssignmentListData*>(quest->QuestTableData.get());
        if (!row || !IsOnBoard(*row, curAssignmentGroup_)) continue;
        SetAssignmentIcon(*row)->SetLook(LookOfAssignment(quest->QuestState, isLocked),
                                         quest->QuestState == QuestData::COMPLETE);
        // The furthest column sets the width: column 4 lies at 4 * 170 + 80 = 760, which makes the
        // area 840 wide. Without slots it is 80.
        width = std::max(width, PlaceOf(*row).x);
    }
    _Area->SetWidth(width + EDGE);
}

AssignmentSlot* AssignmentList::SetAssignmentIcon(const JsonData::AssignmentListData& row) {
    // A new index adds an empty entry, which is filled once; later calls just show the slot again.
    // So its name, icon and place stay as first read, while SetLook follows the record.
    Ref<AssignmentSlot>& slot = slotList_[row.m_nidx];
    if (!slot) {
        Object& made = Object::Instantiate(*copyObj, iconParent.get());
        made.SetName(std::to_string(row.m_nidx));
        made.SetPosition(Vec3(PlaceOf(row), 0));
        TouchArea::On(made).click.Add({this, [this, index = row.m_nidx](Object&) { touched(index); }});
        slot = made.Get<AssignmentSlot>();
        slot->Init(row);
    }
    slot->Owner().SetActive(true);
    return slot.get();
}

void AssignmentList::InitLine(int assignmentGroup) {
    lineCount_ = 0;
    if (const auto& table = DataManager::Instance()._AssignmentTable)
        for (const auto& [index, row] : table->AssignmentList) {
            if (!IsOnBoard(row, assignmentGroup)) continue;
            for (int next : row.nNextQuestIdx)
                if (const auto* follower = table->AssignmentList.Get(next))
                    LinkAssignmentList(PlaceOf(row), PlaceOf(*follower));
        }
    for (size_t i = 0; i < lines_.size(); ++i) lines_[i]->Owner().SetActive(i < lineCount_);
}

void AssignmentList::LinkAssignmentList(Vec2 from, Vec2 to) {
    // The bend lies half a column on. From (80, 70) to (250, 180) it is at x = 165, by way of
    // (165, 70) and (165, 180). Within one row the middle piece has no length, and DrawLine drops
    // it.
    const float between = from.x + WIDTH / 2;
    DrawLine(from, {between, from.y});
    DrawLine({between, from.y}, {between, to.y});
    DrawLine({between, to.y}, to);
}

void AssignmentList::DrawLine(Vec2 from, Vec2 to) {
    if (from == to) return;
    if (lineCount_ == lines_.size())
        lines_.emplace_back(Object::Instantiate(*lineObj, lineParent.get()).Get<LinkLine>());
    lines_[lineCount_++]->Join(from, to);
}

}  // namespace AssignmentUI
