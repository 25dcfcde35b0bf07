/*
 * Decides from quest states whether an assignment or a chapter counts as locked, open or rewarded.
 */
#include "data/model/progress/assignments.h"

#include <algorithm>

#include "data/tables/rows/quests.h"

AssignmentLook LookOfAssignment(QuestData::QUEST_STATE state, bool isChapterLocked) {
    if (state == QuestData::REWARD) return AssignmentLook::Rewarded;
    return isChapterLocked || state == QuestData::LOCK ? AssignmentLook::Locked : AssignmentLook::Open;
}

bool IsLockedInMenu(const JsonData::AssignmentConfigData& chapter, const QuestData* completion) {
    constexpr int FROM_THE_START = 0;
    if (chapter.nGroupRefer.empty()) return true;
    if (std::ranges::count(chapter.nGroupRefer, FROM_THE_START) > 0) return false;
    // IsLocked takes a missing quest as not locked, so null is tested first and keeps the chapter
    // locked.
    return !completion || IsLocked(completion);
}
