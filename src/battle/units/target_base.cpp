/*
 * Holds what the units of a battle share: turn gauges, passive conditions, queued turns and the
 * display. TurnTimer advances three gauges and turns full ones into queued turns or a recovery.
 * Created must have run before model_ is used, and MakeHUD before texts or states can show, as the
 * display calls do nothing without display_. While untilItLands is set, texts and state updates
 * wait in its list.
 */
#include "battle/units/target_base.h"

#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/ground/loadout.h"
#include "battle/look/unit_model.h"
#include "battle/skills/guild_skill.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/tween/animation.h"

TargetBase::TargetBase() = default;
TargetBase::~TargetBase() = default;

void TargetBase::Created() {
    model_ = &UnitModel::Of(Owner());
    if (Animator* animator = model_->GetAnimator()) {
        animator->happened.Add({this, &TargetBase::AnimationHappened});
        animator->left.Add({this, &TargetBase::AnimationLeft});
    }
}

void TargetBase::Hidden() {
    CancelAllCalls();
    motion_.Stop();
}

// A maximum of 0 gives 0 instead of a division by it; 50 of 200 gives 25.
int TargetBase::GetHpPercent() const {
    const int most = ToInt(GetState().Get(Skill::Refer::HPP));
    return most == 0 ? 0 : ToInt(static_cast<float>(GetState().NOW_HP) / static_cast<float>(most) * 100);
}

void TargetBase::MakeHUD() {
    if (BattleScreen::current) display_ = BattleScreen::current->MakeDisplay(*this);
    UpdateState(true);
    UpdateTimeBar();
}

void TargetBase::EndTurn() {
    if (BattleField::current) BattleField::current->EndTurn(this);
}

// Finds the loadout by controlType, which must be set by then. Skills of level 0 or less are
// skipped. An area skill counts only if it is the selected one, and not for summoners; places are
// passed counting from 1, so a Number() of 0 becomes 1.
void TargetBase::GuildSkillSetting() {
    BattleField* field = BattleField::current;
    const Loadout* side = field ? field->GetLoadout(GetState().controlType) : nullptr;
    if (side)
        for (const auto& [skill, level] : side->guildSkills) {
            if (level <= 0) continue;
            if (!GuildSkill::IsAreaSkill(skill))
                AddPassiveValueList(GuildSkill::Conditions(*this, skill, level));
            else if (skill == side->selectAreaSkill && !IsSummoner())
                AddPassiveValueList(
                    GuildSkill::AreaConditions(*this, skill, level, field->GetPetPos(*this).Number() + 1));
        }
    UpdateState(true);
}

void TargetBase::AddTurnStack(TurnType type, TurnTier tier, bool isFirst) {
    if (!_IsDead && BattleField::current) BattleField::current->PushTurn(type, this, tier, isFirst);
}

void TargetBase::TurnTimer() {
    if (!_IsTurnLoop || !BattleField::current) return;
    StateBase& state = GetState();
    const JsonData::BasicCfg& config = BattleField::current->Basic();
    constexpr float milliseconds = BattleField::STEP * 1000;
    // What exceeds the full mark is lost: 980 plus 50 against 1000 returns true and leaves 0, not
    // 30.
    auto fill = [](Gauge& gauge, float more, int full) {
        gauge = ToInt(static_cast<double>(gauge) + ToInt(more));
        if (gauge < full) return false;
        gauge = 0;
        return true;
    };
    // _AttackSPDWeight scales only this gauge; for a summoner, SetWeaponBonus takes it from the
    // weapon.
    const bool isNormal = fill(
        state.normalRtime, milliseconds * (state.Get(Skill::Refer::ASP) * _AttackSPDWeight), config.nTurn);
    const bool isActive = fill(state.activeRtime, milliseconds * state.Get(Skill::Refer::SRS), config.nAturn);
    const bool isRecovery =
        fill(state.recoveryRTime, milliseconds * static_cast<float>(state.recoveryTValue), config.nRturn);
    // All three gauges have moved by now, so one step can queue both turns and recover as well.
    if (isNormal) AddTurnStack(TurnType::Normal, TurnTier::T3, false);
    if (isActive) AddTurnStack(TurnType::Active, TurnTier::T3, false);
    if (isRecovery) TurnRecovery();
    UpdateTimeBar();
}

void TargetBase::UseGlobalPassive() {
    for (const SkillRule& skill : _GlobalPassiveRoles)
        for (const RoleLink& role : skill.skillRole)
            ApplyActions(SkillManager::UseSkill(skill, *this, role, nullptr, _GlobalPP), true);
}

void TargetBase::ShowHudText(const std::string& text, BattleColor color) {
    if (!display_) return;
    // The closure holds a copy of the text and a Ref, so a unit gone by then is skipped. It calls
    // this method again, so untilItLands must be unset when it runs, or it would only queue itself
    // anew.
    if (untilItLands)
        untilItLands->push_back([unit = Ref(this), text, color] {
            if (unit) unit->ShowHudText(text, color);
        });
    else
        display_->ShowText(text, color, BattleField::hudDelay);
}

void TargetBase::UpdateState(bool refreshBuff) {
    if (!display_) return;
    if (untilItLands)
        untilItLands->push_back([unit = Ref(this), refreshBuff] {
            if (unit) unit->UpdateState(refreshBuff);
        });
    else
        display_->UpdateState(refreshBuff);
}

void TargetBase::UpdateTimeBar() {
    // Goes to the display at once, even while untilItLands holds back texts and state updates.
    if (display_) display_->UpdateTimeBar();
}
