// The first evening from the town on: what it brings, how soon, and that nobody loses it.
#include "app/tour/evening.h"

#include "app/tour/guide.h"
#include "battle/around/zone_manager.h"
#include "data/model/user_data.h"
#include "data/tables/guide_steps.h"
#include "tests/support/journey/journey.h"

using Data::UserData;

namespace {

class Evening : public JourneyTest {
protected:
    Evening() {
        Start();
        client->awaitsAnswers = true;  // it is the game that is measured
        // The servers' clock goes along, or a lost fight would seem to be over at once.
        client->eachFrame = [this, told = client->Played()]() mutable {
            if (client->Played() - told < 1) return;
            sandbox.Game().MoveClock(1);
            ++told;
        };
        SignInAsGuest();
        Create("하린");
        GoToLobby();
    }

    // Notes when something was seen first, in played minutes.
    Tour::LookAfter Noting() {
        constexpr double TO_READ = 3;  // seconds that people take where a picture would be taken
        return [this](const char* object, const char* name, double) {
            client->See(object);
            times_.try_emplace(name, client->Played() / 60);
            ++visits_[name];
            client->Pass(TO_READ);
        };
    }
    double TimeOf(const char* name) { return times_.contains(name) ? times_[name] : 1e9; }
    int DefeatsAt(const char* name) { return visits_[name] - 1; }
    void CloseAndReturn() {
        Start();
        Return();
    }
    // The guild's board and the kitchen come with the sign-in after that quest.
    bool IsAskedToCook() {
        const auto quest = UserData::Instance().GetQuest(Data::QUEST_GROUP::MAIN, 100001);
        return quest && !quest->isComplete();
    }
    void CookFirstDish() {
        ASSERT_TRUE(IsAskedToCook());
        Tour::LookAtFirstDish(*client, WITHOUT_PICTURES);
        Agree();
        EXPECT_FALSE(IsAskedToCook());
    }
    void ExpectEverythingGained() {
        const GameAccount me = Account();
        EXPECT_GE(me.pets.size(), 3u);
        EXPECT_EQ(me.user.stage, 1102);
        EXPECT_GT(me.user.STR, 10);
        EXPECT_EQ(me.guildSkills.size(), 1u);
        EXPECT_EQ(me.user.tutorial_proc, GuideStep::LAST);
        Tour::FollowGuide(*client, [](int step) { ADD_FAILURE() << "the town is not quiet: " << step; });
    }

private:
    std::map<std::string, double> times_;
    std::map<std::string, int> visits_;
};

}  // namespace

TEST_F(Evening, BringsEachGainInTime) {
    for (Tour::EveningPart play : Tour::EveningParts()) {
        play(*client, Noting());
        Agree();
    }
    EXPECT_LT(TimeOf("first-fight"), 2.5);
    EXPECT_LT(TimeOf("wolf-caught"), 4.25);
    EXPECT_LT(TimeOf("team-of-three"), 7);
    // How often a beginner loses there is up to luck, what a defeat costs is not.
    constexpr double WITHOUT_DEFEAT = 10, EACH = 2.5;
    const int defeats = DefeatsAt("dewpath") + DefeatsAt("bramble-lane");
    EXPECT_LT(TimeOf("bramble-lane-won"), WITHOUT_DEFEAT + EACH * defeats) << defeats << " defeats";
    CloseAndReturn();
    CookFirstDish();
    ExpectEverythingGained();
}

TEST_F(Evening, GoesOnWhereTheGameWasClosed) {
    for (Tour::EveningPart play : Tour::EveningParts()) {
        play(*client, WITHOUT_PICTURES);
        CloseAndReturn();
        if (IsAskedToCook()) CookFirstDish();
    }
    ExpectEverythingGained();
}

// What the server refuses was not caught. The wolf waits on the path again. It is caught by hand, whatever
// the field's switch says.
TEST_F(Evening, AWolfWhoseCatchWasRefusedComesAgain) {
    struct Refused {};
    auto refuse = [this](const char* object, const char* name, double) {
        ZoneManager::Instance().captureOption = CaptureOption::True;
        if (name == std::string("wolf")) {
            EXPECT_FALSE(ZoneManager::Instance().IsBattleAuto());
            sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_GAME_BATTLE_END);
        }
        if (name == std::string("wolf-caught")) throw Refused();
        client->See(object);
    };
    const Tour::EveningPart catchTheWolf = Tour::EveningParts()[1];
    EXPECT_THROW(catchTheWolf(*client, refuse), Refused);
    Answer();
    client->See("FieldInterface");
    EXPECT_EQ(Account().pets.size(), 1u);
    Agree();
    catchTheWolf(*client, WITHOUT_PICTURES);
    EXPECT_EQ(Account().pets.size(), 2u);
    Agree();
}

// Whoever closes the game in a fight loses that fight. The town is as always, and the wolf waits on the path.
TEST_F(Evening, AWolfWhoseCatchWasNeverToldOfComesAgain) {
    struct Closed {};
    const Tour::EveningPart catchTheWolf = Tour::EveningParts()[1];
    for (const std::string moment : {"wolf", "wolf-caught"}) {  // before and after the basket is thrown
        auto close = [&](const char* object, const char* name, double) {
            if (name == moment) throw Closed();
            client->See(object);
        };
        EXPECT_THROW(catchTheWolf(*client, close), Closed);
        CloseAndReturn();
        client->Pass(1);
        EXPECT_FALSE(client->Sees("PopupOk")) << moment;
        EXPECT_EQ(Account().pets.size(), 1u) << moment;
    }
    catchTheWolf(*client, WITHOUT_PICTURES);
    EXPECT_EQ(Account().pets.size(), 2u);
    Agree();
}
