/*
 * Decides whether a skill's role acts, and on account of which earlier results. The role's invoke
 * kind selects a question about the caster, the targets or the conditions just put on; the answer
 * is compared with what the role wants, and then chance is rolled. No value means that the role
 * does not act, otherwise the list holds the causes that passed. Rolls come from the battle's
 * generator, so changing the order or number of checks changes the rolls that follow.
 */
#include <span>

#include "battle/ground/well512.h"
#include "battle/skills/effect_types.h"
#include "battle/skills/role_run.h"
#include "battle/units/target_base.h"
#include "engine/number.h"

using Data::Elemental;
using Skill::Invoke, Skill::InvokeTarget, Skill::Type, Skill::Variety;

namespace {

using Answer = std::optional<ActionList>;

// StateTypes that are looked for on units, and among the conditions that have just been put on.
struct StateTypes {
    Invoke invoke;
    std::span<const Type> types;
    bool passesOverRefused = false;  // what the target was spared does not count
};
constexpr Type STUNS[]{Type::STUN}, HIDINGS[]{Type::HIDING}, SILENCES[]{Type::SILENCE}, DOTS[]{Type::DOT},
    SHIELDS[]{Type::SHIELD, Type::SHIELD_UPDATE};
// Being refused matters for stuns alone here; the other states count even when the target was
// spared them.
constexpr StateTypes STATE_TYPES[]{{Invoke::STUN, STUNS, true},
                                   {Invoke::HIDING, HIDINGS},
                                   {Invoke::SILENCE, SILENCES},
                                   {Invoke::SHIELD, SHIELDS},
                                   {Invoke::DOT, DOTS}};

// Lives for a single question: it keeps references to the run and the causes, which must outlast
// it.
class Check {
public:
    // With isBDAdd the role's own target is set aside, and the conditions that the causes brought
    // are looked at instead.
    Check(const RoleRun& run, const ActionList& causes, bool isBDAdd)
        : run_(run),
          role_(run.role),
          causes_(causes),
          of_(isBDAdd ? InvokeTarget::NONE : run.role.invoke_target) {}

    // These two ask about the blow itself, whatever the role's invoke target is, and roll for each
    // cause separately.
    Answer operator()() const {
        switch (role_.invoke) {
            case Invoke::NONE:
                return {};
            case Invoke::IMMEDIATELY:
                return All(Rate());
            case Invoke::VITALITY:
                return Vitality();
            case Invoke::CRITICALAT:
                return Keep([this](const SkillActionData& cause) { return Holds(cause.isCritical); });
            case Invoke::EVASION:
                return Keep([this](const SkillActionData& cause) { return Holds(cause.isMiss); });
            case Invoke::BUFF:
                return Changes(true, Skill::Refer::NONE);
            case Invoke::DEBUFF:
                return Changes(false, Skill::Refer::NONE);
            case Invoke::D_ATTSPD:
                return Changes(false, Skill::Refer::ASP);
            case Invoke::PHYSICAL_ATT:
                return AttackType(Type::PHYSICAL_ATT);
            case Invoke::MAGIC_ATT:
                return AttackType(Type::MAGIC_ATT);
            default:
                break;
        }
        // Kinds outside the switch are looked up in the tables of states and elements; one that is
        // in neither never acts.
        for (const StateTypes& states : STATE_TYPES)
            if (states.invoke == role_.invoke) return Any(states);
        for (const auto& [invoke, element] : ELEMENTS<Invoke>)
            if (invoke == role_.invoke) return Element(element);
        return {};
    }

private:
    // Any rate kind but NP fails without a roll. The roll starts at 1, so a value of 0 never
    // passes, 30 passes on 1 to 30, and 100 or more always does.
    bool Rate() const {
        if (role_.invokeRate != Skill::InvokeRate::NP) return false;
        const int roll = Well512::Next(1, 100);
        return roll <= ToInt(run_.ValueOf(role_.rateValue));
    }
    // The fact is as the role wants it, and chance allows it.
    bool Holds(bool fact) const {
        // With Variety::FALSE the role waits for the fact to be absent, such as a blow that was
        // not critical. Chance is rolled only after the fact fits, so a mismatch uses up no random
        // number.
        return (fact ? role_.variety == Variety::TRUE : role_.variety == Variety::FALSE) && Rate();
    }

    // One decision for all causes. Unlike Keep, it can answer with an empty list, which still
    // means that the role acts.
    Answer All(bool acts) const { return acts ? Answer(causes_) : Answer(); }
    // `times` says how often a cause is kept.
    template <class Times>
    Answer Keep(const Times& times) const {
        // The order of the causes stays, and repeats stand next to each other. A bool counts as 0
        // or 1; a count must not be negative, because it is cast to an unsigned size.
        ActionList kept;
        for (const ActionRef& cause : causes_)
            kept.insert(kept.end(), static_cast<size_t>(times(*cause)), cause);
        return kept.empty() ? Answer() : Answer(std::move(kept));
    }

    Answer Vitality() const {
        // Here the rate value is a limit of life in percent, not a chance, and nothing is rolled.
        // Both comparisons include the limit: at 50, a unit with exactly 50 percent passes MORE
        // and BELOW alike.
        const int limit = ToInt(run_.ValueOf(role_.rateValue));
        auto passes = [&](const TargetBase& unit) {
            const int life = unit.GetHpPercent();
            return role_.variety == Variety::MORE    ? life >= limit
                   : role_.variety == Variety::BELOW ? life <= limit
                                                     : false;
        };
        if (of_ == InvokeTarget::MY) return All(passes(run_.my));
        // There is no unit to measure when conditions are asked about, so the role does not act.
        if (of_ == InvokeTarget::NONE) return {};
        return Keep([&](const SkillActionData& cause) { return cause.target && passes(*cause.target); });
    }

    // One fact about the caster, its targets, or the conditions put on them.
    template <class OfUnit, class OfCondition>
    Answer Ask(const OfUnit& ofUnit, const OfCondition& ofCondition, bool passesOverRefused) const {
        // The caster is asked once, with one roll for all causes; targets and conditions get a
        // roll for each cause.
        if (of_ == InvokeTarget::MY) return All(Holds(ofUnit(run_.my)));
        return Keep([&](const SkillActionData& cause) {
            if (of_ == InvokeTarget::TARGET) return cause.target && Holds(ofUnit(*cause.target));
            if (passesOverRefused && (cause.isImmune || cause.isReg)) return false;
            // Outside MY and TARGET each cause must carry a condition, since it is read without a
            // check.
            return Holds(ofCondition(*cause.addCondition));
        });
    }

    // Buffs or debuffs: any, or those on one stat.
    Answer Changes(bool isBuff, Skill::Refer stat) const {
        // NONE as the stat means any stat. Only the question for any debuff passes over refused
        // causes; those for buffs and for one stat do not.
        const bool isAny = stat == Skill::Refer::NONE;
        return Ask(
            [=](const TargetBase& unit) {
                return !isAny ? unit.IsBuffOrDebuff(isBuff, stat) : isBuff ? unit.IsBuff() : unit.IsDebuff();
            },
            [=](const SPCondition& condition) {
                // Shields have a Change of 0, so a new shield counts neither as a buff nor as a
                // debuff here.
                return EffectType::Of(condition.type).Change() == (isBuff ? 1 : -1) &&
                       (isAny || condition.condition == stat);
            },
            isAny && !isBuff);
    }

    // Each of the states is asked for on its own; a cause is kept once for each that passes.
    Answer Any(const StateTypes& states) const {
        if (of_ == InvokeTarget::MY) {
            // The first state that passes is enough, but each one that fits has its own roll: a
            // caster with both kinds of shield has two chances.
            for (Type state : states.types)
                if (Holds(run_.my.IsCondition(state))) return causes_;
            return {};
        }
        return Keep([&](const SkillActionData& cause) {
            int times = 0;
            if (of_ == InvokeTarget::TARGET ? !cause.target
                                            : states.passesOverRefused && (cause.isImmune || cause.isReg))
                return times;
            // With Variety::TRUE and a rate of 100, a target that bears both SHIELD and
            // SHIELD_UPDATE keeps its cause twice, so the role answers it twice.
            for (Type state : states.types)
                times += Holds(of_ == InvokeTarget::TARGET ? cause.target->IsCondition(state)
                                                           : cause.addCondition->type == state);
            return times;
        });
    }

    // About the caster or, for those who answer an attack, about the attack.
    template <class OfAttack>
    Answer AskAttack(bool ofMy, const OfAttack& ofAttack) const {
        if (of_ == InvokeTarget::MY) return All(Holds(ofMy));
        // When the role does not answer an attack, the fact counts as false, so that
        // Variety::FALSE can still pass. One fitting attack keeps all causes, not just itself.
        const bool looks = of_ == InvokeTarget::TARGET && role_.use == Skill::Use::ATTACKED;
        return All(Holds(looks && std::any_of(causes_.begin(), causes_.end(), ofAttack)));
    }
    // Only the main element counts, for the caster as for the attacker.
    Answer Element(Elemental element) const {
        return AskAttack(run_.my.GetState().GetElementalMain() == element, [element](const ActionRef& cause) {
            return cause->caster && cause->caster->GetState().GetElementalMain() == element;
        });
    }
    // For MY it is the role's own type that is compared, not a state of the caster.
    Answer AttackType(Type type) const {
        return AskAttack(role_.type == type, [type](const ActionRef& cause) { return cause->type == type; });
    }

    const RoleRun& run_;
    const RoleRule& role_;
    const ActionList& causes_;
    InvokeTarget of_;
};

}  // namespace

// Callers must tell no value from an empty list: the first forbids the role, the second allows it
// without a cause.
std::optional<ActionList> CheckInvoke(const RoleRun& run, const ActionList& causes, bool isBDAdd) {
    return Check(run, causes, isBDAdd)();
}
