#include <map>

#include "data/model/items/alchemy_costs.h"
#include "data/tables/rows/items.h"
#include "net/commands/craft.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/sandbox/commands.h"

using testing::SizeIs;

namespace {

TEST_F(CommandTest, TheCauldronMeltsPetEquipment) {
    player.Change([](GameAccount& account) { account.user.gold = 10'000'000; });
    std::vector<EquipAlchemyData> pieces;
    for (int i = 0; i < 5; ++i) pieces.push_back({OwnPetEquipment(32104001, 0, 2), 32104001, 2});
    Refused(P_ITEM_PET_EQUIP_ALCHEMY{pieces}, ERR_NOT_ENOUGH_CASH);  // no stones
    Own(20610030, 4);
    constexpr size_t FULL = 300;
    player.Change([](GameAccount& account) {
        auto& bag = account.bag.pet_item;
        bag.resize(bag.size() + FULL);
    });
    const auto composed = player.Ask<P_ITEM_PET_EQUIP_ALCHEMY_RESULT>(P_ITEM_PET_EQUIP_ALCHEMY{pieces});
    EXPECT_EQ(composed.success, 1) << "five pieces always succeed";
    EXPECT_EQ(composed.stack_item->cnt, 0) << "grade 2 x (tier 4 - 3) x 2 stones";
    EXPECT_EQ(composed.user_info->gold, 10'000'000 - 64 * 40);
    EXPECT_THAT(player.Account().bag.pet_item, SizeIs(FULL + 1)) << "what comes of several needs no room";
    player.Change([](GameAccount& account) { account.bag.pet_item.clear(); });

    const int64_t target = OwnPetEquipment(32101001, 0);
    pieces.clear();
    for (int i = 0; i < 3; ++i) pieces.push_back({OwnPetEquipment(32101001, 0), 32101001, 1});
    const auto softened =
        player.Ask<P_ITEM_PET_EQUIP_SOFTEN_RESULT>(P_ITEM_PET_EQUIP_SOFTEN{{target, 32101001, 1}, pieces});
    EXPECT_NE(softened.pet_equip_item->main1_value, 10000) << "its lines are new";
    const auto broken = player.Ask<P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT>(
        P_ITEM_PET_EQUIP_DISASSEMBLE{{{target, 32101001, 1}}});
    EXPECT_THAT(*broken.add_items, SizeIs(1));
    Refused(P_ITEM_PET_EQUIP_DISASSEMBLE{{{target, 32101001, 1}}}, ERR_EXISTS_EQUIP_ITEM);

    // All that the window promises, each time: fusing stones come from nowhere else.
    for (const auto& [index, row] : SampleTables()._EquipItems->equippetitems) {
        if (row.m_bttier < 4) continue;
        const AlchemyCosts::Piece piece{row.nNamedType, row.m_bttier, 1};
        std::map<int, int64_t> promised, gained;
        for (const auto& good :
             AlchemyCosts::DisassembleYield(*SampleTables()._EquipItems, {&piece, 1}).materials)
            promised[good.item] += good.count;
        const P_ITEM_PET_EQUIP_DISASSEMBLE apart{{{OwnPetEquipment(index, 0), index, 1}}};
        const auto result = player.Ask<P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT>(apart);
        for (const ItemListInfo& good : *result.add_items) gained[good.item_sidx] += good.item_cnt;
        EXPECT_EQ(gained, promised) << index;
        EXPECT_EQ(gained[20610030], row.m_bttier - 3) << index;
    }
}

}  // namespace
