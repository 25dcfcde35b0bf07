// What stands around a stage battle: its price, the capture by itself, experience.
#include <gmock/gmock.h>

#include "battle/around/after_result.h"
#include "battle/around/capture_choice.h"
#include "battle/around/defeat.h"
#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "data/model/pets/experience.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/shops.h"
#include "engine/scene/world.h"
#include "tests/support/battle/sample_tables.h"

namespace {

// A stage costs either points or tickets, and the other numbers are 0. The mode alone does not
// decide: Chellenge takes 5 points for stage 1101 but one ticket for stage 21.
TEST(Entry, EveryKindOfStageHasItsPrice) {
    const World world;
    SampleTables();
    struct Case {
        BattleMode mode;
        int stage;
        int points, ticket, tickets;
    };
    for (const Case& each : {Case{BattleMode::Chellenge, 1101, 5, 0, 0},
                             {BattleMode::Capture, 1101, 3, 0, 0},
                             {BattleMode::Chellenge, 21, 0, 20610041, 1},
                             {BattleMode::BossStage, 11036, 12, 0, 0},
                             {BattleMode::DailyStage, 102, 0, 20610042, 2}}) {
        const auto price = PriceOf(*BattleModeRule::Of(each.mode), each.stage);
        // Stops here if there is no price, because the lines below read it.
        ASSERT_TRUE(price) << each.stage;
        EXPECT_EQ(price->points, each.points) << each.stage;
        EXPECT_EQ(price->tickets, each.tickets) << each.stage;
        EXPECT_EQ(price->ticket, each.ticket) << each.stage;
    }
    // Stage 1101 has a price in other modes, but it is no stage of the boss mode. The answer is
    // then empty and not a price of 0, which would mean that it is free.
    EXPECT_FALSE(PriceOf(*BattleModeRule::Of(BattleMode::BossStage), 1101));
}

// After a result at most one of four things happens by itself. A challenge that is lost is tried
// again only if the player wishes it, and else the retrying ends; a boss that is beaten is fought
// again even without the wish. Walking goes on after a capture that is won, but a lost one without
// the wish ends it.
TEST(AfterAResult, TheAutomaticWaysGoOnAsThePlayerWishes) {
    enum Way { Nothing, Closes, Retries, EndsWalking, EndsRetries };
    struct Case {
        BattleMode mode;
        bool isWin, mayRetry, isWalking, isRetrying;
        Way way;
    };
    for (const Case& each : {Case{BattleMode::Chellenge, false, false, false, false, Nothing},
                             {BattleMode::Chellenge, false, true, false, true, Retries},
                             {BattleMode::Chellenge, false, false, false, true, EndsRetries},
                             {BattleMode::BossStage, true, false, true, true, Retries},
                             {BattleMode::Capture, false, true, false, true, Nothing},
                             {BattleMode::Capture, true, false, true, false, Closes},
                             {BattleMode::LabyNormal, false, true, true, false, Closes},
                             {BattleMode::Capture, false, false, true, false, EndsWalking},
                             {BattleMode::LabyBoss, true, true, true, false, Nothing},
                             {BattleMode::DailyStage, false, true, false, true, Nothing}}) {
        Data::AppData wishes;
        // All three wishes are set alike, so a row does not show which of them its mode reads.
        wishes.captureBattleRetry = wishes.challengeBattleRetry = wishes.bossBattleRetry = each.mayRetry;
        const AfterResult after = AfterResult::Of(*BattleModeRule::Of(each.mode), each.isWin, wishes,
                                                  each.isWalking, each.isRetrying);
        // In the order of Way, so that a number of the enum finds its flag. The first place stands
        // for Nothing and is skipped by the loop: in such a row all four flags must be false.
        const bool ways[] = {false, after.isClosed, after.isRetried, after.endsWalking, after.endsRetries};
        for (int way = Closes; way <= EndsRetries; ++way)
            EXPECT_EQ(ways[way], way == each.way) << EnumName(each.mode) << " " << each.isWin << " " << way;
    }
}

// The order of the advice matters, since several reasons may hold at once. Having called nobody
// despite the mana comes first, even with a power of 50 against 400. Then comes a team below nine
// tenths of the advised power: 359 of 400 is too weak, 360 is not and hears of the missing mana
// instead. A power of 399 is mentioned only when nothing better can be said.
TEST(ADefeat, TellsWhatHelps) {
    const struct {
        // What a row does not name keeps its default, so the row shows just the facts that lead to
        // its advice.
        Defeat defeat;
        // Only the beginning of the text. It reaches just far enough to tell one advice from
        // another, also where two begin with the same sentence about power.
        const char* advice;
    } cases[] = {
        {{.called = 0, .waiting = 3, .hasMana = true, .power = 50, .advised = 400}, "아무도 부르지"},
        {{.called = 1,
          .waiting = 2,
          .power = 359,
          .advised = 400,
          .learnsFast = true,
          .unused = 3,
          .hasGear = true},
         "권장전투력 400, 우리 팀 359.\n진 팀은 이 길에서"},
        {{.called = 4, .power = 359, .advised = 400}, "권장전투력 400, 우리 팀 359.\n이야기를 따라가며"},
        {{.called = 4, .power = 359, .advised = 400, .isOnTheWay = true, .hasGear = true},
         "권장전투력 400, 우리 팀 359. 소환수를"},
        {{.called = 4, .power = 359, .advised = 400, .best = 400},
         "권장전투력 400, 우리 팀 359.\n더 강한 친구들이"},
        {{.called = 4, .power = 359, .advised = 400, .isGrown = true, .hasGear = true}, "가방에 소환수가"},
        {{.called = 4, .power = 359, .advised = 400, .isGrown = true},
         "권장전투력 400, 우리 팀 359. 소환수를"},
        {{.called = 2, .waiting = 2, .power = 360, .advised = 400}, "소환마력이 모자라"},
        {{.called = 0, .waiting = 2, .power = 280}, "소환마력이 모자라"},
        {{.called = 4, .power = 400, .advised = 400, .unused = 1}, "소환술사가 아직 쓰지 않은"},
        {{.called = 4, .power = 400, .advised = 400, .unused = 1, .isCrowded = true}, "친구들이 떨어져 서면"},
        {{.called = 4, .power = 350, .advised = 400, .isCrowded = true}, "권장전투력 400, 우리 팀 350"},
        {{.called = 4, .power = 400, .hasGear = true}, "가방에 소환수가 찰"},
        {{.called = 4, .power = 400, .element = Data::Elemental::Water},
         "물 속성은 우리 팀 여럿에게 강해요. 대지 속성"},
        {{.called = 2, .waiting = 2, .hasMana = true, .power = 400, .advised = 400}, "이번에는 졌어요."},
        {{.called = 4, .power = 399, .advised = 400}, "권장전투력 400, 우리 팀 399"},
        {{.called = 4, .power = 400, .advised = 400, .learnsFast = true},
         "이번에는 졌어요. 진 팀은 이 길에서"},
        {{.called = 4, .power = 400, .advised = 400}, "이번에는 졌어요. 소환수를"}};
    // The advice is compared from its start, so the words after the given beginning may change
    // without breaking the test.
    for (const auto& [defeat, advice] : cases) EXPECT_THAT(defeat.Advice(), testing::StartsWith(advice));
}

TEST(CaptureByItself, FeedsWhatIsPlainAndLikedUntilTheYoungOneIsContent) {
    OwnedItems<Data::CookItemData> dishes;
    auto add = [&](int tier, int liked, int count) {
        auto row = std::make_shared<JsonData::CookItemData>();
        row->m_bttier = tier;
        row->m_nlike = liked;
        // The dishes are numbered from 0 in the order they are added, so the first one added after
        // the three refused dishes is number 3.
        const auto number = static_cast<int>(dishes.size());
        ItemBase record;
        record.idx = number;
        record.cnt = count;
        auto dish = std::make_shared<Data::CookItemData>(record);
        // The row is set by hand, which spares the test a table of dishes.
        dish->tableData = row;
        dishes.Put(dish);
    };
    add(3, 90, 1);  // too good
    add(1, 29, 1);  // not liked
    add(1, 30, 0);  // eaten up
    using enum CaptureChoice::Act;
    auto act = [&](CaptureOption option, float hunger, float satisfaction) {
        return CaptureChoice::Of(option, hunger, satisfaction, dishes).act;
    };
    // Three dishes are there but none will do: tier 3 is too good, 29 is liked too little, and of
    // the last there is nothing left. With nothing to feed the capture is tried at once, however
    // hungry the young one is.
    EXPECT_EQ(act(CaptureOption::True, 0, 0), Capture);
    add(2, 30, 1);
    add(1, 99, 1);
    // Both new dishes are allowed, and the one of tier 2 liked 30 is taken before the one liked
    // 99. So 30 is just enough, and tier 2 is still plain.
    EXPECT_EQ(CaptureChoice::Of(CaptureOption::True, 0.99f, 0.49f, dishes).dish->idx, 3);
    // The limits themselves already count as enough: satisfaction from 0.5 or a full hunger of 1
    // ends the feeding, while 0.49 and 0.99 together still ask for a dish.
    EXPECT_EQ(act(CaptureOption::True, 0.99f, 0.5f), Capture);
    EXPECT_EQ(act(CaptureOption::True, 1, 0.49f), Capture);
    // The other two options do not look at the dishes: False gives up and None leaves it to the
    // player, even with good food in the bag.
    EXPECT_EQ(act(CaptureOption::False, 0, 0), GiveUp);
    EXPECT_EQ(act(CaptureOption::None, 0, 0), AskPlayer);
}

TEST(Feeding, ProposesTheSmallestDishThatFillsTheHeart) {
    std::vector<std::shared_ptr<Data::CookItemData>> dishes;
    // The answer is a place in the list and not the number of a dish; -1 stands for no proposal.
    auto propose = [&](float missing) { return ProposedDish(dishes, missing); };
    EXPECT_EQ(propose(40), -1) << "there is none";
    for (const int liked : {99, 50, 50, 30, 0}) {
        auto row = std::make_shared<JsonData::CookItemData>();
        row->m_nlike = liked;
        dishes.push_back(std::make_shared<Data::CookItemData>(ItemBase()));
        dishes.back()->tableData = row;
    }
    const struct {
        float missing;
        // For 50.5 only the 99 is enough. For 50 both dishes of 50 fit exactly, and the later one
        // at place 2 is taken. For 150 nothing is enough, so the one liked most is proposed. Where
        // nothing is missing, or less than nothing, there is no proposal.
        int proposed;
    } cases[] = {{150, 0}, {50.5f, 0}, {50, 2}, {0.5f, 3}, {0, -1}, {-20, -1}};
    for (const auto& row : cases) EXPECT_EQ(propose(row.missing), row.proposed) << row.missing;
    // Leaves only the dish liked 0. It must not be proposed as the best of what is there, since it
    // would fill nothing.
    dishes.erase(dishes.begin(), dishes.end() - 1);
    EXPECT_EQ(propose(40), -1) << "it likes nothing that is there";
}

// The tables hold the sum of experience at which a level begins. Exactly that sum gives level 10
// with an empty bar, and one point less is still level 9.
TEST(Experience, ReachesALevelExactlyAndFillsTheBarAtTheHighest) {
    const auto& levels = SampleTables()._ExpTable->exptable;
    const JsonData::ExpTableData& tenth = *levels.Get(10);
    const LevelProgress exact = SummonerProgress(tenth.nSummonerAccExp);
    EXPECT_EQ(exact.level, 10);
    EXPECT_EQ(exact.Fill(), 0);
    EXPECT_EQ(SummonerProgress(tenth.nSummonerAccExp - 1).level, 9);
    // Half of what the level needs on top of its beginning stays within level 10. The sum comes
    // from the column for the first argument 3; for 7 there is no progress at all, which is why
    // the result has to be unwrapped.
    EXPECT_EQ(PetProgress(3, tenth.nSoleAccExp + tenth.m_nsoleneedexp / 2)->level, 10);
    EXPECT_FALSE(PetProgress(7, 100));
    const JsonData::ExpTableData& last = *levels.Get(static_cast<int>(levels.size()) - 1);  // then it ends
    // At any lower level the bar would be empty at this point. At the highest there is nothing
    // more to reach, so it is shown full, and no amount of experience leads beyond the last row.
    EXPECT_EQ(SummonerProgress(last.nSummonerAccExp).Fill(), 1);
    EXPECT_EQ(SummonerProgress(INT64_MAX).level, last.m_blevel);
    EXPECT_EQ(SummonerProgress(0).level, 1);
}

}  // namespace
