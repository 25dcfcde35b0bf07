#pragma once

#include <string>

#include "engine/draw/picture/atlas.h"
#include "engine/stage/model/material.h"
#include "engine/stage/model/visual.h"

class Model;

// A picture that stands on the stage and always shows its face to the one who looks. Part of a figure when
// there is a Model above it: then it keeps its place in the figure, whatever that does.
class Card : public Visual {
public:
    void SetSprite(std::string name);
    void SetArt(const SpriteArt* art, AtlasRef atlas);  // a sprite that is at hand already
    void SetColor(const Color& color) { this->color = color; }
    const Color& GetColor() const { return color; }
    void SetMaterial(MaterialRef material) { this->material = std::move(material); }
    const MaterialRef& GetMaterial() const { return material; }
    // Width and height in the units of its object.
    Vec2 Size() const;
    // Where the picture's corners lie in the world, from the lower left one against the clock. The ground may
    // hide it from below: answers for the share that it does.
    using Corners = Vec3[4];
    float Place(Corners& corners, const Eye& eye) const;

    Pass GetPass() const override { return lying ? Pass::Ground : Pass::Standing; }
    float Distance(const Eye& eye) const override;
    void Paint(Mesh& mesh, const Eye& eye) override;
    void Created() override;

private:
    const SpriteArt* Art() const;

    std::string atlas;
    std::string sprite;
    float height = 1;
    float width = 0;      // 0: as the picture's shape asks
    Vec2 pivot{0.5f, 0};  // the point of the picture that lies on its object's place
    int order = 0;        // within a figure: higher ones in front
    bool lying = false;   // flat on the ground
    bool round = false;   // a lying one that looks alike from all sides
    bool mirror = false;
    Color color;
    MaterialRef material;

    Ref<Model> model_;
    mutable AtlasRef atlas_;
    mutable const SpriteArt* art_ = nullptr;
    mutable bool searched_ = false;

public:
    FIELDS_OF(Card, Visual, atlas, sprite, height, width, pivot, order, lying, round, mirror, color, material)
};

// How wide and high the largest cards of a figure are.
Vec2 SizeOfCards(const Object& figure, bool hiddenToo = true);
