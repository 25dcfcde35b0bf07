#include "ui/pieces/values/rest_of_line.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(RestOfLine)

void RestOfLine::Fit() {
    constexpr float GAP = 6;
    const auto* line = Owner().Get<Widget>();
    const float size = left->FontSize();
    const bool areApart = line && line->Height() >= 2 * size;
    const Vec3 start = left->Owner().Position(), end = right->Owner().Position();
    const float y = areApart ? size / 2 : 0;
    left->Owner().SetPosition({start.x, y, start.z});
    right->Owner().SetPosition({end.x, -y, end.z});
    left->SetWidth(std::max(end.x - start.x - (areApart ? 0 : right->Size().x + GAP), 0.0f));
}
