#pragma once

#include <string>

#include "core/assets/asset_map.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class UnitModel;

// The player's summoner comes home to the square, and the pet that represents them comes along.
class Homecoming : public Component {
public:
    void Started() override;

private:
    void StandPet(bool isMissing);
    void WalkIn(UnitModel& unit, const Object& place) const;

    Ref<Object> _SummonerPlace;
    Ref<Object> _PetPlace;
    Ref<Label> _Greeting;
    AssetMapRef petModel_ = std::make_shared<AssetMap>();
    std::string petName_;

    FIELDS(Homecoming, _SummonerPlace, _PetPlace, _Greeting)
};
