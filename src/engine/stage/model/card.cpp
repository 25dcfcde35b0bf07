/*
 * Paints a picture as a quad that faces the eye or lies on the ground, posed, turned and tinted by
 * the Model above it, if there is one. Paint takes the sprite from Art and the corners from Place,
 * then cuts off the share that the ground hides. The sprite is searched at first need and kept.
 */
#include "engine/stage/model/card.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/object.h"
#include "engine/stage/model/model.h"

COMPONENT(Card)

namespace {

// Keeps the parts of a figure in order without letting another figure between them.
constexpr float ORDER_STEP = 1e-4f;

// Moves the lower edge up to where the ground is seen.
float Bury(Card::Corners& corners, const Vec3& ground, const Vec3& up) {
    const float low = glm::dot(corners[0] - ground, up), high = glm::dot(corners[3] - ground, up);
    // With the lower edge 0.25 below the ground and the upper one 0.75 above, a quarter is hidden.
    // The small minimum keeps a card without height from dividing by zero.
    const float hidden = std::clamp(-low / std::max(high - low, 1e-6f), 0.0f, 1.0f);
    corners[0] = glm::mix(corners[0], corners[3], hidden);
    corners[1] = glm::mix(corners[1], corners[2], hidden);
    return hidden;
}

}  // namespace

void Card::Created() {
    model_ = Owner().GetAbove<Model>();
}

void Card::SetSprite(std::string name) {
    if (sprite == name) return;
    sprite = std::move(name);
    searched_ = false;
}

void Card::SetArt(const SpriteArt* art, AtlasRef atlas) {
    atlas_ = std::move(atlas);
    art_ = art;
    // Art now gives this picture without a search, until SetSprite gets a name that differs from
    // `sprite`.
    searched_ = true;
}

const SpriteArt* Card::Art() const {
    // A search that found nothing counts as well, so it is not repeated with every frame.
    if (!std::exchange(searched_, true)) {
        if (!atlas_) atlas_ = Atlas::Named(atlas);
        art_ = atlas_ ? atlas_->Find(sprite) : nullptr;
    }
    return art_;
}

Vec2 Card::Size() const {
    if (width > 0) return {width, height};
    const SpriteArt* art = Art();
    // A picture of 30 by 60 at height 1 is 0.5 wide; without a picture the card counts as square.
    return {art && art->size.y > 0 ? height * art->size.x / art->size.y : height, height};
}

float Card::Distance(const Eye& eye) const {
    // All parts measure from the figure's place, so only their order parts them: order 2 comes
    // 0.0002 nearer.
    const Object& place = model_ ? model_->Owner() : Owner();
    return eye.Distance(place.WorldPosition()) - float(order) * ORDER_STEP;
}

float Card::Place(Corners& corners, const Eye& eye) const {
    const Vec2 size = Size();
    // A pivot of (0.5, 0) and a size of 2 by 3 put the corners from (-1, 0) to (1, 3).
    const Vec2 low = -pivot * size;
    Vec2 points[4] = {low, {low.x + size.x, low.y}, low + size, {low.x, low.y + size.y}};
    const Mat4& own = Owner().WorldMatrix();
    if (lying) {
        // Up in the picture is the way that the object looks, or away from the eye.
        Vec3 across(own[0]), along(own[2]);
        if (round) {
            across = eye.right * glm::length(across);
            along = Vec3(-eye.right.z, 0, eye.right.x) * glm::length(along);
        }
        for (int i = 0; i < 4; ++i) corners[i] = Vec3(own[3]) + across * points[i].x + along * points[i].y;
        return 0;
    }
    const Object& root = model_ ? model_->Owner() : Owner();
    const Mat4& base = root.WorldMatrix();
    Vec3 foot(base[3]);
    Affine figure;
    float facing = 1;
    if (model_) {
        Pose pose = model_->GetDrawnPose();
        if (!eye.flat) {
            foot += model_->Step();
            // Step has already moved the foot by this, along the way the object looks; left in, it
            // would count twice.
            pose.offset.x = 0;
        }
        figure = pose.GetAffine(model_->Height());
        facing = model_->Facing(eye.right);
        if (&root != &Owner()) {
            const Affine part = Affine::Of(glm::inverse(base) * own);
            // First into the figure's own plane, then through the pose below, so that parts move
            // with the whole.
            for (Vec2& point : points) point = part(point);
        }
    }
    const Vec3 scale =
        Vec3(glm::length(Vec3(base[0])), glm::length(Vec3(base[1])), 0) * (model_ ? model_->Growth() : 1);
    Vec3 right = eye.right * (scale.x * facing), up = eye.up * scale.y;
    if (eye.flat) {
        up = Vec3(base[1]);
        // The object's own up, turned a quarter and brought to the width's scale: (0, 2, 0) with
        // scales 3 and 2 gives (3, 0, 0).
        right = Vec3(up.y, -up.x, 0) * (scale.x / std::max(scale.y, 1e-6f)) * facing;
    }
    for (int i = 0; i < 4; ++i) {
        const Vec2 point = figure(points[i]);
        corners[i] = foot + right * point.x + up * point.y;
    }
    const float depth = model_ && !eye.flat ? model_->Depth() : 0;
    return depth > 0 ? Bury(corners, foot + Vec3(0, depth, 0), eye.up) : 0;
}

void Card::Paint(Mesh& mesh, const Eye& eye) {
    const SpriteArt* art = Art();
    if (!art) return;
    Rect uv = art->uv;
    if (mirror) std::swap(uv.min.x, uv.max.x);
    Corners corners;
    const float hidden = Place(corners, eye);
    if (hidden >= 1) return;
    // The picture loses the same share as the quad; otherwise it would be squeezed instead of cut.
    uv.min.y = std::lerp(uv.min.y, uv.max.y, hidden);
    Color tint = color;
    float flash = 0;
    if (model_ && !lying) {
        const Pose& pose = model_->GetPose();
        const Color& whole = model_->GetColor();
        tint = {tint.r * whole.r, tint.g * whole.g, tint.b * whole.b, tint.a * whole.a * pose.alpha};
        flash = pose.flash;
    }
    static const Material plain;
    const MaterialRef& shown = model_ && model_->GetMaterial() ? model_->GetMaterial() : material;
    mesh.AddQuad(art->texture, corners, uv, (shown ? *shown : plain).GetInk(tint, flash));
}

Vec2 SizeOfCards(const Object& figure, bool hiddenToo) {
    // Never zero, even without cards; Model::Height takes 0 for not yet measured.
    Vec2 size(0.01f);
    for (const Card* card : figure.GetAllBelow<Card>(hiddenToo)) size = glm::max(size, card->Size());
    return size;
}
