#include "screens/craft/alchemy/alchemy_parts.h"

#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/details/item_detail_info.h"
#include "ui/pieces/window/shown.h"

namespace EquipAlchemy {

COMPONENT(MaterialClass)
COMPONENT(AlchemySlot)
COMPONENT(EquipAlchemyItemDetailInfo)

void MaterialClass::Show(Data::ITEM_TYPE kind, int item, const std::string& count) {
    Owner().SetActive(item > 0);
    if (item <= 0) return;
    if (_MaterialItem) _MaterialItem->SetItemInfo(kind, item);
    if (_Count) _Count->SetText(count);
}

void AlchemySlot::Created() {
    if (_ResultAni) _ResultAni->finished.Add({this, [this] { molten(); }});
}

void AlchemySlot::Put(const ItemRef& item) {
    item_ = item;
    SetShown(_Hint, !item);
    SetShown(_ResultAni, false);
    if (!_Portrait) return;
    if (item)
        _Portrait->SetItemInfo(item);
    else
        _Portrait->Close();
}

void AlchemySlot::Clear() {
    Put(nullptr);
}

bool AlchemySlot::Melt() {
    if (!item_ || !_ResultAni || !Owner().IsShown()) return false;
    SetShown(_ResultAni, true);
    _ResultAni->ResetToStart();
    _ResultAni->PlayForward();
    return true;
}

void EquipAlchemyItemDetailInfo::ShowItemDetailInfo(ItemCallback callback, const ItemRef& item,
                                                    const std::string& button) {
    if (!IsOpen()) Open();
    if (!_Info) return;
    _Info->ShowItemDetailInfo(std::move(callback), item);
    if (!button.empty()) _Info->SetBtnLabel(button);
}

// Left with its window, it is not there when that comes back.
void EquipAlchemyItemDetailInfo::Hidden() {
    Close();
    Owner().SetActive(false);
}

}  // namespace EquipAlchemy
