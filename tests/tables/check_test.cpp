#include <gmock/gmock.h>

#include "tools/check/documents.h"

using testing::HasSubstr;

namespace {

const std::filesystem::path TABLES = std::filesystem::path(SOURCE_DIR) / "content/tables";

}  // namespace

TEST(SampleTables, HaveNoFaults) {
    StaticTables tables;
    const TableDocuments documents = ReadTableDocuments(TABLES);
    EXPECT_THAT(CheckDocuments(documents, tables), testing::IsEmpty());
}

TEST(TableCheck, FindsWhatIsWrong) {
    const TableDocuments good = ReadTableDocuments(TABLES);
    // A text in a table, what somebody mistyped it as, and the fault that must be told.
    struct Case {
        std::string asset, text, mistyped, fault;
    };
    const Case cases[] = {
        {"c_pettable", "\"m_npetskill1\": 11310001", "\"m_npetskill1\": 11319999", "m_npetskill1 11319999"},
        {"c_pettable", "\"m_strpetico\"", "\"m_strpetcio\"", "no column m_strpetcio"},
        {"c_pettable", "\"m_nidx\": 100111", "\"m_nidx\": 100112", "not the key"},
        {"c_pettable", "\"m_bpetgrade\": 1", "\"m_bpetgrade\": \"1\"", "c_pettable.json"},
        {"c_pettable", "\"pettable\"", "\"petable\"", "no rows called petable"},
        {"c_skill_role", "\"type\": \"물리공격\"", "\"type\": \"물리 공격\"", "type cannot be"},
        {"c_stagetable", "\"m_nbattleconfig\": ", "\"m_nbattleconfig\": 9", "c_BattleConfig.BattleCfgData"},
    };
    for (const Case& each : cases) {
        TableDocuments documents = good;
        std::string& document = documents[each.asset];
        const size_t place = document.find(each.text);
        ASSERT_NE(place, document.npos) << each.text;
        document.replace(place, each.text.size(), each.mistyped);
        StaticTables tables;
        EXPECT_THAT(CheckDocuments(documents, tables), testing::Contains(HasSubstr(each.fault)))
            << each.mistyped;
    }
}
