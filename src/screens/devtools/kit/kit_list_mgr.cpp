/*
 * Chooses the sell popup by tab, stack for CONSUM and MATERIAL and pieces otherwise, after closing
 * the open one.
 */
#include "screens/devtools/kit/kit_list_mgr.h"

#include "ui/items/popups/item_sell_popup_count.h"

COMPONENT(KitListMgr)

void KitListMgr::Follow(ItemTab tab) {
    CloseSellPopup();
    const bool isStacks = tab == ItemTab::CONSUM || tab == ItemTab::MATERIAL;
    _ItemSellPopup = isStacks ? _SellStack : _SellPieces;
    SetShowTooltip(true, ItemTooltip::TYPE::NORMAL, false, true);
}
