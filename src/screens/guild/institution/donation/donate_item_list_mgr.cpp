#include "screens/guild/institution/donation/donate_item_list_mgr.h"

#include "screens/guild/institution/donation/guild_donate_main.h"
#include "ui/items/popups/item_result_popup.h"
#include "ui/items/popups/item_sell_popup_count.h"
#include "ui/items/popups/sell_confirm_popup.h"

namespace GuildUI {

COMPONENT(DonateItemListMgr)

void DonateItemListMgr::ItemTouch(const ItemRef& itemData) {
    ListItemMgrBase::ItemTouch(itemData);
    if (!_GuildDonateMain) return;
    if (ListState() == STATE::DONATE_REMOVE || View()->pick.Has(itemData->UIdx()))
        _GuildDonateMain->RemoveDonateItem(itemData);
    else if (ListState() == STATE::DONATE_ADD && CanDonate(*itemData))
        _GuildDonateMain->ChooseItem(itemData);
}

}  // namespace GuildUI
