#pragma once

#include <optional>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/maths.h"
#include "engine/scene/ref.h"

class Camera;
class Card;
class Object;

// Trees and other things of a map that hide a part of somebody. They are gone while one walks behind them:
// even as glass they would be a blot on the figure.
class SeeThrough {
public:
    void Collect(const Object& scenery);
    // Once a frame.
    void Show(const Vec3& walker);
    // A tree that is not gone hides most of a figure at this place, which has that room on the screen.
    bool Hides(const Vec3& place, const Rect& seen) const;
    // Its picture on the screen, from the lower left corner to the upper right one; none behind the camera.
    static std::optional<Rect> PlaceOf(const Card& card, const Camera& camera);
    // So near to the camera that its foot is out of sight.
    static bool IsCutOff(const Vec3& place, const Vec3& walker);

private:
    std::vector<Ref<Card>> tall_;
};
