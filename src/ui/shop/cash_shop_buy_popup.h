#pragma once

#include "data/model/progress/shop_data.h"
#include "ui/pieces/window/popup.h"

class ButtonCounter;
class ChildLayout;
class CookBuffContent;
class Edges;
class Label;
class PriceLabel;
class UILabelLocalize;

namespace CashShopUI {

class CashShopItemList;

// What holds for purchases that are paid with real money.
class CashShopRefundPopup : public Popup {
private:
    void BtnOK() { Close(); }

    FIELDS_OF(CashShopRefundPopup, Popup)
    ACTIONS_OF(CashShopRefundPopup, Popup, BtnOK)
};

// Asks how many of an offer to buy, tells what is in it and what it costs. It sends nothing itself: whoever
// opened it does. <Use layout="ShopBuyBeside"/> stands at the right of a window's list, which can still be
// used.
class CashShopBuyPopup : public Popup {
public:
    using ShopBuyCallback = Callback<void(const ShopItemInfo& itemInfo, int count)>;

    void Open(const ShopItemInfo& data, ShopBuyCallback callBack);
    // Before anything has been touched.
    void Appear(const ShopItemInfo& data, ShopBuyCallback callBack);
    const ShopItemInfo& Offer() const { return ShopItemInfo_; }
    // It is open on that offer, and nothing about it has changed.
    bool Shows(const ShopItemInfo& offer) const;

    Event<> closed;

    void Created() override;
    void Resized() override;

protected:
    void Opened() override;
    void Closed() override { closed(); }

private:
    // What can be done with the offer.
    enum class Way { OnlyLook, ChooseCount, BuyOne };
    Way WayOf(const ShopItemInfo& data) const;
    void Take(const ShopItemInfo& data, ShopBuyCallback callBack);
    // That the player can have at once now.
    int Most() const;

    void ShowWay(Way way);
    void ShowContents();
    void CountValueCallback(int value);
    void BtnBuyOk();
    void BtnClose() { Close(); }
    void BtnRefundPopup();

    Ref<Edges> _Counter;     // with the goods,
    Ref<ChildLayout> _Foot;  // above all that is said and can be done
    Ref<CashShopItemList> _CashShopItemList;
    Ref<UILabelLocalize> _Name;
    Ref<Label> _About, _Renewal;
    Ref<Object> _MoneyGroup;
    Ref<PriceLabel> _Price;
    Ref<Object> _BuyText, _RefundGroup;
    Ref<CashShopRefundPopup> _RefundPopup;
    Ref<CookBuffContent> _CookBuffText;
    Ref<ButtonCounter> _ButtonCounter;
    Ref<Object> _BuyCancleBtnGroup, _OKBtnGroup;
    ShopBuyCallback callback_;
    ShopItemInfo ShopItemInfo_;
    Way way_ = Way::BuyOne;

    FIELDS_OF(CashShopBuyPopup, Popup, _Counter, _Foot, _CashShopItemList, _Name, _About, _Renewal,
              _MoneyGroup, _Price, _BuyText, _RefundGroup, _RefundPopup, _CookBuffText, _ButtonCounter,
              _BuyCancleBtnGroup, _OKBtnGroup)
    ACTIONS_OF(CashShopBuyPopup, Popup, BtnBuyOk, BtnClose, BtnRefundPopup)
};

}  // namespace CashShopUI
