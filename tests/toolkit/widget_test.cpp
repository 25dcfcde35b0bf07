// Widgets that answer touches, and what their handlers are told.
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/anchor.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screen.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

// Adds typed text and keys to the touches of ScreenTest. Handlers write into the journal, and
// Taken() hands over what has gathered since it was last called, so a forgotten Taken() would
// spoil the next expectation.
class WidgetTest : public ScreenTest {
protected:
    // The frame lets the pushed text reach the field before the test reads it.
    void Write(const std::string& text) {
        InputEvent event;
        event.kind = InputEvent::Kind::Text;
        event.text = text;
        Input::Push(event);
        Frame();
    }
    void Strike(Key key) {
        InputEvent event;
        event.kind = InputEvent::Kind::KeyDown;
        event.key = key;
        Input::Push(event);
        Frame();
    }
    // A "?" is added if Toggle::Current() is not the toggle that tells. An expected "b on"
    // therefore also proves that Current() was right during the call.
    static void Note(Toggle& toggle) {
        journal.push_back(toggle.Name() + (toggle.IsOn() ? " on" : " off") +
                          (Toggle::Current() == &toggle ? "" : "?"));
    }
};

TEST_F(WidgetTest, TogglesOfAGroupTellOnlyRealChanges) {
    Show(R"(<ToggleGroup name="group">
                <Toggle name="a" x="-100" width="50" height="50" startOn="true" change="OnChange"/>
                <Toggle name="b" width="50" height="50"/>
                <Toggle name="c" x="100" width="50" height="50"/>
            </ToggleGroup>
            <Toggle name="set" y="200" width="50" height="50" startOn="true"/>)");
    EXPECT_THAT(Taken(), ElementsAre("a change")) << "starts on when it is first shown";
    // Note is added behind the handler from the layout, so "a change" comes before "a off" in the
    // journal below.
    for (const char* name : {"a", "b", "c", "set"}) Get<Toggle>(name).change.Add(Note);

    // The point {0, 0} lies on b. The toggle that goes off is told before the one that goes on.
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("a change", "a off", "b on"));
    Tap({0, 0});
    EXPECT_THAT(Taken(), IsEmpty()) << "one of them stays on";
    Get<Toggle>("b").Set(true);
    EXPECT_THAT(Taken(), IsEmpty());
    // Silent, but it does switch b off, so the Set(true) that follows is a real change again.
    Get<ToggleGroup>("group").SetAllOff(false);
    Get<Toggle>("b").Set(true);
    EXPECT_THAT(Taken(), ElementsAre("b on")) << "off, then on, always tells";
    // The silence covers the whole group: b goes off here without a message too.
    Get<Toggle>("c").Set(true, false);
    EXPECT_THAT(Taken(), IsEmpty());
    EXPECT_TRUE(Get<Toggle>("c").IsOn());
    EXPECT_FALSE(Get<Toggle>("b").IsOn());
    // Current() is set only while a toggle tells its change.
    EXPECT_EQ(Toggle::Current(), nullptr);

    // This toggle has no group, so a tap may switch it off and leave none on.
    Tap({0, 200});
    EXPECT_THAT(Taken(), ElementsAre("set off"));
}

TEST_F(WidgetTest, AToggleSetBeforeItIsShownKeepsThatValue) {
    Show(
        R"(<Object name="page" active="false"><Toggle name="a" startOn="true"/><Toggle name="b"/></Object>)");
    Get<Toggle>("a").change.Add(Note);
    Get<Toggle>("b").change.Add(Note);
    // Both values are set before the page was ever active. Showing it must not bring startOn back,
    // which would put an "a on" into the journal.
    Get<Toggle>("a").Set(false);
    Get<Toggle>("b").Set(true);
    world.FindObject("page", true)->SetActive(true);
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("b on"));
    EXPECT_FALSE(Get<Toggle>("a").IsOn());
}

TEST_F(WidgetTest, SlidersFollowTheFingerAndDoNotScrollTheirList) {
    Show(
        R"(<ScrollView name="list" width="400" height="400" movement="Free" contentPivot="Center"><Widget width="900" height="900">
                <Widget name="slider" width="200" height="20"><add.Slider steps="5" finished="OnFinished"/></Widget>
            </Widget></ScrollView>)");
    Slider& slider = Get<Slider>("slider");
    std::vector<float> told;
    slider.change.Add([&](float value) { told.push_back(value); });
    // Touches are given in pixels and world positions in units, hence the division.
    const Vec2 middle = Vec2(slider.Owner().WorldPosition()) / Screen::UNITS_PER_PIXEL;
    // Five steps on a width of 200 give the values 0, 0.25, 0.5, 0.75 and 1, which lie 50 pixels
    // apart. The middle is 0.5, and 45 further is 145 / 200 = 0.725, rounded to 0.75. At 55 it is
    // 0.775, the same step, so nothing is told. 500 lies far outside and is held at 1.
    Down(middle);
    Move(middle + Vec2(45, 0));
    Move(middle + Vec2(55, 0));
    Move(middle + Vec2(500, 0));
    Up(middle + Vec2(500, 0));
    EXPECT_THAT(told, ElementsAre(0.5f, 0.75f, 1));
    EXPECT_THAT(Taken(), ElementsAre("slider finished"));
    // The content of 900 could be dragged within the view of 400. An unmoved slider proves that
    // the drag did not reach the list.
    EXPECT_EQ(Vec2(slider.Owner().WorldPosition()) / Screen::UNITS_PER_PIXEL, middle);

    told.clear();
    // 7 is brought down to 1 and told both times, although the second call changes nothing.
    // Not-a-number becomes 0, and the last call is silent because of its false.
    slider.Set(7);
    slider.Set(7);
    slider.Set(std::nanf(""));
    slider.Set(0.3f, false);
    EXPECT_THAT(told, ElementsAre(1, 1, 0)) << "with notification it always tells, and within limits";
}

TEST_F(WidgetTest, ButtonsThatAreSwitchedOffTakeTheTouchWithoutAClick) {
    Show(
        R"(<Widget name="below" click="OnClick"/><Widget name="button" click="OnClick"><add.Button argument="Sell"/></Widget>)");
    // The argument of the button arrives as the text of the event, behind the handler from the
    // layout.
    Get<TouchArea>("button").Listen("click", [](const EventArgs& event) { journal.push_back(event.text); });
    Tap({0, 0});
    EXPECT_THAT(Taken(), ElementsAre("button click", "Sell"));
    Get<Button>("button").SetInteractive(false);
    // Both widgets lie under this point. An empty journal means that the button did not click and
    // that the touch did not fall through to "below" either.
    Tap({0, 0});
    EXPECT_THAT(Taken(), IsEmpty());
    Get<Button>("button").SetInteractive(true);
    Tap({0, 0});
    EXPECT_EQ(Taken().size(), 2u);
}

TEST_F(WidgetTest, InputFieldsKeepTheirLimits) {
    // Each case types its parts one after another and compares what the field has kept. The first
    // shows that maxLength counts characters and not bytes: four syllables stay, which take 12
    // bytes in UTF-8. Characters that are not accepted are dropped one by one, while the rest of
    // the same part is kept. Without limits a line break goes, but a colour tag stays as it was
    // typed.
    struct {
        const char* limits;
        std::vector<std::string> written;
        const char* text;
    } const cases[] = {
        {R"(maxLength="4")", {"소환", "술사입니다"}, "소환술사"},
        {R"(accept="Digits")", {"a1b2 ", "3-"}, "123"},
        {R"(accept="Name")", {"여우 [7]\n!x"}, "여우7x"},
        {"", {"[FF0000]a\nb"}, "[FF0000]ab"},
        {R"(oneLine="false")", {"a\nb"}, "a\nb"},
    };
    for (const auto& [limits, written, text] : cases) {
        Object& screen = Show(std::string("<InputField name=\"field\" width=\"300\" height=\"40\" ") +
                              limits + "><Label width=\"280\"/></InputField>");
        // The field has not been touched yet, so this text must not appear in the result.
        Write("nobody listens yet");
        Tap({0, 0});
        for (const std::string& part : written) Write(part);
        EXPECT_EQ(Get<InputField>("field").Text(), text);
        // The field is destroyed while it is being written in, and the frame completes this before
        // the next case shows a field of the same name. The check behind the loop relies on it: a
        // field that is gone no longer asks for text.
        screen.Destroy();
        Frame();
    }
    EXPECT_FALSE(Input::IsTextWanted());
}

TEST_F(WidgetTest, InputFieldsAreEditedAndSubmitted) {
    Show(R"(<InputField name="field" width="300" height="40" hint="name" password="true" submit="OnText">
                <Label name="label" width="280"/></InputField>)");
    EXPECT_EQ(Get<Label>("label").Text(), "name");
    for (const char* touch : {"first", "second"}) {
        // Clears a change left from before, so that the one taken below comes from this tap. The
        // second tap lands on a field that is already open and must still report one.
        Input::TakeTextChange();
        Tap({0, 0});
        EXPECT_TRUE(Input::TakeTextChange() && Input::IsTextWanted())
            << "the " << touch << " touch: the phone may have put its keyboard away";
    }
    // Left puts the cursor between the second and third syllable, Backspace takes the second, and
    // "b" goes in its place.
    Write("가나다");
    Strike(Key::Left);
    Strike(Key::Backspace);
    Write("b");
    EXPECT_EQ(Get<InputField>("field").Text(), "가b다");
    // The password is hidden in the label only, with one dot for each character and the bar at the
    // cursor, behind the second. Text() still gives the plain text.
    EXPECT_EQ(Get<Label>("label").Text(), "••|•");
    // Enter hands the text to the submit handler and ends the writing.
    Strike(Key::Enter);
    EXPECT_THAT(Taken(), ElementsAre("가b다"));
    EXPECT_FALSE(Input::IsTextWanted());
    Tap({0, 0});
    Tap({0, 300});
    EXPECT_FALSE(Input::IsTextWanted()) << "a touch elsewhere ends the writing";
}

TEST_F(WidgetTest, ASyllableIsKeptWhenItsFieldIsLeft) {
    // Builds a field at the given height. The second one stands at y = 100, where the taps in the
    // table below aim.
    auto field = [](const char* name, const char* y) {
        return std::string("<InputField name=\"") + name + "\" y=\"" + y +
               "\" width=\"300\" height=\"40\"><Label width=\"280\"/></InputField>";
    };
    // Every way leaves the first field in the middle of a syllable and ends with the second one
    // open. That is why the last two need a further tap.
    struct {
        const char* what;
        std::function<void()> leave;
    } const ways[] = {
        {"a touch on the other field", [&] { Tap({0, 100}); }},
        {"Tab", [&] { Strike(Key::Tab); }},
        {"a touch elsewhere", [&] { Tap({0, -300}), Tap({0, 100}); }},
        {"Enter", [&] { Strike(Key::Enter), Tap({0, 100}); }},
    };
    for (const auto& [what, leave] : ways) {
        Object& screen = Show(field("first", "0") + field("second", "100"));
        Tap({0, 0});
        Write("하");
        // "린" is still being composed and has not been written yet. Leaving the field must add it
        // to "하" there, or the syllable would be lost.
        Input::Push({.kind = InputEvent::Kind::Composing, .text = "린"});
        Frame();
        leave();
        EXPECT_EQ(Get<InputField>("first").Text(), "하린") << what;
        Write("린");  // the input method hands it over as well, too late
        // The same syllable is sent twice, and the second field must hold it once. The late copy
        // is swallowed a single time, and what is really typed next gets through.
        Write("린");
        EXPECT_EQ(Get<InputField>("second").Text(), "린") << what;
        screen.Destroy();
        Frame();
    }
}

TEST_F(WidgetTest, TextIsPastedWhereTheFingerPutsTheCursor) {
    Show(R"(<InputField name="field" width="300" height="40" maxLength="12">
                <Label name="label" x="-140" pivot="Left" width="280"/></InputField>)");
    // The blank in front and the line break behind are expected to be gone after pasting.
    Input::clipboard = [] { return std::string(" WILD-2025\n"); };
    Down({0, 0});
    // The finger rests a little longer than the delay, so the press counts as a long one before it
    // is lifted.
    Frame(Touch::LongPressDelay() + 0.1);
    Up({0, 0});
    EXPECT_EQ(Get<InputField>("field").Text(), "WILD-2025") << "a long press on the empty field";
    const float second = Get<Label>("label").Measure("WI").x;
    Tap({-140 + second + 2, 0});
    Input::clipboard = [] { return std::string("가나다라"); };
    // Nine characters are there and twelve are allowed, so three of the four pasted syllables fit.
    // They go in at the cursor, and what stood behind it is kept.
    Strike(Key::Paste);
    EXPECT_EQ(Get<InputField>("field").Text(), "WI가나다LD-2025");
    Tap({140, 0});
    Strike(Key::Backspace);
    EXPECT_EQ(Get<InputField>("field").Text(), "WI가나다LD-202");
    // The blank is the twelfth character. If the tap at the right end placed the cursor in front
    // of it, Backspace would take the 2 instead.
    Write(" ");
    Tap({140, 0});
    Strike(Key::Backspace);
    EXPECT_EQ(Get<InputField>("field").Text(), "WI가나다LD-202") << "the cursor stands behind the blank";
    // The clipboard function is shared by all tests, so it is taken away again.
    Input::clipboard = nullptr;
}

TEST_F(WidgetTest, ALongLineShowsWhereItIsWritten) {
    Show(R"(<InputField name="field" width="100" height="40">
                <Label name="label" width="100" overflow="Clip" maxLines="1"/></InputField>)");
    Tap({0, 0});
    Write("A line that is longer than its field");
    // The line has 36 characters and does not fit into 100 pixels. Its front is left out, so that
    // its end and the cursor stay in view.
    EXPECT_THAT(Get<Label>("label").Text(),
                testing::AllOf(testing::EndsWith("field|"), testing::SizeIs(testing::Lt(20))));
}

TEST_F(WidgetTest, LabelsKnowTheirSizeBeforeTheyAreShown) {
    Show(R"(<Object active="false">
                <Label name="grow"/>
                <Label name="shrink" overflow="Shrink" width="100"/>
                <Label name="wrap" overflow="Wrap" width="100"/>
                <Label name="cut" overflow="Clip" width="100"/>
            </Object>)");
    const std::string text = "A text that is longer than its box";
    // Nothing here is active, so the sizes below must come from setting the text and not from a
    // frame that shows it.
    for (const char* name : {"grow", "shrink", "wrap", "cut"}) Get<Label>(name).SetText(text);
    const Vec2 natural = Get<Label>("grow").Size();
    EXPECT_GT(natural.x, 200);
    EXPECT_LE(Get<Label>("shrink").Width(), 100.01f);
    EXPECT_LT(Get<Label>("shrink").Height(), natural.y);
    // The text is more than 200 wide in one line, so a box of 100 needs at least three lines.
    EXPECT_GE(Get<Label>("wrap").Height(), 3 * natural.y);
    EXPECT_LE(Get<Label>("cut").Width(), 100.01f);
    EXPECT_EQ(Get<Label>("cut").Height(), natural.y);
    // Tags colour the text but take no room.
    Get<Label>("grow").SetText("[FF0000]" + text + "[-]");
    EXPECT_EQ(Get<Label>("grow").Size(), natural);
    Get<Label>("grow").SetText("");
    EXPECT_EQ(Get<Label>("grow").Size(), Vec2(0));
}

// OneSize gives the labels of the table that have a width the smallest size that one of them
// needs. "Regeneration" is a single word wider than 120, so Wrap has no blank to break at and
// makes it smaller, and "Life" follows. "whole" and "alone" stand outside the table to give the
// natural sizes.
TEST_F(WidgetTest, AWordShrinksBeforeItIsCutAndItsColumnWithIt) {
    Show(R"(<Table><add.OneSize/>
                <Label name="wide" overflow="Wrap" width="120" text="Regeneration"/>
                <Label name="short" overflow="Shrink" width="120" text="Life"/>
                <Label name="number" text="12"/></Table>
            <Label name="whole" text="Regeneration"/><Label name="alone" text="Life"/>
            <Label name="typed" overflow="Break" width="120" text="Regeneration"/>)");
    auto height = [&](const char* name) { return Get<Label>(name).Height(); };
    const float natural = height("alone");
    // If the word fitted by itself, nothing would have to shrink and the checks below would mean
    // nothing.
    ASSERT_GT(Get<Label>("whole").Width(), 120);
    EXPECT_LT(height("wide"), natural) << "in one line";
    EXPECT_EQ(height("short"), height("wide"));
    EXPECT_EQ(height("number"), natural) << "it has nothing to fit into";
    // Break may divide a word, so this label keeps its letter size and takes a second line.
    EXPECT_GT(height("typed"), 1.9f * natural);
    Get<Label>("wide").SetText("Mana");
    Frame();
    EXPECT_EQ(height("short"), natural);
    // Makes the column small again, since the destruction below must be what releases it. The
    // ASSERT makes sure that it really was small.
    Get<Label>("wide").SetText("Regeneration");
    Frame();
    ASSERT_LT(height("short"), natural);
    Get<Label>("wide").Owner().Destroy();
    Frame();
    EXPECT_EQ(height("short"), natural) << "nobody needs it small any more";
}

TEST_F(WidgetTest, LabelsAreAsLargeAsTheirTypeSays) {
    Show(R"(<Label name="title" type="title" color="ink/50" text="a"/><Label name="plain" text="a"/>)");
    EXPECT_EQ(Get<Label>("title").FontSize(), 28);
    // The number behind the slash is the opacity in percent: 50 gives 0.5.
    EXPECT_EQ(Get<Label>("title").GetColor(), (Color{0x17 / 255.0f, 0x15 / 255.0f, 0x2E / 255.0f, 0.5f}));
    EXPECT_EQ(Get<Label>("plain").FontSize(), 22);
}

TEST_F(WidgetTest, AnchorsFollowTheEdgesOfTheScreen) {
    Show(R"(<Anchor side="TopRight"><Widget name="corner" x="-40" y="-40"/></Anchor>
            <Widget name="bar" height="60"><add.Stretch extraWidth="-40"/></Widget>
            <Fit><Widget name="edge" x="640"/></Fit>
            <Room><Fit width="1000"><Widget name="feast" x="500"/></Fit></Room>)");
    // The origin is the middle of the screen. At 1600 the right edge is 800, so the corner stands
    // at 800 - 40 = 760 and the bar is 1600 - 40 = 1560 wide. Fit only makes things smaller: at
    // 960 the edge comes to 640 * 960 / 1280 = 480, and the feast, fitted to 1000, to 500 * 0.96 =
    // 480. At 1600 both stay as they are.
    struct {
        int width;
        Vec2 corner;
        float bar, edge, feast;
    } const shapes[] = {{1280, {600, 320}, 1240, 640, 500},
                        {1600, {760, 320}, 1560, 640, 500},
                        {960, {440, 320}, 920, 480, 480}};
    for (const auto& shape : shapes) {
        Screen::SetSize(shape.width, 720);
        Frame();
        auto x = [&](const char* name) {
            return world.FindObject(name)->WorldPosition().x / Screen::UNITS_PER_PIXEL;
        };
        EXPECT_NEAR(x("corner"), shape.corner.x, 0.01f);
        EXPECT_NEAR(x("edge"), shape.edge, 0.01f);
        EXPECT_NEAR(x("feast"), shape.feast, 0.01f);
        EXPECT_NEAR(Get<Widget>("bar").Width(), shape.bar, 0.01f);
    }
}

TEST_F(WidgetTest, NobodyReadsLessThan18OnANarrowScreen) {
    Show(R"(<Room><Label name="note" type="note" text="a"/><Label name="title" type="title" text="a"/></Room>
            <Fit><Label name="fitted" type="small" text="a"/></Fit>)");
    // On 960 the scale is 960 / 1280 = 0.75, where a size of 24 is read as 18. Both small labels
    // are raised to that. The title is read as 28 * 0.75 = 21 and needs no help. The narrow shape
    // comes first, so the others show that the raise is taken back.
    struct {
        int width;
        float note, title, fitted;
    } const shapes[] = {{960, 24, 28, 24}, {1600, 20, 28, 18}, {1280, 20, 28, 18}};
    for (const auto& shape : shapes) {
        Screen::SetSize(shape.width, 720);
        Frame();
        EXPECT_EQ(Get<Label>("note").FontSize(), shape.note);
        EXPECT_EQ(Get<Label>("title").FontSize(), shape.title);
        EXPECT_EQ(Get<Label>("fitted").FontSize(), shape.fitted);
    }
}

TEST_F(WidgetTest, ATextThatComesLaterStandsWhereItWouldHaveStood) {
    Show(R"(<Widget width="200" height="100">
                <Label name="first" text="12"><add.Edges left="0" top="10"/></Label>
                <Label name="later" overflow="Shrink" width="80"><add.Edges left="0" top="10"/></Label>
            </Widget>)");
    // An empty label has no size of its own, yet it is placed as if its line were there already.
    // Otherwise it would jump when the text arrives.
    EXPECT_EQ(Get<Label>("later").Owner().Position().y, Get<Label>("first").Owner().Position().y);
    Get<Label>("later").SetText("12");
    EXPECT_EQ(Get<Label>("later").Size(), Get<Label>("first").Size());
}

namespace {

// Writes down who is told of a new size, and in which order.
class Measurer : public Component {
public:
    void Resized() override {
        ScreenTest::journal.push_back(Owner().Name());
        // This one changes its own width whenever it hears of a size, so each answer calls for
        // another one.
        if (auto* restless = Owner().Name() == "restless" ? Owner().Get<Widget>() : nullptr)
            restless->SetWidth(restless->Width() + 1);
    }
    FIELDS(Measurer)
};
// Makes the component known by name, so that layouts can write add.Measurer.
COMPONENT(Measurer)

}  // namespace

TEST_F(WidgetTest, WhoeverMeasuresASizeHearsOfItInTheSameFrame) {
    Show(R"(<Widget name="room" width="200" height="100"><add.Measurer/>
                <Object name="in it"><add.Measurer/>
                    <Widget name="line" height="10"><add.Edges left="10" right="10"/><add.Measurer/>
                        <Object name="in the line"><add.Measurer/></Object>
                    </Widget>
                </Object>
                <Object name="later" active="false"><Widget name="last"><add.Edges left="0" right="0"/></Widget></Object>
            </Widget>
            <Label name="text"/> <Object name="asks"><add.Measurer/></Object>
            <Widget name="restless"><add.Measurer/></Widget>)");
    // The label does not contain "asks", so it has to be told whom to inform.
    Get<Label>("text").TellSizeTo(Get<Measurer>("asks"));
    // Drops what was told while the layout was being built.
    Taken();
    // Two changes before one frame reach "room" as a single message. "line" hears twice, of the
    // room around it and of its own new width, 400 - 10 - 10 = 380. What stands inside it hears
    // once.
    Get<Widget>("room").SetWidth(300);
    Get<Widget>("room").SetWidth(400);
    Frame();
    EXPECT_EQ(Get<Widget>("line").Width(), 380);
    EXPECT_THAT(Taken(), ElementsAre("room", "in it", "line", "line", "in the line"));
    world.FindObject("later", true)->SetActive(true);
    // The width is right as soon as the object is active, before a frame has run. No Measurer
    // hears of this, since none of their sizes has changed.
    EXPECT_EQ(Get<Widget>("last").Width(), 400);
    Frame();
    EXPECT_THAT(Taken(), IsEmpty());
    // The change is made and its bearers are hidden before the frame that would tell them. The
    // message is kept until they are shown again.
    Get<Widget>("room").SetWidth(300);
    world.FindObject("room")->SetActive(false);
    Frame();
    EXPECT_THAT(Taken(), IsEmpty());
    world.FindObject("room", true)->SetActive(true);
    Frame();
    EXPECT_EQ(Taken().front(), "room") << "those who could not hear of it then do now";
    Get<Label>("text").SetText("12");
    Frame();
    EXPECT_THAT(Taken(), ElementsAre("asks"));
    Get<Widget>("restless").SetWidth(5);
    Frame();  // ends, though somebody is never content
    // The number of rounds in a frame is limited. Without that, "restless" would keep this frame
    // from ending.
    EXPECT_LT(Taken().size(), 100);
}

TEST_F(WidgetTest, FollowersHideWhereTheirTargetIsNotSeen) {
    Object& head = Object::Make("head");
    Show(R"(<Widget name="gauge"><add.Follow offset="0,20"/></Widget>)");
    Follow& follow = Get<Follow>("gauge");
    follow.SetTarget(&head);
    // The projection is shared, so it is kept here and put back at the end.
    Follow::Projection before = Follow::GetProjection();
    // Stands in for a camera: x and z become the place on the screen, and a point with y below 0
    // counts as not seen.
    Follow::SetProjection([](const Vec3& point, int, Vec2& place) {
        place = {point.x, point.z};
        return point.y >= 0;
    });
    head.SetPosition({0.5f, 0, 0.25f});
    Frame();
    EXPECT_TRUE(follow.IsVisible());
    EXPECT_NEAR(follow.Owner().WorldPosition().x, 0.5f, 1e-5f);
    // The offset is given in pixels and the place in world units, so the 20 are converted.
    EXPECT_NEAR(follow.Owner().WorldPosition().y, 0.25f + 20 * Screen::UNITS_PER_PIXEL, 1e-5f);
    // The first point is refused by the projection. The second is accepted, but its place at x = 5
    // lies outside the screen.
    for (const Vec3& unseen : {Vec3(0, -1, 0), Vec3(5, 0, 0)}) {
        head.SetPosition(unseen);
        Frame();
        EXPECT_FALSE(follow.IsVisible());
        EXPECT_EQ(Get<Widget>("gauge").Alpha(), 0);
    }
    head.SetPosition({0, 0, 0});
    Frame();
    EXPECT_EQ(Get<Widget>("gauge").Alpha(), 1);
    Follow::SetProjection(before);
}
