// The guided tour that meets a newcomer in the town.
#include "app/tour/guide.h"
#include "data/model/user_data.h"
#include "engine/draw/input.h"
#include "engine/draw/screen.h"
#include "engine/toolkit/panel_content.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_manager.h"
#include "tests/support/journey/journey.h"
#include "ui/tutorial_object.h"

using testing::ElementsAre, testing::ElementsAreArray;

namespace {

// These tests compare two things: the step numbers the tour reports to its callback, and the
// tutorial_proc that the server's account holds afterwards.
class Guide : public JourneyTest {
protected:
    // The numbers come in the order in which FollowGuide reports them, so a test that compares the
    // list checks the sequence as well as the steps.
    std::vector<int> Follow() {
        std::vector<int> steps;
        Tour::FollowGuide(*client, [&](int step) { steps.push_back(step); });
        Agree();
        return steps;
    }
    int Saved() { return sandbox.Game().Account(PacketGlobal::uuid).user.tutorial_proc; }
    // Signs in again, with the first dish as the quest that is open.
    void BeAskedToCook() {
        // The account has to exist before Change can edit its quests, hence this start and the
        // second one below, with which the client signs in to the edited account.
        Start();
        BecomeAPlayer("하린");
        sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
            // The entry for 100000 is renumbered in place and keeps its other fields. What find
            // returns is used unchecked, so a new player must have that quest.
            std::ranges::find(account.quests, 100000, &QuestInfo::qidx)->qidx = 100001;
            account.quests.push_back({.qidx = 100013, .isReward = 1});  // the second boss
        });
        Start();
        Return();
    }
    static constexpr int KITCHEN[] = {2001, 2002, 2005, 2008, 2010, 2011, 2012, 2016};
};

}  // namespace

TEST_F(Guide, TheFirstChapterLeadsOntoAPathAndTheGiftsWaitAtHome) {
    areGiftsShown = true;
    Start();
    BecomeAPlayer("하린");
    client->Until("the guide", [&] { return client->Sees("Tour"); });
    client->isQuick = true;
    EXPECT_THAT(Follow(), ElementsAre(3001, 3002, 3003, 3004, 3006, 3007));
    client->See("FieldInterface");
    EXPECT_FALSE(client->Sees("Tour"));
    Touch("Exit");
    client->See("DailyLoginBonus");
}

TEST_F(Guide, TheBoardAndTheKitchenComeWithTheFirstDish) {
    BeAskedToCook();
    client->isQuick = true;
    // The tour halts after 1004 until the player touches TopBack, then gives 1005 alone, and goes
    // on to the kitchen after another TopBack. Each call of Follow covers one such stretch.
    EXPECT_THAT(Follow(), ElementsAre(1001, 1003, 1004));
    Touch("TopBack");
    EXPECT_THAT(Follow(), ElementsAre(1005));
    EXPECT_EQ(Saved(), 1005);
    Touch("TopBack");
    EXPECT_THAT(Follow(), ElementsAreArray(KITCHEN));
    EXPECT_EQ(Saved(), 2016);
    EXPECT_TRUE(Account().canCook);
}

// The guild master has told his story before the game was left, and does not tell it twice.
TEST_F(Guide, AChapterThatWasLeftBeginsAnew) {
    BeAskedToCook();
    // A type of its own, so that EXPECT_THROW is met by this exit alone and not by some other
    // exception out of FollowGuide.
    struct Left {};
    auto leave = [](int step) {
        if (step == 1004) throw Left();
    };
    EXPECT_THROW(Tour::FollowGuide(*client, leave), Left);
    ResMgr::LoadInit();  // as after a change of language
    Return();
    // Starts from 1001 and not from 1004, where the callback threw: the steps already gone through
    // are repeated.
    EXPECT_THAT(Follow(), ElementsAre(1001, 1003, 1004));
}

// A double tap opens one window, which the guide leaves alone. Whoever has a point is led on to spend it.
TEST_F(Guide, OnePointIsBoughtAndSpent) {
    Start();
    BecomeAPlayer("하린");
    sandbox.Game().Change(PacketGlobal::uuid, [](GameAccount& account) {
        account.user.tutorial_proc = 7007;
        account.user.contribute_point = 5000;
    });
    Start();
    Return();
    // Needs a current tutorial and an object of that name, as both are dereferenced. The loops and
    // waits below therefore look for the object before they ask where it is.
    auto at = [](std::string_view name) {
        return TutorialObject::Find(name)->GetRect(TutorialManager::current->Owner()).Centre();
    };
    for (const char* door : {"TownGuild", "GuildSkill"}) {
        client->Until(door, [&] { return client->Sees("Tour") && TutorialObject::Find(door); });
        client->Pass(1);
        client->Tap(at(door));
    }
    client->See("BuyPoints");
    client->Until("what it says there",
                  [&] { return client->Sees("TourBubble") && TutorialObject::Find("GuildPoints"); });
    client->Pass(1);
    const Object& screen = TutorialManager::current->Owner();
    // The bubble's bounds are cut with those of TopMoney, both measured against the same screen.
    // An empty remainder means that the bubble covers no part of the money.
    EXPECT_TRUE(WidgetBounds(*World::Current().FindObject("TourBubble"), &screen)
                    .Within(TutorialObject::Find("TopMoney")->GetRect(screen))
                    .IsEmpty())
        << "whoever is to buy sees what he has";
    const Vec2 place = at("GuildPoints") * Screen::UNITS_PER_PIXEL;
    // Press, release, press, release, all queued before the client gets its next pass, so the
    // second tap is already there when the first is handled. The place is worked out beforehand,
    // while the tour still stands.
    for (int i = 0; i < 2; ++i)
        for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release})
            Input::Push({.kind = kind, .place = place});
    client->Pass(1);
    EXPECT_FALSE(client->Sees("Tour"));
    Touch("PayPoints");
    client->See("Tour");
    EXPECT_THAT(Follow(), ElementsAre(8005));
    Touch("Learn");
    // The skill is looked for in the server's account, so the wait ends when the order has been
    // carried out there, not when the button was touched.
    client->Until("Summoning", [&] { return !Account().guildSkills.empty(); });
    client->Pass(1);
    EXPECT_FALSE(client->Sees("Tour"));
}

// The server refuses the first dish. Nobody is praised for it, and it can be cooked after all. On a narrow
// screen the town brings the kitchen into sight.
TEST_F(Guide, WhatWasRefusedIsNotDone) {
    BeAskedToCook();
    sandbox.Game().Change(PacketGlobal::uuid,
                          [](GameAccount& account) { account.user.tutorial_proc = 1005; });
    Start();
    // The screen's size outlives this test, so it is kept here and put back once the kitchen has
    // been seen.
    const Vec2 size = Screen::LayoutSize();
    Screen::SetSize(960, 720);
    Return();
    client->Until("the kitchen in sight", [&] {
        const TutorialObject* kitchen = TutorialObject::Find("TownCookLab");
        return client->Sees("Tour") && kitchen &&
               kitchen->GetRect(TutorialManager::current->Owner()).min.x >= -481;
    });
    Screen::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));

    // Holds for one request of this command alone. Whatever else the tour sends before the dish is
    // not refused, and the second attempt at cooking goes through.
    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_ITEM_COMBINE_LAB);
    struct Left {};
    auto leave = [](int step) {
        if (step == 2012) throw Left();
    };
    EXPECT_THROW(Tour::FollowGuide(*client, leave), Left);
    Touch("CookMake");
    Answer();
    client->Pass(1);
    EXPECT_FALSE(client->Sees("Tour"));
    EXPECT_EQ(Saved(), 1005);
    // This time the dish is cooked by hand, without a tour on the screen. The guide then comes
    // back only for 2016, the last number in KITCHEN, and that is what gets saved.
    for (const char* each : {"Recipes/0", "Cook", "Materials/0", "ItemUse/Max", "ItemCountOk", "CookMake"})
        Touch(each);
    EXPECT_THAT(Follow(), ElementsAre(2016));
    EXPECT_EQ(Saved(), 2016);
}
