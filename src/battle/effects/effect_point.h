#pragma once

#include <array>

#include "engine/maths.h"
#include "engine/record/enum_names.h"

class TargetBase;

// Where an effect can stand at a unit.
enum class PositionType { Basic, Top, Center, Bottom, Front, FrontCenter, Max };
ENUM_NAMES(PositionType, Basic, Top, Center, Bottom, Front, FrontCenter)

using EffectPoints = std::array<Vec3, static_cast<size_t>(PositionType::Max)>;

// All of them, as the unit stands now; 0 without a unit.
EffectPoints PointsOf(const TargetBase* unit);
