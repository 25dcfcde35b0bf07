#include <map>

#include "net/commands/battle.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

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
    EXPECT_EQ(player.Account().arena.points, 620) << "one season has ended";
}

TEST_F(ClockTest, WhatBeganBeforeOutlastsAClockThatIsAheadForAMoment) {
    Begin();
    const Left before = AllThatGoesOn();
    for (const int ahead : {9 * 3600, MONTH}) {
        sandbox.Game().MoveClock(ahead);
        player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME());
        sandbox.Game().MoveClock(-ahead);
        ExpectSame(AllThatGoesOn(), before);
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
    sandbox.Game().MoveClock(YEARS);
    ExpectSame(AllThatGoesOn(), before);
    EXPECT_NEAR(player.Ask<P_SERVER_TIME_RESULT>(P_SERVER_TIME()).server_time, now, 5);
}

}  // namespace
