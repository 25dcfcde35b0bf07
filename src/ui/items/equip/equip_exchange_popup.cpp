#include "ui/items/equip/equip_exchange_popup.h"

#include <algorithm>

#include "data/model/items/equip_item_data.h"
#include "engine/toolkit/widget/edges.h"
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
    Fit();
}

void EquipExchangePopup::Fit() {
    constexpr float LEAST = 270, MOST = 502, OTHERS = 138;
    const float height = std::clamp(std::max(equipedItemInfo->Needed(), newItemInfo->Needed()), LEAST, MOST);
    for (const Ref<ItemDetailInfo>& side : {equipedItemInfo, newItemInfo})
        side->Owner().Get<Widget>()->SetHeight(height);
    _Sheet->SetHeight(height + OTHERS);
}

void EquipExchangePopup::Answer(ExchangeCallback callback) {
    callback(NewItem);
    Close();
}
