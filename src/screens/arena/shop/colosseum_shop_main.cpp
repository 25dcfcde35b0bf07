/*
 * Runs the pages of the arena's shop. A chosen tab becomes a shop group, which goes to the
 * purchase flow and to the item list, and Frame answers the signals that come in later by
 * refreshing the list or showing the result of an exchange.
 */
#include "screens/arena/shop/colosseum_shop_main.h"

#include "ui/pieces/list/tab_bar.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/cook_material_popup.h"
#include "ui/shop/craft_result_popup.h"
#include "ui/shop/purchase_flow.h"

namespace ColosseumUI {

COMPONENT(ColosseumShopMain)

Data::SHOP_GROUP ColosseumShopMain::GetShopGroup(TAB_NAME tab) {
    using enum Data::SHOP_GROUP;
    // The tab's value is the index, so this order must follow TAB_NAME: LIMITED is 1 and gives
    // LIMITTED_HONOR_SHOP.
    constexpr Data::SHOP_GROUP GROUPS[] = {NORMAL_HONOR_SHOP, LIMITTED_HONOR_SHOP, TROPHY_SHOP};
    return GROUPS[static_cast<size_t>(tab)];
}

void ColosseumShopMain::Created() {
    _Tabs->again.Add({_Flow.get(), &PurchaseFlow::Retry});
    _Flow->refused.Add({_ItemList.get(), &CashShopUI::CashShopItemList::StopWaiting});
}

void ColosseumShopMain::Open() {
    Owner().SetActive(true);
    _Tabs->Open<TAB_NAME>({this, &ColosseumShopMain::OnChangeToggle});
}

void ColosseumShopMain::Close() {
    Owner().SetActive(false);
}

void ColosseumShopMain::OnChangeToggle(TAB_NAME tab) {
    _Flow->Show(GetShopGroup(tab));
    changeTab_ = tab != TAB_NAME::TROPHY;
    _ItemList->Open(GetShopGroup(tab), {_Flow.get(), &PurchaseFlow::Choose});
}

void ColosseumShopMain::Frame() {
    // The exchange hands over a change of tab once; further refreshes of the same page pass false.
    if (RefreshColosseumShop.Take()) _ItemList->RefreshItemList(std::exchange(changeTab_, false));
    if (RecvCraftResult.Take())
        _CraftResult->Open(_MaterialPopup->Recipe(), _MaterialPopup->MakeCount(), "교환 완료",
                           "을(를) 교환 하였습니다.");
}

}  // namespace ColosseumUI
