/*
 * Shows the offers of one shop as tiles in a grid and turns a touch on a tile back into its offer.
 * The offers lie in offers_ in the order of the cells, so one index serves both; whatever replaces
 * them must also fill or refresh the grid, as ShowGoods and RenewGoods do. Open starts a shop,
 * RefreshItemList brings in later news of it, and StopWaiting ends the wait for offers; listeners
 * of filled then find the new state in place.
 */
#include "ui/shop/cash_shop_item_list.h"

#include <algorithm>

#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/items/item_portrait.h"
#include "ui/menu/links.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/unfolding.h"
#include "ui/shop/cash_shop_item.h"

namespace CashShopUI {

COMPONENT(CashShopItemList)

void CashShopItemList::Created() {
    _Cells->chosen.Add({this, &CashShopItemList::ItemTouch});
    // Read only here, so a list that gets this flag later has no tooltips.
    if (!tells) return;
    _Cells->made.Add({this, [this](Object& tile) {
                          TouchArea& area = TouchArea::On(tile);
                          area.press.Add([](Object&, bool down) { ItemTooltip::ShowPress(down); });
                          area.longPress.Add({this, &CashShopItemList::Tell});
                      }});
}

void CashShopItemList::Tell(Object& tile) {
    ItemTooltip* tooltip = ItemTooltip::Instance();
    const auto* item = tile.GetBelow<CashShopItem>(true);
    if (!tooltip || !item) return;
    const TooltipPlace beside = PlaceBeside(tile);
    tooltip->Show(ItemTooltip::TYPE::SIMPLE, item->ShopItemData.TargetItemType,
                  item->ShopItemData.TargetItemIndex, beside.position, beside.pivot);
}

void CashShopItemList::Open(Data::SHOP_GROUP group, Chosen callback) {
    group_ = group;
    callback_ = std::move(callback);
    selected_ = 0;
    ShowGoods(ShopRules::OffersOf(group));
    // No offers may mean that they have not come yet: the loading state stays until
    // RefreshItemList or StopWaiting fills the grid.
    if (offers_.empty()) _Cells->ShowLoading();
    filled();
    const auto dish = std::ranges::find_if(offers_, ShopRules::IsRunningDish);
    if (dish == offers_.end()) return;
    // The cells have only just been filled, so the layout has to settle before the tile's place
    // can be used for scrolling.
    _Cells->Layout()->Settle();
    if (const Object* tile = _Cells->Cell(static_cast<int>(dish - offers_.begin())))
        BringIntoView(*_Cells->View(), *tile);
}

void CashShopItemList::ShowGoods(std::vector<ShopItemInfo> goods) {
    offers_ = std::move(goods);
    _Cells->Fill<CashShopItem>(offers_.size(), {this, &CashShopItemList::ShowOffer});
}

void CashShopItemList::RenewGoods(std::vector<ShopItemInfo> goods) {
    offers_ = std::move(goods);
    _Cells->Refresh(offers_.size());
}

void CashShopItemList::RefreshItemList(bool fromStart) {
    if (!Data::UserData::Instance()._ShopList.Get(group_) && offers_.empty()) return;  // still on their way
    std::vector<ShopItemInfo> offers = ShopRules::OffersOf(group_);
    // The first offers need a full fill, which binds the cells to ShowOffer. Later ones only
    // refresh the cells, so the list stays where the player has scrolled it.
    if (offers_.empty()) {
        ShowGoods(std::move(offers));
    } else {
        RenewGoods(std::move(offers));
        if (fromStart) _Cells->View()->ResetPosition();
    }
    filled();
}

void CashShopItemList::StopWaiting() {
    if (!offers_.empty()) return;
    ShowGoods({});
    filled();
}

void CashShopItemList::ShowOffer(CashShopItem& tile, int index) {
    const ShopItemInfo& offer = offers_[static_cast<size_t>(index)];
    tile.SetCashShopItem(offer, {this, &CashShopItemList::ShopItemRate});
    // 0 stands for no selection, so it must not match an offer whose index happens to be 0.
    tile.SetSelected(selected_ != 0 && offer.ShopIndex == selected_);
}

void CashShopItemList::SetMultiplyItemCount(int value) {
    // An offer may have no cell and is then skipped. For a value of 3, an offer of 50 pieces shows
    // 150; the product is reckoned in 64 bits so that it cannot overflow an int.
    for (size_t i = 0; i < offers_.size(); ++i)
        if (const Object* cell = _Cells->Cell(static_cast<int>(i)))
            cell->GetBelow<CashShopItem>(true)->SetItemCount(int64_t{value} * offers_[i].TargetItemCount);
}

void CashShopItemList::Select(int shopIndex) {
    // The new index is stored in any case, but the cells are refreshed only when it differs from
    // the old one.
    if (std::exchange(selected_, shopIndex) != shopIndex) _Cells->Refresh();
}

void CashShopItemList::Choose(int shopIndex) {
    const auto offer = std::ranges::find(offers_, shopIndex, &ShopItemInfo::ShopIndex);
    if (offer != offers_.end()) ItemTouch(static_cast<int>(offer - offers_.begin()));
}

void CashShopItemList::ItemTouch(int index) {
    // A copy: what the touch opens may fill the list anew.
    if (const ShopItemInfo offer = offers_[static_cast<size_t>(index)]; callback_) callback_(offer);
}

void CashShopItemList::ShopItemRate(const ShopItemInfo& offer) {
    if (offer.TargetItemType == Data::ITEM_TYPE::BUFF_ITEM && pack_)
        pack_(offer);
    else
        Links::OpenArticle("chanceinfo");
}

}  // namespace CashShopUI
