/*
 * Fills two popups of a purchase: the question before it and the result after it. The question
 * opens only if the tables have a row for the goods. It keeps a copy of the offer, which BtnOK
 * checks against the player's money and then hands to the callback.
 */
#include "ui/items/popups/item_buy_popups.h"

#include "data/model/items/item_data.h"
#include "data/tables/rows/bases.h"
#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/edges.h"
#include "ui/items/item_portrait.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"
#include "ui/popup/money_popups.h"

COMPONENT(ItemBuyPopup)
COMPONENT(ItemBuyResultPopup)

namespace {

auto RowOf(const ShopItemInfo& item) {
    return DataStringConverter::GetTableData<TableDataBase>(item.TargetItemType, item.TargetItemIndex);
}

}  // namespace

void ItemBuyPopup::Open(const ShopItemInfo& itemInfo, Bought callback) {
    const auto row = RowOf(itemInfo);
    if (!row) return;
    buyCallback_ = std::move(callback);
    shopItemInfo_ = itemInfo;
    _ItemName->SetText(row->GetName());
    _Price->ShowPrice(itemInfo.MoneyType, itemInfo.Price);
    _Portrait->SetItemInfo(itemInfo.TargetItemType, itemInfo.TargetItemIndex);
    if (itemInfo.ShopGroup != Data::SHOP_GROUP::SMITH) {
        _Portrait->SetEnableTooltip(true, true);
        _Portrait->SetTouchEnable(true);
    }
    ShowUnseen(false);
    Popup::Open();
}

void ItemBuyPopup::OpenHideInfo(const ShopItemInfo& itemInfo, Bought callback) {
    // Open gives up silently without a row; the same test here keeps the lines below from changing
    // a popup that was not opened.
    if (!RowOf(itemInfo)) return;
    Open(itemInfo, std::move(callback));
    // This has to follow Open, which has just set the real name and switched the tooltip on for
    // most shops.
    _ItemName->SetText(DataStringConverter::GetItemTypeString(static_cast<int>(itemInfo.TargetItemType)));
    _Portrait->HideTier();
    _Portrait->SetEnableTooltip(false, false);
    const std::string level = ItemActs::LevelFor(itemInfo.TargetItemIndex);
    _Unseen->SetText(level.empty() ? "얼마나 좋은지는 사 봐야 알아요." : level);
    ShowUnseen(true);
}

void ItemBuyPopup::ShowUnseen(bool isUnseen) {
    const float belowCounter = belowCounter_.Keep(_Counter->Bottom().value_or(0));
    _Unseen->Owner().SetActive(isUnseen);
    // Without the words the counter moves down by the height of their parent: a bottom of 100 and
    // a height of 40 give 60.
    _Counter->SetBottom(isUnseen ? belowCounter
                                 : belowCounter - _Unseen->Owner().Parent()->Get<Widget>()->Height());
}

void ItemBuyPopup::BtnOK() {
    if (!IsOpen()) return;
    // The popup closes whether or not the money suffices, and a press that arrives when it is no
    // longer open buys nothing.
    Close();
    if (DataStringConverter::MoneyCheckPopup(shopItemInfo_.MoneyType, shopItemInfo_.Price))
        buyCallback_(shopItemInfo_);
}

void ItemBuyResultPopup::Open(const std::shared_ptr<Data::ItemDataBase>& itemData) {
    if (itemData) {
        _ItemName->SetText(itemData->GetName());
        _ItemPortrait->SetItemInfo(itemData);
        _ItemPortrait->SetTouchEnable(true);
        _ItemPortrait->HideItemCount();
        _ItemPortrait->SetTooltipInfo(ItemTooltip::TYPE::SIMPLE, {}, {});
        _ItemPortrait->SetEnableTooltip(true, false);
    }
    Popup::Open();
}
