/*
 * Fills one tile of the shop with an offer: picture, name, amount, limit, price and the state of a
 * dish. `SetCashShopItem` stores the offer first, and the `Show` methods read it from there.
 * `ShowBuff` has to follow `ShowPrice`, because for a running dish it hides the price again and
 * starts a countdown. When that ends, the tile asks the server for the present state. A tile can
 * be filled again and again, so each step sets its part both on and off.
 */
#include "ui/shop/cash_shop_item.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/progress/shop_rules.h"
#include "data/model/user_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/picture_mark.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"

namespace CashShopUI {

COMPONENT(CashShopItem)

namespace {

using Data::ITEM_TYPE;
using Data::SHOP_GROUP;
using ShopRules::IsRecipe;

// Both tint the product picture in `ShowBuff`; the first wins where both would apply.
constexpr Color IN_THE_DARK{0.36f, 0.32f, 0.46f};  // what is gone
constexpr Color IN_SHADE{0.78f, 0.72f, 0.84f};     // a dish that waits until another one is over

// Always a single piece.
bool IsSingle(const ShopItemInfo& offer) {
    // Such offers show neither an amount nor a limit in words.
    return IsRecipe(offer) || offer.ShopGroup == SHOP_GROUP::SMITH;
}

bool HasAmount(const ShopItemInfo& offer) {
    return !IsSingle(offer) && offer.TargetItemType != ITEM_TYPE::COOK_BUFF_ITEM;
}

// Whether there is more to know than the tile says: what a pack brings later, or the chances of a box.
bool HasDetails(const ShopItemInfo& offer) {
    return offer.TargetItemType == ITEM_TYPE::BUFF_ITEM || offer.TargetItemType == ITEM_TYPE::GACHA_BOX;
}

// What stands in brackets is not torn apart.
std::string OnWholeLines(std::string name) {
    // Starts at the first bracket, so in "Gold box (5 + 1)" the two spaces before it may still
    // break the line, and the two inside become fixed. Any space after the closing bracket is
    // fixed too. Without a bracket the search ends at once.
    for (size_t at = name.find('('); (at = name.find(' ', at)) != std::string::npos;)
        name.replace(at, 1, "\u00A0");
    return name;
}

}  // namespace

// Shared by the tile, which asks for one piece, and the buying popup, which passes the chosen
// count. An offer with a `MoneyIndex` is paid with that item, whatever its `MoneyType` says.
void ShowPriceOf(const ShopItemInfo& offer, int count, PriceLabel& label) {
    const int64_t price = ShopRules::PriceOf(offer, count);
    if (offer.MoneyIndex > 0)
        label.ShowItem(offer.MoneyIndex, price);
    else if (offer.MoneyType == ITEM_TYPE::REAL_CASH)  // nobody knows what is in the player's pocket
        label.ShowAmount(offer.MoneyType, price);
    else
        label.ShowPrice(offer.MoneyType, price);
}

void CashShopItem::SetCashShopItem(const ShopItemInfo& data, DetailCallback detail) {
    ShopItemData = data;
    callback_ = std::move(detail);
    // Either the item itself is a pass, or the offer leads to one by its shop index. Passes show a
    // time icon in place of amount and bonus.
    const bool isPass =
        ShopRules::IsPassItem(data.TargetItemIndex) || ShopRules::PassItemOf(data.ShopIndex) > 0;
    SetTextIfAny(_Name, OnWholeLines(data.ItemName));
    SetItemCount(data.TargetItemCount);
    _Count->Owner().SetActive(!isPass && HasAmount(data));
    _BonusMark->SetActive(data.BonusItemCount > 0 && !isPass);
    _TimeRewardIcon->SetActive(isPass);
    SetShown(_SoldOut, ShopRules::HasSoldOutMark(data));
    // `BtnDetail` calls the callback untested, so the button must not appear without one.
    SetShown(_Detail, callback_ && HasDetails(data));
    ShowPicture();
    ShowLimit();
    ShowPrice();
    ShowBuff();
    SetSelected(false);
}

void CashShopItem::SetItemCount(int64_t value) {
    _Count->SetText(Format(DisplayText("{0:n0}개"), value));
}

void CashShopItem::SetSelected(bool isSelected) {
    SetShown(_Selected, isSelected);
}

// An icon of the offer's own comes first, then the common one for gold, then the look of the item.
void CashShopItem::ShowPicture() {
    const ShopItemInfo& data = ShopItemData;
    if (const std::string own = ShopRules::IconOf(data); !own.empty()) {
        const bool isHonor = data.ShopGroup == SHOP_GROUP::NORMAL_HONOR_SHOP ||
                             data.ShopGroup == SHOP_GROUP::LIMITTED_HONOR_SHOP;
        _ProductIcon->SetSprite(isHonor ? "HonorShopAtlas" : "PremiumShop", own);
    } else if (data.TargetItemType == ITEM_TYPE::GOLD) {
        _ProductIcon->SetSprite("CommonAtlasN",
                                DataStringConverter::GetPayIconName(static_cast<int>(ITEM_TYPE::GOLD), 1));
    } else if (const auto look = LookOf(data.TargetItemType, data.TargetItemIndex)) {
        _ProductIcon->SetSprite(look->atlas, look->icon);
    }
    _Mark->Show(MarkOf(data.TargetItemType));
}

// Either on a mark, where the layout has one and the offer something to say there, or in words.
void CashShopItem::ShowLimit() {
    const ShopItemInfo& data = ShopItemData;
    const int daysLeft = Data::UserData::Instance().CheckMonthlyItem(ShopRules::PassItemOf(data.ShopIndex));
    // Stays empty in a layout without `_GetCount`, which lets the words below appear.
    const std::string mark = _GetCount ? ShopRules::MarkTextOf(data, daysLeft) : std::string();
    if (_GetCount) _GetCount->SetText(mark);
    SetShown(_GetCount, !mark.empty());
    const ShopRules::LimitText limit = ShopRules::LimitTextOf(data);
    if (_LimitText) _LimitText->SetText(limit.caption);
    if (_LimitCount) _LimitCount->SetText(limit.figure);
    SetShown(_LimitCountGroup, mark.empty() && !IsSingle(data) && !limit.caption.empty());
    // The new texts may be wider or narrower than the old ones, so caption and figure are lined up
    // again.
    if (auto* words = _LimitCountGroup ? _LimitCountGroup->Get<ChildLayout>() : nullptr) words->Reposition();
}

// A running pass shows that it is bought, and a recipe shows no price at all.
void CashShopItem::ShowPrice() {
    const ShopItemInfo& data = ShopItemData;
    const bool isBought = ShopRules::IsRunningPass(data);
    SetShown(_BuyText, isBought);
    SetShown(_PayGroup, !isBought && !IsRecipe(data));
    if (_Card) {
        // Set for every offer, since the tile may have held a recipe before and something else
        // now.
        const float tag = tag_.Keep(_Card->Height());
        _Card->SetHeight(IsRecipe(data) && !ShopRules::HasSoldOutMark(data) ? tagOfName : tag);
    }
    if (_Price) ShowPriceOf(data, 1, *_Price);
}

void CashShopItem::ShowBuff() {
    // The offer shown before may have left a countdown or a question to the server behind.
    StopTimer();
    _Tag->Reposition();
    const BuffInfo& running = Data::GlobalData::Instance()->cookBuffInfo;
    // True only while some dish is running. A dish offer then either runs itself or waits; with
    // none running it does neither and keeps its full color.
    const bool isDish = ShopItemData.TargetItemType == ITEM_TYPE::COOK_BUFF_ITEM && running.m_nidx > 0;
    const bool isRunning = ShopRules::IsRunningDish(ShopItemData);
    const bool isWaiting = isDish && !isRunning;
    SetShown(_Dimmed, isWaiting);
    const bool isAway = ShopRules::HasSoldOutMark(ShopItemData);
    // A layout without a price group is never tinted.
    _ProductIcon->SetColor(!_PayGroup ? Color() : isAway ? IN_THE_DARK : isWaiting ? IN_SHADE : Color());
    SetShown(_BuffTimer, isRunning);
    if (!isRunning || !_BuffTimer) return;
    SetShown(_PayGroup, false);
    _BuffTimer->Start(running.endTime, {this, &CashShopItem::BuffIsOver});
}

// The server's clock may be a moment behind.
void CashShopItem::BuffIsOver() {
    CallAfter<&CashShopItem::AskForBuff>(1, TimeKind::Unscaled);
}

void CashShopItem::AskForBuff() {
    HttpManager::SendPost(P_GET_BUFF_INFO(), LoadingOption::Full);
}

// Cancels the delayed question as well as the countdown. Otherwise a tile that was emptied or
// filled anew in the meantime would still ask about its former dish.
void CashShopItem::StopTimer() {
    if (_BuffTimer) _BuffTimer->Stop();
    CancelCall<&CashShopItem::AskForBuff>();
}

void CashShopItem::BtnDetail() {
    callback_(ShopItemData);
}

// Drops offer and callback and ends what is pending. Texts and picture stay until the tile is
// filled again.
void CashShopItem::Empty() {
    ShopItemData = {};
    callback_ = {};
    StopTimer();
    SetSelected(false);
}

}  // namespace CashShopUI
