#pragma once

#include <vector>

#include "core/kinds.h"
#include "data/tables/find_row.h"

struct StaticTables;
namespace JsonData {
class QuestDataBase;
}

// The row of a quest, mission or assignment; none when its group or the row does not exist.
RowRef<JsonData::QuestDataBase> FindQuestRow(const StaticTables& tables, int index);

// What a quest gives besides experience: currencies (index 0) and items.
struct QuestReward {
    Data::ITEM_TYPE type;
    int index;
    int count;
};
std::vector<QuestReward> RewardsOf(const JsonData::QuestDataBase& quest);
