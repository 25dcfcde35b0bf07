#include <map>

#include "net/commands/battle.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "tests/support/sandbox/commands.h"

namespace {

TEST_F(CommandTest, AClockSetAheadAndBackHoldsNothingUp) {
    constexpr int SMITHY = 100100000, MONTH = 31 * 86400;
    using HATCH = P_SET_HATCHER::HATCH_TYPE;
    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    Own(20490001, 1);
    Own(20610082, 2);
    player.Change([](GameAccount& account) {
        account.user.incubator = 2;
        account.arena.points = 800;
        account.arena.wins = 1;
    });
    const auto secondsLeft = [&] {
        return std::map<std::string, int64_t>{
            {"nest", player.Ask<P_HATCHER_LIST_RESULT>(P_HATCHER_LIST()).info.back().left_time},
            {"shop", player.Ask<P_SHOP_ITEM_LIST_RESULT>(P_SHOP_ITEM_LIST{SMITHY}).left_Time},
            {"side quests",
             player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::SUB}).refresh_left_time},
            {"dish", player.Ask<P_GET_BUFF_INFO_RESULT>(P_GET_BUFF_INFO()).buff_info->nLeftTime},
            {"rivals", player.Ask<P_PVP_TARGET_TIME_RESULT>(P_PVP_TARGET_TIME()).refresh_left_time}};
    };
    sandbox.Game().MoveClock(MONTH);
    player.Ask<P_SET_HATCHER_RESULT>(P_SET_HATCHER{2, 20490001, HATCH::NORMAL});
    player.Ask<P_SHOP_BUFF_ITEM_BUY_RESULT>(P_SHOP_BUFF_ITEM_BUY{10170000, 10170001, 1});
    player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{0});
    player.Ask<P_REWARD_ARENA_RESULT>(P_REWARD_ARENA{REWARD::DAILY});
    const auto ahead = secondsLeft();
    sandbox.Game().MoveClock(-MONTH);
    for (const auto& [what, left] : secondsLeft()) EXPECT_NEAR(left, ahead.at(what), 5) << what;
    EXPECT_EQ(player.Ask<P_REWARD_ARENA_INFO_RESULT>(P_REWARD_ARENA_INFO()).day, 1);
    EXPECT_EQ(player.Account().arena.points, 620) << "one season has ended";
}

}  // namespace
