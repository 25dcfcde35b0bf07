// What scenes load, worked out from tables and player.
#include <gmock/gmock.h>

#include "core/res_mgr.h"
#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/record/json.h"
#include "screens/travel/model_groups.h"

using testing::ElementsAre;

class ListsTest : public testing::Test {
protected:
    ~ListsTest() override {
        DataManager::Delete();
        Data::UserData::Delete();
    }
    template <class Table>
    static std::shared_ptr<const Table> Read(const std::string& json) {
        auto table = std::make_shared<Table>();
        std::string error;
        EXPECT_TRUE(ReadJson(json, *table, &error)) << error;
        return table;
    }
    static std::vector<std::string> Names(const std::vector<AssetData>& list) {
        std::vector<std::string> names;
        for (const AssetData& asset : list) names.push_back(asset.assetName);
        return names;
    }
};

TEST_F(ListsTest, ABattleNeedsAllMonstersThatMayCome) {
    DataManager& tables = DataManager::Instance();
    tables._StageTable = Read<JsonData::StageTable>(R"({
        "battledata": {"1": {"m_bbattletype": 1, "m_nwaves": [10, 11, 99], "m_nyoungmonsterid": [0, 7, 8]},
                       "2": {"m_bbattletype": 2, "m_nwaves": [20]}},
        "waves": {"10": {"m_nturnidx": [100, 0]}, "11": {"m_nturnidx": [101]}},
        "waverole": {"100": {"m_nmonsterid": [1, 2]}, "101": {"m_nmonsterid": [2, 3, 4]}},
        "wavecapture": {"20": {"m_nmonsteridx": [3, 3]}},
        "monster": {"1": {"m_nmodelprefep": 51}, "2": {"m_nmodelprefep": 52}, "3": {"m_nmodelprefep": 53}}})");
    tables._PetTable = Read<JsonData::PetTable>(R"({"youngmonster": {"7": {"m_nmodelprefab": 57}}})");
    tables._AbyssLabyrinth = Read<JsonData::AbyssLabyrinth>(R"({
        "LabyStageData": {"1": {"nBattleDataIdx": 6}, "5": {"nBattleDataIdx": 6, "nYoungMonsterIdx": [7]},
                          "9": {"nBattleDataIdx": 1}},
        "LabyBattleData": {"6": {"nBossIdx": [2], "nMonsterIdx": [1, 4]}},
        "LabyMonster": {"1": {"m_nmodelprefep": 61}, "2": {"m_nmodelprefep": 62}}})");

    std::vector<AssetData> list;
    AssetGroups::AddMonster(list, 1);
    EXPECT_THAT(Names(list), ElementsAre("51", "52", "53", "57"));
    EXPECT_EQ(list[0].assetBundleName, "pets/51");
    list.clear();
    AssetGroups::AddMonster(list, 2);
    AssetGroups::AddMonster(list, 3);
    EXPECT_THAT(Names(list), ElementsAre("53"));
    list.clear();
    AssetGroups::AddLabyMonster(list, 5);
    AssetGroups::AddLabyMonster(list, 9);
    EXPECT_THAT(Names(list), ElementsAre("62", "61", "57"));
}

TEST_F(ListsTest, ADeckNeedsItsPetsThatAreStillOwned) {
    Data::PetMap pets;
    pets[70] = std::make_shared<PetData>();
    pets[70]->model_idx = 100122;
    Data::DeckSlots deck;
    deck["S1"] = {1, 1, 70};
    deck["S2"] = {2, 0, 0};
    deck["S3"] = {3, 2, 71};
    std::vector<AssetData> list;
    AssetGroups::AddDeckPet(deck, pets, list);
    EXPECT_THAT(Names(list), ElementsAre("100122"));
}

TEST_F(ListsTest, TheLobbyShowsThePlayersOwnSummoner) {
    using testing::Contains;
    using testing::Not;
    EXPECT_THAT(Names(ResMgr::GetLobbyData()), testing::AllOf(Contains("Male"), Not(Contains("Female"))));
    Data::UserData::Instance().Gender = 1;
    EXPECT_THAT(Names(ResMgr::GetLobbyData()), testing::AllOf(Contains("Female"), Not(Contains("Male"))));
}
