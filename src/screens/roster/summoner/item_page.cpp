#include "screens/roster/summoner/item_page.h"

#include "data/model/user_data.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/list/list_item_mgr_base.h"

namespace SummonerInfoUI {

COMPONENT(ItemPage)

void ItemPage::Show(ItemTab tab) {
    Owner().Get<ItemListView>()->InitListView(tab);
    Owner().Get<ListItemMgrBase>()->SetShowTooltip(true, ItemTooltip::TYPE::NORMAL, true, true);
    _LimitValue->SetText(CapacityText(tab, Data::UserData::Instance()));
}

}  // namespace SummonerInfoUI
