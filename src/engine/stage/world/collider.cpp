/*
 * Finds the object in the world that lies under a touch. At asks the cameras from the topmost
 * down, sends a ray through the place and keeps the nearest box that Meets reports. Colliders
 * enter and leave a common list as they are made and destroyed, and At is handed to Touch when the
 * program starts.
 */
#include "engine/stage/world/collider.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <ranges>
#include <vector>

#include "engine/all_of.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/panel.h"

COMPONENT(Collider)

namespace {

// Written only when At finds something; after a miss it still holds the earlier point.
Vec3 touchedPoint{0};

// What stands below a panel is touched through that panel's own areas.
bool IsInWindow(const Object& object) {
    const Panel* panel = object.GetAbove<Panel>();
    return panel && !panel->IsInWorld();
}

}  // namespace

Collider::Collider() {
    AllOf<Collider>().push_back(this);
}

Collider::~Collider() {
    std::erase(AllOf<Collider>(), this);
}

float Collider::Meets(const Ray& ray) const {
    // Seen from the box, which then stands upright; distances along the ray stay the same.
    const Mat4 inside = glm::inverse(Owner().WorldMatrix());
    const Vec3 start = Vec3(inside * Vec4(ray.start, 1)) - center;
    const Vec3 way = Vec3(inside * Vec4(ray.direction, 0));
    // Starting at 0 ignores what lies behind the ray; a start inside the box gives 0.
    float in = 0, out = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis) {
        const float half = std::abs(size[axis]) / 2;
        // Parallel to these two sides, where dividing would fail: it misses if it starts outside
        // them, otherwise this axis sets no limit.
        if (std::abs(way[axis]) < 1e-9f) {
            if (std::abs(start[axis]) > half) return -1;
            continue;
        }
        // Where the ray crosses the two sides. With a half size of 0.5, a start at -3 and a way of
        // 1 these are 2.5 and 3.5, so it enters at 2.5.
        const float a = (-half - start[axis]) / way[axis], b = (half - start[axis]) / way[axis];
        in = std::max(in, std::min(a, b));
        out = std::min(out, std::max(a, b));
    }
    return in <= out ? in : -1;
}

Object* Collider::At(Vec2 place) {
    // What was drawn last lies above; of equal cameras that is the newest.
    std::vector<Camera*> cameras;
    for (Camera* camera : Camera::All() | std::views::reverse)
        if (camera->IsRunning() && !camera->Target()) cameras.push_back(camera);
    // The sort must be stable, or the reversed order of equal cameras would be lost.
    std::ranges::stable_sort(cameras, std::greater(), &Camera::Depth);
    for (const Camera* camera : cameras) {
        const Ray ray = camera->RayAt(place);
        const Collider* nearest = nullptr;
        float shortest = std::numeric_limits<float>::max();
        for (const Collider* collider : AllOf<Collider>()) {
            if (!collider->IsRunning() || !camera->Sees(collider->Owner())) continue;
            const float distance = collider->Meets(ray);
            // The search for a panel comes last, only for a box that would win. At equal distance
            // the earlier collider stays.
            if (distance < 0 || distance >= shortest || IsInWindow(collider->Owner())) continue;
            nearest = collider;
            shortest = distance;
        }
        // Such a camera ends the search even when its ray hits nothing, so what lies behind it
        // can't be touched.
        if (!nearest && camera->HidesOthers()) return nullptr;
        if (!nearest) continue;
        touchedPoint = ray.At(shortest);
        return &nearest->Owner();
    }
    return nullptr;
}

const Vec3& Collider::TouchedPoint() {
    return touchedPoint;
}

[[maybe_unused]] static const bool picksForWidgets = (Touch::SetWorldPicker(&Collider::At), true);
