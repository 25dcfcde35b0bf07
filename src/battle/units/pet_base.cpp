/*
 * Takes a pet or monster through a battle. TempSummon places it as a ghost, Summon looks up its
 * three skills and raises it, and SummonComplete opens it to turns by setting _IsInit and queuing
 * the first one. A turn method runs the passives of its moment and then either hands a skill to
 * CalcSkill through Use or ends the turn itself. Death has two steps: Dead stops further turns,
 * and DeadEnd later takes the unit off the board.
 */
#include "battle/units/pet_base.h"

#include <algorithm>
#include <utility>

#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "engine/number.h"
#include "engine/random.h"
#include "engine/scene/object.h"

using Data::GlobalData, Skill::Use;

COMPONENT(PetBase)

void PetBase::TempSummon(std::shared_ptr<PetData> data, BoardCell& cell) {
    Model().SetTouchable(false);
    Model().SetGhost(true);
    footboard_ = &cell;
    cell.isOnboardPet = true;
    petData_ = std::move(data);
    petData_->summonState = SummonState::TempSummon;
}

// Needs a TempSummon before it, as footboard_ is used unchecked. Afterwards there is no pet data,
// so GetState must not be called.
void PetBase::RemoveSummon() {
    footboard_->isOnboardPet = false;
    footboard_ = nullptr;
    petData_ = nullptr;
}

void PetBase::Summon() {
    constexpr float DEPTH = 1.5f, RISE = 0.2f;
    Model().SetTouchable(true);
    petData_->InitBattle(BattleField::current->Basic().nRturnValue);
    petData_->summonState = SummonState::Summon;
    // SkillOf indexes this array by SKILL_TYPE, so the order of the three must stay in step with
    // that enum.
    skills_ = {FindSkill(*petData_->skill_normal, false), FindSkill(*petData_->skill_active, false),
               FindSkill(*petData_->skill_passive, false)};
    // Read before the unit is sunk below ground, since this is where the tween brings it and where
    // it returns after an attack.
    _BasePos = Owner().WorldPosition();
    _BaseRotation = Owner().WorldRotation();
    EffectManager::PlayEffect(_BasePos, "fx_Summon");
    Model().SetGhost(false);
    Model().StandOn(petData_->controlType == Data::ControlType::Player ? "own" : "enemy",
                    BattlePlaces::RoomOf(*petData_).foot);
    MakeHUD();

    const float after = UnitModel::ClearFallen();  // else it would rise through them
    if (BattleScreen::current) BattleScreen::current->SilenceFallen(after);
    Model().ComeOut(_BasePos.y, after);
    // Without a wait the unit starts 1.5 below zero and the tween lifts it. With one it already
    // stands at _BasePos, and the tween just leads to SummonComplete.
    if (after <= 0) Owner().SetWorldPosition({_BasePos.x, -DEPTH, _BasePos.z});
    motion_ = Tween(*this);
    motion_.MoveTo(_BasePos, RISE).Ease(Ease::OutQuint).Then({this, &PetBase::SummonComplete});
}

void PetBase::SummonComplete() {
    // Must be set before the summon turn comes up, because the turn methods end at once without
    // _IsInit.
    _IsInit = _IsTurnLoop = true;
    AddTurnStack(TurnType::Summon, TurnTier::T2, true);
}

void PetBase::Use(TurnType turn, const FoundSkill& found, Skill::Use use) {
    if (!found) {
        EndTurn();
        return;
    }
    _NowSkill = found.skill;
    _ActionType = turn;
    CalcSkill(found.potential, use);
}

// NORMAL_TURN runs even if the unit is held, and may kill it, so _IsDead is asked afterwards.
// TurnProcess stands first in the condition so that short-circuiting cannot skip it.
void PetBase::TurnNormal() {
    if (!_IsInit) return EndTurn();
    UsePassive(Use::NORMAL_TURN, nullptr);
    // What a blow ends holds it also when its turns are not counted.
    if (TurnProcess() || IsHeld(&EffectType::endsByBlow) || _IsDead) return EndTurn();
    const FoundSkill& skill = SkillOf(Data::SKILL_TYPE::BASIC);
    if (skill) UsePassive(Use::NORMAL_ATT, nullptr);
    Use(TurnType::Normal, skill);
}

void PetBase::TurnActive() {
    if (!_IsInit) return EndTurn();
    UsePassive(Use::ACTIVE_TURN, nullptr);
    if (IsHeld(&EffectType::holdsActive) || _IsDead) return EndTurn();
    if (!RollActiveSkill()) {
        // A failed roll costs the turn but leaves a ball, which raises the chance next time.
        ++petData_->magicBallStack;
        EndTurn();
        ShowHudText(DisplayText("+마력구슬"), BattleColor::White);
        UpdateState(false);
        return;
    }
    UsePassive(Use::ACTIVE_ATT, nullptr);
    // With a maximum of 5, a stack of 7 keeps 2. A lucky roll with 3 balls uses up all three, as
    // the stack stops at 0.
    petData_->magicBallStack = std::max(petData_->magicBallStack - GlobalData::Instance()->MAX_MAGIC_BALL, 0);
    UpdateState(false);
    Use(TurnType::Active, SkillOf(Data::SKILL_TYPE::ACTIVE));
}

// Full magic balls make it sure, each one makes it likelier.
bool PetBase::RollActiveSkill() {
    const GlobalData& rules = *GlobalData::Instance();
    const int balls = petData_->magicBallStack;
    if (balls >= rules.MAX_MAGIC_BALL) return true;
    const int chance = petData_->GetSkillChance() + rules.MAGIC_BALL_UPTO_RATE * balls;
    // A skill chance of 30, a rate of 10 and 2 balls make 50, so rolls up to 50 succeed.
    return Random::Range(1, 100) <= chance;
}

void PetBase::TurnSummon() {
    if (!_IsInit) return EndTurn();
    GuildSkillSetting();
    const FoundSkill& passive = SkillOf(Data::SKILL_TYPE::PASSIVE);
    if (passive) FindGlobalPassives(passive);
    BattleField::current->RefreshGlobalPassive();  // what this one brings, too
    if (passive && SkillManager::FindPassiveSkill(*passive.skill, Use::CREATED))
        Use(TurnType::Summon, passive, Use::CREATED);
    else
        EndTurn();
}

// Gives each global role its own copy of the rule, holding that role alone and marked G_PASSIVE.
// The copies are appended without clearing the list, so a second call would double them. They
// share one potential.
void PetBase::FindGlobalPassives(const FoundSkill& passive) {
    if (passive.skill->type != Skill::SkillTypes::PASSIVE) return;
    for (const RoleLink& link : passive.skill->skillRole) {
        if (!link.role || !link.role->IsGlobalPassive()) continue;
        SkillRule& global = _GlobalPassiveRoles.emplace_back(*passive.skill);
        global.type = Skill::SkillTypes::G_PASSIVE;
        global.skillRole = {link};
    }
    _GlobalPP = passive.potential;
}

// Recovers a percentage of maximum HP: 5 percent of 1000 gives 50. Passing false lets RECOVERY_UP
// raise it.
void PetBase::TurnRecovery() {
    UsePassive(Use::RECOVERY_TURN, nullptr);
    const float percent = petData_->Get(Skill::Refer::HPR) + lpHPR;
    if (percent > 0)
        Heal(ToInt(percent / 100 * static_cast<float>(ToInt(petData_->Get(Skill::Refer::HPP)))), false);
}

// Applies the results at once, without an attack animation, and tells whether there were any.
bool PetBase::UsePassive(Skill::Use useType, const ActionRef& actionData) {
    const FoundSkill& passive = SkillOf(Data::SKILL_TYPE::PASSIVE);
    if (!passive) return false;
    bool isUsed = false;
    for (const SkillActionBase& actions : SkillManager::UsePassiveSkill(
             *passive.skill, *this, useType, actionData, passive.potential, false)) {
        ApplyActions(actions, false);
        isUsed |= actions.HasResult();
    }
    return isUsed;
}

// The _IsDead check makes repeated calls harmless, so a monster's death is reported once. The body
// stays until DeadEnd.
void PetBase::Dead() {
    if (petData_->NOW_HP > 0 || _IsDead) return;
    BattleField::current->DeleteQueue(*this);
    _IsDead = true;
    _IsTurnLoop = false;
    _NowSkill = nullptr;
    if (petData_->isMonster) BattleField::current->MonsterKilled(*petData_);
}

void PetBase::ShowBeaten() {
    if (!_IsInit || petData_->NOW_HP > 0) return;
    display_ = nullptr;
    Model().TipOver();
}

void PetBase::TurnEndprocess() {
    // The next turn's forecast in DamageIsDead has to start again from the real HP.
    petData_->tempDamage = 0;
    RemoveOnceCondition();
    if (!_IsDead) {
        UsePassive(Use::TURN_END, nullptr);
        // The list is emptied before its passives run, so a debuff resisted meanwhile is kept for
        // the next round and does not disturb this loop.
        for (const ActionRef& resisted : std::exchange(_DebuffRegList, {}))
            UsePassive(Use::DEBUFF_REG, resisted);
        petData_->isTempDead = false;
    }
    if (_IsDead) DeadEnd();
}

void PetBase::DeadEnd() {
    if (footboard_) footboard_->isOnboardPet = false;
    BattleField::current->PetDestroy(*this);
    // Follows PetDestroy so that the global passives are worked out again after the unit's
    // removal.
    BattleField::current->RefreshGlobalPassive();
    // The unit is gone at once; its body has a moment to fall.
    _IsInit = false;
    display_ = nullptr;
    Owner().Remove(*this);
    Model().Fall();
}

void PetBase::UpdateState(bool refreshBuff) {
    TargetBase::UpdateState(refreshBuff);
    Model().SetGhost(IsHiding());
}

void PetBase::OnTouchClick() {
    if (BattleField::current) BattleField::current->TouchUnit(*this);
}
