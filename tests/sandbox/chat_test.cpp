#include "engine/scene/world.h"
#include "engine/web/websocket.h"
#include "tests/support/sandbox/player.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ChatTest : public GameTest {
protected:
    // A guest who keeps all that it hears.
    struct Guest {
        explicit Guest(const std::string& address) : socket(address, {.connectTimeout = 10}) {
            socket.onPiece = [this](const WebSocketPiece& piece) { heard.push_back(piece.data); };
            socket.onEnd = [this](const WebSocketEnd& how) { end = how.cause; };
        }
        WebSocket socket;
        std::vector<std::string> heard;
        std::optional<WebSocketEnd::Cause> end;
    };

    bool Until(const std::function<bool()>& over) {
        for (int frame = 0; frame < 5000 && !over(); ++frame) {
            world.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return over();
    }
    std::string Handle(const std::string& key) {
        return "{\"cmd\":\"handle\",\"cidx\":" + std::to_string(player.cidx) + ",\"json\":\"" + key + "\"}";
    }

    World world;
};

TEST_F(ChatTest, ChannelsHearTheirOwnLinesOnly) {
    player.Begin("Mori");
    const auto chat = player.Ask<P_CHAT_GET_CHANNEL_IP_RESULT>(P_CHAT_GET_CHANNEL_IP());
    Guest here(chat.ip), elsewhere(chat.ip), stranger(chat.ip);
    for (Guest* guest : {&here, &elsewhere, &stranger}) {
        ASSERT_TRUE(Until([&] { return guest->heard.size() == 1; }));
        EXPECT_THAT(guest->heard, ElementsAre(HasSubstr("\"join\"")));
    }
    here.socket.Send(Handle(chat.keyData));
    elsewhere.socket.Send(Handle(chat.keyData));
    stranger.socket.Send(Handle("guessed"));
    ASSERT_TRUE(Until([&] { return here.heard.size() == 2 && elsewhere.heard.size() == 2 && stranger.end; }));
    EXPECT_THAT(here.heard[1], HasSubstr("\"notice\""));

    elsewhere.socket.Send(R"({"cmd":"move","cidx":1,"channel":3})");
    ASSERT_TRUE(Until([&] { return elsewhere.heard.size() == 3; }));
    EXPECT_THAT(elsewhere.heard[2], HasSubstr("\"channel\":3"));
    const std::string line = R"({"cmd":"msg","cidx":1,"channel":1,"msgtype":0,"msg":{"chatmsg":"안녕"}})";
    here.socket.Send(line);
    ASSERT_TRUE(Until([&] { return here.heard.size() == 3; }));
    EXPECT_EQ(here.heard[2], line);

    sandbox.Chat().SendToAll("raw");
    ASSERT_TRUE(Until([&] { return elsewhere.heard.size() == 4; }));
    EXPECT_EQ(elsewhere.heard[3], "raw") << "nothing of the other channel before it";
    sandbox.Chat().DropAll();
    ASSERT_TRUE(Until([&] { return here.end && elsewhere.end; }));
    EXPECT_EQ(here.end, WebSocketEnd::Cause::Dropped);
}

}  // namespace
