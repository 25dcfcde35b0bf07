#pragma once

#include "ui/popup/popup_parts.h"

class CellGrid;

// Items that have just been received, fourteen at a time, turned up one after the other.
class ItemResultPopup : public ItemResultWindow {
public:
    using Items = std::vector<std::shared_ptr<Data::ItemDataBase>>;

    static constexpr size_t MAX_SHOW_ITEM_COUNT = 14;

    // The callback is called for each page.
    void Show(const std::string& title, const Items& items, PopupCallback callback) override;

private:
    void ShowAniStart(size_t index);
    void AniEnd();
    void BtnOK();
    Object* PlaceOf(size_t index) const;

    Items itemList_;  // still to be shown, the present page first
    std::string titleName_;
    size_t showIndex_ = 0;
    Ref<CellGrid> _Cells;
    Ref<Label> _Name, _Hint;  // of a single thing, and where it can be put to use

    FIELDS_OF(ItemResultPopup, ItemResultWindow, _Cells, _Name, _Hint)
    ACTIONS_OF(ItemResultPopup, PopupBase, AniEnd, BtnOK)
};
