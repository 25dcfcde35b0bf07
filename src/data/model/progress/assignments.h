#pragma once

#include "data/model/progress/quest_data.h"

namespace JsonData {
struct AssignmentConfigData;
}

// How an assignment looks on the board of its chapter.
enum class AssignmentLook { Locked, Open, Rewarded };

AssignmentLook LookOfAssignment(QuestData::QUEST_STATE state, bool isChapterLocked);

// A chapter waits as long as the assignment that completes it does.
inline bool IsLocked(const QuestData* completion) {
    return completion && completion->QuestState == QuestData::LOCK;
}
// In the list of chapters. Some are open from the start; one that names nobody before it never opens.
bool IsLockedInMenu(const JsonData::AssignmentConfigData& chapter, const QuestData* completion);
