// How windows come and go.
#include <map>

#include "engine/draw/draw_list.h"
#include "engine/palette.h"
#include "engine/toolkit/widget/panel.h"
#include "tests/ui/ui_screen.h"

namespace {

class MotionTest : public UiTest {
protected:
    // How much of each sheet is to be seen: its alpha, as far as it lies on the screen.
    static std::map<const DrawList*, float> Seen() {
        std::map<const DrawList*, float> seen;
        const Vec2 edge(Screen::Aspect(), 1);
        for (DrawList* list : DrawList::All()) {
            if (!list->IsShown() || list->IsEmpty()) continue;
            const Rect& bounds = list->Contents().Bounds();
            const Rect place{Vec2(list->Matrix() * Vec4(bounds.min, 0, 1)),
                             Vec2(list->Matrix() * Vec4(bounds.max, 0, 1))};
            const Vec2 onScreen = glm::max(place.Within({-edge, edge}).Size(), Vec2(0));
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
            for (const auto& [list, alpha] : seen_)
                greatest = std::max(greatest, std::abs(alpha - before[list]));
            for (const auto& [list, alpha] : before)
                if (!seen_.contains(list)) greatest = std::max(greatest, alpha);
            before = seen_;
        }
        return greatest;
    }

private:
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
        if (!made.GetBelow<ScreenRoot>(true)) made.SetParent(&Show("<Object/>"));
        Object& object = made.Name() == name ? made : *world.FindObject(name, true);
        GreatestStep();
        const auto others = Seen();
        object.SetActive(true);
        EXPECT_LT(GreatestStep(), STEP);
        EXPECT_GT(Seen().size(), others.size());
        object.SetActive(false);
        EXPECT_LT(GreatestStep(), STEP);
        EXPECT_EQ(Seen(), others);
        made.Destroy();
    }
}

// Below one that comes, the one before stays as it was until it is covered.
TEST_F(MotionTest, BetweenTwoWindowsItIsNeverDark) {
    Show(R"(<Object name="a"/><Object name="b"/>)");
    auto window = [this](const char* place) -> Object& {
        return Object::Instantiate(*LoadedBundles::FindTemplate("SmithMain"), world.FindObject(place));
    };
    Object &before = window("b"), &next = window("a");
    auto leavesFor = [this](Object& old, Object& next) {
        old.SetActive(false);
        next.SetActive(true);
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
    leavesFor(before, next);
    leavesFor(next, before);
    before.SetActive(false);
    next.SetActive(true);
    Frame(0.05);
    leavesFor(next, before);  // before it has come
}

TEST_F(MotionTest, AQuestionOverAPopupDarkensNothingTwice) {
    Show(R"(<Use layout="PopupFrame" name="popup"><add.Popup/></Use>
            <Use layout="PopupFrame" name="question" depth="11"><add.Popup/></Use>)");
    const float DARK = NamedColor("cover").a;
    auto light = [DARK, this] {
        float seen = 1;
        for (const Widget* shade : world.FindAll<Widget>())
            if (shade->Owner().Name() == "Dark") seen *= 1 - DARK * shade->ShownAlpha();
        return seen;
    };
    Get<Popup>("popup").Open();
    Settle();
    for (const bool isAsked : {true, false}) {
        isAsked ? Get<Popup>("question").Open() : Get<Popup>("question").Close();
        for (int i = 0; i < 20; ++i) {
            Frame();
            EXPECT_NEAR(light(), 1 - DARK, 0.01f);
        }
    }
    Get<Popup>("popup").Close();
    Settle();
    EXPECT_EQ(light(), 1);
}
