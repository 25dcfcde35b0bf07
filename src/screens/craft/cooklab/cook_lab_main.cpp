#include "screens/craft/cooklab/cook_lab_main.h"

#include "core/global/belongings.h"
#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "screens/craft/cooklab/cook_lab_item.h"
#include "screens/craft/cooklab/cooking_popup.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/screen_hooks.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/cook_material_popup.h"
#include "ui/shop/craft_result_popup.h"
#include "ui/shop/purchase_flow.h"
#include "ui/tutorial_object.h"

COMPONENT(CookLabMain)

namespace {
constexpr int COOK_TICKET = 20610082;  // pays for festive food
}  // namespace

Data::SHOP_GROUP CookLabMain::GetShopGroup(TAB_NAME tab) {
    using enum Data::SHOP_GROUP;
    constexpr Data::SHOP_GROUP GROUPS[] = {COOKLAB, MATERIAL, FINISHED, DAILT_COOK_SHOP};
    return GROUPS[static_cast<size_t>(tab)];
}

void CookLabMain::Created() {
    _Recipes->chosen.Add({this, &CookLabMain::OpenCraftPopup});
    _Tabs->again.Add({_Flow.get(), &PurchaseFlow::Retry});
    Belongings::changed.Add({this, &CookLabMain::ShowTickets});
    _Flow->refused.Add({_Offers.get(), &CashShopUI::CashShopItemList::StopWaiting});
}

void CookLabMain::Enter(WindowPage page) {
    if (page == WindowPage::BuffShop) return OpenCookBuffShop();
    Open(true);
}

void CookLabMain::OpenCookBuffShop() {
    entry_ = TAB_NAME::DAILY;
    Open(true);
    entry_ = TAB_NAME::CRAFT;
}

void CookLabMain::Refresh() {
    _Tabs->Open<TAB_NAME>({this, &CookLabMain::OnChangeToggle}, entry_);

    constexpr int ENTERED = 2001;  // a step of the guided tour, which then points at the first recipe
    const Data::UserData& user = Data::UserData::Instance();
    if (user.isTutorial) _Recipes->View()->SetCanDrag(user.tutorialStep != ENTERED);
    ScreenHooks::ReachMoment(TourMoment::Kitchen);
}

void CookLabMain::OnChangeToggle(TAB_NAME tab) {
    const Data::SHOP_GROUP group = GetShopGroup(tab);
    const bool isCooking = tab == TAB_NAME::CRAFT;
    _Kitchen->SetActive(isCooking);
    _Counter->SetActive(!isCooking);
    _CookTicketGroup->SetActive(tab == TAB_NAME::DAILY);
    _Flow->Show(group);
    if (isCooking) return ShowRecipes();
    ShowTickets();
    _Offers->Open(group, {_Flow.get(), &PurchaseFlow::Choose});
}

void CookLabMain::ShowRecipes() {
    recipes_ = ShopRules::OffersOf(Data::SHOP_GROUP::COOKLAB);
    open_ = 0;
    _Recipes->Fill<CookLabItem>(recipes_.size(), {this, &CookLabMain::ShowRecipe});
    if (recipes_.empty()) return _CookingPopup->Vanish();
    _CookingPopup->Appear(RecipeAt(open_), {_CookMaterialPopup.get(), &CookMaterialPopup::Open});
}

CookLabData CookLabMain::RecipeAt(int index) const {
    const ShopItemInfo& recipe = recipes_[static_cast<size_t>(index)];
    return {recipe.ShopGroup, recipe.ShopIndex};
}

void CookLabMain::Frame() {
    if (RefreshCookLab.Take() && _Counter->ActiveSelf()) {
        _Offers->RefreshItemList();
        _Flow->Refresh();
    }
    if (RecvCraftResult.Take())
        _CraftResult->Open(_CookMaterialPopup->Recipe(), _CookMaterialPopup->MakeCount());
}

void CookLabMain::ShowTickets() {
    _CookTicketCount->SetText(Format("{0:n0}", Data::UserData::Instance().CountUsingIdx(COOK_TICKET)));
}

void CookLabMain::ShowRecipe(CookLabItem& cell, int index) {
    if (index == 0) TutorialObject::Mark(cell.Owner(), TutorialObject::RECIPE);
    cell.SetCookLabItem(recipes_[static_cast<size_t>(index)]);
    cell.SetSelected(index == open_);
}

void CookLabMain::OpenCraftPopup(int index) {
    open_ = index;
    _Recipes->Refresh();
    _CookingPopup->Open(RecipeAt(index), {_CookMaterialPopup.get(), &CookMaterialPopup::Open});
    ScreenHooks::ReachMoment(TourMoment::RecipeChosen);
}
