#include "screens/world/presence/zone_network_object.h"

#include <algorithm>
#include <array>

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/service/room_view.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/world/presence/zone_network_manager.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "screens/world/zone/zone_summoner_info.h"

COMPONENT(ZoneNetworkObject)

namespace {

constexpr float STEP = 1;  // whoever is nearer stands in somebody
constexpr Vec3 HERE{0};

// A summoner who stands there, or the pet beside, would stand in that party.
bool Meets(const Vec3& place, const Vec3& summoner, const Vec3& pet) {
    for (const Vec3& theirs : {summoner, pet})
        for (const Vec3& own : {place, place + FollowPet::BESIDE})
            if (glm::distance(theirs, own) < STEP) return true;
    return false;
}

// Ways out of somebody else's place, the nearest first, for a summoner with a pet beside. A full room finds
// a place also where a map begins at its edge.
constexpr auto WAYS_ASIDE = [] {
    constexpr int COLUMNS = 7;
    std::array<Vec3, 6 * COLUMNS> ways{};
    size_t count = 0;
    for (int column = 1; column <= COLUMNS; ++column)
        for (const float deep : {0.0f, 1.8f, -1.8f})
            for (const float side : {-2.7f, 2.7f})
                ways[count++] = {side * static_cast<float>(column), 0, deep};
    return ways;
}();

}  // namespace

void ZoneNetworkObject::Init(int viewID, const RoomPlayer& sender) {
    viewID_ = viewID;
    look_ = ShownLook::Of(sender);
    Owner().SetName(look_.name);
    Owner().SetWorldPosition(look_.position);
    Owner().Add<RoomView>().Follow(viewID);
    Load();
}

void ZoneNetworkObject::PropertiesUpdate(const RoomPlayer& player) {
    // Sex, name and rank stay as they were when it came.
    ShownLook now = ShownLook::Of(player);
    now.gender = look_.gender;
    now.name = look_.name;
    now.rankIcon = look_.rankIcon;
    look_ = std::move(now);
    if (summonerInfo_) summonerInfo_->SetBattle(look_.isBattle);
    if (!hasMoved_) Owner().SetWorldPosition(look_.position);
    Load();
}

// One at a time, however often somebody changes clothes.
void ZoneNetworkObject::Load() {
    isOutdated_ = isLoading_;
    if (isLoading_) return;
    isLoading_ = true;
    AssetBundleManager::Instance()->LoadSpareAsset(look_.Models(), models_,
                                                   {this, &ZoneNetworkObject::Loaded});
}

void ZoneNetworkObject::Loaded(bool) {
    isLoading_ = false;
    if (isOutdated_) return Load();
    Zone* zone = ZoneScene::current ? ZoneScene::current->GetZone() : nullptr;
    if (!zone || !LoadedBundles::FindTemplate(SummonerLook::Body(look_.gender))) return;
    if (!summoner_) LoadCharacter(*zone);
    if (summoner_) Dress(*zone);
}

void ZoneNetworkObject::LoadCharacter(Zone& zone) {
    summoner_ = MakeSummoner(look_.gender, zone.GetStartPos(), zone.Pace());
    if (!summoner_) return;
    Object& body = summoner_->Owner();
    body.SetName(look_.name);
    summoner_->SetTouchable(false);
    StandInLight(*summoner_, "other", MapRank::Other);
    shownAside_ = aside_ = Aside();
    body.SetWorldPosition(Owner().WorldPosition() + aside_);
    if (auto* clothes = body.Get<SummonerAppearance>()) clothes->SetSkinData(look_.clothes);
    pet_ = &Object::Make("Companion", zone.GetStartPos()).Add<FollowPet>();
    pet_->BelongToOther();
    summonerInfo_ = ZoneSummonerInfo::Make(ZoneScene::current->GetStatusPanel(), *summoner_, MapRank::Name,
                                           look_.name, look_.rankIcon);
    if (!summonerInfo_) return;
    summonerInfo_->SetBattle(look_.isBattle);
    summonerInfo_->Owner().GetBelow<Panel>()->SetDepth(-6);  // below the player's own
    summonerInfo_->Owner().GetBelow<Label>()->SetColor(NamedColor("value"));
}

void ZoneNetworkObject::Dress(const Zone& zone) {
    auto* clothes = summoner_->Owner().Get<SummonerAppearance>();
    if (clothes) clothes->ChangeSkin(look_.clothes);
    if (pet_) pet_->Init(look_.petModel, summoner_.get(), zone.Pace());
}

void ZoneNetworkObject::PlayAnimation(const char* state) {
    hasMoved_ = true;
    state_ = state;
    if (summoner_) Keep(*summoner_, state);
}

// The player stands so far from its place, or another one does. Nobody leaves his own place for somebody who
// only stepped aside, and those who walk pass through each other.
bool ZoneNetworkObject::IsTaken(const Vec3& way) const {
    const ZoneScene& scene = *ZoneScene::current;
    const Vec3 place = Owner().WorldPosition() + way;
    if (Meets(place, scene.GetSummonerPos(), scene.GetPetPos())) return true;
    const auto* manager = Owner().GetAbove<ZoneNetworkManager>();
    return manager && !IsWalking() && manager->HasOther(*this, [&](const ZoneNetworkObject& other) {
        if (!other.summoner_ || other.IsWalking() || (way == HERE && other.aside_ != HERE)) return false;
        const Vec3 theirs = other.Owner().WorldPosition() + other.aside_;
        return Meets(place, theirs, theirs + FollowPet::BESIDE);
    });
}

// Many stand where a field begins. Only here they are seen a step aside: everybody sees himself in his place.
Vec3 ZoneNetworkObject::Aside() const {
    if (!ZoneScene::current || !IsTaken(HERE)) return HERE;
    const Ground* ground = Ground::Current();
    auto isFree = [&](const Vec3& way) {
        return !IsTaken(way) && (!ground || ground->Nearest(Owner().WorldPosition() + way, STEP / 2));
    };
    if (aside_ != HERE && isFree(aside_)) return aside_;
    const auto* way = std::ranges::find_if(WAYS_ASIDE, isFree);
    return way != WAYS_ASIDE.end() ? *way : aside_;
}

// The body keeps to this map's ground, wherever the other player claims to be.
void ZoneNetworkObject::AfterFrame() {
    if (!summoner_ || !summoner_->Owner().IsShown()) return;
    constexpr float FAR = 3;
    Object& body = summoner_->Owner();
    aside_ = Aside();
    const Vec3 rest = aside_ - shownAside_;
    const float step = WalkPace().speed * Time::UnscaledDelta();
    const bool isStepping = glm::length(rest) > step;
    shownAside_ = isStepping ? shownAside_ + glm::normalize(rest) * step : aside_;
    const Vec3 goal = Owner().WorldPosition() + shownAside_;
    const Vec3 way = goal - body.WorldPosition();
    auto* agent = body.Get<Agent>();
    if (glm::length(way) > FAR || !agent)
        body.SetWorldPosition(goal);
    else if (glm::length(way) > 0.001f)
        agent->Move(way);
    body.SetWorldRotation(Owner().WorldRotation());
    Keep(*summoner_, isStepping ? "run" : state_);
}

void ZoneNetworkObject::Destroyed() {
    if (summoner_) summoner_->Owner().Destroy();
    if (pet_) pet_->Owner().Destroy();
    if (summonerInfo_) summonerInfo_->Owner().Destroy();
}
