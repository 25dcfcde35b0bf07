// A visit to the maps where the summoner walks: what is there, which battles may begin, where portals lead.
#include <gtest/gtest.h>

#include "battle/around/zone_manager.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/stages.h"
#include "tests/support/battle/sample_tables.h"

using Data::GlobalData, Data::UserData;

namespace {

// Takes the place of the walking screen. It registers itself as the current one for as long as it
// lives, and notes down what ZoneManager asks of it, so a test can read the started battle and the
// offered boss stages from its fields.
class Field : public FieldScreen {
public:
    Field() { current = this; }
    ~Field() override { current = nullptr; }
    Vec3 GetSummonerPos() const override { return {1, 0, 2}; }
    void StopAuto() override { ZoneManager::Instance().isAuto = false; }
    void StartBattle() override { isFighting = true; }
    void ActiveField() override {}
    void OpenBossStagePanel(const std::string&, const std::vector<int>& list) override { stages = list; }

    bool isFighting = false;
    std::vector<int> stages;
};

class ZoneTest : public testing::Test {
protected:
    // Gives every test the sample tables, a new player and 100 action points, enough that the
    // price matters just where a test lowers them.
    ZoneTest() {
        SampleTables();
        UserData::Delete();
        UserData::Instance().Init();
        GlobalData::Instance()->actionCoin = 100;
    }
    static auto Stage(int key) {
        return FindRow(DataManager::Instance()._StageTable, &JsonData::StageTable::stage, key);
    }
    static auto Floor(int key) {
        return FindRow(DataManager::Instance()._AbyssLabyrinth, &JsonData::AbyssLabyrinth::LabyStage, key);
    }

    World world;
    Field field;
    // The comma expression deletes the old manager before a new one is asked for, so no zone,
    // pending battle or auto setting survives from another test.
    ZoneManager& zone = (ZoneManager::Delete(), ZoneManager::Instance());
};

TEST_F(ZoneTest, PortalsLeadToTheNeighboursAndNowhereElse) {
    ASSERT_TRUE(zone.Init(Stage(1102)));
    EXPECT_EQ(zone.GetScene().assetName, "Field_Brambles");
    zone.PrevZone(7);  // fields have one way back, whatever its number
    EXPECT_EQ(zone.GetZoneIdxStr(), "1101");
    // Set after going back and unset again after going forward, as checked further down.
    EXPECT_TRUE(zone.isPrevLoad());
    EXPECT_FALSE(zone.isPrev());
    // 1101 has no field before it, so the call leaves the visit as it is.
    zone.PrevZone(0);
    EXPECT_EQ(zone.GetZoneIdxStr(), "1101");
    zone.NextZone(0);
    zone.NextZone(0);
    EXPECT_EQ(zone.GetZoneIdxStr(), "1103");
    EXPECT_FALSE(zone.isPrevLoad());
    // The list arrives through OpenBossStagePanel of the field above.
    zone.OpenBossDungeon();
    EXPECT_EQ(field.stages, (std::vector{11036, 11037}));

    ASSERT_TRUE(zone.InitLaby(Floor(1001)));
    // Two ways on means the numbers 0 and 1. The call with 2 is beyond the end and changes
    // nothing, while 1 leads to 1004.
    EXPECT_EQ(zone.nextPotalCount(), 2);
    zone.NextZone(2);
    EXPECT_EQ(zone.GetZoneIdxStr(), "1001");
    zone.NextZone(1);
    EXPECT_EQ(zone.GetZoneIdxStr(), "1004");
    zone.PrevZone(0);
    EXPECT_EQ(zone.GetZoneIdxStr(), "1001");
    EXPECT_FALSE(zone.isPrevLoad()) << "a floor is always entered at its start";
}

TEST_F(ZoneTest, AMapThatATableLacksChangesNothingOnTheWayAndIsNoVisit) {
    ASSERT_TRUE(zone.Init(Stage(1101)));
    // A copy, since changing the row itself would change the table for everything else that reads
    // it.
    auto lost = std::make_shared<JsonData::Stage>(*Stage(1102));
    // No map at all, a text that is not a number, and a number that no map has.
    for (const char* map : {"", "11a", "99999"}) {
        lost->m_strcapturemap = map;
        EXPECT_FALSE(zone.Init(lost)) << map;
        // The visit to 1101 succeeded before, so its scene would still be named here if a failed
        // Init left the old state standing.
        EXPECT_EQ(zone.GetScene().assetName, "") << "not that of the visit before";
        EXPECT_FALSE(zone.CheckFieldBattle());
    }
    auto floor = std::make_shared<JsonData::LabyStage>(*Floor(1001));
    // A floor that the table lacks. The way on is then ignored and the same floor object stays the
    // current one.
    floor->nNextStageIdx = {4711};
    ASSERT_TRUE(zone.InitLaby(floor));
    zone.NextZone(0);
    EXPECT_EQ(zone.GetFloor(), floor);
}

TEST_F(ZoneTest, ABattleIsAskedForOnlyWhenItCanBePaidAndFought) {
    GlobalData& global = *GlobalData::Instance();
    // Everything else is as in stage 1101, so the missing opponents are the one reason for a
    // refusal.
    auto empty = std::make_shared<JsonData::Stage>(*Stage(1101));
    empty->m_ncapturebattleidx.clear();
    struct Case {
        const char* what;
        RowRef<JsonData::Stage> stage;
        int points;
        bool isAsked;
    };
    // The last two have 100 points, which shows that enough points alone do not start a battle.
    for (const Case& each : {Case{"three points are enough", Stage(1101), 3, true},
                             {"two are not", Stage(1101), 2, false},
                             {"no ticket", Stage(11), 100, false},
                             {"nobody to fight", empty, 100, false}}) {
        global.actionCoin = each.points;
        zone.Init(each.stage);
        zone.isAuto = true;
        EXPECT_EQ(zone.CheckFieldBattle(), each.isAsked) << each.what;
        // The first case leaves this flag set, so the false expected right after it also shows
        // that it does not carry over into a new visit.
        EXPECT_EQ(zone.isNowBattle, each.isAsked) << each.what;
        if (each.isAsked) {
            EXPECT_FALSE(zone.CheckFieldBattle()) << "one at a time";
        }
    }
    // Only fields have been visited so far, so there is no labyrinth floor to take a price from.
    EXPECT_FALSE(zone.CheckActionPoint(BattleMode::LabyNormal)) << "no floor";

    global.actionCoin = 8;
    ASSERT_TRUE(zone.InitLaby(Floor(1001)));
    // Fills `comingBattle` with the floor's boss battle, but the field does not fight until
    // StartBattle is called.
    EXPECT_TRUE(zone.CheckBossBattle());
    EXPECT_EQ(comingBattle.battleID, 10012);
    EXPECT_EQ(comingBattle.stageIdx, 1001);
    EXPECT_TRUE(zone.isNew());
    zone.StartBattle();
    EXPECT_TRUE(field.isFighting);
    // Starting the battle ends the state of a new visit and keeps where the summoner stood, as
    // told by GetSummonerPos.
    EXPECT_FALSE(zone.isNew());
    EXPECT_EQ(zone.summonerPos(), Vec3(1, 0, 2));
}

TEST_F(ZoneTest, TheFirstBossIsFoughtByHandWhateverWasSetBefore) {
    // 0 is a player who has beaten nothing, 1101 one who has beaten a stage. The field battle
    // keeps the auto setting for both; the boss battle switches it off for the first alone.
    for (const int beaten : {0, 1101}) {
        UserData::Instance().clearStageIdx = beaten;
        ASSERT_TRUE(zone.Init(Stage(1102)));
        zone.SetBattleAuto(true);
        EXPECT_TRUE(zone.CheckFieldBattle());
        zone.StartBattle();
        EXPECT_TRUE(zone.IsBattleAuto());
        // A battle must be ended before the next can be asked for, because one at a time is
        // allowed.
        zone.BattleEnd();
        EXPECT_TRUE(zone.CheckBossBattle());
        zone.StartBattle();
        EXPECT_EQ(zone.IsBattleAuto(), beaten > 0);
        zone.BattleEnd();
    }
}

TEST_F(ZoneTest, ABeatenBossOpensTheWay) {
    zone.Init(Stage(1102));
    EXPECT_FALSE(zone.isClear());
    // A field counts as clear through SetClear, a labyrinth floor through its number in the
    // player's list, which takes effect without entering the floor again.
    zone.SetClear(1102);
    EXPECT_TRUE(zone.isClear());
    zone.InitLaby(Floor(1002));
    EXPECT_FALSE(zone.isClear());
    UserData::Instance().labyrinthLevel[1].push_back(1002);
    EXPECT_TRUE(zone.isClear());
}

}  // namespace
