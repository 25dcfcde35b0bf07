/*
 * Declares the popup and the record that it returns. The record is filled in two steps, the box at
 * opening and the chosen thing at each touch, and leaves the popup only through BtnOK.
 */
#pragma once

#include <memory>

#include "data/model/items/item_data.h"
#include "engine/record/ordered_map.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class CellGrid;
class ItemPortrait;
class UILabelLocalize;

// The contents of a box from which the player may choose one thing.
class ItemSelectPopup : public Popup {
public:
    struct PopupReturn {
        int selectBoxIdx = 0;
        // Means nothing while selectItemIdx is 0.
        Data::ITEM_TYPE selectItemType = Data::ITEM_TYPE::DIAMOND;
        int selectItemIdx = 0;  // 0: nothing yet
        int itemCount = 0;
    };

    void Open(const std::shared_ptr<Data::SelectBoxItemData>& box, PopupCallbackObj<PopupReturn> callback);

private:
    void Clear();
    void AddItemIcon(Data::ITEM_TYPE itemType, int itemIdx, int count);
    void ItemTouch(int place);
    void BtnOK();
    void BtnClose() { Close(); }
    void Closed() override;

    Ref<UILabelLocalize> _Title;
    Ref<CellGrid> _Cells;
    Ref<Object> _TooltipPos;
    OrderedMap<int, Ref<ItemPortrait>> itemList_;  // by table number
    PopupCallbackObj<PopupReturn> callback_;
    PopupReturn returnCallback_;
    // Whether _Cells already has the touch handler. It is not reset on closing, because the
    // handler stays from one opening to the next.
    bool isListening_ = false;

    FIELDS_OF(ItemSelectPopup, Popup, _Title, _Cells, _TooltipPos)
    ACTIONS_OF(ItemSelectPopup, Popup, BtnOK, BtnClose)
};
