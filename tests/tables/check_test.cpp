/*
 * Tests the checks that look for mistakes in the game's content: tables, the guided tour, layouts,
 * scenery, windows and translations. Most tests take good tables, or tiny layouts held in memory,
 * spoil one thing and expect the check to name that fault. Layouts go through PlanOf into a
 * LayoutBook, while tables go as JSON texts into StaticTables made anew for each case. Two tests
 * take what is there as it stands: one loads the packed bundles into the DataManager, the other
 * searches the program's own source for texts without a translation. So both the source folder and
 * a finished build must be at hand.
 */
#include <gmock/gmock.h>

#include <array>
#include <fstream>

#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "engine/assets/bundle.h"
#include "tests/support/test_folder.h"
#include "tools/check/documents.h"
#include "tools/check/doors.h"
#include "tools/check/layout_book.h"
#include "tools/check/lists.h"
#include "tools/check/quoted_texts.h"
#include "tools/check/scenery.h"
#include "tools/check/tour.h"
#include "tools/pack/plan.h"

using testing::HasSubstr;

namespace {

const std::filesystem::path TABLES = std::filesystem::path(SOURCE_DIR) / "content/tables";

// Builds a plan from layouts by name without touching the disk. The text is filed under the source
// name and the asset under the plain name: "Page" gets the source "Page.xml", which is why the
// faults expected below begin with "Page.xml:2".
ContentPlan PlanOf(const std::map<std::string, std::string>& layouts) {
    ContentPlan plan;
    for (const auto& [name, text] : layouts) {
        const ContentAsset asset{BundlePart::Template, name, name + ".xml"};
        plan.texts[asset.source] = text;
        plan.assets[name] = {"ui", asset};
    }
    return plan;
}

}  // namespace

// As the client does it: from the bundles that the packer made.
TEST(SampleTables, LoadFromTheirBundlesAndSpeakBothLanguages) {
    DataManager::TextMap assets;
    // Both kinds of tables go into one map, because the two loading calls below are given the same
    // one.
    for (const auto* list : {&GameTables(), &StringTables()})
        for (const TableAsset& table : *list) {
            // The packer must have made the Android bundles before this runs; a bundle that cannot
            // be opened ends the test here.
            const auto path = std::filesystem::path(BUILD_DIR) / "content/server/Android" / table.bundle;
            const auto bundle = Bundle::Open(path.string());
            ASSERT_TRUE(bundle) << path;
            // An asset that its bundle lacks does not stop the loop: it goes in as empty text.
            assets[std::string(table.asset)] = bundle->ReadText(std::string(table.asset)).value_or("");
        }
    // The manager is shared by the whole process. What an earlier test loaded is dropped before
    // the new tables go in, and these are dropped at the end in the same way.
    DataManager::Delete();
    DataManager& tables = DataManager::Instance();
    tables.InitStrTable(&assets);
    tables.Init(&assets);
    ASSERT_TRUE(tables.isInit);
    DataManager::Language = "EN";
    // Kept as a string of its own, to be compared once the language has changed. Nothing is loaded
    // again in between, so the name must follow the language at the time of the call.
    const std::string english = tables._PetTable->pettable.begin()->second.GetName();
    DataManager::Language = "KO";
    EXPECT_NE(tables._PetTable->pettable.begin()->second.GetName(), english);
    DataManager::Delete();
}

TEST(TableCheck, FindsWhatIsWrong) {
    const TableDocuments good = ReadTableDocuments(TABLES);
    // A text in a table, what somebody mistyped it as, and the fault that must be told.
    struct Case {
        // The text is searched as plain characters, not as JSON, so its spacing and quotes must
        // match the table exactly. The fault need only be a part of the message.
        std::string asset, text, mistyped, fault;
    };
    // A text has to be long enough to meet the right row first. The comma in "400," keeps it from
    // matching the start of 4000. The last case puts a 9 before whatever number follows, so 12
    // would become 912. The price 2147483000 still fits a signed 32-bit number, so the limit of
    // 1,000,000,000 has to catch it, not the reading.
    const Case cases[] = {
        {"c_pettable", "\"m_npetskill1\": 11310001", "\"m_npetskill1\": 11319999", "m_npetskill1 11319999"},
        {"c_pettable", "\"m_strpetico\"", "\"m_strpetcio\"", "no column m_strpetcio"},
        {"c_pettable", "\"m_nidx\": 100111", "\"m_nidx\": 100112", "not the key"},
        {"c_pettable", "\"m_bpetgrade\": 1", "\"m_bpetgrade\": \"1\"", "c_pettable.json"},
        {"c_pettable", "\"pettable\"", "\"petable\"", "no rows called petable"},
        {"c_skill_role", "\"type\": \"물리공격\"", "\"type\": \"물리 공격\"", "type cannot be"},
        {"c_skill_role", "\"referAValue\": [97, 1]", "\"referAValue\": [97, 0]", "value 1 of role trample"},
        {"c_ZTransStr1", "deals [trample,1,%]", "deals [trample,2,%]", "differ in the values"},
        // Only the guild sells these books, and only one recipe uses up that much fruit.
        {"c_guildshop", "\"m_nitemidx\": 10210003", "\"m_nitemidx\": 10210001",
         "10210003: nobody can get it"},
        {"c_guildshop",
         "\"m_btmoneytype\": 3, \"m_nbuymoney\": 8000, \"m_btitemtype\": 102, \"m_nitemidx\": 10210004",
         "\"m_btmoneytype\": 8, \"m_nbuymoney\": 8000, \"m_btitemtype\": 102, \"m_nitemidx\": 10210004",
         "skill_book 10310007: nobody can get it"},  // for real money only, and what is inside neither
        {"c_cookitemtable", "\"nSellMoney\": 400,", "\"nSellMoney\": 4000,",
         "sells for more than its materials"},
        {"c_cookitemtable", "\"nSellMoney\": 400,", "\"nSellMoney\": 2147483000,", "beyond 1,000,000,000"},
        {"c_ZStringTable", "\"reward28/002\": {\"strDescKr\": \"우편함\"",
         "\"reward28/002\": {\"strDescKr\": \"reward28/002\"", "only its key"},
        {"c_ZStringTable", "\"strDescEng\": \"Cancel\"", "\"strDescEng\": \"\"", "취소: has no English text"},
        {"c_stagetable", "[30, 25, 25, 60]", "[30, 25, 25, 0]", "mainquest 100014: its creature 103011"},
        {"c_stagetable", "\"m_nidx\": 1102112, \"m_nmonsterid\": [409011]",
         "\"m_nidx\": 1102112, \"m_nmonsterid\": [300002]",
         "stage 1102: 409011 walks there, and battle 11021 may be without it"},
        {"c_AbyssLabyrinth", "\"nBossIdx\": [300003, 512011]", "\"nBossIdx\": [300003, 300003]",
         "LabyBattleData 100110: 512011 walks there, and the battle may be without it"},
        {"c_guildquest", "\"m_ncheckidx\": 300002", "\"m_ncheckidx\": 300009",
         "mainquest 100017: its creature 300009 comes in only 0 of 100 fights"},
        {"c_guildquest", "\"m_ncheckidx\": 11010", "\"m_ncheckidx\": 11110",
         "mainquest 100002: m_ncheckidx: there is no battle 11110"},
        {"c_guildquest", "\"m_ncheckidx\": 20209011", "\"m_ncheckidx\": 20299999",
         "there is no item 20299999"},
        {"c_Assignment", "\"m_ncheckidx\": 100121", "\"m_ncheckidx\": 100199", "there is no species 100199"},
        {"c_guildquest", "\"m_variableidx\": 4,", "\"m_variableidx\": 7,",
         "m_variableidx: nothing counts for 7"},
        {"c_guildquest", "\"m_nquestopenidx\": 100013", "\"m_nquestopenidx\": 100000",
         "mainquest 100003: opens together with another one"},
        {"c_Assignment", "\"m_nquestopenidx\": [601001], \"nNextQuestIdx\": [601004]",
         "\"m_nquestopenidx\": [601004], \"nNextQuestIdx\": [601004]", "AssignmentList 601004: never opens"},
        {"c_guildshop", "\"m_btmoneytype\": 3", "\"m_btmoneytype\": 12", "12 is no currency for prices"},
        {"c_blacksmith", "\"m_fstatesinc\": 2.339", "\"m_fstatesinc\": 2.2",
         "blacksmithreinforce 5: two levels bring a first sword nothing"},
        {"c_blacksmith", "\"m_breinforcemoney\": 1800", "\"m_breinforcemoney\": 5000",
         "blacksmithreinforce 3: the next blow costs less"},
        {"c_stagetable", "\"m_nbattleconfig\": ", "\"m_nbattleconfig\": 9", "c_BattleConfig.BattleCfgData"},
    };
    for (const Case& each : cases) {
        // Each case spoils a fresh copy, so faults do not add up from one case to the next.
        TableDocuments documents = good;
        std::string& document = documents[each.asset];
        // Finds the first occurrence, and only that one is changed. If a table was edited and the
        // text is gone, the test stops here, the remaining cases do not run, and the text to be
        // updated is printed.
        const size_t place = document.find(each.text);
        ASSERT_NE(place, document.npos) << each.text;
        document.replace(place, each.text.size(), each.mistyped);
        StaticTables tables;
        // One slip can cause several faults, so the expected one only has to be among them.
        EXPECT_THAT(CheckDocuments(documents, tables), testing::Contains(HasSubstr(each.fault)))
            << each.mistyped;
    }
}

TEST(TableCheck, NobodyIsLeftAloneByTheGuidedTour) {
    const ContentPlan plan = ReadPlan(std::filesystem::path(SOURCE_DIR) / "content");
    TableDocuments documents = ReadTableDocuments(TABLES);
    // Reads the spoiled tour table into otherwise empty tables and checks it against the real
    // content plan. The text must occur in the table: if it does not, replace is given npos and
    // throws std::out_of_range.
    auto faultsWith = [&](const std::string& text, const std::string& mistyped) {
        std::string document = documents.at("c_tutorial");
        document.replace(document.find(text), text.size(), mistyped);
        StaticTables tables;
        std::string error;
        // EXPECT and not ASSERT, because the lambda returns a value and ASSERT would need one that
        // returns nothing.
        EXPECT_TRUE(
            std::ranges::find(GameTables(), "c_tutorial", &TableAsset::asset)->read(tables, document, &error))
            << error;
        return CheckTour(plan, tables);
    };
    // Names of marks may differ in upper and lower case. This also shows that the rest of the tour
    // has no fault, which the exact lists below rely on.
    EXPECT_THAT(faultsWith("GuildQuest", "guildquest"), testing::IsEmpty());
    // Each slip must bring exactly one fault. Renaming the key 7002 to 7999, for instance, must be
    // told as the missing step 7002 and as nothing else.
    for (const auto& [text, mistyped, fault] : std::vector<std::array<std::string, 3>>{
             {"GuildQuest", "GuildQuests", "marks anything as GuildQuests"},
             {"CookMake", "0", "waits for a touch on nothing"},
             {"HatcingTuto_01", "HatchingTuto_01", "no picture"},
             {"\"m_nsavepoint\": 1005", "\"m_nsavepoint\": 1004", "cannot go on"},
             {"\"7002\":", "\"7999\":", "lacks the step 7002"}})
        EXPECT_THAT(faultsWith(text, mistyped), testing::ElementsAre(HasSubstr(fault))) << mistyped;
}

TEST(LayoutCheck, FindsBarsWithoutTheirList) {
    const struct {
        const char* page;
        const char* fault;
    } cases[] = {
        {"<Object><ScrollView/><Use layout='ScrollBar'/></Object>", nullptr},
        {"<Object>\n<Label/><Use layout='ScrollBar'/></Object>", "Page.xml:2: ScrollBar"},
        {"<Object>\n<Use layout='MoreAside'/></Object>", "Page.xml:2: MoreAside"},
        {"<Object><Use layout='List'/><Use layout='OwnBar'/></Object>", nullptr},
        {"<Object>\n<Label/><Use layout='OwnBar'/></Object>", "Page.xml:2: ScrollBar"},
        {"<Use layout='Sheet'><Use layout='ScrollBar'/></Use>", nullptr},
        {"<Use layout='Sheet'><Label/>\n<Use layout='ScrollBar'/></Use>", "Page.xml:2: ScrollBar"},
        {"<Object><Use layout='Page'/></Object>", nullptr},  // another fault
    };
    for (const auto& [page, fault] : cases) {
        // OwnBar only wraps ScrollBar, so the fault names the ScrollBar inside it, at the line
        // where the page uses it. List and Sheet bring a ScrollView from another layout, which
        // must count as well as one written in the page. The page that uses itself must not trap
        // the check in a circle.
        const LayoutBook layouts(PlanOf({{"ScrollBar", "<Object><add.ScrollBar/></Object>"},
                                         {"MoreAside", "<Panel><add.MoreAside/></Panel>"},
                                         {"OwnBar", "<Use layout='ScrollBar'/>"},
                                         {"List", "<ScrollView/>"},
                                         {"Sheet", "<Sprite><Label/><Use layout='List'/></Sprite>"},
                                         {"Page", page}}));
        if (fault)
            EXPECT_THAT(CheckLists(layouts), testing::ElementsAre(HasSubstr(fault))) << page;
        else
            EXPECT_THAT(CheckLists(layouts), testing::IsEmpty()) << page;
    }
}

TEST(LayoutCheck, FindsObstaclesThatHideWhoIsBehindThem) {
    const struct {
        const char* thing;
        // An obstacle passes if Standing is on the same thing, be it written there or brought by
        // the layout in use, as with Tree. Picture is a Card without it and fails; GroundPaper
        // passes without it.
        bool hides;
    } cases[] = {
        {"<Card><add.Standing/>\n<add.Obstacle/></Card>", false},
        {"<Card>\n<add.Obstacle/></Card>", true},
        {"<Use layout='Picture'>\n<add.Obstacle/></Use>", true},
        {"<Use layout='Tree'>\n<add.Obstacle/></Use>", false},
        {"<GroundPaper>\n<add.Obstacle/></GroundPaper>", false},
    };
    for (const auto& [thing, hides] : cases) {
        const LayoutBook layouts(PlanOf({{"Picture", "<Card/>"},
                                         {"Tree", "<Card><add.Standing/></Card>"},
                                         {"Thing", "<Object>" + std::string(thing) + "</Object>"}}));
        if (hides)
            EXPECT_THAT(CheckScenery(layouts), testing::ElementsAre(HasSubstr("Thing.xml:2: "))) << thing;
        else
            EXPECT_THAT(CheckScenery(layouts), testing::IsEmpty()) << thing;
    }
}

TEST(LayoutCheck, FindsWindowsThatWouldStayBlackOrClosed) {
    // The same window is judged twice, since the two places want opposite things: a ScreenRoot is
    // needed in the menu and wrong in town. In the last two cases the main part is a child element
    // and not an added component, so it does not make the root a window.
    const struct {
        const char* window;
        const char* inMenu;  // the fault there
        const char* inTown;
    } cases[] = {
        {"<ScreenRoot><add.BagMain/></ScreenRoot>", nullptr, "Farm.xml:1: Farm has a ScreenRoot"},
        {"<Use layout='Window'><add.SmithMain/></Use>", "Farm.xml:1: Farm needs a ScreenRoot", nullptr},
        {"<ScreenRoot><BagMain/></ScreenRoot>", "no component of its root is a window", "has a ScreenRoot"},
        {"<Use layout='Window'><SmithMain/></Use>", "needs a ScreenRoot",
         "no component of its root is a window"},
    };
    for (const auto& [window, inMenu, inTown] : cases)
        for (const auto& [list, fault] : {std::pair("TopObject", inMenu), std::pair("LobbyScene", inTown)}) {
            // List names Farm in its _Windows attribute, and that makes Farm a window to be
            // checked. The element's own name, TopObject or LobbyScene, decides which rules hold.
            const LayoutBook layouts(PlanOf({{"Window", "<Panel/>"},
                                             {"Farm", window},
                                             {"List", "<" + std::string(list) + " _Windows='Farm'/>"}}));
            const std::vector<std::string> faults = CheckDoors(layouts);
            // A window can have two faults at once, such as a wrong root and no window component,
            // so others may stand beside the expected one.
            if (fault)
                EXPECT_THAT(faults, testing::Contains(HasSubstr(fault))) << list << window;
            else
                EXPECT_THAT(faults, testing::IsEmpty()) << list << window;
        }
}

TEST(TableCheck, EveryTextOfTheProgramIsTranslated) {
    StaticTables tables;
    // Only the string tables are read, as translations are looked up there. One that cannot be
    // read ends the test, or its texts would all be listed as untranslated.
    for (const TableAsset& table : StringTables()) {
        std::string error;
        ASSERT_TRUE(table.read(tables, ReadTableDocuments(TABLES).at(std::string(table.asset)), &error))
            << error;
    }
    EXPECT_THAT(ListUntranslated(SOURCE_DIR, tables), testing::IsEmpty());
}

TEST(TableCheck, ListsTextsOfTheCodeWithoutTranslation) {
    const TestFolder folder;
    // TestFolder only clears its path and does not create it, so the folder and src are both made
    // here.
    std::filesystem::create_directories(folder.path / "src");
    std::ofstream(folder.path / "src/a.cpp")
        << "// \"주석\"\nShow(\"없는 \"\n     \"글\\n\", \"ok\");\nShow(\"확인\");\n"
        << "Log::Error(\"고장\");\nMark(\"표\");  // not shown\n";
    std::ofstream(folder.path / "src/a.h") << "{Food, \"먹이\"}, {Ok, \"확인\"}\n";
    StaticTables tables;
    std::string error;
    ASSERT_TRUE(StringTables()[0].read(tables, R"({"TransStr1": {"확인": {"strDescEng": "OK"}}})", &error))
        << error;
    // Paths are told relative to the folder given, and the order counts: a.cpp before a.h. The \n
    // written as an escape in the source comes back as a real line break.
    EXPECT_THAT(ListUntranslated(folder.path, tables),
                testing::ElementsAre("src/a.cpp:2: 없는 글\n", "src/a.h:1: 먹이"));
}
