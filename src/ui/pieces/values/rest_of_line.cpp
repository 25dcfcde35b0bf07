#include "ui/pieces/values/rest_of_line.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(RestOfLine)

void RestOfLine::Fit() {
    constexpr float GAP = 6;
    const float between = right->Owner().Position().x - left->Owner().Position().x;
    left->SetWidth(std::max(between - right->Size().x - GAP, 0.0f));
}
