/*
 * Presents received items page by page. Show fills the grid with portraits whose places are
 * switched off, and ShowAniStart switches on one place and plays its tween. Each AniEnd goes on to
 * the next, and BtnOK calls Show again with whatever did not fit.
 */
#include "ui/items/popups/item_result_popup.h"

#include "data/model/items/item_data.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/pieces/list/cell_grid.h"

COMPONENT(ItemResultPopup)

void ItemResultPopup::Show(const std::string& title, const Items& items, PopupCallback callback) {
    itemList_ = items;
    titleName_ = title;
    showIndex_ = 0;
    PopupBase::Show(title, "", std::move(callback));
    const Data::ItemDataBase* only = items.size() == 1 ? items[0].get() : nullptr;
    _Name->SetText(only ? only->GetName() : "");
    _Hint->SetText(only ? ItemActs::PlaceFor(*only) : "");
    _Cells->Clear();
    for (size_t i = 0; i < std::min(itemList_.size(), MAX_SHOW_ITEM_COUNT); ++i) {
        if (auto* portrait = _Cells->Add<ItemPortrait>()) {
            portrait->SetItemInfo(itemList_[i]);
            portrait->ExplainAtTouch();
        }
        // Its place in the grid is kept free until its turn.
        if (Object* place = PlaceOf(i)) place->SetActive(false);
    }
    ShowAniStart(0);
}

Object* ItemResultPopup::PlaceOf(size_t index) const {
    Object* cell = _Cells->Cell(static_cast<int>(index));
    return cell ? cell->Parent() : nullptr;
}

void ItemResultPopup::ShowAniStart(size_t index) {
    Object* place = PlaceOf(index);
    // AniEnd counts on through the whole list, so on a full page the index can pass the last cell;
    // there is no place to turn up then.
    if (!place) return;
    place->SetActive(true);
    if (auto* tween = place->Get<ComponentTween>()) {
        tween->SetProgress(0);
        tween->PlayForward();
    }
}

void ItemResultPopup::AniEnd() {
    if (++showIndex_ < itemList_.size()) ShowAniStart(showIndex_);
}

void ItemResultPopup::BtnOK() {
    if (!IsOpen()) return;
    if (itemList_.size() <= MAX_SHOW_ITEM_COUNT) return Press(_Callback);
    // Of 20 items the first page shows 14, and these are the other 6. Both they and the callback
    // are copied, because Show overwrites the members they come from.
    const Items rest(itemList_.begin() + MAX_SHOW_ITEM_COUNT, itemList_.end());
    const PopupCallback callback = _Callback;
    callback();
    Show(titleName_, rest, callback);
}
