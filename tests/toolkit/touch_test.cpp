// Who gets a touch, and what becomes of it. Everything goes in as input events.
#include "engine/toolkit/touch/touch.h"

#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/panel.h"
#include "screen.h"

COMPONENT(Journal)

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const std::string ALL_EVENTS =
    R"( click="OnClick" press="OnPress" longpress="OnLongPress" dragstart="OnDragStart" dragend="OnDragEnd")";

std::string Area(const std::string& name, const std::string& more) {
    return "<TouchArea name=\"" + name + "\" width=\"100\" height=\"100\" click=\"OnClick\" " + more;
}

}  // namespace

class TouchTest : public ScreenTest {};

TEST_F(TouchTest, GoesToWhatLiesOnTop) {
    const std::string below = Area("below", "/>");
    struct {
        const char* what;
        std::string layout;
        const char* gets;  // empty: nobody
    } const cases[] = {
        {"later in the tree", below + Area("above", "/>"), "above click"},
        {"a deeper widget", "<Widget depth=\"2\" name=\"deep\" click=\"OnClick\"/>" + below, "deep click"},
        {"a higher panel", "<Panel depth=\"5\">" + Area("above", "/>") + "</Panel>" + below, "above click"},
        {"a part of a cell", Area("cell", ">") + Area("part", "/>") + "</TouchArea>", "part click"},
        {"not beside it", below + Area("beside", "x=\"101\"/>"), "below click"},
        {"not a hidden one", below + Area("hidden", "active=\"false\"/>"), "below click"},
        {"not a disabled one", below + Area("off", "enabled=\"false\"/>"), "below click"},
        {"not in a faded panel", below + "<Panel depth=\"5\" alpha=\"0\">" + Area("faded", "/></Panel>"),
         "below click"},
        {"not in a faded group", below + "<Widget color=\"FFFFFF00\">" + Area("faded", "/></Widget>"),
         "below click"},
        {"not what a panel clips off",
         below + "<Panel depth=\"5\" clip=\"true\" width=\"50\" height=\"50\" x=\"60\">" +
             Area("clipped", "/></Panel>"),
         "below click"},
        {"not under a cover", below + "<Panel depth=\"5\"><Cover/></Panel>", ""},
        {"but over a cover", "<Panel depth=\"5\"><Cover/>" + Area("popup", "/>") + "</Panel>" + below,
         "popup click"},
    };
    for (const auto& each : cases) {
        Object& screen = Show(each.layout);
        Tap({0, 0});
        if (*each.gets)
            EXPECT_THAT(Taken(), ElementsAre(each.gets)) << each.what;
        else
            EXPECT_THAT(Taken(), IsEmpty()) << each.what;
        screen.Destroy();
        Frame();
    }
}

TEST_F(TouchTest, IsAClickOrALongPressOrADragButAlwaysReleased) {
    Show("<TouchArea name=\"it\" width=\"100\" height=\"100\"" + ALL_EVENTS + "/>");
    Tap({10, 10});
    EXPECT_THAT(Taken(), ElementsAre("down", "up", "it click"));

    Down({0, 0});
    Frame(Touch::LongPressDelay() + 0.1);
    Frame(5);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "it long", "up"));

    Down({0, 0});
    Move({3, 0});  // trembles
    Up({3, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "up", "it click"));

    Down({0, 0});
    Move({30, 0});
    Frame(5);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "it dragstart", "up", "it dragend"));

    Down({0, 0});
    Get<TouchArea>("it").Owner().SetActive(false);
    EXPECT_THAT(Taken(), ElementsAre("down", "up"));
    Up({0, 0});
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(TouchTest, ASlowTapIsAClickWhereNobodyHearsLongPresses) {
    Show(Area("it", "/>"));
    Down({0, 0});
    Frame(5);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("it click"));
}

TEST_F(TouchTest, ReleasesWhatIsDestroyedUnderTheFinger) {
    Show("<TouchArea name=\"it\" width=\"100\" height=\"100\"" + ALL_EVENTS + "/>");
    Down({0, 0});
    Get<TouchArea>("it").Owner().Destroy();
    Frame();
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "up"));
}

TEST_F(TouchTest, DropsADraggedObjectOntoAnother) {
    Show(Area("item", "x=\"-200\" dragstart=\"OnDragStart\"/>") +
         Area("slot", "x=\"200\" drop=\"OnDrop\"/>"));
    Vec2 way(0);
    Touch* told = nullptr;
    Get<TouchArea>("item").drag.Add([&](Object&, Vec2 each) {
        way += each;
        told = &Touch::Current();
    });
    Down({-200, 0});
    Move({0, 50});
    Up({200, 0});
    EXPECT_THAT(Taken(), ElementsAre("item dragstart", "item dropped"));
    EXPECT_NEAR(way.x, 400, 0.01f);
    EXPECT_NEAR(way.y, 0, 0.01f);
    ASSERT_TRUE(told);
}

TEST_F(TouchTest, ReachesTheWorldOnlyWhereNoWidgetIs) {
    Show(Area("widget", "/>"));
    Object& ground = Object::Make("ground");
    TouchArea::On(ground).press.Add(
        [](Object& sender, bool down) { journal.push_back(sender.Name() + (down ? " down" : " up")); });
    Touch::SetWorldPicker([&](Vec2) { return &ground; });
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("widget click"));
    Tap({300, 0});
    EXPECT_THAT(Taken(), ElementsAre("ground down", "ground up"));
    Touch::SetWorldPicker(nullptr);
}

TEST_F(TouchTest, ListenersMayChangeEverything) {
    Show(Area("it", "/>"));
    TouchArea& area = Get<TouchArea>("it");
    area.click.Add([](Object& object) {
        object.SetActive(false);
        object.Destroy();
    });
    area.click.Add([](Object&) { throw std::runtime_error("a fault in a handler"); });
    area.click.Add([](Object& object) { journal.push_back("last told of " + object.Name()); });
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("it click", "last told of it"));
    Tap({0, 0});
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(TouchTest, BackIsTheKeyboardsFirstAndTheGamesNext) {
    Show("<InputField name=\"field\" width=\"100\" height=\"40\"/>");
    Tap({0, 0});
    Send(InputEvent::Kind::Back, {});
    EXPECT_FALSE(Touch::IsBackReleased());
    EXPECT_FALSE(Input::IsTextWanted());
    Send(InputEvent::Kind::Back, {});
    EXPECT_TRUE(Touch::IsBackReleased());
    Frame();
    EXPECT_FALSE(Touch::IsBackReleased());
}

TEST_F(TouchTest, AButtonThatIsSwitchedOffUnderTheFingerSpringsBack) {
    Show("<Sprite name=\"it\" width=\"100\" height=\"100\" press=\"OnPress\"><add.Button/></Sprite>");
    auto& button = Get<Button>("it");
    Down({0, 0});
    EXPECT_LT(button.Owner().Scale().x, 1);
    button.SetEnabled(false);
    EXPECT_EQ(button.Owner().Scale().x, 1);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "up"));
}
