#pragma once

#include "data/tables/find_row.h"

struct StaticTables;
namespace JsonData {
class QuestDataBase;
}

// The row of a quest, mission or assignment; none when its group or the row does not exist.
RowRef<JsonData::QuestDataBase> FindQuestRow(const StaticTables& tables, int index);
