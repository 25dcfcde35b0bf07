/*
 * Loads the walkable mesh of a scene and drives the agents on it. Frame first brings the mesh up
 * to date and renews the paths if it changed, then lets the agents walk; AfterFrame puts back
 * those that others moved. Obstacles cut themselves into the mesh of the current ground and take
 * themselves out again when hidden.
 */
#include "engine/stage/ground/ground.h"

#include "engine/all_of.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/stage/ground/agent.h"
#include "engine/time/clock.h"

COMPONENT(Ground)
COMPONENT(Floor)
COMPONENT(Obstacle)

namespace {

constexpr int TRIES = 100;

}  // namespace

Ground* Ground::Current() {
    // The one created last counts.
    return AllOf<Ground>().empty() ? nullptr : AllOf<Ground>().back();
}

void Ground::Created() {
    AllOf<Ground>().push_back(this);
    const BundleRef bundle = LoadedBundles::Holding(BundlePart::Text, mesh.name);
    if (const auto bytes = bundle ? bundle->ReadText(mesh.name) : std::nullopt) mesh_ = NavMesh::Read(*bytes);
    if (!mesh_) Log::Error("Nobody can walk here: the ground \"", mesh.name, "\" is missing or damaged");
}

Ground::~Ground() {
    std::erase(AllOf<Ground>(), this);
}

std::optional<Vec3> Ground::Nearest(const Vec3& point, float reach) const {
    return mesh_ ? mesh_->Nearest(point, reach) : std::nullopt;
}

// Gives the first random point with ground within `range` of it, and nothing after 100 misses.
std::optional<Vec3> Ground::RandomPoint(const Vec3& centre, float range) const {
    for (int i = 0; i < TRIES; ++i)
        if (const auto point = Nearest(centre + Random::InSphere() * range, range)) return point;
    return {};
}

void Ground::Frame() {
    if (!mesh_) return;
    const bool hasChanged = mesh_->Update();
    for (Agent* agent : Agent::Walking()) {
        if (hasChanged) agent->FindWay(*mesh_);
        // Paths are renewed even while time stands still, but nobody walks.
        if (Time::Delta() > 0) agent->Walk(*mesh_, Time::Delta());
    }
}

void Ground::AfterFrame() {
    if (!mesh_) return;
    for (Agent* agent : Agent::Walking()) agent->StayOn(*mesh_);
}

void Obstacle::Carve() {
    carves_ = true;
    // Taken out and put in again, so a second call carves at the object's present place. A hidden
    // obstacle carves once it is shown.
    Hidden();
    if (IsRunning()) Shown();
}

void Obstacle::Shown() {
    ground_ = Ground::Current();
    NavMesh* mesh = carves_ && ground_ ? ground_->Mesh() : nullptr;
    if (!mesh) return;
    const Mat4& place = Owner().WorldMatrix();
    const Vec3 across = Vec3(place[0]);
    // The lengths of the matrix columns are the scale along each axis.
    const Vec3 scale(glm::length(across), glm::length(Vec3(place[1])), glm::length(Vec3(place[2])));
    // The turn about the y axis: a quarter turn takes x to (0, 0, -1), and atan2(1, 0) is 90
    // degrees.
    number_ = mesh->AddObstacle(Vec3(place * Vec4(center, 1)), size * scale, std::atan2(-across.z, across.x));
}

void Obstacle::Hidden() {
    if (number_ && ground_) ground_->Mesh()->RemoveObstacle(number_);
    // 0 stands for not carved, so hiding twice removes nothing twice.
    number_ = 0;
}
