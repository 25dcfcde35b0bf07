/*
 * Paints a soft quad below a figure, sized and faded by the pose of the model above it, or faded
 * by the card beside it if there is no model. Created looks both up once; Paint then reads the
 * pose, builds the centre and two half axes in world space, and adds one quad.
 */
#include "engine/stage/model/shadow.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/model.h"

COMPONENT(Shadow)

namespace {

constexpr float FLATNESS = 0.34f;  // of the ellipse where there is no ground to lie on

}  // namespace

void Shadow::Created() {
    model_ = Owner().GetAbove<Model>();
    card_ = Owner().Get<Card>();
}

void Shadow::Paint(Mesh& mesh, const Eye& eye) {
    Vec3 step(0);
    float share = 1, alpha = strength, growth = 1;
    if (auto* model = model_.get()) {
        const Pose pose = model->GetDrawnPose();
        // A pose lifted by 0.13 of the height leaves 0.87 of the width; however high it goes, 0.3
        // remains before the stretch is applied.
        share = std::clamp(1 - pose.offset.y, 0.3f, 1.0f) * pose.stretch.x;
        alpha *= pose.alpha * model->GetColor().a;
        growth = model->Growth();
        // A flat eye has no ground, so the shadow only follows sideways along the picture. In the
        // world it follows the step and is raised by the depth, back to ground level.
        step = eye.flat ? eye.right * (pose.offset.x * model->Height() *
                                       glm::length(Vec3(Owner().WorldMatrix()[0])) * model->Facing(eye.right))
                        : model->Step() + Vec3(0, model->Depth(), 0);
    } else if (card_) {
        alpha *= card_->GetColor().a;
    }
    const Mat4& own = Owner().WorldMatrix();
    const float scale = glm::length(Vec3(own[0])) * growth;
    const Vec3 across = eye.right * (width * 0.5f * share * scale);
    Vec3 along = eye.up * (width * 0.5f * FLATNESS * share * scale);
    if (!eye.flat) {
        // On the ground, as far away from the eye as it is wide.
        Vec3 flat = eye.forward + eye.up;
        flat.y = 0;
        along = glm::normalize(flat) * (width * 0.5f * share * scale * 0.8f);
    }
    const Vec3 centre = Vec3(own[3]) + step;
    const Vec3 corners[4] = {centre - across - along, centre + across - along, centre + across + along,
                             centre - across + along};
    mesh.AddQuad(Texture::Soft(), corners, {{0, 1}, {1, 0}}, Color{0.02f, 0.04f, 0.08f, alpha});
}
