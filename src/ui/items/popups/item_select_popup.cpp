/*
 * Offers the contents of a select box and reports the one chosen. Open finds the box's row,
 * collects the entries of the group it names and gives each a portrait in the grid. Touching a
 * cell marks its portrait, stores its kind, number and count in returnCallback_ and shows the
 * tooltip. BtnOK passes that record on and closes.
 */
#include "ui/items/popups/item_select_popup.h"

#include "data/tables/data_manager.h"
#include "data/tables/rows/items.h"
#include "ui/items/item_portrait.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/label_localize.h"

COMPONENT(ItemSelectPopup)

void ItemSelectPopup::Open(const std::shared_ptr<Data::SelectBoxItemData>& box,
                           PopupCallbackObj<PopupReturn> callback) {
    if (!box) return;
    Popup::Open();
    callback_ = std::move(callback);
    // The members not named here fall back to their defaults, so a choice made in an earlier box
    // is forgotten and BtnOK refuses until there is a new one.
    returnCallback_ = {.selectBoxIdx = box->tableData->GetIndex()};
    _Title->SetText(box->GetName());
    // The exchange yields the old flag, so the handler is added at the first opening only and
    // serves all later ones.
    if (!std::exchange(isListening_, true)) _Cells->chosen.Add({this, &ItemSelectPopup::ItemTouch});
    Clear();

    const auto& tables = DataManager::Instance()._SelectBoxTable;
    if (const auto row = FindRow(tables, &JsonData::SelectBoxTable::SelectBox, box->sidx))
        for (const auto& [key, choice] : tables->SelectGroup)
            if (choice.nGroupIdx == row->nSelectGroup)
                AddItemIcon(static_cast<Data::ITEM_TYPE>(choice.nItemType), choice.nItemIdx, choice.nItemCnt);
    _Cells->ShowFromStart();
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}

void ItemSelectPopup::Clear() {
    itemList_.clear();
    _Cells->Clear();
}

void ItemSelectPopup::AddItemIcon(Data::ITEM_TYPE itemType, int itemIdx, int count) {
    auto* portrait = _Cells->Add<ItemPortrait>();
    if (!portrait) return;
    portrait->SetItemInfo(itemType, itemIdx);
    portrait->SetTouchEnable(true);
    portrait->SetDragScrollEnable(true);
    portrait->SetCount(count);
    itemList_[portrait->TableIdx] = portrait;
}

void ItemSelectPopup::ItemTouch(int place) {
    Object* cell = _Cells->Cell(place);
    auto* touched = cell ? cell->GetBelow<ItemPortrait>(true) : nullptr;
    if (!touched) return;
    for (const auto& [number, portrait] : itemList_)
        if (portrait) portrait->SetSelectedItem(portrait.get() == touched);
    returnCallback_.selectItemType = touched->ItemType;
    returnCallback_.selectItemIdx = touched->TableIdx;
    returnCallback_.itemCount = touched->ItemCount;
    if (ItemTooltip* tooltip = ItemTooltip::Instance())
        tooltip->Show(IsGear(touched->ItemType) ? ItemTooltip::TYPE::EQUIP_H : ItemTooltip::TYPE::SIMPLE_H,
                      touched->ItemType, touched->TableIdx, _TooltipPos->WorldPosition(),
                      {ItemTooltip::PIVOT::MIN, ItemTooltip::PIVOT::MAX});
}

void ItemSelectPopup::BtnOK() {
    if (!IsOpen()) return;
    if (returnCallback_.selectItemIdx <= 0) return Refuse("아이템을 선택해 주세요.");
    // The call runs on a copy: if it closes this popup, Closed empties callback_ while the call is
    // still under way.
    const PopupCallbackObj<PopupReturn> callback = callback_;
    callback(returnCallback_);
    Close();
}

void ItemSelectPopup::Closed() {
    callback_ = nullptr;
    // The tooltip is not part of this popup and would outlast it.
    if (ItemTooltip* tooltip = ItemTooltip::Instance()) tooltip->Hide();
}
