#pragma once

#include <optional>
#include <string>

#include "core/assets/asset_map.h"
#include "engine/scene/component.h"
#include "screens/world/walk/walker.h"

// A pet that walks beside its summoner. It stands below the component's object, which stays where it is.
class FollowPet : public Component {
public:
    static constexpr Vec3 BESIDE{1.3f, 0, -0.3f};  // its leader

    // Loads the pet of that model; 0 takes it away. The model that is there already goes on. One that cannot
    // be had stays at home until it can.
    void Init(int modelIdx, UnitModel* leader, const WalkPace& pace);
    int GetModelIdx() const { return modelIdx_; }
    void BelongToOther() { isOthers_ = true; }  // not to the player
    // Where it appears, if not beside its leader.
    void StandAt(const Vec3& place);
    Vec3 Place() const;
    UnitModel* Figure() const { return pet_.get(); }
    void Stop();

    void AfterFrame() override;
    void Destroyed() override;

private:
    void Ask();
    void LoadPetModel(int modelIdx, bool isMissing);
    Vec3 BesideLeader() const;

    int modelIdx_ = 0;
    int asked_ = 0;  // whose model is there or on its way; what could not be had is forgotten
    WalkPace pace_;
    Ref<UnitModel> followObj_, pet_;
    AssetMapRef assetDic_ = std::make_shared<AssetMap>();
    bool isOthers_ = false;
    std::optional<Vec3> start_;
    Vec3 goal_{0};  // in the last frame
    bool isPetMove_ = false;
};
