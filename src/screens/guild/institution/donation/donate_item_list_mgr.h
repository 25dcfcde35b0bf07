#pragma once

#include "ui/items/list/list_item_mgr_base.h"

namespace GuildUI {

class GuildDonateMain;

// Moves things between what the player owns and what is to be donated.
class DonateItemListMgr : public ListItemMgrBase {
public:
    void ItemTouch(const ItemRef& itemData) override;

    Ref<GuildDonateMain> _GuildDonateMain;

private:
    FIELDS_OF(DonateItemListMgr, ListItemMgrBase)
};

}  // namespace GuildUI
