/*
 * Puts the worked-out results of skills into effect on their targets. ApplyActions walks a result
 * tree and ApplyAction switches on the kind of effect; hits and healing of HP both end in
 * HPChange, the one place here that writes NOW_HP. DamageIsDead reckons in advance whether a hit
 * will kill, using tempDamage and isTempDead in the shared state, and leaves HP alone. It also
 * lowers the value stored in the action, so a Damage call that follows with the same action works
 * with the lowered value.
 */
#include "battle/ground/battle_field.h"
#include "battle/look/unit_model.h"
#include "battle/skills/effect_types.h"
#include "battle/skills/log/log_system.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "engine/number.h"
#include "engine/text/format.h"

using Skill::Refer, Skill::SkillTypes, Skill::Type, Skill::Use;

void TargetBase::ApplyActions(const SkillActionBase& actions, bool isSkip) {
    // Applying a result can set off UsePassive, which for a pet comes back here with results of
    // its own, so this object is held until the whole walk is over.
    const SkillManager::Nesting nesting;
    actions.ForEach([&](const ActionRef& result) { ApplyAction(result, isSkip); });
}

void TargetBase::ApplyAction(const ActionRef& data, bool isSkip) {
    TargetBase* target = data->target.get();
    // One-time results and those whose target is gone are dropped before the log sees them.
    if (data->isOneTime || !target) return;
    if (!isSkip) LogSystem::LogBattle(*data);

    StateBase& state = target->GetState();
    auto removeAll = [&](EffectType::Removal::By by, std::string_view text) {
        for (Skill::Type type : RemovedBy(by)) target->RemoveBuffDebuff(type);
        ShowHudText(DisplayText(text), BattleColor::EXTRA);
    };
    auto restoreTurn = [&](TurnType turn, std::string_view text) {
        if (BattleField::current) BattleField::current->PushTurn(turn, target, TurnTier::T3, true);
        ShowHudText(DisplayText(text), BattleColor::EXTRA);
    };
    switch (EffectType::Of(data->type).apply) {
        case EffectType::Apply::Nothing:
            break;
        case EffectType::Apply::Damage: {
            // True means that this hit brought HP to zero. The battlefield hears of the strike
            // before the caster's passives run, and KILL comes before DAMAGED.
            const bool isKilled = target->Damage(data);
            if (BattleField::current) BattleField::current->Struck(*data, isKilled);
            if (isKilled && data->caster) data->caster->UsePassive(Use::KILL, data);
            if (!data->isMiss && data->value > 0 && data->caster)
                data->caster->UsePassive(Use::DAMAGED, data);
            break;
        }
        case EffectType::Apply::Heal:
            target->Heal(data);
            break;
        case EffectType::Apply::TurnRecovery:
            restoreTurn(TurnType::Normal, "공격턴 회복");
            break;
        case EffectType::Apply::SkillTurnRecovery:
            restoreTurn(TurnType::Active, "스킬턴 회복");
            break;
        case EffectType::Apply::RemoveHarmful:
            removeAll(EffectType::Removal::Cure, "상태이상 회복");
            break;
        case EffectType::Apply::RemoveGood:
            removeAll(EffectType::Removal::Dispel, "이로운 효과 제거");
            break;
        case EffectType::Apply::DamageDec:
            // Fills the pool that DamageIsDead takes off later hits.
            state.damageDecValue += ToInt(data->value);
            break;
        case EffectType::Apply::ShieldMinus:
            state.shield -= ToInt(data->value);
            break;
        case EffectType::Apply::Condition:
            if (data->skillType == SkillTypes::PASSIVE || data->skillType == SkillTypes::G_PASSIVE)
                target->AddPassiveCondition(data, isSkip);
            else
                target->AddCondition(data);
            break;
    }
}

// Returns true only if the hit leaves the target with no HP. The flinch comes before the checks,
// so an invincible target or a missed blow shows it too, while reflected damage does not.
bool TargetBase::Damage(const ActionRef& actionData) {
    if (_IsDead) return false;
    if (!actionData->isReflection) Model().Flinch();
    if (IsInvincible()) {
        ShowHudText(DisplayText("무적"), BattleColor::EXTRA);
        return false;
    }
    if (actionData->isMiss) {
        ShowHudText("MISS", BattleColor::MISS);
        return false;
    }
    return Damage(actionData->sidx, ToInt(actionData->value), actionData->isCritical);
}

// ATTACKED runs first, even for a miss, because its effects may change the state read below. A
// unit already counted as dead answers true to further hits, and this keeps DIE from running
// twice.
bool TargetBase::DamageIsDead(const ActionRef& actionData) {
    if (!actionData->isReflection) UsePassive(Use::ATTACKED, actionData);
    if (IsInvincible()) return false;
    StateBase& state = GetState();
    if (state.isTempDead || isDying_) return true;
    if (actionData->isMiss) return false;

    // The pool is used up by the whole hit, which keeps what is left of it.
    if (state.damageDecValue >= 1) {
        // A pool of 30 against a hit of 50 leaves a hit of 20 and an empty pool; against a hit of
        // 20 it leaves a hit of 0 and a pool of 10.
        const float hit = actionData->value;
        actionData->value = std::max(hit - static_cast<float>(state.damageDecValue), 0.0f);
        state.damageDecValue = std::max(state.damageDecValue - ToInt(hit), 0);
    }
    float shields = 0;
    for (const ConditionList* list : {&_Conditions, &_PassiveConditions})
        for (const ConditionRef& each : list->items)
            if (each->condition == Refer::SHIELD) shields += each->value;
    // Hits add up here until the turn ends. With 100 HP and a shield of 50, a hit of 80 leaves 70
    // and the unit lives; another of 70 leaves 0, which counts as death. The sum is made in double
    // because two ints could overflow.
    state.tempDamage = ToInt(static_cast<double>(state.tempDamage) + ToInt(actionData->value));
    if (shields + static_cast<float>(state.NOW_HP) - static_cast<float>(state.tempDamage) > 0) return false;
    // Who answers its last deed does not make it die again.
    isDying_ = true;
    // Whatever this passive does, nothing is reckoned anew afterwards and the unit stays marked as
    // dead.
    UsePassive(Use::DIE, actionData);
    isDying_ = false;
    return state.isTempDead = true;
}

// Lowers damage in place, shield by shield in list order. Damage of 70 against shields of 50 and
// 30 takes 50 from the first and 20 from the second, and ends at 0.
void TargetBase::UseShields(ConditionList& list, float& damage) {
    for (const ConditionRef& shield : list.items) {
        if (damage <= 0) return;
        if (shield->condition != Refer::SHIELD) continue;
        const float taken = std::min(shield->value, damage);
        list.LowerShield(GetState(), *shield, taken);
        if (shield->value <= 0) shield->leftTurn = 0;  // it goes with the next tick
        damage -= taken;
    }
}

// Ordinary shields are used before passive ones. The number shown is the full damage, not what
// gets past the shields.
bool TargetBase::Damage(float sidx, int damage, bool isCritical) {
    if (_IsDead || damage <= 0) return false;
    float left = static_cast<float>(damage);
    UseShields(_Conditions, left);
    UseShields(_PassiveConditions, left);
    ShowHudText(isCritical ? Format(DisplayText("치명타\n{0}"), damage) : std::to_string(damage),
                isCritical ? BattleColor::CRITICAL : BattleColor::DAMAGE);
    for (ConditionList* list : {&_Conditions, &_PassiveConditions})
        std::erase_if(list->items, [sidx](const ConditionRef& each) {
            // A condition with the same sidx as the blow stays, otherwise a skill would at once
            // end the condition it has just brought.
            return EffectType::Of(each->type).endsByBlow && each->sidx != sidx;
        });
    // A unit already at zero is not reported as killed a second time.
    if (GetState().NOW_HP < 1) return false;
    return HPChange(-ToInt(left));
}

// Keeps HP between 0 and the maximum: 90 of 100 plus 30 gives 100. The inner max guards
// std::clamp, whose upper bound must not lie below the lower one.
bool TargetBase::HPChange(int value) {
    StateBase& state = GetState();
    const int most = ToInt(state.Get(Refer::HPP));
    state.NOW_HP =
        ToInt(std::clamp(static_cast<double>(state.NOW_HP) + value, 0.0, std::max<double>(most, 0)));
    UpdateState(false);
    return state.NOW_HP <= 0;
}

// MINUS turns the value into a loss, which CheckIsReg can stop. The gauges and magic balls get
// their text here; HPP_NOW gets its text from the other Heal.
void TargetBase::Heal(const ActionRef& actionData) {
    const bool isLoss = actionData->type == Type::MINUS;
    if (isLoss && CheckIsReg(actionData)) return;
    const int value = isLoss ? -ToInt(actionData->value) : ToInt(actionData->value);
    const Refer refer = actionData->refer;
    StateBase& state = GetState();
    if (refer == Refer::ATG || refer == Refer::SKG || refer == Refer::MBL)
        ShowHudText(Format(DisplayText(value < 0 ? "{0} 감소" : "{0} 증가"), DisplayName(refer)),
                    value < 0 ? BattleColor::DOT : BattleColor::HEAL);
    if (refer == Refer::ATG || refer == Refer::SKG) {
        Gauge& gauge = refer == Refer::ATG ? state.normalRtime : state.activeRtime;
        gauge = ToInt(static_cast<double>(gauge) + value);
        UpdateTimeBar();
    } else if (refer == Refer::HPP_NOW) {
        Heal(value, true);
    } else if (refer == Refer::MBL) {
        AddMagicBall(value);
        UpdateState(true);
    }
}

void TargetBase::Heal(int value, bool isBuff) {
    if (_IsDead) return;
    if (IsCondition(Type::UNRECOVERY)) {
        ShowHudText(DisplayText("회복불가"), BattleColor::EXTRA);
        BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
        return;
    }
    if (!isBuff) {
        int more = 0;
        for (const ConditionRef& each : _Conditions.items)
            if (each->type == Type::RECOVERY_UP) more += ToInt(each->value);
        // The RECOVERY_UP percentages are added together first: 20 and 30 make 50, so 200 becomes
        // 300. Callers passing isBuff go without this bonus.
        value += ToInt(static_cast<float>(more) / 100 * static_cast<float>(value));
    }
    if (value == 0) return;
    HPChange(value);
    // Shows the amount asked for, even if HPChange cut it at the maximum.
    ShowHudText(std::to_string(value), value < 0 ? BattleColor::DOT : BattleColor::HEAL);
    BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
}
