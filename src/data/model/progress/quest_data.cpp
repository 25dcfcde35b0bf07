/*
 * Sets up the progress of a quest from its table row and completes it when the counted value
 * reaches the target. The constructor has to find the row first, as both the starting state of an
 * assignment and the target come from it.
 */
#include "data/model/progress/quest_data.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/quest_row.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"

namespace {

using namespace JsonData;

// A chapter that depends on none opens the assignments that depend on none, and the one that closes it.
bool IsOpen(const AssignmentListData& row, int index) {
    const auto chapter = FindRow(DataManager::Instance()._AssignmentTable, &AssignmentTable::AssignmentConfig,
                                 row.nAssginmentGroup);
    if (!chapter) {
        Log::Error("Assignment ", index, " has no chapter ", row.nAssginmentGroup);
        return false;
    }
    if (std::ranges::count(chapter->nGroupRefer, 0) == 0 || row.m_nquestopenidx.empty()) return false;
    return index == chapter->nRewardGroup || std::ranges::count(row.m_nquestopenidx, 0) > 0;
}

}  // namespace

QuestData::QuestData(int index) : QuestType(Data::QuestGroupOf(index)) {
    QuestTableData = FindQuestRow(DataManager::Instance(), index);
    // Without a row the quest stays in PROCESSING with a target of 0.
    if (!QuestTableData) {
        Log::Error("Can't find QuestData index :", index);
        return;
    }
    // Other kinds of quests fail this cast and keep PROCESSING.
    if (const auto* assignment = dynamic_cast<const AssignmentListData*>(QuestTableData.get()))
        QuestState = IsOpen(*assignment, index) ? PROCESSING : LOCK;
    CheckValueMax = QuestTableData->GetCheckValue();
}

void QuestData::SetCheckValue(int value) {
    CheckValue = value;
    // The state is only ever set here, not taken back, so a smaller value changes CheckValue
    // alone.
    if (value >= CheckValueMax) QuestState = COMPLETE;
}
