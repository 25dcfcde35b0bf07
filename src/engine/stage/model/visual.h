#pragma once

#include <cmath>
#include <vector>

#include "engine/draw/mesh.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/camera/eye.h"

class Panel;

// A colour on the way from one to the other, which is reached with a share of 1.
inline Color Mix(const Color& a, const Color& b, float share) {
    return {std::lerp(a.r, b.r, share), std::lerp(a.g, b.g, share), std::lerp(a.b, b.b, share),
            std::lerp(a.a, b.a, share)};
}

// Anything on the stage that can be seen. Each camera asks it to paint itself into the camera's mesh, from
// the far end to the near one.
//
// Below a panel it belongs to the 2D screen: it is shown by that panel, right above its widgets, with the
// panel's depth, alpha and clipping, and by no camera of the world.
class Visual : public Component {
public:
    // Painted in this order, whatever the distance.
    enum class Pass { Backdrop, Ground, Standing };

    Visual();
    ~Visual() override;

    virtual Pass GetPass() const { return Pass::Standing; }
    // What is further away is painted first.
    virtual float Distance(const Eye& eye) const;
    // Places are those of the world.
    virtual void Paint(Mesh& mesh, const Eye& eye) = 0;

    // The panel that shows it, or null.
    const Panel* GetPanel() const;

    // Higher ones lie on top; for a flat camera also among panels, right above those of this depth.
    int Depth() const { return depth; }
    void SetDepth(int depth) { this->depth = depth; }

    static const std::vector<Visual*>& All();

protected:
    int depth = 0;

private:
    mutable Ref<const Panel> panel_;
    mutable uint32_t panelOf_ = ~0u;  // the state of the tree for which that was looked up

public:
    FIELDS(Visual, depth)
};
