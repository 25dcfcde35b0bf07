/*
 * Turns a recipe and the chosen materials into an order and posts it with the command of its
 * counter. Make only builds the order; Send calls it and then picks the command by the recipe's
 * shop group.
 */
#include "ui/shop/craft_order.h"

#include "data/tables/rows/shops.h"
#include "net/http_manager.h"

namespace {
constexpr int COOKING = 300, EXCHANGE = 900;  // kinds of order
}

ItemCombineLab CraftOrder::Make(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials) {
    // Without a table row the index is 0.
    ItemCombineLab order{.nCookItemIdx = recipe.cookLabTableData ? recipe.cookLabTableData->m_nidx : 0,
                         .nCookItemCnt = makeCount,
                         .btKind = recipe.shopGroup == Data::SHOP_GROUP::COOKLAB ? COOKING : EXCHANGE};
    // Materials stay under their place. A place filled with 3 of one item and 2 of another gets
    // two entries.
    for (const auto& [place, chosen] : materials) {
        std::vector<ItemCombineList>& list = order.list[place];
        for (const MaterialInfo& each : chosen) list.push_back({each.materialIdx, each.count});
    }
    return order;
}

void CraftOrder::Send(const CookLabData& recipe, int makeCount, const MaterialInfoList& materials) {
    const ItemCombineLab order = Make(recipe, makeCount, materials);
    switch (recipe.shopGroup) {
        case Data::SHOP_GROUP::BLACK_SHOP:
            return HttpManager::SendPost(P_ITEM_COMBINE_BLACK_SHOP{order}, LoadingOption::Full);
        case Data::SHOP_GROUP::TROPHY_SHOP:
            return HttpManager::SendPost(P_ITEM_COMBINE_TROPHY_SHOP{order}, LoadingOption::Full);
        // The cook lab, and any group not named above.
        default:
            return HttpManager::SendPost(P_ITEM_COMBINE_LAB{order}, LoadingOption::Full);
    }
}
