/*
 * Keeps the ground around a visitor stocked with creatures. Populate first removes those that
 * stand too near to the visitor or to a way, then draws random points and stands new ones up where
 * the tests pass, until the list is full or the tries run out.
 */
#include "screens/world/walk/habitat.h"

#include <algorithm>

#include "engine/stage/ground/ground.h"

namespace {

float DistanceTo(const Habitat::Way& way, const Vec3& place) {
    const Vec3 whole = way.to - way.from;
    const float length = glm::dot(whole, whole);
    // The nearest point of the way, held between its ends: 12 along a way of 10 gives 1.2, which
    // becomes 1. A way without length counts as a point.
    const float share =
        length > 0 ? std::clamp(glm::dot(place - way.from, whole) / length, 0.0f, 1.0f) : 0.0f;
    return glm::distance(place, way.from + whole * share);
}

}  // namespace

void Populate(const Habitat& habitat, std::vector<Ref<Object>>& creatures,
              const std::function<bool(const Vec3& place)>& isClear,
              const std::function<Object*(const Vec3& place)>& make) {
    constexpr int TRIES = 10'000;
    constexpr float SHY = 5, BESIDE_WAYS = 2.5f, APART = 1.5f;
    auto isInTheWay = [&](const Vec3& place) {
        return std::ranges::any_of(
            habitat.ways, [&](const Habitat::Way& way) { return DistanceTo(way, place) < BESIDE_WAYS; });
    };
    std::erase_if(creatures, [&](const Ref<Object>& creature) {
        const bool flees =
            creature && (glm::distance(creature->WorldPosition(), habitat.visitor) < habitat.shyness ||
                         isInTheWay(creature->WorldPosition()));
        if (flees) creature->Destroy();
        return flees || !creature;
    });
    auto isTaken = [&](const Vec3& place) {
        return std::ranges::any_of(creatures, [&](const Ref<Object>& creature) {
            return creature && glm::distance(creature->WorldPosition(), place) < APART;
        });
    };
    int patience = 400;  // then it is too crowded to choose
    const Ground* ground = Ground::Current();
    for (int i = 0; ground && i < TRIES && static_cast<int>(creatures.size()) <= habitat.most; ++i) {
        const auto place = ground->RandomPoint(habitat.centre, habitat.range);
        if (!place || glm::distance(*place, habitat.visitor) < SHY || isInTheWay(*place) || isTaken(*place))
            continue;
        // This is asked last, and only 400 refusals are respected; after them any place that
        // passed the tests above will do.
        if (patience > 0 && !isClear(*place)) {
            --patience;
            continue;
        }
        if (Object* made = make(*place)) creatures.emplace_back(made);
    }
}
