/*
 * Turns touches on the cells of a list into a choice, a tooltip action or a sale, depending on the
 * list state. In the normal state a touch selects an item, and the tooltip's button comes back to
 * TooltipOK, which hands the item to the operation for its class. For a sale, ShowSellPopup
 * switches the state, touches fill the view's pick, SellPopupOk asks for confirmation and
 * SellConfirmOK sends the packet. Each change of state clears both the selection and the pick, so
 * anything that needs them has to read them before.
 */
#include "ui/items/list/list_item_mgr_base.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/item_kinds.h"
#include "engine/text/format.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/items/popups/item_result_popup.h"
#include "ui/items/popups/item_sell_popup_count.h"
#include "ui/items/popups/sell_confirm_popup.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/notices/refuse.h"

// The header declares this instantiation extern, so it is made here, where the popup classes are
// included.
template const Record* RecordOf<ListItemMgrBase>();
COMPONENT(ListItemMgrBase)

namespace {

using Data::ITEM_TYPE;
using Act = ItemActs::Act;

// Calls the operation if the item is of its class.
template <class Item>
bool Hand(ListItemMgrBase& manager, const ListItemMgrBase::ItemRef& item,
          void (ListItemMgrBase::*operation)(const std::shared_ptr<Item>&)) {
    // The cast gives null for an item of another class. Then nothing is called, and the false
    // result lets TooltipOK leave the tooltip open.
    const auto own = std::dynamic_pointer_cast<Item>(item);
    if (own) (manager.*operation)(own);
    return own != nullptr;
}

// Things that are used straight from the bag, besides food.
bool IsUsedInBag(ITEM_TYPE kind) {
    using enum ITEM_TYPE;
    return IsFood(kind) || kind == GACHA_BOX || kind == MONEY_POUCH || kind == UNDEFINED_PET_SKILL_BOOK;
}

}  // namespace

void ListItemMgrBase::Shown() {
    ClearSelectMark();
    ClearSellCheckMark();
}

void ListItemMgrBase::Hidden() {
    ClearSelectMark();
    ClearSellCheckMark();
    // Where there is a sell popup this also returns the state to NORMAL, so a screen hidden in the
    // middle of a sale does not come back still selling.
    CloseSellPopup();
}

// Null without a view, without an item or when no cell has the item's key. A result other than
// null therefore also proves that View() can be used, which Select and ItemTouch rely on.
ItemPortrait* ListItemMgrBase::CellOf(const ItemRef& item) const {
    const ItemListView* view = View();
    return view && item ? view->GetItemPortraitInfo(item->UIdx()) : nullptr;
}

template <class Do>
void ListItemMgrBase::ForEachCell(Do what) const {
    // Walks the view's own map, so the function passed in must not add or remove cells.
    if (const ItemListView* view = View())
        for (const auto& [key, portrait] : view->GetItemList())
            if (portrait) what(*portrait);
}

void ListItemMgrBase::Select(const ItemRef& item) {
    // Has to come before the assignment below, because the old mark is found through SelectedItem.
    // An item without a cell still becomes the selected one, only without a mark.
    ClearSelectMark();
    if (CellOf(item)) View()->SetSelectMark(item->UIdx(), true);
    SelectedItem = item;
}

void ListItemMgrBase::ItemTouch(const ItemRef& itemData) {
    const ItemPortrait* cell = CellOf(itemData);
    if (!cell) return;
    // CanSell stands last in the sale branch because it shows a line when it refuses, and that
    // should happen only while selling. In the donation states a touch does nothing here.
    if (listState_ == STATE::NORMAL) {
        if (itemData->GetItemType() != ITEM_TYPE::SKILL_BOOK && cell->issClickShowToolTip) Select(itemData);
    } else if (listState_ == STATE::SELL && _ItemSellPopup && CanSell(*itemData)) {
        PickForSale(*itemData);
    }
}

void ListItemMgrBase::ItemLongPress(const ItemRef& itemData) {
    if (!itemData || !View()) return;
    const bool isNormal = listState_ == STATE::NORMAL && itemData->GetItemType() != ITEM_TYPE::SKILL_BOOK;
    if (isNormal || listState_ == STATE::DONATE_ADD) Select(itemData);
}

void ListItemMgrBase::ItemPress(const ItemRef& itemData, bool state) {
    if (listState_ != STATE::NORMAL && listState_ != STATE::DONATE_ADD) return;
    if (CellOf(itemData)) ItemTooltip::ShowPress(state);
}

// The item is taken by value, so this copy keeps it alive while the callbacks run, even if they
// replace SelectedItem.
void ListItemMgrBase::TooltipOK(ItemRef item) {
    if (!item) return;
    using enum Act;
    // Stays true for Use and None, so the tooltip closes after them in any case. Wear, Learn and
    // TakeApart close it only if the item was of the class that their callback takes.
    bool isDone = true;
    switch (ItemActs::Of(item->GetItemType()).act) {
        case Wear:
            isDone = Hand(*this, item, &ListItemMgrBase::EquipCallBack);
            break;
        case Use:
            UseItemCallBack(item);
            break;
        case Learn:
            isDone = Hand(*this, item, &ListItemMgrBase::UseSkillBookCallBack);
            break;
        case Compose:
            Hand(*this, item, &ListItemMgrBase::ComposeCallBack);
            return;  // there may be enough for another one
        case TakeApart:
            isDone = Hand(*this, item, &ListItemMgrBase::SkillCoreDecomeCallBack);
            break;
        case None:
            Log::Info("TooltipOK Can't Match Item Type :",
                      Data::KindName(static_cast<int>(item->GetItemType())));
    }
    if (ItemTooltip* tooltip = isDone ? ItemTooltip::Instance() : nullptr) tooltip->Hide();
}

void ListItemMgrBase::ClearSelectMark() {
    ItemListView* view = View();
    if (!view || !SelectedItem || SelectedItem->UIdx() <= 0) return;
    // The mark goes first, since the key of the selected item is needed to find its cell.
    view->SetSelectMark(SelectedItem->UIdx(), false);
    SelectedItem = nullptr;
}

void ListItemMgrBase::ClearSellCheckMark() {
    if (ItemListView* view = View()) view->pick.Clear();
}

void ListItemMgrBase::RefreshEquipMark() {
    ForEachCell([](ItemPortrait& cell) {
        if (cell.ItemData) cell.SetEquipMark(cell.ItemData->IsEquip());
    });
}

// Tooltips are switched off only for SELL, where a touch has to pick the item instead. Each cell's
// own click setting is passed back unchanged, so it is still there when the sale ends.
void ListItemMgrBase::SetListState(STATE state) {
    listState_ = state;
    ClearSelectMark();
    ClearSellCheckMark();
    ForEachCell(
        [&](ItemPortrait& cell) { cell.SetEnableTooltip(state != STATE::SELL, cell.issClickShowToolTip); });
}

void ListItemMgrBase::SetTooltip(ItemPortrait& cell, ItemTooltip::TYPE type, const ItemCallback& ok,
                                 bool isFixed) {
    // Whichever position is used, closing the tooltip leads to TooltipOff, which clears the
    // selection. isFixed has an effect only if _FixedTooltipPos is bound.
    const PopupCallback off(this, &ListItemMgrBase::TooltipOff);
    if (isFixed && _FixedTooltipPos)
        cell.SetTooltipInfo(type, *_FixedTooltipPos, _TooltipPivot, ok, off);
    else
        cell.SetTooltipInfo(type, ok, off);
}

void ListItemMgrBase::ListFilled() {
    // What stands there asks to choose something.
    if (_FixedTooltipPos) _FixedTooltipPos->SetActive(!View()->GetItemList().empty());
    // Applies the stored tooltip setup to the cells that are there now, as the earlier call
    // reached only those of its own time.
    ForEachCell(tooltips_);
}

// The setup is kept as well as applied, so that ListFilled can repeat it. The arguments are
// captured by value, but the state is read when the function runs: cells filled in during a sale
// get no tooltip even if flag is true.
void ListItemMgrBase::SetShowTooltip(bool flag, ItemTooltip::TYPE type, bool fixedTooltipPos, bool useClick) {
    tooltips_ = [=, this](ItemPortrait& cell) {
        SetTooltip(cell, type, {this, &ListItemMgrBase::TooltipOK}, fixedTooltipPos);
        cell.SetEnableTooltip(flag && listState_ != STATE::SELL, useClick);
    };
    ForEachCell(tooltips_);
}

void ListItemMgrBase::SetBagShowTooltip(const ItemCallback& cookItemUseCallback) {
    tooltips_ = [=, this](ItemPortrait& cell) {
        if (IsUsedInBag(cell.ItemType))
            SetTooltip(cell, ItemTooltip::TYPE::NORMAL_H, cookItemUseCallback, true);
        else
            SetTooltip(cell, ItemTooltip::TYPE::SIMPLE_H, {}, true);
        cell.SetEnableTooltip(true, true);
    };
    ForEachCell(tooltips_);
}

// The first reason that fits is the one shown, so an item both worn and locked is refused as worn.
// Asking has a visible effect, so this is not for silently testing many items.
bool ListItemMgrBase::CanSell(const Data::ItemDataBase& itemData) {
    const char* reason = itemData.IsEquip()     ? "장비중인 아이템은 판매 할 수 없습니다."
                         : itemData.isLock == 1 ? "잠금중인 아이템은 판매 할 수 없습니다."
                         : itemData.GetSellType() == Data::SELL_TYPE::NO ? "판매 불가한 아이템 입니다."
                                                                         : nullptr;
    if (reason) Refuse(reason);
    return !reason;
}

bool ListItemMgrBase::CanDonate(const Data::ItemDataBase& itemData) {
    const char* reason = itemData.IsEquip()               ? "장비중인 아이템은 기부 할 수 없습니다."
                         : itemData.isLock == 1           ? "잠금중인 아이템은 기부 할 수 없습니다."
                         : itemData.GetDonatePoint() <= 0 ? "길드에는 쓸모없는 물건이에요."
                                                          : nullptr;
    if (reason) Refuse(reason);
    return !reason;
}

void ListItemMgrBase::ShowSellPopup() {
    if (!_ItemSellPopup) return;
    // Comes before Open, so the popup receives a view whose pick is already empty.
    SetListState(STATE::SELL);
    _ItemSellPopup->Open(*View(), {this, &ListItemMgrBase::SellPopupOk},
                         {this, &ListItemMgrBase::SellPopupCancle});
}

void ListItemMgrBase::CloseSellPopup() {
    if (!_ItemSellPopup) return;
    _ItemSellPopup->Close();
    SetListState(STATE::NORMAL);
}

// Called only when a sell popup exists. Single pieces are toggled, and a failed Toggle is reported
// as the limit being reached. With stacks only one is picked at a time: another one replaces it,
// while touching the same one again changes nothing.
void ListItemMgrBase::PickForSale(const Data::ItemDataBase& item) {
    Pick& pick = View()->pick;
    const int most = Data::GlobalData::Instance()->MAX_SELECT_SELL_ITEM;
    if (!_ItemSellPopup->SellsStacks()) {
        if (!pick.Toggle(item.UIdx(), most))
            Notices::ShowRefusal(Format(DisplayText("최대 {0:n0}개 까지 선택 할 수 있습니다."), most));
    } else if (!pick.Has(item.UIdx())) {
        pick.Clear();
        pick.Set(item.UIdx());
    }
}

// Nothing is sent yet. SellConfirmCancle does nothing, so after a refusal the state and the pick
// stay as they were and the player can go on choosing.
void ListItemMgrBase::SellPopupOk() {
    if (!_SellConfirmPopup || !_ItemSellPopup) return;
    _SellConfirmPopup->ShowAbout(View()->PickedSubjects());
    _SellConfirmPopup->Open(DisplayText("아이템 판매"), DisplayText("선택한 아이템들을 판매하시겠습니까?"),
                            DisplayText("레어 아이템이 포함되어 있습니다."), _ItemSellPopup->Gold,
                            _ItemSellPopup->RareWarning(), {this, &ListItemMgrBase::SellConfirmOK},
                            {this, &ListItemMgrBase::SellConfirmCancle});
}

void ListItemMgrBase::SellConfirmOK() {
    // Must come before closing: CloseSellPopup clears the pick from which the packet is built, and
    // an empty pick sends nothing.
    SEND_ITEM_SELL_PACKET();
    CloseSellPopup();
}

void ListItemMgrBase::SEND_ITEM_SELL_PACKET() {
    if (!_ItemSellPopup) return;
    const auto picked = View()->PickedItems();
    Log::Info("SELL ITEM COUNT :", picked.size());
    if (picked.empty()) return;
    P_ITEM_SELL packet;
    // One entry for each picked item, with its count: 20 taken from a stack of 50 go as a single
    // entry of 20.
    for (const auto& [item, count] : picked) packet.sellItem.push_back({item->idx, item->sidx, count});
    HttpManager::SendPost(packet, LoadingOption::Full);
}
