/*
 * Shows the summoner's worn pieces and hands a slot's tooltip button on to the list manager.
 * EquipSlotView reads the pieces from UserData and gives them to its slots, at InitSlotView and
 * again whenever RefreshEquipSlot was raised; each slot then has the manager renew its marks.
 */
#include "screens/roster/items/equip_slots.h"

#include "data/model/user_data.h"

COMPONENT(EquipSlot)
COMPONENT(EquipSlotView)

EquipItemListMgr* EquipSlot::Manager() const {
    // A manager that was set goes before one found above the slot. There may be neither, so
    // callers test for null.
    return itemListMgr_ ? itemListMgr_.get() : Owner().GetAbove<EquipItemListMgr>();
}

int64_t EquipSlot::ItemUID() const {
    return itemData_ ? itemData_->UIdx() : 0;
}

void EquipSlot::SetItemInfo(EquipRef item) {
    itemData_ = std::move(item);
    _Hint->SetActive(ItemUID() <= 0);
    // A piece whose id is zero or less counts as an empty place, like no piece at all.
    if (ItemUID() <= 0) return _Itemportrait->Close();
    _Itemportrait->SetItemInfo(itemData_);
    _Itemportrait->SetEquipMark(false);
    const ItemCallback ok(this, &EquipSlot::TooltipOK);
    if (_toolTipPos)
        _Itemportrait->SetTooltipInfo(ItemTooltip::TYPE::NORMAL, *_toolTipPos,
                                      {ItemTooltip::PIVOT::CENTER, ItemTooltip::PIVOT::MAX}, ok, {});
    else
        _Itemportrait->SetTooltipInfo(ItemTooltip::TYPE::NORMAL, ok, {});
    _Itemportrait->SetEnableTooltip(true, true);
    _Itemportrait->SetTouchEnable(true);
}

void EquipSlot::ItemExchange(EquipRef item) {
    if (!item) return;
    SetItemInfo(std::move(item));
    if (EquipItemListMgr* manager = Manager()) {
        manager->RefreshEquipMark();
        manager->ClearSelectMark();
    }
}

void EquipSlot::TooltipOK(std::shared_ptr<Data::ItemDataBase> item) {
    const auto piece = std::dynamic_pointer_cast<Data::EquipItemData>(item);
    // The slot's piece is worn, so the manager's exchange takes it off or, for a pet, asks first.
    if (EquipItemListMgr* manager = Manager(); manager && piece) manager->EquipItemExchange(piece);
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}

void EquipSlotView::SetItemListMgr(EquipItemListMgr& manager) {
    for (const Ref<EquipSlot>& slot : _EquipSlots) slot->SetItemListMgr(manager);
}

void EquipSlotView::InitSlotView() {
    ChooseSet();
    PvEEquipSet();
}

void EquipSlotView::PvEEquipSet() {
    // The manager reads curSlot when it sends a summoner's piece, so the set is chosen before the
    // slots are filled.
    ChooseSet();
    const Data::UserData& user = Data::UserData::Instance();
    const SummonerEquipSet& worn = user.GetSummonerEquipItemData(SummonerInfoUI::SLOT_TYPE::PVE);
    // Stops at the shorter of the two, so neither is read past its end.
    for (size_t i = 0; i < _EquipSlots.size() && i < worn.size(); ++i) _EquipSlots[i]->ItemExchange(worn[i]);
}

void EquipSlotView::Frame() {
    if (RefreshEquipSlot.Take()) PvEEquipSet();
}
