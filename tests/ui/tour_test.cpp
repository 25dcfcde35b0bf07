// The guided tour's overlay, with a tour of its own.
#include "data/model/user_data.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_manager.h"
#include "tests/tables/documents.h"
#include "tests/ui/ui_screen.h"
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
            "3": {"m_strdsec": "the door", "m_ndialogtype": 1, "m_strobject": "door", "m_nblockstep": 1},
            "4": {"m_strdsec": "a shelf", "m_ndialogtype": 1, "m_strobject": "shelf"},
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
        guide.StartTurorial(step);
        Settle();
    }
    void TapAndSettle(Vec2 place) {
        Tap(place);
        Settle();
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

TEST_F(TourTest, ATalkMayBeginTheNextStep) {
    ScreenHooks::ShowDialog("a request", {&guide, [this] { guide.StartTurorial(2); }});
    Settle();
    TapAndSettle(BESIDE);
    EXPECT_EQ(Said(), "a bubble") << "and it has not been passed over";
    guide.ShowDialog(1, "a greeting", Note("heard"), false);
    Settle();
    TapAndSettle(BESIDE);
    EXPECT_THAT(Taken(), ElementsAre("heard"));
    EXPECT_EQ(Said(), "") << "the tour stays where it was";
}
