/*
 * Points the object at its target's world position whenever Frame runs.
 */
#include "core/util/look_at.h"

COMPONENT(LookAt)

void LookAt::Frame() {
    if (!target) return;
    Vec3 way = target->WorldPosition() - Owner().WorldPosition();
    if (glm::dot(way, way) < 1e-12f) return;
    way = glm::normalize(way);
    // Looking almost straight up or down, the usual up would lie along the way.
    Vec3 up = std::abs(way.y) > 0.999f ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
    Owner().SetWorldRotation(glm::quatLookAtLH(way, up));
}
