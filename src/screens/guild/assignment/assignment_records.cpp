/*
 * Answers questions about the player's assignments by joining the records in UserData with the
 * assignment table, and sends the request for a reward. A chapter has no record of its own:
 * CompletionIndexOf leads to the assignment that stands for it.
 */
#include "screens/guild/assignment/assignment_records.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"

namespace AssignmentUI {

std::shared_ptr<QuestData> RecordOf(int assignment) {
    return Data::UserData::Instance().GetQuest(Data::QUEST_GROUP::ASSIGNMENT, assignment);
}

int CompletionIndexOf(int chapter) {
    const auto row = FindRow(DataManager::Instance()._AssignmentTable,
                             &JsonData::AssignmentTable::AssignmentConfig, chapter);
    // In a chapter's row nRewardGroup holds the index of an assignment; in an assignment's row it
    // names a group of reward rows.
    return row ? row->nRewardGroup : 0;
}

bool HasReward(int chapter) {
    const auto* list = Data::UserData::Instance().GetQuestList(Data::QUEST_GROUP::ASSIGNMENT);
    return list && std::ranges::any_of(*list, [chapter](const auto& quest) {
               const auto* row =
                   dynamic_cast<const JsonData::AssignmentListData*>(quest->QuestTableData.get());
               // COMPLETE means achieved but not yet taken, as a taken reward has the state
               // REWARD. The completing assignment is matched by index, so it counts whatever
               // group its row names.
               return quest->QuestState == QuestData::COMPLETE && row &&
                      (row->nAssginmentGroup == chapter || row->m_nidx == CompletionIndexOf(chapter));
           });
}

void SendGetReward(int assignment) {
    Log::Info("Send GetReward..");
    HttpManager::SendPost(P_USER_MISSION_REWARD{.mission_sidx = assignment, .type = QUEST_TYPE::ASSIGNMENT},
                          LoadingOption::Full);
}

}  // namespace AssignmentUI
