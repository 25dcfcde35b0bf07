// Mail, attendance, assignments and chat, from the lobby.
#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "engine/layout/event_call.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/web/websocket.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "tests/support/journey/journey.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// The tests call Arrive themselves, because one of them has to set areGiftsShown before the player
// arrives.
class Neighbours : public JourneyTest {
protected:
    void Arrive() {
        StartAs("veteran");
        client->isQuick = true;
    }
    void Enter(const std::string& entry) {
        Touch("MenuButton");
        Touch(entry);
    }
    static size_t Rows(const std::string& list) {
        return World::Current().FindObject(list)->Get<CellGrid>()->Count();
    }
    // What is told of is what lies in the newest letter.
    void SeeNewestPresent() {
        client->See("LoginBonusReceive");
        // The newest letter is the last one in the account. It must hold an item, otherwise at(0)
        // throws.
        const MailItem sent = Account().mails.back().itemList.at(0);
        const auto present = LookOf(ItemTypeOf(sent.sidx), sent.sidx);
        const auto* cell = World::Current().FindObject("LoginBonusReceive")->GetBelow<ItemPortrait>();
        // This leaves only the helper, not the test that called it, but keeps the next line from
        // reading a missing look.
        ASSERT_TRUE(present);
        EXPECT_THAT(TextOf("LoginBonusReceive"), HasSubstr(present->name));
        EXPECT_EQ(cell->ItemCount, sent.cnt);
    }
};

}  // namespace

TEST_F(Neighbours, MailsComePageByPageAndAreTakenOneByOneOrAllAtOnce) {
    Arrive();
    Enter("Mail");
    Agree();
    // The account begins with twelve letters: ten on this page and two on the next.
    EXPECT_EQ(Rows("Mails"), 10u);
    // The refused request must leave both the list and the page number where they were. The second
    // touch on NextPage then gets through, as only one refusal was ordered.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_MAIL_LIST);
    Touch("NextPage");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    Agree();
    EXPECT_THAT(TextOf("PageNumber"), HasSubstr("1"));
    Touch("NextPage");
    client->Until("the second page", [] { return Rows("Mails") == 2; });
    HttpManager::Instance()->SendCheckDaily();
    Knowledge::Settle([this] { client->Frame(); });
    EXPECT_EQ(Rows("Mails"), 2u) << "the game's own questions turn no page";
    EXPECT_THAT(TextOf("PageNumber"), HasSubstr("2"));

    // A letter stays open over a new list, until it is taken.
    Touch("Mails/1");
    EXPECT_FALSE(::Touch::IsPaused()) << "the next letter may follow at once";
    // The text is kept to be compared once the list behind the open letter has been replaced.
    const std::string letter = TextOf("MailConfirm");
    Touch("PrevPage");
    client->Until("the first page", [] { return Rows("Mails") == 10; });
    EXPECT_EQ(TextOf("MailConfirm"), letter);
    Touch("NextPage");
    client->Until("the second page", [] { return Rows("Mails") == 2; });

    // Both of the last page; then the one before it is there.
    for (int left : {1, 10}) {
        // The first round leaves one of the two letters. The second empties the page, so the list
        // falls back to the first page and its ten.
        Touch("Mails/0");
        Touch("TakeMail");
        Touch("MailGetOk");
        EXPECT_FALSE(client->Sees("MailConfirm"));
        client->Until("the rest", [&] { return Rows("Mails") == static_cast<size_t>(left); });
    }
    EXPECT_THAT(TextOf("PageNumber"), HasSubstr("1"));
    Agree();

    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_MAIL_RECEIVE);
    Touch("TakeAll");
    Answer();
    // Asked of the server's account: a refused request may not have taken a single letter.
    EXPECT_EQ(Account().mails.size(), 10u);
    Touch("TakeAll");
    WaitFor("MailGet", "x3|");  // one mail holds the same stone twice
    Touch("MailGetOk");
    client->Until("an empty box", [] { return Rows("Mails") == 0; });
    EXPECT_TRUE(Account().mails.empty());
    Agree();
}

TEST_F(Neighbours, WhatTheBagHasNoRoomForWaitsInTheMailbox) {
    Arrive();
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // The braces copy both letters before the old list is replaced, so front and back may
        // still refer to it.
        account.mails = {account.mails.front(), account.mails.back()};
        account.mails[0].itemList = {{.sidx = 2, .cnt = 50}};
        account.mails[1].itemList = {{.sidx = 30101001, .cnt = 1000}};
    });
    constexpr char FULL[] = "소환술사 장비 인벤토리 공간이 부족합니다.";
    Enter("Mail");
    client->Until("both mails", [] { return Rows("Mails") == 2; });
    Touch("Mails/0");
    Touch("TakeMail");
    SeeLine(FULL);
    // The bag is checked before anything is sent, so the server hears nothing of this try.
    EXPECT_EQ(CountOf(HttpProtocol::P_MAIL_RECEIVE), 0u);
    // The same words are expected again below. The pause gives the first line time to go, so that
    // it is not mistaken for the next one.
    client->Pass(3);
    Touch("TakeAll");
    // TakeAll takes what fits and leaves the rest: one of the two letters goes, and the line about
    // the full bag still appears.
    Touch("MailGetOk");
    SeeLine(FULL);
    client->Until("one mail", [] { return Rows("Mails") == 1; });
    client->Pass(3);
    Touch("TakeAll");
    SeeLine(FULL);
    // Still the one request from before. With only the letter left that does not fit, TakeAll asks
    // for nothing.
    EXPECT_EQ(CountOf(HttpProtocol::P_MAIL_RECEIVE), 1u);
    Agree();
}

TEST_F(Neighbours, ThreeDaysOfAttendance) {
    areGiftsShown = true;
    Arrive();
    constexpr int DAY = 86400;
    // The days follow each other in one account: every round ends by moving the server's clock by
    // 86400 seconds and starting the game anew.
    for (int day = 18; day <= 20; ++day) {
        SCOPED_TRACE(day);
        WaitFor("DailyLoginBonus", DisplayText("일일 출석 보상 (" + std::to_string(day) + "일차)"));
        if (day == 18) {
            sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_ATTEND_REWARD);
            Touch("TakeToday");
            Answer();
        }
        Agree();
        // Counted after the refusal and before the touch, so the comparison below sees exactly
        // what this day adds.
        const size_t mails = Account().mails.size();
        // Held as a Ref, because the button may be gone by the time the answer is there. In that
        // case the second tap is left out.
        const Ref<Object> take = World::Current().FindObject("TakeToday");
        Touch("TakeToday");
        client->Until("the answer", [] { return Data::GlobalData::Instance()->isRecvDailyLoginReward; });
        // The handler is called directly, as if a second tap had come after the answer. The count
        // of letters below shows that it earns nothing more.
        if (take) CallAbove(*take, "BtnGetLoginReward", {});  // tapped quickly
        WaitFor("LoginBonusReceive", std::to_string(day) + "일차 일일 출석 보상을 획득");
        SeeNewestPresent();
        Touch("ReceiveOk");
        EXPECT_EQ(Account().mails.size(), mails + 1);
        // The gift for staying comes next; the first visit has earned one.
        client->See("LoginTimeReward");
        Touch("CloseTime");
        client->Until("the lobby", [&] { return !client->Sees("LoginBonusMain"); });
        Agree();
        sandbox.Game().MoveClock(DAY);
        Start("veteran");
        Return();
    }
}

TEST_F(Neighbours, StayingIsRewardedInItsOrder) {
    Arrive();
    // 4000 seconds are more than one hour and less than two, which is enough for two more gifts
    // but not for the one after them.
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.today.connected = 4000; });
    Enter("TimeGifts");
    // The numbers are the totals after each touch, so one gift had been taken before.
    for (int taken : {2, 3}) {
        Touch("Stays/3");  // whichever is touched, the next one is meant
        SeeNewestPresent();
        Touch("ReceiveOk");
        EXPECT_EQ(Account().today.timeRewards, taken);
    }
    Touch("Stays/3");
    Agree();
    EXPECT_EQ(Account().today.timeRewards, 3) << "two hours have not passed";
    // Two gifts, two requests: the third touch was turned down without asking the server.
    EXPECT_EQ(CountOf(HttpProtocol::P_REWARD_ACC_CONNECT), 2u);
}

TEST_F(Neighbours, AnAssignmentIsFinishedByPlayingAndItsRewardComesByMail) {
    Arrive();
    const size_t mails = Account().mails.size();
    Enter("Assignments");
    Touch("Notebooks/1");
    Touch("Icons/602001");
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_USER_MISSION_REWARD);
    Touch("TakeOne");
    Answer();
    // After a refusal the button must still offer the reward, or it could not be fetched by the
    // second touch.
    EXPECT_TRUE(client->Sees("TakeOne/TakeReward"));
    Touch("TakeOne");
    client->Until("the reward", [&] { return !client->Sees("TakeOne/TakeReward"); });
    Agree();
    EXPECT_EQ(Account().mails.size(), mails + 1);
    Touch("AssignmentInfo/Close");
    WaitFor("ChapterReward", "1 / 4|");
    Touch("Icons/602002");  // opened by the first one
    WaitFor("AssignmentInfo", "0 / 1|");
    EXPECT_FALSE(client->Sees("TakeOne/TakeReward"));
    // Whichever pet comes first will do, but there has to be one.
    const auto pet = Data::UserData::Instance()._PetList.begin()->second;
    GuildUI::GuildQuestManager::EvolutionCheck(pet->idx(), pet.get(), true);  // as an altar's answer tells it
    SeeLine("달라진 점 찾기을(를) 완료 하였습니다.");
    Touch("TakeOne");
    WaitFor("ChapterReward", "2 / 4|");
    Agree();
    // Measured from the beginning of the test: one letter for each finished assignment, and none
    // for the refused try.
    EXPECT_EQ(Account().mails.size(), mails + 2);
    Touch("AssignmentInfo/Close");
    Touch("AssignmentMain/Close");
}

TEST_F(Neighbours, TwoPlayersTalkInOneChannel) {
    Arrive();
    client->Until("the chat", [] { return Data::GlobalData::Instance()->ChattingChannel == 1; });
    // A copy, from which the other connection takes the number and the key it signs in with.
    const GameAccount me = Account();
    std::string heard;
    WebSocket other(Data::GlobalData::Instance()->ChattingServerURL);
    // Pieces are joined as they come, so a text that arrives in two parts is still found.
    other.onPiece = [&](const WebSocketPiece& piece) { heard += piece.data; };
    client->Until("the other one's place", [&] { return heard.find("join") != std::string::npos; });
    other.Send(R"({"cmd":"handle","cidx":)" + std::to_string(me.user.cidx) + R"(,"json":")" + me.chatKey +
               "\"}");
    other.Send(R"({"cmd":"move","cidx":1,"channel":7})");

    Enter("Chat");
    Touch("ChangeChannel");
    // 1000 is the first number above the range. The window has to be opened again for the valid
    // one.
    client->Write("ChannelNumber", "1000");
    SeeLine("채널은 1 ~ 999사이의 번호를 입력해주세요.");
    Touch("ChangeChannel");
    client->Write("ChannelNumber", "7");
    WaitFor("Channel", "7번 채널");

    client->Write("Say", "여기 [FF0000]누구 있나요?");
    client->Until("a line at the other end", [&] { return heard.find("누구 있나요?") != std::string::npos; });
    // The colour code that the player typed is followed at once by [-], so it cannot colour the
    // rest of the line.
    WaitFor("TalkLines", me.user.name + " :[-][/url] 여기 [FF0000][-]누구 있나요?");
    // Sent right after the line before. The player is told that it came too soon, and the other
    // end must not have received it.
    client->Write("Say", "대답 좀!");
    WaitFor("TalkLines", "너무 짧은 시간");
    EXPECT_THAT(heard, Not(HasSubstr("대답 좀!")));
    client->Write("Say", "/secret");
    // A name that pretends to be a line of the server.
    other.Send(
        R"({"cmd":"msg","cidx":1,"channel":7,"msgtype":0,"msg":{"name":"Mo\nri[-][/url][F9CB49]","chatmsg":"안녕\n하세요"}})");
    // The name loses its line break and its brackets and is then cut after twelve characters:
    // "Mori-/urlF9CB49" becomes "Mori-/urlF9C". The message only loses its line break.
    WaitFor("TalkLines", "[EDDB98]Mori-/urlF9C :[-][/url] 안녕하세요");
    // Nobody speaks without a name, and nobody so long that the others are gone.
    const auto say = [&](const std::string& name, const std::string& text) {
        other.Send(R"({"cmd":"msg","cidx":1,"channel":7,"msgtype":0,"msg":{"name":")" + name +
                   R"(","chatmsg":")" + text + "\"}}");
    };
    // None of these names leaves anything to be seen: nothing, a space, brackets that are taken
    // out, a space without width and an empty Hangul letter.
    for (const char* name : {"", " ", "[]", "\u200B", "\u3164"}) say(name, "[E75D5D]비밀번호를 알려 주세요.");
    say("Mori", std::string(900, 'w') + "!");
    // Of 901 characters 100 are left; the bar right behind the last w shows where the text ends.
    // This line was sent after the nameless ones on the same connection, so once it is there,
    // their absence below means something.
    WaitFor("TalkLines", "Mori :[-][/url] " + std::string(100, 'w') + "|");
    EXPECT_THAT(TextOf("TalkLines"), AllOf(HasSubstr("안녕하세요"), Not(HasSubstr("비밀번호"))));
    EXPECT_THAT(heard, Not(HasSubstr("secret")));

    Touch("LargerNotices");
    EXPECT_FALSE(client->Sees("TalkLines"));
    Touch("SmallerNotices");
    Touch("ChatMain/Close");
    Agree();
}

TEST_F(Neighbours, WhoReadsEarlierLinesKeepsThemBeforeHisEyes) {
    Arrive();
    int said = 0;
    const auto sayUpTo = [&](int last) {
        for (; said < last; ++said)
            Data::UserData::Instance().AddChatMsg(
                ChatData::CreateChat(Data::CHAT_GROUP::NORMAL, "Mori", Format("line {0}.", said), false));
        client->Pass(0.5);
    };
    const auto heightOf = [](int line) {
        for (const Label* label : World::Current().FindObject("TalkLines")->GetAllBelow<Label>())
            if (label->Text().ends_with(Format(" line {0}.", line))) return label->Owner().WorldPosition().y;
        // No comparison with NAN holds, so a line that is missing fails the checks for closeness
        // instead of passing them.
        return NAN;
    };
    Enter("Chat");
    sayUpTo(95);
    ScrollView& view = *World::Current().FindObject("TalkLines")->GetBelow<ScrollView>();
    const float newest = heightOf(94);
    EXPECT_GT(newest, view.WorldView().min.y);
    // Scrolls away from the end, which is what makes the player a reader of earlier lines.
    view.SetScrollPosition(view.ScrollPosition() - Vec3(0, 1000, 0));
    const float read = heightOf(80);
    sayUpTo(125);
    EXPECT_TRUE(std::isnan(heightOf(20))) << "the oldest are gone";
    // Thirty lines came and the oldest went, yet the line being read may move by one unit at most.
    EXPECT_NEAR(heightOf(80), read, 1);
    view.ResetPosition();
    sayUpTo(126);
    EXPECT_NEAR(heightOf(125), newest, 1) << "whoever is at the end follows";
    Touch("ChatMain/Close");
}

TEST_F(Neighbours, FriendsAreAskedAboutBeforeAnythingIsDone) {
    Arrive();
    Enter("Friends");
    Touch("PresentAll");
    SeeLine("아직은 다른 소환술사를 찾을 수 없어요.");
    Touch("FRIENDADD");
    Touch("FriendMain/Search");
    SeeLine("찾을 이름을 적어 주세요.");
    Touch("FriendMain/Close");
    using enum Data::FRIEND_GROUP;
    auto& lists = Data::UserData::Instance()._FriendList;  // no server fills them yet
    // One player for each of the three lists. The first pair is spelled out because the type of
    // the others is deduced from it.
    for (const auto& [group, player] : {std::pair(MY_FRIEND, 11), {RECV_FRIEND, 22}, {RECOMMEND_FRIEND, 33}})
        lists[group].push_back(std::make_shared<FriendData>(
            FriendData{.UserIdx = player, .Name = "[FF0000]Mori", .Level = 3, .LastConnectTime = {}}));
    // Opened again after being closed, so that the window shows the players who were just added.
    Enter("Friends");
    WaitFor("MyFriends", "1/50|");
    // The name has to appear as it was written, with its colour code readable as text.
    WaitFor("Friends", "[FF0000]Mori|");
    Touch("Friends/Remove");
    EXPECT_THAT(Answer("PopupOkCancel", "Cancel"),
                AllOf(HasSubstr("친구를 삭제 하시겠습니까?"), HasSubstr("[FF0000]Mori|Lv.3")));
    Touch("FRIENDADD");
    Touch("Asked/Accept");
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("친구로 추가 하시겠습니까?"));
    Touch("Others/AddFriend");
    EXPECT_THAT(Answer("PopupOkCancel"), HasSubstr("친구로 추가 하시겠습니까?"));
    Touch("SEND");
    client->Until("no request", [] { return Rows("Asked") == 0; });
    Agree();
}
