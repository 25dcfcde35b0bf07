#pragma once

#include "battle/flow/player_mgr_base.h"

// The player's side of a stage battle.
class PlayerManager : public PlayerMgrBase {
public:
    PlayerManager() : PlayerMgrBase(Data::ControlType::Player) {}

    // The summoner alone stays, to meet the young monster.
    void SetCaptureMode();

    void SetAuto(bool isAuto);
    // The summoner's gift for captures; 1 is plain.
    float GetCAMtoPercent() const;

    // A portrait was touched: picks the pet, lets it go, or takes it back from the board.
    void OnClickPetItem(int64_t uid);
    // Places the picked pet.
    void OnClickFootboard(BoardCell& cell);
    // Places all that can be paid for where the team has them, in the order of their entry.
    void PlaceTeam();
};
