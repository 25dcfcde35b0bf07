#include "screens/craft/alchemy/alchemy_lists.h"

#include "screens/craft/alchemy/alchemy_parts.h"
#include "ui/notices/refuse.h"

namespace EquipAlchemy {

COMPONENT(AlchemyItemListMgr)
COMPONENT(DisassembleListMgr)

void AlchemyItemListMgr::Created() {
    _EquipAlchemyItemDetailInfo->closed.Add({this, &AlchemyItemListMgr::HideTooltip});
}

bool AlchemyItemListMgr::IsFree(const ItemRef& item) const {
    return item && View()->GetItemPortraitInfo(item->UIdx()) && !View()->pick.Has(item->UIdx());
}

void AlchemyItemListMgr::ItemTouch(const ItemRef& item) {
    if (!picksAtOnce)
        SelectItem(item);
    else if (IsFree(item))
        TooltipOK(item);
}

void AlchemyItemListMgr::SelectItem(const ItemRef& item) {
    if (!IsFree(item)) return;
    Select(item);
    ItemCallback pick;
    if (!picksAtOnce) pick = {this, &AlchemyItemListMgr::TooltipOK};
    _EquipAlchemyItemDetailInfo->ShowItemDetailInfo(pick, item, button_);
}

void AlchemyItemListMgr::TooltipOK(ItemRef item) {
    const bool isFree = IsFree(item);
    // Its lock stands beside its details.
    if (isFree && item->isLock != 0) return Refuse("잠긴 장비는 등록할 수 없어요.");
    if (isFree) {
        View()->pick.Set(item->UIdx());
        EquipTooltipOK(item);
    }
    _EquipAlchemyItemDetailInfo->Close();
}

void AlchemyItemListMgr::ReleaseItem(const ItemRef& item) {
    if (View() && item) View()->pick.Set(item->UIdx(), 0);
}

void AlchemyItemListMgr::Reset() {
    _EquipAlchemyItemDetailInfo->Close();
    ClearSelectMark();
    ClearSellCheckMark();
}

void DisassembleListMgr::ItemTouch(const ItemRef& item) {
    if (View() && item && View()->GetItemPortraitInfo(item->UIdx())) RemoveItemList(item);
}

}  // namespace EquipAlchemy
