#pragma once

#include <array>

#include "ui/items/list/list_item_mgr_base.h"

class Label;
class SkillBookSkillSlot;

// The list of the skills that the summoner has learnt. A touch chooses one, a second touch on a slot wears
// it.
class SkillItemListMgr : public ListItemMgrBase {
public:
    // Of the two slots, from 0.
    void EquipSkill(int slot);
    void TakeOffSkill(int slot);

    // Which skills suit the weapon that is worn.
    void RefreshEnable();
    void ListFilled() override;
    void RefreshEquipMark() override;
    // From 1, as books name them.
    void ShowSkillSlotSelectMark(int slot);
    void HideSkillSlotSelectMark();

    // Slots count from 0.
    static void SEND_EQUIP_SKILL_PACKET(int slot, const Data::SkillBookItemData& book, bool isEquip);

    void ItemTouch(const ItemRef& itemData) override;
    void ItemLongPress(const ItemRef& itemData) override;
    void TooltipOff() override;
    void Shown() override;
    void Hidden() override;
    void Frame() override;

private:
    // What the chosen skill is called, and what can be done with it.
    void ShowHint();

    std::array<Ref<SkillBookSkillSlot>, 2> _SkillSlot;
    Ref<Label> _Hint;
    ItemRef hinted_;  // what it speaks of; null for none

    FIELDS_OF(SkillItemListMgr, ListItemMgrBase, _SkillSlot, _Hint)
};
