#pragma once

#include "app/tour/look.h"

class PetData;
class Player;
namespace JsonData {
struct Altartable;
}

namespace Tour {

// At the altar that is open: the first pet that is free for it and with which it can do that.
void ChoosePet(Player& player, bool (*fits)(const PetData&, const JsonData::Altartable&));
bool CanEvolve(const PetData& pet, const JsonData::Altartable& rules);

// From the lobby to the altars and back: one creature hatches, others evolve, are born again and turn into
// others. `look` takes a picture, `lookInAllShapes` one for each shape of screen, see Journey.
void LookAtAltars(Player& player, const LookAfter& look, const Look& lookInAllShapes);

}  // namespace Tour
