/*
 * Runs the shop window: it picks the tab to open on, points the purchase flow and the list of
 * offers at that tab's group, and redraws when signals come in. Each change of tab passes through
 * OnChangeToggle, and Frame later uses the changeTab_ it leaves behind. A touched offer ends up in
 * the popup of a running pass or in the purchase flow.
 */
#include "screens/craft/shop/cash_shop_main.h"

#include <algorithm>

#include "data/model/progress/shop_rules.h"
#include "engine/scene/object.h"
#include "screens/craft/shop/shop_info_popups.h"
#include "ui/menu/links.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/cook_material_popup.h"
#include "ui/shop/craft_result_popup.h"
#include "ui/shop/purchase_flow.h"

namespace CashShopUI {

COMPONENT(CashShopMain)

Data::SHOP_GROUP CashShopMain::GetShopGroup(TAB_NAME tab) {
    using enum Data::SHOP_GROUP;
    // Indexed by the value of the tab, so the order must follow TAB_NAME: STONE is 4 and gives
    // STONE_SHOP.
    constexpr Data::SHOP_GROUP GROUPS[] = {MONEY_SHOP,   SPECIAL_SHOP, PACKAGE_SHOP,
                                           LIMITED_SHOP, STONE_SHOP,   BLACK_SHOP};
    return GROUPS[static_cast<size_t>(tab)];
}

void CashShopMain::Created() {
    _Tabs->again.Add({_Flow.get(), &PurchaseFlow::Retry});
    _Flow->refused.Add({_CashShopItemList.get(), &CashShopItemList::StopWaiting});
    _CashShopItemList->SetDetail({_LevelUpPackPopup.get(), &LavelUpPackPopup::Open});
}

void CashShopMain::Open(bool isAddBackStep) {
    if (isAddBackStep)
        OpenOn(TAB_NAME::SPECIAL);
    else
        StackWindow::Open(false);
}

// Those who are short of money come for currencies, also from another page.
void CashShopMain::Enter(WindowPage page) {
    const int item = wantedItem.Take();
    _Flow->Want(item);
    if (page == WindowPage::Money) return OpenOn(TAB_NAME::MONEY);
    const auto tabs = EnumValues<TAB_NAME>();
    // The first tab in enum order that can sell the item wins. Without a wanted item (0 or less)
    // nothing matches, and SPECIAL opens.
    const auto sells = std::ranges::find_if(
        tabs, [item](TAB_NAME tab) { return item > 0 && ShopRules::CanSell(GetShopGroup(tab), item); });
    OpenOn(sells != tabs.end() ? *sells : TAB_NAME::SPECIAL);
}

void CashShopMain::OpenOn(TAB_NAME tab) {
    StackWindow::Open(true);
    _Tabs->Open<TAB_NAME>({this, &CashShopMain::OnChangeToggle}, tab);
}

void CashShopMain::OnChangeToggle(TAB_NAME tab) {
    const Data::SHOP_GROUP group = GetShopGroup(tab);
    _Flow->Show(group);
    changeTab_ = tab != TAB_NAME::BLACK;
    _CashShopItemList->Open(group, {this, &CashShopMain::OpenBuyPopup});
}

void CashShopMain::Frame() {
    // The question is tested first, so the signal stays raised while the flow is asking and is
    // taken in a later frame. The exchange hands a tab change to one refresh only.
    if (!_Flow->IsAsking() && RefreshCashShop.Take())
        _CashShopItemList->RefreshItemList(std::exchange(changeTab_, false));
    if (RecvCraftResult.Take())
        _CraftResult->Open(_CookMaterialPopup->Recipe(), _CookMaterialPopup->MakeCount());
}

void CashShopMain::OpenBuyPopup(const ShopItemInfo& item) {
    if (ShopRules::IsRunningPass(item)) return _MontlyItemPopup->Open(item);
    _Flow->Choose(item);
}

void CashShopMain::OpenGachaRate() {
    Links::OpenArticle("chanceinfo");
}

}  // namespace CashShopUI
