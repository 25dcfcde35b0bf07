/*
 * Turns XML text into templates and templates into objects, and checks both stages. Template::Read
 * refuses damaged text outright, while wrong names or values in readable text are gathered by
 * Faults and MissingParts. Object::Instantiate then builds a copy, binds its fields and events and
 * runs its hooks. Layouts named inside others come from the fixture's map of texts. Hooks and
 * operations write to the shared journal, which Taken hands out and empties, so many tests call it
 * once just to drop the entries of their set-up.
 */
#include "engine/layout/template.h"
#include "engine/scene/event_source.h"
#include "stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

enum class Mood { Calm, Angry };
ENUM_NAMES(Mood, Calm, Angry)

// Something with events, as widgets are.
class Bell : public Component, public EventSource {
public:
    Event<const EventArgs&> click;
    // Takes the listener only for click; the result tells whether the name is known, which
    // "submit" is not.
    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override {
        if (event == "click") click.Add(std::move(listener));
        return event == "click";
    }
    int loudness = 1;
    // The marks bound what a layout may write: loudness="10" is reported as out of bounds.
    FIELD_MARKS({.field = "loudness", .least = 0, .most = 9})
    FIELDS(Bell, loudness)
};

// Gathers the kinds of fields that the layouts below fill, single and repeated references, a
// template and plain values, together with two operations for events to call.
class Panel2 : public Witness {
public:
    // The number written is the count of cells plus 10 for a bound title, so two cells and a title
    // give "bound 12".
    void Created() override {
        // Everything is bound before the first hook of the copy.
        Stage::journal.push_back("bound " + std::to_string(_Cells.size() + (_Title ? 10 : 0)));
        // The base writes its own Created entry, which therefore follows the "bound" one.
        Witness::Created();
    }
    void OnRing() { Stage::journal.push_back(Owner().Name() + " ring"); }
    // An operation may take the sender or nothing at all; a layout names both kinds in the same
    // way.
    void OnSender(Object& sender) { Stage::journal.push_back("from " + sender.Name()); }

    Ref<Object> _Title;
    std::vector<Ref<Bell>> _Cells;
    // Objects fill the places in turn. One leaves the second place empty, and a third is a fault.
    std::array<Ref<Object>, 2> _Pair;
    TemplateRef _Cell;
    std::string title;
    Color color;
    Vec2 size{0};
    Mood mood = Mood::Calm;
    std::vector<int> prices;
    FIELDS(Panel2, _Title, _Cells, _Pair, _Cell, title, color, size, mood, prices)
    ACTIONS(Panel2, OnRing, OnSender)
};

class Panel3 : public Component {
public:
    Ref<Object> _Needed, _Optional;
    TemplateRef _Copied;
    // OPTIONAL keeps a field out of MissingParts, so only an empty _Needed is told.
    FIELDS(Panel3, _Needed, OPTIONAL(_Optional), _Copied)
};

COMPONENT(Bell)
COMPONENT(Panel3)
COMPONENT(Panel2)
COMPONENT(Witness)

class Layouts : public Stage {
protected:
    Layouts() {
        // The finder looks into the map at each call and reads the text anew, and an unknown name
        // gives null. A test can therefore add a text after reading the template that names it.
        Template::SetFinder([this](std::string_view name) -> TemplateRef {
            auto found = files.find(std::string(name));
            return found == files.end() ? nullptr : Read(found->second, found->first);
        });
    }
    // The finder holds a pointer to this fixture, so it has to be taken back before the map is
    // gone.
    ~Layouts() { Template::SetFinder(nullptr); }

    // For texts that must be readable: any error message fails the test. Texts that are meant to
    // be refused go to Template::Read directly.
    static TemplateRef Read(std::string_view xml, std::string name = "Test") {
        std::string error;
        TemplateRef read = Template::Read(xml, std::move(name), &error);
        EXPECT_EQ(error, "");
        return read;
    }

    std::map<std::string, std::string> files;
};

}  // namespace

TEST_F(Layouts, ACopyIsCompleteAndBoundBeforeItsHooksRun) {
    files["Cell"] = R"(<Bell loudness="3"/>)";
    // One object may fill two fields, as "title" does for _Title and _Pair. A Bell may be the
    // element itself or be added to an Object with add.Bell, and the click on "second" reaches the
    // added one. The root has no name of its own and takes that of the layout, Shop.
    TemplateRef shop = Read(R"(
        <Panel2 title="a &lt; b" color="FF000080" size="3, 4.5" mood="angry" prices="1,-2" _Cell="Cell" x="5">
          <Object name="title" field="_Title _Pair" scale="2"/>
          <Object name="list" active="false">
            <Bell field="_Cells" click="OnRing"/>
            <Object name="second" click="OnSender"><add.Bell field="_Cells"/></Object>
          </Object>
          <Witness/>
        </Panel2>)",
                            "Shop");
    EXPECT_THAT(shop->Faults(), IsEmpty());
    Object& copy = Object::Instantiate(*shop);
    // Both Created hooks come before the first Shown, and "bound 12" shows that even the cells of
    // the inactive list were in place by then.
    EXPECT_THAT(Taken(),
                ElementsAre("bound 12", "Shop.Created", "Witness.Created", "Shop.Shown", "Witness.Shown"));
    Panel2& panel = *copy.Get<Panel2>();
    EXPECT_EQ(panel.title, "a < b");
    // The digits stand for red, green, blue and alpha, two each: the last pair, 80, is 128 of 255.
    EXPECT_EQ(panel.color, (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(panel.size, Vec2(3, 4.5f));
    EXPECT_EQ(panel.mood, Mood::Angry);
    EXPECT_THAT(panel.prices, ElementsAre(1, -2));
    EXPECT_EQ(panel._Cell->Name(), "Cell");
    EXPECT_EQ(copy.Position(), Vec3(5, 0, 0));
    EXPECT_EQ(panel._Title.get(), copy.Find("title"));
    EXPECT_EQ(panel._Pair[0].get(), copy.Find("title"));
    EXPECT_FALSE(panel._Pair[1]);
    // The bells stand below an inactive list, yet their clicks arrive. The first runs OnRing,
    // which names the panel's object; the second runs OnSender, which names the bell's own.
    for (auto& cell : panel._Cells) cell->click({.sender = &cell->Owner()});
    EXPECT_THAT(Taken(), ElementsAre("Shop ring", "from second"));
}

TEST_F(Layouts, HiddenCopiesAndNestedOnesGetTheirHooksInOrder) {
    TemplateRef pair =
        Read(R"(<Witness name="a"><Witness name="b"/><Witness name="c" active="false"/></Witness>)");
    // A hidden copy gets Created at once, but Shown only when it is activated. The part c is
    // inactive itself and gets neither.
    Object& hidden = Object::Instantiate(*pair, nullptr, Visibility::Hidden);
    EXPECT_THAT(Taken(), ElementsAre("a.Created", "b.Created"));
    Frame();
    hidden.SetActive(true);
    EXPECT_THAT(Taken(), ElementsAre("a.Shown", "b.Shown"));

    // A part that is activated by the copy's own hook is shown together with the rest.
    Witness::When("a.Created", [](Witness& a) { a.Owner().Find("c")->SetActive(true); });
    Object& copy = Object::Instantiate(*pair);
    // Activated inside a's hook, c is created before b. Its Shown waits for the rest and comes in
    // the order of the tree, after b's.
    EXPECT_THAT(Taken(), ElementsAre("a.Created", "c.Created", "b.Created", "a.Shown", "b.Shown", "c.Shown"));
    // Another copy inside a hook is complete when the call returns.
    TemplateRef one = Read(R"(<Witness name="inner"/>)");
    Witness::When("a.Created", [&](Witness& a) { Object::Instantiate(*one, &a.Owner()); });
    Object::Instantiate(*pair, &copy);
    // The inner call runs its own hooks to the end, so both entries of inner fall between
    // a.Created and b.Created. The earlier reaction to a.Created ran once only, which is why c
    // stays away here.
    EXPECT_THAT(Taken(),
                ElementsAre("a.Created", "inner.Created", "inner.Shown", "b.Created", "a.Shown", "b.Shown"));
    // Under a hidden parent it waits.
    copy.SetActive(false);
    // Drops what hiding the copy has written, so that the next check sees the new copy alone.
    Taken();
    Object::Instantiate(*pair, &copy);
    EXPECT_THAT(Taken(), IsEmpty());
}

TEST_F(Layouts, LayoutsAreUsedInOthers) {
    // Nothing in Frame has an operation OnRing. Marked as a piece, it is not at fault for that,
    // and the name is looked for where the piece is used.
    files["Frame"] = R"(<Object name="frame" piece="true"><Bell name="close" click="OnRing"/></Object>)";
    files["Window"] = R"(<Use layout="Frame" piece="true"/>)";
    // What stands inside a Use goes to the root object of the layout used, here through two
    // layers: Window uses Frame, and Frame has the object. A name or position on the Use replaces
    // that of the root.
    TemplateRef shop = Read(R"(
        <Panel2 name="town">
          <Use layout="Window" name="shop" y="7"><add.Panel2/><Object field="_Title"/></Use>
          <Use layout="Window"/>
        </Panel2>)");
    EXPECT_THAT(shop->Faults(), IsEmpty());
    EXPECT_THAT(Template::Find("Frame")->Faults(), IsEmpty());
    Object& copy = Object::Instantiate(*shop);
    Taken();
    EXPECT_EQ(copy.Child(0).Name(), "shop");
    EXPECT_EQ(copy.Child(0).Position().y, 7);
    EXPECT_TRUE(copy.Child(0).Get<Panel2>()->_Title);
    // The piece knows no OnRing; whoever uses it does.
    copy.Find("shop/close")->Get<Bell>()->click({});
    copy.Find("Window/close")->Get<Bell>()->click({});
    // The first click meets the Panel2 added to "shop". The second Window has none of its own, so
    // its click goes on up to "town".
    EXPECT_THAT(Taken(), ElementsAre("shop ring", "town ring"));
}

TEST_F(Layouts, WhatAPieceAddsIsForWhoeverStandsOnIt) {
    files["Frame"] = R"(<Bell name="frame" piece="true"><add.Witness field="_Title"/></Bell>)";
    const TemplateRef popups = Read(R"(
        <Use layout="Frame" name="outer"><add.Panel2/>
          <Use layout="Frame" name="inner"><add.Panel2/></Use>
        </Use>)");
    EXPECT_THAT(popups->Faults(), IsEmpty());
    Object& outer = Object::Instantiate(*popups);
    // Frame is used within itself here, and its _Title must go to the panel on the same object:
    // the inner Frame must not fill the outer panel's field, nor the outer one the inner's.
    EXPECT_EQ(outer.Get<Panel2>()->_Title, &outer);
    EXPECT_EQ(outer.Child(0).Get<Panel2>()->_Title, &outer.Child(0));
}

TEST_F(Layouts, WhatLacksAPartIsToldUnlessItIsOnlyAPiece) {
    files["Cell"] = R"(<Panel3 piece="true"/>)";
    EXPECT_THAT(Template::Find("Cell")->MissingParts(), IsEmpty());
    EXPECT_THAT(Read(R"(<Use layout="Cell"><Object field="_Needed"/></Use>)")->MissingParts(), IsEmpty());
    // The place is that of Panel3 in Cell, where the part is declared, and not that of the Use
    // which fails to bring it.
    EXPECT_THAT(Read(R"(<Use layout="Cell"><Object field="_Optional"/></Use>)")->MissingParts(),
                ElementsAre("Cell:1: Panel3 lacks its part _Needed"));
    // The outer Panel3 has its _Needed; the complaint is about Cell, which _Copied holds as a
    // template. Nothing around it can supply the part, so being a piece is no excuse here.
    EXPECT_THAT(Read(R"(<Panel3 _Copied="Cell"><Object field="_Needed"/></Panel3>)")->MissingParts(),
                ElementsAre("Cell:1: Panel3 lacks its part _Needed"))
        << "code makes copies of it as it is";
}

TEST_F(Layouts, ACopyFindsOperationsAboveThePlaceWhereItStands) {
    // OnRing is no fault although nothing in Cell has it: a copy can be put below something that
    // does.
    TemplateRef cell = Read(R"(<Bell name="cell" click="OnRing" shown="OnRing"/>)", "Cell");
    EXPECT_THAT(cell->Faults(), IsEmpty());
    Object& shop = Object::Instantiate(*Read(R"(<Panel2 name="shop"><Object name="grid"/></Panel2>)"));
    Taken();
    Object& copy = Object::Instantiate(*cell, shop.Find("grid"));
    copy.Get<Bell>()->click({});
    // The first ring comes from the shown event during Instantiate, the second from the click.
    EXPECT_THAT(Taken(), ElementsAre("shop ring", "shop ring"));
    Object::Instantiate(*cell).Get<Bell>()->click({});  // nobody there
    EXPECT_THAT(Taken(), IsEmpty());

    files["Screen"] = R"(<Scene><Bell click="OnRing"/></Scene>)";
    EXPECT_THAT(Template::Find("Screen")->Faults(),
                ElementsAre("Screen:1: no component has an operation OnRing"))
        << "nothing can be above a scene";
}

TEST_F(Layouts, DamagedTextIsRefusedWithItsPlace) {
    // A place is the layout's name and a line counted from one, blank lines included: the doubled
    // name stands after two line breaks, hence Shop:3.
    const struct {
        const char* xml;
        const char* error;
    } cases[] = {
        {"", "Shop:1: "},
        {"<Object>\n<Bell>\n</Object>", "Shop:3: "},
        {"<Object>\n\n<Bell name='a' name='b'/></Object>", "Shop:3: attribute twice: name"},
        {"<Object>\nhello</Object>", "text outside of an attribute"},
        {"<Object/><Object/>", "Shop:1: a layout is one element"},
    };
    for (auto& [xml, expected] : cases) {
        std::string error;
        EXPECT_EQ(Template::Read(xml, "Shop", &error), nullptr) << xml;
        EXPECT_THAT(error, HasSubstr(expected));
    }
    // Each element is closed properly; the depth of 100,000 alone is the reason to refuse it. A
    // reader that calls itself for each level could run out of stack on such a text.
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += "<Object>";
    for (int i = 0; i < 100'000; ++i) deep += "</Object>";
    EXPECT_EQ(Template::Read(deep, "Deep"), nullptr);
}

TEST_F(Layouts, UnknownNamesAreFaultsForThePackerAndSkippedAtRunTime) {
    files["Ring"] = R"(<Object><Use layout="Ring"/></Object>)";
    files["Sign"] = "<Object piece='true'>\n<Object field='_Cells'/></Object>";
    // A fault bears the line on which its element begins, so mood="sad" is told for Shop:1
    // although it stands one line further down. Too many objects for _Pair are told at the panel
    // that owns the field, and a fault inside Sign at its place in Sign.
    TemplateRef shop = Read(R"(<Panel2 price="1"
        mood="sad">
        <Shopp/>
        <Object field="_Tittle"/>
        <Object field="mood"/>
        <Object field="_Cells"/>
        <Bell click="OnRang"/>
        <Bell submit="OnRing"/>
        <Object field="_Pair"/><Object field="_Pair"/><Object field="_Pair"/>
        <Use layout="Nowhere"/>
        <Use layout="Ring"/>
        <Bell loudness="3x" x="left"/>
        <Bell loudness="10"/>
        <Panel2 mood="99999999" size="inf,0"/>
        <Use layout="Sign"/>
        </Panel2>)",
                            "Shop");
    EXPECT_THAT(
        shop->Faults(),
        testing::UnorderedElementsAre(
            "Shop:1: Panel2 has no field price", "Shop:1: unreadable value mood=\"sad\"",
            "Shop:3: no component named Shopp", "Shop:4: no component above has a field _Tittle",
            "Shop:5: the field mood cannot hold an object",
            "Shop:6: _Cells needs a Bell, and there is none on this object",
            "Sign:2: _Cells needs a Bell, and there is none on this object",
            "Shop:7: no component has an operation OnRang", "Shop:8: nothing there has the event submit",
            "Shop:1: too many objects for _Pair", "Shop:10: no layout named Nowhere",
            "Ring:1: the layout Ring uses itself", "Shop:12: unreadable value loudness=\"3x\"",
            "Shop:12: unreadable value x=\"left\"", "Shop:13: out of bounds: loudness=\"10\"",
            "Shop:14: unreadable value mood=\"99999999\"", "Shop:14: unreadable value size=\"inf,0\""));
    Object& copy = Object::Instantiate(*shop);
    // Each child element still gives an object, even the unknown Shopp, the missing Nowhere and
    // the Ring that uses itself.
    EXPECT_EQ(copy.ChildCount(), 15u);
    // The unreadable "sad" leaves the field at its default.
    EXPECT_EQ(copy.Get<Panel2>()->mood, Mood::Calm);
    // A layout that arrives later is used from then on.
    files["Nowhere"] = R"(<Bell name="here"/>)";
    // The template is not read again: the name Nowhere is looked up anew for this copy.
    EXPECT_TRUE(Object::Instantiate(*shop).Find("here"));
}

TEST_F(Layouts, AnOpenedSceneReplacesTheOldOneButKeepsWhatIsPersistent) {
    TemplateRef lobby = Read(R"(<Scene><Witness name="ui"/><Witness name="stage"/></Scene>)", "Lobby");
    world.OpenScene("Lobby", *lobby);
    EXPECT_EQ(world.FindObject("ui"), nullptr);  // until the next frame starts
    Frame();
    EXPECT_EQ(world.ActiveScene(), "Lobby");
    EXPECT_THAT(Taken(), testing::Contains("stage.Frame"));

    Witness& manager = Object::Make("manager", world.FindObject("ui")).Add<Witness>();
    // Its parent ui leaves with the old scene; being persistent, manager must outlive it.
    manager.Owner().MakePersistent();
    // The scene is built aside, and its hooks wait until it is let in. That leaves time to set the
    // reaction to title.Created after the call.
    auto next = world.MakeScene("Title", *Read(R"(<Witness name="title"/>)"));
    // Looks at the world from within the new scene's first hook: the old scene must be gone by
    // then, and the persistent object still there.
    Witness::When("title.Created", [&](Witness&) {
        EXPECT_EQ(world.FindObject("ui"), nullptr);
        EXPECT_EQ(world.FindObject("manager"), &manager.Owner());
    });
    Frame();
    Taken();
    world.LetIn(next);
    Frame();
    // The whole exchange happens at the start of one frame: the old scene leaves, the new one is
    // created, shown and started, and both title and manager still take part in that same frame.
    EXPECT_THAT(Taken(), ElementsAre("ui.Hidden", "ui.Destroyed", "stage.Hidden", "stage.Destroyed",
                                     "title.Created", "title.Shown", "title.Started", "manager.Frame",
                                     "title.Frame", "manager.AfterFrame", "title.AfterFrame"));
    world.MakeScene("Dropped", *lobby);  // never let in: leaves without a trace
    EXPECT_THAT(Taken(), IsEmpty());
}
