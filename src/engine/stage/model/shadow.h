#pragma once

#include "engine/stage/model/visual.h"

// A soft shadow on the ground below a figure. It shrinks when the figure leaves the ground.
class Shadow : public Visual {
public:
    void SetWidth(float width) { this->width = width; }

    Pass GetPass() const override { return Pass::Ground; }
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    float width = 1;
    float strength = 0.5f;

public:
    FIELDS_OF(Shadow, Visual, width, strength)
};
