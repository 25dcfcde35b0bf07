/*
 * Checks which enemy cells a skill's role reaches on a small battlefield. A test places foes and
 * changes their state, then hands the role's columns as text to Reached, which builds a skill from
 * them, runs SkillManager::FindTargets for the friend in cell 4 and turns the units found back
 * into cell numbers. Most expectations compare the order too, since it is part of the result.
 * Empty columns stand for the default choice: one foe of the front row.
 */
#include <gmock/gmock.h>

#include "tests/support/battle/plain_battle.h"

using testing::ElementsAre, testing::IsEmpty, testing::UnorderedElementsAre;

namespace {

class Targeting : public testing::Test {
protected:
    // The enemy cells that such a role reaches, with the given units as those that were struck before.
    std::vector<int> Reached(const std::string& columns, std::vector<TargetBase*> struck = {},
                             TargetBase* picked = nullptr) {
        TestSkill skill({{"role", columns}});
        ActionList causes;
        // Each unit is both target and caster of its cause, so one list can serve roles that ask
        // for those who were struck and roles that ask for the attacker.
        for (TargetBase* unit : struck) {
            causes.push_back(std::make_shared<SkillActionData>());
            causes.back()->target = unit;
            causes.back()->caster = unit;
        }
        std::vector<int> cells;
        for (TargetBase* unit : SkillManager::FindTargets(my, picked, skill.RoleOf("role"), causes))
            cells.push_back(battle.CellOfFoe(unit));
        return cells;
    }

    PlainBattle battle;
    // Declared after `battle`, because the reference is taken from it during construction.
    Fighter& my = battle.Friend(4);
};

}  // namespace

TEST_F(Targeting, FrontRowFirstAndThereTheWeakest) {
    // The lowest life of all, but in a row further back, so it must lose to both foes in front
    // until neither of them can be aimed at.
    battle.Foe(6).data->NOW_HP = 10;
    Fighter& first = battle.Foe(0);
    Fighter& weak = battle.Foe(2);
    weak.data->NOW_HP = 500;
    EXPECT_THAT(Reached(""), ElementsAre(2));
    // A hidden foe is passed over even when it is the weakest, which leaves cell 0.
    weak.Give(Skill::Type::HIDING);
    EXPECT_THAT(Reached(""), ElementsAre(0));
    first._IsDead = true;
    EXPECT_THAT(Reached(""), ElementsAre(6));
    // With one foe left to aim at, even the random choice has a fixed result.
    EXPECT_THAT(Reached("'target': '적랜덤'"), ElementsAre(6));
    // The role asks for an ally, and CellOfFoe answers -1 for a unit that is not on the enemy
    // side.
    EXPECT_THAT(Reached("'target': '아군'"), ElementsAre(-1));
}

TEST_F(Targeting, ByStats) {
    battle.Foe(0).Set(Data::Abilitys::PTK, 50);
    battle.Foe(5).Set(Data::Abilitys::PTK, 300);
    // Cell 9 ties with cell 0 for the lowest physical attack, and the lower cell wins. Its 50 and
    // 290 are each below the 300 of cell 5, which is still chosen when both stats are asked for.
    battle.Foe(9).Set(Data::Abilitys::PTK, 50).Set(Data::Abilitys::MTK, 290);
    EXPECT_THAT(Reached("'targetConA': '물리공격력', 'targetConValue': '높은'"), ElementsAre(5));
    EXPECT_THAT(Reached("'targetConA': '물리공격력', 'targetConValue': '낮은'"), ElementsAre(0));
    EXPECT_THAT(Reached("'targetConA': '물리공격력', 'targetConB': '마법공격력', 'targetConValue': '높은'"),
                ElementsAre(5));
}

TEST_F(Targeting, AreasAroundAPickedTarget) {
    // Rows hold three cells, so 4 has 3 and 5 beside it and 1, 7 and 10 in its column. Cells 6, 8,
    // 9 and 11 stay empty and must not turn up in any area. Where the picked cell is included, it
    // comes first.
    for (int cell : {0, 1, 2, 3, 4, 5, 7, 10}) battle.Foe(cell);
    TargetBase* picked = battle.enemy.At(CellPos::Of(4));
    struct Case {
        const char* range;
        std::vector<int> cells;
    } cases[]{{"None", {4}},
              {"행(포함)", {4, 3, 5}},
              {"행(제외)", {3, 5}},
              {"열(포함)", {4, 1, 7, 10}},
              {"주변(포함)", {4, 0, 3, 7, 5, 2, 1}},
              {"십자(제외)", {3, 7, 5, 1}},
              {"뒤(포함)", {4, 7}},
              {"뒤(제외)", {7}},
              {"전체(제외)", {0, 1, 2, 3, 5, 7, 10}}};
    for (const Case& each : cases)
        EXPECT_EQ(Reached(std::string("'targetRange': '") + each.range + "'", {}, picked), each.cells)
            << each.range;
}

TEST_F(Targeting, TheWholeSideNeedsNobodyToAimAt) {
    // Both foes are hidden, so the default choice finds nobody, yet a range over the whole side
    // still reaches them.
    battle.Foe(3).Give(Skill::Type::HIDING);
    battle.Foe(8).Give(Skill::Type::HIDING);
    EXPECT_THAT(Reached(""), IsEmpty());
    EXPECT_THAT(Reached("'targetRange': '전체(포함)'"), ElementsAre(3, 8));
}

TEST_F(Targeting, ThoseWhoWereStruck) {
    Fighter &a = battle.Foe(0), &b = battle.Foe(1);
    battle.Foe(2);
    const std::string struck = "'target': '피격된대상'";
    // A unit struck twice is reached once, at the place of its first blow.
    EXPECT_THAT(Reached(struck, {&a, &b, &a}), ElementsAre(0, 1));
    // Once for each of them, each time without that one.
    EXPECT_THAT(Reached(struck + ", 'targetRange': '전체(제외)'", {&a, &b}), ElementsAre(1, 2, 0, 2));
    // Of several causes the first one's caster counts, here `b` in cell 1.
    EXPECT_THAT(Reached("'target': '공격자'", {&b, &a}), ElementsAre(1));
    EXPECT_THAT(Reached(struck), IsEmpty());
}

TEST_F(Targeting, Filters) {
    Fighter &plain = battle.Foe(0), &special = battle.Foe(1);
    special.Elements(Data::Elemental::Fire, Data::Elemental::Dark);
    // Marks the unit for the filter on the living, but does not keep it out of the other filters
    // below.
    special.data->isTempDead = true;
    for (Skill::Type type : {Skill::Type::STUN, Skill::Type::INVINCIBLE, Skill::Type::SILENCE,
                             Skill::Type::DOT, Skill::Type::SHIELD, Skill::Type::BUFF})
        special.Give(type, Skill::Refer::PTK, 1);
    // The race is read from the pet's table row, so the unit needs one of its own for the dragon
    // filter.
    auto row = std::make_shared<JsonData::PetTableData>();
    row->m_brace = static_cast<int>(Data::PetRace::DRAGON);
    special.data->petTableData = row;

    // The range covers the whole side, so the filter alone decides who is left.
    auto reached = [&](const char* filter, const char* value, std::vector<TargetBase*> struck = {}) {
        return Reached(std::string("'targetRange': '전체(포함)', 'targetFilter': '") + filter +
                           "', 'targetFilterValue': '" + value + "'",
                       struck);
    };
    for (const char* filter :
         {"불속성", "어둠속성", "행동불능", "무적", "침묵", "지속피해", "보호막", "디버프", "버프", "용"}) {
        // The two values split the side: what one keeps, the other drops. Cell 1 carries every
        // trait in the list and cell 0 none.
        EXPECT_THAT(reached(filter, "인"), ElementsAre(1)) << filter;
        EXPECT_THAT(reached(filter, "아닌"), ElementsAre(0)) << filter;
    }
    EXPECT_THAT(reached("죽지않은", "인"), ElementsAre(0));
    EXPECT_THAT(reached("이전타겟", "인", {&special}), ElementsAre(1));
    EXPECT_THAT(reached("이전타겟제외", "인", {&special}), ElementsAre(0));
    // Without any earlier target, leaving out the earlier ones gives nobody rather than everybody.
    EXPECT_THAT(reached("이전타겟제외", "인"), IsEmpty());
    EXPECT_FALSE(plain.IsDebuff());
}
