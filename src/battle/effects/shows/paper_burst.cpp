/*
 * Draws one sprite as a square that faces the eye, springs open, fades and destroys its object
 * when its time is up.
 */
#include "battle/effects/shows/paper_burst.h"

#include <algorithm>

#include "engine/draw/mesh.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/tween/ease.h"

COMPONENT(PaperBurst)

void PaperBurst::Created() {
    atlas_ = Atlas::Named("Effects");
    art_ = atlas_ ? atlas_->Find("burst") : nullptr;
}

void PaperBurst::Frame() {
    age_ += Time::Delta();
    if (age_ >= stays) Owner().Destroy();
}

void PaperBurst::Paint(Mesh& mesh, const Eye& eye) {
    constexpr float OPENS = 0.25f, FADES = 0.15f, FIRST = 0.4f;  // seconds; share of its size
    if (!art_) return;
    // It starts at 0.4 of its width, and OutBack carries it a little past full size before it
    // settles at 0.25 seconds.
    const float open = FIRST + (1 - FIRST) * Eased(Ease::OutBack, std::min(age_ / OPENS, 1.0f));
    const float half = width / 2 * open * glm::length(Vec3(Owner().WorldMatrix()[0]));
    const Vec3 middle = Owner().WorldPosition(), right = eye.right * half, up = eye.up * half;
    const Vec3 corners[4] = {middle - right - up, middle + right - up, middle + right + up,
                             middle - right + up};
    // With stays at 0.6 it is opaque until 0.45 seconds and half faded at 0.525.
    const float alpha = std::clamp((stays - age_) / FADES, 0.0f, 1.0f);
    mesh.AddQuad(art_->texture, corners, art_->uv, Color(1, 1, 1, alpha));
}
