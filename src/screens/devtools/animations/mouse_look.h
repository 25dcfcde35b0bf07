#pragma once

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// While it is enabled, the mouse turns its object.
class MouseLook : public Component {
public:
    void Shown() override;
    void Frame() override;

private:
    float speed = 60;     // degrees for half the height of the screen
    float steepest = 80;  // degrees up or down
    Vec2 last_{0};

    FIELDS(MouseLook, speed, steepest)
};
