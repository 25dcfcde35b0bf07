/*
 * Checks the answers of table rows that nobody would guess from the columns. Rows are read from
 * small JSON texts that name just the columns in question, and the others keep their defaults.
 * BattleCfgData needs a second step, Init, which links it to rows of other tables.
 */
#include <gtest/gtest.h>

#include "core/texts/text.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/tables/rows/stages.h"
#include "engine/record/json.h"

using namespace JsonData;
using Data::ITEM_TYPE;

namespace {

template <class Row>
Row Read(const std::string& json) {
    Row row;
    std::string error;
    // A text that does not fit is reported here, but the test goes on with the row as far as it
    // was read.
    EXPECT_TRUE(ReadJson(json, row, &error)) << error;
    return row;
}

}  // namespace

// Most answers follow from the columns; these are the ones that do not.
TEST(Rows, AnswerOtherwiseThanTheirColumnsSay) {
    EXPECT_EQ(Read<ConsumItemData>(R"({"m_bttier": 3})").GetTier(), 0);
    EXPECT_EQ(Read<CookItemData>(R"({"m_bttier": 3, "nMoneyType": 2})").GetTier(), 3);
    EXPECT_EQ(Read<CookLabData>(R"({"m_nitemtype": 101, "m_nitemtype1": 401})").GetItemType(),
              ITEM_TYPE::COOK);
    EXPECT_EQ(Read<Monster>(R"({"m_btmpuse": 4})").GetRace(), 4);
    EXPECT_EQ(Read<PetTableData>(R"({"m_btmpuse": 4, "m_brace": 5})").GetRace(), 5);

    // The count in the column is passed over for a fixed 1, and the row's index serves as its
    // slot.
    const auto smith = Read<BlackSmithShopData>(R"({"m_nidx": 8, "m_nitemcnt": 5})");
    EXPECT_EQ(smith.GetItemCount(), 1);
    EXPECT_EQ(smith.GetShopSlot(), 8);
    EXPECT_EQ(smith.GetEnableCount(), -1);
    EXPECT_EQ(Read<BoxShopData>(R"({"m_nitemcnt": 5})").GetItemCount(), 5);
    EXPECT_EQ(Read<HatchingStoneShopData>(R"({"m_nitemcnt": 5})").GetItemCount(), 1);
    EXPECT_EQ(PackageShopData().GetItemType(), ITEM_TYPE::PACKAGE);

    const auto cook = Read<DailyCookData>(R"({"nItemType": 206, "nItemIdx": 20600001, "m_nslot": 2})");
    // The item columns hold the price here, not the goods, so the type comes back as money and the
    // item itself stays unset.
    EXPECT_EQ(cook.GetMoneyType(), ITEM_TYPE::ETC_MATERIAL);
    EXPECT_EQ(cook.GetItemType(), ITEM_TYPE(-1));
    EXPECT_EQ(cook.GetItemCount(), 0);

    const auto sub = Read<SubQuestData>(R"({"m_bitemtype3": 3, "m_ncontributepoint3": 50})");
    // The getters ending in 2 read the columns ending in 3. With type 3 the 50 points are money,
    // so there is no item type.
    EXPECT_EQ(sub.GetRewardMoney_2(), 50);
    EXPECT_EQ(sub.GetRewardItemType_2(), 0);
}

TEST(Rows, PutThePlayersNameIntoTexts) {
    SetTextSource({nullptr, nullptr, [] { return std::string("민지"); }});
    AssignmentListData row;
    row.strDetailExplain = "{user}, 안녕 {user}!";
    EXPECT_EQ(row.GetQuestContent(), "민지, 안녕 민지!");
    // The source is global; later tests must not get this name.
    SetTextSource({});
}

TEST(BattleCfgData, LinksItsFourRowsAndBearsMissingOnes) {
    const auto config = Read<BattleConfig>(R"({
        "BattleCfgData": {"100001": {"nBasicCfgIdx": 1, "nSummonCfgIdx": 9}},
        "BasicCfg": {"1": {"nTurn": 450000}}, "SummonCfg": {"1": {"fWolf": 2}}})");
    // A copy, because Init changes the row while the config is const.
    BattleCfgData row = *config.BattleCfgData.Get(100001);
    EXPECT_FALSE(row.GetBasic());
    row.Init(config);
    EXPECT_EQ(row.GetBasic()->nTurn, 450000);
    // There is no summon row 9. The link then leads to a row of defaults, with fWolf 0, and not to
    // row 1 with its 2.
    ASSERT_TRUE(row.GetSummon());
    EXPECT_EQ(row.GetSummon()->fWolf, 0);
}
