#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/scene/world.h"
#include "engine/service/room_view.h"
#include "engine/service/services.h"
#include "engine/service/socket_rooms.h"
#include "engine/web/http.h"
#include "sandbox/rooms/room_server.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// One player's end of the line, and what he was told.
struct Guest : RoomListener {
    explicit Guest(const std::string& address, const std::string& name = "?",
                   const std::string& version = "1") {
        rooms.SetListener(this);
        rooms.SetNickName(name);
        rooms.Connect(address, version);
    }
    void Note(const std::string& what) { journal.push_back(what); }
    void RoomsConnected() override { Note("connected"); }
    void RoomsDisconnected(const std::string&) override { Note("disconnected"); }
    void RoomJoined() override { Note("joined"); }
    void RoomJoinFailed() override { Note("no room"); }
    void RoomCreateFailed() override { Note("name taken"); }
    void PlayerEntered(const RoomPlayer& player) override { Note(player.nickname + " entered"); }
    void PlayerLeft(int number) override { Note(std::to_string(number) + " left"); }
    void PlayerChanged(const RoomPlayer& player) override {
        Note(player.nickname + " has pet " + std::to_string(player.properties.Int("pet")));
    }
    void RoomEventReceived(const RoomEvent& event) override {
        Note("event " + std::to_string(event.code) + " of " + std::to_string(event.sender));
    }
    std::vector<std::string> Taken() { return std::exchange(journal, {}); }

    SocketRooms rooms;
    std::vector<std::string> journal;
};

class RoomsTest : public testing::Test {
protected:
    RoomsTest() { web.Start(); }
    ~RoomsTest() override { web.Stop(); }
    bool Until(const std::function<bool()>& over) {
        for (int i = 0; i < 5000 && !over(); ++i) {
            world.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return over();
    }
    // Until somebody has been told so many things.
    std::vector<std::string> Next(Guest& guest, size_t count = 1) {
        EXPECT_TRUE(Until([&] { return guest.journal.size() >= count; }));
        return guest.Taken();
    }

    RoomServer server;
    WebServer web{[](const WebRequest&) { return WebAnswer(); }, server.Sockets()};
    const std::string address = web.SocketAddress() + "/rooms";
    World world;
    const RoomProperties meadow{.texts = {{"map", "7"}, {"server", "A"}}};
};

TEST_F(RoomsTest, PlayersMeetAndSeeEachOtherChange) {
    Guest ann(address, "Ann"), ben(address, "Ben");
    EXPECT_THAT(Next(ann), ElementsAre("connected"));
    EXPECT_THAT(Next(ben), ElementsAre("connected"));
    ann.rooms.JoinRandomRoom(meadow, 2);
    EXPECT_THAT(ann.journal, IsEmpty()) << "nothing calls back inside the call";
    EXPECT_THAT(Next(ann), ElementsAre("no room"));
    ann.rooms.CreateRoom("7", meadow, 2);
    EXPECT_THAT(Next(ann), ElementsAre("joined"));
    ann.rooms.SendEvent(1, {1001}, true);
    ann.rooms.SendEvent(2, {}, false);

    ben.rooms.SetProperties({.ints = {{"pet", 5}}});
    ben.rooms.JoinRandomRoom(meadow, 2);
    EXPECT_THAT(Next(ben, 2), ElementsAre("joined", "event 1 of 1")) << "only what is cached reaches him";
    EXPECT_THAT(Next(ann), ElementsAre("Ben entered"));
    EXPECT_EQ(ann.rooms.GetPlayer(2)->properties.Int("pet"), 5);
    ben.rooms.SetProperties({.ints = {{"pet", 6}}});
    EXPECT_THAT(Next(ann), ElementsAre("Ben has pet 6"));

    Guest third(address, "Third"), old(address, "Old", "0.9"), other(address, "Other");
    EXPECT_THAT(Next(third), ElementsAre("connected"));
    third.rooms.JoinRandomRoom(meadow, 2);
    EXPECT_THAT(Next(third), ElementsAre("no room")) << "it is full";
    third.rooms.CreateRoom("7", meadow, 2);
    EXPECT_THAT(Next(third), ElementsAre("name taken"));
    ben.rooms.LeaveRoom();
    EXPECT_THAT(Next(ann), ElementsAre("2 left"));
    EXPECT_THAT(Next(old), ElementsAre("connected"));
    old.rooms.JoinRandomRoom(meadow, 2);
    EXPECT_THAT(Next(old), ElementsAre("no room")) << "another version of the game";
    EXPECT_THAT(Next(other), ElementsAre("connected"));
    other.rooms.JoinRandomRoom({.texts = {{"map", "7"}, {"server", "B"}}}, 2);
    EXPECT_THAT(Next(other), ElementsAre("no room")) << "another server of the game";
}

// As on a slow line. Nobody asks a second time.
TEST_F(RoomsTest, ABusyServerIsWaitedFor) {
    std::atomic<bool> isBusy = false;
    WebServer busy{[&](const WebRequest&) {
                       isBusy = true;
                       std::this_thread::sleep_for(std::chrono::seconds(6));
                       isBusy = false;
                       return WebAnswer();
                   },
                   server.Sockets()};
    busy.Start();
    const Http request = Http::Get(busy.Address());
    ASSERT_TRUE(Until([&] { return isBusy.load(); }));
    Guest ann(busy.SocketAddress() + "/rooms");
    while (isBusy) Until([&] { return !isBusy; });
    EXPECT_THAT(Next(ann), ElementsAre("connected"));
    busy.Stop();
}

TEST_F(RoomsTest, AnObjectGoesWhereItsPlayerTakesIt) {
    Services::Get().rooms = std::make_unique<SocketRooms>();
    Guest ann(address, "Ann");
    Next(ann);
    ann.rooms.CreateRoom("7", meadow, 20);
    Next(ann);
    auto& mine = static_cast<SocketRooms&>(*Services::Get().rooms);
    mine.Connect(address, "1");
    ASSERT_TRUE(Until([&] { return mine.IsConnected(); }));
    struct Quiet : RoomListener {
    } quiet;
    mine.SetListener(&quiet);
    mine.JoinRandomRoom(meadow, 20);
    ASSERT_TRUE(Until([&] { return mine.LocalPlayer().number == 2; }));
    Next(ann);

    Object& walker = Object::Make("Walker");
    Object& shadow = Object::Make("Shadow");
    const int view = mine.AllocateView();
    walker.Add<RoomView>().Tell(view);
    shadow.Add<RoomView>().Follow(view);
    EXPECT_THAT(Next(ann), ElementsAre("event 206 of 2")) << "where it stands at first";
    walker.SetPosition({3, 0, 4});
    EXPECT_THAT(Next(ann, 2), ElementsAre("event 201 of 2", "event 206 of 2"));
    EXPECT_TRUE(Until([&] { return glm::distance(shadow.Position(), walker.Position()) < 0.01f; }));

    // Somebody else's number moves nothing.
    ann.rooms.SendMove(view, {50, 0, 0}, 0, false);
    ann.rooms.SendEvent(9, {}, false);
    ann.rooms.SetProperties({.ints = {{"pet", 6}}});
    ASSERT_TRUE(
        Until([&] { return mine.GetPlayer(1)->properties.Int("pet") == 6; }));  // what came before it, too
    EXPECT_NEAR(shadow.Position().x, 3, 0.01);
    mine.SetListener(nullptr);
    Services::Get().rooms = std::make_unique<SocketRooms>();
}

TEST_F(RoomsTest, ALostConnectionIsToldOnce) {
    Guest ann(address, "Ann");
    Next(ann);
    ann.rooms.CreateRoom("7", meadow, 20);
    Next(ann);
    server.DropAll();
    EXPECT_THAT(Next(ann), ElementsAre("disconnected"));
    EXPECT_FALSE(ann.rooms.IsConnected());
    EXPECT_EQ(ann.rooms.AllocateView(), 0);
    ann.rooms.JoinRandomRoom(meadow, 2);  // nothing happens
}

TEST_F(RoomsTest, StrangersComeToEveryPlayer) {
    server.Invite(2);
    Guest ann(address, "Ann");
    Next(ann);
    ann.rooms.CreateRoom("7", meadow, 20);
    EXPECT_TRUE(Until([&] { return std::ranges::count(ann.journal, "event 201 of 2") > 3; }));
    EXPECT_THAT(ann.journal, testing::IsSupersetOf({"Chorong entered", "event 1 of 2", "Bramble entered"}));
}

}  // namespace
