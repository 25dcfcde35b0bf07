#pragma once

#include <vector>

#include "engine/toolkit/text/markup.h"

// Texts with names in them write Korean particles in both forms ("이(가)", "을/를"). Leaves the one that fits
// the last letter of the name: "{0}이(가) 도주 했다!" becomes "꿀곰이 도주 했다!" and "늑대가 도주 했다!".
void ChooseParticles(std::vector<Letter>& letters);
