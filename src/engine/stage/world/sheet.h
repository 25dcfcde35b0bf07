#pragma once

#include <string>

#include "engine/draw/picture/texture.h"
#include "engine/stage/model/visual.h"

// A painted cloth behind the stage. It always faces whoever looks and fills the height of the picture;
// turning the camera draws it to the side, and it has no end there.
class Sheet : public Visual {
public:
    Pass GetPass() const override { return Pass::Backdrop; }
    // All hang at the far end; of several in one place the one of higher depth is seen.
    float Distance(const Eye& eye) const override { return eye.far - static_cast<float>(depth); }
    void Paint(Mesh& mesh, const Eye& eye) override;
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Its ground begins so much further down: it grows from its upper edge, and below 1 it hangs higher
    // instead.
    void SetReach(float reach);
    float Horizon() const { return horizon; }
    const TextureRef& GetTexture();

private:
    std::string texture;  // by name, from the loaded bundles
    float drift = 4;      // layout pixels for each degree of a turn
    float horizon = 196;  // where the painted ground begins, in layout pixels from its upper edge
    TextureRef texture_;
    float alpha_ = 1;
    float growth_ = 1, higher_ = 0;  // the latter as a share of the picture's height

public:
    FIELDS_OF(Sheet, Visual, texture, drift, horizon)
};
