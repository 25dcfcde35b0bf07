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

bool HasGuildReward() {
    return std::ranges::any_of(QUEST_KINDS, [](const QuestKind& kind) {
        return kind.group != QUEST_GROUP::ASSIGNMENT &&
               Data::UserData::Instance().CompleteQuestCheck(kind.group);
    });
}

std::vector<std::shared_ptr<QuestData>> InBoardOrder(std::vector<std::shared_ptr<QuestData>> quests) {
    std::ranges::sort(quests, {}, [](const auto& quest) {
        return std::pair(!quest->isComplete(), quest->QuestTableData->GetIndex());
    });
    return quests;
}

}  // namespace GuildUI
