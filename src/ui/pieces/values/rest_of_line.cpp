#include "ui/pieces/values/rest_of_line.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(RestOfLine)

void RestOfLine::Created() {
    left->TellSizeTo(*this);
    right->TellSizeTo(*this);
}

void RestOfLine::Resized() {
    constexpr float GAP = 4;
    const auto* line = Owner().Get<Widget>();
    const Vec3 start = left->Owner().Position(), end = right->Owner().Position();
    const float width = end.x - start.x, rest = width - right->Size().x - GAP, letters = left->FontSize();
    const bool areApart = line && line->Height() >= 2 * letters && left->WholeWidth() > rest;
    const float y = areApart ? letters / 2 : 0;
    left->Owner().SetPosition({start.x, y, start.z});
    right->Owner().SetPosition({end.x, -y, end.z});
    left->SetWidth(std::max(areApart ? width : rest, 0.0f));
}
