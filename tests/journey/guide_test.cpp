// The guided tour that meets a newcomer in the town.
#include <numeric>

#include "app/tour/guide.h"
#include "data/model/user_data.h"
#include "engine/draw/screen.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_manager.h"
#include "tests/support/journey/journey.h"
#include "ui/tutorial_object.h"

namespace {

class Guide : public JourneyTest {
protected:
    std::vector<int> Follow() {
        std::vector<int> steps;
        Tour::FollowGuide(*client, [&](int step) { steps.push_back(step); });
        Agree();
        return steps;
    }
    int Saved() { return sandbox.Game().Account(PacketGlobal::uuid).user.tutorial_proc; }
    static std::vector<int> Steps(int first, int last) {
        std::vector<int> steps(static_cast<size_t>(last - first + 1));
        std::iota(steps.begin(), steps.end(), first);
        return steps;
    }
};

}  // namespace

TEST_F(Guide, EveryChapterLeadsThroughItsScreensAndIsTakenUpAgainLater) {
    Start();
    BecomeAPlayer("하린");
    client->Until("the guide", [&] { return client->Sees("Tour"); });
    client->isQuick = true;
    EXPECT_EQ(Follow(), Steps(1001, 1005));
    EXPECT_EQ(Saved(), 1005);
    Touch("TopBack");
    EXPECT_EQ(Follow(), Steps(2001, 2016));
    EXPECT_EQ(Saved(), 2016);

    Start();  // another evening
    Return();
    EXPECT_EQ(Follow(), Steps(3001, 3014));
    EXPECT_EQ(Data::UserData::Instance()._DeckFields.size(), 3u);
    Touch("TopBack");
    Touch("TopBack");
    EXPECT_EQ(Follow(), Steps(7001, 7007));
    Touch("TopBack");
    EXPECT_EQ(Follow(), Steps(8001, 8007));
    EXPECT_EQ(Saved(), LAST_TOUR_STEP);
    Touch("TopBack");
    Touch("TopBack");
    EXPECT_EQ(Follow(), std::vector<int>());
}

TEST(GuideMoments, TheTownTakesUpAChapterThatAFingerHasLeft) {
    const std::pair<int, int> steps[] = {{0, 1001},    {1002, 1001}, {1005, 2001}, {2001, 2001}, {2015, 0},
                                         {3005, 3001}, {5002, 0},    {8003, 8001}, {8006, 0},    {8007, 0}};
    for (const auto& [step, next] : steps) EXPECT_EQ(NextTourStep(TourMoment::Town, step), next) << step;
}

// The guild master has told his story before the game was left, and does not tell it twice.
TEST_F(Guide, AChapterThatWasLeftBeginsAnew) {
    Start();
    BecomeAPlayer("하린");
    struct Left {};
    auto leave = [](int step) {
        if (step == 1004) throw Left();
    };
    EXPECT_THROW(Tour::FollowGuide(*client, leave), Left);
    ResMgr::LoadInit();  // as after a change of language
    Return();
    EXPECT_EQ(Follow(), Steps(1001, 1005));
}

// The server refuses the first dish. Nobody is praised for it, and it can be cooked after all.
TEST_F(Guide, WhatWasRefusedIsNotDone) {
    Start();
    BecomeAPlayer("하린");
    Follow();
    Touch("TopBack");
    struct Left {};
    auto leave = [](int step) {
        if (step == 2015) throw Left();
    };
    EXPECT_THROW(Tour::FollowGuide(*client, leave), Left);
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_ITEM_COMBINE_LAB);
    Touch("CookMake");
    Answer();
    client->Pass(2);
    client->Tap({0, 350});
    client->Pass(1);
    EXPECT_FALSE(client->Sees("Tour"));
    EXPECT_EQ(Saved(), 1005);
    for (const char* each : {"Recipes/0", "Cook", "Materials/0", "ItemUse/Max", "ItemCountOk", "CookMake"})
        Touch(each);
    EXPECT_EQ(Follow(), Steps(2016, 2016));
    EXPECT_EQ(Saved(), 2016);
}

TEST_F(Guide, OnANarrowScreenTheTownBringsIntoSightWhatIsMeant) {
    Start();
    BecomeAPlayer("하린");
    Follow();
    const Vec2 size = Screen::LayoutSize();
    Screen::SetSize(960, 720);
    Touch("TopBack");
    client->Pass(3);
    const Rect kitchen = TutorialObject::Find("TownCookLab")->GetRect(TutorialManager::current->Owner());
    EXPECT_GE(kitchen.min.x, -481);
    Screen::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
}
