/*
 * Shows one offer of the shop and returns the player's choice to whoever opened it. `Take` stores
 * offer and callback, then opening the popup leads to `Opened`, which fills in the contents and
 * sets up buttons and counter by what `WayOf` allows. Each change of the counter goes through
 * `CountValueCallback` to the price and the goods. `BtnBuyOk` closes the popup and calls the
 * callback with offer and count.
 */
#include "ui/shop/cash_shop_buy_popup.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/looks/look.h"
#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/shops.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/edges.h"
#include "ui/items/popups/button_counter.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"
#include "ui/shop/cash_shop_item.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/cook_buff_content.h"

namespace CashShopUI {

COMPONENT(CashShopRefundPopup)
COMPONENT(CashShopBuyPopup)

using Data::ITEM_TYPE;

namespace {

// What matters most before it is paid for.
std::string AboutOf(const ShopItemInfo& offer) {
    // The first text that is not empty wins: that of a pass, then the level an item asks for, then
    // its general explanation. An offer without a look gives an empty text.
    if (std::string pass = ShopRules::PassTextOf(offer.ShopIndex); !pass.empty()) return pass;
    if (std::string level = ItemActs::LevelFor(offer.TargetItemIndex); !level.empty()) return level;
    const auto look = LookOf(offer.TargetItemType, offer.TargetItemIndex);
    return look ? look->explain : "";
}

}  // namespace

void CashShopBuyPopup::Created() {
    // Money may come or go while the popup stands open, and with it the highest count that can be
    // chosen.
    Belongings::changed.Add({this, [this] { _ButtonCounter->SetMaxCount(Most()); }});
    _Foot->TellSizeTo(*this);
}

void CashShopBuyPopup::Resized() {
    constexpr float GAP = 44;  // the ribbon hangs over the counter's edge
    const float below = _Foot->Owner().Get<Edges>()->Bottom().value_or(0);
    // The counter ends above the foot, however high that has grown: a foot that starts at 20 and
    // is 150 high puts the edge at 20 + 150 + 44 = 214.
    _Counter->SetBottom(below + _Foot->Bounds().Size().y + GAP);
}

CashShopBuyPopup::Way CashShopBuyPopup::WayOf(const ShopItemInfo& data) const {
    if (data.TargetItemType == ITEM_TYPE::COOK_BUFF_ITEM &&
        Data::GlobalData::Instance()->cookBuffInfo.m_nidx >= 1)
        return Way::OnlyLook;  // one dish at a time
    return data.EnableCount == 1 ? Way::ChooseCount : Way::BuyOne;
}

// Has to run before the popup opens, because `Opened` and all it calls read the offer from the
// member.
void CashShopBuyPopup::Take(const ShopItemInfo& data, ShopBuyCallback callBack) {
    ShopItemInfo_ = data;
    callback_ = std::move(callBack);
    _Name->SetText(data.ItemName);  // the ribbon settles when it is shown
}

void CashShopBuyPopup::Open(const ShopItemInfo& data, ShopBuyCallback callBack) {
    Take(data, std::move(callBack));
    Popup::Open();
}

void CashShopBuyPopup::Appear(const ShopItemInfo& data, ShopBuyCallback callBack) {
    Take(data, std::move(callBack));
    Popup::Appear();
}

// The way is worked out again and compared: if a dish has begun since the popup opened, the same
// dish offer turns from buying to `OnlyLook`, and the answer is false.
bool CashShopBuyPopup::Shows(const ShopItemInfo& offer) const {
    return IsOpen() && offer == ShopItemInfo_ && WayOf(offer) == way_;
}

void CashShopBuyPopup::Opened() {
    ShowContents();
    ShowWay(WayOf(ShopItemInfo_));
    _RefundGroup->SetActive(ShopItemInfo_.MoneyType == ITEM_TYPE::REAL_CASH);
    // Comes last, since the steps before switch parts of the foot on and off.
    _Foot->Reposition();
}

void CashShopBuyPopup::ShowWay(Way way) {
    way_ = way;
    const bool canBuy = way != Way::OnlyLook;
    _MoneyGroup->SetActive(canBuy);
    _BuyCancleBtnGroup->SetActive(canBuy);
    _OKBtnGroup->SetActive(!canBuy);
    _ButtonCounter->Owner().SetActive(way == Way::ChooseCount);
    // What a dish does stands in the same place, and of a growth pack that it is sold only once.
    _BuyText->SetActive(way == Way::BuyOne && ShopItemInfo_.TargetItemType != ITEM_TYPE::COOK_BUFF_ITEM &&
                        ShopItemInfo_.TargetItemType != ITEM_TYPE::BUFF_ITEM);
    // Set up even where the counter is hidden, because `BtnBuyOk` reads its count in any case.
    // `Most` is 1 there, which keeps the count of an earlier offer from being bought.
    _ButtonCounter->InitButtonCounter(1, Most(), {this, &CashShopBuyPopup::CountValueCallback});
}

int CashShopBuyPopup::Most() const {
    if (WayOf(ShopItemInfo_) != Way::ChooseCount) return 1;
    return ShopRules::MostAtOnce(
        ShopItemInfo_, Data::UserData::Instance().MoneyCheck(ShopItemInfo_.MoneyType, ShopItemInfo_.Price),
        Data::GlobalData::MAX_SHOP_BUY_COUNT);
}

// Price and goods follow the same number, so what is shown is what `BtnBuyOk` will pass on.
void CashShopBuyPopup::CountValueCallback(int value) {
    ShowPriceOf(ShopItemInfo_, value, *_Price);
    _CashShopItemList->SetMultiplyItemCount(value);
}

void CashShopBuyPopup::ShowContents() {
    std::vector<ShopItemInfo> contents = ShopRules::ContentsOf(ShopItemInfo_);
    if (contents.size() == 1) contents.front().ItemName.clear();  // the ribbon says it
    // Offered again, as after each purchase, they stand there already.
    const bool areThere = !contents.empty() &&
                          std::ranges::equal(contents, _CashShopItemList->Offers(), {},
                                             &ShopItemInfo::TargetItemIndex, &ShopItemInfo::TargetItemIndex);
    // Only the item indices are compared, in their order. The same items with other counts or
    // limits are renewed in place; an empty list goes to `ShowGoods`.
    areThere ? _CashShopItemList->RenewGoods(std::move(contents))
             : _CashShopItemList->ShowGoods(std::move(contents));
    const auto dish = FindRow(DataManager::Instance()._CookItemTable, &JsonData::CookItemTable::DailyCook,
                              ShopItemInfo_.ShopIndex);
    // Both are needed: the row is found by shop index alone, and it is read below only when the
    // offer is a dish.
    const bool isDish = ShopItemInfo_.TargetItemType == ITEM_TYPE::COOK_BUFF_ITEM && dish;
    SetTextIfAny(_About, AboutOf(ShopItemInfo_));
    SetTextIfAny(_Renewal, ShopRules::RenewalTextOf(ShopItemInfo_));
    _CookBuffText->Owner().SetActive(isDish);
    if (isDish) _CookBuffText->SetCookBuffText(*dish);
}

void CashShopBuyPopup::BtnBuyOk() {
    if (!IsOpen()) return;
    // Closed first: what follows may open it again.
    const ShopBuyCallback bought = callback_;
    // Copied along with the callback and the offer: if the callback opens the popup again, `Take`
    // overwrites the members while the callback still runs.
    const int count = _ButtonCounter->Count;
    const ShopItemInfo offer = ShopItemInfo_;
    Close();
    bought(offer, count);
}

void CashShopBuyPopup::BtnRefundPopup() {
    _RefundPopup->Open();
}

}  // namespace CashShopUI
