// Where the servers lead the guided tour.

#include "tests/support/sandbox/player.h"

namespace {

// Checks which step of the guided tour tutorial_proc names once the account has changed. The tests
// edit the stored account through player.Change and then let the server choose the step, either
// with a request for the user's info, as After does, or with a new sign-in. Changes add up within
// a test, so each expected number rests on the lines before it, and their order matters.
class GuideSteps : public GameTest {
protected:
    GuideSteps() { player.Begin("Mori"); }

    int Step() { return player.Account().user.tutorial_proc; }
    template <class Work>
    int After(Work work) {
        player.Change(work);
        player.Ask<P_USER_GET_USER_INFO_RESULT>(P_USER_GET_USER_INFO());
        return Step();
    }
};

}  // namespace

TEST_F(GuideSteps, FollowWhatThePlayerHasDone) {
    EXPECT_EQ(Step(), 2016);
    EXPECT_EQ(After([](GameAccount& me) { me.battle.key = 1; }), 3010);
    EXPECT_EQ(After([](GameAccount& me) { me.user.stage = 1101; }), 3010);
    EXPECT_EQ(After([](GameAccount& me) { me.user.lv = 2; }), 3014);
    EXPECT_EQ(After([](GameAccount& me) { ++me.user.STR; }), 7002);
    EXPECT_EQ(After([](GameAccount& me) { me.user.contribute_point = 500; }), 7007);
    player.SignIn();
    EXPECT_EQ(Step(), 7007);
    // 46 points are too few where 500 were enough, so the new sign-in goes back from 7007 to 7002.
    player.Change([](GameAccount& me) { me.user.contribute_point = 46; });
    player.SignIn();
    EXPECT_EQ(Step(), 7002) << "the medals are spent";
    EXPECT_EQ(After([](GameAccount& me) { me.user.guild_skill_point = 1; }), 7007);
    EXPECT_EQ(After([](GameAccount& me) { me.guildSkills.push_back({.skill_sidx = 5100101, .lv = 1}); }),
              8007);
}

// The board and the kitchen come with a sign-in, once, and lead back to where the player was.
TEST_F(GuideSteps, TheKitchenWaitsForItsQuestAndForMeat) {
    auto signIn = [&](auto change) {
        player.Change(change);
        player.SignIn();
        return Step();
    };
    EXPECT_EQ(signIn([](GameAccount& me) { me.user.exp = 1; }), 3010);
    EXPECT_EQ(signIn([](GameAccount& me) {
                  me.quests.push_back({.qidx = 100013, .isReward = 1});  // the second boss
                  me.quests.push_back({.qidx = 100001, .process_finish_cnt = 1});
              }),
              0);
    player.Ask<P_USER_SET_TUTORIAL_RESULT>(P_USER_SET_TUTORIAL{1005});
    EXPECT_EQ(signIn([](GameAccount&) {}), 1005);
    const auto withoutMeat = [](GameAccount& me) {
        std::erase_if(me.bag.stack, [](const StackItem& each) { return each.sidx == 40110001; });
    };
    const GameAccount before = player.Account();
    EXPECT_EQ(signIn(withoutMeat), 3010);
    // Only the bag is put back, so the move from 3010 to 0 comes from the items that withoutMeat
    // took out.
    player.Change([&](GameAccount& me) { me.bag = before.bag; });
    EXPECT_EQ(signIn([](GameAccount&) {}), 0);
    // Quest 300001 has to be in the list by now, although this test never adds it: what find
    // returns is used at once.
    EXPECT_EQ(
        signIn([](GameAccount& me) { std::ranges::find(me.quests, 300001, &QuestInfo::qidx)->isReward = 1; }),
        1005)
        << "the guild has no present any more";
    player.Ask<P_USER_SET_TUTORIAL_RESULT>(P_USER_SET_TUTORIAL{2016});
    EXPECT_EQ(Step(), 3010);
    EXPECT_EQ(signIn([](GameAccount&) {}), 3010) << "nobody hears a lesson twice";
}
