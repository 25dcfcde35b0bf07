#include "ui/items/equip/equip_exchange_popup.h"

#include <algorithm>
#include <cstdlib>

#include "core/global/global_data.h"
#include "data/model/items/equip_item_data.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/details/fact_line.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/pieces/window/shown.h"

COMPONENT(CompareItem)
COMPONENT(EquipExchangePopup)

void CompareItem::Show(const ExchangeCompare::Ability& difference) {
    const int change = difference.value;
    upArrow->SetActive(change > 0);
    downArrow->SetActive(change < 0);
    same->SetActive(change == 0);
    // The arrow alone tells of less than can be written.
    value->Owner().SetActive(std::abs(change) >= Data::GlobalData::STATUS_RATE);
    value->SetText((change > 0 ? "[8BE79B]" : "[FF9A8F]") +
                   std::to_string(std::abs(change) / Data::GlobalData::STATUS_RATE) +
                   (difference.flag == 1 ? "%" : ""));
    Owner().SetActive(true);
}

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
    newItemInfo->ShowItemDetailInfo({}, NewItem);
    Compare();
}

void EquipExchangePopup::Compare() {
    for (const auto& each : compareValue) SetShown(each, false);
    std::vector<ExchangeCompare::Ability> differences = ExchangeCompare::Difference(*NewItem, *EquipItem);
    size_t place = 0;
    for (const ItemDetailInfo::ItemOption& option : newItemInfo->GetItemOption()) {
        const Ref<CompareItem>& compared = compareValue[place++];
        const auto difference = std::ranges::find_if(differences, [&](const auto& each) {
            return each.key == option.key && each.flag == option.flag;
        });
        if (!compared || difference == differences.end()) continue;
        Object& object = compared->Owner();
        const Vec3 line = option.line->Owner().WorldPosition();
        object.SetWorldPosition({object.WorldPosition().x, line.y, object.WorldPosition().z});
        compared->Show(*difference);
        differences.erase(difference);  // a stat that has two lines is compared beside the first
    }
}

void EquipExchangePopup::Answer(ExchangeCallback callback) {
    callback(NewItem);
    Close();
}
