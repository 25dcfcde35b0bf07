/*
 * Works out what one role of a skill does to each of its targets. Act asks for the targets and
 * lets a Maker build one result for each: it makes the rolls, fills in an amount or a condition as
 * the type's row in EffectType says, and then settles which rolls count. Amounts come from ValueOf
 * by way of Refer1 and Referred, and may rest on the causes, the results of an earlier role.
 * Building is not free of effects: damage is handed to the target and may heal the caster on the
 * way.
 */
#include <stdexcept>

#include "battle/ground/battle_field.h"
#include "battle/skills/effect_types.h"
#include "battle/skills/formulas.h"
#include "battle/skills/role_run.h"
#include "battle/units/target_base.h"
#include "engine/log.h"
#include "engine/number.h"

using Data::Abilitys;
using Skill::InvokeRate, Skill::Refer, Skill::ReferCondition, Skill::Type;

// The role's number times the caster's potential for its talent, which is kept in thousandths. A
// potential of 1250 is a factor of 1.25, so a number of 40 becomes 50. Talents other than 1 and 2
// leave the number as it is. No entries are logged and count as 0, while a single entry throws,
// because the talent or the number is then missing.
float RoleRun::ValueOf(const RoleValue& value) const {
    if (value.entries == 0) {
        Log::Error(role.idx, " - 발동확률, 참조A,B 값이 없습니다.");
        return 0;
    }
    if (value.entries == 1) throw std::out_of_range("role " + role.idx + " has a value without its talent");
    float factor = 1;
    if (value.talent == 1 || value.talent == 2)
        factor = static_cast<float>(potential[static_cast<size_t>(value.talent - 1)]) / 1000;
    // A potential of zero or less would wipe out the number or turn its sign, so it is logged and
    // the plain number is used.
    if (factor <= 0) {
        Log::Error("잠재력 - ", factor);
        factor = 1;
    }
    // The factor is brought to whole hundredths before it is applied.
    factor = static_cast<float>(ToInt(factor * 100)) / 100;
    return factor * value.number;
}

namespace {

int Whole(float value) {
    return ToInt(value);
}
// The value with this share of it on top; only whole points count.
float Raised(float value, float share) {
    // A value of 200 with a share of 0.25 gives 250. The share is made whole, not the value.
    return value + static_cast<float>(Whole(value * share));
}

// Holds only references, so the run and its causes must outlive it; Act keeps it within one call.
// The caster's stats are read at each use, not copied.
class Maker {
public:
    Maker(const RoleRun& run, const ActionList& causes)
        : run_(run), role_(run.role), causes_(causes), caster_(run.my.GetState()) {}

    ActionRef Make(TargetBase& target, int criticalRate) const {
        StateBase& state = target.GetState();
        auto result = std::make_shared<SkillActionData>();
        // Comes first, because the critical roll, the damage and the resistance roll all take it
        // into account.
        result->isCounter = Formulas::CheckElemental(caster_.GetElementalMain(), state.GetElementalMain());
        const bool isCritical = Formulas::CheckCritical(criticalRate, result->isCounter);
        const bool isHit =
            Formulas::CheckHit(Whole(caster_.Get(Abilitys::SPD)), Whole(caster_.Get(Abilitys::HIT)),
                               Whole(state.Get(Abilitys::SPD)), Whole(state.Get(Abilitys::DOG)));
        result->sidx = run_.sidx;
        result->roleIdx = role_.idx;
        result->skillType = run_.skillType;
        result->timeDelay = role_.timeDelay;
        result->effect = role_.effectName;
        result->projectile = role_.projectile;
        result->caster = &run_.my;
        result->target = &target;
        result->type = role_.type;
        // A critical roll counts only together with a hit.
        result->isCritical = isHit && isCritical;
        result->isMiss = !isHit;
        result->isReflection = role_.use == Skill::Use::ATTACKED;

        // The amount comes first and Land has the last word on the flags. Attack types keep their
        // rolls there, so the flags that the target saw in Damage stay as they were.
        FillAmount(result, target);
        Land(*result, target);
        return result;
    }

private:
    void FillAmount(const ActionRef& result, TargetBase& target) const {
        StateBase& state = target.GetState();
        const bool readsTarget = role_.referCondition == ReferCondition::TARGET;
        switch (EffectType::Of(role_.type).amount) {
            case EffectType::Amount::None:
                break;
            case EffectType::Amount::Damage:
                Damage(result, target);
                break;
            case EffectType::Amount::Stat:
                StatCondition(result, target);
                break;
            case EffectType::Amount::State:
                // A state has no amount, so the value is 0 and the role's first value gives the
                // turns.
                AddCondition(*result, role_.referA, 0, role_.referAValue);
                break;
            case EffectType::Amount::Value:
                result->value = Referred(readsTarget ? state : caster_, false);
                result->refer = role_.referB;
                break;
            case EffectType::Amount::AddRole:
                // May serve as a number of turns: AddCondition takes it from the first cause.
                result->value = static_cast<float>(Whole(run_.ValueOf(role_.referAValue)));
                break;
            case EffectType::Amount::RecoveryUp:
                // Always measured on the target, whatever the role's condition says; the second
                // value gives the turns.
                AddCondition(*result, role_.referA, Referred(state, false), role_.referBValue);
                break;
            case EffectType::Amount::DamageDec:
                result->value = Referred(caster_, false);
                break;
        }
    }

    // The order of the steps matters, as each works on the value left by the one before: defence,
    // the field's share, the critical factor, the bonus of active skills. Only the finished value
    // goes into the drain and to the target.
    void Damage(const ActionRef& result, TargetBase& target) const {
        StateBase& state = target.GetState();
        const Type type = role_.type;
        const bool isPhysical = type == Type::PHYSICAL_ATT || type == Type::REFLECT_PHYSICAL;
        const bool isMagic = type == Type::MAGIC_ATT || type == Type::REFLECT_MAGIC;
        // True for reflected fixed damage too. It skips the defence, but not the field's share.
        const bool isFixed = !isPhysical && !isMagic;

        float value = Referred(
            role_.referA != Refer::DAMAGE && role_.referCondition == ReferCondition::TARGET ? state : caster_,
            false);
        // Damage taken from the causes is a finished value, so neither defence nor the field's
        // share is applied a second time.
        if (role_.referA != Refer::DAMAGE) {
            if (!isFixed)
                value = static_cast<float>(Formulas::GetDamage(
                    Whole(value), Whole(state.Get(isPhysical ? Abilitys::PDF : Abilitys::MDF)),
                    Whole(caster_.Get(Abilitys::DFP)), result->isCounter));
            if (BattleField::current) value = Raised(value, BattleField::current->DamageDecValue());
        }

        // Only the two direct attacks can be critical. Fixed damage can still miss, reflected
        // damage cannot.
        if (type != Type::PHYSICAL_ATT && type != Type::MAGIC_ATT) {
            result->isCritical = false;
            if (type != Type::FIX_DAMAGE) result->isMiss = false;
        }
        // CRD is a percentage of the whole, not a bonus on top: 150 turns 200 into 300. At zero or
        // below the value stays as it is.
        if (const float more = caster_.Get(Abilitys::CRD); result->isCritical && more > 0)
            value = static_cast<float>(Whole(value * more / 100));
        // SPW comes on top, in percent: 300 with 10 becomes 330.
        if (run_.skillType == Skill::SkillTypes::ACTIVE)
            value += static_cast<float>(Whole(value * caster_.Get(Refer::SPW) / 100));
        // Has to be set before DamageIsDead below, which gets the whole result.
        result->value = value;

        const float drain = type == Type::PHYSICAL_ATT ? caster_.hpRecoveryPTK
                            : type == Type::MAGIC_ATT  ? caster_.hpRecoveryMTK
                                                       : 0;
        // A share of the computed value in percent: 25 of 300 heals 75.
        if (drain != 0) run_.my.Heal(Whole(drain / 100 * value), false);
        if (target.DamageIsDead(result)) {
            result->isKill = true;
            if (caster_.mpRecovery != 0)
                run_.my.MpChange(Whole(caster_.Get(Abilitys::MPP) * caster_.mpRecovery / 100));
        }
        // Every role that deals damage ends the caster's own HIDING, reflections included.
        run_.my.RemoveBuffDebuff(Type::HIDING);
    }

    void StatCondition(const ActionRef& result, TargetBase& target) const {
        const bool isOverTime = role_.type == Type::DOT || role_.type == Type::HOT;
        // Buffs, debuffs and shields are measured on base stats, so they do not build on one
        // another: 20 percent of a base of 100 is 20, even while the stat stands at 150. What
        // works over time takes the present stats.
        float value = Referred(role_.referCondition == ReferCondition::CASTER ? caster_ : target.GetState(),
                               !isOverTime);
        if (role_.type == Type::DOT && BattleField::current)
            value = Raised(value, BattleField::current->DamageDecValue());
        // The second reference names the stat that changes, and its value gives the turns.
        AddCondition(*result, role_.referB, value, role_.referBValue);
        // Here -1 is a mark and not a count: the condition is given to the target at once instead
        // of running for turns.
        if (result->addCondition->leftTurn == -1) {
            result->isOneTime = true;
            target.AddOnceCondition(result, true);
        }
    }

    void AddCondition(SkillActionData& result, Refer stat, float value, const RoleValue& turns) const {
        SPCondition& condition = *result.addCondition;
        condition.sidx = run_.sidx;
        condition.skillIdx = run_.skill.idx;
        condition.roldIdx = role_.idx;
        condition.skillType = run_.skillType;
        condition.caster = &run_.my;
        condition.type = role_.type;
        condition.condition = stat;
        condition.value = value;
        condition.invoke = role_.invoke;
        result.refer = stat;
        // Such a role needs a cause, and at() throws without one. If the first cause has the value
        // 3, the condition lasts 3 turns; if its value is 0, the turns of its own condition are
        // copied.
        if (role_.use == Skill::Use::ADD_ROLE) {
            // It lasts as long as what it follows, and misses with it.
            const SkillActionData& first = *causes_.at(0);
            result.isMiss = first.isMiss;
            condition.leftTurn = first.value != 0 ? Whole(first.value) : first.addCondition->leftTurn;
        } else {
            condition.leftTurn = Whole(run_.ValueOf(turns));
        }
    }

    void Land(SkillActionData& result, const TargetBase& target) const {
        const EffectType& type = EffectType::Of(result.type);
        if (type.landing == EffectType::Landing::KeepsRolls) return;
        // For conditions and healing, the hit and critical rolls of Make mean nothing and are
        // cleared.
        result.isMiss = result.isCritical = result.isReg = false;
        if (type.landing == EffectType::Landing::Always) return;
        // Only resistible types get this far: the caster's REP is set against the target's EFR.
        result.isReg = Formulas::CheckDebuffMiss(
            Whole(caster_.Get(Abilitys::REP)), Whole(target.GetState().Get(Abilitys::EFR)), result.isCounter);
        result.isImmune = target.IsImmune();
        // Resistance to stuns overrides a roll that had let the stun through.
        if (result.type == Type::STUN && target.IsStunReg()) result.isReg = true;
    }

    // The role's two amounts, combined; from base stats or, with all buffs, from present ones.
    float Referred(const StateBase& state, bool isBase) const {
        // Both amounts are worked out even if only the first one counts, so both values must be
        // complete. With PLUS, 30 percent of 200 and a plain 15 make 75.
        const float a = Refer1(state, role_.referA, role_.referARate, role_.referAValue, isBase);
        const float b = Refer1(state, role_.referB, role_.referBRate, role_.referBValue, isBase);
        return role_.referFormal == Skill::ReferFormal::PLUS       ? a + b
               : role_.referFormal == Skill::ReferFormal::MULTIPLY ? a * b
                                                                   : a;
    }
    float Refer1(const StateBase& state, Refer refer, InvokeRate rate, const RoleValue& list,
                 bool isBase) const {
        // With NP the number is a percentage of the source, with NONE nothing counts, and with
        // other rates the number stands for itself.
        const float value = run_.ValueOf(list);
        return rate == InvokeRate::NP     ? Source(state, refer, isBase) * value / 100
               : rate == InvokeRate::NONE ? 0
                                          : value;
    }
    float Source(const StateBase& state, Refer refer, bool isBase) const {
        const BattleField* battle = BattleField::current;
        switch (refer) {
            // These have no stat behind them, so a percentage of them is 0.
            case Refer::NONE:
            case Refer::FIXED:
            case Refer::TURN:
                return 0;
            case Refer::DAMAGE:
                return MeanOfCauses();
            case Refer::AMX:
                // Outside a battle there is nothing to count, so both counters give 0.
                return static_cast<float>(battle ? battle->Basic().nTurn : 0);
            case Refer::SMX:
                return static_cast<float>(battle ? battle->Basic().nAturn : 0);
            default:
                return isBase ? state.GetOri(refer) : state.Get(refer);
        }
    }
    float MeanOfCauses() const {
        // Also keeps the division below from dividing by zero.
        if (causes_.empty()) return 0;
        float sum = 0;
        // A cause without a value of its own counts with that of its condition: an attack of 100
        // and a condition of 50 have a mean of 75.
        for (const ActionRef& cause : causes_)
            sum += cause->value != 0 ? cause->value : cause->addCondition->value;
        return sum / static_cast<float>(causes_.size());
    }

    const RoleRun& run_;
    const RoleRule& role_;
    const ActionList& causes_;
    StateBase& caster_;
};

}  // namespace

ActionList Act(const RoleRun& run, const ActionList& causes) {
    // Read once, so all targets face the same rate, whatever the earlier results change on the
    // caster.
    const int criticalRate = Whole(run.my.GetState().Get(Abilitys::CRI));
    const Maker maker(run, causes);
    ActionList results;
    for (TargetBase* target : SkillManager::FindTargets(run.my, run.selectTarget, run.role, causes))
        results.push_back(maker.Make(*target, criticalRate));
    return results;
}
