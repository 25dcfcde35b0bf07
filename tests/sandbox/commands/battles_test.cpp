#include "missions/quest_trigger.h"
#include "net/commands/battle.h"
#include "net/commands/progress.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, ABattleIsPaidAndRewardedOnce) {
    const auto started = player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1101, BattleType::Gate});
    EXPECT_EQ(started.user_info->action_point, 61 - 5);
    P_GAME_BATTLE_END end{.stageIdx = 1101,
                          .battleID = 11010,
                          .battleMode = BattleType::Gate,
                          .battlePets = {{wolf, WOLF, 0}},
                          .killMonster = {{300144, 1}, {300001, 1}},
                          .battleKey = started.battle_key + 1};
    Refused(end);
    end.battleKey = started.battle_key;
    const auto won = player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    EXPECT_EQ(won.total_exp, 2 * 4 * 3 * 40) << "twice four fights on its path";
    EXPECT_EQ(won.per_exp, 480);
    EXPECT_EQ(won.pets_info.front().exp, 480);
    EXPECT_THAT(won.itemList->stack_items, testing::Contains(testing::Field(&StackItem::sidx, 20490001)))
        << "the first time";
    EXPECT_EQ(won.pets_info.front().lv, 1);
    EXPECT_EQ(User().gold, 100'000 + won.gold);
    EXPECT_EQ(User().stage, 1101);
    Refused(end);
    Refused(P_GAME_BATTLE_START{1203, BattleType::Capture});  // not open yet
    Refused(P_GAME_BATTLE_START{11, BattleType::Gate});       // an event has no gate

    end.battleMode = BattleType::Capture;
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1101, BattleType::Capture}).battle_key;
    const KillMonster usual = end.killMonster.back();
    end.killMonster = {usual};
    end.capturePetSidx = 102013;
    Refused(end);  // no dragon lives there
    end.capturePetSidx = 106011;
    end.battlePets.push_back(end.battlePets.front());
    Refused(end);  // the same pet twice
    end.battlePets.pop_back();
    for (const std::vector<KillMonster>& strange :
         {std::vector{KillMonster{300102, usual.level}}, {{usual.sidx, 80}}, std::vector(99, usual)}) {
        end.killMonster = strange;
        Refused(end);  // another stage's, too strong, too many
    }
    end.killMonster = {usual};
    EXPECT_EQ(player.Ask<P_GAME_BATTLE_END_RESULT>(end).pet_info->sidx, 106011);

    constexpr int ALLEYPAWS = 103011;
    player.Change([](GameAccount& account) { account.user.action_point = 3; });  // exactly enough
    end = {.stageIdx = 1102, .battleMode = BattleType::Capture, .capturePetSidx = ALLEYPAWS};
    end.battleKey =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{1102, BattleType::Capture}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(end);
    player.Change([](GameAccount& account) { account.pets.resize(1); });
    EXPECT_EQ(DoneAtOpening(100014), 1) << "it was captured, though it has left";
    player.Change([](GameAccount& account) {
        account.deeds[static_cast<int>(GuildUI::QuestTrigger::EVOLUTIONCNT)] = 1;
    });
    EXPECT_EQ(DoneAtOpening(100006), 1) << "older accounts have counted so";
    player.Change([](GameAccount& account) { account.pets.front().exp = 500; });
    EXPECT_GT(player.Ask<P_GAME_PET_LEVEL_UP_RESULT>(P_GAME_PET_LEVEL_UP{{{wolf, WOLF, 1, 3}}})
                  .pets_info.front()
                  .lv,
              1);

    Refused(P_GAME_BATTLE_START{101, BattleType::DailyStage}, ERR_NOT_ENOUGH_CASH);
    Own(20610042, 2);
    const int key =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{101, BattleType::DailyStage}).battle_key;
    player.Ask<P_GAME_BATTLE_END_RESULT>(
        P_GAME_BATTLE_END{.stageIdx = 101, .battleMode = BattleType::DailyStage, .battleKey = key});
    EXPECT_THAT(*player.Ask<P_DAILY_STAGE_INFO_RESULT>(P_DAILY_STAGE_INFO()).daily_stage_list, SizeIs(1));
    Refused(P_GAME_BATTLE_START{101, BattleType::DailyStage});
    sandbox.Game().MoveClock(86400);
    EXPECT_EQ(DoneAtOpening(100085), 1) << "it was won yesterday";
}

TEST_F(CommandTest, TheFirstVictoryOverAFloorsBossIsOne) {
    constexpr int ON_THE_WAY = 10011, ECHO_STAIRS = 10012, SCROLL = 20610010;
    auto win = [&](int battle = ECHO_STAIRS) {
        player.Change([](GameAccount& account) { account.user.action_point = 60; });
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{battle, BattleType::Labyrinth});
        return player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{.stageIdx = battle,
                                                                      .battleID = battle,
                                                                      .battleMode = BattleType::Labyrinth,
                                                                      .battlePets = {{wolf, WOLF, 0}},
                                                                      .battleKey = started.battle_key});
    };
    player.Change([](GameAccount& account) { Raise(account.pets.front(), 24); });
    EXPECT_EQ(DoneAtOpening(100087), 0);
    const auto first = win(), second = win();
    EXPECT_GT(first.total_exp, 10 * second.total_exp);
    EXPECT_THAT(first.itemList->stack_items, SizeIs(3)) << "all that its floor has";
    EXPECT_EQ(DoneAtOpening(100087), 1) << "nobody has to beat it again";

    const int scrolls = Count(SCROLL);
    for (int time = 0; time < 12; ++time) win(ON_THE_WAY);
    EXPECT_EQ(Count(SCROLL), scrolls) << "only keepers have some";
    for (int time = 0; time < 12; ++time) win();
    EXPECT_GT(Count(SCROLL), scrolls);
}

TEST_F(CommandTest, NobodyPaysATicketForNothing) {
    constexpr int BALLOON = 20610040, FAIR = 11, FIGHTS = 20;
    Own(BALLOON, FIGHTS);
    for (int fight = 0; fight < FIGHTS; ++fight) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{FAIR, BattleType::Capture});
        const auto won = player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = FAIR, .battleMode = BattleType::Capture, .battleKey = started.battle_key});
        EXPECT_FALSE(won.itemList->stack_items.empty());
    }
}

TEST_F(CommandTest, AFullBagSendsWhatIsFoundByMail) {
    constexpr int STAIRS = 10011, FIGHTS = 60;
    player.Change([](GameAccount& account) {
        account.bag.equip.resize(1000, account.bag.equip.front());
        account.mails.clear();
        account.user.action_point = 1000;
    });
    for (int fight = 0; fight < FIGHTS; ++fight) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{STAIRS, BattleType::Labyrinth});
        player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = STAIRS, .battleMode = BattleType::Labyrinth, .battleKey = started.battle_key});
    }
    const GameAccount account = player.Account();
    EXPECT_FALSE(account.bag.pet_item.empty()) << "there is room for those";
    ASSERT_FALSE(account.mails.empty());
    for (const MailInfo& mail : account.mails)
        EXPECT_EQ(ListTypeOf(mail.itemList.front().sidx), LIST_TYPE::SUMMONER_ITEM);
}

TEST_F(CommandTest, AVisitBegunBeforeMidnightWasYesterdays) {
    constexpr int CHORE = 101;
    Own(20610042, 9);
    for (const int visits : {0, 1}) {
        const auto started =
            player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{CHORE, BattleType::DailyStage});
        if (visits == 0) sandbox.Game().MoveClock(86400);
        player.Ask<P_GAME_BATTLE_END_RESULT>(P_GAME_BATTLE_END{
            .stageIdx = CHORE, .battleMode = BattleType::DailyStage, .battleKey = started.battle_key});
        EXPECT_THAT(player.Account().today.stages, SizeIs(visits));
    }
    sandbox.Game().MoveClock(-86400);
    Refused(P_GAME_BATTLE_START{CHORE, BattleType::DailyStage});  // the clock was only ahead
    sandbox.Game().MoveClock(2 * 86400);
    const auto paid =
        player.Ask<P_GAME_BATTLE_START_RESULT>(P_GAME_BATTLE_START{CHORE, BattleType::DailyStage});
    sandbox.Game().MoveClock(-2 * 86400);
    EXPECT_EQ(player.Try(P_GAME_BATTLE_END{
                  .stageIdx = CHORE, .battleMode = BattleType::DailyStage, .battleKey = paid.battle_key}),
              0)
        << "whoever has been let in wins, whatever day it is by then";
}

}  // namespace
