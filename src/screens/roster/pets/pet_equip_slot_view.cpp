/*
 * Fills the slots with what a pet wears, once they have been tied to the equipment list.
 */
#include "screens/roster/pets/pet_equip_slot_view.h"

#include "data/model/user_data.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "screens/roster/items/equip_slots.h"

COMPONENT(PetEquipSlotView)

void PetEquipSlotView::SetItemListMgr(EquipItemListMgr& manager) {
    for (const Ref<EquipSlot>& slot : _EquipSlots) {
        slot->SetItemListMgr(manager);
        slot->SetTooltipPlace(*_toolTipPos);
    }
}

void PetEquipSlotView::SetEquipSlotView(int64_t uid) {
    const auto pet = Data::UserData::Instance().GetPetData(uid);
    // For an unknown pet the slots keep their contents.
    if (!pet) return;
    // The index doubles as ITEM_SLOT, so the slots must be in its order.
    for (size_t i = 0; i < _EquipSlots.size(); ++i)
        _EquipSlots[i]->ItemExchange(pet->GetEquipItem(static_cast<SummonerInfoUI::ITEM_SLOT>(i)));
}
