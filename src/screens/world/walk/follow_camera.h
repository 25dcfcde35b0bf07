#pragma once

#include <cmath>

#include "engine/scene/object.h"
#include "engine/time/clock.h"

// How a camera follows somebody who walks. It looks a little ahead.
inline Vec3 Ahead(const Object& walker) {
    return walker.WorldPosition() + walker.WorldRotation() * Vec3(0, 0, 1);
}
// The share of its way that it goes in this frame, when it goes `smoothSpeed` of it each sixtieth of a
// second.
inline float CameraShare(float smoothSpeed) {
    constexpr float FRAMES = 60;
    return 1 - std::pow(1 - smoothSpeed, Time::Delta() * FRAMES);
}
