/*
 * Asks before a worn piece comes off, either kept for a fee or destroyed, and hands the piece to
 * the caller on consent. Open stores the question and fills the window, with ShowFee working out
 * the price where the piece is kept. BtnOK checks that price again before it answers, and Closed
 * resets the state and reports a cancellation that is still pending.
 */
#include "ui/items/equip/equip_confirm_popup.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "data/tables/take_off_fee.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"

COMPONENT(EquipConfirmPopup)

void EquipConfirmPopup::Open(CHANGE_TYPE type, std::shared_ptr<Data::EquipItemData> worn,
                             ExchangeCallback callback, PopupCallback cancelled) {
    // Without a piece nothing opens, and neither callback is kept or called.
    if (!worn) return;
    equipItem_ = std::move(worn);
    changeType_ = type;
    callback_ = std::move(callback);
    cancelled_ = std::move(cancelled);
    Popup::Open();
    const bool isKept = type == CHANGE_TYPE::CONSERVE;
    _Title->SetText(isKept ? "소환수 장비 보존 확인" : "소환수 장비 파괴 확인");
    equipedItemInfo->ShowItemDetailInfo({}, equipItem_);
    ShowPair(_BtnObject, isKept);
    _Buttons->Reposition();
    if (isKept)
        ShowFee();
    else
        _ContributeCostText->SetText(
            DisplayText("[E75D5D]해당 장비는 파괴되며, 복구가 불가능합니다. 진행 하시겠습니까?[-]"));
}

void EquipConfirmPopup::ShowFee() {
    // Emptied first, so that without a price row no text of an earlier question stays.
    _ContributeCostText->SetText("");
    const auto price = FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::PetEqTakeOff, 1);
    if (!price) return;
    moneyType_ = static_cast<Data::ITEM_TYPE>(price->nItemType);
    // Kept with moneyType_ for BtnOK, which charges the check with the same amount that is shown
    // here.
    cost_ = TakeOffFee(price->nBasicPrice, equipItem_->GetTier(), equipItem_->GetGrade(),
                       Data::GlobalData::Instance()->isActiveEvent(Data::EVENT_TYPE::UNEQUIP).value_or(0));
    _ContributeCostText->SetText(
        Format(DisplayText("해당 장비는 보존되며, [E75D5D]{0} {1:n0}[-]이(가) 소모됩니다."),
               DataStringConverter::GetPayString(price->nItemType), cost_));
}

void EquipConfirmPopup::BtnOK() {
    // Who cannot pay is told so, and the piece stays where it is.
    const bool canPay =
        changeType_ != CHANGE_TYPE::CONSERVE || DataStringConverter::MoneyCheckPopup(moneyType_, cost_);
    if (canPay) {
        // Dropped before Close, or Closed would report consent as a cancellation. Who cannot pay
        // skips this, so for them it is still reported.
        cancelled_ = nullptr;
        const ExchangeCallback callback = callback_;
        callback(equipItem_);
    }
    Close();
}

void EquipConfirmPopup::Closed() {
    equipItem_ = nullptr;
    changeType_ = CHANGE_TYPE::NONE;
    // Taken out of the member before the call, so it runs once and whatever the call stores there
    // is not overwritten.
    const PopupCallback cancelled = std::exchange(cancelled_, nullptr);
    cancelled();
}
