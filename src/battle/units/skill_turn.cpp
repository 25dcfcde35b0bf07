/*
 * Carries out a unit's skill from reckoning to the end of its turn. _NowSkill and _ActionType must
 * be set before CalcSkill, which works out the results in advance and stores them in _ActionList.
 * Move then runs to the target or attacks on the spot, and events in the attack animation call
 * Action, which hands the stored results to the effects. When the animation is left,
 * AttackAniComplete ends the turn, or first sends the unit home if isMove_ is set.
 */
#include <cmath>
#include <utility>

#include "battle/effects/effect_base.h"
#include "battle/effects/effect_manager.h"
#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/look/unit_model.h"
#include "battle/skills/log/log_system.h"
#include "battle/units/target_base.h"
#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/tween/animation.h"

using Skill::Projectile, Skill::TimeDelay;

namespace {

// False without a battlefield. The callers of IsProtected and TooHigh ask this first, as both use
// BattleField::current unchecked.
bool AreFoes(const TargetBase& one, const TargetBase& other) {
    return BattleField::current && one.GetState().controlType != other.GetState().controlType;
}

// How much nearer somebody of that height has to stand, so as not to reach out of the picture at the far
// side.
float TooHigh(const Vec3& place, float height) {
    constexpr float SHELF = 0.5f, HIGHEST = BattlePlaces::PET.figure.y + SHELF;
    const float behind = BattleField::current->places._CenterPos.z + BattlePlaces::COLUMN - place.z;
    // Excess height is turned into the depth it needs, less the depth the place already has. An
    // excess of 1 with UP.z at 0.5 needs 2; standing 0.5 before the far line leaves 1.5.
    return std::max((height - HIGHEST) / BattlePlaces::Room::UP.z - behind, 0.0f);
}

// Somebody of its own stands before it.
bool IsProtected(const TargetBase& unit) {
    const Board& board = BattleField::current->GetTargetBase(unit.GetState().controlType, true);
    // Walks down the column towards y 0: a unit at y 2 looks at 1 and then 0, one at y 0 looks at
    // nothing and is unprotected.
    for (CellPos cell = board.GetPetPos(&unit); --cell.y >= 0;)
        if (board.At(cell)) return true;
    return false;
}

}  // namespace

// Fills _ActionList afresh. With a use it holds the passive results for that moment, without one
// an entry for each role of the skill, in role order.
void TargetBase::WorkOut(const Potential& potential, Skill::Use use) {
    const SkillRule& skill = *_NowSkill;
    _ActionList.clear();
    if (use != Skill::Use::NONE)
        _ActionList = SkillManager::UsePassiveSkill(skill, *this, use, nullptr, potential, true);
    else
        for (const RoleLink& role : skill.skillRole)
            _ActionList.push_back(
                SkillManager::UseSkill(skill, *this, role, _SelectedTarget.get(), potential));
}

void TargetBase::CalcSkill(const Potential& potential, Skill::Use use) {
    const SkillRule& skill = *_NowSkill;
    Answers answers;
    {
        // Its scope covers WorkOut alone, so that what is gathered in answers can be shown later,
        // at the right moment.
        KeepAnswers keep(answers);
        WorkOut(potential, use);
    }
    const bool isMiss = std::ranges::none_of(_ActionList, &SkillActionBase::HasResult);
    LogSystem::LogSkill(*this, skill, isMiss);
    if (isMiss) {
        // No blow will land, so the answers are shown now.
        for (const auto& show : answers) show();
        _NowSkill = nullptr;
        EndTurn();
        return;
    }
    // Cannot come up empty, as isMiss was false. The answers go to the first result found in this
    // entry and are moved, hence the break.
    const auto blow = std::ranges::find_if(_ActionList, &SkillActionBase::HasResult);
    for (const SkillAction& action : blow->action)
        if (!action.actionDatas.empty()) {
            action.actionDatas[0]->whenItLands = std::move(answers);
            break;
        }
    ShowHudText(skill.GetName(), BattleColor::SKILL);
    isStriking_ = true;
    Move();
}

void TargetBase::Move() {
    TargetBase* target = FindMoveTarget();
    if (_NowSkill->moveType != Skill::SkillMoveTypes::SHORT || !target) {
        PlayAttackAni();
        return;
    }
    if (display_) display_->SetStatusVisible(false);
    isMove_ = true;
    // A foe with somebody before it is not approached closely. Setting farTarget_ makes
    // StrikingPlace stop in the middle and ThrowBlow send an effect across.
    farTarget_ = AreFoes(*this, *target) && IsProtected(*target) ? target : nullptr;
    RunTo(StrikingPlace(*target), _MoveDuration, Ease::InOutCubic, target->Owner().WorldPosition(),
          {this, &TargetBase::PlayAttackAni});
}

// Among the top entries the last one with a result decides. If that gives nothing or the unit
// itself, the children are searched for a result aimed elsewhere. The answer may still be null or
// the unit itself.
TargetBase* TargetBase::FindMoveTarget() const {
    TargetBase* found = nullptr;
    for (const SkillActionBase& each : _ActionList)
        if (!each.action.empty() && !each.action[0].actionDatas.empty())
            found = each.action[0].actionDatas[0]->target.get();
    if (found && found != this) return found;
    for (const SkillActionBase& each : _ActionList)
        for (const SkillActionBase& child : each.childs)
            for (const SkillAction& action : child.action)
                for (const ActionRef& result : action.actionDatas) {
                    found = result->target.get();
                    if (found != this) return found;
                }
    return found;
}

Vec3 TargetBase::StrikingPlace(const TargetBase& target) const {
    if (!AreFoes(*this, target)) return MovePosition(target, 0);
    // In the target's column, so that it stands in nobody's way.
    Vec3 there = target.Owner().WorldPosition();
    there.z -= TooHigh(there, Model().Height());
    if (farTarget_) return {BattleField::current->places._CenterPos.x, there.y, there.z};
    const float reach = Model().GetFrontDist() + target.Model().GetFrontDist();
    // The sign keeps the unit on the side it comes from: from x -4 to a target at 3 with a reach
    // of 1.5, it stops at 1.5.
    return there + Vec3(std::copysign(reach, Owner().WorldPosition().x - there.x), 0, 0);
}

// Times the flight to arrive with the first animation event: for an event at 0.5 it starts after
// 0.36 and flies for 0.14. An event earlier than that lets it start at once. Taking farTarget_ out
// means one throw for each approach.
void TargetBase::ThrowBlow() {
    constexpr float FLIGHT = 0.14f;
    const TargetBase* target = std::exchange(farTarget_, nullptr).get();
    if (!target || !display_) return;
    const Animator* animator = Model().GetAnimator();
    const AnimationSet* moves = animator ? animator->Animations() : nullptr;
    const AnimationState* blow = moves ? moves->Find(AttackState()) : nullptr;
    if (!blow || blow->events.empty()) return;
    if (EffectBase* effect = EffectManager::PlayEffect(Model().GetCenter().WorldPosition(), "fx_Blow"))
        effect->FlyTo(target->Model().GetCenter().WorldPosition(),
                      std::max(blow->events[0].time - FLIGHT, 0.0f), FLIGHT);
}

Vec3 TargetBase::MovePosition(const TargetBase& target, float tDist) const {
    const Vec3 there = target.Owner().WorldPosition();
    const Vec3 way = Owner().WorldPosition() - there;
    const float length = glm::length(way);
    // Happens when a unit's target is itself; dividing by this length would give an invalid
    // position.
    if (length == 0) return there;
    return there + way / length * (Model().GetFrontDist() + target.Model().GetFrontDist() + tDist);
}

void TargetBase::RunTo(const Vec3& point, float seconds, Ease ease, const Vec3& lookAt,
                       Callback<void()> then) {
    Model().Play("run");
    Model().EndWayIn(seconds);
    // The old tween is stopped before it is replaced, so that two of them do not pull at the unit.
    motion_.Stop();
    motion_ = Tween(*this);
    motion_.MoveTo(point, seconds).Ease(ease).Meanwhile().LookAt(lookAt, _LootAtDuration).Then(then);
}

void TargetBase::SettleHome() {
    motion_.Stop();
    motion_ = Tween(*this);
    motion_.RotateTo(_BaseRotation, _LootAtDuration);
    Model().Play("idle");
}

// Turns other than Normal, the summon turn included, use the skill animation.
std::string TargetBase::AttackState() const {
    return _ActionType == TurnType::Normal ? "attack" : "skill01";
}

void TargetBase::PlayAttackAni() {
    ThrowBlow();
    if (Model().Play(AttackState())) return;
    // Nothing will show the attack or report its moments.
    for (size_t i = 0, count = _ActionList.size(); i < (IsSummoner() ? count : 1); ++i)
        Action(static_cast<int>(i));
    AttackAniComplete();
}

void TargetBase::AnimationHappened(const AnimationEvent& event) {
    if (event.name == "Action") {
        Action(event.number);
        const Animator& animator = *Model().GetAnimator();
        // Compares addresses, so event must be the element in the animation's own list and not a
        // copy. The unit counts as striking until the last event has happened.
        isStriking_ = &event != &animator.Animations()->Find(animator.Current())->events.back();
    }
    if (event.name == "ShowSPEffect") Model().ShowSPEffect(true);
    if (event.name == "HideSPEffect") Model().ShowSPEffect(false);
}

// Leaving the attack state moves the turn on, and leaving "die" removes a dead unit for good.
void TargetBase::AnimationLeft(const std::string& state) {
    if (IsAttackState(state)) AttackAniComplete();
    if (state == "die" && _IsDead) DeadEnd();
}

void TargetBase::Action(int sequence) {
    if (_ActionType == TurnType::None) return;
    PlaySkillEffect(sequence);
    for (const SkillActionBase& each : _ActionList) Production(each);
}

void TargetBase::PlaySkillEffect(int sequence) {
    if (sequence != 0 || !_NowSkill || !BattleField::current) return;
    const std::string& effect = _NowSkill->effectName;
    const BattlePlaces& places = BattleField::current->places;
    // PLAYER and ENEMY are meant from the unit's own side: for an enemy unit, PLAYER is the enemy
    // group's place.
    const bool isPlayer = GetState().controlType == Data::ControlType::Player;
    switch (_NowSkill->effectPos) {
        case Skill::SkillEffectPos::NONE:
            break;
        case Skill::SkillEffectPos::CENTER:
            EffectManager::PlayEffect(places._CenterPos, effect);
            break;
        case Skill::SkillEffectPos::PLAYER:
            EffectManager::PlayEffect(isPlayer ? places._PlayerGroupPos : places._EnemyGroupPos, effect);
            break;
        case Skill::SkillEffectPos::ENEMY:
            EffectManager::PlayEffect(isPlayer ? places._EnemyGroupPos : places._PlayerGroupPos, effect);
            break;
    }
}

// Plays the results of one entry, then those of its children. If a projectile starts here, the
// children's results are hung on it instead of being played, and their own children inherit the
// same projectile. With several projectiles the last one carries them.
void TargetBase::Production(const SkillActionBase& actionBase, const FXStackRef& flying, bool isChild) {
    // What follows from something that still flies waits for its arrival.
    FXStackRef next = flying;
    bool isFirst = isChild;
    for (const SkillAction& action : actionBase.action) {
        for (const ActionRef& result : action.actionDatas) {
            // Pushes the texts of a child back once, at its first result, so that they follow
            // those of its parent.
            if (isFirst && (result->timeDelay == TimeDelay::NONE || result->timeDelay == TimeDelay::O))
                BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
            isFirst = false;
            if (flying)
                flying->chield.push_back(result);
            else if (result->projectile == Projectile::O)
                next = EffectManager::PlayEffect(result, true);
            else
                EffectManager::PlayEffect(result, false);
        }
        isFirst = false;
    }
    for (const SkillActionBase& child : actionBase.childs) Production(child, next, true);
}

void TargetBase::AttackAniComplete() {
    isStriking_ = false;
    // A unit that DeadEnd has already taken out must not end a turn or run home.
    if (!_IsInit) return;
    _NowSkill = nullptr;
    if (!isMove_) {
        EndTurn();
        return;
    }
    if (BattleScreen::current) BattleScreen::current->UnFollowObject();
    RunHome(_MoveDuration, Ease::InOutCubic, {this, &TargetBase::MoveBackComplete});
}

// Undoes what Move set up. The turn ends only here for a unit that ran, so it is back in its place
// before EndTurn.
void TargetBase::MoveBackComplete() {
    isMove_ = false;
    if (display_) display_->SetStatusVisible(true);
    SettleHome();
    EndTurn();
}
