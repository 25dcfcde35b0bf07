#pragma once

#include "data/model/progress/material_choice.h"
#include "data/model/progress/shop_data.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "signals/craft.h"
#include "ui/topbar/stack_window.h"

class CellGrid;
class CookingPopup;
class CookLabItem;
class CookMaterialPopup;
class CraftResultPopup;
class Label;
class PurchaseFlow;
class TabBar;
namespace CashShopUI {
class CashShopItemList;
}  // namespace CashShopUI

// The town's kitchen: dishes are made here by recipe, and materials, finished dishes and festive food are
// sold.
class CookLabMain : public StackWindow, public CookLabMainSignals {
public:
    enum class TAB_NAME { CRAFT, MATERIAL, FINISHED, DAILY };

    void Enter(WindowPage page) override;
    // On the page of festive food.
    void OpenCookBuffShop();

    static Data::SHOP_GROUP GetShopGroup(TAB_NAME tab);

    void Created() override;
    void Frame() override;

private:
    std::string Title() const override { return "요리 연구소"; }
    void Refresh() override;

    void OnChangeToggle(TAB_NAME tab);
    void ShowRecipe(CookLabItem& cell, int index);
    void OpenCraftPopup(int index);
    void ShowTickets();
    // All of them, with the first one open.
    void ShowRecipes();
    CookLabData RecipeAt(int index) const;

    TAB_NAME entry_ = TAB_NAME::CRAFT;  // that the window opens on
    std::vector<ShopItemInfo> recipes_;
    int open_ = 0;  // of the recipes

    Ref<TabBar> _Tabs;
    Ref<Object> _Kitchen, _Counter;  // where dishes are made, and where things are sold
    Ref<CellGrid> _Recipes;
    Ref<CookingPopup> _CookingPopup;
    Ref<CookMaterialPopup> _CookMaterialPopup;
    Ref<CraftResultPopup> _CraftResult;

    Ref<PurchaseFlow> _Flow;
    Ref<CashShopUI::CashShopItemList> _Offers;
    Ref<Object> _CookTicketGroup;
    Ref<Label> _CookTicketCount;

    FIELDS(CookLabMain, _Tabs, _Kitchen, _Counter, _Recipes, _CookingPopup, _CookMaterialPopup, _CraftResult,
           _Flow, _Offers, _CookTicketGroup, _CookTicketCount)
};
ENUM_NAMES(CookLabMain::TAB_NAME, {CRAFT, "요리"}, {MATERIAL, "재료"}, {FINISHED, "완성품"},
           {DAILY, "특별식"})
