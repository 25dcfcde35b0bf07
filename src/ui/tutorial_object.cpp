#include "ui/tutorial_object.h"

#include <algorithm>
#include <vector>

#include "engine/scene/object.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(TutorialObject)

namespace {
std::vector<const TutorialObject*> inSight;  // in the order in which they came
}

void TutorialObject::Mark(Object& cell, std::string_view name) {
    if (cell.Get<TutorialObject>()) return;
    cell.Add<TutorialObject>()._ObjectIdx = name;
}

const TutorialObject* TutorialObject::Find(std::string_view name) {
    const auto found = std::ranges::find_if(inSight, [name](const auto* each) { return each->Equals(name); });
    return found == inSight.end() ? nullptr : *found;
}

bool TutorialObject::Equals(std::string_view idx) const {
    return LowerCase(_ObjectIdx) == LowerCase(std::string(idx));
}

Rect TutorialObject::GetRect(const Object& parent) const {
    const auto* widget = Owner().Get<Widget>();
    const auto* area = Owner().Get<TouchArea>();
    const Rect own = widget ? widget->LocalRect() : area ? area->TouchRect() : WidgetBounds(Owner());
    auto there = [&](Vec2 corner) {
        return PointOn(parent, Vec2(Owner().WorldMatrix() * Vec4(corner, 0, 1)));
    };
    return {there(own.min), there(own.max)};
}

void TutorialObject::Shown() {
    inSight.push_back(this);
}

void TutorialObject::Hidden() {
    std::erase(inSight, this);
}
