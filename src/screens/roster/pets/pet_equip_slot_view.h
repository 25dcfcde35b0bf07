#pragma once

#include <array>
#include <cstdint>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class EquipItemListMgr;
class EquipSlot;

// The four places for what a pet wears: talisman, accessory, magic circle and tablet.
class PetEquipSlotView : public Component {
public:
    // Takes off what the player no longer wants there.
    void SetItemListMgr(EquipItemListMgr& manager);
    // By the pet's unique number; nothing happens when it is not owned.
    void SetEquipSlotView(int64_t uid);

private:
    std::array<Ref<EquipSlot>, 4> _EquipSlots;  // by ITEM_SLOT
    Ref<Object> _toolTipPos;                    // beside the stage, so that the pet stays in sight

    FIELDS(PetEquipSlotView, _EquipSlots, _toolTipPos)
};
