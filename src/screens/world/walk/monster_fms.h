#pragma once

#include "engine/scene/component.h"
#include "screens/world/walk/walker.h"

// The life of a wild creature: it stands around, shows off, and now and then takes a few steps. The box
// around it notices who comes near; what follows is up to whoever listens to that (Trigger).
class MonsterFMS : public Component {
public:
    void SetNMA(const WalkPace& pace) { pace_ = pace; }

    void Started() override;
    void Frame() override;

private:
    void Action();
    void Stroll();

    WalkPace pace_;
    Ref<UnitModel> pet_;
};

// A wild creature begins its life at a place of the map.
void StandWild(UnitModel& creature, const Vec3& place, const WalkPace& pace);
