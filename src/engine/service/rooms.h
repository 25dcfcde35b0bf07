#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

// Values by name: of a room, and what a player shows the others. Theirs come from their own machines, so ask
// by name and type, and take no value on trust.
struct RoomProperties {
    OrderedMap<std::string, int> ints = {};
    OrderedMap<std::string, bool> flags = {};
    OrderedMap<std::string, std::string> texts = {};
    OrderedMap<std::string, std::vector<float>> places = {};

    // 0, false, empty or the origin for what is absent or of another type.
    int Int(std::string_view key) const;
    bool Flag(std::string_view key) const;
    std::string Text(std::string_view key) const;
    Vec3 Place(std::string_view key) const;
    bool empty() const { return ints.empty() && flags.empty() && texts.empty() && places.empty(); }
    void Merge(const RoomProperties& changes);
    bool operator==(const RoomProperties& other) const;
    FIELDS(RoomProperties, ints, flags, texts, places)
};

struct RoomPlayer {
    int number = 0;  // in this room
    std::string nickname = {};
    RoomProperties properties = {};
    FIELDS(RoomPlayer, number, nickname, properties)
};

struct RoomEvent {
    int code = 0;
    int sender = 0;  // number of a player
    std::vector<int> content = {};
};

// Who is told what happens in rooms, always at the start of a frame and never inside a call of his own.
class RoomListener {
public:
    virtual void RoomsConnected() {}
    virtual void RoomsDisconnected(const std::string& /*cause*/) {}
    virtual void RoomJoined() {}
    virtual void RoomJoinFailed() {}  // by chance: none fits
    virtual void RoomCreateFailed() {}
    virtual void PlayerEntered(const RoomPlayer& /*player*/) {}
    virtual void PlayerLeft(int /*number*/) {}
    virtual void PlayerChanged(const RoomPlayer& /*player*/) {}
    virtual void RoomEventReceived(const RoomEvent& /*event*/) {}

protected:
    ~RoomListener() = default;
};

// Small worlds in which up to so many players see each other.
class RoomService {
public:
    // Sent by the service itself: an object of a player moves, or has come to rest.
    static constexpr int MOVES = 201, RESTS = 206;

    virtual ~RoomService() = default;
    virtual void SetListener(RoomListener* listener) = 0;  // null: nobody

    // Players meet only those with the same version of the game.
    virtual void Connect(const std::string& address, const std::string& gameVersion) = 0;
    virtual bool IsConnected() const = 0;
    // Some room with such properties that has a place left.
    virtual void JoinRandomRoom(const RoomProperties& like, int maxPlayers) = 0;
    // Fails when there is one of that name.
    virtual void CreateRoom(const std::string& name, const RoomProperties& properties, int maxPlayers) = 0;
    virtual void LeaveRoom() = 0;

    // The player on this device: what is written goes to the others in the room.
    virtual const RoomPlayer& LocalPlayer() const = 0;
    virtual void SetNickName(const std::string& name) = 0;
    virtual void SetProperties(const RoomProperties& changes) = 0;
    // Another player in this room, or null.
    virtual const RoomPlayer* GetPlayer(int number) const = 0;

    // To all others; one that is cached also reaches those who come later, as long as its sender stays.
    virtual void SendEvent(int code, const std::vector<int>& content, bool isCached) = 0;
    // A number for an object of this player that counts in the whole room; 0 outside one.
    virtual int AllocateView() = 0;
    virtual void SendMove(int view, const Vec3& place, float angle, bool isAtRest) = 0;
};
