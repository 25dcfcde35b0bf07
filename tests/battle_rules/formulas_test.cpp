/*
 * Pins the random generator, the numbering of cells and the battle formulas to fixed results. The
 * formulas are called directly with plain numbers, so a failure points at the arithmetic and not
 * at a skill. Expected values are written out, except for large damage, which is compared with a
 * slow sum done step by step.
 */
#include "battle/skills/formulas.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>

#include "battle/ground/board.h"
#include "tests/support/battle/plain_battle.h"

using Data::Elemental;

TEST(Chance, KnownSeedGivesKnownNumbers) {
    // The position within the state counts as much as the seed, so both are set before the first
    // draw; otherwise earlier tests could shift the numbers.
    Well512::index = 0;
    Well512::SetSeed(0);
    EXPECT_EQ(Well512::state[4], 1500u);
    EXPECT_EQ(Well512::Next(), 1724041064u);
    EXPECT_EQ(Well512::Next(), 736841340u);
    EXPECT_EQ(Well512::Next(), 2918825334u);
    std::set<int> rolls;
    // The upper bound is left out: 99 different values with 99 as the largest mean 1 to 99.
    for (int i = 0; i < 10000; ++i) rolls.insert(Well512::Next(1, 100));
    EXPECT_EQ(rolls.size(), 99u);
    EXPECT_EQ(*rolls.rbegin(), 99);
}

TEST(BoardLayout, CellsAreNumberedRowByRow) {
    // Rows hold three cells, so a number is 3 * y + x: {0, 3} gives 9 and the summoner's {1, 3}
    // gives 10.
    EXPECT_EQ(MapData::summonerTilePos, (CellPos{1, 3}));
    EXPECT_EQ(CellPos::Of(2), (CellPos{2, 0}));
    EXPECT_EQ((CellPos{0, 3}).Number(), 9);
}

TEST(Formulas, Elements) {
    // 1 is an advantage for the attacker, 2 a disadvantage and 0 neither; the same codes are
    // passed as the counter of the other formulas.
    struct Case {
        Elemental my, target;
        int expected;
    } cases[]{{Elemental::Fire, Elemental::Water, 2},  {Elemental::Water, Elemental::Fire, 1},
              {Elemental::Fire, Elemental::Fire, 0},   {Elemental::Light, Elemental::Earth, 0},
              {Elemental::Wind, Elemental::Earth, 1},  {Elemental::Abyss, Elemental::Light, 1},
              {Elemental::Light, Elemental::Abyss, 2}, {Elemental::None, Elemental::Dark, 0}};
    for (const Case& each : cases)
        EXPECT_EQ(Formulas::CheckElemental(each.my, each.target), each.expected)
            << EnumName(each.my) << " against " << EnumName(each.target);
}

TEST(Formulas, Chances) {
    PlainBattle battle;
    EXPECT_EQ(Formulas::HitChance(100, 30, 100, 80), 50);
    EXPECT_EQ(Formulas::HitChance(100, 10, 100, 120), 5);
    EXPECT_EQ(Formulas::HitChance(300, 90, 100, 10), 180);
    EXPECT_EQ(Formulas::HitChance(100, 50, 0, 0), 150);
    EXPECT_EQ(Formulas::HitChance(0, 50, 100, 0), 50);
    EXPECT_EQ(Formulas::CriticalChance(30, 1), 45);
    EXPECT_EQ(Formulas::CriticalChance(30, 2), 15);
    EXPECT_EQ(Formulas::ResistChance(20, 50, 0), 30);
    EXPECT_EQ(Formulas::ResistChance(20, 50, 1), 20);
    EXPECT_EQ(Formulas::ResistChance(20, 50, 2), 40);
}

TEST(Formulas, Damage) {
    PlainBattle battle;
    struct Case {
        // Piercing takes away a percentage of the defence: half of 199 leaves the same 70 as a
        // defence of 100. Damage does not fall below 1, even with no attack.
        int attack, defence, piercing, counter, expected;
    } cases[]{{100, 50, 0, 0, 96},    {100, 100, 0, 0, 70}, {100, 200, 0, 0, 52},
              {100, 50, 0, 1, 115},   {100, 50, 0, 2, 77},  {100, 199, 50, 0, 70},
              {100, 50, 100, 0, 106}, {0, 50, 0, 0, 1},     {0, 0, 0, 2, 1}};
    for (const Case& each : cases)
        EXPECT_EQ(Formulas::GetDamage(each.attack, each.defence, each.piercing, each.counter), each.expected)
            << each.attack << " against " << each.defence << ", piercing " << each.piercing << ", counter "
            << each.counter;
    // What an advantage is worth comes from the battle's settings: with empty ones the 96 doubles
    // to 192 instead of becoming 115.
    battle._Config = {};
    EXPECT_EQ(Formulas::GetDamage(100, 50, 0, 1), 192);
}

// The factor is a sum of ever smaller steps, each rounded; taking many at once must not change it.
TEST(Formulas, LargeDamageIsTheSameAsStepByStep) {
    auto slowly = [](int attack) {
        // It has to be a float, since the rounding of each addition is part of the expected
        // result. For 500 the steps add up to about 0.2 + 0.16 + 0.2 = 0.56.
        float sum = 0;
        for (int i = 1; i <= attack; ++i)
            sum += i <= 20 ? 0.01f : i <= 100 ? 0.002f : i <= 500 ? 0.0005f : 0.0002f;
        return static_cast<int>(static_cast<float>(attack) * (sum + 0.7f));
    };
    for (int attack : {500, 501, 777, 2500, 2701, 5000, 17303, 200000, 1234567})
        EXPECT_EQ(Formulas::GetDamage(attack, 0, 0, 0), slowly(attack)) << attack;
    // The product no longer fits an int and must stop at the largest one. The slow sum cannot
    // check this, as its loop would count past the end of int.
    constexpr int MOST = std::numeric_limits<int>::max();
    EXPECT_EQ(Formulas::GetDamage(MOST, 0, 0, 1), MOST);
}
