#include "ui/items/equip/equip_exchange_popup.h"

#include "data/model/items/equip_item_data.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/pieces/window/shown.h"

COMPONENT(EquipExchangePopup)

void EquipExchangePopup::Open(EquipRef worn, EquipRef chosen, ExchangeCallback change,
                              ExchangeCallback destroy) {
    if (!worn || !chosen) return;
    EquipItem = std::move(worn);
    NewItem = std::move(chosen);
    _ChangeCallback = std::move(change);
    _DestroyCallback = std::move(destroy);
    Popup::Open();
    SetShown(_BtnDestroy, static_cast<bool>(_DestroyCallback));
    equipedItemInfo->ShowItemDetailInfo({}, EquipItem);
    newItemInfo->ShowBeside(NewItem, EquipItem);
}

void EquipExchangePopup::Answer(ExchangeCallback callback) {
    callback(NewItem);
    Close();
}
