#pragma once

#include <string_view>

#include "engine/draw/picture/atlas.h"
#include "engine/stage/model/visual.h"

class Model;

// The round foot on which a cut-out figure stands. It stays on the ground while the figure hops.
class Foot : public Visual {
public:
    // As wide as said, or as the figure of its object asks.
    void Show(std::string_view sprite, float width = 0);
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // A light falls on the ground around it, or no longer.
    void SetLit(bool isLit) { isLit_ = isLit; }

    Pass GetPass() const override { return Pass::Ground; }
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    const SpriteArt* art_ = nullptr;
    const SpriteArt* light_ = nullptr;
    AtlasRef atlas_;
    Ref<Model> model_;
    float width_ = 1, alpha_ = 1;
    bool isLit_ = false;
};
