#pragma once

#include "engine/draw/picture/atlas.h"
#include "engine/record/fields.h"
#include "engine/stage/model/visual.h"

// A star of paper that bursts open behind whoever was hit hard, as large as its figure asks, and goes by
// itself.
class PaperBurst : public Visual {
public:
    // Behind every figure, and behind the foot of its own.
    Pass GetPass() const override { return Pass::Ground; }
    float Distance(const Eye& eye) const override { return Visual::Distance(eye) + 1; }
    void Created() override;
    void Frame() override;
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    float width = 1.95f;  // when it is open
    float stays = 0.6f;   // seconds

    const SpriteArt* art_ = nullptr;
    AtlasRef atlas_;
    float age_ = 0;

public:
    FIELDS_OF(PaperBurst, Visual, width, stays)
};
