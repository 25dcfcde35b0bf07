#pragma once

#include <vector>

#include "engine/maths.h"
#include "engine/scene/ref.h"

class Card;
class Object;

// Trees and other tall things of a map, which turn to glass while somebody walks behind them.
class SeeThrough {
public:
    void Collect(const Object& scenery);
    // Once a frame.
    void Show(const Vec3& walker);

private:
    std::vector<Ref<Card>> tall_;
};
