// The phone rings in the middle of whatever takes longer than a second. Afterwards everything is as if it had
// rung a little later.
#include "app/battles/battle_trial.h"
#include "tests/journey/calls/moments.h"
#include "tests/journey/calls/on_the_phone.h"
#include "tests/journey/calls/outlook.h"

namespace {

class ACall : public OnThePhone, public testing::WithParamInterface<Moment> {
protected:
    enum class Comes { Midway, Later };

    // Plays the moment as it is played each time, and tells what is to be seen: soon after its middle, a
    // little later, and once it is over.
    struct Course {
        std::vector<Outlook> looks;
        std::vector<std::string> account;
    };
    Course Play(const Moment& moment, Comes call) {
        constexpr double SOON = 0.5, LATER = 4, SETTLED = 3;
        SeedChance();
        moment.kind == Moment::PlaysFirst ? StartAsNewcomer() : StartAs("veteran");
        sandbox.Game().StopClock(sandbox.Game().Now());
        client->awaitsAnswers = true;
        if (moment.kind != Moment::Waits) client->longestAnswer = std::chrono::seconds(2);
        SeedChance();
        moment.prepare(*client);
        AwaitRest();
        SeedChance();
        if (moment.kind == Moment::Waits) HoldAnswers();
        moment.begin(*client);
        PassExactly(moment.middle);
        call == Comes::Midway ? TakeCall() : Stall();
        ReleaseAnswers();
        Course course;
        for (const double wait : {SOON, LATER}) {
            PassExactly(wait);
            if (moment.kind != Moment::Waits) course.looks.push_back(LookOn());
        }
        moment.end(*client);
        if (call == Comes::Later) TakeCall();
        AwaitRest();
        PassExactly(SETTLED);
        if (moment.kind != Moment::PlaysFirst) Agree();
        course.looks.push_back(LookOn());
        course.account = Knowledge::OfServer(Account());
        return course;
    }

private:
    void SeedChance() {
        sandbox.Game().Seed(1);
        BattleTrial::SeedChance(1);
    }
    // The same player comes to the meadow each time.
    void StartAsNewcomer() {
        const std::string device = "device " + std::to_string(++evenings_);
        if (evenings_ == 1) {
            Start();
            SignInAsGuest();
            Create("하린");
            client->See("TalkWindow");
            newcomer_ = Account();
            client = nullptr;
            SavedFiles::Finish();
        }
        std::filesystem::copy(folder.path / "phone", folder.path / device,
                              std::filesystem::copy_options::recursive);
        sandbox.Game().Change(newcomer_.user.uuid, [this](GameAccount& account) { account = newcomer_; });
        Start(device);
        TouchPrompt();
    }
    // As many frames each time, however sums are rounded.
    void PassExactly(double seconds) {
        for (long frames = std::lround(seconds / client->step); frames > 0; --frames) client->Frame();
    }
    Outlook LookOn() {
        constexpr double A_MOMENT = 0.3;
        Outlook outlook;
        for (int time = 0; time < 4; ++time) {
            outlook.Look();
            PassExactly(A_MOMENT / 3);
        }
        return outlook;
    }
    // The frame after a call is a long one.
    void Stall() {
        client->Frame();
        client->Skip(0.3);
        client->Frame();
    }

    int evenings_ = 0;
    GameAccount newcomer_;
};

TEST_P(ACall, ChangesNothing) {
    const Course later = Play(GetParam(), Comes::Later), midway = Play(GetParam(), Comes::Midway);
    for (size_t look = 0; look < later.looks.size(); ++look) {
        const std::string difference = later.looks[look].DifferenceTo(midway.looks[look]);
        EXPECT_TRUE(difference.empty()) << "look " << look + 1 << " of " << later.looks.size() << difference;
    }
    EXPECT_EQ(later.account, midway.account);
}
INSTANTIATE_TEST_SUITE_P(During, ACall, testing::ValuesIn(Moments().begin(), Moments().end()),
                         [](const auto& each) { return std::string(each.param.name); });

// The system may tell much later that the finger is gone.
TEST_F(OnThePhone, AFingerThatRestedOnTheGameHasTouchedNothing) {
    const struct {
        std::vector<const char*> way;  // from the one before
        const char* object;
        Vec2 drag{0};  // layout pixels
    } touches[] = {
        {{"TownCookLab", "Recipes/0", "Cook"}, "CookMaterial1"},  // would tell what it is
        {{"CookMaterial/Close", "TopBack", "TownAltar", "HatchAltar", "PutIn", "HatchStones/0", "SelectOk"},
         "WithTickets"},
        {{"HatchWay/Cancel", "TopBack", "TopBack", "MenuButton", "Team"}, "Place1", {100, 100}},
        {{"TopBack", "TownAdventure", "Chapters/0", "StageRow3", "StageField", "BattleStart"}, "Cave"},
    };
    StartAs("veteran");
    for (const auto& [way, object, drag] : touches) {
        SCOPED_TRACE(object);
        for (const char* place : way) Touch(place);
        client->See(object);
        AwaitRest();
        client->Pass(2);
        Agree();
        Outlook before, after;
        before.Look();
        const Vec2 place = Player::PlaceOf(*World::Current().FindObject(object));
        MoveFinger(SDL_FINGERDOWN, place);
        if (drag != Vec2(0)) MoveFinger(SDL_FINGERMOTION, place + drag * Screen::UNITS_PER_PIXEL);
        TakeCall();
        client->Pass(3);
        MoveFinger(SDL_FINGERUP, place);
        client->Pass(1);
        Agree();
        after.Look();
        const std::string difference = before.DifferenceTo(after);
        EXPECT_TRUE(difference.empty()) << difference;
    }
}

}  // namespace
