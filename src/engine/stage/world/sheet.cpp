/*
 * Paints a picture as a row of five upright quads across the view, halfway to the far end. Their
 * size comes from the slope of the eye, so they fit the picture at that distance, and the turn of
 * the eye against the owner's front slides the row sideways.
 */
#include "engine/stage/world/sheet.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/mesh.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"

COMPONENT(Sheet)

const TextureRef& Sheet::GetTexture() {
    if (!texture_) texture_ = Texture::Named(texture);
    return texture_;
}

void Sheet::SetReach(float reach) {
    growth_ = std::max(reach, 1.0f);
    // Reach 1.2 gives growth 1.2 and no lift; reach 0.8 keeps growth at 1 and lifts the cloth by a
    // fifth of its horizon.
    higher_ = (growth_ - reach) * horizon / Screen::LAYOUT_HEIGHT;
}

void Sheet::Paint(Mesh& mesh, const Eye& eye) {
    if (eye.flat || !GetTexture()) return;
    const float distance = eye.far * 0.5f;
    const float half = distance * eye.slope;
    const float height = half * 2 * growth_, top = half + half * 2 * higher_;
    const float width = height * float(texture_->Width()) / float(texture_->Height());
    const Vec3 front = Owner().WorldRotation() * Vec3(0, 0, 1);
    const float turned = std::atan2(eye.forward.x, eye.forward.z) - std::atan2(front.x, front.z);
    // A plain and a mirrored cloth repeat after two widths, so the shift stays within one width
    // either way, and five cloths still cover one and a half widths on both sides.
    const float shift = std::remainder(glm::degrees(turned) * drift / Screen::LAYOUT_HEIGHT * half * 2,
                                       2 * width);  // of a pair of cloths
    const Vec3 middle = eye.place + eye.forward * distance;
    // Neighbours show it mirrored, so that their edges meet.
    for (int i = -2; i <= 2; ++i) {
        const float left = (float(i) - 0.5f) * width - shift;
        const Vec3 high = middle + eye.right * left + eye.up * top, low = high - eye.up * height;
        const Vec3 across = eye.right * width;
        const Vec3 places[4] = {low, low + across, high + across, high};
        const bool isMirrored = i % 2 != 0;
        mesh.AddQuad(texture_, places, {{isMirrored ? 1 : 0, 1}, {isMirrored ? 0 : 1, 0}},
                     Color(1, 1, 1, alpha_));
    }
}
