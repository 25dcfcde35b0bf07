/*
 * Strews small upright pictures over an area around the owner and paints them turned to the eye.
 * The first Paint that finds the atlas fixes their places in world space, so they do not follow
 * the owner later.
 */
#include "engine/stage/world/strewn.h"

#include <algorithm>
#include <random>

#include "engine/draw/mesh.h"
#include "engine/scene/object.h"
#include "engine/stage/world/ground_paper.h"

COMPONENT(Strewn)

// Above all paper.
float Strewn::Distance(const Eye& eye) const {
    // With far at 100 this is 50500, against 101000 less its order for a paper.
    return GroundPaper::LOWEST / 2 * (eye.far + 1);
}

void Strewn::Strew() {
    atlas_ = Atlas::Named(atlas);
    if (!atlas_ || sprites.empty()) return;
    std::mt19937 dice(static_cast<unsigned>(seed));
    auto draw = [&dice] { return float(dice() % 10000) / 10000; };
    const std::vector<GroundPaper*> papers = GroundPaper::Around(Owner());
    for (int i = 0; i < count; ++i) {
        const Vec4 own((draw() - 0.5f) * area.x, 0, (draw() - 0.5f) * area.y, 1);
        const Vec3 place(Owner().WorldMatrix() * own);
        const float size = height * (1 + (draw() * 2 - 1) * vary);
        const SpriteArt* art = atlas_->Find(sprites[dice() % sprites.size()]);
        const bool isBare = std::ranges::any_of(
            papers, [&](GroundPaper* each) { return each->KeepsBare({place.x, place.z}); });
        // Dropped without a new draw, so fewer than count may remain.
        if (!isBare) pieces_.push_back({place, size, art});
    }
    std::ranges::sort(pieces_, [](const Piece& a, const Piece& b) { return a.place.z > b.place.z; });
}

void Strewn::Paint(Mesh& mesh, const Eye& eye) {
    if (eye.flat) return;
    if (!atlas_) Strew();
    for (const Piece& piece : pieces_) {
        // The picture is 2 * distance * slope high there, so what fills less than a 200th of it is
        // left out: at distance 40 and slope 0.5, all below 0.2.
        const float distance = eye.Distance(piece.place);
        // Too near, or too small to be seen.
        if (!piece.art || distance < 1 || distance * eye.slope * 0.01f > piece.size) continue;
        const Vec3 up = eye.up * piece.size,
                   half = eye.right * (piece.size / 2 * piece.art->size.x / piece.art->size.y);
        const Vec3 places[4] = {piece.place - half, piece.place + half, piece.place + half + up,
                                piece.place - half + up};
        mesh.AddQuad(piece.art->texture, places, piece.art->uv, Ink(color));
    }
}
