// The day ends at midnight in Korea: in the middle of a game elsewhere, or of a night's sleep.
#include <set>

#include "app/restless/known_things.h"
#include "app/tour/battles.h"
#include "app/tour/guide.h"
#include "data/model/progress/time_gifts.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/input.h"
#include "engine/time/uptime_clock.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/guild.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "sandbox/web/envelope.h"
#include "tests/support/journey/journey.h"
#include "ui/menu/doors.h"

using testing::ElementsAre, testing::HasSubstr, testing::Not;

namespace {

// Two clocks matter here: the server's in the sandbox and the device's UptimeClock. Pass moves
// both, and tests that call MoveClock by itself set them at odds. The usual course is
// ComeToMidnight, a Pass over the border, SeeTheDay, and then Questions to see what that cost in
// requests.
class Midnight : public JourneyTest {
protected:
    static constexpr int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR, KOREA = 9 * HOUR;
    // How many requests for quest lists one change of the day brings.
    static constexpr size_t LISTS = 5;

    Midnight() {
        StartAs("veteran");
        client->See("TownGuild");
        client->isQuick = true;
        client->awaitsAnswers = true;  // the clock is the test's: no minutes go by with waiting
        Data::GlobalData::Instance()->appData.battleAuto = false;
    }
    // The skipped time is shared by the whole program, so it is set back for whatever test comes
    // next.
    ~Midnight() override { UptimeClock::skipped = {}; }

    // For the servers and on the device.
    void Pass(int64_t seconds) {
        sandbox.Game().MoveClock(seconds);
        UptimeClock::skipped += std::chrono::seconds(seconds);
    }
    // The last minute of the day, which the player has spent here.
    void ComeToMidnight() {
        // Leads to 23:59:00 in Korea. At 15:00 there, 54000 seconds of the day are gone, and 86400
        // - 60 - 54000 = 32340 are passed. Within the last minute the amount is negative: at
        // 23:59:30 the clocks go back by 30 seconds.
        Pass(DAY - MINUTE - (sandbox.Game().Now() + KOREA) % DAY);
        Settle();
        sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
            // Enough time for a gift that has not been taken, so that there is something of
            // yesterday's that must vanish.
            account.today.connected = 4000, account.today.timeRewards = 0;
        });
        // Has to come last. Requests caused by the leap to this minute were settled above and must
        // not be counted as the new day's.
        before_ = sandbox.Game().Journal().size();
    }
    // Tickets, passes and mail come by the clock, too, and are asked for elsewhere.
    void Settle() {
        // Runs frames until things have settled, then compares only the quests that client and
        // server know, for the reason given above.
        Knowledge::Settle([this] { client->Frame(); });
        EXPECT_EQ(Quests(KnownToClient()), Quests(Knowledge::OfServer(Account())));
    }
    // Hides the Return that the other fixtures use after Start. This one is the event of the
    // player coming back to a game that was asleep.
    void Return() { Input::Push({.kind = InputEvent::Kind::Return}); }

    // How often each question of the day has been asked since then.
    std::vector<size_t> Questions() const {
        using enum HttpProtocol;
        // The mark was taken from the length of the journal and is used here as a position in
        // Asked, so both must hold the same requests in the same order.
        const std::vector<HttpProtocol> asked = Asked();
        std::vector<size_t> counts;
        // This order is that of the numbers in the tests: time, quest lists, attendance, time in
        // the game, arena, rank. Questions()[2] is thus attendance and Questions()[3] the time in
        // the game.
        for (const HttpProtocol question : {P_SERVER_TIME, P_GUILD_QUEST_LIST, P_USER_ATTEND_REWARD_INFO,
                                            P_ACC_CONNECT_INFO, P_REWARD_ARENA_INFO, P_PVP_MYRANK})
            counts.push_back(static_cast<size_t>(
                std::count(asked.begin() + static_cast<long>(before_), asked.end(), question)));
        return counts;
    }
    // The client shows what the server has for the day.
    void SeeTheDay() {
        // The answers have to be in before the flags are read, or yesterday's would be seen.
        Settle();
        const Data::GlobalData& global = *Data::GlobalData::Instance();
        EXPECT_FALSE(global.isRecvDailyLoginReward);
        EXPECT_TRUE(Doors::HasNews("Attendance"));
        EXPECT_EQ(global.AccConnectRewardCount, 0);
        EXPECT_FALSE(Doors::HasNews("TimeGifts")) << "yesterday's are gone";
    }

private:
    // A set, so that the order in which either side lists its quests makes no difference.
    static std::set<std::string> Quests(const std::vector<std::string>& known) {
        std::set<std::string> quests;
        std::ranges::copy_if(known, std::inserter(quests, quests.end()),
                             [](const std::string& line) { return line.starts_with("quest"); });
        return quests;
    }

    // Length of the server's journal at the last ComeToMidnight.
    size_t before_ = 0;
};

}  // namespace

TEST_F(Midnight, BeginsOnceWhereverThePlayerIs) {
    // The order matters: each entry sets out from where the one before has left the player. The
    // board, for instance, first closes the assignments and leaves the arena.
    const std::pair<const char*, std::function<void()>> places[] = {
        {"town", [] {}},
        {"calendar", [] { Doors::Enter("Attendance"); }},
        {"Playtime", [] { Doors::Enter("TimeGifts"); }},
        {"arena", [] { Doors::Enter("ColosseumMain"); }},
        {"assignments", [] { Doors::Enter("AssignmentMain"); }},
        {"board",
         [this] {
             Touch("AssignmentMain/Close");
             Touch("TopBack");
             client->See("DailyLoginBonus");  // midnight has passed in the arena
             Touch("CloseDaily");
             Touch("CloseTime");
             Touch("TownGuild");
             Touch("GuildQuest");
             Tour::FollowGuide(*client);
             Touch("DAILY");
         }},
        {"path",
         [this] {
             ResMgr::LoadLobby();
             client->See("DailyLoginBonus");  // the calendar opens when the town is next entered
             Touch("CloseDaily");
             Touch("CloseTime");
             Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageField"});
             client->See("FieldInterface");
         }},
    };
    for (const auto& [name, go] : places)
        for (const bool sleeps : {false, true}) {
            SCOPED_TRACE(std::string(name) + (sleeps ? ", asleep" : ""));
            // The round asleep follows the one awake at the same place, so there is no second
            // walk.
            if (!sleeps) go();
            ComeToMidnight();
            // From 23:59 this leads to 00:01 for a player who is awake and to 07:59 for one who
            // slept. Only the sleeper needs the event of the return.
            Pass(sleeps ? 8 * HOUR : 2 * MINUTE);
            if (sleeps) Return();
            SeeTheDay();
            // Each midnight costs the same, whether it was lived through or slept through. A
            // higher number would mean that two triggers both asked.
            EXPECT_THAT(Questions(), ElementsAre(1, LISTS, 1, 1, 1, 1));
        }
}

TEST_F(Midnight, TheFirstOfAMonthBeginsASeasonInAnOpenArena) {
    const auto monthAfter = [&](int days) {
        return DateTime::FromUnix(sandbox.Game().Now() + KOREA + days * DAY).Month();
    };
    // Days until the month's last. On the 28th of a month with 30 days, tomorrow and the day after
    // are still in it, so left becomes 2 and the clocks go to the 30th. The midnight after that
    // begins the first.
    int left = 0;
    while (monthAfter(left + 1) == monthAfter(0)) ++left;
    Pass(left * DAY);
    Doors::Enter("ColosseumMain");
    WaitFor("Standing", "무쇠방패");
    Touch("SHOP");
    ComeToMidnight();
    Pass(2 * MINUTE);
    SeeTheDay();
    EXPECT_TRUE(client->Sees("ArenaShop")) << "nobody is thrown out";
    Touch("FIGHT");
    // The shop stayed open over midnight, so the new standing must have been fetched without the
    // arena being entered again.
    EXPECT_THAT(TextOf("Standing"), HasSubstr("나무방패"));
}

// Another system on the computer has set its clock to London's time, until the network corrects it.
TEST_F(Midnight, OfAMonthThatTheClockShowsTooEarlyCostsNothing) {
    static constexpr int GOOD_MORNING = 300001;
    const auto now = [this] { return DateTime::FromUnix(sandbox.Game().Now() + KOREA); };
    while ((now() + TimeSpan(DAY)).Day() != 1) Pass(DAY);
    // Makes it about 20:00 on the last day of the month. Nine hours more on the server's clock are
    // then about 05:00 on the first, and nine hours back return to the last day.
    Pass(8 * HOUR);  // since noon
    Settle();
    // Sets the server's clock off by the given seconds, then lets two minutes go by for both sides
    // and asks for the day. The result tells whether a gift is on offer in the calendar.
    const auto see = [&](int64_t seconds) {
        sandbox.Game().MoveClock(seconds);
        Pass(2 * MINUTE);
        HttpManager::Instance()->SendCheckDaily();
        Settle();
        return Doors::HasNews("Attendance");
    };
    // What there is today: a gift, a mission, and letters.
    const auto take = [&] {
        // The mission has to be complete on the server, or the request for its reward below would
        // be refused.
        sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
            std::ranges::find(account.quests, GOOD_MORNING, &QuestInfo::qidx)->process_cnt = 1;
        });
        Doors::Enter("Attendance");
        for (const char* step : {"TakeToday", "ReceiveOk"}) Touch(step);
        HttpManager::SendPost(P_USER_MISSION_REWARD{GOOD_MORNING, QUEST_TYPE::DAILY}, LoadingOption::Full);
        Settle();
        client->Until("the town", [&] { return !client->Sees("LoginBonusMain"); });
    };
    // Empty once the reward has been taken, so it serves as a yes or no in the checks.
    const auto mission = [] {
        return Data::UserData::Instance().GetQuest(Data::QUEST_GROUP::DAILY, GOOD_MORNING);
    };

    // Without a gift the touches in take would find nothing, so the test ends here if there is
    // none.
    ASSERT_TRUE(see(0));
    take();
    // A copy and not a reference, as the account goes on changing. It is taken after today's gifts
    // and before the clock runs ahead.
    const GameAccount before = Account();
    EXPECT_TRUE(see(9 * HOUR));
    EXPECT_TRUE(mission());
    take();
    EXPECT_FALSE(see(-9 * HOUR)) << "today's have been taken";
    EXPECT_FALSE(mission());
    EXPECT_EQ(Account().arena.points, before.arena.points);
    // One letter more than in the copy after a whole leap forth and back: none was lost, and none
    // came twice.
    EXPECT_EQ(Account().mails.size(), before.mails.size() + 1);
    EXPECT_FALSE(see(9 * HOUR)) << "and tomorrow's";
    EXPECT_FALSE(mission());
    EXPECT_TRUE(see(DAY));
    EXPECT_TRUE(mission());
}

TEST_F(Midnight, NestsAndDishesGoOnAfterAClockThatWasAhead) {
    // The dish's number and the state of each nest in one list, so that a single comparison
    // notices anything that has ended or come back.
    const auto goingOn = [] {
        std::vector<int> states{Data::GlobalData::Instance()->cookBuffInfo.m_nidx};
        for (const auto& slot : Data::UserData::Instance()._HatchSlotList)
            states.push_back(static_cast<int>(slot->SlotState));
        return states;
    };
    const auto leap = [&](int64_t seconds) {
        sandbox.Game().MoveClock(seconds);
        HttpManager::Instance()->SendCheckDaily();
        Settle();
        // Lets the client's own interval for the dish run out once, so that its regular check has
        // its turn after the server's clock was moved.
        client->Pass(HttpManager::COOK_BUFF_TIME + 1);
        Settle();
        return goingOn();
    };
    Touch("TownAltar");
    Touch("HatchAltar");
    client->See("HatchAltarMain");
    const auto before = goingOn();
    // Makes sure that the leap really ended something. Otherwise the comparison after the way back
    // would hold even if nothing were ever restored.
    EXPECT_NE(leap(9 * HOUR), before);
    EXPECT_EQ(leap(-9 * HOUR), before);
}

TEST_F(Midnight, DisturbsNoFightWithItsPresents) {
    Tour::SetOut(*client, {"Chapters/0", "StageRow1", "StageChallenge"});
    client->See("SummonDone");
    ComeToMidnight();
    Pass(2 * MINUTE);
    Return();
    Settle();
    // During the fight only the time and the quest lists are asked for. The four questions about
    // presents and the arena wait for the town.
    EXPECT_THAT(Questions(), ElementsAre(1, LISTS, 0, 0, 0, 0));
    EXPECT_FALSE(TimeGifts::IsNextReady()) << "yesterday's are gone";
    ResMgr::LoadLobby();
    client->See("DailyLoginBonus");
    SeeTheDay();
    // The time in the game, which had not been asked for in the fight, has now been asked for
    // once.
    EXPECT_EQ(Questions()[3], 1u);
}

TEST_F(Midnight, WhatIsSpentInItsFirstMinuteCounts) {
    static constexpr int SPEND_CRYSTALS = 300004;
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // Yesterday's mission is marked as rewarded. The client learns of it from the list
        // requested next, so the spending can only count on the new day's mission.
        std::ranges::find(account.quests, SPEND_CRYSTALS, &QuestInfo::qidx)->isReward = 1;
    });
    HttpManager::SendPost(P_GUILD_QUEST_LIST{.type = QUEST_TYPE::DAILY}, LoadingOption::None);
    ComeToMidnight();
    Pass(2 * MINUTE);
    Settle();
    // Money that is spent comes as a negative amount: -20 has to show as 20 in the mission's
    // count.
    GuildUI::GuildQuestManager::MoneyCheck(Data::ITEM_TYPE::CRISTAL, -20);
    Settle();
    EXPECT_EQ(Data::UserData::Instance().GetQuest(Data::QUEST_GROUP::DAILY, SPEND_CRYSTALS)->CheckValue, 20);
}

// The server refuses whatever the game asks by itself.
TEST_F(Midnight, ComesWithThePollWhenTheServerRefusesTheQuestion) {
    ComeToMidnight();
    // Each refusal waits for its own command. The one for the time in the game is not used at
    // midnight, since that question is not reached then, but only after the SendCheckDaily below.
    for (const HttpProtocol question : {HttpProtocol::P_SERVER_TIME, HttpProtocol::P_ACC_CONNECT_INFO})
        sandbox.Game().RefuseNext(ERR_DB, 1, question);
    Pass(2 * MINUTE);
    Answer();
    // Ten minutes in steps of two. The count of server time stays at 1, so the refused question is
    // not repeated as time passes.
    for (int i = 0; i < 5; ++i) {
        Pass(2 * MINUTE);
        Settle();
    }
    EXPECT_THAT(Questions(), ElementsAre(1, 0, 0, 0, 0, 0)) << "the player is not told again and again";
    HttpManager::Instance()->SendCheckDaily();
    Answer();
    Settle();
    EXPECT_FALSE(TimeGifts::IsNextReady()) << "what the server has not promised is not offered";
    Pass(2 * MINUTE);
    Return();
    SeeTheDay();
    // The time in the game counts twice because its first question was refused. The 3 for the
    // server's time includes the refused one at midnight.
    EXPECT_THAT(Questions(), ElementsAre(3, LISTS, 1, 2, 1, 1));
}

// Nobody is left with yesterday's quests and calendar.
TEST_F(Midnight, WhatIsRefusedThenIsAskedForAgainAfterSomeMinutes) {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    // As if all had been taken yesterday. When SeeTheDay later finds the first flag down, only the
    // new day can have lowered it.
    global.isRecvDailyLoginReward = global.isRecvNewLoginBonusReward = true;
    ComeToMidnight();
    // As many refusals as there are requests for lists, so that none of them gets through at
    // midnight.
    sandbox.Game().RefuseNext(ERR_DB, LISTS, HttpProtocol::P_GUILD_QUEST_LIST);
    sandbox.Game().RefuseNext(ERR_DB, 1, HttpProtocol::P_USER_ATTEND_REWARD_INFO);
    Pass(2 * MINUTE);
    for (int i = 0; i < 2; ++i) {  // the presents wait until the player has read of the quests
        Knowledge::Settle([this] { client->Frame(); });
        Notices::messages->Forget();
        client->Pass(1);
    }
    EXPECT_FALSE(Doors::HasNews("Attendance"));
    client->Skip(HttpManager::CHECK_DAILY_TIME);
    SeeTheDay();
    // What was refused has been asked for twice, ten requests for the lists among them. The time
    // in the game was answered at once and stays at one.
    EXPECT_THAT(Questions(), ElementsAre(2, 2 * LISTS, 2, 1, 1, 1)) << "and not before the poll";
}

TEST_F(Midnight, OpensTheChallengesOfTheDayAgain) {
    const char* const done = "오늘은 다녀왔어요.";
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // Enters every challenge of the table as visited today, so the row looked at below is
        // certain to be among them.
        for (const auto& [number, challenge] : DataManager::Instance()._DailyStage->DailyStage)
            account.today.stages.push_back(number);
    });
    HttpManager::Instance()->SendCheckDaily();
    Settle();
    for (const char* place : {"TownAdventure", "DAILYSTAGE", "Chapters/0"}) Touch(place);
    WaitFor("StageRow1", done);
    ComeToMidnight();
    Pass(2 * MINUTE);
    SeeTheDay();
    EXPECT_THAT(TextOf("StageRow1"), Not(HasSubstr(done)));
}

// Energy grows, letters come and passes end while the game is asleep.
TEST_F(Midnight, WhatTheNightHasBroughtIsKnownAtTheReturn) {
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) { account.user.action_point = 3; });
    HttpManager::Instance()->SendCheckDaily();
    Settle();
    // The client must know of the 3 before the night. Otherwise the growth seen afterwards could
    // be an old number.
    EXPECT_EQ(Data::GlobalData::Instance()->actionCoin, 3);
    Pass(7 * HOUR);
    Return();
    Agree();
    EXPECT_GT(Data::GlobalData::Instance()->actionCoin, 50);
    const size_t asked = CountOf(HttpProtocol::P_USER_CHECK_DAILY);
    // The returns come 25, 50 and 75 seconds after the first one. Only the third lies more than a
    // minute later and asks again.
    for (const size_t more : {0, 0, 1}) {
        Pass(25);
        Return();
        Settle();
        EXPECT_EQ(CountOf(HttpProtocol::P_USER_CHECK_DAILY), asked + more) << "once a minute is enough";
    }
}

TEST_F(Midnight, BringsAllWhileTheLettersCannotBeAnswered) {
    ComeToMidnight();
    // Looks into the envelope of each request to find its command. Only the list of letters fails,
    // with status 500; an empty result lets the others pass.
    sandbox.Web().SetChance([](const WebRequest& request) -> std::optional<WebServer::Trouble> {
        const bool isLost = Envelope(request.Field("enc")).cmd == HttpProtocol::P_MAIL_LIST;
        return isLost ? std::optional(WebServer::Trouble{.status = 500}) : std::nullopt;
    });
    HttpManager::Instance()->SendCheckDaily();
    Pass(2 * MINUTE);
    client->Until("the question for presents", [this] { return Questions()[2] > 0; });
    Doors::Enter("FriendMain");
    SeeLine("아직은 다른 소환술사를 찾을 수 없어요.");
    sandbox.Web().SetChance(nullptr);
}

// The order went out before the night, and its first answer was lost.
TEST_F(Midnight, TheDishOfALateAnswerHasItsRealTimeAfterTheReturn) {
    // A reference into the client's data, while real is a copy. After the return, end therefore
    // shows what the server's answer has put there.
    DateTime& end = Data::GlobalData::Instance()->cookBuffInfo.endTime;
    const DateTime real = end;
    end = end + TimeSpan(40 * MINUTE);
    Return();
    Settle();
    EXPECT_NEAR((end - real).TotalSeconds(), 0, 5);
}

// The server counts how long the player has been there, and not an hour in a pocket.
TEST_F(Midnight, TheTimeInTheGameIsAskedForAtEachReturn) {
    auto comeBackAfter = [this](int64_t seconds) {
        Pass(seconds);
        Return();
        Settle();
        return CountOf(HttpProtocol::P_ACC_CONNECT_INFO);
    };
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        account.today.connected = account.today.timeRewards = 0;
    });
    const size_t before = CountOf(HttpProtocol::P_ACC_CONNECT_INFO);
    // The hour away does lead to a question, but the check below shows that it does not count
    // towards a gift.
    EXPECT_EQ(comeBackAfter(HOUR), before + 1);
    EXPECT_FALSE(Doors::HasNews("TimeGifts"));
    EXPECT_EQ(comeBackAfter(20), before + 1) << "once a minute is enough";
    EXPECT_EQ(comeBackAfter(20), before + 1);
    // With the two returns before, this makes 60 seconds since the last question. It is asked
    // again here without a return.
    Pass(20);
    Settle();
    EXPECT_EQ(CountOf(HttpProtocol::P_ACC_CONNECT_INFO), before + 2);
}

TEST_F(Midnight, WhatIsRefusedIsNoLongerOffered) {
    static constexpr int THREE_BATTLES = 300002;
    // Makes a change for the server's account. The inner function holds the two numbers by value,
    // because it is run after this one has returned.
    auto change = [](int connected, int battles) {
        return [=](GameAccount& account) {
            account.today.connected = connected, account.today.timeRewards = 0;
            std::ranges::find(account.quests, THREE_BATTLES, &QuestInfo::qidx)->process_cnt = battles;
        };
    };
    sandbox.Game().Change(PacketGlobal::uuid, change(4000, 3));
    Doors::Enter("TimeGifts");
    Settle();
    // Takes the time away on the server only. The client still offers the gift, so the touch leads
    // to a refusal, after which the offer has to go.
    sandbox.Game().Change(PacketGlobal::uuid, change(0, 3));
    Touch("Stays/0");
    Answer();
    Settle();
    EXPECT_FALSE(TimeGifts::IsNextReady());
    Touch("CloseTime");

    Touch("TownGuild");
    Touch("GuildQuest");
    Tour::FollowGuide(*client);
    Touch("DAILY");
    Settle();
    client->See("Quests/0/TakeReward");
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        // Same again for missions: the button is already on the screen when the server's counts
        // drop to zero.
        for (QuestInfo& quest : account.quests)
            if (Data::QuestGroupOf(quest.qidx) == Data::QUEST_GROUP::DAILY) quest.process_cnt = 0;
    });
    Touch("Quests/0/TakeReward");
    Answer();
    Settle();
    EXPECT_FALSE(client->Sees("TakeReward"));
}
