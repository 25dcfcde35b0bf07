#include "engine/toolkit/touch/fingers.h"

#include <algorithm>
#include <tuple>

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch_events.h"
#include "engine/toolkit/widget/panel.h"

namespace {

constexpr float WHEEL_STEP = 60;  // layout pixels for one notch

bool ComesLater(const Object& a, const Object& b) {
    std::vector<const Object*> toA, toB;
    for (const Object* each = &a; each; each = each->Parent()) toA.push_back(each);
    for (const Object* each = &b; each; each = each->Parent()) toB.push_back(each);
    while (!toA.empty() && !toB.empty() && toA.back() == toB.back()) toA.pop_back(), toB.pop_back();
    if (toA.empty() || toB.empty()) return toB.empty();
    return toA.back()->ChildIndex() > toB.back()->ChildIndex();
}

// How far up an area lies; none when that point of the screen does not reach it.
struct Height {
    const TouchArea* area = nullptr;
    int panelDepth = 0, panelNumber = 0, depth = 0;

    bool IsAbove(const Height& other) const {
        auto order = [](const Height& h) { return std::tie(h.panelDepth, h.panelNumber, h.depth); };
        if (!other.area || order(*this) != order(other)) return !other.area || order(*this) > order(other);
        return ComesLater(area->Owner(), other.area->Owner());
    }
};

Height HeightAt(const TouchArea& area, Vec2 place) {
    const Object& object = area.Owner();
    const Panel* panel = object.GetAbove<Panel>();
    if (!panel || panel->IsInWorld()) return {};
    if (!area.TouchRect().Contains(PointOn(object, place))) return {};
    const std::optional<Rect> clip = panel->Content().Clip();
    if ((clip && !clip->Contains(place)) || AlphaAt(object) <= 0) return {};
    return {&area, panel->Depth(), panel->Content().Number(), area.TouchDepth()};
}

// The nearest list that can be dragged that way; for a touch that only rests, the nearest at all.
ScrollView* ListAround(const Object* object, Vec2 way) {
    if (!object) return nullptr;
    if (auto* choice = object->Get<DragScroll>())
        return choice->Enabled() ? choice->GetScrollView() : nullptr;
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    ScrollView* nearest = nullptr;
    for (; object; object = object->Parent()) {
        auto* view = object->Get<ScrollView>();
        if (!view || !view->IsRunning() || !view->CanDrag()) continue;
        if (!nearest) nearest = view;
        if (sideways ? view->CanMoveHorizontally() : view->CanMoveVertically()) return view;
    }
    return nearest;
}

}  // namespace

void Fingers::Enter(TouchArea& area) {
    area.place_ = areas_.size();
    areas_.push_back(&area);
}

void Fingers::Leave(TouchArea& area) {
    if (area.place_ >= areas_.size() || areas_[area.place_] != &area) return;
    areas_[area.place_] = areas_.back();
    areas_[area.place_]->place_ = area.place_;
    areas_.pop_back();
    for (Finger& finger : fingers_)
        if (finger.touch.isDown && finger.touch.pressed == &area.Owner()) EndPress(finger);
}

Object* Fingers::TopmostAt(Vec2 place, const Object* dragged) const {
    Height top;
    for (const TouchArea* area : areas_) {
        if (&area->Owner() == dragged) continue;
        if (Height height = HeightAt(*area, place); height.area && height.IsAbove(top)) top = height;
    }
    return top.area ? &top.area->Owner() : nullptr;
}

void Fingers::HearInput() {
    backReleased_ = false;
    for (Finger& finger : fingers_)
        if (finger.touch.isDown) Hold(finger);
    for (const InputEvent& event : Input::Take()) {
        using Kind = InputEvent::Kind;
        if (event.finger < 0 || event.finger >= static_cast<int>(fingers_.size())) continue;
        Finger& finger = fingers_[static_cast<size_t>(event.finger)];
        switch (event.kind) {
            case Kind::Press:
                Press(finger, event.place);
                break;
            case Kind::Move:
                Move(finger, event.place);
                break;
            case Kind::Release:
                Move(finger, event.place);
                Release(finger, false);
                break;
            case Kind::Cancel:
                Release(finger, true);
                break;
            case Kind::Wheel:
                Wheel(event.place, event.wheel);
                break;
            case Kind::Hover:
                break;
            case Kind::KeyDown:
            case Kind::Text:
            case Kind::Composing:
                if (writing_) writing_->Hear(event);
                break;
            case Kind::Back:
                // The first one only puts the keyboard away.
                if (writing_)
                    writing_->StopWriting();
                else
                    backReleased_ = true;
                break;
        }
    }
}

void Fingers::Press(Finger& finger, Vec2 place) {
    if (finger.touch.isDown) Release(finger, true);
    Object* object = TopmostAt(place);
    if (!object) object = PickInWorld(place);
    finger = Finger();
    finger.last = place;
    finger.touch.place = finger.touch.start = place;
    finger.touch.pressed = object;
    finger.touch.isDown = true;
    current_ = &finger.touch;
    if (writing_ && object != &writing_->Owner()) writing_->StopWriting();
    if (!object) return;
    finger.list = ListAround(object, {0, 0});
    if (finger.list) finger.list->Press(true);
    TellPress(*object, true);
}

void Fingers::Hold(Finger& finger) {
    const bool wasShort = finger.held < Touch::LongPressDelay();
    finger.held += Time::UnscaledDelta();
    Object* object = finger.touch.pressed.get();
    if (object && !object->IsShown()) return EndPress(finger);
    if (!object || !wasShort || finger.held < Touch::LongPressDelay() || finger.isDragging) return;
    current_ = &finger.touch;
    finger.wasLong = TellLongPress(*object);
}

void Fingers::Move(Finger& finger, Vec2 place) {
    if (!finger.touch.isDown || place == finger.touch.place) return;
    finger.touch.place = place;
    Object* object = finger.touch.pressed.get();
    if (!object) return;
    current_ = &finger.touch;
    const Vec2 way = (place - finger.last) / Screen::UNITS_PER_PIXEL;
    if (!finger.isDragging) {
        if (glm::length(way) < DRAG_START) return;
        finger.isDragging = true;
        ScrollView* list = finger.touch.scrolls ? ListAround(object, way) : nullptr;
        if (finger.list != list) {
            if (finger.list) finger.list->Press(false);
            if (list) list->Press(true);
            finger.list = list;
        }
        TellDragStart(*object);
    }
    finger.last = place;
    if (finger.list) finger.list->Drag(way);
    if (finger.touch.pressed) TellDrag(*object, way);
}

void Fingers::EndPress(Finger& finger) {
    Ref<Object> object = std::exchange(finger.touch.pressed, nullptr);
    if (Ref<ScrollView> list = std::exchange(finger.list, nullptr)) list->Press(false);
    if (!object) return;
    current_ = &finger.touch;
    TellPress(*object, false);
    if (finger.isDragging) TellDragEnd(*object);
}

void Fingers::Release(Finger& finger, bool cancelled) {
    if (!std::exchange(finger.touch.isDown, false)) return;
    Ref<Object> object = finger.touch.pressed;
    const bool isClick = !cancelled && !finger.isDragging && !finger.wasLong;
    if (object && finger.isDragging && !cancelled) {
        current_ = &finger.touch;
        if (Object* below = TopmostAt(finger.touch.place, object.get())) TellDrop(*below, *object);
    }
    EndPress(finger);
    if (!object || !isClick || !finger.touch.isClick || !object->IsShown()) return;
    finger.touch.pressed = object;
    TellClick(*object);
}

void Fingers::Wheel(Vec2 place, float notches) {
    ScrollView* list = ListAround(TopmostAt(place), {0, notches});
    if (!list) return;
    const float way = -notches * WHEEL_STEP;
    list->Press(true);
    list->Drag(list->CanMoveVertically() ? Vec2(0, way) : Vec2(-way, 0));
    list->Press(false);
}
