#pragma once

#include "ui/items/list/list_item_mgr_base.h"

// The items of the kit's window: equipment is sold by the piece, everything else some of one stack.
class KitListMgr : public ListItemMgrBase {
public:
    void Follow(ItemTab tab);
    ItemPortrait* First() const { return View()->First(); }

private:
    Ref<ItemSellPopupCount> _SellPieces, _SellStack;

    FIELDS_OF(KitListMgr, ListItemMgrBase, _SellPieces, _SellStack)
    ACTIONS_OF(KitListMgr, ListItemMgrBase, ShowSellPopup)
};
