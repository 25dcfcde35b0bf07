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
    _FollowObj = leader;
    pace_ = pace;
    if (modelIdx == _ModelIdx) return;
    _ModelIdx = modelIdx;
    if (_Pet) _Pet->Owner().Destroy();
    _Pet = nullptr;
    if (modelIdx > 0)
        AssetBundleManager::Instance()->LoadAsset({AssetGroups::PetModel(modelIdx)}, _AssetDic,
                                                  {this, &FollowPet::LoadPetModel}, false);
}

void FollowPet::LoadPetModel(bool isMissing) {
    const std::string name = std::to_string(_ModelIdx);
    // Another pet may have been chosen meanwhile.
    if (isMissing || _Pet || !_AssetDic->contains(name)) return;
    _Pet = UnitModel::Make(name, &Owner(), false);
    if (!_Pet) return;
    _Pet->SetTouchable(false);
    isOthers_ ? StandInLight(*_Pet, "other", MapRank::Other) : StandInLight(*_Pet, "own");
    MakeWalker(*_Pet, pace_);
    _Pet->Owner().SetWorldPosition(start_.value_or(BesideLeader()));
    start_.reset();
}

void FollowPet::StandAt(const Vec3& place) {
    if (_Pet)
        _Pet->Owner().SetWorldPosition(place);
    else
        start_ = place;
}

Vec3 FollowPet::BesideLeader() const {
    return _FollowObj ? _FollowObj->Owner().WorldPosition() + BESIDE : Vec3(0);
}

Vec3 FollowPet::Place() const {
    return _Pet ? _Pet->Owner().WorldPosition() : BesideLeader();
}

void FollowPet::Stop() {
    if (_Pet) StandStill(*_Pet);
    _IsPetMove = false;
}

void FollowPet::AfterFrame() {
    constexpr float ROOM = 0.9f;  // in which a leader who walks moves alone
    constexpr float STEP = 0.3f;  // that is worth a new way
    if (!_Pet || !_FollowObj) return;
    if (Arrive(*_Pet)) _IsPetMove = false;
    const Vec3 goal = BesideLeader();
    const bool isAwaited = std::exchange(goal_, goal) == goal;  // the leader stands
    const float distance = glm::distance(_Pet->Owner().WorldPosition(), goal);
    if (distance > TOO_FAR) return StandAt(goal);
    const bool isOnItsWay =
        _IsPetMove && glm::distance(_Pet->Owner().Get<Agent>()->Destination(), goal) < STEP;
    if (isOnItsWay || distance < (_IsPetMove || isAwaited ? STEP : ROOM)) return;
    _IsPetMove = WalkTo(*_Pet, goal);
}

void FollowPet::Destroyed() {
    if (_Pet) _Pet->Owner().Destroy();
}
