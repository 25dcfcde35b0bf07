/*
 * Turns sprites and textures into entries of a DrawList. A Sprite finds its art by name in an
 * atlas, fits it into its rectangle and adds it sliced, partly filled or as a clock face; a
 * TextureView adds a whole picture, a cropped one or one with round corners. Both look up what the
 * layout names on first need and keep it in a mutable member. Their setters skip Changed() when
 * nothing differs. ExpectPictures announces the pictures of a whole subtree to the Gpu beforehand.
 */
#include "engine/toolkit/widget/sprite.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/draw/draw_list.h"
#include "engine/draw/gpu/gpu.h"
#include "engine/scene/object.h"

COMPONENT(Sprite)
COMPONENT(TextureView)

namespace {

// The part of a clock face that has been passed after that share of an hour, out to the edge of the square.
void AddRadial(DrawList& list, const SpriteArt& art, const Rect& place, const Color& color, float amount) {
    constexpr int STEPS = 48;
    // The centre and STEPS + 1 points on the edge: 50 corners for 48 triangles.
    std::array<DrawList::Corner, STEPS + 2> corners;
    std::array<uint16_t, 3 * STEPS> indices;
    auto corner = [&](Vec2 share) {
        return DrawList::Corner{place.min + share * place.Size(), art.uv.min + share * art.uv.Size(), color};
    };
    corners[0] = corner({0.5f, 0.5f});
    for (int i = 0; i <= STEPS; ++i) {
        const float angle = amount * 2 * std::numbers::pi_v<float> * static_cast<float>(i) / STEPS;
        // Sine for x and cosine for y start at the top and go clockwise: an amount of 0.25 ends at
        // (1, 0), the middle of the right edge.
        const Vec2 way(std::sin(angle), std::cos(angle));
        // Dividing by the longer component moves the point from a circle out to the square: at 45
        // degrees (0.71, 0.71) becomes (0.5, 0.5), which is the corner at share (1, 1).
        corners[i + 1] = corner(Vec2(0.5f) + way * 0.5f / std::max(std::abs(way.x), std::abs(way.y)));
        // The last point has no successor to form a triangle with; going on would write past the
        // end of indices.
        if (i == STEPS) break;
        indices[3 * i] = 0;
        indices[3 * i + 1] = static_cast<uint16_t>(i + 1);
        indices[3 * i + 2] = static_cast<uint16_t>(i + 2);
    }
    list.AddTriangles(art.texture, corners, indices);
}

// A picture with round corners. Its rim fades within a pixel, else the corners would show steps.
void AddRounded(DrawList& list, const TextureRef& texture, const Rect& place, const Rect& uv,
                const Color& color, float radius) {
    // RIM is 52 points: the inner ring has the indices 0 to 51, the outer one 52 to 103, and
    // MIDDLE, 104, is the centre.
    constexpr int STEPS = 12, RIM = 4 * (STEPS + 1), MIDDLE = 2 * RIM;  // of a corner, and all around
    constexpr float FADE = 0.5f;                                        // to both sides
    std::array<DrawList::Corner, MIDDLE + 1> corners;
    std::array<uint16_t, 9 * RIM> indices;
    auto corner = [&](Vec2 point, float alpha) {
        // The outer ring lies half a pixel outside the place, so its share is clamped to stay
        // within uv.
        const Vec2 share = glm::clamp((point - place.min) / place.Size(), Vec2(0), Vec2(1));
        return DrawList::Corner{
            point, uv.min + share * uv.Size(), {color.r, color.g, color.b, color.a * alpha}};
    };
    // From the centre of the place to the centres of the corner arcs: (40, 20) for 100 x 60 with
    // radius 10.
    const Vec2 reach = place.Size() * 0.5f - radius;
    corners[MIDDLE] = corner(place.Centre(), 1);
    for (int i = 0; i < RIM; ++i) {
        const int quarter = i / (STEPS + 1), step = i % (STEPS + 1);
        const float angle =
            (static_cast<float>(quarter) + static_cast<float>(step) / STEPS) * std::numbers::pi_v<float> / 2;
        // Quarters run counterclockwise from the upper right, as the angle does, so each arc
        // bulges away from the middle.
        const Vec2 side(quarter == 0 || quarter == 3 ? 1 : -1, quarter < 2 ? 1 : -1);
        const Vec2 way(std::cos(angle), std::sin(angle));
        corners[i] = corner(place.Centre() + side * reach + way * (radius - FADE), 1);
        corners[RIM + i] = corner(place.Centre() + side * reach + way * (radius + FADE), 0);
        const int next = (i + 1) % RIM;
        // One wedge from the centre to the inner ring, then two triangles for the fading strip
        // between the rings.
        const int triangles[] = {MIDDLE, i, next, i, RIM + i, RIM + next, i, RIM + next, next};
        std::ranges::copy(triangles, indices.begin() + 9 * i);
    }
    list.AddTriangles(texture, corners, indices);
}

// The lower middle of a picture, as much of it as covers a place without being stretched. A part of it can
// be enough to fill the place; the rest is seen where there is more room.
Rect LowerMiddle(const Texture& texture, Vec2 size, Vec2 enough) {
    const Vec2 picture(texture.Width(), texture.Height());
    const Vec2 stretch = size / glm::max(picture, Vec2(1));
    const Vec2 fill = stretch / glm::max(enough, Vec2(1e-6f));
    // Dividing by the larger stretch keeps both shares at 1 or less. A 400 x 400 picture in 200 x
    // 100 has the stretch (0.5, 0.25) and shows (1, 0.5): its full width and lower half. With
    // `enough` at (0.5, 0.25), fill is (1, 1), and only (0.5, 0.25) is shown, twice as large.
    const Vec2 part = stretch / std::max({stretch.x, stretch.y, std::min(fill.x, fill.y), 1e-6f});
    return {{0.5f - part.x / 2, 1}, {0.5f + part.x / 2, 1 - part.y}};
}

// A sprite without borders is stretched as a whole, and its shadow with it. One that is too small for its
// borders shrinks them, and its shadow with them.
Rect WithShadow(const SpriteArt& art, const Rect& place) {
    if (art.outside == 0) return place;
    Vec2 stretch = place.Size() / glm::max(art.size, Vec2(1));
    if (art.border != Vec4(0)) {
        const Vec2 borders = Vec2(art.border.x + art.border.z, art.border.y + art.border.w) - 2 * art.outside;
        // Borders of 20 with 5 outside need 30 pixels. A place 15 wide and 60 high gives the fit
        // (0.5, 2), so the shadow reaches out 2.5 instead of 5.
        const Vec2 fit = place.Size() / glm::max(borders, Vec2(1));
        stretch = Vec2(std::min({fit.x, fit.y, 1.0f}));
    }
    return {place.min - art.outside * stretch, place.max + art.outside * stretch};
}

}  // namespace

const AtlasRef& Sprite::GetAtlas() const {
    // A lookup that yields null is repeated at the next call.
    if (!atlas_ && !atlas.empty()) atlas_ = Atlas::Named(atlas);
    return atlas_;
}

const SpriteArt* Sprite::Art() const {
    const AtlasRef& from = GetAtlas();
    return from && !sprite.empty() ? from->Find(sprite) : nullptr;
}

TextureRef Sprite::Picture() const {
    return GetAtlas() && GetAtlas()->Has(sprite) ? Art()->texture : nullptr;
}

void Sprite::SetAtlas(AtlasRef atlas) {
    // While the layout's name is set, atlas_ may not have been looked up yet, so being equal
    // proves nothing. The name must go, too, or GetAtlas would bring a removed atlas back.
    if (atlas == atlas_ && this->atlas.empty()) return;
    atlas_ = std::move(atlas);
    this->atlas.clear();
    Changed();
}

void Sprite::SetSpriteName(std::string name) {
    if (sprite == name) return;
    sprite = std::move(name);
    Changed();
}

void Sprite::SetSprite(std::string_view atlasName, std::string name) {
    SetAtlas(Atlas::Named(atlasName));
    SetSpriteName(std::move(name));
}

Vec2 Sprite::Size() const {
    // With both sides given, the atlas need not be asked. Otherwise each missing side comes from
    // the art: width 50 and no height with art of 100 x 40 gives 50 x 40.
    if (width > 0 && height > 0) return {width, height};
    const SpriteArt* art = Art();
    const Vec2 natural = art ? art->size : Vec2(0);
    return {width > 0 ? width : natural.x, height > 0 ? height : natural.y};
}

void Sprite::SetFillAmount(float amount) {
    amount = glm::clamp(amount, 0.0f, 1.0f);
    if (fillAmount == amount) return;
    fillAmount = amount;
    Changed();
}

Rect Sprite::PictureRect() const {
    const SpriteArt* art = Art();
    const Rect place = LocalRect();
    if (!art || IsStretched() || art->size.x <= 0 || art->size.y <= 0) return place;
    const Vec2 fit = place.Size() / art->size;
    // The tighter side decides: art of 100 x 200 in 100 x 100 gets the scale 0.5 and is seen as 50
    // x 100.
    const float scale = std::min(fit.x, fit.y);
    const Vec2 size = art->size * scale;
    Vec2 centre = place.Centre();
    // Moves the picture down by its scaled `below`, so that this strip hangs under the lower edge.
    if (stands) centre.y = place.min.y + size.y / 2 - art->below * scale;
    return Rect::Around(centre, size);
}

void Sprite::Draw(DrawList& list, const Color& shown) {
    const SpriteArt* art = Art();
    if (!art || (fill != Fill::None && fillAmount <= 0)) return;
    Rect place = PictureRect();
    // In shares of the place from its lower left: at 0.3, Right keeps x from 0 to 0.3 and Left
    // from 0.7 to 1.
    Rect part{{0, 0}, {1, 1}};
    switch (fill) {
        case Fill::None:
            break;
        case Fill::Right:
            part.max.x = fillAmount;
            break;
        case Fill::Left:
            part.min.x = 1 - fillAmount;
            break;
        case Fill::Up:
            part.max.y = fillAmount;
            break;
        case Fill::Down:
            part.min.y = 1 - fillAmount;
            break;
        case Fill::Radial:
            return AddRadial(list, *art, place, shown, fillAmount);
    }
    list.AddSliced(*art, WithShadow(*art, place), shown, part);
    if (!solid || fill != Fill::None) return;
    // `place` excludes the shadow, so the part of the borders that lies outside is taken off
    // before insetting.
    const Vec4 rim = art->border - art->outside;
    list.AddSolid(art->texture, {place.min + Vec2(rim.x, rim.y), place.max - Vec2(rim.z, rim.w)}, shown);
}

const TextureRef& TextureView::GetTexture() const {
    if (!texture_ && !texture.empty()) texture_ = Texture::Named(texture);
    return texture_;
}

void TextureView::SetTexture(TextureRef texture) {
    if (texture_ == texture && this->texture.empty()) return;
    this->texture.clear();
    texture_ = std::move(texture);
    Changed();
}

void TextureView::Draw(DrawList& list, const Color& shown) {
    if (!GetTexture()) return;
    const Rect whole{{0, 1}, {1, 0}};  // pictures count from the top
    const Rect uv = keepsShape ? LowerMiddle(*texture_, Size(), enough) : whole;
    // Half the shorter side makes a circle of a square; 80 x 60 gets 30, and so straight edges
    // above and below.
    const float radius = round ? std::min(Size().x, Size().y) / 2 : corner;
    if (radius > 0)
        AddRounded(list, texture_, LocalRect(), uv, shown, radius);
    else
        list.AddPicture(texture_, LocalRect(), shown, uv);
}

void ExpectPictures(const Object& object) {
    Gpu* gpu = Gpu::Current();
    if (!gpu) return;
    for (const Sprite* sprite : object.GetAllBelow<Sprite>(true)) gpu->Expect(sprite->Picture());
    for (const TextureView* view : object.GetAllBelow<TextureView>(true)) gpu->Expect(view->GetTexture());
}
