#include "screens/world/walk/follow_pet.h"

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
    _Pet->StandOn(foot_);
    MakeWalker(*_Pet, pace_);
    _Pet->Owner().SetWorldPosition(hasStart_ ? start_ : BehindLeader());
}

void FollowPet::StandAt(const Vec3& place) {
    start_ = place;
    hasStart_ = true;
    if (_Pet) _Pet->Owner().SetWorldPosition(place);
}

Vec3 FollowPet::BehindLeader() const {
    constexpr Vec3 BEHIND{1.4f, 0, -0.4f};
    return _FollowObj ? _FollowObj->Owner().WorldPosition() + BEHIND : Vec3(0);
}

Vec3 FollowPet::Place() const {
    return _Pet ? _Pet->Owner().WorldPosition() : BehindLeader();
}

void FollowPet::Stop() {
    if (_Pet) StandStill(*_Pet);
    _IsPetMove = false;
}

void FollowPet::AfterFrame() {
    if (!_Pet || !_FollowObj) return;
    const Agent* own = _Pet->Owner().Get<Agent>();
    const Agent* leader = _FollowObj->Owner().Get<Agent>();
    const Vec3 goal = _FollowObj->Owner().WorldPosition();
    const float distance = glm::distance(_Pet->Owner().WorldPosition(), goal);
    const float room = (leader ? leader->radius : 0.5f) + own->radius + 0.5f;
    if (distance > room) {
        constexpr float STEP = 0.3f;  // that is worth a new way
        if (_IsPetMove && own->HasPath() && glm::distance(own->Destination(), goal) < STEP) return;
        if (distance > TOO_FAR || !WalkTo(*_Pet, goal)) return StandAt(BehindLeader());
        _IsPetMove = true;
    } else if (_IsPetMove) {
        Stop();
    }
}

void FollowPet::Destroyed() {
    if (_Pet) _Pet->Owner().Destroy();
}
