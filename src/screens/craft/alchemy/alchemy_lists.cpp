#include "screens/craft/alchemy/alchemy_lists.h"

#include "screens/craft/alchemy/alchemy_parts.h"
#include "ui/items/popups/item_result_popup.h"
#include "ui/items/popups/item_sell_popup_count.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/notices/refuse.h"

namespace EquipAlchemy {

COMPONENT(AlchemyItemListMgr)
COMPONENT(DisassembleListMgr)

void AlchemyItemListMgr::Created() {
    if (_EquipAlchemyItemDetailInfo)
        _EquipAlchemyItemDetailInfo->closed.Add({this, &AlchemyItemListMgr::HideTooltip});
}

ItemPortrait* AlchemyItemListMgr::FreeCellOf(const ItemRef& item) const {
    ItemPortrait* cell = View() && item ? View()->GetItemPortraitInfo(item->UIdx()) : nullptr;
    return cell && !cell->isSellChecked ? cell : nullptr;
}

void AlchemyItemListMgr::ItemTouch(const ItemRef& item) {
    if (!picksAtOnce)
        SelectItem(item);
    else if (FreeCellOf(item))
        TooltipOK(item);
}

void AlchemyItemListMgr::SelectItem(const ItemRef& item) {
    ItemPortrait* cell = FreeCellOf(item);
    if (!cell || !_EquipAlchemyItemDetailInfo) return;
    ClearSelectMark();
    cell->SetSelectedItem(true);
    SelectedItem = item;
    ItemCallback pick;
    if (!picksAtOnce) pick = {this, &AlchemyItemListMgr::TooltipOK};
    _EquipAlchemyItemDetailInfo->ShowItemDetailInfo(pick, item, button_);
}

void AlchemyItemListMgr::TooltipOK(ItemRef item) {
    ItemPortrait* cell = FreeCellOf(item);
    // Its lock stands beside its details.
    if (cell && item->isLock != 0) return Refuse("잠긴 장비는 등록할 수 없어요.");
    if (cell) {
        cell->SetSellCheck(true);
        EquipTooltipOK(item);
    }
    if (_EquipAlchemyItemDetailInfo) _EquipAlchemyItemDetailInfo->Close();
}

void AlchemyItemListMgr::ReleaseItem(const ItemRef& item) {
    if (View() && item) View()->SetSellCheckMark(item->UIdx(), false);
}

void AlchemyItemListMgr::Reset() {
    if (_EquipAlchemyItemDetailInfo) _EquipAlchemyItemDetailInfo->Close();
    ClearSelectMark();
    ClearSellCheckMark();
}

void DisassembleListMgr::ItemTouch(const ItemRef& item) {
    if (View() && item && View()->GetItemPortraitInfo(item->UIdx())) RemoveItemList(item);
}

}  // namespace EquipAlchemy
