#pragma once

#include <string>
#include <vector>

#include "engine/draw/picture/atlas.h"
#include "engine/stage/model/visual.h"

// Small things that grow or lie all over a piece of ground, below everything that stands there: tufts of
// grass, pebbles, fallen leaves. Each scene has its own order of them, always the same.
class Strewn : public Visual {
public:
    Pass GetPass() const override { return Pass::Ground; }
    float Distance(const Eye& eye) const override;
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    struct Piece {
        Vec3 place;
        float size;
        const SpriteArt* art;
    };
    void Strew();

    std::string atlas;
    std::vector<std::string> sprites;
    int count = 60;
    Vec2 area{40, 40};
    float height = 0.3f;
    float vary = 0.35f;  // how far their sizes differ
    int seed = 1;
    Color color;

    AtlasRef atlas_;
    std::vector<Piece> pieces_;  // the farthest first, seen from the front of the scene

public:
    FIELD_MARKS({.field = "count", .least = 0, .most = 1000})
    FIELDS_OF(Strewn, Visual, atlas, sprites, count, area, height, vary, seed, color)
};
