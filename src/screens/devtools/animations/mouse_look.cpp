/*
 * Turns its object by how far the mouse has moved since the last frame, with a limited tilt and no
 * roll.
 */
#include "screens/devtools/animations/mouse_look.h"

#include <algorithm>

#include "engine/draw/input.h"
#include "engine/scene/object.h"

COMPONENT(MouseLook)

void MouseLook::Shown() {
    // Without this the first frame would take the mouse's whole position for a movement.
    last_ = Input::MousePlace();
}

void MouseLook::Frame() {
    const Vec2 way = Input::MousePlace() - last_;
    last_ += way;
    const Vec3 ahead = Owner().Rotation() * Vec3(0, 0, 1);
    const float turn = glm::atan(ahead.x, ahead.z) + glm::radians(way.x * speed);
    const float tilt = std::clamp(glm::asin(std::clamp(-ahead.y, -1.0f, 1.0f)) - glm::radians(way.y * speed),
                                  -glm::radians(steepest), glm::radians(steepest));
    Owner().SetRotation(glm::angleAxis(turn, Vec3(0, 1, 0)) * glm::angleAxis(tilt, Vec3(1, 0, 0)));
}
