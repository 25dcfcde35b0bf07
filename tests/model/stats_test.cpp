/*
 * Checks the arithmetic of stats: what follows from the five primary ones, how sets of them add
 * up, and how buffs change a unit. The Unit fixture sets thousandths, derives the rest and fills
 * up the life, so its tests start from round points such as 36 attack and 295 life. Buffs are
 * given in points or percent, kept as they are, and cut to the limits of the battle context when a
 * stat is read.
 */
#include "data/model/summoner_data.h"
#include "data/stats/battle_context.h"
#include "tests/model/player.h"

using testing::ElementsAre;
using enum Data::Abilitys;
using Skill::Refer;

namespace {

std::vector<float> Derived(const CalcState& s) {
    return {s.PTK, s.MTK, s.PDF, s.MDF, s.SPD, s.SRS, s.HPP, s.MPP, s.RMP};
}

// A unit of level 10 whose stats are those of the first case below, without any equipment.
class Unit : public PlayerTest {
protected:
    Unit() {
        Load({{"c_globalconfigtable", R"({"OperConfig": {"CRI": {"nValue": 60}}})"}});
        unit.level = 10;
        const std::pair<Data::Abilitys, float> own[] = {{STR, 12000}, {ITL, 8000}, {CON, 10000},
                                                        {AGI, 9000},  {DEF, 5000}, {CRI, 50000}};
        for (const auto& [stat, value] : own) unit.statesData->SetData(stat, value);
        unit.CalculateStatus();
        // Init fills the current life from the derived maximum, so it has to come after
        // CalculateStatus. The qualified name picks the base version even if a subclass overrides
        // it.
        unit.StateBase::Init();
    }
    ~Unit() override { BattleContext::current = nullptr; }
    SummonerData unit;
};

}  // namespace

TEST(Stats, DerivedStatsFollowFromThePrimaryOnes) {
    // After the level come STR, ITL, CON, AGI and DEF. Life at level 10 is 100 plus 15 * 10 * 1.3
    // = 195, which makes 295.
    const CalcState scaled(10, 12000, 8000, 10000, 9000, 5000, true);
    EXPECT_THAT(Derived(scaled),
                ElementsAre(36000, 24000, 19000, 16000, 158100, 104300, 295000, 350000, 4500));
    EXPECT_THAT(Derived(CalcState(10, 12, 8, 10, 9, 5, false)),
                ElementsAre(36, 24, 19, 16, 150007, 100003, 100195, 200150, 4));
    const CalcState noAttack(1, 0, 0, 700, 0, 900, true);
    EXPECT_EQ(noAttack.PDF, 700);
    EXPECT_EQ(noAttack.MDF, 700);

    // Equipment gives just the increase, without the base amounts: 1 point of constitution is 15 *
    // 1.3 = 19.5 life.
    const CalcEquipState worn(scaled, 10, 2000, 0, 1000, 0, 500, true);
    EXPECT_THAT(Derived(worn), ElementsAre(6000, 0, 2500, 1000, 600, 0, 19500, 15000, 50));
    EXPECT_EQ(worn.STR, 2000);
    const CalcEquipState weaker(scaled, 10, -12000, 0, 0, 0, 0, true);
    EXPECT_EQ(weaker.PTK, 0) << "equipment never takes away";

    // Sums that leave the int range are held at its end, so a later conversion does not overflow.
    const CalcState extreme(2147483647, 3e38f, -3e38f, 3e38f, 0, 3e38f, true);
    EXPECT_EQ(extreme.HPP, 2147483647.0f) << "extreme numbers end at the largest one";
}

TEST(Stats, SetsAddUpKeyByKey) {
    common_states a, b;
    a.SetData(STR, 3000);
    b.SetData(STR, 2000);
    b.SetData(STRJ, 7);
    EXPECT_EQ((a + b).GetData(STR), 5000);
    // A key missing on the left counts as 0: 0 - 7 = -7.
    EXPECT_EQ((a - b).GetData(STRJ), -7);
    EXPECT_TRUE((a + b).Has(CAM)) << "a sum has all keys of a summoner";
    EXPECT_FALSE(a.Grow(CON, 1)) << "what is not there cannot grow";
    EXPECT_FALSE(common_states(DIC_TYPE::PET_STATES).Has(MPP));
    EXPECT_TRUE(common_states(DIC_TYPE::PET_STATES).Has(SRS));
}

TEST_F(Unit, PrimaryBuffsCarryTheOthersAlong) {
    ASSERT_EQ(unit.Get(HPP), 295);
    ASSERT_EQ(unit.NOW_HP, 295);
    unit.SetStateBuff(STR, 10);
    EXPECT_EQ(unit.GetBuffs(STR), 10);
    EXPECT_EQ(unit.GetBuffs(PTK), 30);
    unit.SetPassiveBuff(CON, 2);
    EXPECT_EQ(unit.GetPassiveBuffs(HPP), 39) << "15 for each point, and 3 % of that for each level";
    // The current life rises along with the maximum: 295 + 39 = 334.
    EXPECT_EQ(unit.NOW_HP, 334);
    EXPECT_EQ(unit.shieldMax, 334);
    unit.SetStateBuff("ASP", 5);
    EXPECT_EQ(unit.GetBuffs(SPD), unit.GetBuffs(Refer::ASP));
    EXPECT_EQ(unit.Get(CRI), 50);
    unit.SetStateBuff(CRI, 20);
    EXPECT_EQ(unit.Get(CRI), 70) << "the ceiling is for the stat itself, not for buffs";
    unit.statesData->SetData(CRI, 90000);
    // The table caps the unit's own rate at 60, although 90 is stored.
    EXPECT_EQ(unit.GetOri(CRI), 60);
}

TEST_F(Unit, WhatOnlyBattlesKnow) {
    unit.SetStateBuff(Refer::ATG, -7.9f);
    unit.SetStateBuff(Refer::SKG, 12.9f);
    unit.SetStateBuff(Refer::SHIELD, 40);
    unit.SetStateBuff(Refer::SPW, 3);
    unit.SetPassiveBuff(Refer::SPW, 4);
    unit.SetPassiveBuff(Refer::ATG, 100);  // no passive knows gauges
    // 59 of 295 is 20 %, and 295 - 59 = 236 are lost.
    unit.NOW_HP = 59;
    struct Case {
        const char* key;
        float value;
    };
    // Gauges are read in whole points and not below 0, so 12.9 gives 12 and -7.9 gives 0. Unknown
    // keys give 0 as well.
    const Case cases[] = {{"ATG", 0},      {"SKG", 12},       {"SHIELD", 40}, {"SPW", 7},    {"HPP_NOW", 59},
                          {"LOSTHP", 236}, {"HPP_NOW_P", 20}, {"NONE", 0},    {"nothing", 0}};
    for (const Case& each : cases) EXPECT_EQ(unit.Get(each.key), each.value) << each.key;

    unit.tempDamage = 5;
    unit.StateBase::Init();
    EXPECT_EQ(unit.Get("LOSTHP"), 0);
    EXPECT_EQ(unit.shield + unit.damageIncBuff + unit.damageIncPassive + unit.activeRtime, 0);
    // The pending damage is the one value here that Init leaves alone.
    EXPECT_EQ(unit.tempDamage, 5);
    unit.statesData->SetData(HPP, 0);
    EXPECT_EQ(unit.Get("HPP_NOW_P"), 0) << "nobody divides by a life of 0";
}

TEST_F(Unit, BattlesLimitBuffs) {
    unit.SetStateBuff(PTK, 100);
    unit.SetStateBuff(MTK, -100);
    unit.SetStateBuff(CRI, 90);
    EXPECT_EQ(unit.Get(PTK), 136);
    EXPECT_EQ(unit.Get(MTK), -76) << "outside of a battle anything goes";

    BattleContext battle;
    battle.BuffMin = -50;
    battle.BuffMax = 75;
    // The buffs were set before the battle began, yet its limits apply, since they are looked up
    // at each reading.
    BattleContext::current = &battle;
    // 75 % of 36 is 27, and -50 % of 24 is -12.
    EXPECT_EQ(unit.Get(PTK), 36 + 27);
    EXPECT_EQ(unit.Get(MTK), 24 - 12);
    EXPECT_EQ(unit.Get(CRI), 50 + 37.5f) << "percentages count as they are, but are cut like the others";
}
