#pragma once

#include <string>

#include "engine/layout/template.h"

// The name of the ground that a scene asks for, or an empty text.
std::string GroundOf(const Template& scene);
// Bakes what can be walked on in that scene (see Ground). Throws std::runtime_error when there is nothing,
// and ContentFault where something is planted that finds no room.
std::string BakeGround(const Template& scene);
