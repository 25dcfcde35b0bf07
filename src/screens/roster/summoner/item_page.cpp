/*
 * Sets up the tooltips of the list on its own object once, and fills that list anew for each tab
 * shown.
 */
#include "screens/roster/summoner/item_page.h"

#include "ui/items/list/list_item_mgr_base.h"

namespace SummonerInfoUI {

COMPONENT(ItemPage)

void ItemPage::Created() {
    Owner().Get<ListItemMgrBase>()->SetShowTooltip(true, ItemTooltip::TYPE::NORMAL, true, true);
}

void ItemPage::Show(ItemTab tab) {
    Owner().Get<ItemListView>()->InitListView(tab);
}

}  // namespace SummonerInfoUI
