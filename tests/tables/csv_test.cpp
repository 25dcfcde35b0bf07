/*
 * Feeds the CSV reader short hand-written texts and checks that odd line ends, repeated rows and
 * unreadable columns give plain defaults instead of failures.
 */
#include <gtest/gtest.h>

#include "core/kinds.h"
#include "data/csv/item_lists.h"

TEST(Csv, ReadsListsWrittenByHand) {
    // Line ends are mixed on purpose. The lines that start with "#" or ";" and the one without a
    // number give no row, which leaves 7 and 9.
    const CSV::EquipItemCSV items(
        "# idx|name\r\n"
        "7|\"a\\b\"|3|1|10|1|6|99\n\r"
        ";8|off\r"
        "|no number\n"
        "9|short\n"
        "7|again|x|2");
    ASSERT_EQ(items._Dic.size(), 2u);
    EXPECT_EQ(items._Dic.begin()->first, 7) << "a row that comes again keeps its place";
    const CSV::C_EquipItem& again = *items._Dic.Get(7);
    EXPECT_EQ(again.name, "again");
    // The "x" is no number and reads as 0; the 3 of the first row 7 does not survive.
    EXPECT_EQ(again.tier, 0);
    EXPECT_EQ(again.classify, 2);
    EXPECT_EQ(items._Dic.Get(9)->uniqueItemNo, 0);
}

TEST(Csv, PopsColumnByColumn) {
    CSV::CSVData row({"12", "1.5", "\"\"a\\b\"", "normal", "", "unheard of", "4x"});
    EXPECT_EQ(row.PopInt(), 12);
    EXPECT_EQ(row.PopFloat(), 1.5f);
    // Quotes and the backslash are dropped.
    EXPECT_EQ(row.PopString(), "ab");
    EXPECT_EQ(row.PopEnum<Data::Grade>(), Data::Grade::NORMAL);
    EXPECT_EQ(row.PopEnum<Data::Grade>(), Data::Grade::NONE);
    EXPECT_EQ(row.PopEnum<Data::Grade>(), Data::Grade::NONE);
    EXPECT_EQ(row.PopInt(), 0);
    EXPECT_EQ(row.PopInt(), 0) << "beyond the last column";
}
