#pragma once

#include "core/kinds.h"
#include "core/notices.h"
#include "ui/items/equip/equip_exchange_popup.h"

class Label;
class Table;
class UILabelLocalize;

// What becomes of a piece that a pet wears, when it has to make room.
enum class CHANGE_TYPE { NONE, DESTROY, CONSERVE };

// The last question before a pet's equipment comes off: kept for a fee, or destroyed.
class EquipConfirmPopup : public Popup {
public:
    // `cancelled` is told when it is closed without an answer.
    void Open(CHANGE_TYPE type, std::shared_ptr<Data::EquipItemData> worn, ExchangeCallback callback,
              PopupCallback cancelled = {});

private:
    void ShowFee();
    void BtnOK();
    void BtnCancle() { Close(); }
    void Closed() override;

    Ref<ItemDetailInfo> equipedItemInfo;
    Ref<UILabelLocalize> _Title;
    Ref<Label> _ContributeCostText;
    std::array<Ref<Object>, 2> _BtnObject;  // keeps, destroys
    Ref<Table> _Buttons;
    std::shared_ptr<Data::EquipItemData> equipItem_;
    Data::ITEM_TYPE moneyType_ = Data::ITEM_TYPE::CONTRIBUTION_POINT;
    CHANGE_TYPE changeType_ = CHANGE_TYPE::NONE;
    int cost_ = 0;
    ExchangeCallback callback_;
    PopupCallback cancelled_;

    FIELDS_OF(EquipConfirmPopup, Popup, equipedItemInfo, _Title, _ContributeCostText, _BtnObject, _Buttons)
    ACTIONS_OF(EquipConfirmPopup, Popup, BtnOK, BtnCancle)
};
