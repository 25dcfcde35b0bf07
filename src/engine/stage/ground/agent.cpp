/*
 * Moves objects along the corners of a path that the NavMesh found. Ground drives each agent that
 * is shown: FindWay when the mesh has changed, Walk while time passes, and StayOn at the end of
 * the frame. Place notes the position and its version after the agent's own moves, which is how
 * StayOn recognises that somebody else moved the object.
 */
#include "engine/stage/ground/agent.h"

#include <algorithm>
#include <cmath>

#include "engine/all_of.h"
#include "engine/scene/object.h"
#include "engine/stage/ground/ground.h"
#include "engine/stage/ground/nav_mesh.h"

COMPONENT(Agent)

namespace {

constexpr float ARRIVED = 0.02f;  // how near it comes to its destination
constexpr float AHEAD = 0.6f;     // how far from others it begins to make way
constexpr float CARRIED = 2;      // moved further than this at once it was put there, not pushed
constexpr float LOST = 10;        // nobody is put further than this beside the ground

Vec3 Flat(const Vec3& way) {
    return {way.x, 0, way.z};
}

NavMesh* MeshOfScene() {
    const Ground* ground = Ground::Current();
    return ground ? ground->Mesh() : nullptr;
}

}  // namespace

std::vector<Agent*>& Agent::Walking() {
    return AllOf<Agent>();
}

void Agent::Shown() {
    Walking().push_back(this);
    place_ = Owner().WorldPosition();
    if (const NavMesh* mesh = MeshOfScene()) Place(mesh->Slide(place_, place_));
}

void Agent::Hidden() {
    std::erase(Walking(), this);
    // The path is gone after hiding; it needs a new destination when shown again.
    ClearPath();
}

void Agent::Place(const Vec3& place) {
    Owner().SetWorldPosition(place);
    place_ = place;
    // Read after the move, or the agent would take its own step for somebody else's.
    placeVersion_ = Owner().PlaceVersion();
}

bool Agent::SetDestination(const Vec3& place) {
    const NavMesh* mesh = IsRunning() ? MeshOfScene() : nullptr;
    if (!mesh) return false;
    destination_ = place;
    // A failed search also loses the path it had. A stopped agent gets its path but stays put
    // until Resume.
    corners_ = mesh->Path(Owner().WorldPosition(), place);
    if (corners_.empty()) return false;
    destination_ = corners_.back();
    return true;
}

void Agent::FindWay(const NavMesh& mesh) {
    // If no path is found now, corners_ is empty and later changes of the mesh do not bring it
    // back.
    if (!corners_.empty()) corners_ = mesh.Path(Owner().WorldPosition(), destination_);
}

float Agent::RemainingDistance() const {
    if (corners_.empty()) return 0;
    float distance = 0;
    Vec3 from = Owner().WorldPosition();
    for (const Vec3& corner : corners_) {
        // Height does not count: from the origin over (3, 0, 0) to (3, 5, 4) is 3 + 4 = 7.
        distance += glm::length(Flat(corner - from));
        from = corner;
    }
    return std::max(distance, ARRIVED / 2);
}

float Agent::SecondsUntil(float distance) const {
    // Reckons with full speed from the start and even braking at the end. Speed 3.5 and
    // acceleration 8 brake over 0.77 units; with 10 left and distance 0 that makes 9.23 / 3.5 +
    // 0.44, about 3.1 seconds.
    const float left = RemainingDistance(), braking = speed * speed / (2 * acceleration);
    auto toStop = [this](float way) { return std::sqrt(2 * way / acceleration); };
    return std::max(left - braking, 0.0f) / speed + toStop(std::min(left, braking)) - toStop(distance);
}

void Agent::Stop() {
    isStopped_ = true;
    pace_ = 0;
}

void Agent::ClearPath() {
    corners_.clear();
    pace_ = 0;
}

void Agent::Move(const Vec3& way) {
    if (!IsRunning()) return;
    const Vec3 from = Owner().WorldPosition();
    const NavMesh* mesh = MeshOfScene();
    Place(mesh ? mesh->Slide(from, from + way) : from + way);
}

void Agent::StayOn(const NavMesh& mesh) {
    if (Owner().PlaceVersion() == placeVersion_) return;
    const Vec3 place = Owner().WorldPosition();
    // A push of 1.5 units slides from the last known place, so the edges hold it. A longer jump
    // looks for the nearest ground instead and goes back if there is none in reach.
    if (glm::distance(place, place_) < CARRIED) return Place(mesh.Slide(place_, place));
    Place(mesh.Nearest(place, LOST).value_or(place_));
}

void Agent::Walk(const NavMesh& mesh, float seconds) {
    if (corners_.empty() || isStopped_) return;
    const Vec3 place = Owner().WorldPosition();
    const float remaining = RemainingDistance();
    // As fast as it can still brake.
    const float wanted = std::min(speed, std::sqrt(2 * acceleration * remaining));
    // With acceleration 8 and 0.25 units left, the limit is sqrt(2 * 8 * 0.25) = 2.
    pace_ = std::min(pace_ + acceleration * seconds, wanted);
    // Ends ARRIVED before the last corner; nearer than that the length is negative and the agent
    // stands.
    const float length = std::min(pace_ * seconds, remaining - ARRIVED);
    if (length <= 0) return;

    const Vec3 way = Flat(corners_.front() - place);
    const bool isAtCorner = glm::length(way) <= length;
    const Vec3 straight = glm::length(way) > 1e-5f ? glm::normalize(way) : Vec3(0);
    Vec3 direction = MakeWay(straight, place);
    // Corners are taken exactly; on a short cut it would hang on the edge.
    Vec3 next = mesh.Slide(place, isAtCorner ? corners_.front() : place + direction * length);
    // Between others and an edge nobody could make way for ever.
    if (!isAtCorner && glm::dot(next - place, straight) < length / 4) {
        // Making way gained less than a quarter of the step, so the step is taken again from the
        // same place, straight ahead.
        direction = straight;
        next = mesh.Slide(place, place + direction * length);
    }
    Place(next);
    // The last corner stays, so HasPath remains true after arrival.
    if (isAtCorner && corners_.size() > 1) corners_.erase(corners_.begin());

    const Quat now = Owner().WorldRotation(), ahead = LookRotation(direction, now);
    // A quaternion and its negative are the same rotation, hence the abs; the min keeps rounding
    // errors out of acos.
    const float angle = glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(now, ahead)))));
    // At 120 degrees per second, 0.05 seconds allow 6 degrees: of a turn of 90 that is a share of
    // 1/15.
    const float share = angle > 0.01f ? std::min(1.0f, angularSpeed * seconds / angle) : 1.0f;
    Owner().SetWorldRotation(glm::slerp(now, ahead, share));
    // Noted again, so that StayOn does not mistake the turn for a move by others.
    placeVersion_ = Owner().PlaceVersion();
}

Vec3 Agent::MakeWay(const Vec3& direction, const Vec3& place) const {
    // Facing (0, 0, 1), this is (1, 0, 0).
    const Vec3 side(direction.z, 0, -direction.x);  // its right
    float turn = 0;
    for (const Agent* other : Walking()) {
        if (other == this || other->priority > priority) continue;
        const Vec3 between = Flat(other->place_ - place);
        const float apart = glm::length(between) - radius - other->radius;
        // Who stands where it wants to go is not in the way.
        if (apart > AHEAD || glm::dot(between, direction) <= 0 ||
            glm::length(Flat(other->place_ - destination_)) < radius + other->radius)
            continue;
        // From 0 at a gap of AHEAD to 1 at touch: a gap of 0.3 gives 0.5. Someone on the right
        // turns it left, and equal ones on both sides cancel out.
        const float near = 1 - std::max(apart, 0.0f) / AHEAD;
        turn += glm::dot(between, side) > 0 ? -near : near;
    }
    // The limit of 2 keeps the turn below about 64 degrees, so it still gets ahead.
    return turn == 0 ? direction : glm::normalize(direction + side * std::clamp(turn, -2.0f, 2.0f));
}
