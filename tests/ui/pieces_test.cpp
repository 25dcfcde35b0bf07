#include "engine/draw/gpu/renderer.h"
#include "engine/palette.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/tables/documents.h"
#include "tests/ui/ui_screen.h"
#include "ui/notices/unasked.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/color_set.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/values/gauge_bar.h"

namespace {

class PiecesTest : public UiTest {
protected:
    PiecesTest() {
        LoadTables({{"c_ZStringTable", R"({"TransStr1": {
            "확인": {"strDescKr": "확인", "strDescEng": "Understood"}}})"}},
                   "EN");
    }
    ~PiecesTest() override { DataManager::Delete(); }
};

}  // namespace

TEST_F(PiecesTest, LabelsShowTheTranslationOfWhatIsWrittenIntoThem) {
    Object& screen = Show(R"(
        <UILabelLocalize name="laid out" text="확인"><Label name="shadow"/></UILabelLocalize>
        <UILabelLocalize name="name" _IsLocalize="false" text="확인"/>
        <Object name="Closed" active="false"><UILabelLocalize name="never shown"/></Object>)");
    auto shown = [&](const char* name) { return Get<Label>(name).Text(); };
    EXPECT_EQ(shown("laid out"), "Understood");
    EXPECT_EQ(shown("shadow"), "Understood");
    EXPECT_EQ(shown("name"), "확인") << "players' words are not translated";

    auto& label = Get<UILabelLocalize>("never shown");
    label.SetText("확인");
    EXPECT_EQ(shown("never shown"), "Understood");
    EXPECT_GT(label.Width(), 0) << "its size is known at once";
    screen.Find("Closed")->SetActive(true);
    Frame();
    EXPECT_EQ(shown("never shown"), "Understood");
    EXPECT_EQ(label.Text(), "확인") << "it answers what was written";
    for (const char* text : {"1,500", "{0} [FF", ""}) {
        label.SetText(text);
        EXPECT_EQ(shown("never shown"), text);
    }
}

TEST_F(PiecesTest, AGaugeShowsOnlyWhatTheSameThingHasLost) {
    GaugeBar& gauge = Make<GaugeBar>("Gauge");
    const Sprite& trail = *gauge.Owner().Find("Trail")->Get<Sprite>();
    auto lost = [&] {
        Frame();
        return trail.Size().x / 300 - gauge.Value() > 0.1f;
    };
    gauge.Show(9, 10);
    gauge.Follow(5, 10);
    EXPECT_TRUE(lost());
    gauge.Show(2, 10);
    EXPECT_FALSE(lost()) << "another thing";
    gauge.Show(9, 10);
    gauge.Owner().SetActive(false);
    gauge.Owner().SetActive(true);
    gauge.Follow(2, 10);
    EXPECT_FALSE(lost()) << "nobody saw it fall";
}

TEST_F(PiecesTest, ColoursAreOpaqueWithAndWithoutTheirLayout) {
    EXPECT_EQ(ColorSet::Instance()->CRITICAL.a, 1);
    ColorSet::Dispose();
    Frame();
    Make<ColorSet>("ColorSet");
    Frame();
    const ColorSet& colors = *ColorSet::Instance();
    EXPECT_EQ(colors.CRITICAL.a, 1);
    EXPECT_FALSE(colors.CRITICAL == colors.DAMAGE);
    EXPECT_GE(colors.hairColor.size(), 1u);
    ColorSet::Dispose();
}

TEST_F(PiecesTest, WhatComesUnaskedCanBeTouchedOnceItHasBeenSeen) {
    Show(R"(
        <Panel name="before" depth="1"><add.Unasked/></Panel>
        <Panel name="while" depth="1" active="false"><add.Unasked/></Panel>
        <Panel name="popup" depth="5" active="false"><Widget width="10" height="10"><add.Cover/></Widget></Panel>)");
    EXPECT_FALSE(Get<Unasked>("before").TakesTouches()) << "a finger may be on its way";
    Settle();
    Object& popup = *world.FindObject("popup", true);
    popup.SetActive(true);
    Frame();
    world.FindObject("while", true)->SetActive(true);
    Settle();
    popup.SetActive(false);
    Frame();
    EXPECT_TRUE(Get<Unasked>("before").TakesTouches()) << "it was there all the time";
    EXPECT_FALSE(Get<Unasked>("while").TakesTouches()) << "nobody has seen it yet";
}

TEST_F(PiecesTest, APieceMadeForLeatherIsReadOnPaper) {
    Show(R"(
        <Object><add.PaperLook/>
            <Sprite name="sunk" atlas="Interface" sprite="row"><add.Button/><Label name="on a sunk area" color="white"/></Sprite>
            <Sprite name="button" atlas="Interface" sprite="button_blue"><add.Button/><Label name="on a button" color="white"/></Sprite>
            <Use layout="ThingCell"><Label name="on a cell" color="white"/></Use>
            <Object name="Closed" active="false"><Label name="never shown" color="soft"/></Object>
        </Object>)");
    EXPECT_EQ(Get<Sprite>("sunk").SpriteName(), "paper_well");
    const std::pair<const char*, const char*> cases[] = {{"on a sunk area", "brown"},
                                                         {"on a button", "white"},
                                                         {"on a cell", "white"},
                                                         {"never shown", "brown2"}};
    for (const auto& [name, colour] : cases)
        EXPECT_TRUE(Get<Label>(name).GetColor() == NamedColor(colour)) << name;
}

// A row is filled before it is shown for the first time.
TEST_F(PiecesTest, AButtonThatIsOffIsReadWhateverColourItsTextHasLater) {
    Object& screen = Show(R"(<Use layout="GoldButton" name="Enter" text="확인" active="false"/>)");
    auto& face = *screen.Find("Enter")->Get<ButtonFace>();
    const Label& text = *face.Owner().GetBelow<Label>(true);
    face.SetOff(true);
    const Color locked = text.GetColor();
    face.SetTextColor(NamedColor("brown"));
    EXPECT_EQ(text.GetColor(), locked);
    face.SetOff(false);
    EXPECT_EQ(text.GetColor(), NamedColor("brown"));
}

TEST_F(PiecesTest, ABarWithoutItsListStaysHidden) {
    const auto isSeen = [&](const std::string& layout) {
        const Object& screen = Show(layout);
        Frame();
        return screen.Find("Bar")->GetBelow<Sprite>() != nullptr;
    };
    for (const std::string piece : {"ScrollBar", "MoreAside"}) {
        const std::string bar = "<Use layout='" + piece + "' name='Bar'/>";
        EXPECT_FALSE(isSeen(bar)) << piece;
        EXPECT_FALSE(isSeen("<Label/>" + bar)) << piece;
        EXPECT_TRUE(
            isSeen("<ScrollView movement='Free' width='90' height='90'>"
                   "<Widget width='900' height='900'/></ScrollView>" +
                   bar))
            << piece;
    }
}

TEST_F(PiecesTest, AnArrowBesideAListBringsWhatFollowsThere) {
    Show(
        "<ScrollView name='List' movement='Horizontal' contentPivot='Left' width='400' height='90'>"
        "<Widget width='900' height='90'/></ScrollView><Use layout='MoreAside'/>");
    const auto& list = Get<ScrollView>("List");
    const auto touch = [&](float side) {
        for (int i = 0; i < 100; ++i) Frame();
        Tap({side * 607, 44});
        for (int i = 0; i < 100; ++i) Frame();
        return std::lround(list.Beyond().z);
    };
    EXPECT_EQ(touch(1), 180) << "not all, so that nothing is missed";
    EXPECT_EQ(touch(1), 0);
    EXPECT_EQ(touch(-1), 320);
}

TEST_F(PiecesTest, ACalmFigureIsDrawnAgainOnlyWhenItIsTouched) {
    Renderer renderer(Gpu::MakeBlind());
    const auto isDrawnAgain = [&] {
        Frame();
        renderer.Draw();
        Frame();
        return renderer.Draw();
    };
    for (const std::string calm : {"false", "true"}) {
        Object& screen = Show("<Use layout='ModelStage' name='Stage' model='100122' calm='" + calm + "'/>");
        Settle(1);
        isDrawnAgain();  // what came to rest lies on whole pixels now
        EXPECT_EQ(isDrawnAgain(), calm == "false");
        screen.Find("Stage")->Get<ModelStage>()->Answer();
        EXPECT_TRUE(isDrawnAgain());
        screen.Destroy();
    }
}
