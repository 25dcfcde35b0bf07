/*
 * Answers what the guild needs to know about quest groups; RequestTypeOf and HasGuildReward both
 * walk QUEST_KINDS, so a group missing from that table gets QUEST_TYPE::MAX and never counts as a
 * waiting reward.
 */
#include "missions/quest_kinds.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "data/tables/rows/bases.h"

namespace GuildUI {

using Data::QUEST_GROUP;

QUEST_TYPE RequestTypeOf(QUEST_GROUP group) {
    const auto* kind = std::ranges::find(QUEST_KINDS, group, &QuestKind::group);
    return kind != std::end(QUEST_KINDS) ? kind->type : QUEST_TYPE::MAX;
}

DateTime EndOfMissions(QUEST_GROUP group, const DateTime& now) {
    constexpr int64_t DAY = 86400;
    const DateTime today = now.Date();
    if (group == QUEST_GROUP::MONTHLY)
        return today.Month() < 12 ? DateTime(today.Year(), today.Month() + 1, 1)
                                  : DateTime(today.Year() + 1, 1, 1);
    // Thursday, 1 January 1970, is day 0 and gives 3, so its weekly missions end 4 days later, on
    // Monday the 5th. A Monday gives 0 and gets the full 7 days.
    const int64_t sinceMonday = (today.ToUnix() / DAY + 3) % 7;  // 1970 began on a Thursday
    return today + TimeSpan(DAY * (group == QUEST_GROUP::WEEKLY ? 7 - sinceMonday : 1));
}

bool HasGuildReward() {
    return std::ranges::any_of(QUEST_KINDS, [](const QuestKind& kind) {
        return kind.group != QUEST_GROUP::ASSIGNMENT &&
               Data::UserData::Instance().CompleteQuestCheck(kind.group);
    });
}

std::vector<std::shared_ptr<QuestData>> InBoardOrder(std::vector<std::shared_ptr<QuestData>> quests) {
    std::ranges::sort(quests, {}, [](const auto& quest) {
        // False sorts before true, hence the negation.
        return std::pair(!quest->isComplete(), quest->QuestTableData->GetIndex());
    });
    return quests;
}

}  // namespace GuildUI
