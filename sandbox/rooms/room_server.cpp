/*
 * Keeps players in rooms and passes on to the others in a room what each of them says. Two sources
 * drive it: socket callbacks, and a clock thread that plays scripted strangers. Both end in the
 * same Hear, HearMove, Join and Leave, so a stranger takes the path of a connected player, only
 * without a peer to send to. One mutex guards guests and rooms. The socket callbacks and the clock
 * take it; the helpers below them expect it to be held and must not lock it again, since it is not
 * recursive.
 */
#include "sandbox/rooms/room_server.h"

#include <algorithm>
#include <cstdlib>

#include "engine/record/json.h"
#include "net/room_events.h"

namespace {

constexpr float TICK = 0.1f;  // seconds between two steps of a stranger

// True when each wanted value is there and equal. Further values in the room do not matter, so an
// empty wish fits every room.
template <class T>
bool Fits(const OrderedMap<std::string, T>& wanted, const OrderedMap<std::string, T>& there) {
    return std::all_of(wanted.begin(), wanted.end(), [&](const auto& value) {
        const T* other = there.Get(value.first);
        return other && *other == value.second;
    });
}

}  // namespace

WebServer::Sockets RoomServer::Sockets() {
    return {.connected =
                [this](const WebPeerRef& peer) {
                    std::lock_guard lock(mutex_);
                    guests_[peer] = std::make_shared<Guest>(Guest{.peer = peer});
                },
            .received = [this](const WebPeerRef& peer, const std::string& text) { Hear(peer, text); },
            .ended =
                [this](const WebPeerRef& peer) {
                    std::lock_guard lock(mutex_);
                    const auto found = guests_.find(peer);
                    if (found == guests_.end()) return;
                    // Leave comes before the erase: it still needs the guest to tell the others
                    // who has gone.
                    Leave(*found->second);
                    guests_.erase(found);
                }};
}

void RoomServer::DropAll() {
    std::lock_guard lock(mutex_);
    // Drop only posts the closing to the server's thread. The ended callback, which takes this
    // mutex, therefore cannot run inside the loop.
    for (const auto& [peer, guest] : guests_) peer->Drop();
}

std::vector<RoomServer::Room> RoomServer::Rooms() const {
    std::lock_guard lock(mutex_);
    std::vector<Room> rooms;
    for (const auto& [name, room] : rooms_) {
        Room& seen = rooms.emplace_back(Room{name, room.version, room.properties, room.most, {}});
        for (const GuestRef& guest : room.guests) seen.players.push_back(guest->player);
    }
    return rooms;
}

void RoomServer::Send(const Guest& guest, const std::string& text) {
    if (guest.peer) guest.peer->Send(text);
}

void RoomServer::Tell(const Guest& sender, const std::string& text) {
    // A guest outside has no room to be found, so its words reach nobody.
    const auto room = rooms_.find(sender.room);
    if (room == rooms_.end()) return;
    for (const GuestRef& guest : room->second.guests)
        if (guest.get() != &sender) Send(*guest, text);
}

void RoomServer::Hear(const WebPeerRef& peer, const std::string& text) {
    std::lock_guard lock(mutex_);
    const auto found = guests_.find(peer);
    if (found == guests_.end()) return;
    Guest& guest = *found->second;
    RoomMove move;
    // Moves are known by their exact beginning: "what" must be the first key, without spaces. A
    // text that begins so but cannot be read is dropped, not tried as a frame.
    if (text.starts_with(R"({"what":"move")")) {
        if (ReadJson(text, move)) HearMove(guest, move);
        return;
    }
    RoomFrame frame;
    if (!ReadJson(text, frame)) return;
    if (frame.what == "join" || frame.what == "create") {
        // The old room is left before the search, so a failed join or create leaves the guest
        // outside. If it was the last real player there, that room is already closed and cannot be
        // found again.
        Leave(guest);
        const bool isNew = frame.what == "create";
        auto room = rooms_.end();
        // A name that is taken leaves `room` at the end, which is answered with "failed" below.
        if (isNew && !rooms_.contains(frame.name))
            room =
                rooms_
                    .emplace(frame.name,
                             OpenRoom{.version = guest.version, .properties = frame.like, .most = frame.most})
                    .first;
        // The first fitting room in the order of names is taken. Strangers are among the guests,
        // so they use up places, too.
        if (!isNew)
            room = std::find_if(rooms_.begin(), rooms_.end(), [&](const auto& each) {
                const OpenRoom& open = each.second;
                return open.version == guest.version && int(open.guests.size()) < open.most &&
                       Fits(frame.like.texts, open.properties.texts) &&
                       Fits(frame.like.ints, open.properties.ints);
            });
        if (room == rooms_.end())
            return Send(guest, WriteJson(RoomFrame{.what = "failed", .visit = frame.visit}));
        return Join(found->second, room->first, frame.visit);
    }
    Hear(guest, std::move(frame));
}

void RoomServer::Hear(Guest& guest, RoomFrame frame) {
    if (frame.what == "hello") {
        guest.version = frame.version;
        guest.player = frame.me;
        Send(guest, WriteJson(RoomFrame{.what = "ready"}));
    } else if (frame.what == "leave") {
        Leave(guest);
    } else if (frame.what == "set") {
        // The change is also kept here, because Join shows later arrivals the stored player. The
        // number is overwritten so that nobody can speak for another.
        guest.player.nickname = frame.me.nickname;
        guest.player.properties.Merge(frame.me.properties);
        frame.me.number = guest.player.number;
        Tell(guest, WriteJson(frame));
    } else if (frame.what == "event") {
        frame.me = {.number = guest.player.number};
        const std::string text = WriteJson(frame);
        // Kept as text with the sender's number already in it; Join replays it to whoever comes
        // later.
        if (frame.cached) guest.cached.push_back(text);
        Tell(guest, text);
    }
}

void RoomServer::HearMove(Guest& guest, RoomMove move) {
    guest.place = {move.x, move.y, move.z};
    // The place is noted in any case, but others hear only of moves of the sender's own views.
    if (OwnerOfView(move.view) == guest.player.number) Tell(guest, WriteJson(move));
}

void RoomServer::Join(const GuestRef& guest, const std::string& name, int visit) {
    OpenRoom& room = rooms_[name];
    guest->room = name;
    // Numbers count up from 1 and are not given out again while the room lasts.
    guest->player.number = ++room.last;
    guest->place = guest->player.properties.Place("position");
    RoomFrame joined{.what = "joined", .visit = visit, .me = {.number = room.last}};
    // The newcomer first gets the list of players, then their cached events, and joins the guests
    // only afterwards. So it is not in its own list, while the others learn of it last.
    for (const GuestRef& other : room.guests) joined.players.push_back(other->player);
    Send(*guest, WriteJson(joined));
    for (const GuestRef& other : room.guests)
        for (const std::string& event : other->cached) Send(*guest, event);
    room.guests.push_back(guest);
    Tell(*guest, WriteJson(RoomFrame{.what = "entered", .me = guest->player}));
    // Rooms have the numbers of their maps: others are met on the next one.
    const int first = std::atoi(name.c_str()) * strangers_;
    // Only the missing ones are added, so later joins do not double them. With 4 strangers, room
    // "3" gets persons 12 to 15 and room "4" gets 16 to 19. The order `i` also delays the first
    // arrival by about as many seconds.
    for (int i = int(room.strangers.size()); i < strangers_; ++i)
        room.strangers.push_back(
            {Stranger(first + i, i, room.properties.Text("server")), std::make_shared<Guest>()});
}

// A room without real players is closed.
void RoomServer::Leave(Guest& guest) {
    const auto room = rooms_.find(guest.room);
    if (room == rooms_.end()) return;
    // Must come before the room's name is cleared, since Tell finds the room by it.
    Tell(guest, WriteJson(RoomFrame{.what = "left", .me = {.number = guest.player.number}}));
    guest.room.clear();
    guest.cached.clear();
    std::vector<GuestRef>& guests = room->second.guests;
    std::erase_if(guests, [&](const GuestRef& other) { return other.get() == &guest; });
    // Strangers have no peer and do not keep a room open; their actors go with it.
    if (std::ranges::none_of(guests, [](const GuestRef& other) { return other->peer != nullptr; }))
        rooms_.erase(room);
}

void RoomServer::Invite(int strangers) {
    strangers_ = strangers;
    // A further call keeps the running clock. As the last member, the thread is stopped and joined
    // before the rooms and the mutex are destroyed.
    if (!time_.joinable()) time_ = std::jthread([this](std::stop_token end) { Act(end); });
}

void RoomServer::Act(std::stop_token end) {
    while (!end.stop_requested()) {
        // Sleeps without the lock, so that players are heard between two steps.
        std::this_thread::sleep_for(std::chrono::duration<float>(TICK));
        std::lock_guard lock(mutex_);
        for (auto& [name, room] : rooms_) {
            const auto company = std::ranges::find_if(
                room.guests, [](const GuestRef& guest) { return guest->peer != nullptr; });
            // Besides sparing work, this keeps the loop valid: with a real player present, a
            // stranger's Leave cannot erase the room being walked through.
            if (company == room.guests.end()) continue;
            const Vec3 place = (*company)->place;
            for (Actor& actor : room.strangers) {
                std::vector<Vec3> others;
                for (const Actor& other : room.strangers)
                    if (const auto taken = other.script.Place(); taken && &other != &actor)
                        others.push_back(*taken);
                Play(actor, name, place, std::move(others));
            }
        }
    }
}

void RoomServer::Play(Actor& actor, const std::string& room, const Vec3& company, std::vector<Vec3> others) {
    Stranger::Step step = actor.script.Act(TICK, company, std::move(others));
    Guest& guest = *actor.guest;
    // Holds for a stranger that is already in the room. One that comes gets a new number in Join,
    // hence the second calculation there.
    const int view = guest.player.number * VIEWS_EACH + 1;
    switch (step.kind) {
        case Stranger::Step::Nothing:
            return;
        case Stranger::Step::Comes:
            guest.player = actor.script.Introduce();
            Join(actor.guest, room, 0);
            return Hear(guest, {.what = "event",
                                .code = SPAWN,
                                .content = {guest.player.number * VIEWS_EACH + 1},
                                .cached = true});
        case Stranger::Step::Leaves:
            return Leave(guest);
        case Stranger::Step::Moves:
            step.move.view = view;
            return HearMove(guest, step.move);
        case Stranger::Step::Changes:
            // The nickname goes along because "set" replaces it even with an empty one.
            return Hear(guest, {.what = "set",
                                .me = {.nickname = guest.player.nickname, .properties = step.properties}});
        case Stranger::Step::Says:
            if (RoomFrame frame; ReadJson(step.nonsense, frame)) Hear(guest, std::move(frame));
            return;
    }
}
