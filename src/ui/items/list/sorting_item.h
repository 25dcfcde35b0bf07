#pragma once

#include <array>
#include <string>

#include "ui/items/list/item_order.h"
#include "ui/pieces/laid_out.h"
#include "ui/sorting/sort_panel.h"

class CheckSet;
class Grid;
class Sprite;

// Sorts a list of items. The keys on offer depend on its tab; pet equipment can also be filtered by the stats
// that it raises. Layout: ItemSortBar.
class SortingItem : public SortPanel {
public:
    using SORTING_TYPE = ItemSorting;

    // Offers the keys of an ItemTab, and takes up its choice.
    void SetSortingBtn(int tab);
    void SetSortingBtn(int tab, const std::vector<SORTING_TYPE>& sortList);
    void RefreshSorting() { Sorting(sortingType, orderBy); }

    void BtnAbility(std::string name);
    void BtnReset();
    void InitCheck();
    void RefreshFillter();
    void RefreshPosition() { LayOutFromStart(); }

private:
    Saved& SavedChoices() const override;
    void SortCells(std::vector<Object*>& cells) const override;
    std::string_view KeyText(int type) const override;
    void ResetFilter() override { BtnReset(); }

    void BtnSorting(std::string key);

    Ref<Grid> _BtnGrid;  // its buttons are named like their keys
    Ref<Object> _FillterGroup;
    Ref<Sprite> _BgSprite;
    LaidOut keysWidth_;  // without the stats
    Ref<CheckSet> _AbilityCheck;

    FIELDS_OF(SortingItem, SortPanel, _BtnGrid, _FillterGroup, _BgSprite, _AbilityCheck)
    ACTIONS_OF(SortingItem, SortPanel, BtnAbility, BtnReset, BtnSorting)
};
