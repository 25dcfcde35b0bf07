/*
 * Connects WebSocket clients to a WebServer in the same process that greets a new peer and sends
 * back what it hears, except for words that make it close or drop the connection. Open creates the
 * client and joins its pieces into whole messages; Until runs frames of the World, in which the
 * client's events arrive, until a condition holds or time is up. The tests check the order and
 * size of messages, how different endings are reported, and how quiet or lost connections are
 * noticed.
 */
#include "engine/web/websocket.h"

#include <gmock/gmock.h>

#include <future>
#include <mutex>
#include <thread>

#include "engine/draw/input.h"
#include "engine/scene/world.h"
#include "sandbox/web/server.h"

namespace {

using testing::ElementsAre;
using Cause = WebSocketEnd::Cause;

class WebSocketTest : public testing::Test {
protected:
    void SetUp() override { server.Start(); }

    // Runs frames until something is true, and says whether it became so.
    bool Until(std::function<bool()> over, float seconds = 10) {
        auto start = std::chrono::steady_clock::now();
        // The condition is looked at before each frame, so one that already holds costs no frame.
        // Time is measured by the clock, not in frames, and tests also use a false result to show
        // that nothing happened.
        while (!over()) {
            if (std::chrono::steady_clock::now() - start > std::chrono::duration<float>(seconds))
                return false;
            world.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

    void Open(const std::string& address, WebSocketOptions options = {}) {
        end.reset();
        socket = std::make_unique<WebSocket>(address, options);
        socket->onPiece = [this](const WebSocketPiece& piece) {
            EXPECT_EQ(piece.kind, WebSocketPiece::Kind::Text);
            text += piece.data;
            // A message may come in several pieces. Taking the text out and leaving it empty lets
            // the next one start afresh.
            if (piece.endOfMessage) messages.push_back(std::exchange(text, ""));
        };
        socket->onEnd = [this](const WebSocketEnd& how) {
            // Open clears end, so a value found here would mean that one connection ended twice.
            EXPECT_FALSE(end.has_value());
            end = how;
        };
    }

    // The server sends every message back, and does what a few of them say.
    static void Serve(const WebPeerRef& peer, const std::string& message) {
        if (message == "close") {
            peer->Send("last words");
            peer->Close(1001, "점검");
        } else if (message == "drop") {
            peer->Drop();
        } else {
            peer->Send(message);
        }
    }

    World world;
    // Declared before the server, whose callback counts it up, so that it outlives the server.
    std::atomic<int> ended = 0;
    WebServer server{[](const WebRequest&) { return WebAnswer{.status = 404}; },
                     {.connected = [](const WebPeerRef& peer) { peer->Send("hello " + peer->Path()); },
                      .received = Serve,
                      .ended = [this](const WebPeerRef&) { ++ended; }}};
    std::unique_ptr<WebSocket> socket;
    std::string text;
    std::vector<std::string> messages;
    std::optional<WebSocketEnd> end;
};

}  // namespace

TEST_F(WebSocketTest, CarriesTextsOfAnySizeInOrder) {
    Open(server.SocketAddress() + "/chat?room=3");
    int opened = 0;
    socket->onOpen = [&] {
        ++opened;
        EXPECT_TRUE(socket->IsOpen());
    };
    socket->Send("lost, since nothing is open yet");
    ASSERT_TRUE(Until([&] { return !messages.empty(); }));
    // Each part carries the size reached so far (0, then 10, then 21), so no two are alike and a
    // lost or swapped piece would show.
    std::string large;
    while (large.size() < 5 << 20) large += "소환사" + std::to_string(large.size());
    for (const std::string& message : {std::string("a"), std::string(), large, std::string("z")})
        socket->Send(message);
    // The greeting and four messages; the empty one counts, the one sent too early does not.
    ASSERT_TRUE(Until([&] { return messages.size() >= 5; }));
    EXPECT_THAT(messages, ElementsAre("hello /chat?room=3", "a", "", large, "z"));
    EXPECT_EQ(opened, 1);

    socket.reset();
    EXPECT_TRUE(Until([&] { return ended == 1; }));
    EXPECT_FALSE(end.has_value()) << "nobody is left to hear of it";
}

TEST_F(WebSocketTest, TellsApartHowAConnectionEnds) {
    WebServer closed([](const WebRequest&) { return WebAnswer(); });
    closed.Start();
    closed.Stop();
    WebServer silent([](const WebRequest&) { return WebAnswer(); });  // accepts, but never answers
    WebServer pages([](const WebRequest&) { return WebAnswer(); });
    pages.Start();
    struct Case {
        std::string address, message;
        Cause cause;
        int code;
        float patience = 10;
    };
    const Case cases[] = {
        {server.SocketAddress(), "close", Cause::Closed, 1001},
        {server.SocketAddress(), "drop", Cause::Dropped, 0},
        {silent.SocketAddress(), "", Cause::ConnectTimeout, 0, 0.3f},
        {closed.SocketAddress(), "", Cause::NotConnected, 0},
        {pages.SocketAddress(), "", Cause::NotConnected, 0},
        {"http://127.0.0.1", "", Cause::NotConnected, 0},
        {"", "", Cause::NotConnected, 0},
    };
    for (const Case& each : cases) {
        messages.clear();
        Open(each.address, {.connectTimeout = each.patience});
        // The greeting shows that the connection is open. Where it never opens, end is set instead
        // and the message below goes nowhere.
        EXPECT_TRUE(Until([&] { return end || !messages.empty(); })) << each.address;
        socket->Send(each.message);
        ASSERT_TRUE(Until([&] { return end.has_value(); })) << each.address << " " << each.message;
        EXPECT_EQ(end->cause, each.cause) << each.address << " " << each.message << ": " << end->text;
        EXPECT_EQ(end->code, each.code);
        EXPECT_FALSE(socket->IsOpen());
        if (each.message == "close") {
            EXPECT_EQ(end->text, "점검");
            // The words sent just before Close must still arrive, as the last message.
            EXPECT_EQ(messages.back(), "last words");
        }
    }

    Open(server.SocketAddress());
    Until([&] { return socket->IsOpen(); });
    socket->Close(1000);
    ASSERT_TRUE(Until([&] { return end.has_value(); }));
    EXPECT_EQ(end->cause, Cause::Closed);
    EXPECT_EQ(end->code, 1000);
}

TEST_F(WebSocketTest, SignsOfLifeKeepAQuietConnectionAndFindADeadOne) {
    constexpr float EACH = 0.5f;
    Open(server.SocketAddress(), {.keepAlive = EACH});
    ASSERT_TRUE(Until([&] { return socket->IsOpen(); }));
    // Five intervals, 2.5 seconds, pass without a message, and the connection must survive.
    EXPECT_FALSE(Until([&] { return end.has_value(); }, 5 * EACH));
    std::promise<void> found;
    // Holds up the server, so that it answers no sign of life while the connection itself stays
    // open.
    server.Post([isFound = found.get_future().share()] { isFound.wait(); });
    EXPECT_TRUE(Until([&] { return end.has_value(); }));
    found.set_value();
    ASSERT_TRUE(end);
    EXPECT_EQ(end->cause, Cause::Dropped) << end->text;
}

TEST_F(WebSocketTest, WhoeverComesBackLearnsAtOnceWhetherAConnectionHasOutlivedTheSleep) {
    constexpr float PATIENCE = 0.5f;
    const auto comeBack = [&] {
        Input::Push({.kind = InputEvent::Kind::Return});
        Input::Take();
        world.RunFrame();
        Input::Take();
    };
    Open(server.SocketAddress(), {.patience = PATIENCE});
    ASSERT_TRUE(Until([&] { return socket->IsOpen(); }));
    comeBack();
    // Coming back puts the connection to the test, and IsOpen may be false until the server has
    // answered, hence the wait.
    EXPECT_TRUE(Until([&] { return socket->IsOpen(); }));
    EXPECT_FALSE(Until([&] { return end.has_value(); }, 2 * PATIENCE));
    // Takes the connection away from the server without the client hearing of it: ended counts up
    // while the socket still calls itself open.
    server.LoseSockets();
    ASSERT_TRUE(Until([&] { return ended == 1; }));
    EXPECT_TRUE(socket->IsOpen()) << "nobody has told";
    comeBack();
    EXPECT_FALSE(socket->IsOpen());
    ASSERT_TRUE(Until([&] { return end.has_value(); }));
    EXPECT_EQ(end->cause, Cause::Silent) << end->text;

    // What came in the evening, and is read only now, is no sign of life.
    Open(server.SocketAddress(), {.patience = PATIENCE});
    ASSERT_TRUE(Until([&] { return socket->IsOpen(); }));
    socket->Send(std::string(6 << 20, 'x'));  // more than is read ahead
    // No frame runs meanwhile, so what the server sends back lies unread when the connection is
    // lost.
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    server.LoseSockets();
    comeBack();
    ASSERT_TRUE(Until([&] { return end.has_value(); }));
    EXPECT_EQ(end->cause, Cause::Silent) << end->text;
}
