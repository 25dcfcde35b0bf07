#include "ui/pieces/values/rest_of_line.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(RestOfLine)

void RestOfLine::Fit() {
    constexpr float GAP = 4;
    const auto* line = Owner().Get<Widget>();
    const Vec3 start = left->Owner().Position(), end = right->Owner().Position();
    const Fitted fitted{left->Text(), right->Text(), end.x - start.x, line ? line->Height() : 0,
                        left->FontSize()};
    if (fitted == fitted_) return;
    fitted_ = fitted;
    const float rest = fitted.width - right->Size().x - GAP;
    left->SetWidth(std::max(fitted.width, 0.0f));
    const bool areApart = fitted.height >= 2 * fitted.letters && left->Size().x > rest;
    const float y = areApart ? fitted.letters / 2 : 0;
    left->Owner().SetPosition({start.x, y, start.z});
    right->Owner().SetPosition({end.x, -y, end.z});
    if (!areApart) left->SetWidth(std::max(rest, 0.0f));
}
