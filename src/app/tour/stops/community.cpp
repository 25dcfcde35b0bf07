/*
 * Shows what connects the player with others and with each day: gifts, mail, attendance,
 * assignments, friends and chat. LookAtGifts deals with the windows that come up by themselves,
 * and LookAtCommunity runs the other visits in turn. Each of these opens its window through
 * MenuButton and closes it again, so the next finds the lobby free. Friends and chat lines are put
 * straight into the user data before their windows open, in the language of the run.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"

namespace {

using Tour::LookAfter, Tour::SOON;

void LookAtAttendance(Player& player, const LookAfter& look) {
    player.Touch("MenuButton");
    player.Touch("Attendance");
    look("DailyLoginBonus", "attendance", SOON);
    if (player.Sees("TakeToday")) {  // once a day, and both languages are of one
        player.Touch("TakeToday");
        look("LoginBonusReceive", "attendance-taken", SOON);
        player.Touch("ReceiveOk");
        // Once the gift is received the window has to be opened anew. Without a gift it is still
        // open, so CloseDaily below fits both cases.
        player.Touch("MenuButton");
        player.Touch("Attendance");
        look("DailyLoginBonus", "attendance-after", SOON);
    }
    player.Touch("CloseDaily");
}

void LookAtAssignments(Player& player, const LookAfter& look) {
    player.Touch("MenuButton");
    player.Touch("Assignments");
    look("AssignmentMain", "assignments", SOON);
    player.Touch("Notebooks/1");
    look("AssignmentMain", "assignments-second-chapter", SOON);
    player.Touch("Icons/602001");
    look("AssignmentInfo", "assignment", SOON);
    // Whether a reward is waiting depends on the progress made, so it is taken only when its mark
    // is there.
    if (player.Sees("TakeOne/TakeReward")) {
        player.Touch("TakeOne");
        look("AssignmentInfo", "assignment-rewarded", SOON);
    }
    player.Touch("AssignmentInfo/Close");
    player.Touch("AssignmentMain/Close");
}

void LookAtFriends(Player& player, const LookAfter& look) {
    // Nothing brings any yet. Whoever wears a foreign name is met in both languages.
    static constexpr std::pair<const char*, const char*> PEOPLE[][2] = {
        {{"Mori", "Mori"}, {"달밤의너구리", "Moonlit Raccoon"}},
        {{"새벽이슬", "Clover"}, {"Finn", "Finn"}},
        {{"감자기사", "Sir Potato"}, {"느루", "Neru"}},
        {{"별똥별줍는곰", "Stargazing Bear"}, {"Wren", "Wren"}}};
    // A reference to the user's own lists: what is added here is what the Friends window finds.
    auto& lists = Data::UserData::Instance()._FriendList;
    // The number of the group picks both the row of PEOPLE and the list that the two go into.
    for (int group = 0; group < 4; ++group) {
        auto& list = lists[static_cast<Data::FRIEND_GROUP>(group)];
        for (const auto& [korean, other] : PEOPLE[group]) {
            // Starting from empty lists the indexes run from 0 to 7 without a repeat: group 1 gets
            // 2 + 0 and 2 + 1. Levels rise by group: 12, 21, 30 and 39.
            FriendData who{.UserIdx = 2 * group + std::ssize(list),
                           .Name = ByLanguage(korean, other),
                           .Level = 12 + 9 * group,
                           .LastConnectTime = {}};
            // Counted back from the server's time, so the span since the last visit is the same
            // whenever the tour runs.
            who.LastConnectTime =
                Data::GlobalData::Instance()->GetServerTime() - TimeSpan(0, 5 + group, 0, 0);
            list.push_back(std::make_shared<FriendData>(who));
        }
    }
    player.Touch("MenuButton");
    player.Touch("Friends");
    look("MyFriends", "friends", SOON);
    player.Touch("FRIENDADD");
    look("FindFriends", "friends-to-find", SOON);
    player.Touch("Others/AddFriend");
    look("PopupOkCancel", "friend-asked", SOON);
    player.Touch("Cancel");
    player.Touch("FriendMain/Close");
    // Empties all groups, so the invented people do not stay for later stops or meet their own
    // copies on another visit.
    lists.clear();
}

void LookAtChat(Player& player, const LookAfter& look) {
    // Nobody else is on the servers of the tour.
    static constexpr struct {
        const char *korean, *other, *koreanText, *otherText;
    } TALK[] = {{"달밤의너구리", "Moonlit Raccoon", "딸기덤불 보스, 넷이서 겨우 이겼어요!",
                 "The four of us only just beat the boss of Bramble Lane!"},
                {"Mori", "Mori", "축하해요! 누구를 데려갔어요?", "Well done! Who came along?"},
                {"달밤의너구리", "Moonlit Raccoon", "이끼거북이 앞에서 다 막아 줬어요.",
                 "My turtle stood in front and took it all."},
                {"감자기사", "Sir Potato", "저도 내일 도전해 볼게요.", "I will try him tomorrow, too."}};
    // The lines are added before the chat is opened, so its first picture already shows a
    // conversation.
    for (const auto& [korean, other, koreanText, otherText] : TALK)
        Data::UserData::Instance().AddChatMsg(ChatData::CreateChat(
            Data::CHAT_GROUP::NORMAL, ByLanguage(korean, other), ByLanguage(koreanText, otherText), false));
    player.Touch("MenuButton");
    player.Touch("Chat");
    look("Talk", "chat", SOON);
    player.Write("Say",
                 ByLanguage("안녕하세요! 오늘은 어디로 가나요?", "Hello! Where are you off to today?"));
    player.Touch("Say");
    look("Talk", "chat-spoken", 1);
    player.Touch("ChangeChannel");
    player.Touch("LargerChat");
    look("Talk", "chat-large", SOON);
    player.Touch("BATTLE");
    look("BattleLog", "chat-of-battle", SOON);
    // Closes the chat from the battle page; there is no need to go back to the talk first.
    player.Touch("ChatMain/Close");
}

void LookAtMail(Player& player, const LookAfter& look) {
    player.Touch("MenuButton");
    player.Touch("Mail");
    look("Mails", "mail", SOON);
    // The second page comes first, so that the visit ends on the first one, where the mail is
    // taken.
    player.Touch("NextPage");
    player.Touch("Mails/1");
    look("MailConfirm", "mail-second-page", SOON);
    player.Touch("PrevPage");
    // The same path as above, but the page has turned, so it means another mail. TakeMail then
    // acts on this one.
    player.Touch("Mails/1");
    look("MailConfirm", "mail-read", SOON);
    player.Touch("TakeMail");
    look("MailGet", "mail-taken", SOON);
    player.Touch("MailGetOk");
    player.Touch("SOCIAL");
    look("Mails", "mail-of-friends", SOON);
    player.Touch("MailboxPopupMain/Close");
}

}  // namespace

void Tour::LookAtGifts(Player& player, const LookAfter& look) {
    look("DailyLoginBonus", "gifts-of-the-day", SOON);
    player.Touch("CloseDaily");
    // Sees answers at once and does not wait, so the next window gets a second to come up before
    // the question.
    player.Pass(1);
    // Not every player gets this window; See or Touch without the question would end in a Stuck.
    if (player.Sees("NewLoginBonus")) {
        look("NewLoginBonus", "gifts-for-newcomers", SOON);
        player.Touch("CloseNew");
    }
    look("LoginTimeReward", "gifts-for-staying", SOON);
    player.Touch("CloseTime");
    // Lets the last window go before the caller carries on.
    player.Pass(1);
}

void Tour::LookAtCommunity(Player& player, const LookAfter& look) {
    LookAtMail(player, look);
    LookAtAttendance(player, look);
    LookAtAssignments(player, look);
    LookAtFriends(player, look);
    LookAtChat(player, look);
}
