#pragma once

#include "core/kinds.h"
#include "data/tables/find_row.h"

namespace JsonData {
class QuestDataBase;
}

// How far the player has come with a quest, a mission or an assignment.
struct QuestData {
    enum QUEST_STATE { NONE, LOCK, PROCESSING, COMPLETE, REWARD, MAX };

    // An assignment that is not open yet starts locked.
    explicit QuestData(int index);

    QUEST_STATE QuestState = PROCESSING;
    Data::QUEST_GROUP QuestType;
    RowRef<JsonData::QuestDataBase> QuestTableData;  // null for an unknown quest
    int CheckValue = 0;
    int CheckValueMax = 0;

    // Reaching the target completes the quest; a lower value later does not open it again.
    void SetCheckValue(int value);
    bool isComplete() const { return QuestState == COMPLETE; }
};
