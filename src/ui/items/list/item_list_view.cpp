/*
 * Fills a grid with one cell for each item and keeps cells and items in step. itemList_ finds a
 * cell by its key, while itemData_ holds the items in their order, from which the cells can be
 * built anew. Changes in the player's belongings only mark the list as old, and Frame refills it.
 * What is picked is checked against the belongings after each refill, and touches on cells go to
 * the manager on the same object.
 */
#include "ui/items/list/item_list_view.h"

#include <algorithm>

#include "core/global/belongings.h"
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/items/list/sorting_item.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/reading_order.h"
#include "ui/pieces/values/stat_text.h"

COMPONENT(ItemListView)

namespace {

// How many the player can part with. Pieces that do not stack are there once; what is worn or locked stays.
int FreeAmountOf(const ItemListView::ItemRef& item) {
    // Null stands for a key that the player's belongings no longer hold.
    if (!item || item->IsEquip() || item->isLock == 1) return 0;
    return item->isStackable() ? item->cnt : 1;
}

}  // namespace

void ItemListView::Created() {
    // Has to be in place before the first cell is made, as this is how each cell gets its touch
    // handlers.
    _Cells->made.Add({this, &ItemListView::ListenTo});
    if (_SortingItem) _SortingItem->Serve(*_Cells);
    pick.changed.Add({this, &ItemListView::ShowPicked});
    // Only a flag, so several changes between two frames cost one refill. While CurTab is TAB_MAX
    // there is no tab to refill from, and changes are ignored.
    Belongings::changed.Add({this, [this] { isOld_ = CurTab != ITEM_TAB::TAB_MAX; }});
}

void ItemListView::Shown() {
    _Cells->ShowFromStart();
}

void ItemListView::ListenTo(Object& cell) {
    TouchArea& area = TouchArea::On(cell);
    area.click.Add({this, &ItemListView::ItemTouch});
    area.longPress.Add({this, &ItemListView::ItemLongPress});
    area.press.Add({this, &ItemListView::ItemPress});
    area.dragStart.Add({this, &ItemListView::ItemDragStart});
}

// Leaves CurTab, the selection and the pick as they are, so a refill can mark the same cells
// again.
void ItemListView::InitListView() {
    isOld_ = isHeld_ = false;
    Clear();
    _Cells->Clear();
    RefreshItemCount();
}

void ItemListView::InitListView(ITEM_TAB tab) {
    InitListView();
    if (_SortingItem) _SortingItem->SetSortingBtn(static_cast<int>(tab));
    const auto& user = Data::UserData::Instance();
    for (const ItemRef& item : ItemsOf(tab, user)) Put(item);
    // Needed again, as the call in InitListView counted an empty list.
    RefreshItemCount();
    if (_LimitValue) _LimitValue->SetText(CapacityText(tab, user));
    if (ListItemMgrBase* manager = Manager()) manager->ListFilled();
    filled();
    FitPick();
    if (_SortingItem) _SortingItem->RefreshFillter();
    // CurTab names the earlier tab until this exchange, so whatever ListFilled or filled runs
    // still sees that one.
    if (std::exchange(CurTab, tab) == tab)
        RepositionScrollView();  // the player goes on where something has changed
    else
        _Cells->ShowFromStart();
}

void ItemListView::AddListViewItem(const ItemRef& itemData) {
    Put(itemData);
    RefreshItemCount();
}

void ItemListView::Put(const ItemRef& itemData) {
    constexpr int NORMAL = 1;
    if (!itemData) return;
    if (itemData->status != NORMAL) {
        Log::Info("Status != 1 :", itemData->GetName(), " idx :", itemData->idx);
        return;
    }
    const int64_t key = itemData->UIdx();
    // Asked before AddCell, which enters the key and would make every item look known.
    const bool isNew = !itemList_.contains(key);
    if (ItemPortrait* portrait = AddCell(key)) {
        ShowItem(*portrait, itemData);
        if (isNew)
            itemData_.push_back(itemData);
        else
            std::ranges::replace_if(
                itemData_, [&](const ItemRef& each) { return each->UIdx() == key; }, itemData);
    }
}

void ItemListView::AddListViewItem(Data::ITEM_TYPE itemType, int itemIdx) {
    // The key here is the table's number. Nothing enters itemData_, so RefreshListView does not
    // bring such a cell back.
    if (ItemPortrait* portrait = AddCell(itemIdx)) {
        portrait->SetItemInfo(itemType, itemIdx);
        portrait->SetTouchEnable(true);
        portrait->SetDragScrollEnable(true);
    }
    RefreshItemCount();
}

ItemPortrait* ItemListView::AddCell(int64_t key) {
    // One key has one cell: adding it again returns the present one for redrawing.
    if (ItemPortrait* present = GetItemPortraitInfo(key)) return present;
    auto* portrait = _Cells->Add<ItemPortrait>();
    if (portrait) itemList_[key] = portrait;
    return portrait;
}

void ItemListView::ShowItem(ItemPortrait& portrait, const ItemRef& item) {
    portrait.SetItemInfo(item);
    portrait.SetLockMark(item->isLock != 0);
    portrait.SetEquipMark(item->IsEquip());
    // The selection is remembered by index, not by cell, and so outlives the cells that a refill
    // throws away.
    portrait.SetSelectedItem(item->UIdx() == selected_);
    portrait.SetTouchEnable(true);
    portrait.SetDragScrollEnable(true);
}

std::vector<ItemListView::Picked> ItemListView::PickedItems() const {
    std::vector<Picked> picked;
    for (const Pick::Entry& entry : pick.Entries()) {
        const ItemRef item = Data::UserData::Instance().GetItem(entry.key);
        // Checked against the belongings at every call: of 5 picked with 3 left, 3 are returned,
        // and a piece locked since is left out.
        if (const int count = std::min(entry.count, FreeAmountOf(item)); count > 0)
            picked.push_back({item, count});
    }
    return picked;
}

Subjects ItemListView::PickedSubjects() const {
    Subjects subjects;
    for (const Picked& picked : PickedItems()) subjects.emplace_back(*picked.item);
    return subjects;
}

bool ItemListView::HasPickedRare() const {
    constexpr int RARE = 4;
    return std::ranges::any_of(PickedItems(),
                               [](const Picked& picked) { return picked.item->GetGrade() >= RARE; });
}

void ItemListView::ListPicked(const ItemListView& source) {
    InitListView();
    for (const Picked& each : source.PickedItems()) {
        // The picked count is written into a clone, so the player's own item keeps its full count.
        const ItemRef entry = each.item->Clone();
        entry->cnt = each.count;
        Put(entry);
    }
    RefreshItemCount();
    RepositionScrollView();
}

// What the player no longer has, or has locked since, is not picked any more either, nor more of it than
// there is.
void ItemListView::FitPick() {
    pick.Fit([](int64_t key) { return FreeAmountOf(Data::UserData::Instance().GetItem(key)); });
}

void ItemListView::ShowPicked() {
    for (const auto& [key, portrait] : itemList_)
        if (portrait) portrait->SetSellCheck(pick.Has(key));
}

// Matches by index, so another object for the same item will do. RemoveListViewItem wants the very
// same object.
void ItemListView::RemoveListViewItemData(const ItemRef& itemData) {
    const auto held = std::ranges::find_if(
        itemData_, [&](const ItemRef& each) { return itemData && each->UIdx() == itemData->UIdx(); });
    if (held != itemData_.end()) itemData_.erase(held);
    RefreshListView();
}

void ItemListView::RemoveListViewItem(const ItemRef& itemData) {
    if (itemData) std::erase(itemData_, itemData);
    RefreshListView();
}

void ItemListView::RefreshListView() {
    // Emptied before the cells are made anew, or AddCell would hand back the old ones. itemData_
    // stays, as it is the source.
    itemList_.clear();
    _Cells->Clear();
    for (const ItemRef& item : itemData_)
        if (ItemPortrait* portrait = AddCell(item->UIdx())) ShowItem(*portrait, item);
    FitPick();
    if (_SortingItem) _SortingItem->RefreshFillter();
    RepositionGrid();
    RepositionScrollView();
    RefreshItemCount();
}

void ItemListView::Clear() {
    itemList_.clear();
    itemData_.clear();
}

void ItemListView::RepositionGrid() {
    if (_Cells->Layout()) _Cells->Layout()->Reposition();
}

void ItemListView::RepositionScrollView() {
    if (!_Cells->View()) return;
    _Cells->Tidy();
    _Cells->View()->RestrictWithinBounds();
}

void ItemListView::RefreshItemCount() {
    if (!_Count) return;
    const std::string count = Format("{0:n0} / {1:n0}", itemList_.size(), MaxListCount);
    // The limit is marked only when passed: 100 of 100 still counts as within it, 101 does not.
    _Count->SetText(LimitText(count, !IsAvailableCount(0)));
}

bool ItemListView::IsAvailableCount(int addCount) const {
    // With 98 cells and room for 100, adding 2 is possible and adding 3 is not.
    return MaxListCount >= static_cast<int>(itemList_.size()) + addCount;
}

// Null for an unknown key as well as for a cell that no longer exists, so callers need one check.
ItemPortrait* ItemListView::GetItemPortraitInfo(int64_t UIdx) const {
    const Ref<ItemPortrait>* portrait = itemList_.Get(UIdx);
    return portrait ? portrait->get() : nullptr;
}

ItemPortrait* ItemListView::First() const {
    ItemPortrait* first = nullptr;
    // The order of the keys says nothing about places on the screen, so the cells' own places are
    // compared.
    for (const auto& [key, portrait] : itemList_)
        if (portrait && (!first || ReadingOrder(portrait->Owner()) < ReadingOrder(first->Owner())))
            first = portrait.get();
    return first;
}

void ItemListView::Mark(int64_t uid, bool flag, void (ItemPortrait::*mark)(bool), const char* what) {
    if (ItemPortrait* portrait = GetItemPortraitInfo(uid))
        (portrait->*mark)(flag);
    else
        Log::Info("[", what, "] Can't find Item :", uid);
}

void ItemListView::SetSelectMark(int64_t uid, bool flag) {
    // With 7 selected, marking 9 makes it 9; unmarking 7 afterwards leaves 9 selected, and
    // unmarking 9 gives 0. The choice is kept even when no cell is found, and ShowItem applies it
    // once there is one.
    if (flag || uid == selected_) selected_ = flag ? uid : 0;
    Mark(uid, flag, &ItemPortrait::SetSelectedItem, "SetSelectMark");
}
void ItemListView::SetEquipMark(int64_t uid, bool flag) {
    Mark(uid, flag, &ItemPortrait::SetEquipMark, "SetEquipMark");
}
void ItemListView::SetLockMark(int64_t uid, bool flag) {
    Mark(uid, flag, &ItemPortrait::SetLockMark, "SetLockMark");
}

void ItemListView::Frame() {
    // While the list is held the flag stays set, so the refill is put off rather than lost.
    if (isOld_ && !isHeld_) InitListView(CurTab);
    const int64_t changed = RefreshLockIconIdx.Take();
    if (changed <= 0) return;
    // The list that takes the change updates every list found, not just itself, as the same item
    // may be on show in several.
    for (ItemListView* list : World::Current().FindAll<ItemListView>(true)) {
        if (ItemPortrait* portrait = list->GetItemPortraitInfo(changed); portrait && portrait->ItemData)
            portrait->SetLockMark(portrait->ItemData->isLock != 0);
        // A lock leaves nothing to part with, so the item has to leave the pick as well.
        if (list->pick.Has(changed)) list->FitPick();
    }
}

ListItemMgrBase* ItemListView::Manager() const {
    return Owner().Get<ListItemMgrBase>();
}

void ItemListView::ItemTouch(Object& sender) {
    const auto* portrait = sender.GetBelow<ItemPortrait>(true);
    // A cell that was filled from a table has no ItemData, so the manager must expect null.
    if (ListItemMgrBase* manager = Manager(); manager && portrait) manager->ItemTouch(portrait->ItemData);
}
void ItemListView::ItemLongPress(Object& sender) {
    const auto* portrait = sender.GetBelow<ItemPortrait>(true);
    if (ListItemMgrBase* manager = Manager(); manager && portrait) manager->ItemLongPress(portrait->ItemData);
}
void ItemListView::ItemPress(Object& sender, bool state) {
    const auto* portrait = sender.GetBelow<ItemPortrait>(true);
    if (ListItemMgrBase* manager = Manager(); manager && portrait)
        manager->ItemPress(portrait->ItemData, state);
}
// Unlike the other touches, a drag does not reach the manager.
void ItemListView::ItemDragStart(Object&) {
    ItemTooltip::ShowPress(false);
}
