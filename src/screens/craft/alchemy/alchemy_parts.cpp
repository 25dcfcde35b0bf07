#include "screens/craft/alchemy/alchemy_parts.h"

#include <algorithm>

#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/details/item_detail_info.h"

namespace EquipAlchemy {

COMPONENT(MaterialClass)
COMPONENT(AlchemySlot)
COMPONENT(EquipAlchemyItemDetailInfo)

void MaterialClass::Show(Data::ITEM_TYPE kind, int item, const std::string& count) {
    Owner().SetActive(item > 0);
    if (item <= 0) return;
    _MaterialItem->SetItemInfo(kind, item);
    _Count->SetText(count);
}

void AlchemySlot::Created() {
    _ResultAni->finished.Add({this, [this] { molten(); }});
}

void AlchemySlot::Put(const ItemRef& item) {
    item_ = item;
    _Hint->SetActive(!item);
    _ResultAni->Owner().SetActive(false);
    if (item)
        _Portrait->SetItemInfo(item);
    else
        _Portrait->Close();
}

void AlchemySlot::Clear() {
    Put(nullptr);
}

bool AlchemySlot::Melt() {
    if (!item_ || !Owner().IsShown()) return false;
    _ResultAni->Owner().SetActive(true);
    _ResultAni->ResetToStart();
    _ResultAni->PlayForward();
    return true;
}

void EquipAlchemyItemDetailInfo::ShowItemDetailInfo(ItemCallback callback, const ItemRef& item,
                                                    const std::string& button) {
    if (!IsOpen()) Open();
    if (_Piece) _Piece->SetItemInfo(item);
    _Info->ShowItemDetailInfo(std::move(callback), item);
    if (!button.empty()) _Info->SetBtnLabel(button);
    if (_Sheet) Fit();
}

void EquipAlchemyItemDetailInfo::Fit() {
    constexpr float LEAST = 380;
    auto* info = _Info->Owner().Get<Widget>();
    const float most = most_.Keep(info->Height()), around = around_.Keep(_Sheet->Height() - most);
    info->SetHeight(std::clamp(_Info->Needed(), LEAST, most));
    _Sheet->SetHeight(info->Height() + around);
}

void EquipAlchemyItemDetailInfo::Resized() {
    if (!_Sheet || !IsOpen()) return;
    _Info->Resized();
    Fit();
}

// Left with its window, it is not there when that comes back.
void EquipAlchemyItemDetailInfo::Hidden() {
    Close();
    Owner().SetActive(false);
}

}  // namespace EquipAlchemy
