/*
 * Checks how the conditions of a unit become icons and words. AddBuffCondition merges a list of
 * conditions into entries, GetBuffIconStr picks icon, ground and opacity for an entry, and
 * GetBuffText names it with its value. A table of cases runs through all three and compares one
 * joined string; a second test asks that the states with an icon, and no others, have an
 * explanation.
 */
#include "battle/look/buff_looks.h"

#include <gmock/gmock.h>

#include "data/stats/battle_context.h"
#include "engine/text/format.h"
#include "tests/support/battle/plain_battle.h"

using Skill::Refer, Skill::SkillTypes, Skill::Type;

// What the icons beside a unit's head and the list of its conditions show: "icon ground opacity text", one
// after the other.
TEST(BuffLooks, MergeConditionsAndNameThem) {
    PlainBattle battle;
    Fighter& unit = battle.Friend(4);  // attack 100, no dodge
    BattleContext context;
    // The limits for the sum of a stat's changes. Among the passing conditions 300 is cut to 200,
    // while the lasting list shows the full 300.
    context.BuffMin = -80;
    context.BuffMax = 200;
    BattleContext::current = &context;

    struct Given {
        Type type;
        Refer stat;
        float value;
        SkillTypes by = SkillTypes::ACTIVE;
    };
    // Only Guild asks for the conditions of guild skills; the other two leave them out. Passing
    // and Lasting merge alike and differ in the text.
    enum List { Passing, Lasting, Guild };
    struct Case {
        List list;
        std::vector<Given> conditions;
        // Conditions on the same stat add up whatever their type: 10 + 5 gives 15% and an opacity
        // of 0.15, and 10 - 30 gives -20% with the icon for a loss and 0.20. At 15 - 15 nothing is
        // left to show. The opacity never exceeds 1.
        const char* shown;
    } cases[]{
        {Passing,
         {{Type::BUFF, Refer::PTK, 10}, {Type::BUFF_UPDATE, Refer::PTK, 5}},
         "PTK_U base_U 0.15 물리공격력(15.0%); "},
        {Passing,
         {{Type::BUFF, Refer::PTK, 10}, {Type::DEBUFF_REP, Refer::PTK, 30}},
         "PTK_D base_D 0.20 물리공격력(-20.0%); "},
        {Passing, {{Type::BUFF, Refer::PTK, 15}, {Type::DEBUFF, Refer::PTK, 15}}, ""},
        {Passing, {{Type::BUFF, Refer::PTK, 300}}, "PTK_U base_U 1.00 물리공격력(200.0%); "},
        {Lasting, {{Type::BUFF, Refer::PTK, 300}}, "PTK_U base_U 1.00 물리공격력(300.0%); "},
        {Passing, {{Type::BUFF, Refer::DOG, 12}}, "DOG_U base_U 0.00 회피율(12.0%); "},
        {Passing,
         {{Type::STUN, Refer::NONE, 0}, {Type::SLEEP, Refer::NONE, 0}, {Type::HOT, Refer::NONE, 9}},
         "STUN base_D 1.00 행동불능; SLEEP base_E 1.00 수면; HOT base_U 1.00 지속회복; "},
        {Passing, {{Type::SHIELD, Refer::SHIELD, 50}, {Type::BUFF, Refer::STR, 5}}, ""},
        {Lasting,
         {{Type::BUFF, Refer::PDF, 10, SkillTypes::GUILD},
          {Type::BUFF, Refer::PTK, 10, SkillTypes::G_PASSIVE}},
         "PTK_U base_U 0.10 물리공격력(10.0%); "},
        {Guild,
         {{Type::BUFF, Refer::PDF, 10, SkillTypes::GUILD},
          {Type::BUFF, Refer::PTK, 10, SkillTypes::G_PASSIVE}},
         "PDF_U base_U 0.10 물리방어력(10.0%); "},
    };
    for (const Case& each : cases) {
        std::vector<ConditionRef> conditions;
        for (const Given& given : each.conditions) {
            auto condition = std::make_shared<SPCondition>();
            condition->type = given.type;
            condition->condition = given.stat;
            condition->value = given.value;
            condition->skillType = given.by;
            conditions.push_back(condition);
        }
        BuffIcons entries;
        BuffLooks::AddBuffCondition(entries, conditions, each.list == Guild);
        std::string shown;
        for (const BuffIconData& entry : entries) {
            const BuffIconStr look = BuffLooks::GetBuffIconStr(entry, *unit.data);
            // An entry without an icon is not shown; shields and strength end here.
            if (!look.icon.empty())
                shown += Format("{0} {1} {2:0.00} {3}; ", look.icon, std::string(look.bg), look.alpha,
                                BuffLooks::GetBuffText(entry, *unit.data, each.list != Passing));
        }
        EXPECT_EQ(shown, each.shown);
    }
    // The context lives in this test, so the global pointer must not outlast it.
    BattleContext::current = nullptr;
}

TEST(BuffLooks, EveryStateSaysWhatItDoes) {
    // Runs over the whole enum, so a new type with an icon fails here until it is given a text.
    for (Type type : EnumValues<Type>())
        EXPECT_EQ(BuffLooks::WhatItDoes({.key = EnumName(type), .type = type}).empty(),
                  EffectType::Of(type).icon.ground == EffectType::Icon::None)
            << EnumName(type);
}
