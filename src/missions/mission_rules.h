#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <span>
#include <string_view>

#include "missions/quest_trigger.h"

struct P_GAME_BATTLE_END;
namespace JsonData {
class QuestDataBase;
}

namespace GuildUI {

// Something that may advance quests, as the rules see it. Each operation of GuildQuestManager makes one.
struct MissionEvent {
    enum What {
        ITEM_GAINED,
        MONEY_CHANGED,
        ITEM_BOUGHT,
        SHOP_ORDERED,
        ITEM_CRAFTED,
        DISH_EATEN,
        DONATED,
        ENCHANTED,
        EQUIPPED,
        PIECES_COMPOSED,
        PET_JOINED,
        HATCHED,
        REBORN,
        EVOLVED,
        SKILL_REINFORCED,
        SKILL_TRAINED,
        PET_LEVEL,
        PET_GROWTH,
        EVOLUTION_VIEWED,
        BATTLE_WON,
        ARENA_WON,
        LEAGUE_ROSE,
        SUMMONER_LEVEL,
        STATS_SPENT,
        REWARD_TAKEN,
        QUEST_STORED,
        GUILD_SKILL_VIEWED,
        AREA_SKILL_CHOSEN
    };
    // What is not known matches no target and no kind.
    static constexpr int UNKNOWN = std::numeric_limits<int>::min();

    What what;
    int index = UNKNOWN;   // table id of the item, pet, skill or quest
    int kind = UNKNOWN;    // of item, currency, element, shop or quest
    int before = UNKNOWN;  // the species that evolved; the level that was
    int grade = UNKNOWN;
    int tier = UNKNOWN;
    int level = UNKNOWN;
    int rank = UNKNOWN;  // how many ranks of growth are out of reach, from the highest
    int ranks = 0;       // how many there are
    int difficulty = UNKNOWN;
    bool success = false;
    int64_t amount = 1;
    const P_GAME_BATTLE_END* battle = nullptr;
};

enum class MissionCount { ONE, AMOUNT, KILLS_OF_TARGET, WHOLE_QUEST };

// The door of what is done on paths, on floors and in daily challenges.
inline constexpr std::string_view ADVENTURES = "ChapterPanel";

// Quests on this trigger advance when the test holds for them.
struct MissionRule {
    QuestTrigger trigger;
    MissionEvent::What event;
    std::string_view door;  // behind which it is done (ui/menu/doors.h); empty: nowhere in particular
    bool (*test)(const MissionEvent& event, const JsonData::QuestDataBase& quest, int argument);
    int argument = 0;
    MissionCount count = MissionCount::ONE;
};

// All rules, by trigger. Triggers without one are never reported.
std::span<const MissionRule> MissionRules();
const MissionRule* RuleOf(const JsonData::QuestDataBase& quest);  // null: nothing advances it
// How far the event brings a quest; none when it is not what the quest waits for.
std::optional<int64_t> Advance(const MissionEvent& event, const JsonData::QuestDataBase& quest);

}  // namespace GuildUI
