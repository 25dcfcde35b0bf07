/*
 * Checks how a young pet is caught: the chance by its satisfaction, what it does in its own turns,
 * and the summoner's way from walking up to it through feeding to the catch. AddYoung puts the pet
 * on the map and registers it in the Bout, without which a capture finds nobody. Begin() opens a
 * turn, Run() or Finish() lets time pass, and the outcome is read from the bout's journal.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "battle/ground/battle_screen.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/shops.h"
#include "engine/scene/object.h"
#include "tests/support/battle/bout.h"

using Data::ControlType, testing::Contains, testing::Not;

namespace {

YoungPet& AddYoung(Bout& bout, JsonData::YoungMonster row, float camPercent = 1) {
    row.m_npointtoidx = 100122;
    YoungPet& young = UnitModel::Make("100122", bout.places.map.get())->Owner().Add<YoungPet>();
    young.Owner().SetWorldPosition(bout.places.enemy[MapData::summonerTileNum]);
    young.Init(std::make_shared<JsonData::YoungMonster>(row), camPercent);
    bout.young = &young;
    return young;
}

// Equal lower and upper bounds leave nothing to chance: hunger starts at 4 of 10, satisfaction at
// exactly the number given.
JsonData::YoungMonster Content(int satisfaction, int whole = 100) {
    JsonData::YoungMonster row;
    row.m_btyounghungermin = row.m_btyounghungermax = 4;
    row.m_btyounghungerbase = 10;
    row.m_nyoungsatismin = row.m_nyoungsatismax = satisfaction;
    row.m_nyoungsatisbase = whole;
    row.m_byoungrateturn = 100;
    return row;
}

}  // namespace

TEST(YoungPet, IsCapturedTheMoreContentItIs) {
    // The chance is satisfaction as a percentage of the whole, times camPercent, measured against
    // 99: 45 gives 45/99, about 909 of 2000, while 50 doubled passes 99 and cannot fail. A whole
    // of 0 means no chance. The standard deviation is about 22, so a tolerance of 90 is four times
    // that.
    const struct {
        int satisfaction, whole;
        float camPercent;
        double share;
    } cases[] = {{99, 100, 1, 1}, {0, 100, 1, 0}, {45, 100, 1, 45 / 99.0}, {50, 100, 2, 1}, {50, 0, 1, 0}};
    for (const auto& row : cases) {
        Bout bout;
        const YoungPet& young = AddYoung(bout, Content(row.satisfaction, row.whole), row.camPercent);
        int captured = 0;
        for (int i = 0; i < 2000; ++i) captured += young.Capture();
        if (row.share == 0 || row.share == 1)
            EXPECT_EQ(captured, 2000 * row.share) << row.satisfaction;
        else
            EXPECT_NEAR(captured, 2000 * row.share, 90) << row.satisfaction;
    }
}

TEST(YoungPet, RunsAwaySoonerOrLater) {
    const struct {
        int escape, fail, attack;  // weights; -1 leaves not even the smallest draw
        bool isGone, attacks;
    } cases[] = {{0, 0, 0, true, false}, {-1, 50, 0, false, false}, {-1, 0, 50, false, true}};
    for (const bool isShown : {false, true})
        for (const auto& row : cases) {
            Bout bout;
            std::optional<BlindScreen> screen;
            if (isShown) screen.emplace();
            bout.Add(ControlType::Player, 1, Bout::Creature());
            JsonData::YoungMonster content = Content(50);
            // Makes the second turn the one in which the three weights decide; the first remains
            // an attack.
            content.m_byoungrateturn = 2;
            content.m_nescape = row.escape;
            content.m_nescapefail = row.fail;
            content.m_nproboke = row.attack;
            // The pet may be destroyed in its turn, so it is held by a Ref that can be asked
            // whether it still exists.
            const Ref<YoungPet> young = &AddYoung(bout, content);
            EXPECT_GT(bout.Play(*young, TurnType::Normal), 0.5) << "the first turn is always an attack";
            const double seconds = bout.Play(*young, TurnType::Normal);
            EXPECT_EQ(seconds > 0.5, row.attacks || isShown) << "nobody waits for a flight that is not shown";
            if (young) {
                EXPECT_EQ(young->Owner().WorldPosition(), bout.places.enemy[MapData::summonerTileNum]);
            }
            EXPECT_EQ(!young, row.isGone);
            EXPECT_EQ(std::ranges::count(bout.journal, "escaped"), row.isGone);
        }
}

TEST(Capture, FedAndThenCaught) {
    Bout bout;
    SummonerBase& summoner = bout.AddSummoner(ControlType::Player);
    YoungPet& young = AddYoung(bout, Content(0));
    summoner.MoveCapturePos(young);
    bout.Run(1.2);
    const Vec3 place = summoner.Owner().WorldPosition();
    const float space = summoner.Model().GetFrontDist() + young.Model().GetFrontDist();
    EXPECT_NEAR(glm::distance(place, young.Owner().WorldPosition()), space + 1, 0.01);

    bout.Begin(summoner);
    summoner.Capture();
    const double wait = bout.Finish();
    EXPECT_TRUE(wait >= 0.99 && wait <= 3.1) << wait;

    auto dish = std::make_shared<JsonData::CookItemData>();
    // Hunger 4 less 10 stops at 0, and satisfaction rises from 0 to 99 of 100, which makes the
    // catch that follows certain.
    dish->m_nfoodfull = -10;
    dish->m_nlike = 99;
    bout.Begin(summoner);
    summoner.GiveFood(dish, young);
    EXPECT_GT(bout.Finish(), 1);
    EXPECT_EQ(young.GetHungerPercent(), 0);
    EXPECT_FLOAT_EQ(young.GetSatisPercent(), 0.99f);
    EXPECT_NEAR(glm::distance(summoner.Owner().WorldPosition(), place), 0, 0.001);

    bout.Begin(summoner);
    summoner.Capture();
    bout.Run(2.9);
    EXPECT_THAT(bout.journal, Not(Contains("captured")));
    bout.Run(0.2);
    EXPECT_THAT(bout.journal, Contains("captured"));

    // The map is put away at once, long before a result would be due at about 3 s, so the earlier
    // catch stays the only one in the journal.
    summoner.Capture();
    bout.places.map->SetActive(false);
    bout.Run(4);
    EXPECT_EQ(std::ranges::count(bout.journal, "captured"), 1) << "a battle that was put away has no result";

    bout.places.map->SetActive(true);
    bout.young = nullptr;
    summoner.Capture();
    EXPECT_EQ(bout.journal.back(), "not captured") << "nobody is there";
}
