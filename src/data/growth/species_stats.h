#pragma once

#include "core/kinds.h"

namespace JsonData {
struct PetBookData;
}

// What a creature of a species is like at its first level: points, or percent for rates.
double SpeciesStat(const JsonData::PetBookData& species, Data::Abilitys stat);

// Points that a primary stat gains with each level, cut off after the second digit.
double SpeciesGrowth(const JsonData::PetBookData& species, Data::Abilitys stat);
// Of all five together.
double SpeciesGrowth(const JsonData::PetBookData& species);
