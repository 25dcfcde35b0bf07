/*
 * Runs the tabs of the guild's shop. A change of tab points the purchase flow and the item list at
 * the same shop group; the list reports a choice to the flow, and the flow reports a refusal back
 * to the list. Frame waits for the refresh signal before it updates names, timers, flow and list.
 */
#include "screens/guild/institution/shop/guild_shop_main.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/scene/object.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/purchase_flow.h"

namespace GuildUI {

COMPONENT(GuildShopMain)

using Data::SHOP_GROUP;

SHOP_GROUP GuildShopMain::GetShopGroup(TAB_NAME tab) {
    // In the order of TAB_NAME, whose value is the index; a new tab needs its entry at the same
    // position.
    constexpr SHOP_GROUP GROUPS[] = {SHOP_GROUP::CONTRIBUTION, SHOP_GROUP::SPECIAL, SHOP_GROUP::RANDOM};
    return GROUPS[static_cast<size_t>(tab)];
}

void GuildShopMain::Created() {
    _Tabs->again.Add({_Flow.get(), &PurchaseFlow::Retry});
    _Flow->refused.Add({_ItemList.get(), &CashShopUI::CashShopItemList::StopWaiting});
}

void GuildShopMain::Refresh() {
    SetShopTabData();
    _Tabs->Open<TAB_NAME>({this, &GuildShopMain::OnChangeToggle}, activeTab_);
}

void GuildShopMain::OnChangeToggle(TAB_NAME tab) {
    activeTab_ = tab;
    isNew_ = true;
    _Flow->Show(GetShopGroup(tab));
    _ItemList->Open(GetShopGroup(tab), {_Flow.get(), &PurchaseFlow::Choose});
}

void GuildShopMain::Frame() {
    if (!RefreshGuildShop.Take()) return;
    SetShopTabData();
    _Flow->Refresh();
    // Read and cleared in one step, so a second refresh of the same tab is not taken for new
    // offers.
    _ItemList->RefreshItemList(std::exchange(isNew_, false));
}

// The names of the shops, and how long the rare things will be there.
void GuildShopMain::SetShopTabData() {
    for (TAB_NAME tab : EnumValues<TAB_NAME>())
        if (const auto shop =
                FindRow(DataManager::Instance()._GlobalConfigureTable,
                        &JsonData::GlobalConfigureTable::shopconfig, static_cast<int>(GetShopGroup(tab))))
            _Tabs->SetName(tab, shop->m_strshopname);
    const auto* special = Data::UserData::Instance()._ShopList.Get(SHOP_GROUP::SPECIAL);
    // The shop knows a remaining time, while the timers want an end, hence the server's time is
    // added.
    for (const Ref<Countdown>& timer : _SpecialTimer)
        if (special)
            timer->Start(Data::GlobalData::Instance()->GetServerTime() + (*special)->RemainRefreshTime());
}

}  // namespace GuildUI
