/*
 * Keeps one pet figure beside a leader who walks. Init notes the wanted model and asks for its
 * assets, the answer makes the figure, and from then on every frame compares its place with the
 * spot beside the leader and lets it stand, walk or jump there. An answer may come late, so each
 * carries the model it was asked for.
 */
#include "screens/world/walk/follow_pet.h"

#include <utility>

#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "engine/scene/object.h"
#include "engine/stage/ground/agent.h"
#include "screens/travel/asset_groups.h"

COMPONENT(FollowPet)

namespace {

constexpr float TOO_FAR = 6;  // it has lost its way

}  // namespace

void FollowPet::Init(int modelIdx, UnitModel* leader, const WalkPace& pace) {
    followObj_ = leader;
    pace_ = pace;
    if (modelIdx != modelIdx_ && pet_) {
        pet_->Owner().Destroy();
        pet_ = nullptr;
    }
    modelIdx_ = modelIdx;
    Ask();
}

void FollowPet::Ask() {
    // A model already asked for is not loaded twice. A change to 0 is noted here too, so that the
    // same model can be asked for again afterwards.
    if (std::exchange(asked_, modelIdx_) == modelIdx_ || modelIdx_ <= 0) return;
    AssetBundleManager::Instance()->LoadSpareAsset(
        {AssetGroups::PetModel(modelIdx_)}, assetDic_,
        {this, [this, model = modelIdx_](bool isMissing) { LoadPetModel(model, isMissing); }});
}

void FollowPet::LoadPetModel(int modelIdx, bool isMissing) {
    if (modelIdx != modelIdx_ || pet_) return;  // another one has been chosen meanwhile
    if (!isMissing) pet_ = UnitModel::Make(std::to_string(modelIdx), &Owner(), false);
    if (!pet_) {
        // With the request forgotten, Ask loads once more; the cancel keeps a single retry
        // waiting.
        asked_ = 0;
        CancelCall<&FollowPet::Ask>();
        return CallAfter<&FollowPet::Ask>(AssetBundleManager::SPARE_AGAIN, TimeKind::Unscaled);
    }
    pet_->SetTouchable(false);
    isOthers_ ? StandInLight(*pet_, "other", MapRank::Other) : StandInLight(*pet_, "own");
    MakeWalker(*pet_, pace_);
    pet_->Owner().SetWorldPosition(start_.value_or(BesideLeader()));
    start_.reset();
}

void FollowPet::StandAt(const Vec3& place) {
    if (pet_)
        pet_->Owner().SetWorldPosition(place);
    else
        start_ = place;
}

Vec3 FollowPet::BesideLeader() const {
    return followObj_ ? followObj_->Owner().WorldPosition() + BESIDE : Vec3(0);
}

Vec3 FollowPet::Place() const {
    return pet_ ? pet_->Owner().WorldPosition() : BesideLeader();
}

void FollowPet::Stop() {
    if (pet_) StandStill(*pet_);
    isPetMove_ = false;
}

void FollowPet::AfterFrame() {
    constexpr float ROOM = 0.9f;  // in which a leader who walks moves alone
    constexpr float STEP = 0.3f;  // that is worth a new way
    if (!pet_ || !followObj_) return;
    if (Arrive(*pet_)) isPetMove_ = false;
    const Vec3 goal = BesideLeader();
    const bool isAwaited = std::exchange(goal_, goal) == goal;  // the leader stands
    const float distance = glm::distance(pet_->Owner().WorldPosition(), goal);
    if (distance > TOO_FAR) return StandAt(goal);
    const bool isOnItsWay =
        isPetMove_ && glm::distance(pet_->Owner().Get<Agent>()->Destination(), goal) < STEP;
    // A pet that stands while its leader walks waits until it is 0.9 behind, otherwise 0.3 is
    // enough. At 0.5 it stays at first and closes up once the leader has stopped.
    if (isOnItsWay || distance < (isPetMove_ || isAwaited ? STEP : ROOM)) return;
    isPetMove_ = WalkTo(*pet_, goal);
}

void FollowPet::Destroyed() {
    if (pet_) pet_->Owner().Destroy();
}
