// Who gets a touch, and what becomes of it. Everything goes in as input events.
#include "engine/toolkit/touch/touch.h"

#include "engine/draw/quality.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/touch/joystick.h"
#include "engine/toolkit/widget/panel.h"
#include "screen.h"

// Plays a finger on screens built from layouts and checks who is told of it, and in which order.
// Down, Move and Up each push one event and run a frame; tests that need several events in one
// frame, or a second finger, push them directly. Taken() hands over the journal and empties it, so
// a check covers only what happened since the one before. Tests that go through a table destroy
// each screen and run a frame before the next, so that old widgets take no touches. Where the
// layout's bindings are not enough, listeners are added in code.
COMPONENT(Journal)

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Which events are bound changes what a touch becomes: without a binding for long presses or
// drags, a slow or rolling touch can still end as a click.
const std::string ALL_EVENTS =
    R"( click="OnClick" press="OnPress" longpress="OnLongPress" dragstart="OnDragStart" dragend="OnDragEnd")";

// Leaves the tag open. The caller may add attributes, and must either close it or put children and
// the end tag behind it.
std::string Area(const std::string& name, const std::string& more) {
    return "<TouchArea name=\"" + name + "\" width=\"100\" height=\"100\" click=\"OnClick\" " + more;
}

}  // namespace

class TouchTest : public ScreenTest {
protected:
    // Those who ask about many places hear the same as those who ask about one.
    static bool AgreeWhereWidgetsAre() {
        // Starting at a half keeps the places off borders that lie on whole pixels, where rounding
        // alone could make the two answers differ.
        for (float y = -120.5f; y < 120; y += 10)
            for (float x = -250.5f; x < 250; x += 10) {
                const Vec2 place = Vec2(x, y) * Screen::UNITS_PER_PIXEL;
                const bool isOnOne = std::ranges::any_of(
                    Touch::OnWidgets(), [&](const Rect& taken) { return taken.Contains(place); });
                if (isOnOne != Touch::IsOnWidget(place)) return false;
            }
        return true;
    }
};

// The tap goes to the centre, where the rivals mostly overlap. In the rows about depth the winner
// stands first in the tree, so that its depth must decide and not its being later. The area beside
// it starts at 101 - 50 = 51 and so misses the centre.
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
        EXPECT_TRUE(AgreeWhereWidgetsAre()) << each.what;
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
    // The release is told before the click.
    EXPECT_THAT(Taken(), ElementsAre("down", "up", "it click"));

    Down({0, 0});
    // One frame passes the delay and the long press is told at once. The five seconds after it
    // bring no second one, and the release then brings no click.
    Frame(Touch::LongPressDelay() + 0.1);
    Frame(5);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "it long", "up"));

    Down({0, 0});
    Move({3, 0});  // trembles
    Up({3, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "up", "it click"));

    Down({0, 0});
    // Far enough for a drag. From then on neither holding still for long nor going back to the
    // start makes it anything else.
    Move({30, 0});
    Frame(5);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "it dragstart", "up", "it dragend"));

    Down({0, 0});
    // Switching the object off lets go of it at once, without waiting for a frame. The real
    // release later finds nothing to tell.
    Get<TouchArea>("it").Owner().SetActive(false);
    EXPECT_THAT(Taken(), ElementsAre("down", "up"));
    Up({0, 0});
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(TouchTest, ATapWithinALongFrameIsNoLongPress) {
    Show("<TouchArea name=\"it\" width=\"100\" height=\"100\"" + ALL_EVENTS + "/>");
    Down({0, 0});
    // Only pushed, without a frame, so that it waits in the queue when the long step begins. The
    // step's time must not count as holding, or a stall would turn a tap into a long press.
    Input::Push({.kind = InputEvent::Kind::Release});
    StepOnce(Touch::LongPressDelay() + 0.1);
    EXPECT_THAT(Taken(), ElementsAre("down", "up", "it click"));
}

// The button reaches 100 to each side and 50 up and down, so (90, 30) is still on it and 120 is
// not. Within the list only the way along its own direction costs the click, and the limit lies
// between 15 and 17 pixels.
TEST_F(TouchTest, AThumbThatRollsStillClicksWhereNothingCanBeDragged) {
    const std::string button = "<Widget name=\"it\" width=\"200\" height=\"100\" click=\"OnClick\"/>";
    const std::string list = "<ScrollView width=\"400\" height=\"300\">" + button + "</ScrollView>";
    struct {
        const char* what;
        std::string layout;
        Vec2 way;
        bool isClick;
    } const cases[] = {
        {"far, on the same object", button, {90, 30}, true},
        {"off the object", button, {120, 0}, false},
        {"sideways in a list that moves up and down", list, {60, 10}, true},
        {"along the list, a little", list, {0, 15}, true},
        {"along the list", list, {0, 17}, false},
    };
    for (const auto& each : cases) {
        Object& screen = Show(each.layout);
        // The list decides where its content stands, so the start is read from the world and
        // turned back into layout pixels, which Down() multiplies again.
        const Vec2 start = Vec2(Get<Widget>("it").Owner().WorldPosition()) / Screen::UNITS_PER_PIXEL;
        Down(start);
        Move(start + each.way / 2.0f);
        Up(start + each.way);
        EXPECT_EQ(Taken().size(), each.isClick ? 1u : 0u) << each.what;
        screen.Destroy();
        Frame();
    }
}

// A button of 30 by 30 answers up to 40 from its centre, measured on each axis by itself: (39,
// -39) is a hit although it is some 55 away. The half-sized one is hit at 39 too, so its reach
// does not shrink with its group.
TEST_F(TouchTest, ButtonsReachAroundThemselvesAndTheNearerOneWins) {
    auto button = [](const std::string& name, float x, float width = 30) {
        return "<Widget name=\"" + name + "\" x=\"" + std::to_string(x) + "\" width=\"" +
               std::to_string(width) + "\" height=\"30\" click=\"OnClick\"><add.Button/></Widget>";
    };
    // Has no Button, so it does not reach out, and a button above it wins at 39 even though the
    // finger is on the ground's own picture.
    const std::string ground = "<Widget width=\"600\" height=\"600\" click=\"OnClick\" name=\"ground\"/>";
    // Their centres are 50 apart, so the border between them lies at 25 and the places 24 and 26
    // fall to either side.
    const std::string two = button("left", 0) + button("right", 50);
    struct {
        const char* what;
        std::string layout;
        Vec2 place;
        const char* gets;  // empty: nobody
    } const cases[] = {
        {"40 from its centre", button("it", 0), {39, -39}, "it click"},
        {"further away", button("it", 0), {41, 0}, ""},
        {"nearer to the left one", two, {24, 30}, "left click"},
        {"nearer to the right one", two, {26, 30}, "right click"},
        {"on another's picture", button("wide", 0, 300) + button("small", 170), {145, 0}, "wide click"},
        {"over its ground", ground + button("it", 0), {39, 0}, "it click"},
        {"not under a cover", button("it", 0) + "<Panel depth=\"5\"><Cover/></Panel>", {30, 0}, ""},
        {"a smaller one in a scaled group",
         "<Object scale=\"0.5\">" + button("it", 0) + "</Object>",
         {39, 0},
         "it click"},
    };
    for (const auto& each : cases) {
        Object& screen = Show(each.layout);
        EXPECT_TRUE(AgreeWhereWidgetsAre()) << each.what;
        Tap(each.place);
        const std::vector<std::string> told = Taken();
        // Only the first entry is compared; an empty journal stands for nobody.
        EXPECT_EQ(told.empty() ? "" : told[0], each.gets) << each.what;
        screen.Destroy();
        Frame();
    }
}

TEST_F(TouchTest, OnlyAPictureHidesWhatLiesBelow) {
    // The picture reaches 15 from the centre and the area 50. So 10 lies on both, while 40 lies on
    // the area alone, which takes touches but covers nothing that can be seen.
    Show("<Widget width=\"30\" height=\"30\"><add.TouchArea width=\"100\" height=\"100\"/></Widget>");
    auto isOn = [](const std::vector<Rect>& widgets, Vec2 place) {
        return std::ranges::any_of(
            widgets, [&](const Rect& widget) { return widget.Contains(place * Screen::UNITS_PER_PIXEL); });
    };
    EXPECT_TRUE(isOn(Touch::OnSeenWidgets(), {10, 10}));
    EXPECT_FALSE(isOn(Touch::OnSeenWidgets(), {40, 0}));
    EXPECT_TRUE(isOn(Touch::OnWidgets(), {40, 0}));
}

TEST_F(TouchTest, WhatAClickOpensOrClosesTakesNoDoubleTap) {
    // From all four events in one frame up to taps that are several frames apart.
    for (double apart : {0.0, 0.01, 0.02, 0.05, 0.09, 0.15, 0.2}) {
        Object& screen = Show(
            "<Widget name=\"below\" click=\"OnClick\"/>"
            "<Panel name=\"popup\" depth=\"5\" active=\"false\"><Cover/>" +
            Area("ok", "/>") + "</Panel>");
        Object& popup = *screen.Find("popup");
        // Opens the popup within the click itself, so the second tap would find ok under the
        // finger. Closing it below is the same case the other way round, with the widget
        // underneath laid bare.
        Get<TouchArea>("below").click.Add([&](Object&) { popup.SetActive(true); });
        Get<TouchArea>("ok").click.Add([&](Object&) { popup.SetActive(false); });
        DoubleTap({0, 0}, apart);
        EXPECT_THAT(Taken(), ElementsAre("below click")) << apart;
        // Lets 0.3 seconds pass, so that the next double tap is a new one and not held back by
        // what the last one opened.
        for (int i = 0; i < 10; ++i) Frame(0.03);
        DoubleTap({0, 0}, apart);
        EXPECT_THAT(Taken(), ElementsAre("ok click")) << apart;
        screen.Destroy();
        Frame();
    }
    Show(Area("plus", "/>"));
    // Here the click opens and closes nothing, so both taps count even within one frame.
    DoubleTap({0, 0}, 0);
    EXPECT_THAT(Taken(), ElementsAre("plus click", "plus click"))
        << "counting up may be as quick as the finger";
}

TEST_F(TouchTest, ASlowPhoneTakesTheNextTouchAsSoonAsAFastOne) {
    Show(Area("it", "/>"));
    Touch::Pause();
    // A single frame of 0.4 seconds does not end the pause, the second one does: two slow pictures
    // have to be enough.
    Frame(0.4);
    EXPECT_TRUE(Touch::IsPaused()) << "nobody has seen yet what it is for";
    Frame(0.4);
    EXPECT_FALSE(Touch::IsPaused());
}

TEST_F(TouchTest, WhatComesUpBehindARestingScreenHoldsNoTouchBack) {
    Show(Area("wake", "/>"));
    // The flag belongs to no single screen, so it is set back right after the pause is asked for.
    // A pause asked for in that state must not hold back the tap that follows.
    Graphics::isResting = true;
    Touch::Pause();
    Graphics::isResting = false;
    Down({0, 0});
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("wake click"));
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
    // Unlike switching off, this is followed by a frame before the release. The area still hears
    // its up, but no click, and the finger's own release adds nothing.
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
    // The current touch is asked for inside the listener, while a touch is being told.
    Get<TouchArea>("item").drag.Add([&](Object&, Vec2 each) {
        way += each;
        told = &Touch::Current();
    });
    Down({-200, 0});
    Move({0, 50});
    Up({200, 0});
    EXPECT_THAT(Taken(), ElementsAre("item dragstart", "item dropped"));
    // The steps are (200, 50) and (200, -50). Their sum shows that the way of the release counts
    // too, and that it comes in layout pixels.
    EXPECT_NEAR(way.x, 400, 0.01f);
    EXPECT_NEAR(way.y, 0, 0.01f);
    ASSERT_TRUE(told);
}

TEST_F(TouchTest, ADraggedCellDoesNotCatchItself) {
    Show(Area("slot", "drop=\"OnDrop\"/>") +
         Area("cell", "x=\"200\" drop=\"OnDrop\" dragstart=\"OnDragStart\">") +
         "<TouchArea name=\"part\" y=\"40\" width=\"100\" height=\"20\" drop=\"OnDrop\"/></TouchArea>");
    // The cell follows the finger, so at the release it lies under it and over the slot, and both
    // listen for drops.
    Get<TouchArea>("cell").drag.Add(
        [](Object& cell, Vec2 way) { cell.SetPosition(cell.Position() + Vec3(way, 0)); });
    Down({200, 0});
    Move({100, 0});
    Up({0, -40});
    EXPECT_THAT(Taken(), ElementsAre("cell dragstart", "cell dropped"));
}

TEST_F(TouchTest, ReachesTheWorldOnlyWhereNoWidgetIs) {
    Show(Area("widget", "/>"));
    Object& ground = Object::Make("ground");
    TouchArea::On(ground).press.Add(
        [](Object& sender, bool down) { journal.push_back(sender.Name() + (down ? " down" : " up")); });
    // The picker offers the ground for any place. That the first tap tells only the widget shows
    // that widgets go first.
    Touch::SetWorldPicker([&](Vec2) { return &ground; });
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("widget click"));
    Tap({300, 0});
    EXPECT_THAT(Taken(), ElementsAre("ground down", "ground up"));
    // The picker refers to a local of this test and is not held by the screen, so it has to be
    // taken away before the test ends.
    Touch::SetWorldPicker(nullptr);
}

TEST_F(TouchTest, ListenersMayChangeEverything) {
    Show(Area("it", "/>"));
    TouchArea& area = Get<TouchArea>("it");
    // The binding from the layout is told first, then the listeners in the order in which they
    // were added. Neither the destruction here nor the exception in the next one may keep the last
    // from being told, and the object must still have its name by then.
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
    // The tap has put the field into use, so this first one only ends the text input and the game
    // does not hear of it.
    Send(InputEvent::Kind::Back, {});
    EXPECT_FALSE(Touch::IsBackReleased());
    EXPECT_FALSE(Input::IsTextWanted());
    Send(InputEvent::Kind::Back, {});
    EXPECT_TRUE(Touch::IsBackReleased());
    // The game can see it for one frame only, so it has to ask in each.
    Frame();
    EXPECT_FALSE(Touch::IsBackReleased());
}

TEST_F(TouchTest, AButtonThatIsSwitchedOffUnderTheFingerSpringsBack) {
    Show("<Sprite name=\"it\" width=\"100\" height=\"100\" press=\"OnPress\"><add.Button/></Sprite>");
    auto& button = Get<Button>("it");
    Down({0, 0});
    Frame();
    EXPECT_LT(button.Owner().Scale().x, 1);
    // The scale is read right after this without a frame between, so it must jump back at once and
    // not be animated.
    button.SetEnabled(false);
    EXPECT_EQ(button.Owner().Scale().x, 1);
    Up({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("down", "up"));
}

TEST_F(TouchTest, AButtonPressedWhileItGrowsGetsItsFullSize) {
    // Fifteen frames of 0.02 seconds are 0.3, more than the 0.2 that the growth takes, so it ends
    // with the finger still down. The button must return to the full size then, not to the one it
    // had when it was pressed.
    Show(R"(<Sprite name="it" width="100" height="100"><add.Button/>
                <add.TweenScale from="0.5,0.5,1" to="1,1,1" duration="0.2" playOnShow="true"/></Sprite>)");
    Down({0, 0});
    for (int i = 0; i < 15; ++i) Frame();
    Up({0, 0});
    for (int i = 0; i < 15; ++i) Frame();
    EXPECT_EQ(Get<Button>("it").Owner().Scale(), Vec3(1));
}

TEST_F(TouchTest, OneThumbWalksWhileTheOtherPressesButtons) {
    Show(R"(<Joystick name="stick" x="-400" width="200" height="200" range="50"/>)" + Area("button", "/>"));
    auto& stick = Get<Joystick>("stick");
    // Send() names no finger, so events with a finger number are pushed here.
    auto finger = [this](InputEvent::Kind kind, int finger, Vec2 place) {
        Input::Push({.kind = kind, .finger = finger, .place = place * Screen::UNITS_PER_PIXEL});
        Frame();
    };
    using Kind = InputEvent::Kind;
    finger(Kind::Press, 0, {-375, 0});
    // 25 pixels from the centre at a range of 50 make one half.
    EXPECT_NEAR(stick.Displacement().x, 0.5f, 0.01) << "at once";
    finger(Kind::Press, 1, {0, 0});
    // 300 is six times the range, yet the direction stays at 1. Up on the pad becomes z.
    finger(Kind::Move, 0, {-400, 300});
    finger(Kind::Release, 1, {0, 0});
    EXPECT_THAT(Taken(), ElementsAre("button click"));
    EXPECT_NEAR(stick.Direction().z, 1, 0.01) << "far beside the pad";
    finger(Kind::Release, 0, {-400, 300});
    EXPECT_EQ(stick.Displacement(), Vec2(0));
    finger(Kind::Press, 0, {-375, 0});
    // The finger is still down here. The stick has to forget it, or the next frame would bring the
    // displacement back.
    stick.Reset();
    Frame();
    EXPECT_EQ(stick.Displacement(), Vec2(0)) << "until it is touched anew";
}
