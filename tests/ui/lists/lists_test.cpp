/*
 * Tests the list pieces against layouts written inline as markup. Each test shows a layout,
 * fetches components by name, fills or drives them, lets frames pass and then compares positions,
 * counts or texts. The fixture puts in a template named "Cell" whose NoteCell holds a text, so
 * what a grid wrote into its cells can be read back as one string. Callbacks push to a shared
 * journal, and Taken hands out what has gathered there since it was last asked.
 */
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/ui/ui_screen.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/free_places.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/list/rest_of_list.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/shop/shelves.h"

namespace {

// Remembers what was written into it until it is emptied.
class NoteCell : public Component, public GridCell {
public:
    std::string note;
    // Writes a word instead of clearing, so that a cell which was emptied differs from one that
    // was never written.
    void Empty() override { note = "empty"; }
    std::string Name() const override { return note; }
    FIELDS(NoteCell, note)
};
COMPONENT(NoteCell)

enum class Shelf { All, Food, Books };
// The tab test names its toggles after these spellings, one of them with TAB_ in front. Food has
// no toggle there.
ENUM_NAMES(Shelf, All, Food, Books)

class ListsTest : public UiTest {
protected:
    ListsTest() {
        // The rows test counts on this height of 90 for the distance between two cells.
        cell_ =
            Template::Read(R"(<Widget name="Cell" width="90" height="90"><add.NoteCell/></Widget>)", "Cell");
        // The finder is static and this lambda holds the fixture, so it must not outlive it. Names
        // other than "Cell" go on to the loaded bundles, from which CellList and RestOfList still
        // have to come.
        Template::SetFinder([this](std::string_view name) {
            return name == "Cell" ? cell_ : LoadedBundles::FindTemplate(name);
        });
    }
    // Without this, a lookup in a later test would run through a fixture that is gone.
    ~ListsTest() override { Template::SetFinder(&LoadedBundles::FindTemplate); }

    // Each note is followed by a space, so expected strings end in one. Spare cells are listed
    // too: two goods in four cells read "bow ring empty empty ".
    static std::string Notes(const Object& grid) {
        std::string notes;
        for (const NoteCell* cell : grid.GetAllBelow<NoteCell>(true)) notes += cell->note + " ";
        return notes;
    }
    TemplateRef cell_;
};

}  // namespace

TEST_F(ListsTest, AGridKeepsItsCellsAndEmptiesSpareOnes) {
    Show(R"(<Widget name="List"><add.CellGrid cell="Cell"/>
                <ScrollView width="350" height="200"><Grid name="Grid" cellWidth="100"/></ScrollView>
            </Widget>)");
    auto& list = Get<CellGrid>("List");
    auto& grid = Get<Grid>("Grid");
    int madeCells = 0;
    list.made.Add([&](Object&) { ++madeCells; });
    list.chosen.Add([](int index) { journal.push_back("chose " + std::to_string(index)); });

    std::vector<std::string> goods = {"sword", "bow", "staff", "ring"};
    // The writer holds goods by reference, and Refresh runs it again later. Giving the vector new
    // contents is therefore enough to change what the cells say, as long as goods lives as long as
    // the list uses it.
    list.Fill<NoteCell>(goods.size(), [&](NoteCell& cell, int index) { cell.note = goods[size_t(index)]; });
    Settle();
    EXPECT_EQ(Notes(grid.Owner()), "sword bow staff ring ");
    // 350 of width over cells of 100 gives three whole columns, and the 50 left over make no
    // fourth.
    EXPECT_EQ(grid.PerLine(), 3) << "as many columns as there is room for";
    // Cells are named by their index, so "2" is the third one.
    EXPECT_EQ(grid.Owner().Find("2")->Get<NoteCell>()->note, "staff");

    goods = {"bow", "ring"};
    // Four cells exist and two are needed. The other two are emptied but kept, and Cell answers
    // null for an index past the count.
    list.Refresh(goods.size());
    EXPECT_EQ(Notes(grid.Owner()), "bow ring empty empty ");
    EXPECT_EQ(list.Cell(2), nullptr);
    // A second Fill brings a new writer and needs three cells. It takes one of the two spare ones,
    // so the count of made cells stays at four.
    list.Fill<NoteCell>(3, [](NoteCell& cell, int) { cell.note = "new"; });
    EXPECT_EQ(madeCells, 4) << "cells are used again";
    Settle();
    Press(*list.Cell(1));
    // This cell has been written three times by now. A listener added at each writing would report
    // the press more than once.
    EXPECT_EQ(Taken(), std::vector<std::string>{"chose 1"}) << "listeners are attached once";
}

TEST_F(ListsTest, RowsThatAreLaidOutWhileTheyGrowStandApartAfterwards) {
    Show(R"(<Widget name="List"><add.CellGrid cell="Cell"/>
                <ScrollView width="100" height="400"><Table name="Rows" pivot="Top"/></ScrollView></Widget>)");
    auto& list = Get<CellGrid>("List");
    list.Fill<NoteCell>(3, [](NoteCell&, int) {});
    // Lays the rows out again after each of the first four frames, while the cells are still
    // growing. Distances measured from half-grown cells must not remain once all is at rest.
    for (int i = 0; i < 4; ++i) {
        Frame();
        Get<Table>("Rows").Reposition();
    }
    Settle();
    // The y axis points up, so the upper cell less the lower one is positive: the full height of a
    // cell.
    EXPECT_NEAR(list.Cell(0)->Position().y - list.Cell(1)->Position().y, 90, 0.1);
    EXPECT_NEAR(list.Cell(1)->Position().y - list.Cell(2)->Position().y, 90, 0.1);
}

TEST_F(ListsTest, ShelvesShareTheirGoodsAlikeFromEdgeToEdge) {
    Show(R"(<Widget name="List"><add.CellGrid cell="Cell"/>
                <ScrollView width="900" height="560" contentPivot="Top">
                    <ShelfBoards board="Cell" least="134"><Widget name="Cat" field="_Guest"/><Widget name="Things" field="_Household"/></ShelfBoards>
                    <Shelves name="Shelves" field="_Grid" narrowest="188" height="257"/></ScrollView></Widget>)");
    // Four goods of at least 188 fit into 900 (752, while five need 940). Goods are then spread
    // evenly over the lines: 5 need two lines and stand 3 and 2, 9 need three lines of 3. One line
    // of height 257 leaves 303 of the 560, two leave only 46, so an empty board is expected just
    // in the cases with one line.
    const struct {
        size_t goods;
        int lines, inLine;
        bool hasCat, hasThings;
    } cases[] = {{1, 1, 1, true, true},
                 {4, 1, 4, true, true},
                 {5, 2, 3, true, false},
                 {8, 2, 4, false, false},
                 {9, 3, 3, false, false}};
    for (const auto& [goods, lines, inLine, hasCat, hasThings] : cases) {
        SCOPED_TRACE(goods);
        // The same list is filled again for each case, so the cat and the things also have to go
        // away when the goods grow in number.
        Get<CellGrid>("List").Fill<NoteCell>(goods, [](NoteCell&, int) {});
        Settle();
        auto& shelves = Get<Shelves>("Shelves");
        EXPECT_EQ(std::pair(shelves.Lines(), shelves.InLine()), std::pair(lines, inLine));
        // Holds for a single good as well: the shelves stay as wide as the view, however few goods
        // stand on them.
        EXPECT_NEAR(shelves.Bounds().Size().x, 900, 0.1);
        EXPECT_EQ(world.FindObject("Cat") != nullptr, hasCat) << "on the first free place";
        EXPECT_EQ(world.FindObject("Things") != nullptr, hasThings) << "on an empty board";
    }
}

TEST_F(ListsTest, AListOfWholeCellsNeverRestsInTheMiddleOfOne) {
    Show(R"(<Widget name="List" width="350" height="100"><add.CellGrid cell="Cell"/><add.WholeCells/>
                <ScrollView name="View" field="_View" movement="Horizontal" contentPivot="Left" width="350" height="100">
                    <Grid name="Grid" field="_Grid" cellWidth="100" pivot="Left"/></ScrollView></Widget>)");
    // Three of the wished 100 fit into 350, and the rest is shared among them: about 116.7 each.
    constexpr float CELL = 350 / 3.0f;
    Get<CellGrid>("List").Fill<NoteCell>(6, [](NoteCell&, int) {});
    Settle();
    EXPECT_NEAR(Get<Grid>("Grid").CellSize().x, CELL, 0.1);
    auto& view = Get<ScrollView>("View");
    const float start = view.ScrollPosition().x;
    // Aims at 0.7 of a cell, about 82. The list has to come to rest at the nearest whole cell,
    // about 117 from where it began. Going forward lowers x, hence the subtraction here and the
    // order of the difference below.
    view.SpringTo(view.ScrollPosition() - Vec3(0.7f * CELL, 0, 0));
    Settle(2);
    EXPECT_NEAR(start - view.ScrollPosition().x, CELL, 1);
}

TEST_F(ListsTest, AFewThingsAreLargeWithTheirNamesUntilTheListIsOpenedAnew) {
    // No cells give 0, and 1.6 is the ceiling, which one and five cells reach. In a room 150 wide
    // the width decides: 150 / 118 is 1.27. In one 150 high the 40 goes off first: 110 / 118 is
    // 0.93, so the answer can also be below 1.
    const struct {
        int count;
        Vec2 room;
        float scale;
    } rooms[] = {{0, {600, 500}, 0},      {1, {600, 500}, 1.6f},  {5, {600, 500}, 1.6f},
                 {10, {600, 500}, 1.25f}, {3, {600, 150}, 0.93f}, {2, {150, 500}, 1.27f}};
    for (const auto& [count, room, scale] : rooms)
        EXPECT_NEAR(RestOfList::ScaleFor(count, room, {118, 118}, 40, 1.6f), scale, 0.01) << count;

    Show(R"(<Widget width="600" height="600"><Use layout="CellList" name="List" cell="Cell"><Use
            layout="RestOfList"/></Use></Widget>)");
    auto& list = Get<CellGrid>("List");
    // Either opens the list anew with Fill or only changes the count with Refresh, which uses the
    // writer of the last Fill. It looks at cell 1, so count must be at least 2.
    const auto fill = [&](size_t count, bool isOpened) {
        const auto write = [](NoteCell& cell, int index) { cell.note = "thing " + std::to_string(index); };
        isOpened ? list.Fill<NoteCell>(count, write) : list.Refresh(count);
        Settle();
        const Object* name = list.Cell(1)->Find("CellName");
        const bool isNamed = name && name->ActiveSelf() && name->Get<Label>()->Text() == "thing 1";
        // Names belong to enlarged cells only. At scale 1 the label may be missing or switched
        // off, and both count as not named.
        EXPECT_EQ(isNamed, list.Scale() > 1) << count;
        EXPECT_NEAR(Get<Widget>("RoomForSeals").Height(), 20 * list.Scale(), 0.01) << count;
        return list.Scale();
    };
    // The scale is settled by Fill and kept by Refresh. Four cells start large, growing to twelve
    // leaves them large, and only opening with twelve brings 1. Going back to four then stays at 1
    // until the next Fill.
    EXPECT_GT(fill(4, true), 1.3f);
    EXPECT_GT(fill(12, false), 1.3f) << "nothing jumps";
    EXPECT_EQ(fill(12, true), 1);
    EXPECT_EQ(fill(4, false), 1);
    EXPECT_GT(fill(4, true), 1.3f);

    Show(R"(<Widget width="600" height="600"><Use layout="CellList" name="Own" cell="Cell"><RestOfList
            name="Rest" most="10"><Widget name="Picture" field="_Picture" active="false"/></RestOfList></Use>
            </Widget>)");
    auto& own = Get<CellGrid>("Own");
    own.Fill<NoteCell>(1, [](NoteCell& cell, int) { cell.note = "gift"; });
    Settle();
    // The picture is inactive in the markup, so finding it among the active objects means that the
    // list has switched it on.
    EXPECT_NE(world.FindObject("Picture"), nullptr)
        << "a list with a picture of its own, and nothing to write names with";
    EXPECT_EQ(own.Scale(), 1);
}

TEST_F(ListsTest, FreePlacesFillWhatAShortListLeavesButNeverLieOnAPicture) {
    // Free places complete the last line: 7 cells at five in a line leave 3 of 10, 12 leave 3 of
    // 15, and 4 at three in a line leave 2 of 6. Three cells that do not even fill the first line
    // get none.
    const struct {
        const char* rest;
        size_t cells;
        int places;
    } cases[] = {{"", 7, 3},  // 5 in a line
                 {"", 3, 0},
                 {R"(<Use layout="RestOfList"/>)", 12, 3},
                 {R"(<Use layout="RestOfList"/>)", 4, 2},  // 3 larger ones in a line
                 {R"(<Use layout="RestOfList" freePlaces="false"/>)", 12, 0},
                 {R"(<Use layout="RestOfList" freePlaces="false"/>)", 4, 0}};
    for (const auto& [rest, cells, places] : cases) {
        SCOPED_TRACE(rest + std::to_string(cells));
        Object& screen =
            Show(R"(<Widget width="620" height="600"><Use layout="CellList" name="List" cell="Cell">)" +
                 std::string(rest) + "</Use></Widget>");
        screen.GetBelow<CellGrid>()->Fill<NoteCell>(cells, [](NoteCell& cell, int) { cell.note = "thing"; });
        Settle();
        EXPECT_EQ(screen.GetBelow<FreePlaces>()->Count(), places);
        // The next case shows another object named "List", so this screen goes first.
        screen.Destroy();
    }
}

TEST_F(ListsTest, TabsTellTheirValueAlsoWhenTheyAreChosenAgain) {
    Show(R"(<TabBar name="Tabs"><add.ToggleGroup/>
                <Toggle name="TAB_Books" width="80" height="60" x="100"/><Toggle name="All" width="80" height="60"/>
            </TabBar>)");
    auto& tabs = Get<TabBar>("Tabs");
    auto told = [](Shelf shelf) { journal.push_back(std::string(EnumName(shelf))); };
    // Opened without a value it begins with All and tells so at once, which is the first entry in
    // the journal.
    tabs.Open<Shelf>(told);
    // The Books toggle stands at x 100, the one for All in the middle.
    Tap({100, 0});
    EXPECT_EQ(tabs.Chosen<Shelf>(), Shelf::Books);
    // Books is chosen already and is told once more all the same, while Food leaves no entry.
    tabs.Choose(Shelf::Books);
    tabs.Choose(Shelf::Food);  // has no tab here
    EXPECT_EQ(Taken(), (std::vector<std::string>{"All", "Books", "Books"}));
    // The same callback is handed over a second time. It has to take the place of the first one,
    // or Books would be told twice.
    tabs.Open<Shelf>(told, Shelf::Books);
    EXPECT_EQ(Taken(), std::vector<std::string>{"Books"}) << "opened again it tells once";
}

TEST_F(ListsTest, MakeRoomForWhatUnfoldsAndShowAllOfIt) {
    Show(
        R"(<ScrollView name="List" width="200" height="300" contentPivot="Top"><Table name="Rows" pivot="Top">
            <Sprite width="200" height="100"/>
            <Sprite width="200" height="100"><Object name="Detail" y="-50" active="false">
                <add.TweenScale from="1,0.1,1" to="1,1,1" duration="0.1"/><add.Unfolding/>
                <Sprite pivot="Top" width="200" height="150"/></Object></Sprite>
            <Sprite name="Last" width="200" height="100"/></Table></ScrollView>)");
    // Three rows of 100 just fill the view of 300. The detail hangs from the lower edge of the
    // middle row and is 150 high, so it ends at 350 and pushes the last row down by 150.
    auto& detail = *world.FindObject("Detail", true)->Get<Unfolding>();
    auto& list = Get<ScrollView>("List");
    const Vec3 start = list.ScrollPosition();
    const float last = world.FindObject("Last")->Position().y;
    detail.Open();
    Settle();
    EXPECT_NEAR(list.ScrollPosition().y - start.y, 50, 0.1);  // 350 pixels of it in 300
    EXPECT_NEAR(last - world.FindObject("Last")->Position().y, 150, 0.1);
    // Dragging is held back while the detail is open, and closing gives it back.
    EXPECT_FALSE(list.CanDrag());
    detail.Close();
    Settle();
    EXPECT_NEAR(list.ScrollPosition().y, start.y, 0.1);
    EXPECT_NEAR(world.FindObject("Last")->Position().y, last, 0.1);
    EXPECT_TRUE(list.CanDrag());

    // Moves the list 250 away from its proper place before opening. Closing must not bring back
    // this position, but the one where the rows fill the view.
    list.SetScrollPosition(start + Vec3(0, 250, 0));  // opened before the list had its place
    detail.Open();
    Settle();
    detail.Close();
    Settle(2);
    EXPECT_NEAR(list.ScrollPosition().y, start.y, 1) << "nothing above or below it";

    detail.Open();
    Settle();
    detail.Fold();
    Get<Table>("Rows").Reposition();
    Settle();
    detail.Open();
    // One frame ten times as long as the tween of 0.1. The growth begins and ends within it, and
    // the rows must still make the whole room of 150.
    Frame(1);  // a phone that is busy
    Frame();
    EXPECT_NEAR(last - world.FindObject("Last")->Position().y, 150, 0.1);
}

TEST_F(ListsTest, WindowsTakeTheWholeScreen) {
    Show(
        R"(<Room name="Room"><Sprite name="Panel"><add.Edges left="196" right="44" top="96" bottom="20"/></Sprite>
            </Room>)");
    const auto& panel = Get<Sprite>("Panel");
    // The edges come off the screen: 1280 - 196 - 44 is 1040 and 720 - 96 - 20 is 604. Below a
    // width of 1280 everything shrinks instead: at 960 the scale is 0.75, so the room measures
    // 1280 by 960 in its own units and the panel 1040 by 844.
    const struct {
        int width;
        Vec2 size;
    } screens[] = {{1280, {1040, 604}}, {1600, {1360, 604}}, {960, {1040, 844}}};
    for (const auto& screen : screens) {
        Screen::SetSize(screen.width, 720);
        Frame();
        EXPECT_NEAR(glm::distance(panel.Size(), screen.size), 0, 0.1) << screen.width;
        // Size is in the panel's own units and does not show the scale. The corner is therefore
        // taken through the world matrix and turned into pixels: at 960 the right margin is 44 *
        // 0.75, or 33.
        const Vec4 corner = panel.Owner().WorldMatrix() * Vec4(panel.LocalRect().max, 0, 1);
        const float right = corner.x / Screen::UNITS_PER_PIXEL;
        const float scale = std::min(screen.width / 1280.0f, 1.0f);
        EXPECT_NEAR(screen.width / 2.0f - right, 44 * scale, 0.1);
    }
}
