#include "core/global/global_data.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"

// A new day brings new quests: all kinds but the assignments are asked for again.
[[maybe_unused]] static const bool entered = (
    Data::GlobalData::requestQuestLists =
        [] {
            for (QUEST_TYPE type : {QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY,
                                    QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB})
                HttpManager::SendPost(P_GUILD_QUEST_LIST{.type = type}, LoadingOption::Full);
        },
    true);
