#pragma once

#include <optional>
#include <vector>

#include "engine/draw/shapes.h"
#include "engine/maths.h"
#include "engine/scene/ref.h"

class Camera;
class Card;
class Object;
class UnitModel;

// Trees and other things of a map that hide a part of somebody. They are gone while one walks behind them:
// even as glass they would be a blot on the figure. So are trees that stand nearer than the walker and would
// fill a side of the picture, plants before everybody else, and hedges, stones and lamps before summoners.
// The last two stay away a moment longer, so that they do not blink while somebody runs by.
class SeeThrough {
public:
    void Collect(const Object& scenery);
    // Once a frame.
    void Show(const Vec3& walker, const std::vector<UnitModel*>& others);
    // A tree that is not gone hides most of a figure at this place, which has that room on the screen.
    bool Hides(const Vec3& place, const Rect& seen) const;
    // A creature at this place would be seen: neither a widget nor anything that stays hides it, and it hides
    // none of the others.
    bool IsClear(const Vec3& place, const std::vector<UnitModel*>& others,
                 const std::vector<Rect>& widgets) const;
    // Its picture on the screen, from the lower left corner to the upper right one; none behind the camera.
    static std::optional<Rect> PlaceOf(const Card& card, const Camera& camera);
    // Where a figure is seen, about as wide as its head; empty behind the camera.
    static Rect PlaceOf(const UnitModel& figure, const Camera& camera);
    // So near to the camera that its foot is out of sight.
    static bool IsCutOff(const Vec3& place, const Vec3& walker);

private:
    enum class Kind { Tree, Hedge, Plant, Other };
    static Kind KindOf(const Object& thing, float height);
    struct Thing {
        Ref<Card> card;
        Kind kind;
        float stays = 0;  // away, for so many seconds more
    };
    std::vector<Thing> tall_;
};
