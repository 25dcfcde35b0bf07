#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/battle/coming_battle.h"
#include "net/commands/battle.h"

// A battle that is won while its young monster still waits to be captured. It is kept on the device until the
// servers know the end, so that whoever closes the game in between finds the creature again.
struct WaitingCatch {
    int64_t cidx = 0;  // whose it is
    ComingBattle battle;
    int battleKey = 0;
    std::string team = {};  // the tab that fought
    std::vector<KillMonster> killed = {};
    int young = 0;  // its row
    float hunger = 0, satisfaction = 0;
    FIELDS(WaitingCatch, cidx, battle, battleKey, team, killed, young, hunger, satisfaction)

    void Keep() const;
    static void Forget();
    // That of the player who is signed in.
    static std::optional<WaitingCatch> Find();
};
