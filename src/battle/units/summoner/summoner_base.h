#pragma once

#include "battle/effects/effect_base.h"
#include "battle/units/find_skill.h"
#include "battle/units/summoner/summoner_ai.h"
#include "battle/units/target_base.h"
#include "core/kinds.h"
#include "data/model/summoner_data.h"
#include "data/tables/find_row.h"

class YoungPet;
namespace JsonData {
struct CookItemData;
}

// A summoner in a battle. It pays for pets and skills with mana, and when it falls its side has lost. Its
// choices are the player's or those of its AI.
class SummonerBase : public TargetBase {
public:
    // The side's loadout stands already.
    void Init(std::shared_ptr<SummonerData> data, Data::ControlType controlType);
    // Also takes over a choice that waits for the player.
    void SetAuto(bool isAuto);
    int GetMp() const { return data_->NOW_MP; }
    // The last active turn went into gathering mana.
    bool HasFocused() const { return hasFocused_; }
    Data::ITEM_TYPE GetWeaponType() const;
    void PlayWinAni();

    // ---- The choices of a turn ---------------------------------------------------------------------
    bool IsChoosing() const override { return isNowActiveTurn_; }
    // Gathers mana faster until the next active turn.
    void Concentration();
    // The pets of this summon step are on their way.
    void SummonAction();
    void TurnEnd();
    // The player picks a skill. True when a target must be picked, too; a skill that is not there is refused.
    bool OnSelectTarget(const Data::SkillBookItemData& book);
    void OnSelected(TargetBase& selectTarget);
    // The skill panel was closed: no target is wanted any more.
    void CancelSelect();
    // The book fits the weapon, and there is mana for it.
    bool CanCast(const Data::SkillBookItemData& book) const;
    // Somebody is there whom the player could pick for it, or nobody has to be picked.
    bool HasTarget(const Data::SkillBookItemData& book) const;
    // The AI's choice; false when the skill cannot be used.
    bool UseActiveSkill(const Data::SkillBookItemData& book);

    // ---- After the battle, with the young monster --------------------------------------------------
    void MoveCapturePos(YoungPet& youngPet);
    void Capture();
    void GiveFood(RowRef<JsonData::CookItemData> food, YoungPet& youngPet);

    StateBase& GetState() const override { return *data_; }
    bool IsSummoner() const override { return true; }
    bool IsAuto() const override { return isAuto_; }
    void MpChange(int cost) override;
    void AddMagicBall(int) override {}

    void TurnNormal() override;
    void TurnActive() override;
    void TurnSummon() override;
    void TurnRecovery() override;
    void TurnEndprocess() override;
    void Dead() override;
    void DeadEnd() override;
    bool UsePassive(Skill::Use, const ActionRef&) override { return true; }
    void Started() override;

protected:
    std::string AttackState() const override;
    void Action(int sequence) override;
    void AttackAniComplete() override;
    void AnimationLeft(const std::string& state) override;

private:
    void SetFocused(bool focused);

    // A skill that the player has picked and not cast yet.
    struct Pick {
        FoundSkill skill;
        int mana = 0;
    };

    bool AsksPlayer() const;
    bool CanPick(const TargetBase& unit, const SkillRule& skill) const;
    bool CanUse(const Data::SkillBookItemData& book) const;
    void Cast(TurnType turn, const FoundSkill& skill, int mana);
    // The player has chosen: there is nothing left to press.
    void CastChosen(const FoundSkill& skill, int mana);
    void SetWeaponBonus();

    void CapturePosComplete();
    void CheckCapture();
    void GFMoveComplete();
    void GiveFoodAniComplete();
    void GFMoveBackComplete();

    std::shared_ptr<SummonerData> data_;
    std::unique_ptr<SummonerAI> summonerAI_;
    bool isAuto_ = false;
    bool isNowActiveTurn_ = false;  // a choice is waited for
    bool isConcentration_ = true;   // mana comes twice as fast, also before the first active turn
    bool hasFocused_ = false;
    Pick pick_;

    bool isCapture_ = false;  // the last try has come off
    Ref<EffectBase> captureEffect_;
    RowRef<JsonData::CookItemData> cookItem_;
    Ref<YoungPet> youngPet_;  // being fed
};
