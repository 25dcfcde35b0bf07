#pragma once

#include "data/model/progress/shop_data.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "signals/craft.h"
#include "ui/topbar/stack_window.h"

class CookMaterialPopup;
class CraftResultPopup;
class PurchaseFlow;
class TabBar;

namespace CashShopUI {

class CashShopItemList;
class LavelUpPackPopup;
class MonthlyItemPopup;

// The shop of the town: currencies, rare things and packages for money, and a black market where things are
// made out of others.
class CashShopMain : public StackWindow, public CashShopMainSignals {
public:
    enum class TAB_NAME { MONEY, SPECIAL, PACKAGE, LIMITED, STONE, BLACK };

    // With a step on its first page, else on the one that was left.
    void Open(bool isAddBackStep) override;
    void Enter(WindowPage page) override;

    static Data::SHOP_GROUP GetShopGroup(TAB_NAME tab);

    void Created() override;
    void Shown() override { RefreshCashShop.Raise(); }
    void Frame() override;

private:
    std::string Title() const override { return "상점"; }
    void OpenOn(TAB_NAME tab);

    void OnChangeToggle(TAB_NAME tab);
    void OpenBuyPopup(const ShopItemInfo& item);
    void OpenGachaRate();

    bool changeTab_ = false;  // its offers are on their way

    Ref<TabBar> _Tabs;
    Ref<PurchaseFlow> _Flow;
    Ref<CashShopItemList> _CashShopItemList;
    Ref<CookMaterialPopup> _CookMaterialPopup;
    Ref<CraftResultPopup> _CraftResult;
    Ref<MonthlyItemPopup> _MontlyItemPopup;
    Ref<LavelUpPackPopup> _LevelUpPackPopup;

    FIELDS(CashShopMain, _Tabs, _Flow, _CashShopItemList, _CookMaterialPopup, _CraftResult, _MontlyItemPopup,
           _LevelUpPackPopup)
    ACTIONS(CashShopMain, OpenGachaRate)
};
ENUM_NAMES(CashShopMain::TAB_NAME, {MONEY, "재화"}, {SPECIAL, "특별"}, {PACKAGE, "패키지"}, {LIMITED, "한정"},
           {STONE, "달돌"}, {BLACK, "암시장"})

}  // namespace CashShopUI
