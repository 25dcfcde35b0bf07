// How windows come and go.
#include <map>

#include "engine/draw/draw_list.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/toolkit/widget/veil_view.h"
#include "tests/ui/ui_screen.h"
#include "ui/pieces/stage/popup_stage.h"

namespace {

// Measures motion on draw lists. Seen takes a picture of how much shows of each one, and
// GreatestStep runs frames and compares each picture with the one before. The last picture is kept
// between calls, so whatever a test switches in between counts as part of the next call's first
// step.
class MotionTest : public UiTest {
protected:
    // How much of each sheet is to be seen: its alpha, as far as it lies on the screen.
    static std::map<const DrawList*, float> Seen() {
        std::map<const DrawList*, float> seen;
        const Vec2 edge(Screen::Aspect(), 1);
        for (DrawList* list : DrawList::All()) {
            // Lists that show nothing are left out, and a missing entry counts as 0 later on.
            if (!list->IsShown() || list->IsEmpty()) continue;
            const Rect& bounds = list->Contents().Bounds();
            const Rect place{Vec2(list->Matrix() * Vec4(bounds.min, 0, 1)),
                             Vec2(list->Matrix() * Vec4(bounds.max, 0, 1))};
            // A sheet beside the screen gives a negative size, and two negative sides would
            // multiply to something visible. Hence the 0.
            const Vec2 onScreen = glm::max(place.Within({-edge, edge}).Size(), Vec2(0));
            // The share is taken of the most that could ever be seen. A sheet larger than the
            // screen counts in full once it covers it, and one at alpha 1 that is half slid out
            // counts 0.5.
            const Vec2 most = glm::min(place.Size(), 2.0f * edge);
            seen[list] = list->Alpha() * onScreen.x * onScreen.y / (most.x * most.y);
        }
        return seen;
    }
    // The greatest step of any sheet from one frame to the next, until all is at rest.
    float GreatestStep() {
        float greatest = 0;
        auto before = seen_;
        for (int i = 0; i < 30; ++i) {
            Frame();
            seen_ = Seen();
            // The index makes a 0 for a list that was not there before, so one that appears at 0.6
            // is a step of 0.6.
            for (const auto& [list, alpha] : seen_)
                greatest = std::max(greatest, std::abs(alpha - before[list]));
            // The other way round: a list that is gone steps down by all that was still to be seen
            // of it.
            for (const auto& [list, alpha] : before)
                if (!seen_.contains(list)) greatest = std::max(greatest, alpha);
            before = seen_;
        }
        return greatest;
    }

private:
    // The lists serve only as keys here and are never looked into, so one that has since been
    // destroyed does no harm.
    std::map<const DrawList*, float> seen_;
};

}  // namespace

TEST_F(MotionTest, NothingLargeComesOrGoesInOneFrame) {
    constexpr float STEP = 0.45f;
    struct Case {
        const char *layout, *object;
    };
    for (const auto& [layout, name] :
         {Case{"SmithMain", "SmithMain"}, {"SetupMain", "SetupMain"}, {"TopPanel", "SubMenu"}}) {
        SCOPED_TRACE(name);
        Object& made = Object::Instantiate(*LoadedBundles::FindTemplate(layout));
        // A layout without a screen root of its own is hung below a shown one.
        if (!made.GetBelow<ScreenRoot>(true)) made.SetParent(&Show("<Object/>"));
        // What comes and goes is either the whole layout or a part of it, like the SubMenu in the
        // TopPanel.
        Object& object = made.Name() == name ? made : *world.FindObject(name, true);
        // The result is not wanted. This lets the layout's own arrival pass and takes the picture
        // from which the next step is measured.
        GreatestStep();
        const auto others = Seen();
        object.SetActive(true);
        EXPECT_LT(GreatestStep(), STEP);
        EXPECT_GT(Seen().size(), others.size());
        object.SetActive(false);
        EXPECT_LT(GreatestStep(), STEP);
        // Equal to the last digit and list by list: what has gone leaves no sheet behind and has
        // changed none of the others.
        EXPECT_EQ(Seen(), others);
        made.Destroy();
    }
}

// Below one that comes, the one before stays as it was until it is covered.
TEST_F(MotionTest, BetweenTwoWindowsItIsNeverDark) {
    Show(R"(<Object name="a"/><Object name="b"/>)");
    // Both windows come from one template and differ only in their place, so changing back and
    // forth tries each order of the two.
    auto window = [this](const char* place) -> Object& {
        return Object::Instantiate(*LoadedBundles::FindTemplate("SmithMain"), world.FindObject(place));
    };
    Object &before = window("b"), &next = window("a");
    auto leavesFor = [this](Object& old, Object& next) {
        old.SetActive(false);
        next.SetActive(true);
        // Looks at each frame until the coming window is opaque. The first list that shows
        // anything must be at alpha 1 throughout, or the ground behind would shine through.
        for (bool isThere = false; !isThere; isThere = next.Get<Panel>()->Alpha() >= 1) {
            Frame();
            const auto lists = DrawList::All();
            const auto shown = std::ranges::find_if(
                lists, [](DrawList* list) { return list->IsShown() && !list->IsEmpty(); });
            ASSERT_NE(shown, lists.end());
            EXPECT_EQ((*shown)->Alpha(), 1) << "the lowest";
        }
    };
    before.SetActive(true);
    GreatestStep();
    const size_t sheets = Seen().size();
    leavesFor(before, next);
    leavesFor(next, before);
    before.SetActive(false);
    next.SetActive(true);
    // Not long enough for the window to arrive, so the next change begins from one that is half
    // there.
    Frame(0.05);
    leavesFor(next, before);  // before it has come
    Settle();
    leavesFor(before, next);
    Settle();
    EXPECT_EQ(Seen().size(), sheets) << "nothing is left of the one before";
}

// However they follow each other, the page never flashes up between two popups; afterwards all of it is back.
TEST_F(MotionTest, PopupsInARowShareOneStage) {
    Show(R"(<Use layout="PopupFrame" name="first"><add.Popup/></Use>
            <Use layout="PopupFrame" name="next" depth="11"><add.Popup/></Use>)");
    auto &first = Get<Popup>("first"), &next = Get<Popup>("next");
    // What is left of the page behind all stages: each lets through 1 less its alpha. Two stages
    // at 0.5 would leave 0.25, so one fading out while another fades in would fail the test below.
    auto page = [this] {
        float seen = 1;
        for (const PopupStage* stage : world.FindAll<PopupStage>())
            seen *= 1 - stage->Owner().Get<Widget>()->ShownAlpha();
        return seen;
    };
    const auto staysCovered = [&] {
        for (int i = 0; i < 20; ++i) {
            Frame();
            EXPECT_LT(page(), 0.01f);
        }
    };
    first.Open();
    Settle();
    next.Open();
    staysCovered();
    next.Close();
    staysCovered();
    // Closing one and opening the other happens without a frame between them. The stage has to
    // pass on fully dark instead of fading out and in.
    first.Close();
    next.Open();
    staysCovered();
    next.Close();
    first.Open();
    staysCovered();
    first.Close();
    Settle();
    EXPECT_EQ(page(), 1);
}

// A battle or a field stays in sight, as dark below two popups as below one, until a window covers it or
// something has ended.
TEST_F(MotionTest, PopupsLeaveTheWorldInSight) {
    Show(R"(<Camera name="eye"/>
            <Use layout="Window" name="window"/>
            <Use layout="PopupFrame" name="question"><add.Popup/><add.OnPage/><Use layout="PopupSheet"/></Use>
            <Use layout="PopupFrame" name="next" depth="11"><add.Popup/></Use>
            <Use layout="OutcomeFrame" name="result" depth="12"><add.Popup/></Use>)");
    auto &question = Get<Popup>("question"), &next = Get<Popup>("next"), &result = Get<Popup>("result");
    // Turns the light left by all veils back into a number of veils, each taking up to 0.4. One
    // full veil gives 1, two give 1 - 0.36 over 0.4, or 1.6, and two at half give 0.9, which still
    // counts as equally dark.
    const auto dusk = [this] {
        float light = 1;
        for (const VeilView* veil : world.FindAll<VeilView>()) light *= 1 - 0.4f * veil->ShownAlpha();
        return (1 - light) / 0.4f;
    };
    const auto isEvening = [](const Popup& popup) {
        return popup.Owner().Find("PopupStage/Evening")->IsShown();
    };
    const auto staysAsDark = [&] {
        for (int i = 0; i < 20; ++i) {
            Frame();
            EXPECT_NEAR(dusk(), 1, 0.15f) << i;
        }
    };
    question.Open();
    Settle();
    EXPECT_FALSE(isEvening(question));
    next.Open();
    staysAsDark();
    EXPECT_EQ(Get<Widget>("Sheet").ShownAlpha(), 0) << "below another";
    // Opening a popup that is already open below another must not lift it to the top: its sheet
    // stays hidden until the upper one closes.
    question.Open();
    staysAsDark();
    EXPECT_EQ(Get<Widget>("Sheet").ShownAlpha(), 0) << "still below";
    next.Close();
    staysAsDark();
    EXPECT_EQ(Get<Widget>("Sheet").ShownAlpha(), 1);

    result.Open();
    // Asked before any frame has passed, so the result has to begin nearly transparent.
    EXPECT_LT(result.Owner().Get<Panel>()->Alpha(), 0.1f) << "the evening comes softly";
    EXPECT_TRUE(isEvening(result));
    next.Open();
    EXPECT_TRUE(isEvening(next)) << "over the result";
    // All three close before the second half, which asks the same of popups over a window.
    for (Popup* popup : {&question, &next, &result}) popup->Close();
    Settle();

    world.FindObject("window", true)->SetActive(true);
    next.Open();
    EXPECT_TRUE(isEvening(next)) << "over a window";
    next.Close();
    Settle();
    question.Open();
    EXPECT_FALSE(isEvening(question)) << "about what the window shows";
}

TEST_F(MotionTest, TheSameTwoStandBesideAllPopupsOfARow) {
    Show(R"(<Use layout="PopupFrame" name="first"><add.Popup/></Use>
            <Use layout="PopupFrame" name="next"><add.Popup/><Use layout="PopupSheet"><Use layout="Looker" who="owl"/></Use></Use>
            <Use layout="PopupFrame" name="last"><add.Popup/><Sprite name="Shown" atlas="Creatures"/></Use>)");
    // Opens the popup, notes the pictures of the actors standing beside it and closes it again, so
    // that popups follow each other as in a row.
    const auto beside = [this](const char* name) {
        auto& popup = Get<Popup>(name);
        popup.Open();
        Settle();
        std::vector<std::string> actors;
        for (const Sprite* sprite : popup.Owner().GetAllBelow<Sprite>())
            if (sprite->Owner().Name() == "Actor") actors.push_back(sprite->SpriteName());
        popup.Close();
        Settle(1);
        return actors;
    };
    // The first popup decides on the two, and the later ones are compared with them.
    const std::vector<std::string> two = beside("first");
    ASSERT_EQ(two.size(), 2u);
    EXPECT_EQ(beside("next"), two);
    // Puts one of the two on the sheet itself. That one must not also stand beside it, so the
    // other is left alone.
    Get<Sprite>("Shown").SetSpriteName(two[0]);
    EXPECT_EQ(beside("last"), std::vector{two[1]}) << "the other one is on the sheet";
    // Leaving one out is for that popup only; the next has both again.
    EXPECT_EQ(beside("first"), two);
}

TEST_F(MotionTest, NobodyStandsBehindASheetOrOffTheStage) {
    Object& screen = Show(R"(<Use layout="PopupFrame"><add.Popup/><Use layout="PopupSheet"/></Use>)");
    auto& sheet = Get<Widget>("Sheet");
    Get<Popup>("PopupFrame").Open();
    size_t seen = 0;
    for (const int wide : {960, 1280, 1600}) {
        Screen::SetSize(wide, 720);
        // From narrow sheets to nearly the width of the screen, where little or no room is left
        // beside them.
        for (float width = 300; width < float(wide); width += 50) {
            sheet.SetWidth(width);
            Settle();
            for (const Sprite* actor : screen.GetAllBelow<Sprite>()) {
                if (actor->Owner().Name() != "Actor") continue;
                const Rect place = WidgetBounds(actor->Owner(), &screen);
                // The middle is at 0. An actor on the right has its left edge beyond the sheet,
                // one on the left its right edge turned round, and the greater of the two picks
                // the side that applies.
                EXPECT_GT(std::max(place.min.x, -place.max.x), width / 2) << wide;
                // The outer edge has to stay within half the screen on either side.
                EXPECT_LT(std::max(place.max.x, -place.min.x), float(wide) / 2) << width;
                ++seen;
            }
        }
    }
    // Without this the test would also pass if no actor ever came. 60 pairs of screen and sheet
    // are tried, and some sheets may be too wide for company.
    EXPECT_GT(seen, 40u);
}
