/*
 * Puts faults between client and server and checks that the player can go on. Web() spoils the
 * transport, Game() refuses single commands, Patch() changes the start file, and Chat() breaks the
 * chat or sends odd frames. Each fault is set up before the step that meets it, and is used up by
 * count, so a later attempt gets through. The tests then follow the messages shown and end where
 * play can go on, often with a count of the requests sent.
 */
#include "app/tour/battles.h"
#include "data/model/user_data.h"
#include "engine/draw/input.h"
#include "engine/toolkit/touch/input_field.h"
#include "net/chat/web_socket_manager.h"
#include "net/packet_global.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

using Trouble = WebServer::Trouble;
using Data::CHAT_GROUP;

class TroubleOnTheWay : public JourneyTest {
protected:
    // Returns copies of the texts, and an empty list for a group that has no lines yet.
    std::vector<std::string> Lines(CHAT_GROUP group) const {
        std::vector<std::string> texts;
        if (const auto* lines = Data::UserData::Instance()._ChatList.Get(group))
            for (const ChatData& line : *lines) texts.push_back(line.Text);
        return texts;
    }
    void WaitForChat() {
        client->Until("the chat", [&] { return !Lines(CHAT_GROUP::NORMAL).empty(); });
    }
    // Sends straight through the socket, past the input field, to the channel the client is in at
    // that moment.
    static void Say(const std::string& text, const std::string& name = "Harin") {
        WebSocketManager::Instance()->SendData(
            GetData(P_MSG(Data::GlobalData::Instance()->ChattingChannel, {.name = name, .chatmsg = text})));
    }
};

}  // namespace

TEST_F(TroubleOnTheWay, EveryAnswerMayGetLostOnceOnTheWayToTheLobby) {
    Start();
    // Drop and Delay take turns on each path, so a request that was lost gets through when it is
    // repeated. A hundred pairs leave enough for the whole way.
    for (int i = 0; i < 100; ++i)
        for (const std::string path : {"/list", "/game"}) {
            sandbox.Web().Expect({.kind = Trouble::Drop, .path = path});
            sandbox.Web().Expect({.kind = Trouble::Delay, .path = path});  // by no time: it arrives
        }
    BecomeAPlayer("Harin");
    EXPECT_EQ(sandbox.Game().Account(PacketGlobal::uuid).user.name, "Harin");
}

TEST_F(TroubleOnTheWay, WhenTheServersAreGoneForLongerThePlayerIsAskedAndGoesOn) {
    Start();
    // Four failures in a row use up the silent attempts, and only then is the player asked. The
    // retry that follows finds the path clear.
    sandbox.Web().Expect({.kind = Trouble::Cut, .count = 4, .path = "/list"});
    SignInAsGuest();
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("재시도 하시겠습니까?"));
    client->Write("Name", "Harin");
    sandbox.Web().Expect({.kind = Trouble::Refuse, .count = 4, .path = "/game"});
    Touch("NameOk");
    Answer("PopupOkCancel");
    Touch("NameSubmit");
    GoToLobby();
}

TEST_F(TroubleOnTheWay, AfterARefusalTheNextTouchGoesOn) {
    Start();
    BecomeAPlayer("Harin");
    // Each command is refused once after a restart, and the message has to name the error. Those
    // marked as asked by touch are sent only after the prompt is touched; the others go out before
    // it.
    const struct {
        HttpProtocol command;
        bool isAskedByTouch;
        int error = -1001;
    } steps[] = {{HttpProtocol::P_GET_MYSERVER, false},
                 {HttpProtocol::P_SET_SERVER_SEL, false},
                 {HttpProtocol::P_USER_LOGIN, true},
                 {HttpProtocol::P_USER_LOGIN, true, -1022},  // of no sense here
                 {HttpProtocol::P_GET_NEW_TUTO, true}};
    for (const auto& step : steps) {
        SCOPED_TRACE(EnumName(step.command));
        sandbox.Game().RefuseNext(step.error, 1, step.command);
        ResMgr::LoadInit();
        client->See("TouchToStart");
        if (step.isAskedByTouch) TouchPrompt();
        EXPECT_THAT(Answer(), HasSubstr(std::to_string(step.error)));
        Return();
    }
}

TEST_F(TroubleOnTheWay, FromEveryFrameOfASceneChangeARestartLeadsToTheTitle) {
    Start();
    // Each round lets the scene change run one frame longer before the restart cuts in. The last
    // round is the one in which the change was complete.
    for (int frames = 0, isArrived = false; !isArrived; ++frames) {
        SCOPED_TRACE(frames);
        ResMgr::LoadTitle();
        bool hasLeft = false;
        for (int i = 0; i < frames; ++i) {
            client->Frame();
            // The old title shows a login button as well, so arrival counts only after the old
            // scene has been seen to go.
            hasLeft |= !client->Sees("TitleScene");
        }
        isArrived = hasLeft && client->Sees("LoginButton");
        ResMgr::LoadInit();
        client->Until("the title", [&] { return !ResMgr::IsRestarting() && client->Sees("LoginButton"); });
    }
}

TEST_F(TroubleOnTheWay, NobodyPlaysWithoutHisPetsOrTheFloorsHeHasReached) {
    StartAs("veteran");
    for (const HttpProtocol needed : {HttpProtocol::P_PET_LIST, HttpProtocol::P_LABYRINTH_INFO}) {
        SCOPED_TRACE(EnumName(needed));
        ResMgr::LoadInit();
        sandbox.Game().RefuseNext(-1001, 1, needed);
        TouchPrompt();
        Touch("PopupOkCancel/Cancel");  // what is missing comes on the way
        EXPECT_THAT(Answer(), HasSubstr("타이틀로 이동합니다."));
        Return();
        Agree();
    }
}

TEST_F(TroubleOnTheWay, AServerThatForgetsItsNewPlayerIsNotAskedForEver) {
    Start();
    // Four refusals end in two messages, so an attempt gives up after its second refused login.
    // The touch after that gets through, with no more than two registrations in all.
    sandbox.Game().RefuseNext(-1011, 4, HttpProtocol::P_USER_LOGIN);
    SignInAsGuest();
    EXPECT_THAT(Answer(), HasSubstr("-1011"));
    TouchPrompt();
    EXPECT_THAT(Answer(), HasSubstr("-1011"));
    TouchPrompt();
    client->See("NameOk");
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_REGISTER), 2u);
}

TEST_F(TroubleOnTheWay, ARefusedCharacterCanBeSentAgain) {
    Start();
    SignInAsGuest();
    client->Write("Name", "Harin");
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_CHECK_NICKNAME);
    Touch("NameOk");
    Answer();
    // The refusal waits for its own command, so the check of the name in between passes.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_CREATE_CHAR);
    Touch("NameOk");
    Touch("NameSubmit");
    Answer();
    // The character is made, but the login behind it fails.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_LOGIN);
    Touch("NameSubmit");
    Answer();
    // The character exists by now, so the way on leads through the title and not through the name
    // again.
    Touch("TouchToStart");
    GoToLobby();
}

TEST_F(TroubleOnTheWay, TheSignInPageOfAHotelHoldsNobodyUp) {
    Start();
    SignInAsGuest();
    client->Write("Name", "Harin");
    Touch("NameOk");
    client->See("NameSubmit");
    // The character is made, but its answer never comes through.
    sandbox.Web().Expect({.kind = Trouble::Garble, .count = 4, .path = "/game"});
    Touch("NameSubmit");
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("재시도 하시겠습니까?"));
    GoToLobby();
    // Four requests had garbled answers, and the fifth followed the player's consent. The first
    // had already made the character, so repeating the command must still lead on.
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_CREATE_CHAR), 5u);
    EXPECT_EQ(sandbox.Game().Account(PacketGlobal::uuid).user.name, "Harin");
}

TEST_F(TroubleOnTheWay, ASignInThatFailsOrIsCancelledLeavesTheChoice) {
    Start();
    // The cast to a reference throws if the provider is of another kind. The two planned results
    // are used in order, and the third sign-in, with nothing planned, succeeds.
    auto& google = dynamic_cast<LocalProvider&>(*Services::Get().google);
    google.Expect(ServiceResult::Cancel());
    google.Expect(ServiceResult::Failure(7, "no network"));
    OpenSignIn();
    Touch("Google");
    EXPECT_THAT(Answer(), HasSubstr("취소 되었습니다."));
    OpenSignIn();
    Touch("Google");
    EXPECT_THAT(Answer(), HasSubstr("(7)\nno network"));
    OpenSignIn();
    Touch("Google");
    Create("Harin");
    GoToLobby();
    EXPECT_EQ(Data::GlobalData::Instance()->appData.loginPlatform, Data::LoginPlatform::GOOGLE);
}

TEST_F(TroubleOnTheWay, DuringMaintenanceNobodyLogsIn) {
    Start();
    sandbox.Patch().Change([](StartFile& file) {
        file.entry.active = 0;
        file.entry.msg = "달 축제 준비 중";
    });
    ResMgr::LoadInit();
    client->Until("the message", [&] { return client->Sees("PopupOk"); });
    // Changed while the message is still up, because answering it restarts the client, which then
    // reads the file again. With 0 nobody gets in; with 2 there is an update that can be declined.
    sandbox.Patch().Change([](StartFile& file) { file.entry.active = 2; });
    EXPECT_THAT(Answer(), HasSubstr("달 축제 준비 중"));
    // The message restarts the client; an optional update can be put off.
    EXPECT_THAT(Answer("PopupOkCancel", "Cancel"), HasSubstr("새로운 버전"));
    EXPECT_EQ(CountOf(HttpProtocol::P_USER_LOGIN), 0u);
    Touch("LoginButton");
    Answer("PopupOkCancel", "Cancel");
    Touch("TermsOk");
    Touch("Guest");
    client->See("NameOk");
}

TEST_F(TroubleOnTheWay, HostileChatLinesAreHarmlessAndALostChatComesBack) {
    Start();
    BecomeAPlayer("Harin");
    WaitForChat();
    for (const char* frame : {"{", "[]", R"({"cmd":7})", R"({"cmd":"dance"})", R"({"cmd":"MOVE"})",
                              R"({"cmd":"msg","msgtype":0})", R"({"cmd":"join","channel":"all"})",
                              R"({"cmd":"notice"})", R"({"cmd":"msg","msgtype":3,"msg":{"chatmsg":"no"}})"})
        sandbox.Chat().SendToAll(frame);
    // Beyond 65,535 bytes a WebSocket frame gives its length in 64 bits, so this takes another
    // path through the reader than the short frames.
    sandbox.Chat().SendToAll(std::string(70'000, 'x'));
    // Longer than a piece of the socket, and with mark-up of its own.
    const std::string longText = "[FF0000]" + std::string(3000, 'a') + "[url=x]\\n";
    Say(longText, "Ha\nri[-]n");
    client->Until("the long line", [&] { return Lines(CHAT_GROUP::NORMAL).size() > 1; });
    // The line break and the brackets are gone from the name, and the colour in the text is closed
    // at once, so neither can reach into the rest of the window.
    EXPECT_THAT(Lines(CHAT_GROUP::NORMAL).back(), HasSubstr("Hari-n :[-][/url] [FF0000][-]aaa"));
    EXPECT_EQ(Lines(CHAT_GROUP::NOTICE).size(), 1u);
    EXPECT_THAT(log, HasSubstr("Parse Error Protocol :dance"));
    EXPECT_THAT(log, Not(HasSubstr(Data::GlobalData::Instance()->HandleKeyData)));

    const size_t lines = Lines(CHAT_GROUP::NORMAL).size();
    sandbox.Chat().DropAll();
    // Joining the channel again adds a line of its own, which tells that the connection is back
    // before anything is said.
    client->Until("the channel again", [&] { return Lines(CHAT_GROUP::NORMAL).size() > lines; });
    Say("still here");
    client->Until("the line", [&] { return Lines(CHAT_GROUP::NORMAL).back().ends_with("still here"); });
    EXPECT_TRUE(client->Sees("LobbyScene"));
}

// The connections of the evening have died, and nobody has told.
TEST_F(TroubleOnTheWay, AfterANightTheChatAndTheFirstPathFindOthersAgain) {
    StartAs("veteran");
    const auto setOut = [this] {
        Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageField"});
        client->See("FieldInterface");
    };
    const auto enter = [this](int channel) {
        client->Until("the channel",
                      [=] { return Data::GlobalData::Instance()->ChattingChannel == channel; });
    };
    setOut();
    client->Until("a room", [this] { return !sandbox.Rooms().Rooms().empty(); });
    ResMgr::LoadLobby();
    client->See("LobbyScene");
    enter(1);
    // Moves away from channel 1, so that the end of the test can tell a return to the player's
    // channel from a fresh start.
    WebSocketManager::Instance()->SendData(GetData(P_MOVE(7)));
    enter(7);

    sandbox.Web().LoseSockets();
    client->Until("the end of the room", [this] { return sandbox.Rooms().Rooms().empty(); });
    // Emptied so that WaitForChat below cannot be satisfied by a line from the old connection.
    Data::UserData::Instance()._ChatList.clear();
    Input::Push({.kind = InputEvent::Kind::Return});
    setOut();
    client->Until("a room again", [this] { return !sandbox.Rooms().Rooms().empty(); });
    WaitForChat();
    EXPECT_THAT(Lines(CHAT_GROUP::NORMAL), ElementsAre(HasSubstr("7번 채널")));
    Say("good morning");
    client->Until("the line", [&] { return Lines(CHAT_GROUP::NORMAL).back().ends_with("good morning"); });
}

TEST_F(TroubleOnTheWay, WhatIsWrittenWhileTheChatIsAwayStays) {
    StartAs("veteran");
    WaitForChat();
    sandbox.Chat().CloseAll();
    client->Until("the end of the chat", [] { return !WebSocketManager::Instance()->isConnected; });
    Doors::Enter("Chat");
    client->Write("Say", "안녕하세요!");
    WaitFor("TalkLines", "채팅에 연결되어 있지 않습니다.");
    // The field is cleared only when a line goes out. The failed attempt must not count for the
    // pause between two lines either, as the check for that complaint shows below.
    EXPECT_EQ(World::Current().FindObject("Say")->Get<InputField>()->Text(), "안녕하세요!");
    client->Until("the chat again", [] { return WebSocketManager::Instance()->isConnected; });
    client->Write("Say", "안녕하세요!");
    WaitFor("TalkLines", ":[-][/url] 안녕하세요!");
    EXPECT_THAT(TextOf("TalkLines"), Not(HasSubstr("너무 짧은 시간")));
    EXPECT_EQ(World::Current().FindObject("Say")->Get<InputField>()->Text(), "");
}

// The connection was dead, and the game did not know.
TEST_F(TroubleOnTheWay, WhatNobodyHasHeardComesBack) {
    StartAs("veteran");
    WaitForChat();
    Doors::Enter("Chat");
    const auto field = [] { return World::Current().FindObject("Say")->Get<InputField>()->Text(); };
    client->Write("Say", "안녕하세요!");
    WaitFor("TalkLines", ":[-][/url] 안녕하세요!");
    client->Pass(5);
    sandbox.Web().LoseSockets();
    client->Write("Say", "누구 있어요?");
    // The field is empty because the client still takes the connection for a living one. The
    // return to the game is what brings the loss to light and the text back.
    EXPECT_EQ(field(), "");
    Input::Push({.kind = InputEvent::Kind::Return});
    client->Until("the line in the field", [&] { return !field().empty(); });
    EXPECT_EQ(field(), "누구 있어요?") << "and not what everybody has read";
    WaitFor("TalkLines", "채팅에 연결되어 있지 않습니다.");
}

TEST_F(TroubleOnTheWay, WithoutAChatServerTheLobbyIsOpenAllTheSame) {
    Start();
    BecomeAPlayer("Harin");
    // Nothing answers at this address, so connecting has to fail quietly. A line sent without a
    // connection must not raise a message either.
    Data::GlobalData::Instance()->ChattingServerURL = "ws://127.0.0.1:1/chat";
    WebSocketManager::Instance()->Connect();
    client->Pass(3);
    EXPECT_FALSE(WebSocketManager::Instance()->isConnected);
    Say("anybody?");
    EXPECT_FALSE(client->Sees("PopupOk"));
}
