#include "screens/world/walk/habitat.h"

#include "engine/stage/ground/ground.h"

void Populate(const Habitat& habitat, std::vector<Ref<Object>>& creatures,
              const std::function<Object*(const Vec3& place)>& make) {
    constexpr int TRIES = 10'000;
    constexpr float SHY = 5, TOO_NEAR = 2.5f;
    std::erase_if(creatures, [&](const Ref<Object>& creature) {
        const bool flees = creature && glm::distance(creature->WorldPosition(), habitat.visitor) < TOO_NEAR;
        if (flees) creature->Destroy();
        return flees || !creature;
    });
    const Ground* ground = Ground::Current();
    for (int i = 0; ground && i < TRIES && static_cast<int>(creatures.size()) <= habitat.most; ++i) {
        const auto place = ground->RandomPoint(habitat.centre, habitat.range);
        if (!place || glm::distance(*place, habitat.visitor) < SHY) continue;
        if (Object* made = make(*place)) creatures.emplace_back(made);
    }
}
