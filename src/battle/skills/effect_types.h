#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/ground/battle_color.h"
#include "data/skills/kinds.h"

struct SkillActionData;

// Everything that depends on what a role does: one row for each Skill::Type. The last three columns have no
// default, so that a kind without them does not compile.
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

    // The line in the battle's log.
    struct LogLine {
        // What is filled into the text: the unit, and then nothing; the damage and its kind; the amount and
        // what it is of; the turns; the condition's value and turns; its value, stat and turns.
        enum Says { Nothing, Unit, Damage, Amount, Turns, Value, Stat };

        constexpr LogLine(Says says, BattleColor color = {}, std::string_view text = {},
                          std::string_view endless = {})
            : says(says), color(color), text(text), endless(endless) {}

        Says says;
        BattleColor color;
        std::string_view text, endless;  // the second for a condition that has no end
    };
    // The ground of its icon beside the unit, and what players read there that it does; none: it has no icon
    // of its own.
    struct Icon {
        enum Ground { None, Good, Bad, Strange } ground;
        std::string_view deed;

        constexpr Icon(Ground ground, std::string_view deed = {}) : ground(ground), deed(deed) {}
    };
    // What takes the condition from a unit, and its place in the order in which they go.
    struct Removal {
        enum By { Nothing, Cure, Dispel } by;
        int place;

        constexpr Removal(By by, int place = 0) : by(by), place(place) {}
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
    bool holdsNormal = false;      // costs its bearer a normal turn with each of its own,
    bool holdsActive = false;      // the active ones of a creature,
    bool holdsSummoner = false;    // and those of a summoner
    bool endsByBlow = false;       // wakes from it, but not by the skill that brought it
    std::string_view shown = {};   // text over the unit; {0}: the stat or, without one, the type
    BattleColor color = BattleColor::EXTRA;
    // Beginning of the text when it does not come about; "면역", "회피" or "저항" follows. Empty: it always
    // does.
    std::string_view refused = {};

    LogLine log;
    Icon icon;
    Removal removal;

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

// What a cure or a dispel takes away, in its order.
const std::vector<Skill::Type>& RemovedBy(EffectType::Removal::By by);
