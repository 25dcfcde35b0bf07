// The way to the chat on a bad line.
#include <thread>

#include "net/chat/web_socket_manager.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

namespace {

class Chat : public JourneyTest {
protected:
    static bool IsThere() { return WebSocketManager::Instance()->isConnected; }
    // Counts by searching the log. The search goes on one character behind each hit, so it does
    // not find the same one again.
    size_t Attempts() const {
        size_t count = 0;
        for (size_t at = 0; (at = log.find("Connect ChatServer", at)) != log.npos; ++at) ++count;
        return count;
    }
};

}  // namespace

TEST_F(Chat, ComesOverASlowLineWhateverIsWrittenMeanwhile) {
    StartAs("veteran");
    client->Until("the chat", &IsThere);
    sandbox.Chat().CloseAll();
    client->Until("its end", [] { return !IsThere(); });
    Doors::Enter("Chat");
    // Attempts reads the log, and the connection made at the start must not count. So the level is
    // lowered only after that one has ended.
    Log::SetLowest(LogLevel::Info);
    // The server sleeps for three seconds, while the pauses between the four lines add up to two.
    // They are written while the connection is still being made, and none may start a second one.
    sandbox.Web().Post([] { std::this_thread::sleep_for(std::chrono::seconds(3)); });
    for (int i = 0; i < 4; ++i) {
        client->Write("Say", "안녕하세요!");
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    }
    client->Until("the chat again", &IsThere);
    EXPECT_EQ(Attempts(), 1u);
}

TEST_F(Chat, TheNextLineAsksForAnAddressThatWasRefused) {
    StartAs("veteran");
    // Only one request is refused, so the one that the written line causes can succeed.
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_CHAT_GET_CHANNEL_IP);
    Start("veteran");
    Return();
    Answer();
    Agree();
    EXPECT_FALSE(IsThere()) << "one message is enough, whatever the town asks for";
    Doors::Enter("Chat");
    client->Write("Say", "안녕하세요!");
    client->Until("the chat", &IsThere);
}
