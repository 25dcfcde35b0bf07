/*
 * Turns a touch on an item into a change of the donation: what is in the donation list or already
 * picked is taken out, and what else can be donated is offered for choosing.
 */
#include "screens/guild/institution/donation/donate_item_list_mgr.h"

#include "screens/guild/institution/donation/guild_donate_main.h"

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
