/*
 * Checks against the built sample content what an item looks like, by kind and number, and which
 * tier of loot goes with a monster's level. The fixture loads the bundles and the English tables
 * anew for each test and lets go of them afterwards. The expected values are those of the sample
 * tables, so a change of that content may need one here.
 */
#include "data/looks/look.h"

#include <gtest/gtest.h>

#include "data/battle/battle_level.h"
#include "data/tables/data_manager.h"
#include "engine/assets/loaded_bundles.h"

// The sample world in English.
class SampleWorld : public testing::Test {
protected:
    // The folder has to be known before InitFromBundles can find the tables in it.
    SampleWorld() {
        LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
        DataManager::Delete();
        DataManager::Instance().InitFromBundles("EN");
    }
    ~SampleWorld() override {
        DataManager::Delete();
        LoadedBundles::Clear();
    }
};

TEST_F(SampleWorld, ShowsEverythingByKindAndNumber) {
    struct Case {
        int kind, number;
        std::string atlas, icon, frame, ground, mark;
        int grade, tier;
        std::string name;
    };
    // Frame and ground end in the number of the grade, and in 1 for grade 0: the pudding of grade
    // 3 gets equipframe_3 and Chabg_3. The tier has no say in this, as the sword of tier 4 shows.
    const Case cases[] = {
        {2, 0, "CommonAtlasN", "comm_ico_gold", "Itemframe_1", "Chabg_1", "", 0, 0, "Gold"},
        {101, 10110007, "CookMaterialAtlas", "10110007", "equipframe_3", "Chabg_3", "", 3, 3,
         "Moonlight Pudding"},
        {103, 10310001, "SkillBookAtlas", "skill_twin_cut", "Itemframe_1", "Chabg_1", "", 0, 0, "Twin Cut"},
        {104, 101000001, "PremiumShop", "package_1", "Itemframe_1", "Chabg_1", "", 0, 0,
         "First Steps Bundle"},
        {107, 10710001, "PremiumShop", "pack_growth", "Itemframe_1", "Chabg_1", "", 0, 0, "Growing-Up Pack"},
        {202, 20200133, "100", "100133", "Itemframe_2", "Chabg_2", "ico_piece", 2, 0, "Ashwolf Soul Piece"},
        {204, 20490005, "204", "204005", "Itemframe_5", "Chabg_5", "ico_stone", 5, 0, "Full Moonstone"},
        {301, 30104001, "EquipItemAtlas", "30104001", "equipframe_1", "equipbg_1", "", 0, 4, "Moonlit Sword"},
        {321, 32101001, "EquipItemAtlas", "32101001", "equipframe_1", "Chabg_1", "", 0, 1,
         "Grassblade Talisman"},
        {510, 5100101, "SkillBookAtlas", "guild_5100101", "Itemframe_1", "Chabg_1", "", 0, 0, "Summoning"},
    };
    for (const Case& each : cases) {
        const auto look = LookOf(each.kind, each.number);
        ASSERT_TRUE(look) << each.number;
        // Compares all eight values as one tuple, so that a failure prints the whole look.
        EXPECT_EQ(std::tie(look->atlas, look->icon, look->frame, look->ground, look->mark, look->grade,
                           look->tier, look->name),
                  std::tie(each.atlas, each.icon, each.frame, each.ground, each.mark, each.grade, each.tier,
                           each.name))
            << each.number;
    }
    EXPECT_NE(LookOf(114, 11410001)->explain.find("magic attack"), std::string::npos)
        << LookOf(114, 11410001)->explain;
    // Neither an unknown number nor an unknown kind may yield a look made of defaults.
    EXPECT_FALSE(LookOf(301, 30199999));
    EXPECT_FALSE(LookOf(-1, 5));
}

TEST_F(SampleWorld, LootGrowsWithTheMonsters) {
    const DataManager& tables = DataManager::Instance();
    // The level goes from one function into the other; the three samples rise from tier 1 over 3
    // to 6.
    EXPECT_EQ(TierForLevel(tables, HighestLevelOf(tables, 11010)), 1);
    EXPECT_EQ(TierForLevel(tables, HighestLevelOf(tables, 10022)), 3) << "a floor of the labyrinth";
    EXPECT_EQ(TierForLevel(tables, HighestLevelOf(tables, 32037)), 6);
}
