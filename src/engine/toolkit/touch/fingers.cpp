/*
 * Takes the waiting input events once a frame and turns them into presses, long presses, drags,
 * drops, clicks and scrolling. HearInput hands each event to Hear, which leads to Press, Move,
 * Release or Wheel, and then lets Hold count the time of the fingers that are still down.
 * Listeners called on the way may hide or remove the very object that is touched, so the pressed
 * object is looked at again after such calls. Keys and text go to the field that is being written
 * in.
 */
#include "engine/toolkit/touch/fingers.h"

#include <algorithm>
#include <utility>

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/sound/cues.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/reach.h"
#include "engine/toolkit/touch/touch_events.h"
#include "engine/toolkit/widget/panel.h"

namespace {

constexpr float WHEEL_STEP = 60;  // layout pixels for one notch
constexpr float DRAG_START = 16;  // layout pixels that a finger moves before it drags
constexpr float LONGEST_FRAME = 0.05f;
constexpr double LATE_TEXT = 0.5;     // seconds
constexpr double REPEATED = 1 / 3.0;  // seconds after the click before it, for slow thumbs

// The nearest list that follows a finger that has gone that way, at least so far; for one that only rests or
// turns the wheel (0) the nearest at all is good enough.
ScrollView* ListAround(const Object* object, Vec2 way, float least = 0) {
    if (!object) return nullptr;
    const Vec2 far = glm::abs(way);
    const bool sideways = far.x > far.y;
    ScrollView* second = nullptr;
    // Besides answering for the main direction, this remembers in second the first list that could
    // move in either direction by at least the least way. For a way of (20, 18) and a least of 16,
    // an upright list close by becomes second, but a sideways one further out is preferred; for
    // (20, 5) the upright one is not considered.
    auto follows = [&](ScrollView* view) {
        if (!view || !view->IsRunning() || !view->CanDrag()) return false;
        const bool across = view->CanMoveHorizontally() && far.x >= least;
        const bool upright = view->CanMoveVertically() && far.y >= least;
        if (!second && (across || upright)) second = view;
        return sideways ? across : upright;
    };
    // A DragScroll decides alone: if it is disabled or its list cannot follow, the parents are not
    // searched.
    if (auto* choice = object->Get<DragScroll>()) {
        if (choice->Enabled()) follows(choice->GetScrollView());
        return second;
    }
    for (; object; object = object->Parent())
        if (auto* view = object->Get<ScrollView>(); follows(view)) return view;
    return second;
}

}  // namespace

void Fingers::Enter(TouchArea& area) {
    // The area keeps its own index, so that Leave finds it without a search.
    area.place_ = areas_.size();
    areas_.push_back(&area);
    takenIn_ = -1;
}

void Fingers::Leave(TouchArea& area) {
    // An area that has already left still has its old index, but another area or none is found
    // there, so leaving twice does nothing.
    if (area.place_ >= areas_.size() || areas_[area.place_] != &area) return;
    // The last area fills the gap and must learn its new index, which means that the order of
    // areas_ carries no meaning.
    areas_[area.place_] = areas_.back();
    areas_[area.place_]->place_ = area.place_;
    areas_.pop_back();
    takenIn_ = -1;
    for (Finger& finger : fingers_)
        if (finger.touch.isDown && finger.touch.pressed == &area.Owner()) EndPress(finger);
}

Object* Fingers::TopmostAt(Vec2 place, const Object* dragged) const {
    const TouchArea* area = AreaAt(areas_, place, dragged);
    return area ? &area->Owner() : nullptr;
}

const Fingers::Areas& Fingers::AreasNow() {
    // Worked out at most once a frame, unless an area enters or leaves and sets takenIn_ back to
    // -1.
    if (std::exchange(takenIn_, Time::FrameCount()) == Time::FrameCount()) return places_;
    places_ = {};
    for (const TouchArea* area : areas_) {
        const Rect reach = ReachOf(*area);
        if (reach.IsEmpty()) continue;
        const auto* widget = area->Owner().Get<Widget>();
        places_.taken.push_back(reach);
        places_.seen.push_back(widget ? reach.Within(PlaceOnScreen(*widget)) : reach);
    }
    return places_;
}

void Fingers::Pause(float seconds) {
    // A shorter pause does not cut a longer one that is still running.
    pause_ = std::max(pause_, seconds);
    isPauseSeen_ = false;
    for (Finger& finger : fingers_) Release(finger, true);
}

void Fingers::HearInput() {
    backReleased_ = false;
    wasClicked_ = false;
    // Nobody has seen yet what the pause is for: a stalled frame counts no more than others. Later ones do,
    // else a slow phone would take no touches for seconds.
    pause_ -= std::exchange(isPauseSeen_, true) ? Time::UnscaledDelta()
                                                : std::min(Time::UnscaledDelta(), LONGEST_FRAME);
    // The finger stays down without an object, so its later release makes no click.
    for (Finger& finger : fingers_)
        if (finger.touch.isDown && finger.touch.pressed && !finger.touch.pressed->IsShown()) EndPress(finger);
    // What follows a click waits for the next frame: only then the click has had its effect.
    for (InputEvent& event : Input::Take()) waiting_.push_back(std::move(event));
    while (!waiting_.empty() && !wasClicked_) {
        const InputEvent event = std::move(waiting_.front());
        waiting_.pop_front();
        Hear(event);
    }
    // Only those that have neither moved nor left meanwhile: a frame may take longer than a tap.
    if (!waiting_.empty()) return;
    for (Finger& finger : fingers_)
        if (finger.touch.isDown) Hold(finger);
}

void Fingers::Hear(const InputEvent& event) {
    if (event.finger < 0 || event.finger >= static_cast<int>(fingers_.size())) return;
    Finger& finger = fingers_[static_cast<size_t>(event.finger)];
    using Kind = InputEvent::Kind;
    switch (event.kind) {
        case Kind::Press:
            return Press(finger, event.place);
        case Kind::Move:
            return Move(finger, event.place);
        case Kind::Release:
            // The place of the release counts as a last move, so it can still begin a drag or
            // change what lies below.
            Move(finger, event.place);
            return Release(finger, false);
        case Kind::Cancel:
            return Release(finger, true);
        case Kind::Wheel:
            return Wheel(event.place, event.wheel);
        case Kind::Hover:
        case Kind::RightPress:
        case Kind::RightRelease:
        case Kind::Return:
            return;
        case Kind::KeyDown:
        case Kind::Text:
        case Kind::Composing:
            // IsLate is asked first, even when nothing is being written in, because it also
            // forgets the expected text.
            if (!IsLate(event) && writing_) writing_->Hear(event);
            return;
        case Kind::Back:
            // The first one only puts the keyboard away.
            if (writing_)
                writing_->StopWriting();
            else
                backReleased_ = true;
            return;
    }
}

void Fingers::ExpectLate(std::string text) {
    late_ = std::move(text);
    lateUntil_ = Time::UnscaledSinceStart() + LATE_TEXT;
}

bool Fingers::IsLate(const InputEvent& event) {
    if (late_.empty() || event.text.empty()) return false;
    const bool isLate = event.text == late_ && Time::UnscaledSinceStart() < lateUntil_;
    // A matching Composing event keeps the expected text, so that the Text event after it is held
    // back as well. Other text, or a match after the time is up, clears it and is passed on.
    if (!isLate || event.kind == InputEvent::Kind::Text) late_.clear();
    return isLate;
}

void Fingers::Press(Finger& finger, Vec2 place) {
    // A press that has had no release is cancelled before the finger is made anew.
    Release(finger, true);
    finger = Finger();
    current_ = &finger.touch;
    if (pause_ > 0) return;
    Object* object = TopmostAt(place);
    if (!object) object = PickInWorld(place);
    // Hold adds the same time again at the end of HearInput: with a frame of 0.03 seconds, held
    // goes from -0.03 to 0.
    finger.held = -Time::UnscaledDelta();  // this frame's time was before it
    finger.last = place;
    finger.touch.place = finger.touch.start = place;
    finger.touch.pressed = object;
    finger.touch.isDown = true;
    // This comes before the return below, so that a touch on nothing ends the writing too.
    if (writing_ && object != &writing_->Owner()) writing_->StopWriting();
    if (!object) return;
    finger.list = ListAround(object, {0, 0});
    if (finger.list) finger.list->Press(true);
    TellPress(*object, true);
}

void Fingers::Hold(Finger& finger) {
    // The long press is told just in the frame in which held crosses the delay. If nobody takes
    // it, wasLong stays false and the release may still click.
    const bool wasShort = finger.held < Touch::LongPressDelay();
    finger.held += Time::UnscaledDelta();
    Object* object = finger.touch.pressed.get();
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
    // Until a drag begins, last stays where the finger came down, so small steps add up: two moves
    // of 10 the same way make 20, which is past DRAG_START.
    const Vec2 way = (place - finger.last) / Screen::UNITS_PER_PIXEL;
    if (!finger.isDragging) {
        if (glm::length(way) >= DRAG_START) StartDrag(finger, *object, way);
        return;
    }
    finger.last = place;
    if (finger.list) finger.list->Drag(way);
    if (finger.touch.pressed) TellDrag(*object, way);
    // A listener may clear scrolls during the drag; the list is then let go for the rest of this
    // touch.
    if (finger.list && !finger.touch.scrolls) std::exchange(finger.list, nullptr)->Press(false);
}

// Only where something can be dragged; elsewhere a thumb that rolls still clicks.
void Fingers::StartDrag(Finger& finger, Object& object, Vec2 way) {
    // Set before anyone is told, so that a press which ends inside a listener also tells the end
    // of the drag. If neither a listener nor a list takes the drag, isDragging goes back to false,
    // while wasRolled stays.
    finger.wasRolled = finger.isDragging = true;
    bool isHeard = TellDragStart(object);
    const bool canScroll = finger.touch.pressed && finger.touch.scrolls;
    ScrollView* list = canScroll ? ListAround(&object, way, DRAG_START) : nullptr;
    if (finger.touch.pressed) isHeard |= TellDrag(object, way);
    finger.isDragging = isHeard || list;
    if (!finger.isDragging || !finger.touch.pressed) return;
    finger.last = finger.touch.place;
    // The list chosen at the press was only a guess without a direction, and gives way to the one
    // that follows this way.
    if (finger.list != list) {
        if (finger.list) finger.list->Press(false);
        if (list) list->Press(true);
        finger.list = list;
    }
    if (list) list->Drag(way);
}

void Fingers::EndPress(Finger& finger) {
    // Object and list are taken out of the finger before anyone is told, so a listener that brings
    // about another EndPress finds nothing left to end.
    Ref<Object> object = std::exchange(finger.touch.pressed, nullptr);
    if (Ref<ScrollView> list = std::exchange(finger.list, nullptr)) list->Press(false);
    if (!object) return;
    current_ = &finger.touch;
    TellPress(*object, false);
    if (finger.isDragging) TellDragEnd(*object);
}

void Fingers::Release(Finger& finger, bool cancelled) {
    if (!std::exchange(finger.touch.isDown, false)) return;
    finger.touch.isLifted = !cancelled;
    Ref<Object> object = finger.touch.pressed;
    const Vec2 place = finger.touch.place;
    if (object && finger.isDragging && !cancelled) {
        current_ = &finger.touch;
        // The drop is told before EndPress, and so before the end of the drag.
        if (Object* below = TopmostAt(place, object.get())) TellDrop(*below, *object);
    }
    // A finger that went far enough for a drag that nobody took clicks only if it is lifted over
    // the same object.
    const bool isClick = !cancelled && !finger.isDragging && !finger.wasLong && object &&
                         (!finger.wasRolled || IsAt(*object, place));
    EndPress(finger);
    if (!isClick || !finger.touch.isClick || !object->IsShown()) return;
    // EndPress has cleared it, but those who hear the click may ask for it.
    finger.touch.pressed = object;
    wasClicked_ = true;
    const double now = Time::UnscaledSinceStart();
    // Measured from the click just before: after clicks at 1.0 and 1.2 seconds, one at 1.5 is
    // repeated too, one at 1.6 is not.
    finger.touch.isRepeated = clicked_ == object && now - clickedAt_ < REPEATED;
    clicked_ = object;
    clickedAt_ = now;
    // Asked before the click is told, since its listeners may take the object out of its panel.
    const bool isOnScreen = object->GetAbove<Panel>();
    if (TellClick(*object) && isOnScreen) PlayCue(Cue::Click);
}

bool Fingers::IsAt(const Object& object, Vec2 place) const {
    const Object* top = TopmostAt(place);
    return (top ? top : PickInWorld(place)) == &object;
}

void Fingers::Wheel(Vec2 place, float notches) {
    ScrollView* list = ListAround(TopmostAt(place), {0, notches});
    if (!list) return;
    // Two notches give -120: an upright list is dragged by (0, -120), one that only moves sideways
    // by (120, 0).
    const float way = -notches * WHEEL_STEP;
    list->Press(true);
    list->Drag(list->CanMoveVertically() ? Vec2(0, way) : Vec2(-way, 0));
    list->Press(false);
}
