/*
 * Paints a figure's foot, and a light beneath it, as quads turned to the eye. Show picks pictures
 * and width, and until it has found one Paint does nothing. The place follows the figure's steps,
 * not its hops.
 */
#include "engine/stage/model/foot.h"

#include <algorithm>

#include "engine/draw/mesh.h"
#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"

COMPONENT(Foot)

void Foot::Show(std::string_view sprite, float width) {
    constexpr float WIDER = 1.1f;
    atlas_ = Atlas::Named("Feet");
    art_ = atlas_ ? atlas_->Find(sprite) : nullptr;
    light_ = atlas_ ? atlas_->Find("foot_light") : nullptr;
    model_ = Owner().Get<Model>();
    width_ = width;
    if (width > 0) return;
    // Here width_ starts from 0, so the widest card decides: 1 wide gives a foot of 1.1.
    for (const Card* card : Owner().GetAllBelow<Card>()) width_ = std::max(width_, card->Size().x * WIDER);
}

void Foot::Paint(Mesh& mesh, const Eye& eye) {
    constexpr float BEHIND = 0.42f;  // share of its height that lies before the figure
    if (!art_) return;
    const Mat4& own = Owner().WorldMatrix();
    const float growth = model_ ? model_->Growth() : 1;
    const Vec3 across = eye.right * (width_ / 2 * glm::length(Vec3(own[0])) * growth);
    // The whole height, while `across` is half the width: 1.2 wide with a picture of 60 by 20
    // gives 0.4.
    const Vec3 high = eye.up * (glm::length(across) * 2 * art_->size.y / art_->size.x);
    // It lies there before its figure comes out of the ground.
    const Vec3 step = model_ ? model_->Step() + Vec3(0, model_->Depth(), 0) : Vec3(0);
    const Vec3 middle = Vec3(own[3]) + step + high * (0.5f - BEHIND);
    const Color color(1, 1, 1, alpha_ * (model_ ? model_->GetPose().alpha : 1));
    auto paint = [&](const SpriteArt& art) {
        // Measured against the foot's picture, so a light with twice its pixels comes out twice as
        // large.
        const Vec2 larger = art.size / art_->size;
        const Vec3 right = across * larger.x, up = high * (larger.y / 2);
        const Vec3 corners[4] = {middle - right - up, middle + right - up, middle + right + up,
                                 middle - right + up};
        mesh.AddQuad(art.texture, corners, art.uv, color);
    };
    // Goes first, so that the foot covers it.
    if (isLit_ && light_) paint(*light_);
    paint(*art_);
}
