/*
 * Speaks to the server of the rooms over a web socket, in JSON. Connect opens the line, Opened
 * says hello, and only the server's "ready" makes it connected. Joining and creating go through
 * Ask, which leaves the old room first and numbers the question, so that HearAnswer can tell a
 * late answer from the current one. Incoming pieces are joined in Received and handed to Hear,
 * which updates the list of other players and then tells the listener. A player number of 0 means
 * being in no room.
 */
#include "engine/service/socket_rooms.h"

#include <cmath>

#include "engine/log.h"
#include "engine/record/json.h"
#include "engine/service/room_frames.h"
#include "engine/service/room_view.h"

namespace {

constexpr size_t LONGEST_MESSAGE = 64 << 10;
constexpr float FARTHEST = 10000;  // no field is as large
constexpr float PATIENCE = 30;     // seconds: nothing waits for a room, and who has none stays alone

}  // namespace

void SocketRooms::Connect(const std::string& address, const std::string& gameVersion) {
    version_ = gameVersion;
    isConnected_ = false;
    // Half a message from the former socket must not be joined to the first one of the new.
    message_.clear();
    socket_ = std::make_unique<WebSocket>(address, WebSocketOptions{.connectTimeout = PATIENCE});
    socket_->onOpen = [this] { Opened(); };
    socket_->onPiece = [this](const WebSocketPiece& piece) { Received(piece); };
    socket_->onEnd = [this](const WebSocketEnd& end) { Ended(end); };
}

void SocketRooms::Opened() {
    Send({.what = "hello", .version = version_, .me = me_});
}

void SocketRooms::Ended(const WebSocketEnd& end) {
    isConnected_ = false;
    // The room is forgotten before the listener is told, so he no longer finds himself or others
    // in it.
    me_.number = 0;
    others_.clear();
    if (listener_) listener_->RoomsDisconnected(end.text);
}

void SocketRooms::Send(const RoomFrame& frame) {
    if (socket_) socket_->Send(WriteJson(frame));
}

void SocketRooms::Ask(RoomFrame frame) {
    // Must come before the new number is taken, since LeaveRoom counts up as well: from 4 it goes
    // to 5, and the question carries 6.
    LeaveRoom();
    frame.visit = ++visit_;
    isCreating_ = frame.what == "create";
    Send(frame);
}

void SocketRooms::JoinRandomRoom(const RoomProperties& like, int maxPlayers) {
    Ask({.what = "join", .like = like, .most = maxPlayers});
}

void SocketRooms::CreateRoom(const std::string& name, const RoomProperties& properties, int maxPlayers) {
    Ask({.what = "create", .name = name, .like = properties, .most = maxPlayers});
}

void SocketRooms::LeaveRoom() {
    ++visit_;  // an answer that is still under way leads nowhere
    others_.clear();
    me_.number = 0;
    Send({.what = "leave"});
}

void SocketRooms::SetNickName(const std::string& name) {
    if (me_.nickname == name) return;
    me_.nickname = name;
    // Properties stay empty here; the receiver merges them, so they change nothing.
    Send({.what = "set", .me = {.nickname = name}});
}

void SocketRooms::SetProperties(const RoomProperties& changes) {
    if (changes.empty()) return;
    me_.properties.Merge(changes);
    // Only the changes are sent, but the nickname goes along because receivers overwrite theirs
    // with whatever a "set" carries.
    Send({.what = "set", .me = {.nickname = me_.nickname, .properties = changes}});
}

void SocketRooms::SendEvent(int code, const std::vector<int>& content, bool isCached) {
    Send({.what = "event", .code = code, .content = content, .cached = isCached});
}

int SocketRooms::AllocateView() {
    // Player 3 gets 3007 when `views_` was 6. The remainder keeps the number within his thousand,
    // so that OwnerOfView leads back to him; after a thousand views the numbers repeat.
    return me_.number ? me_.number * VIEWS_EACH + ++views_ % VIEWS_EACH : 0;
}

void SocketRooms::SendMove(int view, const Vec3& place, float angle, bool isAtRest) {
    // A view from an earlier room, where this player had another number, is not sent: others would
    // take it for somebody else's.
    if (!socket_ || !me_.number || OwnerOfView(view) != me_.number) return;
    socket_->Send(WriteJson(
        RoomMove{.view = view, .x = place.x, .y = place.y, .z = place.z, .angle = angle, .rest = isAtRest}));
}

void SocketRooms::Received(const WebSocketPiece& piece) {
    message_ += piece.data;
    // Checked with each piece, so a message that never ends cannot fill the memory.
    if (message_.size() > LONGEST_MESSAGE) return socket_->Close();
    // The buffer is emptied before the message is handled, so the next one starts afresh whatever
    // a listener does.
    if (piece.endOfMessage) Hear(std::exchange(message_, {}));
}

void SocketRooms::Hear(const std::string& text) {
    // Moves are told apart without reading them into a full frame. This needs `what` as the first
    // field of RoomMove and JSON without spaces.
    if (text.starts_with(R"({"what":"move")")) return HearMove(text);
    RoomFrame frame;
    std::string error;
    if (!ReadJson(text, frame, &error)) return Log::Warning("A message of the rooms is damaged: ", error);
    Hear(frame);
}

void SocketRooms::HearMove(const std::string& text) {
    RoomMove move;
    if (!me_.number || !ReadJson(text, move)) return;
    const int sender = OwnerOfView(move.view);
    const Vec3 place(move.x, move.y, move.z);
    // The limits also catch NaN, because a comparison with it is false. The angle has no limit and
    // needs its own test.
    const bool isSound = std::isfinite(move.angle) && std::abs(place.x) < FARTHEST &&
                         std::abs(place.y) < FARTHEST && std::abs(place.z) < FARTHEST;
    // The sender is worked out from the view's number and must be a player known in this room.
    if (!isSound || !others_.contains(sender)) return;
    if (RoomView* view = RoomView::Following(move.view)) view->GoTo(place, move.angle);
    if (listener_) listener_->RoomEventReceived({move.rest ? RESTS : MOVES, sender, {}});
}

void SocketRooms::HearAnswer(const RoomFrame& frame) {
    // An answer to question 6 is dropped if LeaveRoom has since counted on to 7; otherwise the
    // player would land in a room he has given up.
    if (frame.visit != visit_) return;
    if (frame.what == "failed") {
        isCreating_ ? listener_->RoomCreateFailed() : listener_->RoomJoinFailed();
        return;
    }
    me_.number = frame.me.number;
    // LeaveRoom has emptied the list before the question was sent. It is filled before the
    // listener hears of the room, so he can look up players at once.
    for (const RoomPlayer& player : frame.players) others_[player.number] = player;
    listener_->RoomJoined();
}

void SocketRooms::Hear(const RoomFrame& frame) {
    const int number = frame.me.number;
    if (frame.what == "ready") {
        isConnected_ = true;
        // Being connected is noted even without a listener. All other frames are dropped then,
        // which is why HearAnswer and the branches below use `listener_` unchecked.
        if (listener_) listener_->RoomsConnected();
    } else if (!listener_) {
        return;
    } else if (frame.what == "joined" || frame.what == "failed") {
        HearAnswer(frame);
    } else if (!me_.number) {
        return;  // still from the last room
    } else if (frame.what == "entered") {
        // Comes before the test for known players, since a newcomer is not in the list yet.
        others_[number] = frame.me;
        listener_->PlayerEntered(frame.me);
    } else if (!others_.contains(number)) {
        return;
    } else if (frame.what == "left") {
        // When the listener hears of it, the player is already out of the list.
        others_.erase(number);
        listener_->PlayerLeft(number);
    } else if (frame.what == "set") {
        RoomPlayer& player = others_[number];
        player.nickname = frame.me.nickname;
        // Merged like the sender's own copy, so values that were not sent stay.
        player.properties.Merge(frame.me.properties);
        listener_->PlayerChanged(player);
    } else if (frame.what == "event") {
        listener_->RoomEventReceived({frame.code, number, frame.content});
    }
}
