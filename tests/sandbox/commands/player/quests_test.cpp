#include <set>

#include "core/texts/timestamps.h"
#include "data/tables/rows/quests.h"
#include "missions/quest_kinds.h"
#include "missions/quest_trigger.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "sandbox/game/rules/quests.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/sandbox/commands.h"

using testing::Each;
using testing::SizeIs;

namespace {

TEST_F(CommandTest, QuestsCountPayOnceAndOpenTheNext) {
    const P_USER_MISSION_REWARD reward{100000, QUEST_TYPE::MAIN};
    Refused(reward);
    const auto counted =
        player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{100000, QUEST_TYPE::MAIN, 50});
    EXPECT_EQ(counted.mission_info->process_cnt, 1) << "never above the goal";
    player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    const auto paid = player.Ask<P_USER_MISSION_REWARD_RESULT>(reward);
    EXPECT_EQ(paid.user_info->gold, 100'000 + 500);
    EXPECT_EQ(paid.new_mission_info->qidx, 100003);
    EXPECT_EQ(paid.new_mission_info->process_cnt, 1) << "it asks for a hatched creature, and there is one";
    EXPECT_EQ(paid.mission_db_info->isReward, 1);
    Refused(reward);

    for (const int unknown : {100009, 999999}) {
        const std::string before = player.Kept();
        player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{unknown, QUEST_TYPE::MAIN, 1});
        EXPECT_EQ(player.Kept(), before) << "accepted without effect";
    }

    player.Change([](GameAccount& me) { me.deeds[static_cast<int>(GuildUI::QuestTrigger::CAPTURECNT)] = 3; });
    player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{601001, QUEST_TYPE::ASSIGNMENT, 1});
    const auto assignment =
        player.Ask<P_USER_MISSION_REWARD_RESULT>(P_USER_MISSION_REWARD{601001, QUEST_TYPE::ASSIGNMENT});
    ASSERT_THAT(*assignment.newMissions, SizeIs(2));
    EXPECT_EQ(assignment.newMissions->front().process_cnt, 1) << "a friend was captured before";
    EXPECT_EQ(player.Account().mails.back().mail_type, 7);

    player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{300001, QUEST_TYPE::DAILY, 1});
    sandbox.Game().MoveClock(86400);
    const auto daily = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::DAILY});
    EXPECT_THAT(*daily.quest_list, Each(testing::Field(&QuestInfo::process_cnt, 0)));
    EXPECT_TRUE(player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1}).free);
    EXPECT_EQ(player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1}).user_info->cristal1, 90);
    player.Change([](GameAccount& me) {
        for (QuestInfo& quest : me.quests) quest.process_cnt = 1;
    });
    Refused(P_USER_SUBQUEST_REFRESH{1});  // all are under way
}

// The bosses of Normal, as far as the one that the fifth quest for a boss wants.
constexpr int BOSSES[] = {100002, 100013, 100005, 100008, 100019};

TEST(Pasts, AreKnownOfAllThatTheStoryAsksFor) {
    std::set<int> triggers;
    for (const auto& [index, quest] : SampleTables()._GuildQuestTable->mainquest)
        triggers.insert(quest.m_variableidx);
    for (const auto& [index, quest] : SampleTables()._AssignmentTable->AssignmentList)
        triggers.insert(quest.m_variableidx);
    triggers.erase(0);  // a chapter's reward
    for (const int trigger : triggers)
        EXPECT_TRUE(HasPast(static_cast<GuildUI::QuestTrigger>(trigger)))
            << trigger << " needs a row in PASTS (sandbox/game/rules/quests.cpp)";
}

TEST_F(CommandTest, TheStoryCountsWhatItAsksForOnce) {
    constexpr int THREE_WINS = 100050, SPROUTLING_STONE = 100099, SUNPUP_PIECE = 20200111;
    auto win = [this] { player.Change([](GameAccount& account) { ++account.arena.wins; }); };
    auto report = [this] {
        const P_USER_MISSION_UPDATE won{THREE_WINS, QUEST_TYPE::MAIN, 1};
        return player.Ask<P_USER_MISSION_UPDATE_RESULT>(won).mission_info->process_cnt;
    };
    EXPECT_EQ(DoneAtOpening(THREE_WINS), 0);
    win();
    EXPECT_EQ(report(), 1);
    win();
    player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
    EXPECT_EQ(report(), 2) << "the list has counted it";

    Own(SUNPUP_PIECE, 90);
    player.Ask<P_ITEM_COMBINE_RESULT>(P_ITEM_COMBINE{.item_sidx = SUNPUP_PIECE});
    EXPECT_EQ(DoneAtOpening(SPROUTLING_STONE), 0) << "it asks for another kind";
}

// The client reports what it has seen answered. Answers get lost, and games are closed in a tunnel.
TEST_F(CommandTest, MissionsCountAlsoWhatIsNeverReported) {
    static constexpr int HATCHED = 500002, AT_ONCE = 300001, EATEN = 300003, PAID = 300004, CLAIMED = 300005,
                         HONEY_BREAD = 10110003;
    const auto done = [this](int mission) {
        player.SignIn();
        const GameAccount account = player.Account();
        return std::ranges::find(account.quests, mission, &QuestInfo::qidx)->process_cnt;
    };
    const auto report = [this](int mission) {
        player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{mission, QUEST_TYPE::DAILY, 1});
    };
    const auto claim = [this](int mission) {
        player.Ask<P_USER_MISSION_REWARD_RESULT>(P_USER_MISSION_REWARD{mission, QUEST_TYPE::DAILY});
    };
    player.Change([](GameAccount& account) { account.doneBefore = {}; });
    EXPECT_EQ(done(HATCHED), 0) << "it began before anybody kept count";
    player.Ask<P_SET_HATCHER_COMPLETE_RESULT>(
        P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL});
    EXPECT_EQ(done(HATCHED), 1);
    player.Change([](GameAccount& account) {
        QuestInfo& quest = *std::ranges::find(account.quests, EATEN, &QuestInfo::qidx);
        quest.variableidx = static_cast<int>(GuildUI::QuestTrigger::MONSTERKILL);
        account.doneBefore[EATEN] = -5;
    });
    EXPECT_EQ(done(EATEN), 0) << "its row has asked for something else";
    const int64_t bread = Own(HONEY_BREAD, 2);
    player.Ask<P_ITEM_ADD_FOOD_RESULT>(P_ITEM_ADD_FOOD{bread, HONEY_BREAD, 1});
    EXPECT_EQ(done(EATEN), 1);
    for (int i = 0; i < 3; ++i) player.Ask<P_USER_SUBQUEST_REFRESH_RESULT>(P_USER_SUBQUEST_REFRESH{1});
    EXPECT_EQ(done(PAID), 20) << "the first was free";

    claim(EATEN);
    EXPECT_EQ(done(CLAIMED), 1);
    claim(PAID);
    report(CLAIMED);
    EXPECT_EQ(done(CLAIMED), 2) << "and not twice";
    report(AT_ONCE);
    claim(AT_ONCE);
    sandbox.Game().MoveClock(86400);
    EXPECT_EQ(done(CLAIMED), 0) << "that was yesterday";
    sandbox.Game().MoveClock(-86400);
    EXPECT_EQ(done(CLAIMED), 3) << "the clock was only ahead";
}

TEST_F(CommandTest, EnhancingCountsForItsOwnQuestReportedOrNot) {
    static constexpr int BEFORE = 100023, THREE = 100049, THREE_MORE = 100130, STONE = 20610026;
    const int64_t sword = player.Account().bag.equip.front().idx;
    Own(STONE, 50);
    const auto enhance = [&] {
        sandbox.Game().PlanRoll(1);
        player.Ask<P_ITEM_ENCHANT_RESULT>(P_ITEM_ENCHANT{sword, 30101001, STONE});
    };
    const auto done = [this] {
        player.SignIn();
        const auto listed = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
        return std::ranges::find(*listed.quest_list, THREE, &QuestInfo::qidx)->process_cnt;
    };
    enhance();
    player.Change([](GameAccount& me) {
        me.quests = {{.qidx = BOSSES[3], .isReward = 1}, {.qidx = BEFORE, .isReward = 1}};
    });
    EXPECT_EQ(done(), 0) << "that was before it opened";
    enhance();
    player.Ask<P_USER_MISSION_UPDATE_RESULT>(P_USER_MISSION_UPDATE{THREE, QUEST_TYPE::MAIN, 1});
    EXPECT_EQ(done(), 1);
    player.Change([](GameAccount& me) { me.deeds = me.doneBefore = {}; });
    EXPECT_EQ(done(), 1) << "it began before anybody kept count";
    enhance();
    EXPECT_EQ(done(), 2) << "the answer was lost";
    enhance();
    EXPECT_EQ(done(), 3);
    EXPECT_EQ(DoneAtOpening(THREE_MORE), 0) << "the smith wants to practise again";
}

TEST_F(CommandTest, MissionsEndWhenTheBoardSaysSo) {
    constexpr struct {
        QUEST_TYPE type;
        Data::QUEST_GROUP group;
    } kinds[] = {{QUEST_TYPE::DAILY, Data::QUEST_GROUP::DAILY},
                 {QUEST_TYPE::WEEKLY, Data::QUEST_GROUP::WEEKLY},
                 {QUEST_TYPE::MONTHLY, Data::QUEST_GROUP::MONTHLY}};
    for (const auto& [type, group] : kinds) {
        player.Change([](GameAccount& me) {
            for (QuestInfo& quest : me.quests) quest.process_cnt = 1;
        });
        auto done = [&, type = type] {
            return player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{type})
                .quest_list->front()
                .process_cnt;
        };
        const DateTime now = ConvertTimestampToDateTime(sandbox.Game().Now());
        const int64_t left = (GuildUI::EndOfMissions(group, now) - now).TotalSeconds();
        sandbox.Game().MoveClock(left - 5);
        EXPECT_EQ(done(), 1) << static_cast<int>(type);
        sandbox.Game().MoveClock(5);
        EXPECT_EQ(done(), 0) << static_cast<int>(type);
    }
}

TEST_F(CommandTest, AQuestAsksForWhatItsRowSaysToday) {
    constexpr int BEES = 100017;  // twelve when this one was begun
    player.Change([](GameAccount& me) {
        me.quests = {{.qidx = BOSSES[1], .isReward = 1},
                     {.qidx = BEES, .process_cnt = 11, .process_finish_cnt = 12}};
    });
    player.SignIn();
    const auto listed = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
    EXPECT_THAT(*listed.quest_list, testing::Contains(testing::Field(&QuestInfo::process_finish_cnt, 10)));
    player.Ask<P_USER_MISSION_REWARD_RESULT>(P_USER_MISSION_REWARD{BEES, QUEST_TYPE::MAIN});
}

TEST_F(CommandTest, StoredAccountsGoOnWhereTheyStand) {
    constexpr int EVOLUTION = 100006, MUSHROOMS = 100052, INKWELL = 100010, LAST = 100045;
    const struct {
        const char* account;
        std::vector<int> rewarded, open;
        std::vector<int> openNow;
        int done = 0;
    } cases[] = {
        {"before the evolution", {100007}, {100051}, {100051}},
        {"at it", {100007, 100051}, {EVOLUTION}, {EVOLUTION}},
        {"after it", {100007, 100051, EVOLUTION}, {100053}, {100053}},
        {"between two quests", {100007, 100051, EVOLUTION}, {}, {100053}},
        {"at an errand that has moved behind them", {INKWELL}, {MUSHROOMS}, {100020}},
        {"at one whose reward still waits there", {INKWELL}, {MUSHROOMS}, {MUSHROOMS}, 99},
        {"at two that were open at once", {100007}, {100053, 100051, 100020}, {100051}},
        {"at the end of the story", {INKWELL, LAST}, {}, {}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.account);
        player.Change([&](GameAccount& me) {
            me.quests.clear();
            for (int boss : BOSSES) me.quests.push_back({.qidx = boss, .isReward = 1});
            for (int quest : each.rewarded) me.quests.push_back({.qidx = quest, .isReward = 1});
            for (int quest : each.open)
                me.quests.push_back({.qidx = quest, .process_cnt = each.done, .process_finish_cnt = 99});
        });
        const auto gold = User().gold;
        player.SignIn();
        const auto listed = player.Ask<P_GUILD_QUEST_LIST_RESULT>(P_GUILD_QUEST_LIST{QUEST_TYPE::MAIN});
        std::vector<int> open;
        for (const QuestInfo& quest : *listed.quest_list)
            if (quest.isReward == 0) open.push_back(quest.qidx);
        EXPECT_EQ(open, each.openNow);
        EXPECT_EQ(User().gold, gold) << "what was passed is not paid";
    }
}

}  // namespace
