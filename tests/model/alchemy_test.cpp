/*
 * Checks alchemy's costs, chances and yields against small tables filled by hand, so no game data
 * has to be loaded. Most expectations compare a whole Bill: the kind of money, its sum and the
 * goods with their counts. Where no rule applies, a cost or chance is std::nullopt, which differs
 * from a bill with zero counts.
 */
#include <gtest/gtest.h>

#include "data/model/items/alchemy_costs.h"
#include "data/tables/rows/items.h"

using namespace AlchemyCosts;
using Data::ITEM_TYPE;

namespace {

constexpr auto GOLD = ITEM_TYPE::GOLD;
constexpr auto THING = static_cast<ITEM_TYPE>(206);
constexpr int STONE = 20610030, HAMMER = 20610031, OIL = 20610032, SCRAP = 20610033;

}  // namespace

TEST(Alchemy, FusingCostsWhatThePiecesAreWorthOnAverage) {
    JsonData::AlchemyConfigData rules;
    rules.nAlchemySum = {2, 3, 5};
    rules.nChance = {30000, 50000};
    rules.nMoneyType = 2, rules.nMoneyCnt = 40;
    rules.nItemType = 206, rules.nItemIdx = STONE, rules.nItemCnt = 2;
    const struct {
        std::vector<Piece> pieces;
        // The whole numbers on either side of the mean: grades 2, 2 and 3 average 7/3 and give {2,
        // 3}, while a whole mean gives the same number twice.
        Around tier, grade;
        // The money factors fit the squared means multiplied: 4.5² × 3² = 182.25 becomes 182, and
        // 4² × (7/3)² = 87.1 becomes 87.
        int64_t stones, money;
    } cases[] = {
        {{{0, 4, 3}, {0, 5, 3}}, {4, 5}, {3, 3}, 4 * 2, 182 * 40},  // 4.5 stones go to the even 4
        {{{0, 4, 2}, {0, 4, 2}, {0, 4, 3}}, {4, 4}, {2, 3}, 2 * 2, 87 * 40},
        {{{0, 6, 6}, {0, 6, 6}}, {6, 6}, {6, 6}, 18 * 2, 1296 * 40},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(AverageOf(each.pieces, &Piece::tier), each.tier);
        EXPECT_EQ(AverageOf(each.pieces, &Piece::grade), each.grade);
        EXPECT_EQ(ComposeCost(rules, each.pieces), (Bill{GOLD, each.money, {{THING, STONE, each.stones}}}));
    }
    EXPECT_EQ(ComposeChance(rules, 3), 50000);
    EXPECT_EQ(ComposeChance(rules, 4), std::nullopt);
    EXPECT_EQ(ComposeChance(rules, 5), std::nullopt) << "its chance is missing";
}

TEST(Alchemy, SofteningGrowsWithTheTarget) {
    JsonData::EquipItems tables;
    tables.SoftenConfig[1] = {0, 3, 2, 25, 206, HAMMER, 2};
    tables.SoftenConfig[2] = {1, 5, 2, 25, 206, HAMMER, 10, 206, OIL, 1};
    // A count of zero stays in the bill, but the second item that this row leaves unset does not
    // appear.
    EXPECT_EQ(SoftenCost(tables, {0, 3, 2}), (Bill{GOLD, 25 * 36, {{THING, HAMMER, 0}}}));
    EXPECT_EQ(SoftenCost(tables, {1, 5, 2}), (Bill{GOLD, 25 * 100, {{THING, HAMMER, 40}, {THING, OIL, 4}}}));
    // Each row agrees with this target only in part, which is not enough.
    EXPECT_EQ(SoftenCost(tables, {0, 5, 2}), std::nullopt);
}

TEST(Alchemy, WhatIsTakenApartIsAddedUp) {
    JsonData::EquipItems tables;
    tables.PetEqDecom[1] = {0, 4, 206, SCRAP, 8, 0, 7, 2, 800};
    tables.PetEqDecom[2] = {1, 4, 206, HAMMER, 1, 0, 0, 2, 50};
    tables.BonusGroup[1] = {7, 206, STONE, 0, 1};
    tables.BonusGroup[2] = {7, 206, SCRAP, 0, 3};
    tables.BonusGroup[3] = {8, 206, OIL, 0, 9};
    const Piece pieces[] = {{0, 4, 1}, {9, 4, 1}, {1, 4, 6}, {0, 4, 5}};
    // Two pieces share row 1 in spite of their grades: scrap is 2 × (8 + 3) = 22 and money 2 × 800
    // + 50 = 1650. The piece with 9 has no row and adds nothing.
    EXPECT_EQ(DisassembleYield(tables, pieces),
              (Bill{GOLD, 1650, {{THING, SCRAP, 22}, {THING, STONE, 2}, {THING, HAMMER, 1}}}));
}
