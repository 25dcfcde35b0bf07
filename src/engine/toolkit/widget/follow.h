#pragma once

#include <functional>
#include <optional>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

// Keeps its object, on the 2D screen, over a point of the 3D world: gauges over heads, floating texts.
class Follow : public Component {
public:
    void SetTarget(Object* target);
    // The target stands on this one and is seen right above it, however the camera leans.
    void SetFoot(Object* foot) { foot_ = foot; }
    // Over a place, whoever goes there or leaves.
    void SetPoint(const Vec3& point) { point_ = point; }
    // Stays where the target is now, though the camera may move, until it is let go.
    void Hold(bool isHeld);
    // Layout pixels beside the point.
    void SetOffset(Vec2 offset) { this->offset = offset; }
    // The point is in front of the camera and on the screen.
    bool IsVisible() const { return visible_; }
    // Places the object now, not only at the end of the frame.
    void Settle();

    // Where a point of the 3D world is seen: place on the 2D screen (world units); false when it lies
    // behind the camera. Filled in by the stage.
    using Projection = std::function<bool(const Vec3& point, int layer, Vec2& place)>;
    static void SetProjection(Projection projection);
    static const Projection& GetProjection();

    static constexpr int ORDER = 1000;
    void Shown() override;
    void AfterFrame() override;

private:
    Ref<Object> target, foot_;
    Vec2 offset{0};
    bool hideWhenUnseen = true;  // with alpha, so that it goes on following
    std::optional<Vec3> point_;
    struct Held {
        Vec3 target, foot;
    };
    std::optional<Held> held_;
    bool visible_ = false;
    bool isHidden_ = false;

public:
    FIELDS(Follow, OPTIONAL(target), offset, hideWhenUnseen)
};
