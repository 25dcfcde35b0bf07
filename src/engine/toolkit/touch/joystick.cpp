/*
 * Turns the place of the pressing finger into a displacement once per frame and moves the knob
 * along; a release or hiding brings both back to the middle.
 */
#include "engine/toolkit/touch/joystick.h"

#include "engine/scene/object.h"

COMPONENT(Joystick)

void Joystick::OnTouchPress(bool down) {
    Touch& touch = Touch::Current();
    touch.scrolls = false;
    thumb_ = down ? &touch : nullptr;
    if (!down) Lead({0, 0});
}

void Joystick::Reset() {
    thumb_ = nullptr;
    Lead({0, 0});
}

void Joystick::Hidden() {
    Reset();
    TouchArea::Hidden();
}

void Joystick::Frame() {
    if (!thumb_) return;
    const Vec3 place = glm::inverse(Owner().WorldMatrix()) * Vec4(thumb_->place, 0, 1);
    const Vec2 way = Vec2(place) / range;
    const float length = glm::length(way);
    // With a range of 64, 32 pixels give 0.5, 128 give 1, and 3 (0.047) count as rest.
    Lead(length < restful ? Vec2(0) : way / std::max(length, 1.0f));
}

void Joystick::Lead(Vec2 displacement) {
    displacement_ = displacement;
    if (knob) knob->SetPosition({displacement * range, knob->Position().z});
}
