#pragma once

#include <memory>
#include <vector>

#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "signals/interface.h"
#include "ui/items/item_portrait.h"
#include "ui/items/list/item_tab.h"
#include "ui/pieces/list/pick.h"
#include "ui/popup/asked_about.h"

class Label;
class ListItemMgrBase;
class SortingItem;
class UILabelLocalize;

// A screen's list of items. It fills itself with a tab of what the player has, and does so again whenever
// that has changed; or it is given items one by one. Each has one cell, known by the item's key. What touches
// mean is up to the list manager on the same object (ListItemMgrBase). What is chosen and picked stays so
// when the list is filled anew.
//
//     <Use layout="Window"> <add.ItemListView/> <add.SomeListMgr/>
//         <Use layout="MainPanel">
//             <UILabelLocalize field="_Count"/> <Use layout="ItemSortBar" field="_SortingItem"/>
//             <Use layout="CellList" field="_Cells" cell="ItemPortrait"/>
//         </Use>
//     </Use>
class ItemListView : public Component, public ItemListViewSignals {
public:
    using ITEM_TAB = ItemTab;
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;
    using Portraits = OrderedMap<int64_t, Ref<ItemPortrait>>;

    // To be sold, donated or taken apart together: cells show it with a tick.
    Pick pick;
    Event<> filled;  // with a tab, anew
    struct Picked {
        ItemRef item;
        int count;
    };
    // As the player has it now.
    std::vector<Picked> PickedItems() const;
    Subjects PickedSubjects() const;  // for a question about them
    // Something of a high grade is among them, so whoever takes them says so before.
    bool HasPickedRare() const;
    // Lists what is picked in another list, as many of each.
    void ListPicked(const ItemListView& source);

    // Empty; then the items of a tab.
    void InitListView();
    void InitListView(ITEM_TAB tab);
    // Stays as it is until the next InitListView: an outcome is still to be seen.
    void Hold() { isHeld_ = true; }
    // An item in another state than the normal one is not shown. One that has a cell already keeps it.
    void AddListViewItem(const ItemRef& itemData);
    // Whatever a table names; gone with the next refresh.
    void AddListViewItem(Data::ITEM_TYPE itemType, int itemIdx);
    void RemoveListViewItemData(const ItemRef& itemData);  // by its key
    void RemoveListViewItem(const ItemRef& itemData);      // this very one
    // Shows the items as they are now.
    void RefreshListView();
    void Clear();

    void RepositionGrid();
    void RepositionScrollView();
    void RefreshItemCount();
    bool IsAvailableCount(int addCount) const;
    void SetMaxCount(int count) { MaxListCount = count; }

    const Portraits& GetItemList() const { return itemList_; }
    ItemPortrait* GetItemPortraitInfo(int64_t UIdx) const;
    // The cell at the upper left.
    ItemPortrait* First() const;
    void SetSelectMark(int64_t uid, bool flag);
    void SetEquipMark(int64_t uid, bool flag);
    void SetLockMark(int64_t uid, bool flag);

    ITEM_TAB CurTab = ITEM_TAB::TAB_MAX;  // filled last

    void Created() override;
    void Shown() override;
    void Frame() override;

private:
    void Put(const ItemRef& itemData);
    ItemPortrait* AddCell(int64_t key);
    void ShowItem(ItemPortrait& portrait, const ItemRef& item);
    void Mark(int64_t uid, bool flag, void (ItemPortrait::*mark)(bool), const char* what);
    void FitPick();
    void ShowPicked();
    ListItemMgrBase* Manager() const;
    void ListenTo(Object& cell);

    void ItemTouch(Object& sender);
    void ItemLongPress(Object& sender);
    void ItemPress(Object& sender, bool state);
    void ItemDragStart(Object& sender);

    Ref<CellGrid> _Cells;
    Ref<UILabelLocalize> _Count;
    Ref<Label> _LimitValue;  // of all such things, also those of other tabs
    Ref<SortingItem> _SortingItem;
    int MaxListCount = 0;
    std::vector<ItemRef> itemData_;
    Portraits itemList_;
    int64_t selected_ = 0;
    bool isOld_ = false;  // the player has other things now
    bool isHeld_ = false;

    FIELDS(ItemListView, _Cells, OPTIONAL(_Count), OPTIONAL(_LimitValue), OPTIONAL(_SortingItem),
           MaxListCount)
};
