#include "engine/stage/model/model.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/standstill.h"

COMPONENT(Model)

namespace {

// Seconds from one state's pose to the next; a blow is felt at once.
constexpr float BLEND = 0.12f, STRUCK = 0.03f;

}  // namespace

void Model::Created() {
    // Figures that stand side by side do not breathe as one.
    static int count = 0;
    phase_ = std::fmod(float(++count) * 0.381966f, 1.0f);
    animator_ = Owner().GetBelow<Animator>(true);
    if (!animator_) animator_ = &Owner().Add<Animator>();
    if (!moves_) SetMoves(Choreography::Named(moves.name));
}

void Model::SetMoves(std::shared_ptr<const Choreography> moves) {
    moves_ = std::move(moves);
    if (animator_ && moves_) animator_->SetAnimations(moves_);
}

float Model::Height() {
    if (height_ == 0) height_ = SizeOfCards(Owner()).y;
    return height_;
}

const Pose& Model::GetPose() {
    if (!animator_ || !moves_) return pose_;
    const std::string& state = animator_->Current();
    const AnimationState* playing = moves_->Find(state);
    if (!playing) return pose_;
    if (posed_ != state) {
        posed_ = state;
        before_ = pose_;
    }
    const float seconds = std::max(animator_->Seconds() - Standstill::Behind(animator_->Seconds()), 0.0f);
    float share = playing->length > 0 ? std::min(seconds / playing->length, 1.0f) : 0;
    if (playing->loop) share = std::fmod(share + phase_, 1.0f);
    const StateMove* move = moves_->MoveFor(state);
    // A move comes to its point when the state's first event happens.
    const float peak =
        playing->events.empty() || playing->length <= 0 ? 0.45f : playing->events[0].time / playing->length;
    const Pose wanted = move ? PoseOf(move->kind, share, move->strength, peak) : Pose();
    const float blend = seconds / (move && move->kind == Move::Flinch ? STRUCK : BLEND);
    pose_ = blend < 1 ? before_.Towards(wanted, blend) : wanted;
    return pose_;
}

Vec3 Model::Step() {
    return Vec3(Owner().WorldMatrix()[2]) * (GetPose().offset.x * Height());
}

bool Model::IsMirrored(const Vec3& right) {
    // Seen from behind or in front it keeps the side that it showed last.
    const float side = glm::dot(Owner().WorldRotation() * Vec3(0, 0, 1), right);
    if (std::abs(side) > 0.15f || !faced_) {
        mirrored_ = std::abs(side) > 0.15f && (side < 0) != facesLeft;
        faced_ = true;
    }
    return mirrored_;
}
