#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "battle/ground/battle_color.h"
#include "battle/ground/battle_places.h"
#include "battle/ground/board.h"
#include "engine/scene/ref.h"

class Object;
class TargetBase;
class YoungPet;
struct BattleReward;
namespace JsonData {
struct CookItemData;
}

// What is shown over or for one unit: life, gauges, conditions and floating texts. It reads the unit itself
// and is told when to. It goes with its unit, but a running text ends first.
class UnitDisplay {
public:
    virtual ~UnitDisplay() = default;
    // Life, shield, magic balls or mana; with `refreshBuff` the conditions too.
    virtual void UpdateState(bool /*refreshBuff*/) {}
    virtual void UpdateTimeBar() {}
    virtual void ShowText(const std::string& /*text*/, BattleColor /*color*/, float /*delay*/) {}
    // Gauges step aside while the unit is on its way.
    virtual void SetStatusVisible(bool /*isVisible*/) {}
};

enum class CameraPositon { Basic, Back, Capture, Side };

// The picture of a battle, as far as the battle itself needs one. Each scene that shows battles is one; what
// it does not override does nothing. Without any screen nobody is asked and nothing takes time to be shown.
class BattleScreen {
public:
    static inline BattleScreen* current = nullptr;
    virtual ~BattleScreen() = default;

    virtual BattlePlaces Places() = 0;
    // The player may choose for the own summoner: not in the arena.
    virtual bool AsksPlayer() const { return true; }
    virtual std::unique_ptr<UnitDisplay> MakeDisplay(TargetBase& /*unit*/) { return nullptr; }
    // Somebody new comes: what is written over whoever has fallen goes with him, in so many seconds.
    virtual void SilenceFallen(float /*seconds*/) {}

    virtual void RestartBattle() {}
    // The banner of a wave, from 1. The screen calls BattleStart of the manager when it has gone.
    virtual void ShowWave(int wave) = 0;
    virtual void ChangeUIBattleEnd() {}
    virtual void ShowBattleEndPopup(const BattleReward* /*reward*/) {}  // null: lost
    // The server has refused the result: back to where the battle was chosen.
    virtual void LeaveBattle() {}
    virtual void ResetUI() {}
    virtual void OffBattleSpeed() {}

    // The summoner's turn.
    virtual void EnableAttackBtn(bool /*isEnabled*/) {}
    virtual void EnableSkillPanel(bool /*isEnabled*/) {}
    virtual void EnableSummon() {}
    virtual void RefreshPetItems() {}  // portraits, by summonState and the picked pet
    virtual void DisablePetPortrait(int64_t /*uid*/) {}
    virtual void RefreshDealMeta() {}
    virtual void ShowSummon(bool /*isShown*/) {}  // the player's free cells
    // Marks on the cells of a side.
    virtual void ShowSelect(Data::ControlType /*side*/) {}
    virtual void HideAllBoard() {}
    virtual void ShowBuffState(TargetBase& /*unit*/) {}

    // The summoner goes up to the young monster.
    virtual void MeetYoungPet(TargetBase& /*summoner*/, YoungPet& /*young*/) {}
    virtual void ChangeCapture() {}
    virtual void EnableCapture(bool /*isEnabled*/) {}
    virtual void RefreshCaptureInfo() {}
    // It gets a dish; a basket is thrown over it.
    virtual void ShowFeeding(const JsonData::CookItemData& /*food*/) {}
    virtual void ShowThrow() {}
    // The basket has held or not, as `line` says. True when the screen tells the player itself.
    virtual bool ShowCatch(bool /*isCaught*/, const std::string& /*line*/) { return false; }

    // The battle camera.
    virtual void CameraChange(CameraPositon /*position*/) {}
    // To where the player has chosen to look from while nothing special happens.
    void MoveCameraBack();
    virtual void FollowObject(Object& /*object*/) {}
    virtual void UnFollowObject() {}
    virtual void CameraShake(float /*duration*/, float /*strength*/) {}
};
