// What panels draw, seen from the graphics driver: a letter is two triangles.
#include "engine/toolkit/widget/panel.h"

#include "engine/draw/gpu/renderer.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "screen.h"
#include "tests/support/allocations.h"

// Judges what panels show by counting the letters that a renderer with a blind driver is told to
// draw. A test builds a screen from a layout, changes objects or widgets in it and asks Letters(),
// which runs a frame, clears the driver's counts and draws one picture. Sent() reads those same
// counts, so it speaks of the picture drawn by the latest Letters() call. The two tests about
// order tap instead of counting, and the journal tells which widget lay on top.
class PanelTest : public ScreenTest {
protected:
    // Letters in the picture that follows the next frame.
    int Letters() {
        Frame();
        // Cleared after the frame and right before drawing, so that triangles and sent meshes
        // belong to one picture and do not add up over calls.
        renderer.Driver().counts = {};
        renderer.DrawNext();
        renderer.Draw();
        return renderer.Driver().counts.triangles / 2;
    }
    int Sent() { return renderer.Driver().counts.meshesSent; }
    // Objects that are switched off must be found too, since some start inactive.
    void SetShown(const char* name, bool shown) { world.FindObject(name, true)->SetActive(shown); }

    Renderer renderer{Gpu::MakeBlind()};
};

TEST_F(PanelTest, ShowWhatIsBelowThem) {
    Show(R"(<Label name="a" text="a"/>
            <Panel name="panel" depth="1">
                <Widget name="group"><Label name="bc" text="bc"/><Object name="far"/></Widget>
                <Panel name="inner"><Label name="d" text="d"/></Panel>
            </Panel>)");
    // One letter in a, two in bc and one in d.
    EXPECT_EQ(Letters(), 4);
    SetShown("a", false);
    EXPECT_EQ(Letters(), 3);
    Get<Widget>("group").SetAlpha(0);
    EXPECT_EQ(Letters(), 1);
    world.FindObject("d")->SetParent(world.FindObject("far"));
    EXPECT_EQ(Letters(), 0) << "it stands in the faded group now";
    // At half alpha the letters take as many triangles as ever: two for bc and one for d.
    Get<Widget>("group").SetAlpha(0.5f);
    EXPECT_EQ(Letters(), 3);
    Get<Panel>("panel").SetAlpha(0);
    EXPECT_EQ(Letters(), 0);
    Get<Panel>("panel").SetAlpha(1);
    // far is a sibling of bc and not its child, so d below it stays.
    world.FindObject("bc")->Destroy();
    EXPECT_EQ(Letters(), 1);
    Get<Label>("d").SetText("four");
    EXPECT_EQ(Letters(), 4);
    SetShown("panel", false);
    EXPECT_EQ(Letters(), 0);
}

TEST_F(PanelTest, WhatIsInsideAnotherLiesAboveItWhateverItsDepth) {
    Show(R"(<Panel name="popup" depth="500">
                <Widget name="window" width="400" height="400" click="OnClick"/>
                <Panel name="list"><Widget name="cell" width="200" height="100" click="OnClick"/></Panel>
            </Panel>
            <Panel name="later" depth="500"><Widget name="front" x="100" width="100" height="100" click="OnClick"/></Panel>)");
    auto touched = [&](float x, float y) {
        Tap({x, y});
        return Taken();
    };
    EXPECT_THAT(touched(0, 0), testing::ElementsAre("cell click"));
    EXPECT_THAT(touched(0, 150), testing::ElementsAre("window click"));
    // Place 90 lies in all three: the cell reaches to 100 and front spans 50 to 150. Both outer
    // panels have depth 500, so the later one wins.
    EXPECT_THAT(touched(90, 0), testing::ElementsAre("front click"));
    Get<Panel>("popup").SetDepth(501);
    EXPECT_THAT(touched(90, 0), testing::ElementsAre("cell click")) << "the list goes with its popup";
    Get<Panel>("later").SetDepth(502);
    EXPECT_THAT(touched(90, 0), testing::ElementsAre("front click"));
}

TEST_F(PanelTest, EqualOnesLieInTheOrderInWhichTheyWereMade) {
    Show(R"(<Object name="feast" active="false">
                <Panel name="rays"><Widget name="light" width="400" height="400" click="OnClick"/></Panel>
                <Panel name="letter"><Grid name="gifts" pivot="Center">
                    <Widget name="gift" width="100" height="100" click="OnClick"/></Grid></Panel>
            </Object>)");
    // The letter's grid is worked on while the rays are still untouched, yet the rays must stay
    // below.
    Get<Grid>("gifts").Settle();  // as who fills a letter does before it opens
    SetShown("feast", true);
    Frame();
    Tap({0, 0});
    EXPECT_THAT(Taken(), testing::ElementsAre("gift click"));
}

TEST_F(PanelTest, AnUnchangedScreenCostsNothing) {
    std::string labels;
    for (int i = 0; i < 50; ++i)
        labels += R"(<Object name="o"><Label text="hello" effect="Outline"/></Object>)";
    Show("<Panel name=\"panel\">" + labels + R"(</Panel><ScrollView><Grid>)" + labels +
         "</Grid></ScrollView>");
    // Bare letters would give 500 at most, so more than that means the outlines are drawn as well.
    EXPECT_GT(Letters(), 2 * 50 * 5);
    // One more picture before the allocations are read, so that what is set up on the way to a
    // steady state is not measured.
    Letters();
    const size_t before = allocations;
    EXPECT_GT(Letters(), 0);
    EXPECT_EQ(allocations, before);
    EXPECT_EQ(Sent(), 0);

    // The whole panel moves or fades: what it shows stays as it is.
    Get<Panel>("panel").Owner().SetPosition({30, 0, 0});
    Get<Panel>("panel").SetAlpha(0.5f);
    Letters();
    EXPECT_EQ(Sent(), 0);
    world.FindObject("o")->SetPosition({30, 0, 0});
    Letters();
    EXPECT_EQ(Sent(), 1);
}

TEST_F(PanelTest, LongListsShowOnlyTheCellsInSight) {
    std::string cells;
    for (int i = 0; i < 1000; ++i) {
        const std::string name = std::to_string(i);
        cells += "<Object name=\"" + name + "\"><Label text=\"a\"/><Label name=\"mark" + name +
                 "\" active=\"false\" text=\"new\"/></Object>";
    }
    Show(
        R"(<ScrollView name="list" width="100" height="300"><Grid cellWidth="100" cellHeight="100" perLine="1" pivot="Top">)" +
        cells + "</Grid></ScrollView>");
    // Three cells of 100 fill the height of 300, with one letter each while the marks are off. Up
    // to four more may be drawn beyond the edges.
    const int inSight = Letters();
    EXPECT_GE(inSight, 3);
    EXPECT_LE(inSight, 7);
    SetShown("mark1", true);
    SetShown("mark900", true);
    // Only mark1 stands near the top and adds its three letters; mark900 is far below.
    EXPECT_EQ(Letters(), inSight + 3);

    ScrollView& list = Get<ScrollView>("list");
    const Vec3 start = list.ScrollPosition();
    for (int line : {3, 899, 996}) {
        list.SetScrollPosition(start + Vec3(0, line * 100, 0));
        const int letters = Letters();
        EXPECT_GE(letters, line == 899 ? 6 : 3);
        EXPECT_LE(letters, 7 + 3);
    }
    world.FindObject("997")->Destroy();
    world.FindObject("998")->SetActive(false);
    const int left = Letters();
    SetShown("998", true);
    EXPECT_EQ(Letters(), left + 1);
    for (int i = 0; i < 995; ++i) world.FindObject(std::to_string(i))->Destroy();
    // 995, 996, 998 and 999 remain, and the marks went with their cells.
    EXPECT_EQ(Letters(), 4) << "what is left is no long list any more";
}
