#include <map>
#include <set>

#include "engine/time/date_time.h"
#include "net/commands/battle.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "sandbox/game/rules/gifts.h"
#include "tests/support/sandbox/commands.h"

using testing::IsEmpty, testing::SizeIs;

namespace {

// What goes on, with its seconds left.
using Left = std::map<std::string, int64_t>;

class ClockTest : public CommandTest {
protected:
    static constexpr int MONTH = 31 * 86400;

    void Begin() {
        using HATCH = P_SET_HATCHER::HATCH_TYPE;
        Own(20490001, 1);
        Own(20610082, 2);
        player.Change([](GameAccount& account) { account.user.incubator = 2; });
        player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{2, 20490001, HATCH::NORMAL});
        player.Ask<P_SHOP_BUFF_ITEM_BUY_RESULT>(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1});
        player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{0});
        player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1});
    }
    Left AllThatGoesOn() {
        constexpr int SMITHY = 100100000;
        return {
            {"side quests",
             player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::SUB}).refresh_left_time},
            {"rivals", player.Ask<P_PVP_TARGET_TIME_RESULT>(P_PVP_TARGET_TIME()).refresh_left_time},
            {"nest", player.Ask<P_HATCHER_LIST_RESULT>(P_HATCHER_LIST()).info.back().left_time},
            {"shop", player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{SMITHY}).left_Time},
            {"dish", player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info->nLeftTime}};
    }
    static void ExpectSame(const Left& now, const Left& before) {
        for (const auto& [what, left] : now) EXPECT_NEAR(left, before.at(what), 5) << what;
    }
};

TEST_F(ClockTest, WhatBeganWhileTheClockWasAheadIsNotHeldUp) {
    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    player.Change([](GameAccount& account) {
        account.arena.points = 800;
        account.arena.wins = 1;
    });
    sandbox.Game().MoveClock(MONTH);
    Begin();
    player.Ask<P_REWARD_ARENA_RESULT>(P_REWARD_ARENA{REWARD::DAILY});
    const Left ahead = AllThatGoesOn();
    sandbox.Game().MoveClock(-MONTH);
    ExpectSame(AllThatGoesOn(), ahead);
    EXPECT_EQ(player.Ask<P_REWARD_ARENA_INFO_RESULT>(P_REWARD_ARENA_INFO()).day, 1);
    EXPECT_EQ(player.Account().arena.points, 800) << "the season goes on";
}

TEST_F(ClockTest, WhatBeganBeforeOutlastsAClockThatIsWrongForAMoment) {
    Begin();
    const Left before = AllThatGoesOn();
    for (const int leap : {9 * 3600, MONTH, -3600, -9 * 3600, -MONTH}) {
        sandbox.Game().MoveClock(leap);
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        sandbox.Game().MoveClock(-leap);
        ExpectSame(AllThatGoesOn(), before);
    }
}

TEST_F(ClockTest, AnAbsenceAsLongAsAnEarlierErrorCounts) {
    constexpr int HOUR = 3600;
    sandbox.Game().MoveClock(HOUR);
    Begin();
    sandbox.Game().MoveClock(-HOUR);
    const Left before = AllThatGoesOn();
    sandbox.Game().MoveClock(HOUR / 2);
    AllThatGoesOn();
    sandbox.Game().MoveClock(HOUR);
    EXPECT_NEAR(AllThatGoesOn()["rivals"], std::max<int64_t>(before.at("rivals") - HOUR * 3 / 2, 0), 5);
    EXPECT_EQ(AllThatGoesOn()["nest"], 0);
}

// What the next hours would bring comes early, and only once.
TEST_F(ClockTest, LooksAheadBringNoFurtherHunger) {
    const auto look = [this] {
        player.Change([](GameAccount& account) { account.user.foodfull = 1000; });
        for (const int leap : {9 * 3600, -9 * 3600}) {
            sandbox.Game().MoveClock(leap);
            player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        }
        return User().foodfull;
    };
    look();
    EXPECT_EQ(look(), 1000);
}

TEST_F(ClockTest, PointsAndTicketsComeBackFromTheRightTimeOn) {
    constexpr int HOUR = 3600;
    for (const int leap : {9 * HOUR, -9 * HOUR, HOUR}) {
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        player.Change([](GameAccount& account) {
            account.user.action_point = 1000;
            account.user.pvp_ticket = 100;
        });
        sandbox.Game().MoveClock(leap);
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        sandbox.Game().MoveClock(-leap);
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        player.Change([](GameAccount& account) { account.user.action_point = account.user.pvp_ticket = 0; });
        sandbox.Game().MoveClock(HOUR);
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        EXPECT_NEAR(User().action_point, 20, 1) << leap;
        EXPECT_EQ(User().pvp_ticket, 2) << leap;
    }
}

TEST_F(ClockTest, AnEmptyBatteryStopsAndEndsNothing) {
    constexpr int64_t YEARS = 20ll * 365 * 86400;
    Begin();
    const Left before = AllThatGoesOn();
    const int64_t now = sandbox.Game().Now();
    sandbox.Game().MoveClock(-YEARS);
    EXPECT_NEAR(player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time, now, 200)
        << "since the last meal";
    ExpectSame(AllThatGoesOn(), before);
    sandbox.Game().MoveClock(YEARS / 2);  // but still not right
    ExpectSame(AllThatGoesOn(), before);
    sandbox.Game().MoveClock(YEARS / 2);
    ExpectSame(AllThatGoesOn(), before);
    EXPECT_NEAR(player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time, now, 5);
}

// The clock shows another day for a while, and is right again.
class LeapTest : public CommandTest {
protected:
    static constexpr int64_t HOUR = 3600, DAY = 24 * HOUR;
    static constexpr const char *WEDNESDAY = "2027-03-17", *MONDAY = "2027-03-15", *LAST = "2027-03-31",
                                *FIRST = "2027-04-01";
    using Leaps = std::vector<int>;  // from the right day, in days

    // The evening of that day, with a player who has not been there yet.
    void ComeTo(const char* day) {
        constexpr int64_t EIGHT = 20 * HOUR, KOREA = 9 * HOUR;
        sandbox.Game().StopClock(DateTime::Parse(day)->ToUnix() + EIGHT - KOREA);
        player.Change([this](GameAccount& account) {
            account = newcomer_;
            account.today = {};
            account.mails.clear();
        });
    }
    // Of each kind of mission one is done and one under way; all presents wait.
    void Play() {
        player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        player.Change([](GameAccount& account) {
            account.today.connected = 700;
            account.arena.wins = 1;
            for (const int first : {300001, 400001, 500001})
                for (QuestInfo& quest : account.quests) {
                    if (quest.qidx == first) quest.process_cnt = quest.process_finish_cnt;
                    if (quest.qidx == first + 1) quest.process_cnt = 1;
                }
        });
    }
    std::set<std::string> Take() {
        using ATTEND = P_USER_ATTEND_REWARD::ATTEND_TYPE;
        using REWARD = P_REWARD_ARENA::REWARD_TYPE;
        std::set<std::string> taken;
        const auto take = [&](const char* what, const auto& request) {
            if (player.Try(request) == 0) taken.insert(what);
        };
        take("calendar", P_USER_ATTEND_REWARD{ATTEND::DAILY});
        take("time", P_REWARD_ACC_CONNECT());
        take("league's day", P_REWARD_ARENA{REWARD::DAILY});
        take("league's week", P_REWARD_ARENA{REWARD::WEEKLY});
        take("daily mission", P_USER_MISSION_REWARD{300001, QUEST_TYPE::DAILY});
        take("weekly mission", P_USER_MISSION_REWARD{400001, QUEST_TYPE::WEEKLY});
        take("monthly mission", P_USER_MISSION_REWARD{500001, QUEST_TYPE::MONTHLY});
        return taken;
    }
    // What the player has done and what is open, of this day, week and month, and beside them.
    std::vector<std::string> Standing() {
        player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        GameAccount account = player.Account();
        account.today.connected = 0;
        std::vector<std::string> lines{WriteJson(account.today), std::to_string(account.arena.points)};
        for (const QuestInfo& quest : account.quests) lines.push_back(WriteJson(quest));
        std::ranges::sort(lines);
        return lines;
    }

private:
    const GameAccount newcomer_ = player.Account();
};

TEST_F(LeapTest, NothingIsLostAndNothingComesTwice) {
    const P_USER_ATTEND_REWARD forNewcomers{P_USER_ATTEND_REWARD::ATTEND_TYPE::NEW};
    const Leaps leaps[] = {{1}, {8}, {40}, {-1}, {-8}, {-40}, {1, 51}, {-40, 1}};
    for (const char* day : {WEDNESDAY, MONDAY, LAST, FIRST})
        for (const Leaps& away : leaps) {
            SCOPED_TRACE(std::string(day) + ", " + testing::PrintToString(away));
            ComeTo(day);
            player.Change([](GameAccount& account) { account.arena.points = 800; });
            Play();
            EXPECT_THAT(Take(), SizeIs(7));
            const auto before = Standing();
            for (const bool isAgain : {false, true}) {
                int at = 0;
                for (const int leap : away) {
                    sandbox.Game().MoveClock((leap - std::exchange(at, leap)) * DAY);
                    Play();
                    const auto taken = Take();
                    EXPECT_EQ(taken.contains("calendar") && taken.contains("daily mission"), !isAgain);
                    if (isAgain) EXPECT_THAT(taken, IsEmpty());
                    EXPECT_EQ(player.Try(forNewcomers) == 0, !isAgain);
                }
                sandbox.Game().MoveClock(-at * DAY);
                EXPECT_EQ(Standing(), before);
                Play();
                EXPECT_THAT(Take(), IsEmpty());
            }
            const auto calendar = player.Ask<P_USER_ATTEND_REWARD_INFO_RESULT>(P_USER_ATTEND_REWARD_INFO());
            EXPECT_EQ(calendar.attends->front().last_date, day);
            EXPECT_LT(calendar.attends->back().last_date, day) << "this gift is still to be had";
            EXPECT_EQ(player.Try(forNewcomers), 0);
        }
}

TEST_F(LeapTest, WhatWasTakenInLooksAheadIsRememberedUntilThoseDays) {
    constexpr int AHEAD = 8, LOOKS = 4;
    ComeTo(WEDNESDAY);
    const auto isBrought = [&](int days) {
        sandbox.Game().MoveClock(days * DAY);
        Play();
        return Take().contains("time");
    };
    for (int day = 0; day < AHEAD + LOOKS; ++day) {
        EXPECT_EQ(isBrought(day > 0 ? 1 : 0), day < AHEAD) << day;
        if (day >= LOOKS) continue;
        EXPECT_TRUE(isBrought(AHEAD)) << day;
        EXPECT_FALSE(isBrought(-AHEAD)) << day;
    }
}

TEST_F(LeapTest, LettersWaitForTheRightTime) {
    const auto listed = [&] { return player.Ask<P_MAIL_LIST_RESULT>(P_MAIL_LIST{1}).mail_list.size(); };
    for (const int leap : {40, -8}) {
        ComeTo(WEDNESDAY);
        Play();
        Take();
        const size_t before = listed();
        sandbox.Game().MoveClock(leap * DAY);
        if (leap > 0) {
            EXPECT_LT(listed(), before);
            Refused(P_MAIL_RECEIVE{player.Account().mails.back().m_idx});
        }
        Play();
        const size_t come = Take().contains("league's week") ? 4 : 3;  // that of the time for a week
        sandbox.Game().MoveClock(-leap * DAY);
        EXPECT_EQ(listed(), before + come) << leap;
        player.Ask<P_MAIL_RECEIVE_RESULT>(P_MAIL_RECEIVE{0});
        EXPECT_THAT(player.Account().mails, IsEmpty());
    }
    ComeTo(WEDNESDAY);
    Play();
    Take();
    sandbox.Game().MoveClock(3 * 365 * DAY);
    EXPECT_EQ(listed(), 0u);
    EXPECT_THAT(player.Account().mails, IsEmpty()) << "nobody keeps them for ever";
}

TEST_F(LeapTest, MonthlyPassesPayForEachDayOnce) {
    const std::pair<Leaps, int> cases[] = {{{1, 0, 1, 2}, 2}, {{8, 1, 9}, 9}, {{-40, 1}, 1}};
    for (const auto& [leaps, paid] : cases) {
        ComeTo(WEDNESDAY);
        player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        Own(MONTHLY_PASSES[0].row, 20);
        int at = 0;
        for (const int leap : leaps) {
            sandbox.Game().MoveClock((leap - std::exchange(at, leap)) * DAY);
            player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        }
        EXPECT_EQ(Count(MONTHLY_PASSES[0].row), 20 - paid) << testing::PrintToString(leaps);
    }
    for (const int boughtAt : {0, 40}) {
        ComeTo(WEDNESDAY);
        int days = 0;
        for (const int at : {40, 0}) {
            sandbox.Game().MoveClock(at * DAY);
            player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
            if (at == boughtAt) {
                player.Change([](GameAccount& account) { account.user.cristal1 = 10'000; });
                const P_SHOP_ITEM_BUY purchase{101000000, 101000017, 1};
                days = player.Ask<P_SHOP_ITEM_BUY_RESULT>(purchase).stack_item->cnt;
            }
            sandbox.Game().MoveClock(-at * DAY);
        }
        for (int day = 0; day < 3; ++day) {
            sandbox.Game().MoveClock(DAY);
            player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        }
        EXPECT_EQ(Count(20610028), days - 3) << "from the right day on, though bought at " << boughtAt;
    }
}

TEST_F(LeapTest, TheRightDayGoesOnHoweverOftenTheClockIsAhead) {
    ComeTo(WEDNESDAY);
    for (int evening = 0; evening < 6; ++evening) {
        Play();
        const auto before = Standing();
        sandbox.Game().MoveClock(9 * DAY);
        Standing();
        sandbox.Game().MoveClock(-9 * DAY);
        EXPECT_EQ(Standing(), before) << evening;
        sandbox.Game().MoveClock(DAY);
    }
}

TEST_F(LeapTest, TheLastHoursOfASeasonCountAlsoAfterALookAtTheNext) {
    ComeTo(LAST);
    const auto pointsAfter = [&](int64_t seconds) {
        sandbox.Game().MoveClock(seconds);
        player.Ask<P_USER_CHECK_DAILY_RESULT>(P_USER_CHECK_DAILY());
        return player.Account().arena.points;
    };
    pointsAfter(0);
    player.Change([](GameAccount& account) { account.arena.points = 800; });
    EXPECT_EQ(pointsAfter(9 * HOUR), 620);
    EXPECT_EQ(pointsAfter(-9 * HOUR), 800);
    player.Change([](GameAccount& account) { account.arena.points = 900; });
    EXPECT_EQ(pointsAfter(9 * HOUR), 760);
}

}  // namespace
