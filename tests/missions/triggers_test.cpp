// What every trigger counts, from the event that is seen to the report that the server gets.
#include <functional>
#include <set>

#include "data/arena/colosseum_manager.h"
#include "data/model/items/equip_item_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "missions/guild_quest_manager.h"
#include "missions/mission_rules.h"
#include "tests/missions/quests.h"

using namespace Data;
using namespace GuildUI;
using Hooks = GuildQuestManager;

namespace {

constexpr int PUPPY = 100111, FOX = 100122;  // species of grade 1 and 2
// A species without a row: events that count any pet still rise, those that ask for its grade do
// not.
constexpr int NOBODY = 999999;

// The kind of item follows from the sidx. The sidx also serves as idx, so two different items do
// not share a key.
std::shared_ptr<EquipItemData> Equipment(int sidx, int grade = 1, int enchant = 0) {
    SummonerEquipItem record;
    record.idx = sidx, record.sidx = sidx, record.cnt = 1;
    record.grade = grade, record.enchant = enchant;
    if (ListTypeOf(sidx) == LIST_TYPE::SUMMONER_ITEM) return std::make_shared<EquipSummonerItemData>(record);
    PetEquipItem worn;
    // Both records are built on EquipBase, so the common part is copied and the rest of the pet's
    // record stays at its defaults.
    static_cast<EquipBase&>(worn) = record;
    return std::make_shared<EquipPetItemData>(worn);
}
void Gain(int sidx, int grade) {
    // Goes through the user data and not through a hook, so these cases also show that a gain
    // raises the events by itself.
    UserData::Instance().Put(Equipment(sidx, grade), true);
}
// The count is the new size of the stack, not what is added to it. The idx equals the sidx, so a
// second call with the same item meets the same stack.
void GainStacks(std::initializer_list<int> items, int count = 1) {
    std::vector<StackItem> records;
    for (int sidx : items) {
        records.emplace_back().idx = sidx;
        records.back().sidx = sidx, records.back().cnt = count;
    }
    UserData::Instance().UpdateStackItemData(records, true);
}
// There are no tiers as high as these in the sample world.
void GainOfTier(int tier) {
    EquipSummonerItemData item;
    auto row = std::make_shared<JsonData::EquipItemsData>();
    row->m_bttier = tier;
    item.tableData = row;
    // Called directly, with a row made here, as no item of the tables could raise these triggers.
    Hooks::ItemCheck(item, 1);
}

std::shared_ptr<PetData> Pet(int species, int level = 1, int growth = 0) {
    auto pet = std::make_shared<PetData>();
    pet->SetInfoFromPacket({.idx = 1, .sidx = species, .lv = level});
    // The rank cases steer by this average value; together with the level it decides which ranks
    // are reached.
    pet->petInfo->groth_info.data[cgroth_info::AVG] = growth;
    return pet;
}
// The pet is a temporary that lives until the call has returned, which is why a bare pointer to it
// will do.
void Rank(int level, int growth) {
    Hooks::BattleResultCheck(Pet(FOX, level, growth).get());
}
// The pet already has its new level when the hook is called; the old one is passed beside it.
// Level(9, 16) therefore stands for seven levels gained at once.
void Level(int before, int now) {
    Hooks::PetLevelCheck(Pet(FOX, now).get(), before);
}

// The new level must be in the user data before the call, because the hook is given only the old
// one.
void Summoner(int before, int now) {
    UserData::Instance().summonerData->level = now;
    Hooks::SummonerLevelCheck(before);
}
// As with the levels, the new state goes into the manager first and the hook gets the old count.
// From 3 to 5 is one report of 212, and from 5 to 5 is none.
void ArenaWins(int before, int now) {
    Colosseum::ColosseumManager::Instance().playerWinLose = ColosseumWinLoseInfo{.up_att_win_cnt = now};
    Hooks::PVPBattleWinLoseCheck({.up_att_win_cnt = before});
}
void League(int before, int now) {
    Colosseum::ColosseumManager::Instance().Init();
    Hooks::PVPBattleLPCheck(before, now);
}

struct Case {
    const char* name;
    // Every quest of the case gets it, though many triggers pay no heed to a target. Those that do
    // are reported only if it fits the event.
    int target;  // of all quests
    std::function<void()> event;
    const char* reports;  // trigger, "x" and count unless it is 1
};

// A quest waits for every trigger in each case, so the expected text also says that nothing else
// may rise. An empty text means that the event must pass without a report.
const Case CASES[] = {
    {"a sword", 30104001, [] { Gain(30104001, 2); }, "5 6 13 15 121"},
    {"a sword is of the kind that is asked for", 301, [] { Gain(30101001, 1); }, "6 13 14 50 118"},
    {"grades and tiers", 0,
     [] { Gain(32102001, 3), Gain(32103001, 4), Gain(30105001, 5), Gain(30106001, 6); },
     "6 13 16 119 6 13 17 120 6 13 18 122 6 13 123"},
    {"high tiers", 1, [] { GainOfTier(7), GainOfTier(8); }, "6 124 6 125"},
    {"dishes of all grades", 0, [] { GainStacks({10110001, 10110003, 10110006, 10110008, 10110009}); },
     "6 25 26 118 6 25 27 118 6 25 28 119 6 25 29 120 6 25 30 121"},
    {"ingredients count as cooking", 0, [] { GainStacks({41110001}); }, "6 25 26 118"},
    {"skill books", 0,
     [] {
         std::vector<SkillItem> books;
         // The books differ in idx and rank but share one sidx, so each rank raises its own
         // trigger, from 32 to 36.
         for (int rank = 1; rank <= 5; ++rank) {
             SkillItem& book = books.emplace_back();
             book.idx = rank, book.sidx = 10310001, book.cnt = 1, book.rank = rank;
         }
         UserData::Instance().UpdateSkillBookItemData(books, true);
     },
     "6 31 32 6 31 33 6 31 34 6 31 35 6 31 36"},
    {"soul pieces", 0, [] { GainStacks({20110001, 20110002, 20110003, 20110004, 20110005, 20200111}, 2); },
     "6x2 38x2 39x2 6x2 38x2 40x2 6x2 38x2 41x2 6x2 38x2 42x2 6x2 38x2 43x2 6x2 38x2 39x2"},
    {"hatching stones", 0, [] { GainStacks({20490001, 20490002, 20490003, 20490004, 20490005}); },
     "6 44 45 6 44 46 6 44 47 6 44 48 6 44 49"},
    {"only what was gained", 0,
     [] {
         // The stack goes from 0 to 5, down to 2 and up to 4. That makes gains of 5 and 2, and the
         // loss between them is not reported.
         GainStacks({20490001}, 5);
         GainStacks({20490001}, 2);
         GainStacks({20490001}, 4);
     },
     "6x5 44x5 45x5 6x2 44x2 45x2"},
    {"no gain", 0, [] { Hooks::ItemCheck(*Equipment(30101001), 0); }, ""},

    {"gold", 0,
     [] {
         // A gain of 300 raises 37, spending 500 raises 51 and 62 with a positive count, and a
         // change of 0 raises nothing.
         Hooks::MoneyCheck(ITEM_TYPE::GOLD, 300);
         Hooks::MoneyCheck(ITEM_TYPE::GOLD, -500);
         Hooks::MoneyCheck(ITEM_TYPE::GOLD, 0);
         // More than an int can hold: the count stops at 2147483647 and does not wrap around to a
         // negative number.
         Hooks::MoneyCheck(ITEM_TYPE::GOLD, 3'000'000'000);
     },
     "37x300 51x500 62x500 37x2147483647"},
    {"other money", 0,
     [] {
         Hooks::MoneyCheck(ITEM_TYPE::CRISTAL, 4);
         Hooks::MoneyCheck(ITEM_TYPE::CRISTAL, -4);
         Hooks::MoneyCheck(ITEM_TYPE::GUILD_SKILL_POINT, 3);
         // The amount of 3 shows up nowhere in the reports: 208 counts once, unlike 60 and 61,
         // which carry their 4.
         Hooks::MoneyCheck(ITEM_TYPE::GUILD_SKILL_POINT, -3);
         Hooks::MoneyCheck(ITEM_TYPE::SOCIAL_POINT, -3);
     },
     "60x4 61x4 208"},
    {"bought", 32101001,
     [] {
         Hooks::ShopCheck(Equipment(32101001).get());
         // A purchase without an item still counts as one, hence the second 63; 64 and 65 need the
         // item.
         Hooks::ShopCheck(nullptr);
     },
     "63 64 65 63"},
    {"ordered", 0,
     [] {
         for (auto shop : {SHOP_GROUP::CONTRIBUTION, SHOP_GROUP::RANDOM, SHOP_GROUP::SPECIAL,
                           SHOP_GROUP::SMITH, SHOP_GROUP::NORMAL_HONOR_SHOP})
             Hooks::ItemBuyCheck(shop, {});
     },
     "207 207 207 211"},
    {"cooked and eaten", 0,
     [] {
         for (int sidx : {10110001, 40110001, 20490001}) {
             ItemBase record;
             record.sidx = sidx;
             const auto item = ItemDataBase::CreateItemData(record);
             Hooks::ItemCraftCheck(item.get());
             Hooks::CookItemCheck(item.get());
         }
         Hooks::ItemCraftCheck(nullptr);
         Hooks::CookItemCheck(nullptr);
     },
     "109 110 109 110"},
    {"donated", 0, [] { Hooks::DonateCheck(12); }, "52x12"},
    {"enchanted to 9", 0, [] { Hooks::SmithCheck(Equipment(30101001, 1, 9).get(), true, 8); }, "97 98 191"},
    {"enchanted to 15", 30101001, [] { Hooks::SmithCheck(Equipment(30101001, 1, 15).get(), true, 14); },
     "97 98 191 192 193 194 195 196 218"},
    {"enchanted in vain", 30101001, [] { Hooks::SmithCheck(Equipment(30101001, 1, 15).get(), false, 15); },
     "97 99 218"},
    {"enchanted and gone", 0, [] { Hooks::SmithCheck(nullptr, true, 0); }, "97 98"},
    {"worn by the summoner only", 0,
     [] {
         Hooks::EquipCheck(Equipment(30801001).get());
         Hooks::EquipCheck(Equipment(32101001).get());
         Hooks::EquipCheck(nullptr);
     },
     "201"},
    {"pieces composed", 20110001,
     [] { Hooks::GhostPieceCombineCheck(20110001), Hooks::GhostPieceCombineCheck(20110002); }, "221"},

    {"a new pet of the element", static_cast<int>(Elemental::Fire),
     [] { Hooks::PetCheck(Pet(FOX).get()), Hooks::PetCheck(nullptr); }, "112"},
    {"hatched", FOX,
     [] {
         // Each hatching raises 89, and the grade adds one of 90 to 94. FOX is the target and adds
         // 172 as well; NOBODY has no grade and leaves 89 alone.
         for (int species : {PUPPY, FOX, 100112, 102012, 105012, NOBODY})
             Hooks::HatchCheck(Pet(species).get());
     },
     "89 90 89 91 172 89 92 89 93 89 94 89"},
    {"reborn", FOX, [] { Hooks::ReBirthCheck(Pet(FOX).get()), Hooks::ReBirthCheck(nullptr); }, "86 217 86"},
    {"reborn without a row", NOBODY, [] { Hooks::ReBirthCheck(Pet(NOBODY).get()); }, "86"},
    {"evolved into", FOX, [] { Hooks::EvolutionCheck(PUPPY, Pet(FOX).get(), true); }, "74 75 76 77 79 214"},
    {"evolved from", PUPPY, [] { Hooks::EvolutionCheck(PUPPY, Pet(FOX).get(), true); }, "74 75 76 77 79 216"},
    {"evolved in vain", FOX, [] { Hooks::EvolutionCheck(FOX, Pet(FOX).get(), false); }, "74 75"},
    {"evolved to other grades", 0,
     [] {
         // The first four triggers are the same each time and the last follows the grade of the
         // new pet: 78, 80, 81, 82. Grade 2, with 79, is covered by the cases with FOX.
         for (int species : {PUPPY, 100112, 102012, 105012})
             Hooks::EvolutionCheck(1, Pet(species).get(), true);
     },
     "74 75 76 77 78 74 75 76 77 80 74 75 76 77 81 74 75 76 77 82"},
    {"reinforced and trained", 0,
     [] {
         Hooks::PetReinforceCheck(Pet(FOX).get(), true);
         // A failure without a pet still counts as an attempt: 83 rises both times, followed by 84
         // for success and 85 for failure.
         Hooks::PetReinforceCheck(nullptr, false);
         Hooks::PetTrainingCheck(Pet(FOX).get(), true);
     },
     "83 84 83 85 87 88"},
    {"levels that are passed", FOX, [] { Level(9, 16), Level(16, 17), Level(17, 80); },
     "176 177 178 179 180 181 182 183 184 185 186 187 188 189 190"},
    {"the level that any pet must reach", 12, [] { Level(9, 16), Level(12, 13), Level(9, 11); }, "101x7"},
    {"too young for a rank", FOX, [] { Rank(9, 1460); }, ""},
    {"the best rank", FOX, [] { Rank(10, 1460); },
     "157 158 159 160 161 162 163 164 165 166 167 168 169 170 171"},
    {"rank A at 15", FOX, [] { Rank(15, 1285); }, "162 163 164 165 166 167 168 169 170 171 204 205 220"},
    {"rank B+ at 15 and 40", FOX, [] { Rank(15, 1215), Rank(40, 1215); },
     "164 165 166 167 168 169 170 171 204 205 164 165 166 167 168 169 170 171 204 205 206 219"},
    {"rank C at 14 and 25", FOX, [] { Rank(14, 1075), Rank(25, 1075); },
     "168 169 170 171 168 169 170 171 204"},
    {"ranks of another pet", PUPPY, [] { Rank(40, 1460); }, ""},
    {"ranks that the table lacks", FOX,
     [] {
         auto few = std::make_shared<JsonData::GlobalConfigureTable>();
         // Three ranks with thresholds of 1, 2 and 3, which a growth of 1460 exceeds by far. Just
         // the three triggers that belong to them may rise, and the missing rows must do no harm.
         for (int key : {1, 2, 3}) few->PetPotenGrade[key].nPotenValue = key;
         auto& table = DataManager::Instance()._GlobalConfigureTable;
         // The table is shared by the whole process, so the full one is kept and put back for the
         // cases that follow.
         const auto whole = std::exchange(table, few);
         Rank(40, 1460);
         table = whole;
     },
     "157 158 159"},
    {"looked up in the pet book", FOX,
     [] { Hooks::EvolutionInfoCheck(FOX), Hooks::EvolutionInfoCheck(PUPPY); }, "203"},

    {"kills", 300001,
     [] {
         // Five monsters fall, which gives 1x5; two of them are the target 300001, which gives
         // 2x2.
         Hooks::BattleCheck({.stageIdx = 1101,
                             .battleMode = BattleType::Chellenge,
                             .killMonster = {{300001}, {300003}, {300001}, {300003}, {300003}}});
     },
     "1x5 2x2 3 105 173"},
    {"a field boss of middling difficulty", 11010,
     [] { Hooks::BattleCheck({.stageIdx = 2101, .battleID = 11010, .battleMode = BattleType::Boss}); },
     "3 4 105 174"},
    {"nothing captured is what a target of 0 asks for", 0,
     [] {
         // No species is given here, and 126 rises all the same. In the next case it rises for
         // FOX, the target there.
         Hooks::BattleCheck(
             {.stageIdx = 3101, .battleID = 1, .battleMode = BattleType::Capture, .isCaptureFail = true});
     },
     "3 73 106 126"},
    {"captures", FOX,
     [] {
         // Each capture raises 3, 66 and 72, with one of 67 to 71 for the grade. NOBODY lacks the
         // grade, and 126 comes with the target FOX alone.
         for (int species : {PUPPY, FOX, 100112, 102012, 105012, NOBODY})
             Hooks::BattleCheck({.battleMode = BattleType::Capture, .capturePetSidx = species});
     },
     "3 66 67 72 3 66 68 72 126 3 66 69 72 3 66 70 72 3 66 71 72 3 66 72"},
    {"arena wins", 0, [] { ArenaWins(3, 5), ArenaWins(5, 5); }, "212"},
    {"leagues", 0, [] { League(119, 120), League(120, 130), League(260, 119); }, "213"},
    {"the summoner's level", 10, [] { Summoner(9, 11), Summoner(10, 11), Summoner(8, 9); }, "103"},
    {"stat points", 0, [] { Hooks::SummonerStatCheck(3); }, "202"},
    {"rewards taken", 0,
     [] {
         // Each of the five groups counts towards 215; 95, 96 and 175 rise once each.
         for (auto group : {QUEST_GROUP::MAIN, QUEST_GROUP::SUB, QUEST_GROUP::DAILY, QUEST_GROUP::WEEKLY,
                            QUEST_GROUP::MONTHLY})
             Hooks::QuestCheck(group);
     },
     "215 215 95 215 96 215 175 215"},
    {"complete as soon as they are there", 0,
     [] { Hooks::QuestClearCheck(300197), Hooks::QuestClearCheck(300198); }, "197x7"},
    {"guild skills", 5100301,
     [] {
         // Calls that must count stand beside others that must not: of the five, two are reported.
         Hooks::GuildSkillViewCheck(5100301), Hooks::GuildSkillViewCheck(5100302);
         Hooks::DeckGuildSkillCheck("capture", 1);
         Hooks::DeckGuildSkillCheck("capture", 0);
         Hooks::DeckGuildSkillCheck("adventure", 1);
     },
     "209 210"},
};

TEST_F(MissionsTest, EveryTriggerCountsItsEvents) {
    // The last rule has the highest trigger because the rules stand in rising order, which the
    // test below makes sure of.
    const int last = static_cast<int>(MissionRules().back().trigger);
    std::set<int> seen;
    for (const Case& each : CASES) {
        // Quests, stacks and money of the case before would change what counts as a gain, so each
        // case starts with fresh user data.
        UserData::Delete();
        // The index carries the trigger, so a report for 300037 can be read back as 37. Numbers
        // without a rule, such as 0 and the one after the last, get a quest too and must stay
        // silent.
        for (int trigger = 0; trigger <= last + 1; ++trigger) Accept(300000 + trigger, trigger, each.target);
        each.event();
        std::string reports;
        for (const P_USER_MISSION_UPDATE& report : Reports()) {
            const int trigger = report.mission_sidx - 300000;
            // Collected over all cases, for the check at the end.
            seen.insert(trigger);
            if (!reports.empty()) reports += ' ';
            reports += std::to_string(trigger);
            // A count of 1 is left out to keep the expected texts short: 37 with 300 becomes
            // "37x300", 63 with 1 just "63".
            if (report.count != 1) reports += 'x' + std::to_string(report.count);
        }
        EXPECT_EQ(reports, each.reports) << each.name;
    }
    std::vector<int> unseen;
    for (const MissionRule& rule : MissionRules())
        if (const int trigger = static_cast<int>(rule.trigger); !seen.contains(trigger))
            unseen.push_back(trigger);
    // A rule that is added without a case fails here, and the message lists its trigger.
    EXPECT_THAT(unseen, testing::IsEmpty()) << "no case raises them";
}

TEST(MissionRules, NameEachTriggerOnce) {
    int last = 0;
    for (const MissionRule& rule : MissionRules()) {
        const int trigger = static_cast<int>(rule.trigger);
        // The exchange hands back the trigger before and stores this one. Each must be higher than
        // the last, so a repeated trigger fails, and so does a rule out of order.
        EXPECT_GT(trigger, std::exchange(last, trigger)) << "it has two rules";
    }
}

}  // namespace
