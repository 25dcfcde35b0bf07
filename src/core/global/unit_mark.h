#pragma once

#include "engine/scene/component.h"

// The mark of battle units, by which lower layers find their models without knowing battles.
class UnitMark : public Component {};
