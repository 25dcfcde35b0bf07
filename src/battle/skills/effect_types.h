#pragma once

#include <span>
#include <string>
#include <string_view>

#include "battle/ground/battle_color.h"
#include "data/skills/kinds.h"

struct SkillActionData;

// Everything that depends on what a role does: one row for each Skill::Type.
struct EffectType {
    // How a result gets its amount or condition.
    enum class Amount { None, Damage, Stat, State, Value, AddRole, RecoveryUp, DamageDec };
    // What becomes of the rolls for hit, critical and resistance.
    enum class Landing { KeepsRolls, Always, Resistible };
    // What happens to the target when the result reaches it.
    enum class Apply {
        Nothing,
        Damage,
        Heal,
        TurnRecovery,
        SkillTurnRecovery,
        RemoveHarmful,
        RemoveGood,
        DamageDec,
        ShieldMinus,
        Condition
    };

    Skill::Type type;
    Amount amount = Amount::None;
    Landing landing = Landing::KeepsRolls;
    Apply apply = Apply::Nothing;

    // As a condition:
    int sign = 0;                  // how its value counts on the stat
    bool isBuff = false;           // for those who ask for any buff
    bool isDebuff = false;         // or any debuff
    bool countsAsPassive = false;  // is asked for among the lasting values too
    bool isRenewed = false;        // the stronger one of a caster replaces the weaker
    std::string_view shown = {};   // text over the unit; {0}: the stat or, without one, the type
    BattleColor color = BattleColor::EXTRA;
    // Beginning of the text when it does not come about; "면역", "회피" or "저항" follows. Empty: it always
    // does.
    std::string_view refused = {};

    bool IsShield() const { return type == Skill::Type::SHIELD || type == Skill::Type::SHIELD_UPDATE; }
    // A buff (1) or a debuff (-1) on a stat; shields are none.
    int Change() const { return IsShield() ? 0 : sign; }
    // The texts name the stat that it changes, not the type.
    bool NamesStat() const { return sign != 0 || type == Skill::Type::MINUS; }

    static const EffectType& Of(Skill::Type type);
};

// What players read for them.
std::string DisplayName(Skill::Type type);
std::string DisplayName(Skill::Refer stat);
// What a result would have lowered or brought, had it not been refused.
std::string RefusedName(const SkillActionData& result);

// What the two removals take away, in this order.
std::span<const Skill::Type> HarmfulConditions();
std::span<const Skill::Type> GoodConditions();
