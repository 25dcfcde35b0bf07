#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "data/skills/kinds.h"

// Why a battle against monsters was lost, as far as the player can do something about it.
struct Defeat {
    int called = 0, waiting = 0;     // of the team; whoever waits has not fought at all
    bool hasMana = false;            // for one of those who wait
    int64_t power = 0, advised = 0;  // of the team, and what the stage recommends; 0: it says nothing
    int64_t best = 0;                // of the best team that the player could field
    bool isOnTheWay = false;         // to a boss who is still to be beaten
    bool learnsFast = false;         // from now on, on the path to this boss
    bool isGrown = false;            // no fight there brings it a level that it needs
    int unused = 0;                  // points, clothes and skills that the summoner could use at once
    bool hasGear = false;            // in the bag, and the team would be noticeably stronger with it
    bool isCrowded = false;  // a blow felled one of several neighbours, and there is room to stand apart
    // Of the boss, when it beats that of half of the team and a friend is there who beats it.
    Data::Elemental element = Data::Elemental::None;
    Data::Elemental WhatHelps() const;  // beats that one

    // The battle that has just ended, while its scene is there.
    static Defeat Last();
    // What helps the next time, in the player's language.
    std::string Advice() const;
};

// The most places of a team, from 1, at which a blow of that reach hits only one of those who stand there.
std::vector<int> PlacesApart(Skill::TargetRange reach);
