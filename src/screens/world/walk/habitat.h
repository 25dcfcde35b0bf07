#pragma once

#include <functional>
#include <vector>

#include "engine/maths.h"
#include "engine/scene/object.h"

// Where creatures live on a map, and how many.
struct Habitat {
    Vec3 centre{0};
    float range = 28;
    int most = 20;      // it is full with one more
    Vec3 visitor{0};    // who walks there
    float shyness = 4;  // whoever is nearer to the visitor is gone
    struct Way {
        Vec3 from, to;
    };
    std::vector<Way> ways = {};  // that are kept free
};

// Fills it up, and clears the ground around the visitor, who shall see them come. They prefer clear places,
// as long as it is not too crowded to choose. `make` stands one up at a place, or answers null.
void Populate(const Habitat& habitat, std::vector<Ref<Object>>& creatures,
              const std::function<bool(const Vec3& place)>& isClear,
              const std::function<Object*(const Vec3& place)>& make);
