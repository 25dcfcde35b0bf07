#pragma once

#include <algorithm>
#include <deque>
#include <set>

#include "engine/scene/component.h"
#include "engine/service/rooms.h"
#include "signals/world.h"

class ZoneNetworkObject;

// Lets the players on one map and server see each other. It shows the own summoner to the room of the map,
// and keeps a double of each other player. Without a room the player walks alone.
class ZoneNetworkManager : public Component, public RoomListener, public ZoneNetworkManagerSignals {
public:
    // The own look as it is now, as far as it has changed.
    void SetPropertieUserData();
    // Some other player, apart from this one, passes.
    bool HasOther(const ZoneNetworkObject& than, const auto& test) const {
        return std::ranges::any_of(playerList_, [&](const auto& entry) {
            const ZoneNetworkObject* other = entry.second.get();
            return other && other != &than && test(*other);
        });
    }
    // A battle has begun or ended where the summoner stands.
    static void SetPropertieBattle(bool isBattle);

    void Started() override;
    void Frame() override;
    void Destroyed() override { Leave(); }

    void RoomsConnected() override { JoinRoom(); }
    void RoomsDisconnected(const std::string& cause) override;
    void RoomJoined() override;
    void RoomJoinFailed() override;
    void RoomCreateFailed() override;
    void PlayerEntered(const RoomPlayer& player) override;
    void PlayerLeft(int number) override;
    void PlayerChanged(const RoomPlayer& player) override;
    void RoomEventReceived(const RoomEvent& event) override;

private:
    void Connect();
    void JoinRoom();
    void Leave();
    void LetAllRest();
    void Introduce();  // anew, for whoever is here now
    static void TellPlace(RoomProperties more = {});
    void Forget(int number);
    RoomProperties Place() const;
    ZoneNetworkObject* Find(int number) const;

    struct Arrival {
        int player;
        int view;
    };
    std::deque<Arrival> arriving_;  // one each frame
    std::set<int> changed_;         // looked at once a frame, however often they change
    OrderedMap<int, Ref<ZoneNetworkObject>> playerList_;
    bool isSecondTry_ = false;
    bool isJoined_ = false, isReopened_ = false;
};
