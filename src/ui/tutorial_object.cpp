/*
 * Lists the marked objects that are shown at present, so that one can be found by its name and its
 * place given in the coordinates of another object. Shown and Hidden keep the list, and Find looks
 * nowhere else.
 */
#include "ui/tutorial_object.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/object.h"
#include "engine/text/utf8.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/window/popup.h"

COMPONENT(TutorialObject)

namespace {
std::vector<const TutorialObject*> inSight;  // in the order in which they came

Rect OwnRect(const Object& object) {
    const auto* widget = object.Get<Widget>();
    const auto* area = object.Get<TouchArea>();
    // A widget's own rectangle goes before a touch area; the bounds are taken only where there is
    // neither.
    return widget ? widget->LocalRect() : area ? area->TouchRect() : WidgetBounds(object);
}

Rect PlaceOn(const Object& parent, const Object& object, const Rect& own) {
    auto there = [&](Vec2 corner) {
        return PointOn(parent, Vec2(object.WorldMatrix() * Vec4(corner, 0, 1)));
    };
    return {there(own.min), there(own.max)};
}
}  // namespace

void TutorialObject::Mark(Object& cell, std::string_view name) {
    // A cell that is marked already keeps its first name.
    if (cell.Get<TutorialObject>()) return;
    cell.Add<TutorialObject>()._ObjectIdx = name;
}

const TutorialObject* TutorialObject::Find(std::string_view name) {
    // Upper and lower case are the same here. Of several with one name, the one that has been in
    // sight longest is found.
    const auto found = std::ranges::find_if(inSight, [name](const auto* each) { return each->Equals(name); });
    return found == inSight.end() ? nullptr : *found;
}

bool TutorialObject::Equals(std::string_view idx) const {
    return LowerCase(_ObjectIdx) == LowerCase(std::string(idx));
}

Rect TutorialObject::GetRect(const Object& parent) const {
    return PlaceOn(parent, Owner(), OwnRect(Owner()));
}

Rect TutorialObject::GetSurroundings(const Object& parent) const {
    // Climbs until the parent is a popup and takes the child it came from: for a button in a row
    // on a sheet in a popup, that is the sheet. Outside a popup the result is an empty rectangle.
    for (const Object *sheet = &Owner(), *above = sheet->Parent(); above;
         sheet = std::exchange(above, above->Parent()))
        if (above->Get<Popup>()) return PlaceOn(parent, *sheet, WidgetBounds(*sheet));  // and its ribbon
    return {};
}

void TutorialObject::Shown() {
    inSight.push_back(this);
}

void TutorialObject::Hidden() {
    // The list holds bare pointers, so whatever is hidden has to leave it.
    std::erase(inSight, this);
}
