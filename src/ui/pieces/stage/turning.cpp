#include "ui/pieces/stage/turning.h"

#include "engine/scene/object.h"
#include "engine/time/clock.h"

COMPONENT(Turning)

void Turning::Frame() {
    const float angle = glm::radians(degrees * Time::UnscaledDelta());
    Owner().SetRotation(glm::angleAxis(-angle, Vec3(0, 0, 1)) * Owner().Rotation());
}
