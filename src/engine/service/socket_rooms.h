/*
 * Declares a RoomService that works through one web socket, which it owns, and one listener, which
 * it only points to. The state of the visit is kept in plain fields: the local player, the other
 * players by number and whether there is a connection. The inline getters answer from these fields
 * alone, without a question to the server.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/service/rooms.h"
#include "engine/web/websocket.h"

// A declaration is enough here, as the frame is only named in parameters; its layout is needed
// where the methods are defined.
struct RoomFrame;

// Rooms on a server at the other end of a web socket.
class SocketRooms : public RoomService {
public:
    // Only the pointer is kept, so the listener must live as long as it is set here.
    void SetListener(RoomListener* listener) override { listener_ = listener; }
    void Connect(const std::string& address, const std::string& gameVersion) override;
    bool IsConnected() const override { return isConnected_; }
    void JoinRandomRoom(const RoomProperties& like, int maxPlayers) override;
    void CreateRoom(const std::string& name, const RoomProperties& properties, int maxPlayers) override;
    void LeaveRoom() override;
    const RoomPlayer& LocalPlayer() const override { return me_; }
    void SetNickName(const std::string& name) override;
    void SetProperties(const RoomProperties& changes) override;
    // Looks among the others only; the local player is answered by LocalPlayer.
    const RoomPlayer* GetPlayer(int number) const override { return others_.Get(number); }
    void SendEvent(int code, const std::vector<int>& content, bool isCached) override;
    int AllocateView() override;
    void SendMove(int view, const Vec3& place, float angle, bool isAtRest) override;

private:
    void Opened();
    void Received(const WebSocketPiece& piece);
    void Ended(const WebSocketEnd& end);
    void Hear(const std::string& text);
    void Hear(const RoomFrame& frame);
    void HearMove(const std::string& text);
    void HearAnswer(const RoomFrame& frame);
    void Send(const RoomFrame& frame);
    void Ask(RoomFrame frame);  // for a room

    RoomListener* listener_ = nullptr;
    std::unique_ptr<WebSocket> socket_;
    std::string version_;
    std::string message_;  // so far
    bool isConnected_ = false;
    int visit_ = 0;  // counts the rooms that were asked for
    bool isCreating_ = false;
    RoomPlayer me_;  // its number is 0 outside a room
    OrderedMap<int, RoomPlayer> others_;
    int views_ = 0;
};
