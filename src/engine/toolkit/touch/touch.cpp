/*
 * Brings touches to whoever listens on an object, and tells the finger tracking which areas there
 * are. The Tell functions call the listening components first and then the matching event of the
 * TouchArea; several also answer whether anybody cared, which decides what a touch may become.
 * Areas enter the toolkit's Fingers when shown and leave when hidden. Covers also share a list of
 * those in sight and a running count, from which the questions about opened windows are answered.
 * Most static functions of Touch pass the call on to Fingers.
 */
#include "engine/toolkit/touch/touch.h"

#include <algorithm>

#include "engine/draw/quality.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/fingers.h"
#include "engine/toolkit/touch/touch_events.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(TouchArea)
COMPONENT(Cover)

namespace {

float longPressDelay = 0.6f;
// The default handlers for click, long press and drag count this up. If it is still 0 after a
// call, the listener has a handler of its own and counts as having heard, whatever that handler
// did.
int ignored = 0;  // by those who were told last

// Given by another file while the program starts, perhaps before this one's own variables are ready.
Touch::WorldPicker& GivenPicker() {
    static Touch::WorldPicker picker;
    return picker;
}

// Calls every listening component; the list is fixed before, since listeners may add or remove some.
// False when nobody cares.
template <class Call>
bool TellListeners(Object& object, Call call) {
    std::vector<Ref<Component>> listening;
    for (const auto& component : object.Components())
        if (component->Enabled() && dynamic_cast<TouchListener*>(component.get()))
            listening.emplace_back(component.get());
    bool isHeard = false;
    // A component removed by an earlier listener leaves an empty reference, for which the cast
    // gives null, so it is skipped. One that was merely switched off meanwhile is still told.
    for (const Ref<Component>& component : listening)
        if (auto* listener = dynamic_cast<TouchListener*>(component.get())) {
            ignored = 0;
            World::Current().Guard("a touch", [&] { call(*listener); });
            isHeard |= ignored == 0;
        }
    return isHeard;
}

}  // namespace

bool TellClick(Object& object) {
    auto* area = object.Get<TouchArea>();
    // Subscribers of the event count as hearing, just like components that override the handler.
    bool isHeard = area && !area->click.Empty();
    isHeard |= TellListeners(object, [](TouchListener& listener) { listener.OnTouchClick(); });
    if (area) area->click(object);
    return isHeard;
}

void TouchListener::OnTouchClick() {
    ++ignored;
}

void TellPress(Object& object, bool down) {
    TellListeners(object, [down](TouchListener& listener) { listener.OnTouchPress(down); });
    if (auto* area = object.Get<TouchArea>()) area->press(object, down);
}

void TouchListener::OnTouchLongPress() {
    ++ignored;
}
void TouchListener::OnTouchDragStart() {
    ++ignored;
}
void TouchListener::OnTouchDrag(Vec2) {
    ++ignored;
}

bool TellLongPress(Object& object) {
    auto* area = object.Get<TouchArea>();
    bool isHeard = area && !area->longPress.Empty();
    isHeard |= TellListeners(object, [](TouchListener& listener) { listener.OnTouchLongPress(); });
    if (area) area->longPress(object);
    return isHeard;
}

bool TellDragStart(Object& object) {
    auto* area = object.Get<TouchArea>();
    // Who subscribed only to the end of a drag counts, too: without a start that is heard there
    // would be no end to tell.
    bool isHeard = area && !(area->dragStart.Empty() && area->dragEnd.Empty());
    isHeard |= TellListeners(object, [](TouchListener& listener) { listener.OnTouchDragStart(); });
    if (area) area->dragStart(object);
    return isHeard;
}

bool TellDrag(Object& object, Vec2 way) {
    auto* area = object.Get<TouchArea>();
    bool isHeard = area && !area->drag.Empty();
    isHeard |= TellListeners(object, [way](TouchListener& listener) { listener.OnTouchDrag(way); });
    if (area) area->drag(object, way);
    return isHeard;
}

void TellDragEnd(Object& object) {
    TellListeners(object, [](TouchListener& listener) { listener.OnTouchDragEnd(); });
    if (auto* area = object.Get<TouchArea>()) area->dragEnd(object);
}

void TellDrop(Object& below, Object& dropped) {
    TellListeners(below, [&](TouchListener& listener) { listener.OnTouchDrop(dropped); });
    if (auto* area = below.Get<TouchArea>()) area->drop(below, dropped);
}

Object* PickInWorld(Vec2 place) {
    const Touch::WorldPicker& picker = GivenPicker();
    // As long as no picker has been given, the world has nothing to touch.
    return picker ? picker(place) : nullptr;
}

TouchArea& TouchArea::On(Object& object) {
    if (auto* area = object.Get<TouchArea>()) return *area;
    return object.Add<TouchArea>();
}

void TouchArea::SetTouchSize(Vec2 size) {
    width = size.x;
    height = size.y;
}

Rect TouchArea::TouchRect() const {
    const auto* widget = Owner().Get<Widget>();
    // Both sides must be set: a width of 100 with a height of 0 is ignored, and the widget's size
    // counts. The given size lies around the widget's middle, or around the object's origin if it
    // has no widget.
    if (width > 0 && height > 0)
        return Rect::Around(widget ? widget->LocalRect().Centre() : Vec2(0), {width, height});
    return widget ? widget->LocalRect() : WidgetBounds(Owner());
}

int TouchArea::TouchDepth() const {
    if (auto* widget = Owner().Get<Widget>()) return widget->Depth();
    // The lowest depth is taken so that areas on single widgets inside stay above this one: with
    // widgets at 3, 5 and 7 it gets 3, and a button on the one at 5 still wins.
    if (std::vector<Widget*> below = Owner().GetAllBelow<Widget>(); !below.empty())
        return (*std::ranges::min_element(below, {}, &Widget::Depth))->Depth();
    auto* above = Owner().GetAbove<Widget>();
    return above ? above->Depth() : 0;
}

void TouchArea::Shown() {
    Toolkit::Current().GetFingers().Enter(*this);
}

void TouchArea::Hidden() {
    // Asks for an existing toolkit only, since an area can be hidden when there is none; then
    // there is nothing to leave.
    if (Toolkit* toolkit = Toolkit::Existing()) toolkit->GetFingers().Leave(*this);
}

bool TouchArea::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    // Holds on to the area rather than to a copy of `argument`, so a click hands over the text as
    // it is by then.
    if (event == "click")
        click.Add([this, listener](Object& sender) { listener({.sender = &sender, .text = argument}); });
    else if (event == "press")
        press.Add([listener](Object& sender, bool down) { listener({.sender = &sender, .flag = down}); });
    else if (event == "longpress")
        longPress.Add([listener](Object& sender) { listener({.sender = &sender}); });
    else if (event == "dragstart")
        dragStart.Add([listener](Object& sender) { listener({.sender = &sender}); });
    else if (event == "drag")
        drag.Add([listener](Object& sender, Vec2 way) { listener({.sender = &sender, .delta = way}); });
    else if (event == "dragend")
        dragEnd.Add([listener](Object& sender) { listener({.sender = &sender}); });
    else if (event == "drop")
        drop.Add(
            [listener](Object& sender, Object& other) { listener({.sender = &sender, .other = &other}); });
    else
        return false;
    return true;
}

Rect Cover::TouchRect() const {
    // Huge but finite, so that centre and size can still be worked out from the corners: 0 and
    // 2,000,000.
    constexpr float EVERYWHERE = 1e6f;
    return {Vec2(-EVERYWHERE), Vec2(EVERYWHERE)};
}

// Of its panel among all others; the highest lies on top.
static int PlaceOf(const Object& object) {
    const Panel* panel = object.GetAbove<Panel>();
    return panel ? panel->Content().Place() : -1;
}

void Cover::Shown() {
    if (Owner().Get<Widget>()) {
        inSight_.emplace_back(this);
        // Numbers start at 1 and are not given out again when a cover goes, so a higher one always
        // means a later coming.
        number_ = ++came_;
    }
    TouchArea::Shown();
    Touch::Pause();
}

// If the caller noted 2 and a third cover came, the answer is true while number 3 lies on top.
// Once that has gone, the count still differs, but the top one has at most number 2 and the answer
// is false.
bool Cover::HasOpenedSince(long came) {
    if (came == came_ || inSight_.empty()) return false;
    Toolkit::Current().OrderPanels();
    // The list is not empty here, so there is an element to look at, though its reference may be;
    // hence the check of `*top` below.
    const auto top = std::ranges::max_element(
        inSight_, {}, [](const Ref<Cover>& cover) { return cover ? PlaceOf(cover->Owner()) : -1; });
    return *top && (*top)->number_ > came;
}

bool Cover::LiesAbove(const Object& object) {
    if (inSight_.empty()) return false;
    Toolkit::Current().OrderPanels();
    // Panels that are hidden have no place yet.
    const Object* shown = &object;
    while (shown->Parent() && !shown->IsShown()) shown = shown->Parent();
    // Strictly higher: a cover in the same panel as the object does not lie above it.
    return std::ranges::any_of(inSight_, [place = PlaceOf(*shown)](const Ref<Cover>& cover) {
        return cover && PlaceOf(cover->Owner()) > place;
    });
}

void Cover::Hidden() {
    // Clears out references that have become empty as well. This comes before the pause, so the
    // list is already right when touches are stopped.
    std::erase_if(inSight_, [this](const Ref<Cover>& cover) { return !cover || cover.get() == this; });
    TouchArea::Hidden();
    // Going pauses touches only if a click led to it, while coming asks for a pause in any case.
    Touch::PauseAfterClick();
}

void Touch::Pause(float seconds) {
    if (Graphics::isResting) return;  // whatever comes up in the dark; who wakes the game is heard at once
    if (const Toolkit* toolkit = Toolkit::Existing()) toolkit->GetFingers().Pause(seconds);
}

void Touch::PauseAfterClick() {
    if (WasClicked()) Pause();
}

bool Touch::WasClicked() {
    // Before there is a toolkit, or after it has gone, nothing was clicked; asking does not need
    // one.
    const Toolkit* toolkit = Toolkit::Existing();
    return toolkit && toolkit->GetFingers().WasClicked();
}

bool Touch::IsPaused() {
    const Toolkit* toolkit = Toolkit::Existing();
    return toolkit && toolkit->GetFingers().IsPaused();
}

// Gives the touch itself, not a copy: what a handler writes to `scrolls` or `isClick` has to reach
// the one that Fingers keeps.
Touch& Touch::Current() {
    return Toolkit::Current().GetFingers().Current();
}

float Touch::LongPressDelay() {
    return longPressDelay;
}

bool Touch::IsOnWidget(Vec2 place, const Object* ignored) {
    return Toolkit::Current().GetFingers().TopmostAt(place, ignored);
}

const std::vector<Rect>& Touch::OnWidgets() {
    return Toolkit::Current().GetFingers().AreasNow().taken;
}

const std::vector<Rect>& Touch::OnSeenWidgets() {
    return Toolkit::Current().GetFingers().AreasNow().seen;
}

bool Touch::IsBackReleased() {
    return Toolkit::Current().GetFingers().IsBackReleased();
}

void Touch::SetWorldPicker(WorldPicker picker) {
    // Replaces the picker given before; an empty one makes PickInWorld() answer null again.
    GivenPicker() = std::move(picker);
}
