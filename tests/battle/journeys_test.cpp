/*
 * Fights stage battles from start to end and compares the outcome and its report with what the
 * tables promise: the waves, the kills, the creature captured. Where the sample content leaves too
 * much to chance, Changed bends a table first, so that a young monster surely appears or the
 * monsters hardly die. Fixed seeds keep the fights repeatable, and one test goes through twenty of
 * them to rule out luck.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "data/battle/battle_level.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "net/commands/battle.h"
#include "tests/battle/changed.h"

using testing::Each, testing::IsEmpty, testing::SizeIs;

TEST(StageBattle, EachKindIsFoughtToItsEnd) {
    // Two labyrinths stand here because only 10012 reports its own number as labyIdx. The lost
    // battle has an empty type, since its report is not filled in.
    const struct {
        int battle, level;
        GameState end;
        int waves;
        BattleType type;
        size_t kills;
        int labyIdx;
    } cases[] = {
        {11030, 20, GameState::Win, 3, BattleType::Chellenge, 8, 0},
        {12037, 30, GameState::Win, 1, BattleType::Boss, 4, 0},
        {10011, 40, GameState::Win, 1, BattleType::Labyrinth, 0, 0},
        {10012, 40, GameState::Win, 1, BattleType::Labyrinth, 0, 10012},
        {22030, 3, GameState::Lose, 1, {}, 0, 0},
    };
    for (const auto& row : cases) {
        const auto outcome = Fight({.battle = row.battle, .seed = 5, .level = row.level});
        EXPECT_EQ(outcome.state, row.end) << row.battle;
        EXPECT_EQ(outcome.waves, row.waves) << row.battle;
        EXPECT_EQ(outcome.report->battleMode, row.type);
        EXPECT_EQ(outcome.report->labyIdx, row.labyIdx);
        // A defeat reports neither kills nor pets, so the checks below would have nothing to look
        // at.
        if (row.end == GameState::Lose) continue;
        EXPECT_THAT(outcome.report->killMonster, SizeIs(row.kills)) << row.battle;
        const Opponents there = OpponentsOf(DataManager::Instance(), row.battle);
        // OpponentsOf tells the most that can come, so fewer kills are fine but more are not.
        EXPECT_LE(outcome.report->killMonster.size(), size_t(there.count));
        for (const KillMonster& beaten : outcome.report->killMonster) {
            EXPECT_THAT(there.kinds, testing::Contains(beaten.sidx));
            EXPECT_LE(beaten.level, there.level);
        }
        EXPECT_THAT(outcome.report->battlePets, Each(testing::Field(&BattlePet::idx, testing::Gt(0))));
        EXPECT_THAT(outcome.report->battlePets, SizeIs(testing::Ge(3u)));
    }
}

TEST(StageBattle, TheSameSeedTellsTheSameStory) {
    auto story = [](uint64_t seed) {
        std::vector<std::string> lines;
        Fight(
            {.battle = 11020, .seed = seed, .tell = [&](const std::string& line) { lines.push_back(line); }});
        return lines;
    };
    const auto first = story(7);
    EXPECT_THAT(first, SizeIs(testing::Gt(30u)));
    EXPECT_NE(story(8), first);
    // Seed 7 is fought again after seed 8, which would show anything that one fight leaves to the
    // next.
    EXPECT_EQ(story(7), first);
}

TEST(StageBattle, AYoungMonsterIsCapturedOrGetsAway) {
    // The two escapes differ in the report: on turn 1 the creature is gone and no capture has
    // failed, while on turn 12 it gets away from the summoner and isCaptureFail is set. The battle
    // is won either way.
    const struct {
        const char* what;
        int satisfaction, firstEscape;  // turns until it tries to get away
        int captured;
        bool isCaptureFail;
    } cases[] = {{"content", 100, 1000, 100133, false},
                 {"flees from the fight", 0, 1, 0, false},
                 {"flees from the summoner", 0, 12, 0, true}};
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    const Changed<JsonData::StageTable> always(&StaticTables::_StageTable, [](auto& stages) {
        // Get hands out a const row, but the table is the copy that Changed has just made, so
        // writing to it touches nobody else's.
        JsonData::BattleData& battle = *const_cast<JsonData::BattleData*>(stages.battledata.Get(11031));
        // No chance is left for an empty place and the only young monster listed gets the whole of
        // it.
        battle.m_nnochance = 0;
        battle.m_nyoungmonsterid = {200133};
        battle.m_btyoungmonsterchance = {1'000'000};
    });
    for (const auto& row : cases) {
        const Changed<JsonData::PetTable> young(&StaticTables::_PetTable, [&](auto& pets) {
            JsonData::YoungMonster& it = pets.youngmonster[200133];
            // With the least and the most equal there is nothing to roll: against the base of 100
            // the creature is either fully content or not at all.
            it.m_nyoungsatismin = it.m_nyoungsatismax = row.satisfaction;
            it.m_nyoungsatisbase = 100;
            it.m_btyounghungermin = it.m_btyounghungermax = it.m_btyounghungerbase = 1;  // will not eat
            // 1000 lies beyond the end of the fight, so that the content one never tries to leave.
            it.m_byoungrateturn = row.firstEscape;
            it.m_nescape = 1;
            it.m_nescapefail = it.m_nproboke = 0;
        });
        const auto outcome = Fight({.battle = 11031, .seed = 2});
        EXPECT_EQ(outcome.state, GameState::Win) << row.what;
        EXPECT_EQ(outcome.report->capturePetSidx, row.captured) << row.what;
        EXPECT_EQ(outcome.report->isCaptureFail, row.isCaptureFail) << row.what;
    }
}

// However long a newcomer's first fight lasts, and however often the basket fails.
TEST(StageBattle, ThePromisedWolfStays) {
    constexpr int HOWLING_QUEST = 100000, WOLF = 100133;
    auto makeNewcomer = [] {
        BattleTrial::MakePlayer(1);
        Data::UserData& user = Data::UserData::Instance();
        user._BattleDeck->clear();  // nobody helps, so that it lasts
        // The wolf is promised to those who stand at this quest; without it the capture would be
        // left to chance.
        user.UpdateQuestList(Data::QUEST_GROUP::MAIN, {.qidx = HOWLING_QUEST});
    };
    // With one seed the basket might succeed by luck; twenty in a row must all end with the wolf.
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        const auto outcome = Fight({.battle = 11011, .seed = seed, .makePlayer = makeNewcomer});
        EXPECT_EQ(outcome.state, GameState::Win) << seed;
        EXPECT_EQ(outcome.report->capturePetSidx, WOLF) << seed;
    }
}

// Hundreds of turns, and no one of them gets stuck.
TEST(StageBattle, AnEndlessLookingBattleEnds) {
    BattleTrial::Load(BUILD_DIR "/content/server/Android");
    const Changed<JsonData::StageTable> tough(&StaticTables::_StageTable, [](auto& stages) {
        // The monsters get a huge bonus of life but no strength, so the fight drags on while the
        // player's side survives to win it.
        for (auto& [id, monster] : stages.monster) {
            monster.nBonusHpp = 3'000'000;
            monster.m_nstrength = monster.m_nintelligence = 0;
            monster.m_nskillpassive = 0;
        }
        stages.battledata[11010].m_nbattleconfig = 1;  // the usual turns
    });
    const auto outcome = Fight({.battle = 11010});
    EXPECT_EQ(outcome.state, GameState::Win);
    // Shows that the changed table was really used; an ordinary fight would win as well, only much
    // sooner.
    EXPECT_GT(outcome.turns, 300);
}
