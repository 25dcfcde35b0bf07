#pragma once

#include "engine/toolkit/touch/touch.h"

// A round pad for the thumb that walks; other fingers keep their buttons. It leads from the middle of its
// object to where the thumb is, at once and however far that has slid.
class Joystick : public TouchArea, public TouchListener {
public:
    // From the middle, 1 at the rim; 0, 0 at rest.
    Vec2 Displacement() const { return displacement_; }
    // The same on the ground: x to the right, z away from the one who looks.
    Vec3 Direction() const { return {displacement_.x, 0, displacement_.y}; }
    // Back to rest until it is touched anew.
    void Reset();

    void Frame() override;
    void Hidden() override;
    void OnTouchPress(bool down) override;

    static constexpr int ORDER = -60;  // before those who ask

private:
    void Lead(Vec2 displacement);

    Ref<Object> knob;
    float range = 64;      // layout pixels to the rim
    float restful = 0.1f;  // nearer to the middle counts as rest
    const Touch* thumb_ = nullptr;
    Vec2 displacement_{0};

public:
    FIELDS_OF(Joystick, TouchArea, knob, range, restful)
};
