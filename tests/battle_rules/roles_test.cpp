/*
 * Runs single roles of small made-up skills and checks when they act, how many random numbers they
 * draw and what they result in. A TestSkill is described by the columns in which its roles differ
 * from a plain row. Using it gives a tree: the results of the role itself, and below them those of
 * the roles that follow. The tree is worked out first and only brought to bear on the units by
 * ApplyActions, a difference that several tests rely on. The last two tests run the skills of the
 * sample tables in the same way.
 */
#include <gmock/gmock.h>

#include "battle/skills/effect_types.h"
#include "battle/skills/role_run.h"
#include "engine/log.h"
#include "tests/support/battle/plain_battle.h"
#include "tests/support/battle/sample_tables.h"

using Skill::Refer, Skill::Type, Skill::Use;

namespace {

// GoogleTest builds this anew for each test, so stats, life and conditions given to the two units
// do not carry over.
class Roles : public testing::Test {
protected:
    // How many numbers the battle's generator gives meanwhile.
    template <class Work>
    int Draws(const Work& work) {
        // Remembers where the generator stood before and after the work, goes back to the start
        // and steps forward until both state and index match again. This needs no counter in the
        // generator and leaves it where the work left it. Work that sets a new seed must not be
        // measured, as the end might then not be reached in any reasonable time.
        const auto before = Well512::state;
        const unsigned index = Well512::index;
        work();
        const auto after = Well512::state;
        const unsigned end = Well512::index;
        Well512::state = before;
        Well512::index = index;
        int draws = 0;
        for (; Well512::state != after || Well512::index != end; ++draws) Well512::Next();
        return draws;
    }

    // Has to stay above the two references, because members are initialised in the order of their
    // declaration and both units belong to this battle.
    PlainBattle battle;
    Fighter& my = battle.Friend(4);
    Fighter& foe = battle.Foe(1);
};

}  // namespace

// One hit that weakened A (stunned, shielded, nearly dead, of water), and one that B evaded.
TEST_F(Roles, ActOnlyWhenTheirConditionHolds) {
    using Data::Elemental;
    Fighter& b = battle.Foe(2);
    // Exactly the limit of two rows: 500 satisfies at least 50 percent but not at least 51, so the
    // limit itself counts as fulfilled.
    my.Elements(Elemental::Fire).data->NOW_HP = 500;
    my.Give(Type::BUFF, Refer::PTK, 10);
    foe.Elements(Elemental::Water).data->NOW_HP = 300;
    // These are states the unit is in, as opposed to the condition that a result brings. Rows with
    // '타겟' look at the former, so '버프' finds A there, but B when no target is named.
    for (Type type : {Type::STUN, Type::SHIELD, Type::BUFF}) foe.Give(type, Refer::PTK, 1);
    auto result = [](Fighter& unit, Type condition) {
        auto made = std::make_shared<SkillActionData>();
        made->caster = made->target = &unit;
        made->type = Type::PHYSICAL_ATT;
        made->addCondition->type = condition;
        // Both results concern the same stat and differ in direction, so 'D공격속도' must pick the
        // debuff of A and leave the buff of B.
        made->addCondition->condition = Refer::ASP;
        return made;
    };
    // The order matters, as the first cause is written as A below and the other one as B.
    const ActionList causes{result(foe, Type::DEBUFF), result(b, Type::BUFF)};
    causes[0]->isCritical = true;
    causes[1]->isMiss = true;

    struct Case {
        const char* columns;
        const char* acts;  // on whom; "-" for not at all
    } cases[]{
        {"'invoke': '즉시'", "AB"},
        {"'invoke': '즉시', 'invokeRate': 'N'", "-"},
        {"'invoke': '즉시', 'rateValue': [0, 0]", "-"},
        {"'invoke': '생명력', 'invoke_target': '자신', 'variety': '이상', 'rateValue': [50, 0]", "AB"},
        {"'invoke': '생명력', 'invoke_target': '자신', 'variety': '이상', 'rateValue': [51, 0]", "-"},
        {"'invoke': '생명력', 'invoke_target': '타겟', 'variety': '이하', 'rateValue': [50, 0]", "A"},
        {"'invoke': '치명타', 'variety': '일때'", "A"},
        {"'invoke': '치명타', 'variety': '아닐때'", "B"},
        {"'invoke': '회피', 'variety': '일때'", "B"},
        {"'invoke': '버프', 'invoke_target': '자신', 'variety': '일때'", "AB"},
        {"'invoke': '디버프', 'invoke_target': '자신', 'variety': '일때'", "-"},
        {"'invoke': '버프', 'invoke_target': '타겟', 'variety': '일때'", "A"},
        {"'invoke': '버프', 'variety': '일때'", "B"},
        {"'invoke': '디버프', 'variety': '일때'", "A"},
        {"'invoke': 'D공격속도', 'variety': '일때'", "A"},
        {"'invoke': '행동불능', 'invoke_target': '타겟', 'variety': '일때'", "A"},
        // There are two kinds of shield: A lacks one, B both.
        {"'invoke': '보호막', 'invoke_target': '타겟', 'variety': '아닐때'", "ABB"},
        {"'invoke': '불속성', 'invoke_target': '자신', 'variety': '일때'", "AB"},
        {"'invoke': '물속성', 'invoke_target': '타겟', 'variety': '일때', 'use': '피격시'", "AB"},
        {"'invoke': '물속성', 'invoke_target': '타겟', 'variety': '일때'", "-"},
        {"'invoke': '물리공격', 'invoke_target': '자신', 'variety': '일때'", "AB"},
        {"'invoke': '마법공격', 'invoke_target': '자신', 'variety': '일때'", "-"},
        {"'invoke': 'None'", "-"},
    };
    for (const Case& each : cases) {
        const TestSkill skill({{"role", each.columns}});
        const Potential potential{1000, 1000};
        // A role that does not act gives no list at all. Should it give an empty one instead, the
        // string would be empty rather than "-" and the row would fail.
        std::string acts = "-";
        if (const auto kept =
                CheckInvoke({*skill, skill.RoleOf("role"), my, nullptr, potential, 1}, causes, false)) {
            acts.clear();
            // A cause may be kept more than once, one time for each state that fits, which is how
            // "ABB" comes about.
            for (const ActionRef& cause : *kept) acts += cause == causes[0] ? "A" : "B";
        }
        EXPECT_EQ(acts, each.acts) << each.columns;
    }
}

// Battles can only be repeated as long as every role draws as often and in the same order.
TEST_F(Roles, DrawAFixedNumberOfTimes) {
    // A random target costs 12 draws in place of 3, and a debuff on oneself saves the two for
    // critical and hit. A role with a rate of 0 still draws once before it fails, whereas one
    // whose condition does not hold draws nothing.
    struct Case {
        const char* columns;
        int draws;
    } cases[]{{"", 1 + 3 + 2},  // the role, a row, critical and hit
              {"'target': '적랜덤'", 1 + 12 + 2},
              {"'target': '자신', 'type': '디버프', 'referB': '물리공격력', 'referBRate': '턴'", 1 + 3},
              {"'rateValue': [0, 0]", 1},
              {"'invoke': '생명력', 'invoke_target': '자신', 'variety': '이하', 'rateValue': [50, 0]", 0}};
    for (const Case& each : cases) {
        const TestSkill skill({{"role", each.columns}});
        EXPECT_EQ(Draws([&] { skill.Use(my); }), each.draws) << each.columns;
    }
}

TEST_F(Roles, AmountsOfResults) {
    // Raises the foe's attack from 100 to 200, so 50 percent of the target's attack is 100 again
    // and gives the same 70 as the plain row.
    foe.data->SetStateBuff(Refer::PTK, 100);
    my.data->hpRecoveryPTK = 50;
    my.data->NOW_HP = 500;
    struct Case {
        const char* columns;
        // Fixed damage shows the sums directly: 150 percent of 100 plus 20 is 170, 30 times 1.5 is
        // 45, and 5 percent of a full gauge of 1000 is 50. An amount based on damage is 0 when no
        // cause is given.
        float value;
    } cases[]{
        {"", 70},
        {"'type': '마법공격', 'referA': '마법공격력', 'referAValue': [200, 0]", 212},
        {"'referCondition': '타겟', 'referAValue': [50, 0]", 70},
        {"'type': '고정피해', 'referAValue': [150, 0], 'referB': '고정값', 'referBRate': 'N', 'referBValue': "
         "[20, 0], "
         "'referFormal': '덧셈'",
         170},
        {"'type': '고정피해', 'referA': '고정값', 'referARate': 'N', 'referAValue': [30, 0], 'referB': "
         "'고정값', "
         "'referBRate': 'N', 'referBValue': [1.5, 0], 'referFormal': '곱셈'",
         45},
        {"'type': '고정피해', 'referA': '공격게이지최대', 'referAValue': [5, 0]", 50},
        {"'type': '고정피해', 'referA': '피해량'", 0},
        {"'type': '회복', 'target': '자신', 'referA': '잃은생명력', 'referAValue': [10, 0], 'referB': "
         "'생명력'",
         43},
    };
    for (const Case& each : cases) {
        const TestSkill skill({{"role", each.columns}});
        const SkillActionBase tree = skill.Use(my);
        // Must come before the indexing below, which needs at least one result.
        ASSERT_TRUE(tree.HasResult()) << each.columns;
        const SkillActionData& result = *tree.action[0].actionDatas[0];
        EXPECT_EQ(result.value, each.value) << each.columns;
        // The expected amounts hold for an ordinary hit only; an evasion or a critical hit would
        // make them depend on chance.
        EXPECT_FALSE(result.isMiss || result.isCritical || result.isReg) << each.columns;
    }
}

TEST_F(Roles, PowerOfActiveSkillsAndCriticalHits) {
    // Every blow that can be critical now is, at 150 percent: the plain 70 becomes 105.
    my.Set(Data::Abilitys::CRI, 100).Set(Data::Abilitys::CRD, 150);
    auto value = [&](const char* type, const char* columns) {
        return TestSkill({{"role", columns}}, type).Use(my).action[0].actionDatas[0]->value;
    };
    EXPECT_EQ(value("일반", ""), 105);
    // Skill power counts for active skills alone: 105 stays 105 for a normal skill, while 10
    // percent more gives 115.5, cut to 115, for an active one. Reflected damage stays at 70, since
    // it is not critical either.
    my.data->SetStateBuff(Refer::SPW, 10);
    EXPECT_EQ(value("일반", ""), 105);
    EXPECT_EQ(value("액티브", ""), 115);
    EXPECT_EQ(value("일반", "'type': '반사(물리)'"), 70);
    battle._DamageDecValue = 20;
    EXPECT_EQ(value("일반", "'type': '고정피해'"), 120);
}

TEST_F(Roles, TalentsScaleValues) {
    const TestSkill skill({{"role", ""}});
    // Talents are in thousandths. The second number of a value picks the one that scales it: 1
    // gives 40 * 1.25 = 50, 2 gives 40 * 0.8 = 32, and 0 leaves 40. An empty list counts as 0.
    const Potential potential{1250, 800};
    const RoleRun run{*skill, skill.RoleOf("role"), my, nullptr, potential, 1};
    EXPECT_EQ(run.ValueOf(std::vector<float>{40, 1}), 50);
    EXPECT_EQ(run.ValueOf(std::vector<float>{40, 2}), 32);
    EXPECT_EQ(run.ValueOf(std::vector<float>{40, 0}), 40);
    EXPECT_EQ(run.ValueOf(std::vector<float>{}), 0);
}

TEST_F(Roles, AHitCanKillAndRewards) {
    // Less than the 70 of a plain hit, so the first one kills.
    foe.data->NOW_HP = 60;
    my.Set(Data::Abilitys::MPP, 200).data->mpRecovery = 10;
    my.Give(Type::HIDING);
    const TestSkill skill({{"first", ""}, {"again", ""}});
    // Using the skill already marks the victim as dead, hands out the mana and ends the hiding of
    // the caster. Only the loss of life waits for ApplyActions.
    EXPECT_TRUE(skill.Use(my).action[0].actionDatas[0]->isKill);
    EXPECT_EQ(my.mana, 20);
    EXPECT_FALSE(my.IsHiding());
    EXPECT_TRUE(foe.data->isTempDead);
    EXPECT_EQ(foe.data->NOW_HP, 60);  // nothing has arrived yet
}

TEST_F(Roles, ConditionsAndThoseThatFollow) {
    const char* weaken =
        "'type': '디버프', 'referA': '고정값', 'referARate': 'N', 'referAValue': [25, 0], "
        "'referB': '물리방어력', 'referBRate': 'None', 'referBValue': [2, 0]";
    const TestSkill skill({{"weaken", std::string(weaken) + ", 'child': ['stun']"},
                           {"stun", "'use': '상태적용', 'type': '행동불능', 'target': '피격된대상'"}},
                          "일반", 1);
    const SkillActionBase tree = skill.Use(my);
    // The fixed amount of 25 becomes the value, the stat of referB the condition and the first
    // number of referBValue the turns.
    const SkillActionData& first = *tree.action[0].actionDatas[0];
    EXPECT_EQ(first.addCondition->value, 25);
    EXPECT_EQ(first.addCondition->condition, Refer::PDF);
    EXPECT_EQ(first.addCondition->leftTurn, 2);
    ASSERT_EQ(tree.childs.size(), 1u);
    const SkillActionData& second = *tree.childs[0].action[0].actionDatas[0];
    EXPECT_EQ(second.addCondition->type, Type::STUN);
    EXPECT_EQ(second.addCondition->leftTurn, 2);
    // '피격된대상' stands for whoever the parent role hit, so the stun lands on the same foe. Both
    // results also share one sidx.
    EXPECT_EQ(second.target, &foe);
    EXPECT_EQ(second.sidx, first.sidx);
}

TEST_F(Roles, ForThisTurnOnly) {
    const TestSkill skill({{"raise",
                            "'type': '버프', 'target': '자신', 'referCondition': '시전자', 'referAValue': "
                            "[30, 0], 'referB': '물리공격력', 'referBRate': '턴', 'referBValue': [-1, 0]"}});
    const SkillActionBase tree = skill.Use(my);
    EXPECT_TRUE(tree.action[0].actionDatas[0]->isOneTime);
    // A length of -1 turn takes effect as soon as the skill is used: 30 percent of 100 makes 130
    // before anything is applied. Applying the tree must not add it a second time, and
    // RemoveOnceCondition takes it back.
    EXPECT_EQ(my.data->Get(Refer::PTK), 130);
    my.ApplyActions(tree, false);
    EXPECT_EQ(my.data->Get(Refer::PTK), 130);
    my.RemoveOnceCondition();
    EXPECT_EQ(my.data->Get(Refer::PTK), 100);
}

TEST_F(Roles, ResistedAndImmune) {
    const TestSkill skill({{"stun", "'type': '행동불능', 'referARate': '턴', 'referAValue': [2, 0]"}});
    auto use = [&] { return skill.Use(my).action[0].actionDatas[0]; };
    EXPECT_FALSE(use()->isReg);
    foe.Give(Type::IMMUNE);
    EXPECT_TRUE(use()->isImmune);
    // The immunity from above is still there, yet the result must now say resisted.
    foe.Set(Data::Abilitys::EFR, 100);
    EXPECT_TRUE(use()->isReg);
}

TEST_F(Roles, RunOnTheirOccasion) {
    const TestSkill skill(
        {{"follow", "'use': '연계'"}, {"turn", "'use': '일반턴시'"}, {"kill", "'use': '적처치시'"}});
    // A role for '연계' runs only as a follower of another one, so using it directly gives nothing.
    EXPECT_TRUE(skill.Use(my, nullptr, 0).action.empty());
    EXPECT_TRUE(skill.Use(my, nullptr, 1).HasResult());
    auto on = [&](Use use, const ActionRef& cause) {
        return SkillManager::UsePassiveSkill(*skill, my, use, cause, {1000, 1000}, true);
    };
    EXPECT_EQ(on(Use::NORMAL_TURN, nullptr).size(), 1u);
    EXPECT_TRUE(on(Use::TURN_END, nullptr).empty());
    auto hit = std::make_shared<SkillActionData>();
    // The role is found for this occasion and gives a tree, but one without results as long as the
    // cause did not kill.
    EXPECT_FALSE(on(Use::KILL, hit)[0].HasResult());
    hit->isKill = true;
    EXPECT_TRUE(on(Use::KILL, hit)[0].HasResult());
    // A role does not answer a cause that it brought about itself; otherwise one kill could set it
    // off again and again.
    hit->roleIdx = "kill";
    EXPECT_FALSE(on(Use::KILL, hit)[0].HasResult());
}

// A damaged row spoils its own role and nothing else.
TEST_F(Roles, BearFaultsOfTheTable) {
    // The first role has a value with one number where two are needed, the second names followers
    // that do not exist. The former yields nothing, the latter still does its own work.
    const TestSkill skill({{"short", "'referAValue': [100]"}, {"lost", "'child': ['nowhere', '0']"}});
    EXPECT_TRUE(skill.Use(my, nullptr, 0).action.empty());
    EXPECT_TRUE(skill.Use(my, nullptr, 1).HasResult());
    EXPECT_FALSE(RoleRule(TestSkill::Plain()).IsGlobalPassive());
}

TEST_F(Roles, NeverAnswerWithoutEnd) {
    // So much life that no death can end the exchange early; it has to stop by a rule of its own.
    foe.Set(Data::Abilitys::HPP, 1e9f);
    my.Set(Data::Abilitys::HPP, 1e9f);
    // Each of the two roles calls the other, so the test passes by coming back at all.
    const TestSkill ring({{"a", "'child': ['b']"}, {"b", "'use': '연계', 'child': ['a']"}}, "일반", 1);
    ring.Use(my);

    const TestSkill answers(
        {{"answer", "'use': '피격시', 'target': '공격자'"},
         {"strike", "'use': '피해를줄때', 'target': '피격된대상', 'targetRange': '전체(포함)'"}},
        "패시브");
    // Both units answer attacks and also strike when they do damage, so a single hit sets off
    // answers on either side. The final check makes sure that the blows still arrived.
    my.passive = foe.passive = &*answers;
    const TestSkill hit({{"hit", ""}});
    my.ApplyActions(hit.Use(my), false);
    EXPECT_LT(foe.data->NOW_HP, 1000000000);
}

// Every skill of the sample world does its work without a word of complaint.
TEST_F(Roles, OfTheSampleWorld) {
    const DataManager& tables = SampleTables();
    ASSERT_TRUE(tables.isInit);
    foe.Set(Data::Abilitys::REP, 5);
    // More targets, so that skills for ranks, columns or whole sides find somebody.
    for (int cell : {0, 2, 4}) battle.Foe(cell).Set(Data::Abilitys::REP, 5);
    battle.Friend(1);
    // Cell 10 is the summoner's place. It gets mana and a state of its own for skills that concern
    // summoners.
    Fighter& summoner = battle.Foe(10).Set(Data::Abilitys::MPP, 300);
    summoner.data->passiveState = std::make_shared<common_states>(DIC_TYPE::PLAYER_STATES);
    std::vector<std::string> complaints;
    // The listener refers to variables of this test, so it is removed again after the loop.
    const int listening = Log::Listen([&](const LogLine& line) {
        if (line.level != LogLevel::Info) complaints.push_back(line.text);
    });
    int results = 0;
    for (const auto& [idx, row] : tables._Skills->skill) {
        const SkillRule* skill = tables._SkillRules->Get(idx);
        ASSERT_TRUE(skill);
        for (const RoleLink& role : skill->skillRole) {
            EXPECT_TRUE(role.role) << role.id;
            // The battle is not reset in between: each role meets the wounds and conditions that
            // earlier ones left behind.
            const SkillActionBase tree = SkillManager::UseSkill(*skill, my, role, nullptr, {1000, 1000});
            tree.ForEach([&](const ActionRef&) { ++results; });
            my.ApplyActions(tree, false);
        }
    }
    Log::StopListening(listening);
    // Silence alone would also come from skills that do nothing, so a fair number of results is
    // required as well.
    EXPECT_GT(results, 20);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Roles, OfTheSampleWorldSpareWhoeverEvades) {
    constexpr Potential SURE{10'000, 10'000};  // what comes by chance comes
    const DataManager& tables = SampleTables();
    // Makes nearly all blows miss. Some can still land, because the chance to hit has a lower
    // limit, and the loop skips those.
    my.Set(Data::Abilitys::HIT, 0).Set(Data::Abilitys::SPD, 0);
    // The reverse case: an attack by the foe that this unit evaded, handed to passive skills as
    // the cause. None of them may answer it.
    const auto evaded = std::make_shared<SkillActionData>();
    evaded->type = Type::PHYSICAL_ATT;
    evaded->caster = &foe;
    evaded->target = &my;
    evaded->isMiss = true;
    int misses = 0;
    for (const auto& [idx, row] : tables._Skills->skill) {
        const SkillRule& skill = *tables._SkillRules->Get(idx);
        for (const RoleLink& role : skill.skillRole) {
            const SkillActionBase tree = SkillManager::UseSkill(skill, my, role, nullptr, SURE);
            // The first result is read below, so trees without one have to be left out.
            if (!tree.HasResult()) continue;
            const SkillActionData& blow = *tree.action[0].actionDatas[0];
            // Only blows can be evaded in this sense; buffs, healing and the like say nothing
            // about what should follow a miss.
            if (EffectType::Of(blow.type).apply != EffectType::Apply::Damage || !blow.isMiss) continue;
            ++misses;
            for (const SkillActionBase& child : tree.childs)
                EXPECT_FALSE(child.HasResult()) << "what follows " << role.id;
        }
        for (const auto& answer : SkillManager::UsePassiveSkill(skill, my, Use::ATTACKED, evaded, SURE, true))
            EXPECT_FALSE(answer.HasResult()) << row.name;
    }
    // Guards against a loop that skipped nearly everything and so checked nothing.
    EXPECT_GT(misses, 15);
}
