#pragma once

#include "data/model/progress/shop_data.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "signals/battle.h"

class CookMaterialPopup;
class CraftResultPopup;
class PurchaseFlow;
class TabBar;
namespace CashShopUI {
class CashShopItemList;
}  // namespace CashShopUI

namespace ColosseumUI {

// The shop on the last page of the arena's window: goods for points of honour, and a counter where trophies
// are exchanged.
class ColosseumShopMain : public Component, public ColosseumShopMainSignals {
public:
    enum class TAB_NAME { NORMAL, LIMITED, TROPHY };

    // On its first page.
    void Open();
    void Close();
    static Data::SHOP_GROUP GetShopGroup(TAB_NAME tab);

    void Created() override;
    void Frame() override;

private:
    void OnChangeToggle(TAB_NAME tab);

    bool changeTab_ = false;  // its offers are on their way

    Ref<TabBar> _Tabs;
    Ref<PurchaseFlow> _Flow;
    Ref<CashShopUI::CashShopItemList> _ItemList;
    Ref<CookMaterialPopup> _MaterialPopup;
    Ref<CraftResultPopup> _CraftResult;

    FIELDS(ColosseumShopMain, _Tabs, _Flow, _ItemList, _MaterialPopup, _CraftResult)
};
ENUM_NAMES(ColosseumShopMain::TAB_NAME, {NORMAL, "상품"}, {LIMITED, "한정"}, {TROPHY, "트로피"})

}  // namespace ColosseumUI
