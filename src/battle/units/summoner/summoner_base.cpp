/*
 * Runs a summoner through a battle: set-up, turns, mana, skill choice and death. Init must come
 * first, as TurnNormal and TurnActive end the turn at once without it. TurnActive and TurnSummon
 * open a choice by setting isNowActiveTurn_ and hand it to the player's buttons or to summonerAI_;
 * it closes through Cast, Concentration, SummonAction or TurnEnd. A skill that needs a target
 * waits in pick_ between OnSelectTarget and OnSelected. The weapon type decides speed, bonus,
 * plain attack and animation names.
 */
#include "battle/units/summoner/summoner_base.h"

#include <algorithm>

#include "battle/ground/battle_field.h"
#include "battle/ground/battle_screen.h"
#include "battle/ground/loadout.h"
#include "battle/look/unit_model.h"
#include "battle/skills/guild_skill.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/items/skill_item_data.h"
#include "data/tables/rows/items.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/tween/animation.h"

using Data::ITEM_TYPE, Skill::Refer;

COMPONENT(SummonerBase)

namespace {

// What a weapon makes of its bearer.
struct Weapon {
    ITEM_TYPE type;
    int skill;                // the plain attack
    std::string_view states;  // the first part of their names
    float JsonData::WeaponCfg::* speed;
    Refer stat;  // grows by
    float JsonData::WeaponCfg::* bonus;
    bool isShare;  // of the stat
};
constexpr Weapon WEAPONS[] = {
    {ITEM_TYPE::SWORD, 1000030, "sword", &JsonData::WeaponCfg::fSwordSpd, Refer::HPP,
     &JsonData::WeaponCfg::fSwordHp, true},
    {ITEM_TYPE::STAFF, 1000032, "staff", &JsonData::WeaponCfg::fWandSpd, Refer::MPP,
     &JsonData::WeaponCfg::fWandMp, true},
    {ITEM_TYPE::BOW, 1000031, "bow", &JsonData::WeaponCfg::fBowSpd, Refer::CRD, &JsonData::WeaponCfg::fBowCrd,
     false},
};

// Null for a type without a row: then there is no bonus and no attack state, and TurnNormal looks
// for skill 0.
const Weapon* Find(ITEM_TYPE type) {
    const auto found = std::ranges::find(WEAPONS, type, &Weapon::type);
    return found == std::end(WEAPONS) ? nullptr : found;
}

const Loadout* LoadoutOf(const SummonerData& data) {
    return BattleField::current ? BattleField::current->GetLoadout(data.controlType) : nullptr;
}

}  // namespace

void SummonerBase::Init(std::shared_ptr<SummonerData> data, Data::ControlType controlType) {
    BattleField& field = *BattleField::current;
    _IsInit = isConcentration_ = true;
    data_ = std::move(data);
    // Set before the guild skills and the weapon are looked up, since both find their loadout by
    // controlType.
    data_->controlType = controlType;
    data_->InitBattle(field.Basic().nRturnValue);
    PlayerMgrBase* side = field.GetPlayerMgr(controlType);
    if (side && !BattleField::isSimulate) summonerAI_ = std::make_unique<SummonerAI>(*this, *side);
    GuildSkillSetting();
    AddTurnStack(TurnType::FirstSummon, TurnTier::T1, true);
    SetWeaponBonus();
    // Read after the guild and weapon conditions are added, so the share is taken of the maximum
    // at that point: nStartMp 50 with an MPP of 200 starts at 100.
    data_->NOW_MP = ToInt(static_cast<float>(field.Basic().nStartMp) / 100 * data_->Get(Refer::MPP));
    Model().StandOn(controlType == Data::ControlType::Player ? "own" : "enemy", BattlePlaces::SUMMONER.foot);
    MakeHUD();
}

void SummonerBase::SetWeaponBonus() {
    const Weapon* weapon = Find(GetWeaponType());
    if (!weapon) return;
    const JsonData::WeaponCfg& config = BattleField::current->Weapon();
    _AttackSPDWeight = config.*weapon->speed;
    const float bonus = config.*weapon->bonus;
    const ConditionRef condition = GuildSkill::MakeCondition(-1, "BattleConfig");
    condition->condition = weapon->stat;
    // A sword with a bonus of 0.25 on 1000 HPP adds 250; the bow's bonus is added as it stands.
    condition->value = static_cast<float>(ToInt(weapon->isShare ? data_->Get(weapon->stat) * bonus : bonus));
    AddPassiveCondition(condition, true, nullptr);
}

void SummonerBase::Started() {
    _IsTurnLoop = !_IsDead;
    _BasePos = Owner().WorldPosition();
    _BaseRotation = Owner().WorldRotation();
}

// An empty first equipment slot, or no loadout at all, counts as a sword, so an unarmed summoner
// still gets the sword's bonus and plain attack.
ITEM_TYPE SummonerBase::GetWeaponType() const {
    const Loadout* side = LoadoutOf(*data_);
    const auto* weapon = side && side->equip ? (*side->equip)[0].get() : nullptr;
    return weapon && weapon->UIdx() > 0 ? static_cast<ITEM_TYPE>(weapon->tableData->m_btitemtype)
                                        : ITEM_TYPE::SWORD;
}

// A positive cost is mana gained, a negative one mana spent. The sum is made in double, so it
// cannot overflow before it is clamped to 0..MPP: at 90 of 100, a gain of 30 ends at 100. Only
// gains show a text and raise hudDelay, which sets later texts back.
void SummonerBase::MpChange(int cost) {
    if (cost == 0) return;
    const int most = std::max(ToInt(data_->Get(Refer::MPP)), 0);
    data_->NOW_MP = ToInt(std::clamp(static_cast<double>(data_->NOW_MP) + cost, 0.0, double(most)));
    UpdateState(false);
    if (cost < 0) return;
    ShowHudText(std::to_string(cost), BattleColor::BUFF);
    BattleField::hudDelay += Data::GlobalData::HUD_DELAY;
}

// TurnTimer calls this when the recovery gauge is full. With RMP 25 and MPP 200 the share is 50,
// or 100 while isConcentration_ holds. A negative percentage counts as 0, and a share of 0 changes
// nothing.
void SummonerBase::TurnRecovery() {
    // So many percent of the whole.
    auto share = [this](Refer percent, Refer whole) {
        return ToInt(static_cast<float>(std::max(ToInt(data_->Get(percent)), 0)) / 100 *
                     static_cast<float>(ToInt(data_->Get(whole))));
    };
    if (const int life = share(Refer::HPR, Refer::HPP); life > 0) Heal(life, false);
    if (const int mana = share(Refer::RMP, Refer::MPP); mana > 0)
        MpChange(isConcentration_ ? mana * 2 : mana);
}

// ---- Turns -----------------------------------------------------------------------------------------

bool SummonerBase::AsksPlayer() const {
    return !isAuto_ && BattleScreen::current && BattleScreen::current->AsksPlayer();
}

bool SummonerBase::CanUse(const Data::SkillBookItemData& book) const {
    return book.CanUseWeaponType(GetWeaponType());
}

void SummonerBase::Cast(TurnType turn, const FoundSkill& skill, int mana) {
    // Closes the choice before anything else runs, so that neither SetAuto nor a late tap can cast
    // a second time.
    isNowActiveTurn_ = false;
    MpChange(-mana);
    _NowSkill = skill.skill;
    _ActionType = turn;
    CalcSkill(skill.potential);
}

void SummonerBase::CastChosen(const FoundSkill& skill, int mana) {
    if (BattleScreen* screen = BattleScreen::current) {
        screen->EnableAttackBtn(false);
        screen->EnableSkillPanel(false);
    }
    Cast(TurnType::Active, skill, mana);
}

void SummonerBase::TurnEnd() {
    isNowActiveTurn_ = false;
    CancelSelect();
    EndTurn();
}

// Tries the first book if it has slot 1, fits the weapon and can be paid; otherwise the weapon's
// own attack comes at no cost, as with a book of 20 mana and 15 left. If that is not found either,
// the turn just ends.
void SummonerBase::TurnNormal() {
    if (!_IsInit || CheckCondition() || _IsDead) return TurnEnd();
    _SelectedTarget = nullptr;
    const Loadout* side = LoadoutOf(*data_);
    const auto* book = side && !side->skills.empty() ? side->skills[0].get() : nullptr;
    if (book && book->tableData->nSkillSlot == 1 && CanUse(*book)) {
        const int mana = book->tableData->m_nmana;
        const FoundSkill skill = GetMp() >= mana ? FindSkill(*book) : FoundSkill();
        if (skill) return Cast(TurnType::Normal, skill, mana);
    }
    const Weapon* weapon = Find(GetWeaponType());
    const FoundSkill skill = FindSkill(weapon ? weapon->skill : 0);
    if (!skill) return TurnEnd();
    Cast(TurnType::Normal, skill, 0);
}

void SummonerBase::TurnActive() {
    const bool isHeld = IsHeld(&EffectType::holdsSummoner);
    if (isHeld) ShowHudText(DisplayText("차례를 놓쳤어요"), BattleColor::DEBUFF);
    // A held turn returns before SetFocused(false), so focus gained earlier lasts until an active
    // turn is really taken.
    if (!_IsInit || isHeld || _IsDead) return TurnEnd();
    // Must stand before the AI is asked: Concentration does nothing without it, and the turn would
    // stay open.
    isNowActiveTurn_ = true;
    _SelectedTarget = nullptr;
    SetFocused(false);
    _ActionType = TurnType::Active;
    if (AsksPlayer())
        BattleScreen::current->EnableAttackBtn(true);
    else if (summonerAI_)
        summonerAI_->TurnAction(IsSilence());
    else
        TurnEnd();
}

void SummonerBase::TurnSummon() {
    isNowActiveTurn_ = true;
    _ActionType = TurnType::Summon;
    if (AsksPlayer()) {
        BattleField::current->isSummon = true;
        BattleScreen::current->EnableSummon();
    } else if (summonerAI_) {
        summonerAI_->TurnSummon();
    } else {
        TurnEnd();
    }
}

// While a choice is open, _ActionType tells which of the two turns it belongs to, and the AI
// carries on from there. Otherwise only the flag changes.
void SummonerBase::SetAuto(bool isAuto) {
    isAuto_ = isAuto;
    if (!isAuto || !isNowActiveTurn_ || !summonerAI_) return;
    CancelSelect();
    if (_ActionType == TurnType::Summon)
        summonerAI_->TurnSummon();
    else
        summonerAI_->TurnAction(IsSilence());
    if (BattleScreen::current) BattleScreen::current->ResetUI();
}

// isConcentration_ drives the mana rate, and HasFocused reports hasFocused_. They differ only
// until the first call here, when mana already comes twice as fast although the summoner has not
// focused. The display is refreshed only on a change.
void SummonerBase::SetFocused(bool focused) {
    isConcentration_ = focused;
    if (std::exchange(hasFocused_, focused) != focused) UpdateState(false);
}

void SummonerBase::Concentration() {
    if (!isNowActiveTurn_) return;
    SetFocused(true);
    TurnEnd();
    ShowHudText(DisplayText("집중"), BattleColor::SKILL);
}

void SummonerBase::SummonAction() {
    constexpr float PAUSE = 0.3f;
    // The choice closes now, while the turn itself ends 0.3 seconds later.
    isNowActiveTurn_ = false;
    CancelSelect();
    CallAfter<&SummonerBase::TurnEnd>(PAUSE);
}

// True only while a target is awaited; false covers both a refusal and a skill cast at once. Mana
// stays untouched until Cast. Weapon and mana are not checked here; CanCast answers for them.
bool SummonerBase::OnSelectTarget(const Data::SkillBookItemData& book) {
    CancelSelect();
    if (!isNowActiveTurn_) return false;
    const FoundSkill skill = FindSkill(book);
    if (!skill) return false;
    BattleScreen* screen = BattleScreen::current;
    if (screen && skill.skill->targetType != Skill::TargetTypes::NONE) {
        pick_ = {skill, book.tableData->m_nmana};
        const bool isOwnSide = skill.skill->targetType == Skill::TargetTypes::T_PLAYER;
        screen->ShowSelect(isOwnSide ? Data::ControlType::Player : Data::ControlType::Enemy);
        return true;
    }
    CastChosen(skill, book.tableData->m_nmana);
    return false;
}

// Sides are relative to this summoner: T_PLAYER wants a unit of its own side, any other type one
// of the opposite side.
bool SummonerBase::CanPick(const TargetBase& unit, const SkillRule& skill) const {
    const bool isOwnSide = unit.GetState().controlType == data_->controlType;
    return &unit != this && !unit.IsDead() && isOwnSide == (skill.targetType == Skill::TargetTypes::T_PLAYER);
}

bool SummonerBase::HasTarget(const Data::SkillBookItemData& book) const {
    const FoundSkill found = FindSkill(book);
    if (!found || found.skill->targetType == Skill::TargetTypes::NONE) return true;
    bool isAny = false;
    for (const bool isAlly : {true, false})
        BattleField::current->GetTargetBase(data_->controlType, isAlly).ForEach([&](const TargetBase& unit) {
            isAny |= CanPick(unit, *found.skill);
        });
    return isAny;
}

void SummonerBase::OnSelected(TargetBase& selectTarget) {
    if (!pick_.skill || !isNowActiveTurn_ || !CanPick(selectTarget, *pick_.skill.skill)) return;
    // Copied because CancelSelect empties pick_. An unfit unit has returned above with pick_
    // intact, so another can still be chosen.
    const Pick pick = pick_;
    CancelSelect();
    _SelectedTarget = &selectTarget;
    CastChosen(pick.skill, pick.mana);
}

void SummonerBase::CancelSelect() {
    if (!pick_.skill) return;
    pick_ = {};
    if (BattleScreen::current) BattleScreen::current->HideAllBoard();
    if (BattleField::current) BattleField::current->EndSelectTarget();
}

bool SummonerBase::CanCast(const Data::SkillBookItemData& book) const {
    return CanUse(book) && GetMp() >= book.tableData->m_nmana;
}

// Spends mana only when every check has passed. After false the turn is still open, and the AI
// turns to Concentration.
bool SummonerBase::UseActiveSkill(const Data::SkillBookItemData& book) {
    if (book.tableData->nSkillSlot != 2 || !CanCast(book)) return false;
    const FoundSkill skill = FindSkill(book);
    if (skill) Cast(TurnType::Active, skill, book.tableData->m_nmana);
    return static_cast<bool>(skill);
}

// ---- Acting ----------------------------------------------------------------------------------------

std::string SummonerBase::AttackState() const {
    const Weapon* weapon = Find(GetWeaponType());
    if (!weapon || !_NowSkill) return {};
    return std::string(weapon->states) + "_attack_0" +
           std::to_string(std::clamp(_NowSkill->sequenceCnt - 1, 0, 4));
}

void SummonerBase::Action(int sequence) {
    if (_ActionType == TurnType::None || _ActionType == TurnType::GiveFood ||
        _ActionType == TurnType::Capture)
        return;
    PlaySkillEffect(sequence);
    if (sequence >= 0 && static_cast<size_t>(sequence) < _ActionList.size())
        Production(_ActionList[static_cast<size_t>(sequence)]);
}

void SummonerBase::AttackAniComplete() {
    TargetBase::AttackAniComplete();
    _SelectedTarget = nullptr;
}

// Reached through the handler that TargetBase::Created adds; being virtual, the call lands here.
// Leaving give_food continues the feeding, other states go to the base.
void SummonerBase::AnimationLeft(const std::string& state) {
    if (state == "give_food")
        GiveFoodAniComplete();
    else
        TargetBase::AnimationLeft(state);
}

void SummonerBase::PlayWinAni() {
    Model().Play("win");
}

// Acts once, and only at 0 HP or less. Clearing _IsTurnLoop stops TurnTimer. BattleEnd gets true
// only in a colosseum battle where the fallen summoner is not the player's.
void SummonerBase::Dead() {
    if (data_->NOW_HP > 0 || _IsDead) return;
    _NowSkill = nullptr;
    _IsDead = true;
    _IsTurnLoop = false;
    Model().Play("die");
    BattleField& field = *BattleField::current;
    field.BattleEnd(field.IsColosseum() && data_->controlType != Data::ControlType::Player);
}

void SummonerBase::DeadEnd() {
    // It stays as it fell.
    if (Animator* animator = Model().GetAnimator()) animator->SetEnabled(false);
}

void SummonerBase::TurnEndprocess() {
    isNowActiveTurn_ = false;
    data_->tempDamage = 0;
    RemoveOnceCondition();
    // A dead summoner keeps its debuff list and isTempDead; the steps above apply to it as well.
    if (_IsDead) return;
    _DebuffRegList.clear();
    data_->isTempDead = false;
}
