#include <set>
#include <tuple>

#include "net/commands/battle.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "tests/support/sandbox/commands.h"

using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

namespace {

TEST_F(CommandTest, TheArenaOffersMostlyEquals) {
    const struct {
        int level, farthest;
    } players[] = {{1, 4}, {4, 2}, {12, 4}, {25, 7}, {45, 9}, {80, 27}};
    for (const auto& [level, farthest] : players) {
        player.Change([&](GameAccount& account) {
            account.user.lv = level;
            account.arena.targets.clear();
        });
        const auto targets = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
        EXPECT_THAT(targets, SizeIs(testing::Le(6u)));
        EXPECT_GE(std::ranges::count_if(
                      targets, [&](const auto& each) { return std::abs(each.info.lv - level) <= farthest; }),
                  4)
            << level;
    }
}

TEST_F(CommandTest, ArenaOpponentsStayUntilTheyAreFoughtOrRenewed) {
    const auto offered = [&] {
        const auto rivals = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
        std::set<int64_t> cidxs;
        for (const ColosseumRankList& rival : rivals) cidxs.insert(rival.cidx);
        return cidxs;
    };
    const auto expectNobodyOf = [&](const std::set<int64_t>& before) {
        const std::set<int64_t> now = offered();
        EXPECT_THAT(now, SizeIs(5));
        for (int64_t cidx : now) EXPECT_FALSE(before.contains(cidx)) << cidx;
    };
    player.Change([](GameAccount& account) { account.user.lv = 12; });
    std::set<int64_t> before = offered();
    player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{0});
    expectNobodyOf(before);
    sandbox.Game().MoveClock(60);
    Refused(P_PVP_TARGET_REFRESH{0});
    for (int i = 0; i < 10; ++i) {
        before = offered();
        player.Ask<P_PVP_TARGET_REFRESH_RESULT>(P_PVP_TARGET_REFRESH{1});
        expectNobodyOf(before);
    }

    const int64_t nextFree = player.Account().arena.nextTargets;
    sandbox.Game().MoveClock(60);
    for (int i = 0; i < 8; ++i) {
        before = offered();
        const int64_t rival = *before.begin();
        player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival});
        player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, 1});
        const std::set<int64_t> now = offered();
        EXPECT_THAT(now, SizeIs(5));
        EXPECT_FALSE(now.contains(rival));
        before.erase(rival);
        EXPECT_TRUE(std::ranges::includes(now, before)) << "the others stay";
    }
    EXPECT_EQ(player.Account().arena.nextTargets, nextFree);
}

TEST_F(CommandTest, ArenaFightsCostTicketsAndMovePoints) {
    const auto targets = *player.Ask<P_PVP_TARGET_LIST_RESULT>(P_PVP_TARGET_LIST()).rankList;
    EXPECT_EQ(player.Ask<P_PVP_INFO_RESULT>(P_PVP_INFO{501}).target_user_info.cidx, 501);

    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    const auto revealed = player.Ask<P_PVP_INFO_RESULT>(P_PVP_INFO{other.cidx});
    EXPECT_EQ(revealed.user_pets.front().idx, revealed.deck.S2P);
    EXPECT_EQ(revealed.target_user_info.name, "Dalrae");
    EXPECT_THAT(WriteJson(revealed), Not(HasSubstr("guest-2"))) << "its number alone opens the account";
    const int64_t rival = targets.front().cidx;
    Refused(P_PVP_BATTLE_END{rival, 1});
    EXPECT_EQ(player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival}).user_info->pvp_ticket, 9);
    const auto fought = player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, 1});
    EXPECT_EQ(fought.nextLp, fought.preLp + 20);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_att_win_cnt, 1);
    const auto history = player.Ask<P_PVP_HISTORY_RESULT>(P_PVP_HISTORY());
    EXPECT_EQ(history.history->front().cidx, history.rankList->front().cidx);

    const size_t letters = player.Account().mails.size();
    for (int time = 0; time < 2; ++time) {
        player.Change([](GameAccount& account) { account.arena.points = 119; });  // one below the next league
        player.Ask<P_PVP_START_RESULT>(P_PVP_START{501});
        player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{501, 1});
        EXPECT_THAT(player.Account().mails, SizeIs(letters + 1)) << "the first promotion is paid once";
    }

    other.Ask<P_PVP_START_RESULT>(P_PVP_START{player.cidx});
    other.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{player.cidx, -1});
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, 1);
    const auto defended = *player.Ask<P_PVP_HISTORY_RESULT>(P_PVP_HISTORY()).history;
    EXPECT_EQ(std::ranges::count(defended, other.cidx, &ColosseumHistory::cidx), 1);

    player.Change([](GameAccount& account) { account.user.pvp_ticket = 0; });
    Refused(P_PVP_START{501}, ERR_NOT_ENOUGH_CASH);
    EXPECT_EQ(player.Ask<P_ITEM_PVP_TICKET_BUY_RESULT>(P_ITEM_PVP_TICKET_BUY()).user_info->pvp_ticket, 10);

    using REWARD = P_REWARD_ARENA::REWARD_TYPE;
    EXPECT_EQ(player.Ask<P_REWARD_ARENA_INFO_RESULT>(P_REWARD_ARENA_INFO()).day, 1);
    EXPECT_FALSE(player.Ask<P_REWARD_ARENA_RESULT>(P_REWARD_ARENA{REWARD::DAILY}).rewardList->empty());
    Refused(P_REWARD_ARENA{REWARD::DAILY});
    EXPECT_THAT(*player.Ask<P_PVP_RANK_LIST_RESULT>(P_PVP_RANK_LIST()).rankList, SizeIs(10));

    for (TestPlayer* each : {static_cast<TestPlayer*>(&player), &other})
        each->Change([](GameAccount& account) { account.arena.points = 450; });
    sandbox.Game().MoveClock(366 * 86400);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).score, 340) << "a new season";
    const auto ranking = *player.Ask<P_PVP_RANK_LIST_RESULT>(P_PVP_RANK_LIST{2}).rankList;
    const auto absent = std::ranges::find(ranking, other.cidx, &ColosseumRankList::cidx);
    ASSERT_NE(absent, ranking.end());
    EXPECT_EQ(absent->score, 340) << "also for those who stay away";
}

TEST_F(CommandTest, EqualsStandInOneOrderWhoeverAsks) {
    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    const auto rankOf = [](TestPlayer& who) { return who.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).myRank; };
    EXPECT_EQ(rankOf(player) + 1, rankOf(other));
}

TEST_F(CommandTest, ADefenceStaysInTheRecordWhileItsAttackerPlaysOn) {
    TestPlayer other(sandbox, "guest-2");
    other.Begin("Dalrae");
    const auto fight = [&](int64_t rival) {
        other.Change([](GameAccount& account) { account.user.pvp_ticket = 1; });
        other.Ask<P_PVP_START_RESULT>(P_PVP_START{rival});
        other.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{rival, -1});
        return other.Account().arena.history;
    };
    fight(player.cidx);
    for (int i = 0; i < 25; ++i) EXPECT_EQ(fight(501 + i % 2).front().rival, 501 + i % 2);
    EXPECT_EQ(player.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, 1);
    for (int i = 0; i < 25; ++i) EXPECT_THAT(fight(player.cidx), SizeIs(20));
    EXPECT_EQ(fight(501).front().rival, 501) << "whoever was fought last is known";
}

TEST_F(CommandTest, ClosingTheGameDuringAnArenaFightLosesItOnce) {
    TestPlayer rival(sandbox, "guest-2");
    rival.Begin("Dalrae");
    player.Change([](GameAccount& account) { account.arena.points = 100; });
    const auto expectDefeats = [&](int count) {
        const ArenaState arena = player.Account().arena;
        EXPECT_EQ(std::tuple(arena.losses, arena.points, arena.openFight),
                  std::tuple(count, 100 - 10 * count, 0));
        EXPECT_EQ(rival.Ask<P_PVP_MYRANK_RESULT>(P_PVP_MYRANK()).winLoseInfo.up_def_win_cnt, count);
    };
    player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival.cidx});
    player.SignIn();
    expectDefeats(1);
    player.SignIn();
    expectDefeats(1);

    player.Ask<P_PVP_START_RESULT>(P_PVP_START{rival.cidx});
    player.Ask<P_PVP_START_RESULT>(P_PVP_START{501});
    const auto won = player.Ask<P_PVP_BATTLE_END_RESULT>(P_PVP_BATTLE_END{501, 1});
    EXPECT_EQ(std::pair(won.preLp, won.nextLp), std::pair(80, 100)) << "the one before is a defeat";
    EXPECT_EQ(player.Account().arena.losses, 2);

    ArenaState earlier;  // as builds kept a fight that counted for nobody
    ASSERT_TRUE(ReadJson(R"({"points": 100, "rival": 501})", earlier));
    player.Change([&](GameAccount& account) { account.arena = earlier; });
    player.SignIn();
    expectDefeats(0);
}

}  // namespace
