#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/ground/battle_color.h"
#include "battle/ground/turn.h"
#include "battle/skills/results.h"
#include "battle/skills/skill_manager.h"
#include "battle/units/condition_list.h"
#include "data/stats/state_base.h"
#include "data/tables/skill_rules.h"
#include "engine/maths.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

class UnitDisplay;
class UnitModel;
struct AnimationEvent;
struct FXStackData;
using FXStackRef = std::shared_ptr<FXStackData>;

// Whoever stands on a board and takes turns: pets and monsters, summoners, the young monster.
class TargetBase : public Component {
public:
    TargetBase();
    ~TargetBase() override;

    // ---- What skills ask ---------------------------------------------------------------------------
    virtual StateBase& GetState() const = 0;
    virtual int GetHpPercent() const;
    virtual bool IsSummoner() const = 0;
    virtual bool IsAuto() const = 0;
    bool IsDead() const { return _IsDead; }

    bool IsCondition(Skill::Type type) const {
        return _Conditions.Has(type) ||
               (EffectType::Of(type).countsAsPassive && _PassiveConditions.Has(type));
    }
    bool IsStun() const { return IsCondition(Skill::Type::STUN); }
    bool IsSleep() const { return IsCondition(Skill::Type::SLEEP); }
    bool IsHiding() const { return IsCondition(Skill::Type::HIDING); }
    bool IsDOT() const { return IsCondition(Skill::Type::DOT); }
    bool IsImmune() const { return IsCondition(Skill::Type::IMMUNE); }
    bool IsInvincible() const { return IsCondition(Skill::Type::INVINCIBLE); }
    bool IsStunReg() const { return IsCondition(Skill::Type::STUN_REG); }
    bool IsSilence() const { return IsCondition(Skill::Type::SILENCE); }
    bool IsShield() const {
        return IsCondition(Skill::Type::SHIELD) || IsCondition(Skill::Type::SHIELD_UPDATE);
    }
    // A condition costs it such a turn, as the column says: IsHeld(&EffectType::holdsActive).
    bool IsHeld(bool EffectType::* column) const { return HasAny(column); }
    bool IsBuff() const { return HasAny(&EffectType::isBuff); }
    bool IsDebuff() const { return HasAny(&EffectType::isDebuff); }
    // A passing buff or debuff on this stat.
    bool IsBuffOrDebuff(bool isBuff, Skill::Refer condition) const {
        return _Conditions.HasChange(isBuff ? 1 : -1, condition);
    }

    // ---- What skills do while they are worked out --------------------------------------------------
    // Books the damage, and tells whether the unit will die of it.
    virtual bool DamageIsDead(const ActionRef& actionData);
    virtual void Heal(int value, bool isBuff);  // with `isBuff` nothing strengthens it
    virtual void MpChange(int cost) = 0;
    void RemoveBuffDebuff(Skill::Type type);
    // Puts the result's condition on its target until the turn ends.
    void AddOnceCondition(const ActionRef& data, bool isSkip);
    virtual void ShowHudText(const std::string& text, BattleColor color);

    // ---- What arriving results do ------------------------------------------------------------------
    // With `isSkip` neither the log nor a text tells of it, and the damage meter, which reads what the log
    // adds up, does not count it.
    void ApplyAction(const ActionRef& data, bool isSkip);
    // All that came of a skill that needs no show.
    void ApplyActions(const SkillActionBase& actions, bool isSkip);
    // True when the unit has no life left.
    bool Damage(const ActionRef& actionData);
    bool Damage(float sidx, int damage, bool isCritical);
    void Heal(const ActionRef& actionData);
    bool HPChange(int value);
    virtual void AddMagicBall(int value) = 0;

    // ---- Conditions --------------------------------------------------------------------------------
    void AddCondition(const ActionRef& actionData);
    void AddPassiveCondition(const ActionRef& actionData, bool isSkip);
    void AddPassiveCondition(const ConditionRef& condition, bool isSkip, const ActionRef& actionData);
    void AddPassiveValueList(const std::vector<ConditionRef>& list);
    void RemoveOnceCondition();
    void RemoveAllGlobalPassive();
    // The tick at the start of a normal turn: true when the unit loses it.
    bool TurnProcess();
    bool CheckCondition();
    // Immune, evaded or resisted: with its text.
    bool CheckIsReg(const ActionRef& actionData);

    // ---- What the battle asks ----------------------------------------------------------------------
    virtual void TurnNormal() = 0;
    virtual void TurnActive() = 0;
    virtual void TurnSummon() = 0;
    virtual void TurnRecovery() = 0;
    virtual void TurnTimer();
    virtual void TurnEndprocess() = 0;
    virtual void Dead() = 0;
    virtual void DeadEnd() = 0;
    // What the unit does with its turn is still open.
    virtual bool IsChoosing() const { return false; }
    // Blows of its skill are still to come.
    bool IsStriking() const { return isStriking_; }
    // The last blow of the turn has landed: whoever is beaten is seen to fall, and ends with the turn.
    virtual void ShowBeaten() {}
    virtual bool UsePassive(Skill::Use useType, const ActionRef& actionData) = 0;
    void UseGlobalPassive();
    // The bonuses of the side's guild skills.
    void GuildSkillSetting();
    virtual void UpdateState(bool refreshBuff);
    virtual void UpdateTimeBar();

    UnitModel& Model() const { return *model_; }
    void Created() override;
    // Put away, the unit forgets what it was about to do.
    void Hidden() override;

    float lpHPR = 0;  // added to the regeneration of life

protected:
    void AddTurnStack(TurnType type, TurnTier tier, bool isFirst);
    void EndTurn();
    void MakeHUD();

    // ---- Using a skill: worked out, run to the target, strike, let go what came of it, back home ---
    // Uses _NowSkill; with `use` only its roles for that occasion. A skill without any result ends the turn.
    void CalcSkill(const Potential& potential, Skill::Use use = Skill::Use::NONE);
    // The state of the model that shows the present action.
    virtual std::string AttackState() const;
    // Lets go the results of the skill. A pet lets all go at once.
    virtual void Action(int sequence);
    virtual void AttackAniComplete();
    // A state of the model is over or was replaced.
    virtual void AnimationLeft(const std::string& state);
    void Production(const SkillActionBase& actionBase) { Production(actionBase, nullptr, false); }
    void PlaySkillEffect(int sequence);

    // The spot in front of a unit, this far from touching it.
    Vec3 MovePosition(const TargetBase& target, float tDist) const;
    // Runs there while turning to `lookAt`, then calls.
    void RunTo(const Vec3& point, float seconds, Ease ease, const Vec3& lookAt, Callback<void()> then);
    void RunHome(float seconds, Ease ease, Callback<void()> then) {
        RunTo(_BasePos, seconds, ease, _BasePos, std::move(then));
    }
    // Stands at its place as before.
    void SettleHome();
    static constexpr float _MoveDuration = 0.5f, _LootAtDuration = 0.1f;

    Ref<UnitModel> model_;
    std::unique_ptr<UnitDisplay> display_;
    Tween motion_;  // across the ground; there is one at a time

public:
    bool _IsInit = false, _IsDead = false, _IsTurnLoop = false;
    std::vector<SkillActionBase> _ActionList;
    const SkillRule* _NowSkill = nullptr;
    Ref<TargetBase> _SelectedTarget;
    TurnType _ActionType{};
    Vec3 _BasePos{0};
    Quat _BaseRotation{1, 0, 0, 0};
    float _AttackSPDWeight = 1;
    ConditionList _Conditions{&StateBase::SetStateBuff}, _PassiveConditions{&StateBase::SetPassiveBuff};
    std::vector<SkillRule> _GlobalPassiveRoles;  // each with one role
    Potential _GlobalPP{1000, 1000};
    ActionList _DebuffRegList;  // resisted since the turn began

private:
    void Move();
    // Where it strikes from: in front of the target, or between the sides when somebody protects that one.
    Vec3 StrikingPlace(const TargetBase& target) const;
    // Its blow goes on to the target that it cannot get near to, and is there when it counts.
    void ThrowBlow();
    TargetBase* FindMoveTarget() const;
    void PlayAttackAni();
    void MoveBackComplete();
    void AnimationHappened(const AnimationEvent& event);
    void Production(const SkillActionBase& actionBase, const FXStackRef& flying, bool isChild);

    void AddBuffDebuff(const ConditionRef& condition, const ActionRef& actionData);
    void RemoveBuffDebuff(const ConditionRef& condition);
    bool CheckConditionValue(const SPCondition& condition);
    void ShowConditionHUD(Skill::Type type, const SPCondition& condition);
    void UseShields(ConditionList& list, float& damage);
    bool HasAny(bool EffectType::* column) const {
        return _Conditions.HasAny(column, false) || _PassiveConditions.HasAny(column, true);
    }

    // While a skill is worked out, units already answer it. That is only to be seen when the blow lands, so
    // what they would show is kept here.
    using Answers = std::vector<std::function<void()>>;
    static inline Answers* untilItLands = nullptr;
    class KeepAnswers {
    public:
        explicit KeepAnswers(Answers& answers) { untilItLands = &answers; }
        ~KeepAnswers() { untilItLands = nullptr; }
        KeepAnswers(const KeepAnswers&) = delete;
        KeepAnswers& operator=(const KeepAnswers&) = delete;
    };
    void WorkOut(const Potential& potential, Skill::Use use);

    bool isMove_ = false;        // out at a target
    Ref<TargetBase> farTarget_;  // it is out of reach
    bool isDying_ = false, isStriking_ = false;
};
