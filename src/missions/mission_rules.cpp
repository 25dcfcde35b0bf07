/*
 * Decides whether a mission event advances a quest, and by how much. The table names for each
 * quest trigger the event it waits for, the test the event must pass, an argument for that test
 * and the way of counting. Its compact lines are unfolded at compile time into one rule per
 * trigger and sorted, so that RuleOf can search by halves. Advance finds the rule of a quest,
 * compares the event, runs the test and then works out the count. Tests share one signature so
 * that the table can hold them all, and each may read just the fields that its event fills in.
 */
#include "missions/mission_rules.h"

#include <algorithm>
#include <array>

#include "core/kinds.h"
#include "data/tables/rows/bases.h"
#include "net/commands/battle.h"

namespace GuildUI {

namespace {

using Data::ITEM_TYPE;
using Data::QUEST_GROUP;
using Data::SHOP_GROUP;
using enum QuestTrigger;
using enum MissionCount;
using E = MissionEvent;
using Quest = JsonData::QuestDataBase;

// ---- Tests ---------------------------------------------------------------------------------------------

bool Always(const E&, const Quest&, int) {
    // Used where the event itself is enough. Tests that do not need the quest or the argument
    // leave those parameters unnamed.
    return true;
}
bool Succeeded(const E& event, const Quest&, int) {
    return event.success;
}
bool Failed(const E& event, const Quest&, int) {
    return !event.success;
}
// What the index stands for depends on the event: an item, a species, a captured pet or a guild
// skill, for example. The rule must pair this test with an event whose index is of the same sort
// as the quest's target.
bool IndexIsTarget(const E& event, const Quest& quest, int) {
    return event.index == quest.GetCheckIdx();
}
// The same holds for the kind, which is an item type in item events and an element in pet events.
bool KindIsTarget(const E& event, const Quest& quest, int) {
    return event.kind == quest.GetCheckIdx();
}
// Compares with the argument from the table, where KindIsTarget compares with the quest's own
// data.
bool KindIs(const E& event, const Quest&, int kind) {
    return event.kind == kind;
}
bool OfGrade(const E& event, const Quest&, int grade) {
    return event.grade == grade;
}
bool OfTier(const E& event, const Quest&, int tier) {
    return event.tier == tier;
}

// Valid for events about items alone, since shops, pets and quest rewards put values of other
// enumerations into the same field.
ITEM_TYPE KindOf(const E& event) {
    return static_cast<ITEM_TYPE>(event.kind);
}
bool IsEquipment(const E& event, const Quest&, int) {
    return IsGear(KindOf(event));
}
bool IsSummonerEquipment(const E& event, const Quest&, int) {
    return IsSummonerGear(KindOf(event));
}
bool IsFood(const E& event, const Quest&, int) {
    return Data::IsFood(KindOf(event));
}
bool IsSkillBook(const E& event, const Quest&, int) {
    return KindOf(event) == ITEM_TYPE::SKILL_BOOK;
}
// Common pieces and those of one species count alike.
bool IsSoulPiece(const E& event, const Quest&, int) {
    return KindOf(event) == ITEM_TYPE::COMMON_SOUL_PIECE || KindOf(event) == ITEM_TYPE::EACH_SOUL_PIECE;
}
bool IsHatchingStone(const E& event, const Quest&, int) {
    return KindOf(event) == ITEM_TYPE::SOUL_STONE;
}
// Joins a test with a grade. The argument goes to the inner test as well, so that test must be one
// that ignores it, as those used in the table do. And<&IsFood> with argument 3 accepts food of
// grade 3 and nothing else.
template <auto Test>
bool And(const E& event, const Quest& quest, int grade) {
    return Test(event, quest, grade) && event.grade == grade;
}

// For money, success tells the direction: true is gained and false is spent. Both directions share
// one event, so a rule that left out this test would add up income and expense.
template <ITEM_TYPE Money>
bool Gained(const E& event, const Quest&, int) {
    return event.kind == static_cast<int>(Money) && event.success;
}
template <ITEM_TYPE Money>
bool Spent(const E& event, const Quest&, int) {
    return event.kind == static_cast<int>(Money) && !event.success;
}
bool IsGuildShop(const E& event, const Quest&, int) {
    return event.kind == static_cast<int>(SHOP_GROUP::CONTRIBUTION) ||
           event.kind == static_cast<int>(SHOP_GROUP::RANDOM) ||
           event.kind == static_cast<int>(SHOP_GROUP::SPECIAL);
}
// Reaching a higher level counts too: with argument 8, a success that ends at 9 passes, while a
// failure at 10 does not.
bool EnchantedTo(const E& event, const Quest&, int level) {
    return event.success && event.level >= level;
}

bool EvolvedIntoTarget(const E& event, const Quest& quest, int) {
    return event.success && event.index == quest.GetCheckIdx();
}
// Asks what the pet was and not what it became, so the quest is served by any result of evolving
// that species.
bool EvolvedFromTarget(const E& event, const Quest& quest, int) {
    return event.success && event.before == quest.GetCheckIdx();
}
// True just for the step that passes the level, so a pet already beyond it is not counted again.
// For level 10, going from 8 to 12 passes, and so does 9 to 10, but 10 to 11 does not.
bool Crosses(const E& event, int level) {
    return event.before < level && event.level >= level;
}
// The level to pass comes from the quest here; in TargetPetCrosses the quest names the pet and the
// table gives the level.
bool LevelCrossesTarget(const E& event, const Quest& quest, int) {
    return Crosses(event, quest.GetCheckIdx());
}
bool TargetPetCrosses(const E& event, const Quest& quest, int level) {
    return event.index == quest.GetCheckIdx() && Crosses(event, level);
}
// The pet has at least the rank of growth at that position.
template <int Level>
bool TargetPetHasRank(const E& event, const Quest& quest, int position) {
    // Rank 0 is the best, so a pet satisfies its own position and all those after it: rank 2 of 15
    // passes for positions 2 to 14. The last condition keeps out positions the growth table does
    // not have. A pet that reached no threshold has a rank equal to ranks and passes for none.
    return event.index == quest.GetCheckIdx() && event.level >= Level && position >= event.rank &&
           position < event.ranks;
}

// Compares with the quest's own number and not with its target, because the event tells of a quest
// that has just been stored.
bool IsThisQuest(const E& event, const Quest& quest, int) {
    return event.index == quest.GetIndex();
}

// Counts each defeated monster of the target species: kills of 7, 7 and 9 with target 7 give 2.
// Like the other tests that follow event.battle, it needs an event that carries battle data, so it
// belongs to BATTLE_WON rules.
int64_t KillsOfTarget(const E& event, const Quest& quest) {
    return std::ranges::count(event.battle->killMonster, quest.GetCheckIdx(), &KillMonster::sidx);
}
bool Killed(const E& event, const Quest&, int) {
    return !event.battle->killMonster.empty();
}
bool KilledTarget(const E& event, const Quest& quest, int) {
    return KillsOfTarget(event, quest) > 0;
}
bool BattleIsTarget(const E& event, const Quest& quest, int) {
    return event.battle->battleID == quest.GetCheckIdx();
}
bool Captured(const E& event, const Quest&, int) {
    return event.index >= 1;
}
// Uses the flag of the battle, because an index below 1 says merely that nobody was captured and
// not that anyone tried.
bool CaptureFailed(const E& event, const Quest&, int) {
    return event.battle->isCaptureFail;
}
bool ModeIs(const E& event, const Quest&, int mode) {
    return static_cast<int>(event.battle->battleMode) == mode;
}
// Of the three difficulties the two lower ones count as normal.
bool WasNormal(const E& event, const Quest&, int) {
    return event.difficulty == 1 || event.difficulty == 2;
}
// An unknown stage has no difficulty of 1, 2 or 3 to offer unless its row was found, so the event
// fills this field from the stage table.
bool WasHell(const E& event, const Quest&, int) {
    return event.difficulty == 3;
}

// ---- The table -----------------------------------------------------------------------------------------

// The doors behind which quests are done.
constexpr std::string_view NOWHERE = "", KITCHEN = "CookLabMain", BAG = "BagMain", SHOP = "CashShopMain",
                           SMITHY = "SmithMain", NEST = "HatchAltarMain", ALTARS = "AltarMain",
                           TRAINING = "PetTrainingMain", ARENA = "ColosseumMain", BOOK = "PetBook",
                           POINTS = "SummonerPoints", TEAMS = "DeckMain", GUILD_SKILLS = "GuildSkillMain",
                           GUILD_SHOP = "GuildShopMain", DONATION = "GuildDonateMain";

// A rule, or several for triggers in a row whose argument grows from one to the next.
struct Line {
    // The rule for the first trigger; the later ones of the run are copies that differ in trigger
    // and argument.
    MissionRule first;
    // The length of the run. The triggers must follow one another without a gap in QuestTrigger,
    // since the next one is found by adding 1.
    int triggers = 1;
    // How much the argument grows from one trigger to the next. Tests that ignore the argument are
    // not affected by it.
    int step = 1;
};

// Lengths of the runs in the table. Grades run from 1 to 5, tiers from 1 to 8 and rank positions
// from 0 to 14. The 15 levels start at 10 in steps of 5 and so end at 80.
constexpr int GRADES = 5, TIERS = 8, RANKS = 15, LEVELS = 15;

// Arguments and triggers are handled as int, so enumeration values pass through here.
constexpr int Number(auto value) {
    return static_cast<int>(value);
}

// clang-format off
constexpr Line LINES[] = {
    {{ITEMGETIDX, E::ITEM_GAINED, NOWHERE, &IndexIsTarget, 0, AMOUNT}},
    {{ITEMGETCNT, E::ITEM_GAINED, NOWHERE, &Always, 0, AMOUNT}},
    {{EQUIPGETCNT, E::ITEM_GAINED, NOWHERE, &IsEquipment, 0, AMOUNT}},
    {{NORMALEQUIPGETCNT, E::ITEM_GAINED, NOWHERE, &And<&IsEquipment>, 1, AMOUNT}, GRADES},
    {{COOKGETCNT, E::ITEM_GAINED, NOWHERE, &IsFood, 0, AMOUNT}},
    {{NORMALCOOKGETCNT, E::ITEM_GAINED, NOWHERE, &And<&IsFood>, 1, AMOUNT}, GRADES},
    {{SKILLBOOKGETCNT, E::ITEM_GAINED, NOWHERE, &IsSkillBook, 0, AMOUNT}},
    {{NORMALSKILLBOOKCNT, E::ITEM_GAINED, NOWHERE, &And<&IsSkillBook>, 1, AMOUNT}, GRADES},
    {{GHOSTPIECEGETCNT, E::ITEM_GAINED, NOWHERE, &IsSoulPiece, 0, AMOUNT}},
    {{NORMALGHOSTPIECEGETCNT, E::ITEM_GAINED, NOWHERE, &And<&IsSoulPiece>, 1, AMOUNT}, GRADES},
    {{HATCHINGSTONEGETCNT, E::ITEM_GAINED, NOWHERE, &IsHatchingStone, 0, AMOUNT}},
    {{NORMALHATCHINGSTONEGETCNT, E::ITEM_GAINED, NOWHERE, &And<&IsHatchingStone>, 1, AMOUNT}, GRADES},
    {{ITEMGETGROUPGETCNT, E::ITEM_GAINED, NOWHERE, &KindIsTarget, 0, AMOUNT}},
    {{EQUIPGET1TIERCNT, E::ITEM_GAINED, NOWHERE, &OfTier, 1, AMOUNT}, TIERS},

    {{GOLDGETCNT, E::MONEY_CHANGED, NOWHERE, &Gained<ITEM_TYPE::GOLD>, 0, AMOUNT}},
    {{GOLDUSECNT, E::MONEY_CHANGED, NOWHERE, &Spent<ITEM_TYPE::GOLD>, 0, AMOUNT}},
    {{DAILYGOLDUSECNT, E::MONEY_CHANGED, SHOP, &Spent<ITEM_TYPE::GOLD>, 0, AMOUNT}},
    {{CRYSTALUSECNT, E::MONEY_CHANGED, SHOP, &Spent<ITEM_TYPE::CRISTAL>, 0, AMOUNT}},
    {{DAILYCRYSTALUSECNT, E::MONEY_CHANGED, SHOP, &Spent<ITEM_TYPE::CRISTAL>, 0, AMOUNT}},
    {{BUYSKILLPOINTCNT, E::MONEY_CHANGED, GUILD_SKILLS, &Gained<ITEM_TYPE::GUILD_SKILL_POINT>}},

    {{BUYITEMCNT, E::ITEM_BOUGHT, SHOP, &Always}},
    {{BUYEQUIPCNT, E::ITEM_BOUGHT, SHOP, &IsEquipment}},
    {{BUYITEMIDXCNT, E::ITEM_BOUGHT, SHOP, &IndexIsTarget}},
    {{GUILDSHOPBUYCNT, E::SHOP_ORDERED, GUILD_SHOP, &IsGuildShop}},
    {{EQUIPSHOPBUYCNT, E::SHOP_ORDERED, SMITHY, &KindIs, Number(SHOP_GROUP::SMITH)}},

    {{COOKMAKECNT, E::ITEM_CRAFTED, KITCHEN, &IsFood}},
    {{COOKITEMUSECNT, E::DISH_EATEN, BAG, &IsFood}},
    {{DONATECNT, E::DONATED, DONATION, &Always, 0, AMOUNT}},
    {{EQUIPREINFORCECNT, E::ENCHANTED, SMITHY, &Always}},
    {{EQUIPREINFORCESUCCNT, E::ENCHANTED, SMITHY, &Succeeded}},
    {{EQUIPREINFORCEFAILCNT, E::ENCHANTED, SMITHY, &Failed}},
    {{EQUIPREINFORCEVALUE8, E::ENCHANTED, SMITHY, &EnchantedTo, 8}, 3, 2},
    {{EQUIPREINFORCEVALUE13, E::ENCHANTED, SMITHY, &EnchantedTo, 13}, 3},
    {{EQUIPREINFORCEIDX, E::ENCHANTED, SMITHY, &IndexIsTarget}},
    {{EQUIPWEARING, E::EQUIPPED, SMITHY, &IsSummonerEquipment}},  // who has nothing to wear buys it
    {{IDXCOMPOSECNT, E::PIECES_COMPOSED, BAG, &IndexIsTarget}},

    {{PETELEMENTALGETCNT, E::PET_JOINED, NOWHERE, &KindIsTarget}},
    {{HATCHCOMPLETECNT, E::HATCHED, NEST, &Always}},
    {{NORMALHATCHCNT, E::HATCHED, NEST, &OfGrade, 1}, GRADES},
    {{HATCHINGMONSTER, E::HATCHED, NEST, &IndexIsTarget}},
    {{REBIRTHCNT, E::REBORN, ALTARS, &Always}},
    {{PETREBIRTHCNT, E::REBORN, ALTARS, &IndexIsTarget}},
    {{EVOLUTIONCNT, E::EVOLVED, ALTARS, &Always}, 2},
    {{EVOLUTIONSUCCNT, E::EVOLVED, ALTARS, &Succeeded}, 2},
    {{NORMALEVOSUCCNT, E::EVOLVED, ALTARS, &And<&Succeeded>, 1}, GRADES},
    {{EVOSUCIDXCNT, E::EVOLVED, ALTARS, &EvolvedIntoTarget}},
    {{FORKEVOSUCIDXCNT, E::EVOLVED, ALTARS, &EvolvedFromTarget}},
    {{SKILLREINFORCECNT, E::SKILL_REINFORCED, TRAINING, &Always}},
    {{SKILLREINFORCESUCCNT, E::SKILL_REINFORCED, TRAINING, &Succeeded}},
    {{REINFORCEFAILCNT, E::SKILL_REINFORCED, TRAINING, &Failed}},
    {{TRAININGCNT, E::SKILL_TRAINED, TRAINING, &Always}},
    {{TRAININGSUCCNT, E::SKILL_TRAINED, TRAINING, &Succeeded}},
    {{ALLPETLVVALUE, E::PET_LEVEL, ADVENTURES, &LevelCrossesTarget, 0, WHOLE_QUEST}},
    {{LV10SUMMONCNT, E::PET_LEVEL, ADVENTURES, &TargetPetCrosses, 10}, LEVELS, 5},
    {{CHIDXGRADESSCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<0>, 0}, RANKS},
    {{LV15CHIDXGRADECCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<15>, 11}},
    {{LV15CHIDXGRADEBMCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<15>, 9}},
    {{LV25CHIDXGRADEBMCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<25>, 9}},
    {{LV40CHIDXGRADEBPCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<40>, 7}},
    {{LV15CHIDXGRADEBPCNT, E::PET_GROWTH, ADVENTURES, &TargetPetHasRank<15>, 5}},
    {{PETBOOKREVOLUTIONCNT, E::EVOLUTION_VIEWED, BOOK, &IndexIsTarget}},

    {{MONSTERKILL, E::BATTLE_WON, ADVENTURES, &Killed, 0, AMOUNT}},
    {{MONSTERKILLIDX, E::BATTLE_WON, ADVENTURES, &KilledTarget, 0, KILLS_OF_TARGET}},
    {{STAGECLEARCNT, E::BATTLE_WON, ADVENTURES, &Always}},
    {{IDXSTAGECLEAR, E::BATTLE_WON, ADVENTURES, &BattleIsTarget}},
    {{CAPTURECNT, E::BATTLE_WON, ADVENTURES, &Captured}},
    {{NORMALCAPTURECNT, E::BATTLE_WON, ADVENTURES, &OfGrade, 1}, GRADES},
    {{CAPTURESUCCNT, E::BATTLE_WON, ADVENTURES, &Captured}},
    {{CAPTUREFAILCNT, E::BATTLE_WON, ADVENTURES, &CaptureFailed}},
    {{NORMALCLEAR, E::BATTLE_WON, ADVENTURES, &WasNormal}},
    {{HARDCLEAR, E::BATTLE_WON, ADVENTURES, &WasHell}},
    {{CAPTUREIDXCNT, E::BATTLE_WON, ADVENTURES, &IndexIsTarget}},  // 0: nobody was captured
    {{CHALLENGECLEARCNT, E::BATTLE_WON, ADVENTURES, &ModeIs, Number(BattleType::Chellenge)}},
    {{BOSSSTAGECLEARCNT, E::BATTLE_WON, ADVENTURES, &ModeIs, Number(BattleType::Boss)}},

    {{ARENAWINCNT, E::ARENA_WON, ARENA, &Always}},
    {{ARENAUPGRADECNT, E::LEAGUE_ROSE, ARENA, &Always}},
    {{SUMMONERLVVALUE, E::SUMMONER_LEVEL, ADVENTURES, &LevelCrossesTarget}},
    {{STATACCEPT, E::STATS_SPENT, POINTS, &Always}},
    {{DAILYMISSIONCOMPLETECNT, E::REWARD_TAKEN, NOWHERE, &KindIs, Number(QUEST_GROUP::DAILY)}, 2},
    {{MONTHMISSIONCLEARCNT, E::REWARD_TAKEN, NOWHERE, &KindIs, Number(QUEST_GROUP::MONTHLY)}},
    {{ALLQUESTCLEARCNT, E::REWARD_TAKEN, NOWHERE, &Always}},
    {{RIGHTOFFCLEAR, E::QUEST_STORED, NOWHERE, &IsThisQuest, 0, WHOLE_QUEST}},  // done as soon as it is there
    {{SHOWGUILDSKILLINFO, E::GUILD_SKILL_VIEWED, GUILD_SKILLS, &IndexIsTarget}},
    {{CAPTUREDECKGUILDSKILL, E::AREA_SKILL_CHOSEN, TEAMS, &Always}},
};
// clang-format on

constexpr size_t CountRules() {
    // The size of the unfolded array, which must be known at compile time. A line with 5 triggers
    // adds 5, a plain one adds 1.
    size_t count = 0;
    for (const Line& line : LINES) count += static_cast<size_t>(line.triggers);
    return count;
}

// Built by the compiler, so it is ready before any static initialiser runs and costs nothing at
// start.
constexpr auto RULES = [] {
    std::array<MissionRule, CountRules()> rules{};
    size_t at = 0;
    for (const Line& line : LINES)
        for (int i = 0; i < line.triggers; ++i) {
            MissionRule rule = line.first;
            // Moves on within the run. The line for EQUIPREINFORCEVALUE8 has argument 8, 3
            // triggers and step 2, so it gives three rules in a row with the arguments 8, 10 and
            // 12.
            rule.trigger = static_cast<QuestTrigger>(Number(rule.trigger) + i);
            rule.argument += i * line.step;
            rules[at++] = rule;
        }
    // RuleOf searches by halves and needs this order; the lines of the table may therefore stand
    // in any order. Each trigger should appear once, because a search returns a single rule.
    std::ranges::sort(rules, {}, &MissionRule::trigger);
    return rules;
}();

}  // namespace

// The view refers to static data, so it stays valid as long as the program runs. The rules come in
// the order of their triggers.
std::span<const MissionRule> MissionRules() {
    return RULES;
}

const MissionRule* RuleOf(const JsonData::QuestDataBase& quest) {
    const auto trigger = static_cast<QuestTrigger>(quest.GetVariableIdx());
    // Gives the first rule whose trigger is not smaller, which may be a later trigger or the end.
    // Both are tested below, so a quest with a trigger that has no rule yields null.
    const auto rule = std::ranges::lower_bound(RULES, trigger, {}, &MissionRule::trigger);
    return rule != RULES.end() && rule->trigger == trigger ? &*rule : nullptr;
}

std::optional<int64_t> Advance(const MissionEvent& event, const JsonData::QuestDataBase& quest) {
    const MissionRule* rule = RuleOf(quest);
    // The event is compared before the test runs, and this order matters: tests for battles follow
    // event.battle, which other events do not set.
    if (!rule || rule->event != event.what || !rule->test(event, quest, rule->argument)) return std::nullopt;
    switch (rule->count) {
        case AMOUNT:
            // The event's own quantity: 3 pieces gained in one go advance the quest by 3.
            return event.amount;
        case KILLS_OF_TARGET:
            // Counts again what KilledTarget merely tested for, so the result here is at least 1.
            return KillsOfTarget(event, quest);
        case WHOLE_QUEST:
            // The full goal of the quest, so one event is enough to complete it.
            return quest.GetCheckValue();
        case ONE:
            break;
    }
    return 1;
}

}  // namespace GuildUI
