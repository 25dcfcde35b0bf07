#include "ui/pieces/link_line.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(LinkLine)

void LinkLine::Join(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    Owner().SetPosition(Vec3((from + to) * 0.5f, 0));
    Owner().SetRotation(way == Vec2(0) ? Quat(1, 0, 0, 0) : Turned(std::atan2(way.y, way.x)));
    if (auto* line = Owner().Get<Widget>()) line->SetWidth(std::trunc(glm::length(way)) + line->Height());
}
