#pragma once

#include <string>

#include "core/assets/asset_map.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/world.h"

class Label;
class PetData;
class UnitModel;

// The player's summoner comes home to the square, and the pet that represents them comes along.
class Homecoming : public Component, public TownSignals {
public:
    void Started() override;
    void Frame() override;

private:
    void CallPet(const std::shared_ptr<PetData>& pet);
    void StandPet(bool isMissing);
    void WalkIn(UnitModel& unit, const Object& place) const;

    Ref<Object> _SummonerPlace;
    Ref<Object> _PetPlace;
    Ref<Label> _Greeting;
    AssetMapRef petModel_ = std::make_shared<AssetMap>();
    std::string petName_;

    FIELDS(Homecoming, _SummonerPlace, _PetPlace, _Greeting)
};
