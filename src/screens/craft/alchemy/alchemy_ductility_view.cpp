#include "screens/craft/alchemy/alchemy_ductility_view.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/items/equip_item_data.h"
#include "data/tables/rows/items.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "net/commands/craft.h"
#include "net/http_manager.h"
#include "screens/craft/alchemy/alchemy_parts.h"
#include "ui/items/equip/equip_exchange_popup.h"

namespace EquipAlchemy {

COMPONENT(AlchemyDuctilityView)

namespace {

// The currency that stands there before a piece has been chosen.
Data::ITEM_TYPE UsualMoney() {
    const auto first = FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::SoftenConfig, 1);
    return first ? static_cast<Data::ITEM_TYPE>(first->nMoneyType) : Data::ITEM_TYPE::GOLD;
}

EquipAlchemyData Named(const Data::ItemDataBase& item) {
    return {item.idx, item.sidx, item.GetGrade()};
}

}  // namespace

AlchemyDuctilityView::AlchemyDuctilityView()
    : AlchemyView(ItemTab::UNLOCK_PET_EQUIP, {.question = "연성 시작 메시지 좀 정해주세요!!",
                                              .needMaterial = "연성 재료가 부족 합니다.",
                                              .needItem = "재료 장비가 부족 합니다.",
                                              .needMainItem = "연성 장비를 등록 해 주세요.",
                                              .unknown = "연성할 수 없는 장비예요."}) {}

std::vector<AlchemySlot*> AlchemyDuctilityView::Slots() const {
    std::vector<AlchemySlot*> slots = {_TargetItem.get()};
    for (const auto& slot : _DuctilityItemList) slots.push_back(slot.get());
    return slots;
}

void AlchemyDuctilityView::AddItemList(const ItemRef& item) {
    if (const ItemRef& target = _TargetItem->Item()) {
        const auto free =
            std::ranges::find_if(_DuctilityItemList, [](const auto& slot) { return slot && !slot->Item(); });
        if (free == _DuctilityItemList.end()) return RefusePiece(item, "더 이상 장비를 등록 할 수 없습니다.");
        if (item->GetTier() < target->GetTier()) return RefusePiece(item, "연성 티어 조건이 맞지 않습니다.");
        if (item->GetGrade() < target->GetGrade())
            return RefusePiece(item, "연성 등급 조건이 맞지 않습니다.");
        (*free)->Put(item);
    } else {
        _TargetItem->Put(item);
    }
    RefreshDuctilityInfo();
}

void AlchemyDuctilityView::RemoveMainItem() {
    Release(*_TargetItem);
}

void AlchemyDuctilityView::RemoveItemList(int place) {
    Release(*_DuctilityItemList.at(static_cast<size_t>(place)));
}

void AlchemyDuctilityView::RefreshDuctilityInfo() {
    const ItemRef target = _TargetItem->Item();
    for (const auto& slot : _DuctilityItemList)
        if (!target && slot->Item()) return Release(*slot);  // of no use any more; this refreshes again
    _ItemListMgr->SetButton(target ? "재료 등록" : "연성 등록");
    _DuctilityTier->SetText(target ? Format(DisplayText("{0}T 이상"), target->GetTier()) : "");
    _DuctilityGrade->SetText(
        target ? Format(DisplayText("{0} 이상"), DataStringConverter::GetGradeString(target->GetGrade()))
               : "");
    _Condition->Reposition();

    const auto& tables = DataManager::Instance()._EquipItems;
    std::optional<Bill> bill;
    if (target && tables) bill = SoftenCost(*tables, AlchemyCosts::Piece::Of(*target));
    canBeSoftened_ = bill.has_value();
    ShowHint(bill ? std::string_view() : target ? words_.unknown : words_.needMainItem);
    if (!bill) bill = Bill{UsualMoney(), 0, {}};
    for (size_t i = 0; i < _MaterialClass.size(); ++i) {
        const auto material = i < bill->materials.size() ? bill->materials[i] : AlchemyCosts::Material();
        _MaterialClass[i]->Show(material.kind, material.item, CountText(material));
    }
    SetBill(std::move(*bill));
}

AlchemyDuctilityView::CHECK_CONDITION AlchemyDuctilityView::CheckBtnState() const {
    if (!_TargetItem->Item()) return CHECK_CONDITION::NEED_MAIN_ITEM;
    if (!canBeSoftened_) return CHECK_CONDITION::UNKNOWN;
    if (PiecesIn(_DuctilityItemList).size() < _DuctilityItemList.size()) return CHECK_CONDITION::NEED_ITEM;
    return CheckBill();
}

void AlchemyDuctilityView::Send() {
    P_ITEM_PET_EQUIP_SOFTEN packet{.targetItem = Named(*_TargetItem->Item())};
    for (const auto& slot : _DuctilityItemList) packet.materialItem.push_back(Named(*slot->Item()));
    HttpManager::SendPost(packet, LoadingOption::Full);
}

void AlchemyDuctilityView::Frame() {
    if (RefreshItemList.Take()) SetView();
    if (!CompleteFlag.Take()) return;
    const auto before = std::dynamic_pointer_cast<Data::EquipItemData>(BeforeItemData.Take());
    const auto after = std::dynamic_pointer_cast<Data::EquipItemData>(AfterItemData.Take());
    _SuccessPopup->Open(before, after, {}, {});
}

}  // namespace EquipAlchemy
