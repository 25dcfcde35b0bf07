/*
 * Checks the price of finishing an egg early, the light that climbs to a creature's grade, and the
 * nests of the hatch altar. The plain tests call the calculations directly; the journeys touch
 * objects by name, let the client run its frames and then look at UserData, at the saved account
 * or at the requests sent. Nests are counted in two ways: the objects from 0 and StateOf from 1,
 * so Nests/2 is slot 3. Where a test needs a state that takes time or luck, it writes to UserData
 * or lets the sandboxed game refuse a request.
 */
#include "data/growth/hatching.h"
#include "data/growth/grade_climb.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/guide_steps.h"
#include "data/tables/rows/config.h"
#include "engine/random.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "screens/growth/hatch/hatch_altar_main.h"
#include "screens/growth/hatch/hatch_popups.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/journey/journey.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/menu/doors.h"
#include "ui/screen_hooks.h"

using Data::UserData;
using testing::HasSubstr;

TEST(Hatching, CostsOneForEachMinuteThatHasBegun) {
    // The spans are days, hours, minutes and seconds. The prices equal the whole minutes, cut
    // toward zero, plus one: 2 h 30 min 20 s holds 150 and costs 151. 59 seconds past the end
    // still cuts to 0 and costs 1, while a full minute past it gives -1 + 1 = 0.
    const std::pair<TimeSpan, int> cases[] = {{{0, 2, 30, 20}, 151}, {{0, 0, 59, 59}, 60},
                                              {{0, 0, 0, 30}, 1},    {{0, 0, 0, 0}, 1},
                                              {{0, 0, 0, -59}, 1},   {{0, 0, -1, 0}, 0}};
    for (const auto& [left, price] : cases)
        EXPECT_EQ(Hatching::PriceOfFinishing(left), price) << left.TotalSeconds();
}

// Whatever the chance and however slow the device, the light comes to rest on the creature's grade.
TEST(GradeClimb, RestsOnTheGrade) {
    // A fixed seed keeps the drawn stops the same from run to run, so a failure can be repeated.
    Random::Seed(7);
    // Each range is tried with all six grades, so the peak may lie far above or below the place of
    // rest. The last pair has no width and stays below 100, the level of the lowest grade.
    const std::pair<int, int> peaks[] = {{160, 200}, {260, 300}, {360, 400}, {460, 500},
                                         {560, 600}, {595, 600}, {90, 90}};
    for (const float frame : {0.3f, 1 / 15.0f, 1 / 60.0f})
        for (int grade = 1; grade <= 6; ++grade)
            for (const auto& [least, most] : peaks) {
                const GradeClimb::Stops stops = GradeClimb::DrawStops(least, most);
                EXPECT_TRUE(std::ranges::is_sorted(stops));
                EXPECT_LE(stops.back(), most);
                GradeClimb climb;
                climb.Start(grade, stops);
                // The limit of 60 simulated seconds ends the loop even if a climb never rests; the
                // level and the time are checked afterwards.
                double now = 0;
                for (; !climb.IsAtRest() && now < 60; now += static_cast<double>(frame))
                    climb.Step(frame, now);
                // Grade 3 has to rest on exactly 300. The comparison has no tolerance, so the
                // climb must land on the level and not merely come near it.
                EXPECT_EQ(climb.Level(), static_cast<float>(grade * 100)) << frame << " " << least;
                EXPECT_GT(now, 4) << "it shall be a moment of suspense";
            }
}

// It peeps into the next grade, whoever comes, and never promises that one.
TEST(GradeClimb, GivesNothingAway) {
    const auto& peaks = SampleTables()._GlobalConfigureTable->hatchingeffect;
    for (const auto& [grade, peak] : peaks) {
        // Grades count from 1 without gaps, so the number of rows is also the highest grade.
        if (grade == static_cast<int>(peaks.size())) continue;  // there is no next one
        // For grade 2 the upper end of the climb is drawn above 200 and no higher than 250, at
        // most halfway to the level of grade 3.
        EXPECT_GT(peak.nGradeNumMaxMin, grade * 100);
        EXPECT_LE(peak.nGradeNumMaxMax, grade * 100 + 50);
    }
}

namespace {

// Every test starts with the veteran account in front of the nests. The tests rely on its state:
// nest 1 is ready, nest 2 is still hatching, nest 3 is free and nest 5 can be bought.
class HatchingAltar : public JourneyTest {
protected:
    HatchingAltar() {
        StartAs("veteran");
        Open();
    }
    void Open() {
        Touch("TownAltar");
        Touch("HatchAltar");
        client->See("HatchAltarMain");
    }
    // The account as the game has stored it, apart from what the client shows. It is returned by
    // value, so it has to be fetched again after a change.
    auto Saved() { return sandbox.Game().Account(PacketGlobal::uuid); }
    // Slots count from 1. A 0 would wrap around to the largest size_t and read outside the list.
    static SLOT_STATE StateOf(size_t slot) {
        return UserData::Instance()._HatchSlotList[slot - 1]->SlotState;
    }
    static size_t Pets() { return UserData::Instance()._PetList.size(); }
    // Puts the first stone into nest 3, which has to be free. The last touch decides how it
    // hatches: "InItsTime" starts the wait, "WithTickets" leads straight to the reveal.
    void ChooseStone(const std::string& way) {
        Touch("Nests/2");
        Touch("HatchStones/0");
        Touch("SelectOk");
        Touch(way);
    }
    // The reveal, and then who it was.
    void Meet() {
        Touch("SkipReveal");
        Touch("HatchOk");
        client->Until("the nests again", [&] { return !client->Sees("HatchComplete"); });
        Agree();
    }
};

}  // namespace

// A quest leads there past the other altars.
TEST_F(JourneyTest, EventsTellTheirPointsWhicheverDoorLeadsToTheNests) {
    StartAs("veteran");
    // This way opens neither TownAltar nor HatchAltar first, and the points must be there all the
    // same.
    Doors::Enter("HatchAltarMain");
    WaitFor("HatchAltarMain", "10/10");
}

TEST_F(JourneyTest, AnEggThatGetsReadyCallsWhoeverIsInTown) {
    StartAs("veteran");
    auto& nests = UserData::Instance()._HatchSlotList;
    nests[0]->SlotState = SLOT_STATE::ON;  // whoever waited there is gone
    // The knocking for nest 1 has to end first, or the check below could pass without nest 2.
    client->Until("silence", [&] { return !client->Sees("Knocking"); });
    ASSERT_EQ(nests[1]->SlotState, SLOT_STATE::HATCHING);
    // A default DateTime lies in the past, so the egg is due at once.
    nests[1]->HatchTime = DateTime();
    client->See("Knocking");

    UserData::Instance().tutorialStep = GuideStep::FIRST_PATH;
    ScreenHooks::ReachMoment(TourMoment::Town);
    client->Frame();
    EXPECT_FALSE(client->Sees("Knocking")) << "the guide bars that door";
    // The egg is still waiting, so the knocking must return as soon as the guide is gone.
    ScreenHooks::CloseTutorialObj();
    client->See("Knocking");
}

TEST_F(HatchingAltar, HatchesAMoonstoneInItsOwnTime) {
    ChooseStone("InItsTime");
    Agree();
    EXPECT_EQ(StateOf(3), SLOT_STATE::HATCHING);
    EXPECT_EQ(Saved().hatches.size(), 4u);
    EXPECT_EQ(HatchAltarViewSignals::NewHatchSlot.Get(), -1) << "its digits have spun";
    // Only the client's copy of the time is changed. The nest has to turn COMPLETE by the client's
    // own clock.
    UserData::Instance()._HatchSlotList[2]->HatchTime = DateTime();
    client->Until("the end of its time", [] { return StateOf(3) == SLOT_STATE::COMPLETE; });

    const size_t before = Pets();
    client->isQuick = true;
    Touch("Nests/0");  // has been ready for long
    client->See("HatchReveal");
    client->isQuick = false;
    Touch("SkipReveal");
    Touch("HatchComplete/Book");
    Touch("PetBookInfo/Close");
    Touch("HatchOk");
    Agree();
    EXPECT_EQ(Pets(), before + 1);
    EXPECT_EQ(StateOf(1), SLOT_STATE::ON);
    // Neither the look into the book nor the skipped reveal may send the request a second time.
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_HATCHER_COMPLETE), 1u);
}

TEST_F(HatchingAltar, OpensInSightOfWhoeverWaitsAlsoWithoutARowForItsMoonstone) {
    HatchSlotData& nest = *UserData::Instance()._HatchSlotList[1];
    ASSERT_EQ(nest.SlotState, SLOT_STATE::HATCHING);
    // No stone has this index, so the nest must be drawn and finished without its row.
    nest.HatchingStoneIdx = 1;
    Touch("TopBack");
    Touch("HatchAltar");
    client->See("HatchAltarMain");
    nest.HatchTime = DateTime();
    client->Until("the end of its time", [] { return StateOf(2) == SLOT_STATE::COMPLETE; });
}

TEST_F(HatchingAltar, HatchesAtOnceForTicketsOrMoney) {
    const size_t before = Pets();
    ChooseStone("WithTickets");
    Meet();
    EXPECT_EQ(Pets(), before + 1);
    EXPECT_EQ(StateOf(3), SLOT_STATE::ON) << "the nest stays free";

    const int money = Data::GlobalData::Instance()->Cristal;
    // The price follows the time left, so it is taken just before the purchase. With 2 h 30 min 20
    // s left it is 151, and 21 seconds later 150, hence the tolerance of one below.
    const int price = Hatching::PriceOfFinishing(UserData::Instance()._HatchSlotList[1]->RemainTime());
    EXPECT_GE(price, 149);
    Touch("Nests/1");
    Touch("PricePopup/Ok");
    Meet();
    EXPECT_EQ(Pets(), before + 2);
    EXPECT_EQ(StateOf(2), SLOT_STATE::ON);
    EXPECT_NEAR(money - Data::GlobalData::Instance()->Cristal, price, 1) << "a minute may begin meanwhile";
}

TEST_F(HatchingAltar, TakesNothingWhenItIsRefused) {
    // The count is a reference into UserData, so emptying it makes the client itself turn the
    // choice down, and no request goes out. The old count is put back for the steps that follow.
    auto& tickets = UserData::Instance().GetItemUsingIdx(HATCH_TICKET_ITEM_INDEX)->cnt;
    const int owned = std::exchange(tickets, 0);
    ChooseStone("WithTickets");
    Touch("HatchWay/Cancel");
    tickets = owned;
    EXPECT_EQ(CountOf(HttpProtocol::P_SET_HATCHER), 0u);

    // The server alone checks the price; after its refusal the client says what is missing.
    const int crystals = Data::GlobalData::Instance()->Cristal;
    Data::GlobalData::Instance()->Cristal = 0;
    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_SET_HATCHER_COMPLETE);
    Touch("Nests/1");
    Touch("PricePopup/Ok");
    EXPECT_THAT(Answer(), HasSubstr("-2004"));
    WaitFor("PopupOkCancel", "크리스탈이 부족");
    Touch("PopupOkCancel/Cancel");
    Data::GlobalData::Instance()->Cristal = crystals;
    Agree();
    EXPECT_EQ(StateOf(2), SLOT_STATE::HATCHING);

    sandbox.Game().RefuseNext(-1001, 1, HttpProtocol::P_SET_HATCHER_COMPLETE);
    Touch("Nests/0");
    EXPECT_THAT(Answer(), HasSubstr("-1001"));
    EXPECT_EQ(StateOf(1), SLOT_STATE::COMPLETE);
    Touch("Nests/0");  // still takes touches
    Meet();

    sandbox.Game().RefuseNext(-2004, 1, HttpProtocol::P_USER_HATCH_UNLOCK);
    const int open = UserData::Instance()._HatchSlotCount;
    // The first round is refused and the count stays as it was; the second one goes through and
    // adds a nest.
    for (const int expected : {open, open + 1}) {
        Touch("Nests/4");
        Touch("PricePopup/Ok");
        if (expected == open) {
            Data::GlobalData::Instance()->Cristal = 0;
            Answer();
            WaitFor("PopupOkCancel", "크리스탈이 부족");
            Touch("PopupOkCancel/Cancel");
            Data::GlobalData::Instance()->Cristal = crystals;
        }
        Agree();
        EXPECT_EQ(UserData::Instance()._HatchSlotCount, expected);
    }
    EXPECT_EQ(StateOf(5), SLOT_STATE::ON);
    EXPECT_EQ(StateOf(2), SLOT_STATE::HATCHING) << "what hatched goes on";
}

TEST_F(HatchingAltar, NamesTheMoonstoneOnlyWhileItIsChosen) {
    Touch("Nests/2");
    const auto chosen = [] { return World::Current().FindObject("ChosenStone")->Get<Label>()->Text(); };
    client->Until("the first one", [&] { return !chosen().empty(); });
    // Inside the fixture Touch means its method, so the leading colons are needed to reach the
    // global name. The extra 0.1 carries the press past the limit for a long one.
    client->Touch("HatchStones/0", ::Touch::LongPressDelay() + 0.1);
    client->Until("its details", [] { return ItemTooltip::Instance()->IsShown(); });
    client->Tap({0, -150});
    client->Until("nothing chosen", [&] { return chosen().empty(); });
    Touch("SelectOk");
    EXPECT_FALSE(client->Sees("HatchWay"));
}

TEST_F(HatchingAltar, GivesPresentsForWhatHatched) {
    Touch("TakePresent");
    Agree();
    EXPECT_EQ(Saved().hatchPoints.front().hr_reward_cnt, 2);
    EXPECT_FALSE(client->Sees("TakePresent")) << "2 of 10 points are left";

    UserData::Instance()._HatchEventList.begin()->second->EndTime = DateTime();
    HatchAltarMain::RefreshHatchEventInfo.Raise();
    client->Until("the end of an event", [&] { return !client->Sees("Event1"); });
    EXPECT_TRUE(client->Sees("Event2")) << "the other one stays in its place";
}

TEST_F(HatchingAltar, IntroducesAtOnceWhoseGradeHasNoReveal) {
    ChooseStone("WithTickets");
    Meet();
    auto& config = DataManager::Instance()._GlobalConfigureTable;
    // The table is copied before its reveals are cleared, so whoever shares the old one keeps it
    // unchanged.
    auto without = std::make_shared<JsonData::GlobalConfigureTable>(*config);
    without->hatchingeffect.clear();
    config = without;
    ChooseStone("WithTickets");
    Touch("HatchOk");
    EXPECT_FALSE(client->Sees("HatchReveal"));
}

// The answer comes while the player looks at something else.
TEST_F(HatchingAltar, RevealsLaterWhatHatchedBehindTheirBack) {
    // Sent directly and without a loading screen, so the altar can be closed while the answer is
    // still on its way.
    HttpManager::SendPost(P_SET_HATCHER_COMPLETE{1, P_SET_HATCHER_COMPLETE::HATCH_TYPE::NORMAL},
                          LoadingOption::None);
    World::Current().Find<HatchAltarMain>()->Close();
    Knowledge::Settle([this] { client->Frame(); });
    EXPECT_FALSE(client->Sees("HatchReveal"));
    World::Current().Find<HatchAltarMain>(true)->Open(false);
    Meet();
    EXPECT_EQ(StateOf(1), SLOT_STATE::ON);
}

TEST_F(JourneyTest, WhoHasHatchedFindsRoomAmongTooManyPets) {
    StartAs("veteran", true);
    Touch("TownAltar");
    Touch("HatchAltar");
    Touch("Nests/0");
    Touch("SkipReveal");
    Touch("HatchOk");
    Agree();
    // The account started with 250 pets, and the hatched one is added on top of them.
    EXPECT_EQ(UserData::Instance()._PetList.size(), 251u);
}
