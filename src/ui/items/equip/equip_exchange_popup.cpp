/*
 * Sets the worn piece beside the chosen one and answers through the callback of the button
 * pressed. Open fills both panels before Fit, which measures what they need and gives both the
 * same height.
 */
#include "ui/items/equip/equip_exchange_popup.h"

#include <algorithm>

#include "data/model/items/equip_item_data.h"
#include "engine/toolkit/widget/widget.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/pieces/window/shown.h"

COMPONENT(EquipExchangePopup)

void EquipExchangePopup::Open(EquipRef worn, EquipRef chosen, ExchangeCallback change,
                              ExchangeCallback destroy) {
    if (!worn || !chosen) return;
    equipItem_ = std::move(worn);
    newItem_ = std::move(chosen);
    changeCallback_ = std::move(change);
    destroyCallback_ = std::move(destroy);
    Popup::Open();
    SetShown(_BtnDestroy, static_cast<bool>(destroyCallback_));
    equipedItemInfo->ShowItemDetailInfo({}, equipItem_);
    newItemInfo->ShowBeside(newItem_, equipItem_);
    Fit();
}

void EquipExchangePopup::Fit() {
    constexpr float LEAST = 270, LARGE_PICTURE = 150;
    const float most = most_.Keep(newItemInfo->Owner().Get<Widget>()->Height());
    const float others = others_.Keep(_Sheet->Height() - most);
    const float needed = std::max(equipedItemInfo->Needed(), newItemInfo->Needed());
    const bool isRoomy = needed + LARGE_PICTURE <= most;  // both pictures are large, or none
    // With most at 600, a need of 400 is roomy (550 fits) and takes all 600; a need of 500 is not
    // (650) and takes 500; a need of 700 is cut to 600.
    const float height = isRoomy ? most : std::clamp(needed, LEAST, most);
    for (const Ref<ItemDetailInfo>& side : {equipedItemInfo, newItemInfo}) {
        side->SetPlace(isRoomy);
        side->Owner().Get<Widget>()->SetHeight(height);
    }
    _Sheet->SetHeight(height + others);
}

// Both answers carry the new piece; which callback runs tells what becomes of the old one.
void EquipExchangePopup::Answer(ExchangeCallback callback) {
    callback(newItem_);
    Close();
}
