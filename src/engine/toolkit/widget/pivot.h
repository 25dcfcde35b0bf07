#pragma once

#include "engine/maths.h"
#include "engine/record/enum_names.h"

// A point of a rectangle: of a widget (where its object's position lies), of the screen (what an anchor
// holds on to), of a list's content.
enum class Pivot { Center, TopLeft, Top, TopRight, Left, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Pivot, Center, TopLeft, Top, TopRight, Left, Right, BottomLeft, Bottom, BottomRight)

// From -0.5 (left, bottom) to 0.5 (right, top).
Vec2 PivotPoint(Pivot pivot);
