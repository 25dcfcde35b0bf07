/*
 * Adds a small turn each frame, measured by unscaled time, so frame rate does not matter.
 */
#include "ui/pieces/stage/turning.h"

#include "engine/scene/object.h"
#include "engine/time/clock.h"

COMPONENT(Turning)

void Turning::Frame() {
    const float angle = glm::radians(degrees * Time::UnscaledDelta());
    Owner().SetRotation(Turned(-angle) * Owner().Rotation());
}
