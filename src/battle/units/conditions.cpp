/*
 * Puts conditions on a unit, lets them tick and takes them off again. What skills do goes to
 * _Conditions, the values of passive and guild skills to _PassiveConditions, and AddOnceCondition
 * chooses between them. Being on a list and counting on the stats are two separate acts that must
 * stay paired: apart from gauges, a value counted in is counted out once, unchanged, when its
 * condition leaves. Changes to _Conditions set off passive skills, which may change the lists
 * again, hence the walks over copies.
 */
#include <algorithm>

#include "battle/ground/battle_field.h"
#include "battle/skills/effect_types.h"
#include "battle/skills/log/log_system.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"

using Skill::Refer, Skill::SkillTypes, Skill::Type, Skill::Use;

namespace {

constexpr int ONCE = -1;  // until the turn ends

// Takes a condition off the unit, and its value off the stats.
void TakeOff(ConditionList& list, StateBase& state, const ConditionRef& condition) {
    // The condition must not be a reference into the list itself, since Remove erases the entry
    // and Count reads it afterwards; the walks and Find hand out copies.
    list.Remove(condition);
    list.Count(state, *condition, -1);
}

// Made by a role that answers to one of the three states which end together.
bool EndsWithStates(const SPCondition& condition) {
    return condition.invoke == Skill::Invoke::HIDING || condition.invoke == Skill::Invoke::STUN ||
           condition.invoke == Skill::Invoke::SILENCE;
}

}  // namespace

// A renewed type is merged with the one of the same caster, type and stat: the longer time and the
// higher value win, each on its own. An old 10 with 1 turn left and a new 8 for 3 turns become 10
// for 3 turns, and the incoming condition goes on no list. Types that are not renewed pile up.
void TargetBase::AddCondition(const ActionRef& actionData) {
    const ConditionRef& condition = actionData->addCondition;
    if (CheckIsReg(actionData)) return;
    if (!actionData->isOneTime) ShowConditionHUD(actionData->type, *condition);
    if (EffectType::Of(actionData->type).isRenewed) {
        const ConditionRef old = _Conditions.Find([&](const SPCondition& each) {
            return each.caster.SameAs(condition->caster) && each.type == condition->type &&
                   each.condition == condition->condition;
        });
        if (old) {
            old->leftTurn = std::max(old->leftTurn, condition->leftTurn);
            if (old->value < condition->value) {
                // The old value has to leave the stats before it is overwritten, or the wrong
                // amount would be taken off. The condition itself stays on the list.
                RemoveBuffDebuff(old);
                old->value = condition->value;
                AddBuffDebuff(old, actionData);
            }
            Log::Info("Update Condition - ", EnumName(old->type), ", ", EnumName(old->condition));
            return;
        }
    }
    // A gauge is moved once.
    if (condition->condition != Refer::ATG && condition->condition != Refer::SKG) _Conditions.Add(condition);
    // Done for a gauge too, though it is on no list, so nothing takes its value back later.
    AddBuffDebuff(condition, actionData);
}

void TargetBase::AddBuffDebuff(const ConditionRef& condition, const ActionRef& actionData) {
    _Conditions.Count(GetState(), *condition);
    if (condition->type == Type::HIDING) UsePassive(Use::HIDING_ADD, actionData);
    UsePassive(Use::BD_ADD, actionData);
    UpdateState(true);
}

// Takes back the value and lets passive skills answer, but leaves the list alone: the caller has
// removed the condition, or keeps it, as the renewal in AddCondition does.
void TargetBase::RemoveBuffDebuff(const ConditionRef& condition) {
    _Conditions.Count(GetState(), *condition, -1);
    UsePassive(Use::BD_REMOVE, nullptr);
    UpdateState(false);
}

void TargetBase::AddPassiveCondition(const ActionRef& actionData, bool isSkip) {
    // What has no end cannot be resisted.
    if (actionData->addCondition->leftTurn >= 0 && CheckIsReg(actionData)) return;
    AddPassiveCondition(actionData->addCondition, isSkip, actionData);
}

void TargetBase::AddPassiveCondition(const ConditionRef& condition, bool isSkip,
                                     const ActionRef& actionData) {
    const bool isRenewed = EffectType::Of(condition->type).isRenewed;
    ConditionRef old;
    if (condition->leftTurn < 0 || isRenewed)
        old = _PassiveConditions.Find([&](const SPCondition& each) {
            return each.skillIdx == condition->skillIdx && each.roldIdx == condition->roldIdx;
        });
    if (!old && isRenewed) {
        old = _PassiveConditions.Find([&](const SPCondition& each) {
            return each.caster.SameAs(condition->caster) && each.type == condition->type &&
                   each.condition == condition->condition;
        });
        if (old)
            Log::Info("Update Passive Condition - ", EnumName(old->type), ", ", EnumName(old->condition));
    }
    // A value that is not higher than the old one is dropped, and unlike in AddCondition the old
    // one's turns stay as they are. From the same lasting role, 10 after 10 changes nothing, while
    // 12 replaces it. Without a match the new one is added beside the rest.
    if (!old || old->value < condition->value) {
        if (old) TakeOff(_PassiveConditions, GetState(), old);
        _PassiveConditions.Count(GetState(), *condition);
        _PassiveConditions.Add(condition);
        if (!isSkip) {
            ShowConditionHUD(condition->type, *condition);
            BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
        }
    }
    UsePassive(Use::BD_ADD, actionData);
    UpdateState(true);
}

void TargetBase::AddPassiveValueList(const std::vector<ConditionRef>& list) {
    for (const ConditionRef& condition : list) AddPassiveCondition(condition, false, nullptr);
}

void TargetBase::AddOnceCondition(const ActionRef& data, bool isSkip) {
    if (!isSkip) LogSystem::LogBattle(*data);
    const EffectType& type = EffectType::Of(data->type);
    if (type.Change() == 0 || !data->target) return;
    if (data->skillType == SkillTypes::PASSIVE || data->skillType == SkillTypes::G_PASSIVE)
        data->target->AddPassiveCondition(data, isSkip);
    else
        data->target->AddCondition(data);
}

void TargetBase::RemoveOnceCondition() {
    _Conditions.WalkBack([&](const ConditionRef& condition) {
        if (condition->leftTurn != ONCE) return;
        // Off the list first, so the passive skills set off by the next call no longer find it.
        _Conditions.Remove(condition);
        RemoveBuffDebuff(condition);
    });
    _PassiveConditions.WalkBack([&](const ConditionRef& condition) {
        if (condition->leftTurn != ONCE) return;
        TakeOff(_PassiveConditions, GetState(), condition);
    });
    UpdateState(true);
}

void TargetBase::RemoveBuffDebuff(Skill::Type type) {
    auto remove = [&](const ConditionRef& condition) {
        _Conditions.Remove(condition);
        RemoveBuffDebuff(condition);
        LogSystem::LogRemoveBuffDebuff(*this, *condition);
    };
    auto removePassive = [&](const ConditionRef& condition) {
        TakeOff(_PassiveConditions, GetState(), condition);
        LogSystem::LogRemoveBuffDebuff(*this, *condition);
    };
    _Conditions.WalkBack([&](const ConditionRef& each) {
        if (each->type == type) remove(each);
    });
    _PassiveConditions.WalkBack([&](const ConditionRef& each) {
        if (each->type == type && each->leftTurn >= 0) removePassive(each);
    });
    // When one of these states ends, conditions from roles that answer to any of them go as well,
    // even lasting passive ones, which the walk by type spares.
    if (type == Type::STUN || type == Type::HIDING || type == Type::SILENCE) {
        _PassiveConditions.WalkBack([&](const ConditionRef& each) {
            if (EndsWithStates(*each)) removePassive(each);
        });
        _Conditions.WalkBack([&](const ConditionRef& each) {
            if (EndsWithStates(*each)) remove(each);
        });
    }
    UpdateState(true);
}

void TargetBase::RemoveAllGlobalPassive() {
    _PassiveConditions.WalkBack([&](const ConditionRef& condition) {
        if (condition->skillType != SkillTypes::G_PASSIVE) return;
        TakeOff(_PassiveConditions, GetState(), condition);
    });
    UpdateState(false);
}

bool TargetBase::CheckCondition() {
    bool isHeld = false;
    std::vector<ConditionRef> over;
    _Conditions.Walk([&](const ConditionRef& condition) {
        // A count of 2 works in two ticks, 2 to 1 and 1 to 0, and the condition leaves at the
        // third; until then its value stays on the stats. Negative counts are passed over here.
        if (condition->leftTurn > 0) {
            --condition->leftTurn;
            isHeld |= CheckConditionValue(*condition);
        } else if (condition->leftTurn == 0) {
            over.push_back(condition);
        }
    });
    for (const ConditionRef& condition : over) {
        // An answer to an earlier removal may have taken this one away already; going on would
        // take its value off the stats twice.
        if (!_Conditions.Remove(condition)) continue;
        RemoveBuffDebuff(condition);
        LogSystem::LogRemoveBuffDebuff(*this, *condition);
    }
    // Passive ones leave without a log line and without setting off BD_REMOVE; guild values do not
    // tick.
    _PassiveConditions.WalkBack([&](const ConditionRef& condition) {
        if (condition->skillType == SkillTypes::G_PASSIVE) return;
        if (condition->leftTurn > 0) {
            --condition->leftTurn;
            isHeld |= CheckConditionValue(*condition);
        } else if (condition->leftTurn == 0) {
            TakeOff(_PassiveConditions, GetState(), condition);
        }
    });
    UpdateState(true);
    return isHeld;
}

bool TargetBase::CheckConditionValue(const SPCondition& condition) {
    switch (condition.type) {
        case Type::DOT:
            Damage(0, ToInt(condition.value), false);
            Dead();
            BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
            return false;
        case Type::HOT:
            Heal(ToInt(condition.value), true);
            BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
            return false;
        default:
            return EffectType::Of(condition.type).holdsNormal;
    }
}

bool TargetBase::TurnProcess() {
    const bool isHeld = CheckCondition();
    StateBase& state = GetState();
    // In a simulation a unit at 0 or less after its ticks goes on: the marks of death are cleared
    // and it is healed by its HPP stat.
    if (BattleField::isSimulate && state.NOW_HP <= 0) {
        _IsDead = state.isTempDead = false;
        Heal(ToInt(state.Get(Refer::HPP)), true);
    }
    return isHeld;
}

// True means refused, and the caller must not put the condition on. The order decides which reason
// is shown: immunity, then a miss, then stun resistance, then the resistance already marked in the
// result. A type without a text for refusal is let through before any of this.
bool TargetBase::CheckIsReg(const ActionRef& actionData) {
    SkillActionData& data = *actionData;
    const EffectType& type = EffectType::Of(data.type);
    if (type.refused.empty()) return false;
    auto refuse = [&](std::string_view word) {
        ShowHudText(Format(DisplayText(std::string(type.refused) + std::string(word)), RefusedName(data)),
                    BattleColor::EXTRA);
        return true;
    };
    if (IsImmune()) {
        data.isImmune = true;
        return refuse("면역");
    }
    if (data.isMiss) return refuse("회피");
    if (data.type == Type::STUN && IsStunReg()) return refuse("저항");
    if (!data.isReg) return false;
    // Only this last kind of refusal is kept on the list; a stun refused by IsStunReg is not.
    _DebuffRegList.push_back(actionData);
    return refuse("저항");
}

void TargetBase::ShowConditionHUD(Skill::Type type, const SPCondition& condition) {
    const EffectType& row = EffectType::Of(type);
    if (row.shown.empty()) return;
    ShowHudText(row.NamesStat() ? Format(DisplayText(row.shown), DisplayName(condition.condition))
                                : DisplayName(type),
                row.color);
}
