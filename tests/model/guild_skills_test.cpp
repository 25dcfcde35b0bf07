/*
 * Checks what guild skills and skill points cost, when a skill may be raised and where it stands
 * in the tree. The number of affordable steps is worked out first and then handed to the pricing
 * function, so the pairs are tested together. Skills are built from table rows made in the code,
 * each with a learned level, and the tree rules look up the skill before by its index.
 */
#include <gtest/gtest.h>

#include "data/model/progress/guild_skill_rules.h"
#include "data/tables/rows/quests.h"

using namespace GuildSkillRules;
using JsonData::GuildSkillPassiveData;

namespace {

GuildSkillPassiveData Row(int index, int most, int price = 10) {
    GuildSkillPassiveData row;
    row.m_nidx = index;
    row.mn_bmaxskilllv = most;
    row.mn_bneedskillpoint = price;
    return row;
}

// The row is taken by value, so a caller can build several skills from one row without their
// sharing it.
std::shared_ptr<GuildSkillData> Learned(GuildSkillPassiveData row, int level) {
    auto skill = std::make_shared<GuildSkillData>();
    skill->SkillTableData = std::make_shared<GuildSkillPassiveData>(std::move(row));
    skill->Level = level;
    return skill;
}

}  // namespace

TEST(GuildSkillPrices, EachLevelCostsAsMuchMoreAsTheFirst) {
    // Level n costs n times the base price: from level 2, levels 3 and 4 cost 30 + 40 = 70. At
    // least one level is offered even when 20 points cannot pay its 30, so affordable alone does
    // not prove that the points suffice. From level 8 only two levels remain below the limit of
    // 10.
    const struct {
        int level, most;
        int64_t points;
        int affordable;
        int64_t price;
    } cases[] = {{2, 10, 70, 2, 70},
                 {2, 10, 69, 1, 30},
                 {2, 10, 20, 1, 30},
                 {8, 10, 9000, 2, 190},
                 {0, 10, 550, 10, 550}};
    for (const auto& each : cases) {
        const auto skill = Learned(Row(5100101, each.most), each.level);
        EXPECT_EQ(AffordableLevels(*skill, each.points), each.affordable) << each.level << " " << each.points;
        EXPECT_EQ(PriceOfLevels(*skill->SkillTableData, each.level, each.affordable), each.price);
    }
    // 2'000'000'000 × (1 + 2) does not fit into 32 bits, so the sum has to be made in 64.
    EXPECT_EQ(PriceOfLevels(Row(1, 9, 2'000'000'000), 0, 2), 6'000'000'000);
}

TEST(GuildSkillPrices, PointsGetDearerWithEachPurchase) {
    JsonData::GuildSkillTable table;
    // Rows 1 to 5 cost -100, 0, 100, 200 and 300. With two points already bought, counting starts
    // at row 3, and the first two rows would spoil the sum if they were included.
    for (int i = 1; i <= 5; ++i) table.buyskillpoint[i].m_nneeddonepoint = (i - 2) * 100;
    // Again at least one is offered, even for 99. With 300 one can pay 100 + 200, and the table
    // ends after three more however much is left.
    const struct {
        int64_t contribution;
        int affordable;
        int64_t price;
    } cases[] = {{99, 1, 100}, {250, 1, 100}, {300, 2, 300}, {600, 3, 600}, {99'999, 3, 600}};
    for (const auto& each : cases) {
        EXPECT_EQ(AffordablePoints(table, 2, each.contribution), each.affordable) << each.contribution;
        EXPECT_EQ(PriceOfPoints(table, 2, each.affordable), each.price);
    }
}

TEST(GuildSkillTree, OpensByTheSummonersLevelAndTheSkillBefore) {
    GuildSkillPassiveData second = Row(5100201, 5);
    second.mn_bneedsmlevel = 4;
    second.mn_nneedskillidx = 5100101;
    second.mn_bneedskilllv = 2;
    // Varies only the summoner's level and the level of the skill before; 4 and 2 are the least
    // that suffice.
    auto canRaise = [&](int summoner, int before) {
        return CanRaise(*Learned(second, 0), summoner, {{5100101, Learned(Row(5100101, 5), before)}});
    };
    EXPECT_TRUE(canRaise(4, 2));
    EXPECT_FALSE(canRaise(3, 2));
    EXPECT_FALSE(canRaise(4, 1));
    EXPECT_FALSE(CanRaise(*Learned(second, 0), 4, {})) << "nobody knows the skill before";
    EXPECT_TRUE(CanRaise(*Learned(Row(1, 5), 0), 1, {}));
    EXPECT_FALSE(CanRaise(*Learned(Row(1, 0), 0), 1, {})) << "it has no levels";
}

TEST(GuildSkillTree, GrowsToTheRightWithTheSummonersLevel) {
    // Every skill with one before it stands one column further right than that one: 5 is in column
    // 2, so 6 goes to 3 and 8 to 4. Skills 2 and 7 have none before them and still do not fall
    // back to column 0.
    const struct {
        int index, level, row, before, column;
    } cases[] = {
        {1, 1, 3, 0, 0},  {2, 2, 0, 0, 1},  {3, 4, 1, 1, 1},
        {4, 8, 0, 2, 2},  {5, 9, 1, 3, 2},  {6, 10, 4, 5, 3},  // it cannot stand above the one before it
        {7, 11, 2, 0, 3}, {8, 12, 4, 6, 4},
    };
    GuildSkillRules::Skills skills;
    for (const auto& each : cases) {
        GuildSkillPassiveData row = Row(each.index, 5);
        row.mn_bneedsmlevel = each.level;
        row.m_biconloca = each.row;
        row.mn_nneedskillidx = each.before;
        skills[each.index] = Learned(row, 0);
    }
    const OrderedMap<int, int> columns = ColumnsOf(skills);
    for (const auto& each : cases) EXPECT_EQ(*columns.Get(each.index), each.column) << each.index;
}
