// Grids, tables and scrolling lists.
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/list/text_list.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/label.h"
#include "screen.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The cells are named by their number, which the tests use to find them and to recognise clicks.
// Whatever is in more goes into every cell as further attributes.
std::string Cells(int count, const std::string& more = "") {
    std::string cells;
    for (int i = 0; i < count; ++i)
        cells += "<Widget name=\"" + std::to_string(i) + "\" width=\"90\" height=\"90\" " + more + "/>";
    return cells;
}

// Positions relative to the parent, in the order of the children and not in the order of the
// layout.
std::vector<Vec2> Places(const Object& parent) {
    std::vector<Vec2> places;
    for (const Object* child : parent.Children()) places.emplace_back(child->Position());
    return places;
}

// Ten lines of cells in a window that shows three of them.
const std::string LIST =
    R"(<ScrollView name="list" width="300" height="300">
           <Grid name="grid" cellWidth="100" cellHeight="100" perLine="3" pivot="Top">)" +
    Cells(30, "click=\"OnClick\"") + "</Grid></ScrollView>";

}  // namespace

class ListTest : public ScreenTest {
protected:
    // Frames until whatever moves has come to rest.
    void Rest() {
        // A little over three seconds of play at 60 frames a second.
        for (int i = 0; i < 200; ++i) Frame(1 / 60.0);
    }
    // How far the top of the content stands above the middle of the window. In LIST the window
    // reaches 150 up and down and the ten lines are 1000 high, so 150 shows the first line and
    // 1000 - 150 = 850 the last. Larger values show later lines.
    float Offset() { return Get<ScrollView>("list").ScrollPosition().y; }
};

TEST_F(ListTest, GridsPlaceWhatIsShownInTheOrderAskedFor) {
    Show(R"(<Grid name="grid" cellWidth="100" cellHeight="50" perLine="2">)" + Cells(4) + "</Grid>");
    Grid& grid = Get<Grid>("grid");
    Object& parent = grid.Owner();
    // Positions are those of the cells' centres: the first lies half a cell from the corner, at
    // 100 / 2 and -50 / 2.
    EXPECT_THAT(Places(parent), ElementsAre(Vec2(50, -25), Vec2(150, -25), Vec2(50, -75), Vec2(150, -75)));

    // Neither a hidden nor a destroyed child may keep a cell. That leaves 1 and 3, which the order
    // below turns round.
    parent.Find("0")->SetActive(false);
    parent.Find("2")->Destroy();
    grid.SetOrder([](std::vector<Object*>& children) { std::ranges::reverse(children); });
    grid.Reposition();
    EXPECT_EQ(Vec2(parent.Find("3")->Position()), Vec2(150, -75)) << "laid out before anybody looks";
    // Reposition merely asks for a layout. Bounds depends on it and so carries it out at once,
    // without a frame in between; two cells side by side measure 200 by 50.
    EXPECT_EQ(grid.Bounds().Size(), Vec2(200, 50));
    EXPECT_EQ(Vec2(parent.Find("3")->Position()), Vec2(50, -25));
    EXPECT_EQ(Vec2(parent.Find("1")->Position()), Vec2(150, -25));
}

TEST_F(ListTest, GridsAreLaidOutOnceAndBearAnyOrder) {
    Show(R"(<Grid name="grid" cellWidth="10" cellHeight="10">)" + Cells(50) + "</Grid>");
    Grid& grid = Get<Grid>("grid");
    int calls = 0;
    grid.SetOrder([&](std::vector<Object*>&) {
        ++calls;
        // An order that throws must not take the frame down with it.
        throw std::runtime_error("no idea");
    });
    for (int i = 0; i < 100; ++i) grid.Reposition();
    Frame();
    // The hundred requests are gathered into a single layout.
    EXPECT_EQ(calls, 1);
    // Without perLine all cells share one line, so the last is centred at 49 * 10 + 5.
    EXPECT_EQ(Vec2(grid.Owner().Find("49")->Position()), Vec2(495, -5)) << "the children's own order";
}

TEST_F(ListTest, TablesGiveEachRowTheRoomThatItNeeds) {
    Show(R"(<Table name="table" gapY="10">
                <Widget name="a" width="100" height="20" pivot="TopLeft"/>
                <Object name="b"><Widget y="5" width="50" height="60"/></Object>
                <Widget name="c" width="80" height="30"/>
            </Table>)");
    // Rows are placed by what their content covers, not by their origin. The first ends at -20 and
    // the gap at -30. The widget in b reaches 35 above its object, since 5 + 60 / 2 = 35, which
    // puts b at -65. It ends at -90, the gap at -100, and c is centred 15 below that.
    EXPECT_THAT(Places(Get<Table>("table").Owner()), ElementsAre(Vec2(0, 0), Vec2(25, -65), Vec2(40, -115)));
    EXPECT_EQ(Get<Table>("table").Bounds().Size(), Vec2(100, 130));
}

TEST_F(ListTest, TextsInALineMakeRoomForEachOther) {
    Show(R"(<Table name="line" columns="0" gapX="8" pivot="Left">
                <Label name="what" pivot="Left" text="Pets"/><Label name="count" pivot="Left"/>
            </Table>)");
    // Nobody calls Reposition here; the table must notice by itself that a label in it has grown.
    Get<Label>("what").SetText("Creatures");
    Frame();
    EXPECT_FLOAT_EQ(Get<Label>("count").Owner().Position().x, Get<Label>("what").Size().x + 8);
}

TEST_F(ListTest, AListThatIsFilledOutOfSightStandsInItsPlace) {
    Show(R"(<Widget name="page" active="false">)" + LIST + "</Widget>");
    Object& page = *world.FindObject("page", true);
    // Asked for while the page is hidden, where nothing is laid out yet. The wish has to last
    // until the page is shown.
    page.GetBelow<ScrollView>(true)->ResetPosition();
    page.SetActive(true);
    Frame();
    EXPECT_EQ(Offset(), 150);
    Get<ScrollView>("list").ResetPosition();
    EXPECT_EQ(Offset(), 150);
}

TEST_F(ListTest, AListKeepsItsPlaceOnAScreenOfAnotherShape) {
    Show(R"(<Room name="page" active="false">
                <ScrollView name="list" contentPivot="Top"><add.Edges left="0" right="0" top="120" bottom="0"/>
                    <Grid name="grid" cellWidth="100" cellHeight="100" perLine="3" pivot="Top">)" +
         Cells(30) + "</Grid></ScrollView></Room>");
    Object& page = *world.FindObject("page", true);
    auto& list = *page.GetBelow<ScrollView>(true);
    // Offset would not do here, because it is measured from the middle of a window whose height
    // changes in this test.
    auto hidden = [&] {  // above the first line
        return list.ContentBounds().max.y - list.View().max.y;
    };
    list.ResetPosition();
    page.SetActive(true);
    Frame();
    // The room is 720 high and the upper edge takes 120 of it.
    EXPECT_EQ(list.ViewSize().y, 600);
    EXPECT_EQ(hidden(), 0) << "filled before it was first shown";

    list.SetScrollPosition(list.ScrollPosition() + Vec3(0, 150, 0));
    page.SetActive(false);
    Screen::SetSize(960, 720);
    Frame();
    page.SetActive(true);
    Frame();
    // A screen of 960 by 720 makes the room 960 high, less the 120 at the top.
    EXPECT_EQ(list.ViewSize().y, 840);
    EXPECT_EQ(hidden(), 150);
    list.SetScrollPosition(list.ScrollPosition() + Vec3(0, 10, 0));  // the last line is at the lower edge
    Screen::SetSize(1280, 720);
    Frame();
    EXPECT_EQ(hidden(), 160);
    // Now 160 + 240 = 400 are hidden, and with the window of 600 that is again the end of the
    // 1000. In a window of 840 the same place would leave 240 empty, so the list has to move back
    // to 160.
    list.SetScrollPosition(list.ScrollPosition() + Vec3(0, 240, 0));
    Screen::SetSize(960, 720);
    Frame();
    EXPECT_EQ(hidden(), 160) << "a larger window shows no gap below";
}

TEST_F(ListTest, DraggedCellsScrollTheListAndAreNotClicked) {
    Show(LIST);
    EXPECT_EQ(Offset(), 150) << "starts with its first line at the top of the window";
    // The middle of the first cell: one column to the left, and 50 below the window's upper edge
    // at 150.
    Tap({-100, 100});
    EXPECT_THAT(Taken(), ElementsAre("0 click"));

    Down({0, 0});
    Move({0, 50});
    Move({0, 100});
    Frame(1);  // holds still, so that the list is not thrown
    Frame(1);
    Up({0, 100});
    Rest();
    EXPECT_NEAR(Offset(), 250, 1);
    // The drag began and ended on cells, but a finger that scrolls must not click them.
    EXPECT_THAT(Taken(), IsEmpty());
    // The list moved by one line, so the same spot now holds the first cell of the second line.
    Tap({-100, 100});
    EXPECT_THAT(Taken(), ElementsAre("3 click"));
    // Cell 0 is centred here after the drag, but the window ends at 150 and what it cuts off takes
    // no taps.
    Tap({-100, 200});
    EXPECT_THAT(Taken(), IsEmpty()) << "outside the window";

    Get<ScrollView>("list").SetCanDrag(false);
    Down({0, 0});
    Move({0, 90});
    Up({0, 90});
    Rest();
    EXPECT_NEAR(Offset(), 250, 1);
}

TEST_F(ListTest, AListSwitchedOffUnderTheFingerSpringsBack) {
    Show(LIST);
    Down({0, 100});
    Move({0, -100});
    EXPECT_LT(Offset(), 140) << "pulled past its start";
    // The finger is still down; it is lifted only after the list has come to rest, so the spring
    // must not wait for that.
    Get<ScrollView>("list").SetCanDrag(false);
    Rest();
    EXPECT_NEAR(Offset(), 150, 1);
    Up({0, -100});
}

TEST_F(ListTest, AThrownListRunsOnAndComesBackFromItsEnd) {
    Show(LIST);
    int rests = 0;
    Get<ScrollView>("list").stopped.Add([&] { ++rests; });
    Down({0, -100});
    // The finger is still moving when it is lifted, which is what throws the list.
    for (float y = -80; y <= 100; y += 20) Move({0, y});
    Up({0, 100});
    const float released = Offset();
    Rest();
    EXPECT_GT(Offset(), released + 50);
    // Running on after the release counts as one movement, with one report at its very end.
    EXPECT_EQ(rests, 1);

    Down({0, 100});
    // Pulls the list far past its first line, so that it has to swing back to 150.
    for (float y = 80; y >= -300; y -= 40) Move({0, y});
    Up({0, -300});
    Rest();
    EXPECT_NEAR(Offset(), 150, 1);
}

TEST_F(ListTest, FadesOutOnlyWhereMoreFollows) {
    Show(LIST);
    auto& list = Get<ScrollView>("list");
    // The frame lets the fade follow the new position. The width is kept in world units and is
    // turned into those of the layout. Its y is the lower edge and its w the upper one.
    const auto fade = [&] {
        Frame();
        return list.Content().Fade().width / Screen::UNITS_PER_PIXEL;
    };
    const Vec4 first = fade();
    EXPECT_GT(first.y, 20);
    EXPECT_EQ(first, Vec4(0, first.y, 0, 0));
    list.SetScrollPosition(list.ScrollPosition() + Vec3(0, 700, 0));
    EXPECT_EQ(fade(), Vec4(0, 0, 0, first.y)) << "at its end";
    list.SetScrollPosition(list.ScrollPosition() - Vec3(0, 300, 0));
    EXPECT_EQ(fade(), Vec4(0, first.y, 0, first.y));
    // Cells 0 to 8 remain: three lines of 100, which just fill the window of 300.
    for (Object* cell : Get<Grid>("grid").Owner().Children())
        if (std::stoi(cell->Name()) > 8) cell->SetActive(false);
    list.ResetPosition();
    Rest();
    EXPECT_EQ(fade(), Vec4(0)) << "all is to be seen";
}

TEST_F(ListTest, KeepsContentWithinItsBounds) {
    Show(LIST);
    ScrollView& list = Get<ScrollView>("list");
    list.SpringTo({0, 600, 0});
    Rest();
    EXPECT_EQ(Offset(), 600);
    const Vec3 kept = list.ScrollPosition();

    // The list became shorter: what was asked of the grid a moment ago counts.
    Grid& grid = Get<Grid>("grid");
    for (Object* cell : grid.Owner().Children()) cell->SetActive(std::stoi(cell->Name()) < 15);
    grid.Reposition();
    // No frame has passed since Reposition, so this must carry out the waiting layout first. With
    // the old height of 1000 the offset of 600 would be allowed.
    list.RestrictWithinBounds();
    // Fifteen cells make five lines, 500 high.
    EXPECT_EQ(Offset(), 500 - 150);

    list.SetScrollPosition(kept);
    // Setting a position does not check the bounds; that takes a call of its own.
    EXPECT_EQ(Offset(), 600);
    // With false the list does not jump but springs back over the next frames, hence the unchanged
    // offset right after it.
    list.RestrictWithinBounds(false);
    EXPECT_EQ(Offset(), 600);
    Rest();
    EXPECT_EQ(Offset(), 350);
    list.ResetPosition();
    EXPECT_EQ(Offset(), 150);

    // Turned into one line that moves sideways, as a folded list does.
    list.SetMovement(ScrollView::Movement::Horizontal);
    grid.SetPerLine(0);
    list.SetContentPivot(Pivot::Right);
    list.ResetPosition();
    EXPECT_EQ(list.ScrollPosition(), Vec3(150 - 750, 0, 0));
}

TEST_F(ListTest, AListFilledLaterStartsAtItsTop) {
    Show(
        R"(<ScrollView name="list" width="300" height="300"><Grid name="grid" perLine="1" pivot="Top"/></ScrollView>)");
    Grid& grid = Get<Grid>("grid");
    for (int i = 0; i < 9; ++i) {
        Object::Make(std::to_string(i), &grid.Owner()).Add<Widget>();
        // Lays out again with every new cell, and nobody resets the list, which must keep its top
        // in place as it grows.
        grid.Reposition();
    }
    Frame();
    EXPECT_NEAR(grid.Owner().Find("0")->WorldPosition().y / Screen::UNITS_PER_PIXEL, 100, 0.01f);
}

TEST_F(ListTest, TextListsShowTheNewestLinesThatFit) {
    Show(R"(<Object name="chat"><add.TextList limit="5" height="60"/><add.TouchArea width="200" height="100"/>
                <Label name="text" overflow="Wrap" width="200" pivot="TopLeft"/></Object>)");
    TextList& list = Get<TextList>("chat");
    for (const char* line : {"a", "b", "[FF0000]c", "d", "e", "f", "g"}) list.Add(line);
    Frame();
    EXPECT_EQ(list.Count(), 5u);
    // The limit of 5 has dropped a and b, and a height of 60 has room for two of the rest.
    EXPECT_EQ(Get<Label>("text").Text(), "f\ng");
    list.SetSize({200, 85});
    Frame();
    EXPECT_EQ(Get<Label>("text").Text(), "e\nf\ng");
    // Five times the height of a single line is not enough for five lines, as the spacing between
    // them needs room as well.
    list.SetSize({200, 5 * Get<Label>("text").Measure("a").y});
    Frame();
    EXPECT_EQ(Get<Label>("text").Text(), "d\ne\nf\ng") << "there is room between lines, too";
    list.SetSize({200, 60});
    Down({0, 0});
    Move({0, -80});
    Up({0, -80});
    Frame();
    // The drag leads back to the oldest lines and no further. The colour is closed at the end of
    // its line, or it would run on into d.
    EXPECT_EQ(Get<Label>("text").Text(), "[FF0000]c[-]\nd");
    // Back to the newest line; otherwise the list would stay where the drag left it.
    list.SetSkipped(0);
    list.Add("1\n2\n3\n4\n5");
    Frame();
    EXPECT_EQ(Get<Label>("text").Text(), "1\n2\n3\n4\n5") << "the newest is seen, however long it is";
    list.Clear();
    Frame();
    EXPECT_EQ(Get<Label>("text").Text(), "");
}
