#pragma once

#include "engine/stage/model/visual.h"

class Card;
class Model;

// A soft shadow on the ground below a figure. It shrinks when the figure leaves the ground.
class Shadow : public Visual {
public:
    void SetWidth(float width) { this->width = width; }

    Pass GetPass() const override { return Pass::Ground; }
    void Paint(Mesh& mesh, const Eye& eye) override;
    void Created() override;

private:
    Ref<Model> model_;  // whose shadow it is, or of which card
    Ref<const Card> card_;
    float width = 1;
    float strength = 0.5f;

public:
    FIELDS_OF(Shadow, Visual, width, strength)
};
