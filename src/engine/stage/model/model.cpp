/*
 * Works out how a figure is posed at this moment and which side it shows. GetPose takes state and
 * age from the animator, the move from the choreography, and blends from the last pose shown;
 * GetDrawnPose and Step build on it. Without animator, choreography or a known state, the last
 * pose stays.
 */
#include "engine/stage/model/model.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/object.h"
#include "engine/stage/model/card.h"
#include "engine/stage/model/standstill.h"
#include "engine/time/clock.h"

COMPONENT(Model)

namespace {

// Seconds from one state's pose to the next; a blow is felt at once.
constexpr float BLEND = 0.12f, STRUCK = 0.03f;

}  // namespace

void Model::Created() {
    // Figures that stand side by side do not breathe as one.
    static int count = 0;
    // The first figure gets about 0.38, the second 0.76, the third 0.15.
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
    // Measured once, hidden cards included; cards that change their size later do not alter it.
    if (height_ == 0) height_ = SizeOfCards(Owner()).y;
    return height_;
}

const Pose& Model::GetPose() {
    if (!animator_ || !moves_) return pose_;
    const std::string& state = animator_->Current();
    const AnimationState* playing = moves_->Find(state);
    if (!playing) return pose_;
    const StateMove* move = moves_->MoveFor(state);
    // Whoever is on its way goes on, and has nothing to catch up.
    const float behind = move && move->kind == Move::Hop ? 0 : Standstill::Behind(animator_->Age());
    const double now = Time::SinceStart() - static_cast<double>(behind);
    const float age = std::max(animator_->Age() - behind, 0.0f);
    const bool isPrelude = move && move->HasPrelude() && age < playing->length;
    const Move kind = !move ? Move::Still : isPrelude ? move->preludeKind : move->kind;
    // Another time of beginning means a new state, even one of the same name. pose_ and kind_
    // still hold what was shown last, so this must come before both are set.
    if (posed_ != animator_->Begun()) {
        posed_ = animator_->Begun();
        before_ = pose_;
        // Whoever cheers leaps up again at once.
        drops_ = kind_ == Move::Hop && kind != Move::Hop && kind != Move::Cheer;
        if (kind == Move::Hop) hops_.Begin(now);
    }
    kind_ = kind;

    float share = playing->length > 0 ? age / playing->length : 0;
    if (kind == Move::Hop)
        share = std::fmod(hops_.Count(now), 1.0f);
    else if (playing->loop)
        share = isCalm_ ? 0 : std::fmod(share + (move && move->HasPrelude() ? 0 : phase_), 1.0f);
    // A move comes to its point when the state's first event happens.
    const float peak =
        playing->events.empty() || playing->length <= 0 ? 0.45f : playing->events[0].time / playing->length;
    float strength = isPrelude || !move ? 1 : move->strength;
    // Between 0.7 and 1.3 times as strong, by the figure's phase.
    if (kind == Move::Appear) strength *= 0.7f + 0.6f * phase_;  // several come at once
    const Pose wanted = PoseOf(kind, share, strength, peak);
    const float blend = age / (kind == Move::Flinch ? STRUCK : BLEND);
    pose_ = blend < 1 ? before_.Towards(wanted, blend) : wanted;
    if (drops_) Drop(blend);
    return pose_;
}

Pose Model::GetDrawnPose() {
    Pose pose = GetPose();
    if (!facesLeft) return pose;
    // For the picture only. Step uses the pose as it is, because it goes along the object's own
    // axis.
    pose.offset.x = -pose.offset.x;
    pose.turn = -pose.turn;
    return pose;
}

void Model::Drop(float blend) {
    constexpr float HARD = 0.07f;
    // Squared, so the fall starts slowly and gets faster.
    const float lands = std::min(blend * blend, 1.0f);
    pose_.offset.y = std::lerp(before_.offset.y, pose_.offset.y, lands);
    // The squash grows until the landing at blend 1 and is gone at 2; at 1.5 half of it is left.
    pose_.stretch *= Squash(HARD * std::clamp(2 - blend, 0.0f, lands));
}

void Model::EndWayIn(float seconds) {
    hops_.EndAt(Time::SinceStart() + static_cast<double>(seconds));
}

float Model::Depth() const {
    // With the ground at 0.5 and the figure at 0.2 it is 0.3 deep; above the ground, or without
    // one, 0.
    return ground_ ? std::max(*ground_ - Owner().WorldPosition().y, 0.0f) : 0;
}

Vec3 Model::Step() {
    return Vec3(Owner().WorldMatrix()[2]) * (GetPose().offset.x * Height());
}

float Model::Facing(const Vec3& right) {
    constexpr float SECONDS = 0.1f, NARROWEST = 0.2f;
    const double now = Time::SinceStart();
    float turned = std::min(static_cast<float>(now - turned_) / SECONDS, 1.0f);
    // Seen from behind or in front it keeps the side that it showed last.
    const float side = glm::dot(Owner().WorldRotation() * Vec3(0, 0, 1), right);
    const bool isMirrored = std::abs(side) > 0.15f ? (side < 0) != facesLeft : mirrored_;
    if (std::exchange(mirrored_, isMirrored) != isMirrored && std::exchange(faced_, true)) {
        // Turned round in the middle of a turn, it goes on from the same width: 0.3 of the way
        // becomes 0.7, and the start is set back to match.
        turned = 1 - turned;
        turned_ = now - static_cast<double>(turned * SECONDS);
    }
    faced_ = true;
    const float width = std::lerp(NARROWEST, 1.0f, std::abs(2 * turned - 1));
    // The sign changes halfway, where the picture is narrowest: a quarter into a turn it is 0.6
    // wide and still shows the old side.
    return mirrored_ == (turned >= 0.5f) ? -width : width;
}
