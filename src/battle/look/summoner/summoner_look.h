#pragma once

#include "data/stats/battle_context.h"

// How a summoner looks, by numbers: what is worn, and the hair.
struct SummonerLook {
    int skin = 0;  // of the costume, from 0
    int hairType = 0;
    int hairColor = 0;
    int weapon = 0;  // row of the weapon; 0: none

    bool operator==(const SummonerLook&) const = default;

    // The model that wears it all.
    static const char* Body(int gender) { return gender == 0 ? "Male" : "Female"; }
    // What the equipment makes of it: the costume's tier counts.
    static SummonerLook Of(const SummonerEquipSet& equip, int hairType, int hairColor);
    // The player's own, which the model remembers as the one shown now.
    static SummonerLook OfPlayer();
};
