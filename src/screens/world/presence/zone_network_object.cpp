#include "screens/world/presence/zone_network_object.h"

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "core/assets/asset_bundle_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/palette.h"
#include "engine/scene/object.h"
#include "engine/service/room_frames.h"
#include "engine/service/room_view.h"
#include "engine/stage/ground/agent.h"
#include "engine/stage/ground/ground.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/world/walk/follow_pet.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "screens/world/zone/zone_summoner_info.h"

COMPONENT(ZoneNetworkObject)

namespace {

constexpr char FOOT[] = "other";

constexpr float STEP = 1;  // whoever is nearer stands in somebody
// Ways out of somebody else's place, for a summoner with a pet beside.
constexpr Vec3 ASIDE[] = {{-2.7f, 0, 0},     {2.7f, 0, 0},     {-2.7f, 0, 1.8f}, {2.7f, 0, 1.8f},
                          {-2.7f, 0, -1.8f}, {2.7f, 0, -1.8f}, {-5.4f, 0, 0},    {5.4f, 0, 0}};

// A summoner who stands there, or the pet beside, would stand in the player's own party.
bool IsInTheWay(const Vec3& place) {
    const ZoneScene& scene = *ZoneScene::current;
    for (const Vec3& own : {scene.GetSummonerPos(), scene.GetPetPos()})
        for (const Vec3& other : {place, place + FollowPet::BESIDE})
            if (glm::distance(own, other) < STEP) return true;
    return false;
}

bool IsFree(const Vec3& place) {
    const Ground* ground = Ground::Current();
    return !IsInTheWay(place) && (!ground || ground->Nearest(place, STEP / 2));
}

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
    if (_SummonerInfo) _SummonerInfo->SetBattle(look_.isBattle);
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
    if (!_Summoner) LoadCharacter(*zone);
    if (_Summoner) Dress(*zone);
}

void ZoneNetworkObject::LoadCharacter(Zone& zone) {
    _Summoner = MakeSummoner(look_.gender, zone.GetStartPos(), zone.Pace());
    if (!_Summoner) return;
    Object& body = _Summoner->Owner();
    body.SetName(look_.name);
    _Summoner->SetTouchable(false);
    _Summoner->StandOn(FOOT);
    shownAside_ = aside_ = Aside();
    body.SetWorldPosition(Owner().WorldPosition() + aside_);
    if (auto* clothes = body.Get<SummonerAppearance>()) clothes->SetSkinData(look_.clothes);
    _Pet = &Object::Make("Companion", zone.GetStartPos()).Add<FollowPet>();
    _Pet->SetFoot(FOOT);
    _SummonerInfo =
        ZoneSummonerInfo::Make(ZoneScene::current->GetStatusPanel(), *_Summoner, look_.name, look_.rankIcon);
    if (!_SummonerInfo) return;
    _SummonerInfo->SetBattle(look_.isBattle);
    _SummonerInfo->Owner().GetBelow<Panel>()->SetDepth(-6);  // below the player's own
    Color color;
    if (ReadNamedColor("value", color)) _SummonerInfo->Owner().GetBelow<Label>()->SetColor(color);
}

void ZoneNetworkObject::Dress(const Zone& zone) {
    auto* clothes = _Summoner->Owner().Get<SummonerAppearance>();
    if (clothes) clothes->ChangeSkin(look_.clothes);
    const bool isPetThere = models_->contains(std::to_string(look_.petModel));
    if (_Pet) _Pet->Init(isPetThere ? look_.petModel : 0, _Summoner.get(), zone.Pace());
}

void ZoneNetworkObject::PlayAnimation(const char* state) {
    hasMoved_ = true;
    state_ = state;
    if (_Summoner) Keep(*_Summoner, state);
}

// Many stand where a field begins. Only here they are seen a step aside: everybody sees himself in his place.
Vec3 ZoneNetworkObject::Aside() const {
    const Vec3 place = Owner().WorldPosition();
    if (!ZoneScene::current || !IsInTheWay(place)) return Vec3(0);
    if (aside_ != Vec3(0) && IsFree(place + aside_)) return aside_;
    const auto first = static_cast<size_t>(OwnerOfView(viewID_));
    for (size_t i = 0; i < std::size(ASIDE); ++i)
        if (const Vec3& way = ASIDE[(first + i) % std::size(ASIDE)]; IsFree(place + way)) return way;
    return aside_;
}

// The body keeps to this map's ground, wherever the other player claims to be.
void ZoneNetworkObject::AfterFrame() {
    if (!_Summoner || !_Summoner->Owner().IsShown()) return;
    constexpr float FAR = 3;
    Object& body = _Summoner->Owner();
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
    Keep(*_Summoner, isStepping ? "run" : state_);
}

void ZoneNetworkObject::Destroyed() {
    if (_Summoner) _Summoner->Owner().Destroy();
    if (_Pet) _Pet->Owner().Destroy();
    if (_SummonerInfo) _SummonerInfo->Owner().Destroy();
}
