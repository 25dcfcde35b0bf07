/*
 * Plays stage battles through BattleManager on a screen that nobody sees, and checks the arrival
 * of waves, the end of a battle, the capture and what the player's touches do. The fixture loads
 * the real content, makes a player and fills the global comingBattle; a test changes that or the
 * tables first and only then calls StartBattle, which reads them. After that time passes only in
 * Run. Most of the tests do not fight: Clear takes the enemies' life and plays one turn of the
 * summoner, so that the manager notices.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/around/defeat.h"
#include "battle/flow/stage/battle_manager.h"
#include "battle/flow/stage/enemy_manager.h"
#include "battle/flow/unseen_battle.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/battle/coming_battle.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"
#include "engine/scene/object.h"
#include "engine/scene/stepped_world.h"
#include "net/commands/battle.h"
#include "net/http_manager.h"
#include "tests/battle/changed.h"

using testing::ElementsAre;

namespace {

// The first stage, with a player who does nothing: the summoner waits for a choice that nobody makes.
class WaveTest : public testing::Test, public SteppedWorld {
protected:
    using SteppedWorld::Run;  // testing::Test has one too

    static constexpr int BATTLE = 11010, WAVE = 110101, ROLE = 1101011, BOSS_ROLE = 1103031;

    // Global data and the net are switched off before the player is made, so that nothing is asked
    // of a server. comingBattle is global and is emptied first, else the mode or the stage of the
    // test before would remain.
    WaveTest() {
        Log::SetLowest(LogLevel::Error);
        BattleTrial::Load(BUILD_DIR "/content/server/Android");
        Data::GlobalData::Instance()->SetEnabled(false);
        HttpManager::Instance()->SetEnabled(false);
        BattleTrial::MakePlayer(1);
        comingBattle = {};
        comingBattle.battleID = BATTLE;
    }
    int Monsters() const { return Board::COUNT - manager.Side(Data::ControlType::Enemy).GetEmptyCount(); }
    // Everybody there falls, and a turn ends.
    void Clear() {
        // Setting the life to 0 does not take anybody off the board. That happens around the end
        // of a turn, so the summoner gets one and gives it back at once.
        manager.Side(Data::ControlType::Enemy).ForEach([](TargetBase& unit) { unit.GetState().NOW_HP = 0; });
        manager.StartTurn(*manager.Side(Data::ControlType::Player).At(MapData::summonerTilePos));
        manager.EndTurn(manager.Side(Data::ControlType::Player).At(MapData::summonerTilePos));
        Run(0.2);
    }

    Object& map = Object::Make("Map");
    // The screen is added to the map before the manager, and both sit on one object, so hiding the
    // map at the end of a battle reaches them together.
    UnseenBattle& screen = map.Add<UnseenBattle>();
    BattleManager& manager = map.Add<BattleManager>();
};

}  // namespace

TEST_F(WaveTest, ReinforcementsComeByTheClock) {
    const Changed<JsonData::StageTable> turns(&StaticTables::_StageTable, [](auto& all) {
        // One entry for each turn of the clock, 0 for nobody. ROLE brings two monsters and
        // BOSS_ROLE three, so the board holds 2, again 2, then 5 and then 7.
        all.waves[WAVE].m_nturnidx = {ROLE, 0, BOSS_ROLE, ROLE};
        all.battledata[BATTLE].m_nbattleconfig = 1;   // the usual turns
        all.battledata[BATTLE].m_nbattlespeed = 500;  // a full gauge every two seconds
        // Nobody may fall here: a lost monster would change the count and look like an arrival.
        for (auto& [id, monster] : all.monster) monster.nBonusHpp = 9'000'000;
    });
    manager.StartBattle();
    Run(0.1);
    manager.SummonerSummon();  // nobody; the gauges can run
    std::vector<std::pair<int, int>> arrivals;
    for (int i = 0; i < 600; ++i) {
        // Notes the time only when the number on the board has changed, so the empty second turn
        // leaves no entry and three are expected for four turns.
        if (arrivals.empty() || arrivals.back().second != Monsters())
            arrivals.emplace_back(manager.GetBattleTime(), Monsters());
        // Ends the summoner's choice whenever it comes up, since the gauges stand still while she
        // holds the turn.
        if (manager.GetTurnState() == TurnState::Turn && manager.isSummon) manager.SummonerSummon();
        Run(0.05);
    }
    ASSERT_THAT(arrivals, testing::SizeIs(3));
    EXPECT_EQ(arrivals[0].second, 2);
    EXPECT_EQ(arrivals[1].second, 5);
    // Two gauges of two seconds each have to fill before the boss's group comes.
    EXPECT_GE(arrivals[1].first, 4) << "the second turn brings nobody";
    EXPECT_EQ(arrivals[2].second, 7);
}

// Here the clock plays no part: a cleared board calls the next group at once and skips the empty
// entries. From 0, ROLE, 0, BOSS_ROLE the counts are 0, 2 and 3. Only after the last group is a
// cleared board a victory, with 2 + 3 = 5 kills to report.
TEST_F(WaveTest, NobodyWaitsOnAClearedBoard) {
    const Changed<JsonData::StageTable> turns(
        &StaticTables::_StageTable, [](auto& all) { all.waves[WAVE].m_nturnidx = {0, ROLE, 0, BOSS_ROLE}; });
    manager.StartBattle();
    Run(0.1);
    std::vector<int> counts{Monsters()};
    for (int i = 0; i < 2; ++i) {
        Clear();
        counts.push_back(Monsters());
    }
    EXPECT_THAT(counts, ElementsAre(0, 2, 3));
    EXPECT_EQ(manager.GetGameState(), GameState::Ing);
    Clear();
    EXPECT_EQ(manager.GetGameState(), GameState::Win);
    EXPECT_EQ(manager.battleClearPacket->killMonster.size(), 5u);
}

// The server is not told of kills in a labyrinth; whoever reads the result still sees whom they have beaten.
TEST_F(WaveTest, TheBossOfAFloorIsRemembered) {
    comingBattle.battleID = 10012;
    comingBattle.battleMode = BattleMode::LabyBoss;
    manager.StartBattle();
    Run(0.1);
    EXPECT_EQ(manager.beatenBoss, "");
    // The number of waves is left to the content. Nine clears are the limit, so a battle that does
    // not end fails in the next line.
    for (int i = 0; i < 9 && manager.GetGameState() == GameState::Ing; ++i) Clear();
    EXPECT_EQ(manager.GetGameState(), GameState::Win);
    EXPECT_THAT(manager.battleClearPacket->killMonster, testing::IsEmpty());
    EXPECT_EQ(manager.beatenBoss, DisplayText("등불지기"));
    manager.RestartBattle();
    EXPECT_EQ(manager.beatenBoss, "");
}

// The servers do not count who has lost on the way.
TEST_F(WaveTest, OnlyABossTeachesByBeatingATeam) {
    comingBattle.stageIdx = 1101;
    manager.StartBattle();
    Run(0.1);
    for (const BattleMode mode : {BattleMode::Capture, BattleMode::CaptureBoss}) {
        // The mode is changed while the battle is running, so Defeat::Last has to look at it when
        // it is called and not at the start.
        comingBattle.battleMode = mode;
        EXPECT_EQ(Defeat::Last().learnsFast, mode == BattleMode::CaptureBoss) << EnumName(mode);
    }
}

// A line that waits for its turn would else come up on the map.
TEST_F(WaveTest, WhatIsSaidOfACatchIsOldAfterIt) {
    struct : LineHost {
        std::vector<Callback<bool()>> said;
        // Shows nothing and keeps only the question whether the line is out of date, so that the
        // test can ask it again later.
        void ShowToast(std::string, Callback<bool()> isOver) override { said.push_back(isOver); }
        void ShowLine(std::string, Color) override {}
        void ShowOk(std::string, std::string) override {}
        void ShowOkCancel(std::string, std::string, PopupCallback, PopupCallback) override {}
        std::ptrdiff_t Old() const {
            return std::ranges::count_if(said, [](const auto& isOver) { return isOver(); });
        }
    } lines;
    Notices::lines = &lines;
    const Changed<JsonData::StageTable> young(&StaticTables::_StageTable, [](auto& all) {
        all.battledata[BATTLE].m_nnochance = 0;
        // With no chance for nobody and one entry in the list, it is the promised wolf that comes.
        all.battledata[BATTLE].m_btyoungmonsterchance = {100000};
        all.battledata[BATTLE].m_nyoungmonsterid = {EnemyManager::PROMISED_WOLF};
    });
    const Changed<JsonData::PetTable> content(&StaticTables::_PetTable, [](auto& all) {
        JsonData::YoungMonster& wolf = all.youngmonster[EnemyManager::PROMISED_WOLF];
        // Lowest, highest and base value are the same, which leaves nothing to chance.
        wolf.m_nyoungsatismin = wolf.m_nyoungsatismax = wolf.m_nyoungsatisbase = 100;
    });
    comingBattle.battleMode = BattleMode::Capture;
    manager.StartBattle();
    Run(3);
    for (int i = 0; i < 9 && !manager.IsCapturing(); ++i) Clear();
    ASSERT_TRUE(manager.IsCapturing());
    for (int i = 0; i < 50 && manager.IsCapturing(); ++i) {
        // While the capture goes on every line must still hold; once it is over all of them must
        // be old. The loop gives it 50 steps of 0.2 seconds, ten in all.
        EXPECT_EQ(lines.Old(), 0);
        Run(0.2);
    }
    // Without this the next line would also be satisfied by no lines at all.
    EXPECT_GE(lines.said.size(), 2u) << "that it has come, and that it is caught";
    EXPECT_EQ(lines.Old(), std::ssize(lines.said));
    Notices::lines = nullptr;
}

// Who falls together with the last monster has lost, and only the first end counts.
TEST_F(WaveTest, ABattleEndsOnce) {
    manager.StartBattle();
    Run(0.1);
    // The summoner falls before Clear fells the enemies, so both sides are beaten when the same
    // turn ends.
    manager.Side(Data::ControlType::Player).At(MapData::summonerTilePos)->GetState().NOW_HP = 0;
    Clear();
    EXPECT_EQ(manager.GetGameState(), GameState::Lose);
    // Calls that come late, as from an animation still running, must not turn the defeat into a
    // victory or start the battle again.
    manager.BattleEnd(true);
    manager.AllBattleEnd(CaptureState::Succ);
    manager.BattleStart();
    EXPECT_EQ(manager.GetGameState(), GameState::Lose);
    EXPECT_FALSE(manager.IsWin());

    // A new attempt knows nothing of the last one.
    auto totals = [&] { return manager.Side(Data::ControlType::Player).loadout.petDatas.begin()->second; };
    totals()->attackValue = 500;
    manager.RestartBattle();
    Run(0.1);
    EXPECT_EQ(totals()->attackValue, 0) << "also of a pet that has not been summoned yet";
    EXPECT_EQ(manager.GetGameState(), GameState::Ing);
    EXPECT_TRUE(manager.battleClearPacket->killMonster.empty());
    // A hidden battle is over, whatever was still on its way.
    manager.EndTurnDelay(*manager.Side(Data::ControlType::Player).At(MapData::summonerTilePos), 0.1f);
    map.SetActive(false);
    Run(1);
    EXPECT_EQ(manager.GetGameState(), GameState::None);
    EXPECT_EQ(Monsters(), 0);
}

// By hand: touch a portrait, then a cell.
TEST_F(WaveTest, APickedPetIsPlacedOnce) {
    manager.StartBattle();
    manager.PlayerSetAuto(false);
    Run(0.5);
    BattleSide& side = manager.Side(Data::ControlType::Player);
    auto& summoner = dynamic_cast<SummonerBase&>(*side.At(MapData::summonerTilePos));
    // Reads the state from the loadout and not from the board, since a pet that is not placed has
    // no unit there.
    auto state = [&](int64_t pet) { return side.loadout.petDatas.Get(pet)->get()->summonState; };
    const int mana = summoner.GetMp();

    manager.OnClickPetItem(1);
    // The second touch drops the pick, so the cell touched next costs no mana.
    manager.OnClickPetItem(1);  // let go again
    manager.OnClickFootboard(side.cells[0]);
    EXPECT_EQ(summoner.GetMp(), mana);
    manager.OnClickPetItem(1);
    // A taken cell refuses the pet but does not drop the pick: the next touch of a free cell
    // places it without another touch of the portrait.
    manager.OnClickFootboard(side.cells[MapData::summonerTileNum]);  // taken
    EXPECT_EQ(state(1), SummonState::None);
    manager.OnClickFootboard(side.cells[0]);
    EXPECT_EQ(state(1), SummonState::TempSummon);
    EXPECT_LT(summoner.GetMp(), mana);
    // A pet placed for the time being has already cost its mana. Touching its portrait again gives
    // back the whole price.
    manager.OnClickPetItem(1);  // take it back
    EXPECT_EQ(state(1), SummonState::None);
    EXPECT_EQ(summoner.GetMp(), mana);

    // The summoner does something else with the turn: nobody is placed any more, and the pick is forgotten.
    manager.OnClickPetItem(1);
    manager.SummonerConcentration();
    manager.OnClickFootboard(side.cells[0]);
    EXPECT_EQ(state(1), SummonState::None);
    Run(0.1);
    // A new choice opens without a new pick. If the old one had only been blocked and not
    // forgotten, this touch would place the pet.
    summoner.TurnSummon();
    manager.OnClickFootboard(side.cells[0]);
    EXPECT_EQ(state(1), SummonState::None);

    // The automatic play takes over while a pet is picked, and summons it.
    manager.OnClickPetItem(1);
    manager.PlayerSetAuto(true);
    Run(0.1);
    EXPECT_EQ(state(1), SummonState::Summon);
    const int left = Board::COUNT - side.GetEmptyCount();
    // No pick may be left over from the automatic summoning, else this touch would place a pet a
    // second time.
    manager.OnClickFootboard(side.cells[11]);
    Run(0.1);
    EXPECT_EQ(Board::COUNT - side.GetEmptyCount(), left);
    EXPECT_FALSE(side.cells[11].isOnboardPet);
}

// Whose life went with a friend's passive is beaten only when the summoner has had her turn.
TEST_F(WaveTest, WhoeverIsHealedWhileTheSummonerChoosesFightsOn) {
    manager.StartBattle();
    manager.PlayerSetAuto(false);
    Run(0.5);
    manager.OnClickTeam();
    manager.SummonerSummon();
    const BattleSide& side = manager.Side(Data::ControlType::Player);
    const auto within = [this](double seconds, const std::function<bool()>& isSo) {
        // Asks before every step and once more at the end, so a condition that comes true in the
        // last step still counts.
        for (; seconds > 0 && !isSo(); seconds -= 0.1) Run(0.1);
        return isSo();
    };
    // Waits for a later turn in which she chooses but does not summon, so that the pets called
    // before are already on the board.
    ASSERT_TRUE(within(60, [&] { return side._Summoner->IsChoosing() && !manager.isSummon; }));

    TargetBase* pet = nullptr;
    side.ForEach([&](TargetBase& unit) { pet = unit.IsSummoner() ? pet : &unit; });
    // The life is gone while she still holds the turn. A whole second passes, and the pet must not
    // be cleared away before it is healed.
    pet->GetState().NOW_HP = 0;
    Run(1);
    pet->Heal(1'000'000, true);
    manager.PlayerSetAuto(true);
    ASSERT_TRUE(within(20, [&] { return pet->IsStriking(); }));
    // It is not enough that the pet begins to strike: it has to finish too, which a unit already
    // counted as fallen would not.
    EXPECT_TRUE(within(5, [&] { return !pet->IsStriking(); })) << "nobody strikes from the ground";
}
