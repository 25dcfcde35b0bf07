#pragma once

#include <array>
#include <memory>

#include "core/kinds.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/roster/items/equip_item_list_mgr.h"
#include "signals/player.h"

class ItemPortrait;
namespace Data {
class EquipItemData;
class ItemDataBase;
}  // namespace Data

// A place for a piece of equipment, with the piece that is worn there; its tooltip takes it off.
// <Use layout="EquipSlot" field="_Slots"/>, below the list manager or served by one.
class EquipSlot : public Component {
public:
    using EquipRef = std::shared_ptr<Data::EquipItemData>;

    void SetItemListMgr(EquipItemListMgr& manager) { itemListMgr_ = &manager; }
    void SetTooltipPlace(Object& place) { _toolTipPos = &place; }
    void SetItemInfo(EquipRef item);
    // The same, after something has changed: the list follows.
    void ItemExchange(EquipRef item);
    int64_t ItemUID() const;

private:
    EquipItemListMgr* Manager() const;
    void TooltipOK(std::shared_ptr<Data::ItemDataBase> item);

    Ref<ItemPortrait> _Itemportrait;
    Ref<Object> _Hint;  // of what goes there, while nothing does
    Ref<EquipItemListMgr> itemListMgr_;
    Ref<Object> _toolTipPos;  // of the tooltip's upper edge; without it that opens beside the slot
    EquipRef itemData_;

    FIELDS(EquipSlot, _Itemportrait, _Hint, OPTIONAL(_toolTipPos))
};

// The summoner's six places. There are two sets of equipment, but only the first one is shown and changed:
// every battle is fought with it.
class EquipSlotView : public Component, public EquipSlotViewSignals {
public:
    void SetItemListMgr(EquipItemListMgr& manager);
    void InitSlotView();
    void PvEEquipSet();

    void Shown() override { ChooseSet(); }
    void Hidden() override { ChooseSet(); }
    void Frame() override;

private:
    void ChooseSet() { curSlot.Raise(SummonerInfoUI::SLOT_TYPE::PVE); }

    std::array<Ref<EquipSlot>, 6> _EquipSlots;  // by ITEM_SLOT

    FIELDS(EquipSlotView, _EquipSlots)
};
