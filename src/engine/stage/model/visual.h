#pragma once

#include <vector>

#include "engine/draw/mesh.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/stage/camera/eye.h"

// Anything on the stage that can be seen. Each camera asks it to paint itself into the camera's mesh, from
// the far end to the near one.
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

    // Among panels: it lies right above those of this depth. See DrawList.
    int Depth() const { return depth; }
    void SetDepth(int depth) { this->depth = depth; }

    static const std::vector<Visual*>& All();

protected:
    int depth = 0;

public:
    FIELDS(Visual, depth)
};
