/*
 * Asks how many boxes to open for a thing already chosen. The counter counts boxes while the
 * portrait shows the things they yield; the callback gets the box, the thing's table index and the
 * number of boxes.
 */
#include "ui/items/use/item_use_select_popup.h"

#include "core/texts/text.h"
#include "data/model/items/item_data.h"
#include "data/tables/rows/bases.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "ui/items/item_portrait.h"
#include "ui/items/popups/button_counter.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ItemUseSelectPopup)

void ItemUseSelectPopup::Open(ItemRef box, Data::ITEM_TYPE type, int idx, int count, const std::string& title,
                              ItemUseOpenCallback callback) {
    if (!box) return;
    itemData_ = std::move(box);
    itemCount_ = count;
    callback_ = std::move(callback);
    Popup::Open();
    _Title->SetText(title);
    if (const auto row = DataStringConverter::GetTableData<TableDataBase>(type, idx))
        _Content->SetText(Format(DisplayText("선택된 재료는 {0} 입니다."), row->GetName()));
    _ItemPortrait->SetItemInfo(type, idx);
    // Started last, since ValueChange needs `itemCount_` and the portrait of the chosen thing.
    _ButtonCounter->InitButtonCounter(1, itemData_->cnt, {this, &ItemUseSelectPopup::ValueChange});
}

void ItemUseSelectPopup::ValueChange(int boxes) {
    // Things, not boxes: 5 boxes of 3 show 15.
    _ItemPortrait->SetCount(boxes * itemCount_);
}

void ItemUseSelectPopup::BtnOk() {
    const ItemUseOpenCallback callback = callback_;
    // The choice is read back from the portrait, which Open has set.
    callback(itemData_, _ItemPortrait->TableIdx, _ButtonCounter->Count);
    Close();
}
