// Battles and the arena.
#include "signals/battle.h"
#include "signals/world.h"
#include "tests/support/journey/model_journey.h"

using testing::HasSubstr;

namespace {

TEST_F(Journey, ABattleOpensWhereItIsFought) {
    Enter();
    int onTheMap = 0;
    ZoneManagerSignals::StartBattle.Add([&] { ++onTheMap; });
    comingBattle.battleMode = BattleMode::CaptureBoss;
    Ask(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(onTheMap, 1);
    comingBattle.isRestartBattle = true;
    Ask(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(onTheMap, 1) << "the result panel begins again";
    EXPECT_TRUE(BattleResultPanelSignals::processRestartBattle.Take());
    EXPECT_FALSE(comingBattle.isRestartBattle);

    int64_t shownExp = 0;
    BattleMapMainSignals::ShowBattleEndPopup.Add(
        [&](const P_GAME_BATTLE_END_RESULT& result) { shownExp = result.total_exp; });
    P_GAME_BATTLE_END end{.stageIdx = 1101,
                          .battleID = 11010,
                          .battleMode = BattleType::Gate,
                          .battlePets = {{wolf, WOLF, 0}},
                          .killMonster = {{300001, 2}},
                          .battleKey = global.battlekey + 1};
    Refused(end);
    end.battleKey = global.battlekey;
    Send(end);
    EXPECT_EQ(shownExp, 50);
    Send(P_GAME_BATTLE_START{1101, BattleType::Capture});
    end.battleMode = BattleType::Capture;
    end.battleKey = global.battlekey;
    end.capturePetSidx = 106011;
    Send(end);
    EXPECT_EQ(User()._PetList.size(), 2u) << "the captured one joined";
    Enter();
}

TEST_F(Journey, ArenaFightsMoveTheStanding) {
    Enter();
    auto& arena = Colosseum::ColosseumManager::Instance();
    Ask(P_PVP_TARGET_LIST());
    const auto& targets = arena.colosseumTargets.list;
    ASSERT_EQ(targets.size(), 6u);
    EXPECT_TRUE(std::ranges::is_sorted(targets, std::greater(), &ColosseumRankList::ep_score));
    const auto bot = std::ranges::find_if(targets, [](const auto& row) { return row.info.bot_sidx > 0; });
    ASSERT_NE(bot, targets.end());
    arena.InitColosseumUserDataFromBot(*bot);
    ASSERT_NE(arena.enemyData, nullptr);
    EXPECT_FALSE(arena.enemyData->petList.empty());
    EXPECT_NE(arena.enemyData->equipItem[0]->idx, 0) << "a weapon";

    arena.target_cidx = 501;
    Ask(P_PVP_INFO{501});  // goes on to the battle by itself
    EXPECT_EQ(arena.enemyData->userName, arena.enemyData->summoner->name);
    EXPECT_EQ(Decks::Filled(arena.enemyData->battleDeck).size(), arena.enemyData->petList.size());
    EXPECT_EQ(global.pvpTicket, 9);
    EXPECT_TRUE(targets.empty()) << "used up";

    int league = 0;
    ColosseumMapMainSignals::ShowBattleEndPopup.Add([&](const auto& result) { league = result.nextLp; });
    Ask(P_PVP_BATTLE_END{501, 1});
    EXPECT_EQ(targets.size(), 6u);
    Ask(P_PVP_MYRANK());
    EXPECT_EQ(arena.playerLp, league);
    EXPECT_EQ(Progress(400003), 1) << "a victory";
    Refused(P_PVP_BATTLE_END{501, 1});
    Ask(P_PVP_HISTORY());
    EXPECT_EQ(arena.colosseumHistoryList.size(), arena.colosseumHistoryListData.size());
    Ask(P_PVP_RANK_LIST());
    EXPECT_EQ(arena.colosseumRankList.size(), 10u);

    Ask(P_PVP_TARGET_TIME());
    EXPECT_GT(User()._TargetRefreshTime, global.GetServerTime());
    Ask(P_PVP_TARGET_REFRESH{1});
    Ask(P_ITEM_PVP_TICKET_BUY());
    Ask(P_ITEM_PVP_TICKET_BUY_INFO());
    EXPECT_EQ(global.pvpTicketBuyCount, 1);
    Ask(P_REWARD_ARENA_INFO());
    EXPECT_EQ(ColosseumMainSignals::dayReward.Take(), 1);
    Ask(P_REWARD_ARENA{P_REWARD_ARENA::REWARD_TYPE::DAILY});
    EXPECT_FALSE(ColosseumMainSignals::arenaRewardList.Take()->empty());

    global.pvpTicket = 0;
    arena.SendPvpStart();
    EXPECT_THAT(Shown(), HasSubstr("투기장 티켓이 부족합니다."));
}

}  // namespace
