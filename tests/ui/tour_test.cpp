// The guided tour's overlay, with a tour of its own.
#include "data/model/user_data.h"
#include "data/tables/guide_steps.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_manager.h"
#include "tests/tables/documents.h"
#include "tests/ui/ui_screen.h"
#include "ui/pieces/window/popup.h"
#include "ui/tutorial_object.h"

using Data::UserData;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TourTest : public UiTest {
protected:
    TourTest() {
        LoadTables({{"c_tutorial", R"({"tutorialdesc": {
            "1": {"m_strdsec": "a\nb\nc\nd\ne\nf\ng"},
            "2": {"m_strdsec": "a bubble", "m_ndialogtype": 5, "m_ndialogpos": [70]},
            "3": {"m_strdsec": "the door", "m_ndialogtype": 1, "m_strobject": "door", "m_nblockstep": 1, "m_nblocktype": 1},
            "4": {"m_strdsec": "a shelf", "m_ndialogtype": 1, "m_strobject": "shelf"},
            "5": {"m_strdsec": "two of them", "m_ndialogtype": 1, "m_strobject": "ItemCountPlus", "m_nblockstep": 1},
            "6": {"m_strdsec": "the way out", "m_ndialogtype": 1, "m_strobject": "door", "m_nblockstep": 1},
            "2016": {"m_strdsec": "the end", "m_ndialogtype": 1},
            "2017": {"m_strdsec": "not by a touch", "m_ndialogtype": 1}}})"}},
                   "KO");
        Settle();
    }
    ~TourTest() override {
        UserData::Delete();
        DataManager::Delete();
    }

    static constexpr Vec2 BESIDE{-500, 300};

    TutorialManager& guide = Make<TutorialManager>("TutorialManager");
    UserData& user = UserData::Instance();

    void Begin(int step) {
        guide.StartTutorial(step);
        Settle();
    }
    void TapAndSettle(Vec2 place) {
        Tap(place);
        Settle();
    }
    // What the pointing hand covers, in the pixels of another object.
    static Rect HandOn(const Object& screen) {
        const Object& hand = *World::Current().FindObject("TourHand");
        const auto corner = [&](Vec2 point) {
            return PointOn(screen, Vec2(hand.WorldMatrix() * Vec4(point, 0, 1)));
        };
        Rect taken{Vec2(1e6f), Vec2(-1e6f)};
        for (const Vec2 edge : {Vec2(-8, -20), Vec2(8, -20), Vec2(-34, -90), Vec2(34, -90)})
            taken = {glm::min(taken.min, corner(edge)), glm::max(taken.max, corner(edge))};
        return taken;
    }
    // What is said, or nothing when the overlay is closed.
    std::string Said() {
        for (const char* text : {"DialogText", "BubbleText"})
            if (const Label& label = Get<Label>(text); label.Owner().IsShown()) return label.Text();
        return "";
    }
};

}  // namespace

TEST_F(TourTest, ATouchTurnsThePageAndThenGoesOnToTheNextStep) {
    user.isTutorial = false;
    Begin(1);
    EXPECT_EQ(Said() + std::to_string(user.tutorialStep), "0") << "the tour is over";
    user.isTutorial = true;
    Begin(1);
    std::vector<std::string> said;
    for (int touch = 0; touch < 4; ++touch) {
        said.push_back(Said());
        TapAndSettle(BESIDE);
    }
    EXPECT_THAT(said, ElementsAre("a\nb\nc\n", "d\ne\nf\n", "g\n", "a bubble"));
    EXPECT_EQ(Get<Label>("BubbleText").Owner().Parent()->Position(), Vec3(0)) << "half a place is none";

    Begin(2016);
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(user.tutorialStep, 2016);
    Begin(999);
    EXPECT_EQ(user.tutorialStep, 2016) << "there is no such step";
}

TEST_F(TourTest, OnlyWhatIsMeantCanBeTouchedAndNobodyIsCaught) {
    Object& door = Show(R"(<Widget name="door" x="200" y="15" width="200" height="70" click="OnClick">
                           <add.TutorialObject _ObjectIdx="Door"/></Widget>)");
    Begin(3);
    const Widget& frame = Get<Widget>("TourFrame");
    EXPECT_EQ(frame.Owner().Position(), Vec3(80, 70, 0));
    EXPECT_EQ(frame.Size(), Vec2(240, 110));
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "the door");
    EXPECT_THAT(Taken(), IsEmpty());
    Tap({200, 15});
    EXPECT_THAT(Taken(), testing::SizeIs(1));
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "the door") << "something may still come of it";
    Settle(1);
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "a shelf") << "the door led nowhere";

    Begin(3);
    door.SetActive(false);
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "the door") << "it may come in a moment";
    Settle(1);
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "a shelf");
}

TEST_F(TourTest, ATouchBesideTheAimShowsItBeforeTheDark) {
    Show(
        R"(<Widget name="door" x="200" y="15" width="200" height="70"><add.TutorialObject _ObjectIdx="Door"/></Widget>)");
    Begin(3);
    const Widget& sheet = *World::Current().FindObject("TourMask")->GetAllBelow<Sprite>().front();
    const float light = sheet.Alpha();
    const auto away = [] { return -World::Current().FindObject("Arm")->Position().y; };
    EXPECT_EQ(away(), 0);
    Tap(BESIDE);
    float farthest = 0, darkest = 0;
    for (int frame = 0; frame < 15; ++frame) {
        Settle(0.02);
        EXPECT_GE(sheet.Alpha(), std::exchange(darkest, sheet.Alpha()));
        farthest = std::max(farthest, away());
    }
    EXPECT_GT(darkest, light + 0.3f);
    EXPECT_NEAR(farthest, 75, 5) << "as long as the hand is";
    Settle(0.5);
    EXPECT_EQ(away(), 0);
    Tap(BESIDE);
    Settle(0.8);
    EXPECT_FLOAT_EQ(sheet.Alpha(), darkest) << "the second touch has prolonged it";
    Settle(0.8);
    EXPECT_FLOAT_EQ(sheet.Alpha(), light);

    Tap(BESIDE);
    Settle(0.4);
    Begin(3);
    EXPECT_FLOAT_EQ(sheet.Alpha(), light) << "what comes next is bright";
}

TEST_F(TourTest, TheLastHandGoesWithItsTouch) {
    Show(R"(<Widget name="door" x="200" y="15" width="200" height="70" click="OnClick">
            <add.TutorialObject _ObjectIdx="Door"/></Widget>)");
    for (const int step : {3, 6}) {
        Begin(step);
        TapAndSettle(BESIDE);
        EXPECT_NE(Said(), "");
        TapAndSettle({200, 15});
        EXPECT_EQ(Said(), step == 3 ? "the door" : "") << "only where no further step follows";
    }
    EXPECT_THAT(Taken(), testing::SizeIs(2)) << "the touches have reached the door";

    Begin(6);
    DoubleTap({200, 15}, 0);
    Settle();
    EXPECT_EQ(Said(), "") << "no frame has seen the finger, and yet the door is open";
}

TEST_F(TourTest, TheHandWaitsWhileAPopupCoversItsAim) {
    Show(
        R"(<Widget name="door" x="200" y="15" width="200" height="70"><add.TutorialObject _ObjectIdx="Door"/></Widget>
            <Use layout="PopupFrame" name="question"><add.Popup/>
                <Widget name="answer" x="-200" width="200" height="70" click="OnClick"/></Use>)");
    const Panel& pointing = *World::Current().FindObject("TourHand", true)->GetAbove<Panel>();
    auto& question = Get<Popup>("question");
    Begin(3);
    EXPECT_EQ(pointing.Content().ShownAlpha(), 1);
    question.Open();
    Settle();
    EXPECT_EQ(pointing.Content().ShownAlpha(), 0);
    TapAndSettle({-200, 0});
    EXPECT_THAT(Taken(), ElementsAre("answer click"));
    question.Close();
    Settle();
    EXPECT_EQ(pointing.Content().ShownAlpha(), 1);
}

TEST_F(TourTest, ABubbleLeavesTheWholePopupFree) {
    const Object& popup = Show(R"(<Object name="popup"><add.Popup/>
        <Widget name="sheet" width="560" height="400"><Widget name="door" y="-150" width="200" height="70" click="OnClick">
            <add.TutorialObject _ObjectIdx="Door"/></Widget></Widget></Object>)");
    Begin(3);
    const Object& bubble = *Get<Label>("BubbleText").Owner().Parent();
    EXPECT_TRUE(WidgetBounds(bubble, &popup).Within(WidgetBounds(popup)).IsEmpty());
}

TEST_F(TourTest, HandAndBubbleHideNoName) {
    for (const Vec2 place : {Vec2(200, 15), Vec2(-480, -280), Vec2(500, 250), Vec2(0, -280)}) {
        Object& screen = Show(R"(<Object name="room">
            <Widget name="door" width="200" height="70" click="OnClick"><add.TutorialObject _ObjectIdx="Door"/></Widget>
            <Label name="above" y="60" text="The door of the old house"/>
            <Label name="below" y="-60" text="Nobody goes in"/></Object>)");
        Object& room = *screen.Find("room");
        room.SetPosition({place, 0});
        Begin(3);
        const Rect parts[] = {HandOn(room), WidgetBounds(*Get<Label>("BubbleText").Owner().Parent(), &room)};
        for (const Rect& part : parts)
            for (const char* name : {"above", "below"})
                EXPECT_TRUE(part.Within(WidgetBounds(*World::Current().FindObject(name), &room)).IsEmpty())
                    << (&part == parts ? "hand on " : "bubble on ") << name << " at " << place.x;
        room.SetActive(false);
    }
}

TEST_F(TourTest, TheHandLeavesTheNumberFreeThatItsButtonChanges) {
    const Object& screen = Show(R"(<Use layout="ItemUse" active="true"/>)");
    const auto words = World::Current().FindObject("What")->GetAllBelow<Label>();
    for (Label* each : words) each->SetText("Wild Meat");
    Begin(5);
    const TutorialObject* number = TutorialObject::Find("ItemCountPlusValue");
    ASSERT_TRUE(number);
    EXPECT_TRUE(World::Current().FindObject("TourHand")->IsShown());
    EXPECT_TRUE(HandOn(screen).Within(number->GetRect(screen)).IsEmpty());
    for (const Label* each : words)
        EXPECT_TRUE(HandOn(screen).Within(WidgetBounds(each->Owner(), &screen)).IsEmpty());
}

// A moment comes to whoever waits before the row that it begins; steps without a row count as passed.
TEST_F(TourTest, MomentsComeInTheirChapter) {
    std::string rows;
    for (const int row : {1001, 1003, 1004, 1005, 2001, 2002, 2005, 2008, 2010, 2011, 2012, 2016, 3001, 3002,
                          3003, 3004, 3006, 3007, 3011, 3013, 5001, 7001, 7002, 8001, 8002, 8003, 8005})
        rows += (rows.empty() ? "\"" : ",\"") + std::to_string(row) + "\": {}";
    LoadTables({{"c_tutorial", "{\"tutorialdesc\": {" + rows + "}}"}}, "KO");
    using enum TourMoment;
    const struct {
        TourMoment moment;
        int step, next;
    } cases[] = {{Town, 0, 1001},
                 {Town, 1003, 1001},  // a finger has left the chapter
                 {Town, 1005, 2001},
                 {Town, 2012, 2001},
                 {Town, 2016, 3001},
                 {Town, 3006, 3001},
                 {Town, 3010, 0},  // there the server leads on
                 {Town, 3011, 0},
                 {Town, 3013, 0},
                 {Town, 3014, 7001},
                 {Town, 7001, 7001},
                 {Town, 7002, 0},
                 {Town, 7007, 8001},
                 {Town, 8002, 8001},
                 {Town, 8003, 0},
                 {Town, 8005, 0},
                 {Town, GuideStep::LAST, 0},
                 {Guild, 1001, 1003},
                 {Guild, 1003, 0},
                 {Guild, 1004, 1005},
                 {DishMade, 2012, 2016},
                 {DishMade, 2011, 0},
                 {Team, 3004, 3006},
                 {Path, 3006, 3007},
                 {Path, 3010, 0},
                 {TeamPetPicked, 3010, 3011},
                 {TeamPlaceTaken, 3010, 3013},
                 {TeamPlaceTaken, 3011, 3013},
                 {SecondQuestRewarded, 3013, 0},
                 {GuildSkills, 8002, 8003},
                 {GuildPointsAtHand, 8002, 8005},
                 {GuildPointsAtHand, 8003, 8005},
                 {GuildPointsAtHand, 8005, 0}};
    for (const auto& [moment, step, next] : cases)
        EXPECT_EQ(NextTourStep(moment, step), next) << static_cast<int>(moment) << " at " << step;
}

TEST_F(TourTest, ATalkMayBeginTheNextStep) {
    ScreenHooks::ShowDialog("a request", {&guide, [this] { guide.StartTutorial(2); }}, false);
    Settle();
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "a bubble") << "and it has not been passed over";
    guide.ShowDialog(1, "a greeting", Note("heard"), false);
    Settle();
    TapAndSettle(BESIDE);
    EXPECT_THAT(Taken(), ElementsAre("heard"));
    EXPECT_EQ(Said(), "") << "the tour stays where it was";
}
