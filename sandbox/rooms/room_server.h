#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/service/room_frames.h"
#include "sandbox/rooms/stranger.h"
#include "sandbox/web/server.h"

// Lets players who walk the same field see each other. It passes on what they say without looking at it, as
// such services do; only who said it is certain.
class RoomServer {
public:
    // For the web server; connections to /rooms.
    WebServer::Sockets Sockets();

    // So many scripted players come to every room, as long as a real one is there.
    void Invite(int strangers);

    // For tests, from any thread.
    void DropAll();  // as if the network had failed
    struct Room {
        std::string name, version;
        RoomProperties properties;
        int most = 0;
        std::vector<RoomPlayer> players;
        FIELDS(Room, name, version, properties, most, players)
    };
    std::vector<Room> Rooms() const;

private:
    // A player, or somebody who plays one.
    struct Guest {
        WebPeerRef peer = nullptr;  // none: a stranger
        std::string version = {};
        RoomPlayer player = {};
        std::string room = {};  // none: still outside
        std::vector<std::string> cached = {};
        Vec3 place{0};
    };
    using GuestRef = std::shared_ptr<Guest>;
    struct Actor {
        Stranger script;
        GuestRef guest;
    };
    struct OpenRoom {
        std::string version;
        RoomProperties properties;
        int most = 0;
        int last = 0;  // number that was given out
        std::vector<GuestRef> guests = {};
        std::vector<Actor> strangers = {};
    };

    void Hear(const WebPeerRef& peer, const std::string& text);
    void Hear(Guest& guest, RoomFrame frame);
    void HearMove(Guest& guest, RoomMove move);
    void Join(const GuestRef& guest, const std::string& name, int visit);
    void Leave(Guest& guest);
    void Tell(const Guest& sender, const std::string& text);  // all others in the room
    static void Send(const Guest& guest, const std::string& text);
    void Act(std::stop_token end);  // the strangers do
    void Play(Actor& actor, const std::string& room, const Vec3& company, std::vector<Vec3> others);

    mutable std::mutex mutex_;
    std::map<WebPeerRef, GuestRef> guests_;
    std::map<std::string, OpenRoom> rooms_;
    int strangers_ = 0;
    std::jthread time_;
};
