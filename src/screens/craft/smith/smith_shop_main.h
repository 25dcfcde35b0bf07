#pragma once

#include <array>

#include "data/model/progress/shop_data.h"
#include "engine/record/fields.h"
#include "signals/craft.h"
#include "ui/pieces/laid_out.h"
#include "ui/pieces/window/popup.h"
#include "ui/topbar/stack_window.h"

class Edges;
class Label;
class PriceLabel;
class PurchaseFlow;
class UILabelLocalize;
class Widget;
namespace CashShopUI {
class CashShopItemList;
}

// Asks whether to pay for one more slot of the smithy's shelves, and tells afterwards that it is there.
class SmithShopExpand : public Popup {
public:
    enum class TYPE { OKCANCLE, OK };

    void Open(TYPE popupType, const std::string& title, const std::string& content);

private:
    void BtnBuyOK();
    void BtnBuyCancle() { Close(); }
    void BtnResultOK() { Close(); }

    Ref<UILabelLocalize> _Title, _Content;
    Ref<Label> _SlotCount;
    Ref<PriceLabel> _Price;
    std::array<Ref<Object>, 2> _BtnGroup;  // by type

    FIELDS_OF(SmithShopExpand, Popup, _Title, _Content, _SlotCount, _Price, _BtnGroup)
    ACTIONS_OF(SmithShopExpand, Popup, BtnBuyOK, BtnBuyCancle, BtnResultOK)
};

// The smithy's shelves with equipment for sale, as many pieces as the player has slots.
class SmithShopMain : public StackWindow, public SmithShopMainSignals {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;
    void Frame() override;

private:
    std::string Title() const override { return "장비 상점"; }
    void Refresh() override;
    void BtnBuySlot();

    Ref<PurchaseFlow> _Flow;
    Ref<CashShopUI::CashShopItemList> _SmithShopList;
    Ref<PriceLabel> _SlotBuyPrice;
    Ref<SmithShopExpand> _ShopExpand;
    Ref<Edges> _Shelves;
    Ref<Widget> _Smith;  // stands beside them,
    LaidOut widest_;     // at most that wide

    FIELDS(SmithShopMain, _Shelves, _Smith, _Flow, _SmithShopList, _SlotBuyPrice, _ShopExpand)
    ACTIONS(SmithShopMain, BtnBuySlot)
};
