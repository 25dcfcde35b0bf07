/*
 * Plays whole arena fights against bots and against rivals taken from server answers, and checks
 * who wins, how long it takes and that a seed repeats its fight. The rival lives in the
 * ColosseumManager singleton: a test puts it there first, by Choose, InitColosseumUserData or
 * ArenaVisit::Read, and the fight then meets whoever is there. The league test needs no fight,
 * only points before and after. The last test lets accounts of a sandbox server meet each other.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "app/battles/arena_visit.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "tests/battle/changed.h"
#include "tests/support/sandbox/player.h"

using Colosseum::ColosseumManager;
using testing::Contains, testing::HasSubstr, testing::SizeIs;

namespace {

// Holds every line told along with the outcome, so that two fights can be compared word by word
// and not only by their end.
struct Story {
    BattleTrial::Outcome outcome;
    std::vector<std::string> lines;
};

// A made-up player meets the opponent whom the arena holds.
Story Meet(int level, uint64_t seed = 1) {
    Story story;
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    story.outcome = Fight({.seed = seed,
                           .isArena = true,
                           .makePlayer = [level] { BattleTrial::MakePlayer(level); },
                           .tell = [&](const std::string& line) { story.lines.push_back(line); }});
    return story;
}

// Has to come before Meet, which takes the rival as it finds it. The rival stays for later fights
// until another is put in its place.
void Choose(int bot) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    ColosseumRankList row{.cidx = bot};
    row.info.bot_sidx = bot;
    ColosseumManager::Instance().InitColosseumUserDataFromBot(row);
}

// All five values are equal and the level is fixed, so only uid and species tell the creatures of
// a test apart.
P_PET_LIST_INFO Pet(int64_t uid, int species) {
    P_PET_LIST_INFO pet{.idx = uid, .sidx = species, .lv = 10};
    pet.STRJ = pet.AGIJ = pet.ITLJ = pet.DEFJ = pet.CONJ = 50;
    pet.SKILL1 = 1100001;
    return pet;
}

}  // namespace

TEST(ArenaBattle, TheStrongerOneWins) {
    const struct {
        int level, bot;
        GameState end;
    } cases[] = {{30, 1, GameState::Win}, {3, 6, GameState::Lose}};
    for (const auto& row : cases) {
        Choose(row.bot);
        const Story story = Meet(row.level);
        EXPECT_EQ(story.outcome.state, row.end) << row.bot;
        EXPECT_EQ(ColosseumManager::Instance().gameState, row.end);
        // 1200 seconds is where an undecided fight is drawn, as NobodyHasWonAfterTwentyMinutes
        // shows; a decided one must end before that.
        EXPECT_LT(story.outcome.seconds, 1200);
    }
}

// Also by summoners who have put no point into Spirit, and with the dearest creatures that there are.
TEST(ArenaBattle, TheWholeTeamIsCalledAtEveryLevel) {
    // Runs inside Fight for each level and replaces the pets and the deck altogether, so nothing
    // of the level before is left over.
    const auto makePlayer = [](int level) {
        constexpr int STAT = 10 * Data::GlobalData::STATUS_RATE;
        constexpr int DEAREST[] = {102013, 105012, 110012, 112021, 104012, 107012};
        BattleTrial::MakePlayer(level);
        Data::UserData& user = Data::UserData::Instance();
        user.summonerData->SetStates(STAT, STAT, STAT, STAT, STAT);
        user._PetList.clear();
        user._BattleDeck->clear();
        const auto& limits = DataManager::Instance()._GlobalConfigureTable->costconfig;
        // The limit of a level must not exceed the six species in DEAREST, since each place takes
        // one of them.
        for (int place = 1; place <= limits.Get(level)->m_btbatchlimit; ++place) {
            P_PET_LIST_INFO record = Pet(place, DEAREST[place - 1]);
            record.lv = 80;
            const auto pet = std::make_shared<PetData>();
            pet->SetInfoFromPacket(record);
            // The uid, the key in _PetList and the last number of the deck's entry must agree for
            // the pet to be found. All are the place here, so the third pet is filed under 3 and
            // S3 is {3, 3, 3}.
            user._PetList.insert_or_assign(place, pet);
            (*user._BattleDeck)["S" + std::to_string(place)] = {place, place, place};
        }
    };
    Choose(7);
    // Goes through 1 to 20 one by one, then 24, 28 and so on; the steps of four end exactly on 80,
    // so the highest level is fought too.
    for (int level = 1; level <= 80; level += level < 20 ? 1 : 4) {
        const auto outcome = Fight({.isArena = true, .makePlayer = [&] { makePlayer(level); }});
        EXPECT_GE(outcome.team.size, 4) << level;
        // The size alone would not show a creature that stays in the deck because its summoner can
        // never pay for it.
        EXPECT_EQ(outcome.team.called, outcome.team.size) << level;
    }
}

TEST(ArenaBattle, NobodyHasWonAfterTwentyMinutes) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    // Must come after Load, since it copies the table then in place. Two billion still fits an
    // int, and with such waits in every row neither side can decide the fight.
    const Changed<JsonData::BattleConfig> asleep(&StaticTables::_BattleConfig, [](auto& config) {
        for (auto& [key, row] : config.BasicCfg) row.nTurn = row.nAturn = 2'000'000'000;
    });
    Choose(1);
    const Story story = Meet(30);
    EXPECT_EQ(story.outcome.state, GameState::Draw);
    EXPECT_NEAR(story.outcome.seconds, 1200, 1);
}

TEST(ArenaBattle, DoesNotBeginWithoutItsConfiguration) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    // An empty configuration must give None, which is neither a draw nor a defeat.
    const Changed<JsonData::BattleConfig> none(&StaticTables::_BattleConfig,
                                               [](auto& config) { config.BattleCfgData.clear(); });
    Choose(1);
    EXPECT_EQ(Meet(30).outcome.state, GameState::None);
}

TEST(ArenaBattle, OneSeedTellsOneStory) {
    Choose(4);
    const Story first = Meet(20, 7);
    // Makes sure that the comparisons below are not between empty or nearly empty stories.
    EXPECT_THAT(first.lines, SizeIs(testing::Gt(30u)));
    EXPECT_NE(Meet(20, 8).lines, first.lines);
    // Told again after a fight with another seed, so this also shows that nothing of that fight
    // lingers.
    EXPECT_EQ(Meet(20, 7).lines, first.lines);
}

// What the server says of another player is taken with care.
TEST(ArenaBattle, ADamagedRivalIsFoughtWithWhatIsLeft) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    P_PVP_INFO_RESULT rival;
    rival.target_user_info.name = "Mo[url=x]{0}";
    rival.target_user_info.lv = 10;
    rival.target_user_info.STR = rival.target_user_info.CON = 20;
    rival.user_pets = {Pet(1, 100122), Pet(2, 999), Pet(3, 101011)};
    // The number of guild skills is below zero, which no honest count can be.
    rival.deck = {.type = 3, .deck = 2, .guildSkillNum = -5};
    // P names a pet by its uid in user_pets. Of the five places only this first one is sound.
    rival.deck.S1E = 1, rival.deck.S1P = 1;
    rival.deck.S2E = 2, rival.deck.S2P = 1;   // twice
    rival.deck.S3E = 3, rival.deck.S3P = 2;   // of no known species
    rival.deck.S4E = 4, rival.deck.S4P = 77;  // not there
    // The pet exists and its species is known, but the number in E is negative.
    rival.deck.S5E = -1, rival.deck.S5P = 3;
    // An item that is worn, yet has nothing else filled in.
    rival.item_equip_list.emplace_back().isEquip = 1;
    ColosseumManager::Instance().InitColosseumUserData(rival);
    const Story story = Meet(20);
    EXPECT_EQ(story.outcome.state, GameState::Win);
    // Only the opening bracket is exchanged for a wide one, so that the name cannot start a tag;
    // the closing one and {0} stay as they came.
    EXPECT_THAT(story.lines, Contains(HasSubstr("Mo［url=x]{0}")));
}

TEST(ArenaLeague, RisesAndFallsWithSomeRoomBetween) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    ColosseumManager& arena = ColosseumManager::Instance();
    arena.Init();
    using enum Colosseum::LeagueChange;
    // Among these rows the league changes at 120: 100 to 120 reaches it and rises, 139 to 119
    // drops below it and falls. Crossing 140 downwards, from 145 to 135, changes nothing, nor does
    // a step near either end of the scale.
    const struct {
        int before, after;
        Colosseum::LeagueChange change;
    } fights[] = {{100, 120, Rise}, {119, 139, Rise}, {60, 80, None}, {119, 119, None}, {125, 115, Fall},
                  {139, 119, Fall}, {145, 135, None}, {10, 0, None},  {950, 970, None}};
    for (const auto& [before, after, change] : fights)
        EXPECT_EQ(arena.ChangeOf(before, after), change) << before << " to " << after;
}

using ArenaAccounts = GameTest;

TEST_F(ArenaAccounts, FightEachOthersDecks) {
    const std::string players = SOURCE_DIR "/sandbox/players/";
    sandbox.Game().Settle(players + "veteran.json");
    sandbox.Game().Settle(players + "Bora.json");
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    // A rival is asked for by the player's name, which need not be that of the account, so it is
    // looked up here.
    const std::string veteran = sandbox.Game().Account("veteran").user.name;
    auto fight = [&](const std::string& account, const std::string& rival) {
        std::vector<std::string> lines;
        ArenaVisit::Read(sandbox.Address(), account, rival);
        // makePlayer does nothing on purpose: ArenaVisit::Read has just brought both sides, and a
        // made-up player would take the place of the account's own.
        const auto outcome = Fight({.seed = 3,
                                    .isArena = true,
                                    .makePlayer = [] {},
                                    .tell = [&](const std::string& line) { lines.push_back(line); }});
        EXPECT_THAT(outcome.state, testing::AnyOf(GameState::Win, GameState::Lose));
        return lines;
    };
    const auto attack = fight("veteran", "Bora");
    EXPECT_THAT(attack, Contains(HasSubstr("◁ Bora")));
    EXPECT_EQ(fight("veteran", "Bora"), attack);
    EXPECT_THAT(fight("Bora", veteran), Contains(HasSubstr("◁ " + veteran)));
    EXPECT_EQ(sandbox.Game().Account("veteran").user.pvp_ticket, 7) << "a trial costs nothing";

    sandbox.Game().Settle(players + "Dodam.json");
    for (const char* rival : {"Dodam", "도담", "Sleepy Pol", "졸린 폴"}) {
        ArenaVisit::Read(sandbox.Address(), "veteran", rival);
        // The name may be kept in one language and asked for in the other, so both go through
        // DisplayText before they are compared.
        EXPECT_EQ(DisplayText(ColosseumManager::Instance().enemyData->userName), DisplayText(rival));
    }
}
