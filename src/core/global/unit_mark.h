#pragma once

#include "engine/scene/component.h"

// The mark of the bodies of creatures and summoners, by which lower layers find them without knowing battles.
class UnitMark : public Component {};
