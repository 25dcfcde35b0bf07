/*
 * Checks how the data manager translates texts, loads the enciphered tables and names the assets
 * that it wants. The tests hand it tables made by Enciphered, where a table that a test does not
 * supply holds an empty document. The manager is one shared instance with a static language and a
 * static list of untranslated texts. A test that needs a clean start therefore calls Delete,
 * itself or through LoadTables, before it initialises anything.
 */
#include <gmock/gmock.h>

#include "core/assets/asset_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "tests/tables/documents.h"

using testing::ElementsAre;

namespace {

const std::string TEXTS = R"({
    "TransStr1": {"불": {"strDescKr": "불", "strDescEng": "Fire"}, "반쪽": {"strDescKr": "반쪽", "strDescEng": ""}},
    "TransStr2": {"두 줄\n글": {"strDescKr": "두 줄\n글", "strDescEng": "Two\nlines"}},
    "chattaboo": {"7": {"m_strword": "zut"}, "1": {"m_strword": "flûte"}}})";
const std::string MORE_TEXTS = R"({
    "TransStr2": {"반쪽": {"strDescKr": "반", "strDescEng": "Half"}}})";

}  // namespace

TEST(DataManager, TranslatesThroughAllFourMapsAndRecordsWhatIsMissing) {
    struct Case {
        std::string language, source, shown;
    };
    // A language without texts of its own, such as "JA" or "", is shown the English ones. A text
    // found nowhere comes back as it was asked for, less its carriage returns.
    const Case cases[] = {
        {"KO", "불", "불"},
        {"EN", "불", "Fire"},
        {"JA", "불", "Fire"},
        {"", "불", "Fire"},
        {"EN", "반쪽", "Half"},               // empty in the first map
        {"EN", "두 줄\r\n글", "Two\nlines"},  // carriage returns do not count
        {"EN", "없는\r\n글", "없는\n글"},
    };
    for (const Case& each : cases) {
        LoadTables({{"c_ZStringTable", TEXTS}, {"c_ZTransStr1", MORE_TEXTS}}, each.language);
        EXPECT_EQ(DisplayText(each.source), each.shown) << each.language << " " << each.source;
    }
    // The last case asked for the same text with a carriage return. The list must still hold one
    // entry, with the line break written as a backslash and an n.
    DataManager::GetStr("없는\n글");
    ASSERT_EQ(DataManager::uistring.size(), 1u);
    EXPECT_EQ(DataManager::uistring.begin()->first, "없는\\n글");

    // With the entry from above these would make 10101; the list stops growing at 10000.
    for (int i = 0; i < 10100; ++i) DataManager::GetStr("남은 시간 " + std::to_string(i));
    EXPECT_EQ(DataManager::uistring.size(), 10000u) << "a run of countdowns must not fill the memory";
}

TEST(DataManager, ReadsAllTablesOnceAndRowsOutliveAReload) {
    const std::map<std::string, std::string> documents = {
        {"c_pettable", R"({"pettable": {"7": {"m_strpetname": "old"}}})"}};
    DataManager& tables = LoadTables(documents);
    ASSERT_TRUE(tables.isInit);
    // Reads the table from the manager at each call, so that it sees the one that is current after
    // a reload.
    auto find = [&](int key) { return FindRow(tables._PetTable, &JsonData::PetTable::pettable, key); };
    const auto old = find(7);
    ASSERT_TRUE(old);
    EXPECT_FALSE(find(8));

    const DataManager::TextMap newer =
        Enciphered({{"c_pettable", R"({"pettable": {"7": {"m_strpetname": "new"}}})"}});
    tables.Init(&newer);
    EXPECT_EQ(find(7), old) << "without Dispose nothing is read again";
    tables.Dispose();
    tables.Init(&newer);
    EXPECT_EQ(find(7)->m_strpetname, "new");
    // This row came from the table that was disposed of; whoever holds it must find it alive and
    // unchanged.
    EXPECT_EQ(old->m_strpetname, "old");

    DataManager::Delete();
    // A fresh instance has no tables before Init, and a search in a missing table finds nothing.
    EXPECT_FALSE(FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, 7));
}

TEST(DataManager, StopsAtADamagedTableAndReportsIt) {
    // Static, because the collector below captures nothing and could not reach a local variable.
    static std::vector<std::string> reports;
    reports.clear();
    faultCollector = [](const std::string& reason) { reports.push_back(reason); };

    DataManager::TextMap good = Enciphered({});
    struct Case {
        std::string what, text;
    };
    // The cases fail at different steps: a wrong key, a text that was never enciphered, JSON that
    // is cut short, and a string where a number belongs.
    const Case cases[] = {
        {"deciphers with no other table's key", *good.Get("c_petbook")},
        {"is not enciphered", "{}"},
        {"is no JSON", FileSaveLoad::Encrypt("{\"pettable\": {", NameKey("c_pettable"))},
        {"does not fit",
         FileSaveLoad::Encrypt(R"({"pettable": {"1": {"m_nidx": "x"}}})", NameKey("c_pettable"))},
    };
    for (const Case& each : cases) {
        reports.clear();
        DataManager::Delete();
        DataManager& tables = DataManager::Instance();
        DataManager::TextMap assets = good;
        assets["c_pettable"] = each.text;
        tables.Init(&assets);
        EXPECT_FALSE(tables.isInit) << each.what;
        EXPECT_FALSE(tables._StageTable) << "later tables are not read";
        ASSERT_EQ(reports.size(), 1u) << each.what;
        EXPECT_THAT(reports[0], testing::HasSubstr("c_pettable"));

        // The instance is the same and was not disposed of. Init reads again because the failed
        // try left isInit false.
        assets["c_pettable"] = *good.Get("c_pettable");
        tables.Init(&assets);
        EXPECT_TRUE(tables.isInit) << "the next try succeeds";
    }
    // A damaged text table is passed over.
    reports.clear();
    good["c_ZStringTable"] = "?";
    DataManager::Delete();
    DataManager::Instance().InitStrTable(&good);
    EXPECT_TRUE(DataManager::Instance().isInitStrTable);
    EXPECT_EQ(reports.size(), 1u);
    EXPECT_EQ(DisplayText("불"), "불");
    // The collector is global and would go on gathering the faults of later tests.
    faultCollector = nullptr;
}

TEST(DataManager, AsksForTheAssetsBundleByBundle) {
    std::vector<std::string> bundles;
    const std::vector<AssetData> list = DataManager::GetLoadAssetList();
    // Notes a name only where the bundle changes, so a bundle whose assets do not stand together
    // would appear twice and fail the comparison.
    for (const AssetData& asset : list)
        if (bundles.empty() || bundles.back() != asset.assetBundleName)
            bundles.push_back(asset.assetBundleName);
    EXPECT_THAT(bundles, ElementsAre("db_often", "db_sometimes", "db_skill", "db_tutorial"));
    EXPECT_EQ(list.size(), 33u);
    EXPECT_EQ(GameTables().size(), 34u);
}
