#include "screens/world/presence/zone_network_manager.h"

#include <utility>

#include "battle/around/zone_manager.h"
#include "battle/look/unit_model.h"
#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/start/start_file.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/service/room_frames.h"
#include "engine/service/room_view.h"
#include "engine/service/services.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "net/room_events.h"
#include "screens/world/presence/shown_look.h"
#include "screens/world/presence/zone_network_object.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/screen_hooks.h"

COMPONENT(ZoneNetworkManager)

namespace {

constexpr int MAX_PLAYER = 20;

RoomService* Rooms() {
    return Services::Get().rooms.get();
}

// Only what differs from what is there; what is not there counts as 0 or empty.
template <class V>
void DropSame(OrderedMap<std::string, V>& values, const OrderedMap<std::string, V>& there) {
    for (const auto& [key, value] : OrderedMap(values)) {
        const V* told = there.Get(key);
        if (value == (told ? *told : V())) values.erase(key);
    }
}

UnitModel* OwnSummoner() {
    const Zone* zone = ZoneScene::current ? ZoneScene::current->GetZone() : nullptr;
    return zone ? zone->GetSummoner() : nullptr;
}

}  // namespace

// ---- The way into the room -------------------------------------------------------------------------

void ZoneNetworkManager::Started() {
    if (!Rooms()) return;
    Rooms()->SetListener(this);
    ScreenHooks::ShareLook = {this, &ZoneNetworkManager::SetPropertieUserData};
    Connect();
}

// The connection stays for the next map.
void ZoneNetworkManager::Leave() {
    if (!Rooms()) return;
    Rooms()->SetListener(nullptr);
    Rooms()->LeaveRoom();
}

void ZoneNetworkManager::Connect() {
    if (Rooms()->IsConnected()) return JoinRoom();
    Rooms()->Connect(BuildSettings::Get().roomServer, StartState::isDebug ? "dev" : "0.0.1");
}

RoomProperties ZoneNetworkManager::Place() const {
    RoomProperties place;
    place.texts["map"] = ZoneManager::Instance().GetZoneIdxStr();
    place.texts["server"] = Data::GlobalData::Instance()->currentServerName;
    return place;
}

void ZoneNetworkManager::JoinRoom() {
    Introduce();
    Rooms()->JoinRandomRoom(Place(), MAX_PLAYER);
}

void ZoneNetworkManager::RoomJoinFailed() {
    if (!isSecondTry_) Rooms()->CreateRoom(ZoneManager::Instance().GetZoneIdxStr(), Place(), MAX_PLAYER);
}

// Somebody may have been quicker to open the room; then there is a place in it. Otherwise one walks alone.
void ZoneNetworkManager::RoomCreateFailed() {
    isSecondTry_ = true;
    Rooms()->JoinRandomRoom(Place(), MAX_PLAYER);
}

void ZoneNetworkManager::RoomJoined() {
    isJoined_ = true;
    UnitModel* summoner = OwnSummoner();
    const int view = Rooms()->AllocateView();
    if (!summoner || view == 0) return;
    summoner->Owner().Add<RoomView>().Tell(view);
    Rooms()->SendEvent(SPAWN, {view}, true);
}

void ZoneNetworkManager::RoomsDisconnected(const std::string& cause) {
    // That of an earlier map may have died since, which shows only now.
    if (!isJoined_ && !std::exchange(isReopened_, true)) return Connect();
    Log::Warning("The room of this map is lost: ", cause);
    LetAllRest();
}

void ZoneNetworkManager::LetAllRest() {
    for (auto& [number, player] : playerList_)
        if (player) player->PlayAnimation("idle");
}

// ---- The own look ----------------------------------------------------------------------------------

// An earlier account or battle may have left its marks on the connection.
void ZoneNetworkManager::Introduce() {
    Rooms()->SetNickName(Data::GlobalData::Instance()->userName);
    SetPropertieUserData();
    RoomProperties battle;
    battle.flags["isBattle"] = ZoneManager::Instance().isNowBattle;
    TellPlace(std::move(battle));
}

void ZoneNetworkManager::TellPlace(RoomProperties more) {
    const Vec3 place = ZoneScene::current ? ZoneScene::current->GetSummonerPos() : Vec3(0);
    more.places["position"] = {place.x, place.y, place.z};
    Rooms()->SetProperties(more);
}

void ZoneNetworkManager::SetPropertieUserData() {
    const RoomProperties& told = Rooms()->LocalPlayer().properties;
    RoomProperties changes = ShownLook::OfPlayer();
    DropSame(changes.ints, told.ints);
    DropSame(changes.texts, told.texts);
    Rooms()->SetProperties(changes);
}

void ZoneNetworkManager::SetPropertieBattle(bool isBattle) {
    if (!Rooms() || Rooms()->LocalPlayer().properties.Flag("isBattle") == isBattle) return;
    RoomProperties changes;
    changes.flags["isBattle"] = isBattle;
    TellPlace(std::move(changes));
}

// ---- The others ------------------------------------------------------------------------------------

ZoneNetworkObject* ZoneNetworkManager::Find(int number) const {
    const Ref<ZoneNetworkObject>* player = playerList_.Get(number);
    return player ? player->get() : nullptr;
}

void ZoneNetworkManager::RoomEventReceived(const RoomEvent& event) {
    switch (event.code) {
        case SPAWN:
            if (event.content.size() != 1 || OwnerOfView(event.content[0]) != event.sender) return;
            std::erase_if(arriving_, [&](const Arrival& each) { return each.player == event.sender; });
            arriving_.push_back({event.sender, event.content[0]});
            return;
        case RoomService::MOVES:
        case RoomService::RESTS:
            if (ZoneNetworkObject* player = Find(event.sender))
                player->PlayAnimation(event.code == RoomService::MOVES ? "run" : "idle");
            return;
    }
}

void ZoneNetworkManager::Frame() {
    // Whoever has signed in on another device may be here already.
    if (isVisitOver.Take()) {
        Leave();
        LetAllRest();
    }
    for (int number : std::exchange(changed_, {}))
        if (const RoomPlayer* player = Rooms()->GetPlayer(number); player && Find(number))
            Find(number)->PropertiesUpdate(*player);
    if (arriving_.empty()) return;
    const Arrival arrival = arriving_.front();
    arriving_.pop_front();
    const RoomPlayer* player = Rooms()->GetPlayer(arrival.player);
    const ZoneNetworkObject* before = Find(arrival.player);
    if (!player || (before && before->GetViewID() == arrival.view)) return;
    // Whoever arrives again and again has to wait for his own clothes.
    if (before && before->IsLoading()) return arriving_.push_back(arrival);
    Forget(arrival.player);
    auto& shown = Object::Make("Player", &Owner()).Add<ZoneNetworkObject>();
    playerList_[arrival.player] = &shown;
    shown.Init(arrival.view, *player);
}

// Whoever comes later has not seen the steps so far.
void ZoneNetworkManager::PlayerEntered(const RoomPlayer& player) {
    TellPlace();
    // It is the player, on another device: the server refuses whichever of the two it has signed out. Whoever
    // only bears the name may come again and again: any question that is under way will tell, too.
    if (player.nickname == Data::GlobalData::Instance()->userName && HttpManager::IsQuiet())
        HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None);
}

void ZoneNetworkManager::PlayerChanged(const RoomPlayer& player) {
    changed_.insert(player.number);
}

void ZoneNetworkManager::Forget(int number) {
    if (ZoneNetworkObject* player = Find(number)) player->Owner().Destroy();
    playerList_.erase(number);
}

void ZoneNetworkManager::PlayerLeft(int number) {
    std::erase_if(arriving_, [&](const Arrival& each) { return each.player == number; });
    Forget(number);
}
