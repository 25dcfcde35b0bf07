#pragma once

#include "ui/items/list/list_item_mgr_base.h"

namespace EquipAlchemy {

class EquipAlchemyItemDetailInfo;

// Picks pieces out of a view's list of equipment. What is picked stays in the list with a tick until it is
// released. A touch shows a piece, with a button that picks it; where many are picked (picksAtOnce), it picks
// the piece itself, and only a long press shows it.
class AlchemyItemListMgr : public ListItemMgrBase {
public:
    Event<const ItemRef&> EquipTooltipOK;  // picked

    // What the button says for the next piece, a source text.
    void SetButton(std::string source) { button_ = std::move(source); }
    void ReleaseItem(const ItemRef& item);
    // Nothing is picked or shown any more.
    void Reset();

    void Created() override;
    void ItemTouch(const ItemRef& item) override;
    void ItemLongPress(const ItemRef& item) override { SelectItem(item); }
    void TooltipOK(ItemRef item) override;

private:
    // In the list, and not picked yet.
    bool IsFree(const ItemRef& item) const;
    void SelectItem(const ItemRef& item);
    void HideTooltip() { ClearSelectMark(); }

    Ref<EquipAlchemyItemDetailInfo> _EquipAlchemyItemDetailInfo;
    bool picksAtOnce = false;
    std::string button_;

    FIELDS_OF(AlchemyItemListMgr, ListItemMgrBase, _EquipAlchemyItemDetailInfo, picksAtOnce)
};

// The list of pieces that were picked to be taken apart: a touch gives one back.
class DisassembleListMgr : public ListItemMgrBase {
public:
    Event<const ItemRef&> RemoveItemList;

    void ItemTouch(const ItemRef& item) override;
    void ItemLongPress(const ItemRef&) override {}
    void ItemPress(const ItemRef&, bool) override {}

    FIELDS_OF(DisassembleListMgr, ListItemMgrBase)
};

}  // namespace EquipAlchemy
