#pragma once

#include "core/assets/asset_map.h"
#include "engine/scene/component.h"
#include "screens/world/presence/shown_look.h"

class FollowPet;
class UnitModel;
class Zone;
class ZoneSummonerInfo;

// Another player on the map: the summoner with pet and name plate, who goes where that player's own does.
// What it wears is loaded first, without a word if that fails.
class ZoneNetworkObject : public Component {
public:
    void Init(int viewID, const RoomPlayer& sender);
    int GetViewID() const { return viewID_; }
    bool IsLoading() const { return isLoading_; }
    // The player looks different, or a battle has begun or ended.
    void PropertiesUpdate(const RoomPlayer& player);
    // Its object moves, or has come to rest.
    void PlayAnimation(const char* state);

    void AfterFrame() override;
    void Destroyed() override;

private:
    void Load();
    void Loaded(bool isMissing);
    void LoadCharacter(Zone& zone);
    void Dress(const Zone& zone);
    Vec3 Aside() const;
    bool IsTaken(const Vec3& way) const;
    bool IsWalking() const { return state_ == "run"; }

    int viewID_ = 0;
    ShownLook look_;
    bool isLoading_ = false, isOutdated_ = false;
    AssetMapRef models_ = std::make_shared<AssetMap>();
    std::string state_ = "idle";
    Vec3 aside_{0}, shownAside_{0};  // from its place; it walks there
    bool hasMoved_ = false;          // until then it stands where its player said
    Ref<UnitModel> summoner_;
    Ref<FollowPet> pet_;
    Ref<ZoneSummonerInfo> summonerInfo_;
};
