#pragma once

#include "battle/units/target_base.h"
#include "data/model/skill_item_data.h"
#include "data/model/summoner_data.h"

class YoungPet;
namespace JsonData {
struct CookItemData;
}

// A summoner in a battle. Its choices are the player's or those of its AI.
class SummonerBase : public TargetBase {
public:
    void Init(std::shared_ptr<SummonerData> data, Data::ControlType controlType);
    void SetAuto(bool isAuto);
    int GetMp() const;
    Data::ITEM_TYPE GetWeaponType() const;
    void Concentration();
    // The pets of this summon step are on their way; the turn ends.
    void SummonAction();
    void PlayWinAni();

    // The player's choice of a skill and, when it answers true, of its target.
    bool OnSelectTarget(const std::shared_ptr<Data::SkillBookItemData>& book);
    void OnSelected(TargetBase& selectTarget);
    // The AI's choice; false when the skill cannot be used.
    bool UseActiveSkill(const std::shared_ptr<Data::SkillBookItemData>& book);

    // After the battle, with the young monster.
    void MoveCapturePos(YoungPet& youngPet);
    void Capture();
    void GiveFood(const std::shared_ptr<const JsonData::CookItemData>& food, YoungPet& youngPet);

protected:
    std::shared_ptr<SummonerData> _Data;
};
