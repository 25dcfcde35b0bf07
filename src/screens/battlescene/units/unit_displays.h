#pragma once

#include <memory>

#include "battle/ground/battle_screen.h"
#include "engine/scene/ref.h"

class BossStatus;

// What a scene has room for: where gauges and texts go, and the panel of a boss if there is one. Those of
// summoners stand somewhere below it.
struct DisplayPlaces {
    const Object& scene;
    Ref<Object> status, texts;
    Ref<BossStatus> boss;
};

// The display of a unit: gauges below a pet, the panel of a boss or of a summoner, and floating texts for
// all. What the scene or the content lacks is left out.
std::unique_ptr<UnitDisplay> MakeUnitDisplay(TargetBase& unit, const DisplayPlaces& places);
