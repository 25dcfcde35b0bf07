/*
 * Sorts a list by a chosen key and direction and remembers both. Each choice ends in Sorting,
 * which saves it under curTab, gives the list its order and lays it out; the next Frame then calls
 * Sorted. Serve has to come before that, as without a grid a choice is saved but sorts nothing,
 * and curTab has to be set before Restore looks for the saved choice.
 */
#include "ui/sorting/sort_panel.h"

#include "core/global/global_data.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/window/shown.h"

void SortPanel::Serve(CellGrid& list) {
    // Serving the same list again adds no second reset handler.
    ListState* state = list_.get() == &list ? nullptr : list.State();
    list_ = &list;
    if (state) state->reset.Add({this, &SortPanel::ResetFilter});
    _Grid = list.Layout();
    _ListScrollView = list.View();
}

void SortPanel::Sorting(int type, ORDERBY order) {
    sortingType = type;
    orderBy = order;
    sortingFlag_ = true;
    if (_SortingName) _SortingName->SetText(std::string(KeyText(type)));
    SavedChoices()[curTab] = {type, static_cast<int>(order)};
    Data::GlobalData::Instance()->SaveSortingValue();
    if (!_Grid) return;
    // At once: the list can be in sight while its panel is not.
    _Grid->SetOrder(Callback<void(std::vector<Object*>&)>(
        this, [this](std::vector<Object*>& cells) { SortCells(cells); }));
    _Grid->Reposition();
}

void SortPanel::Open() {
    if (_SortingList) _SortingList->SetActive(true);
}

void SortPanel::Close() {
    if (_SortingList) _SortingList->SetActive(false);
}

void SortPanel::BtnOrderByDESC() {
    Sorting(sortingType, ORDERBY::ASC);
    ShowOrder();
}

void SortPanel::BtnOrderByASC() {
    Sorting(sortingType, ORDERBY::DESC);
    ShowOrder();
}

void SortPanel::Choose(int type) {
    Sorting(type, orderBy);
    Close();
}

void SortPanel::Restore(int firstType, ORDERBY firstOrder) {
    ORDERBY order = firstOrder;
    const Data::SortingSaveValue* saved = SavedChoices().Get(curTab);
    // A saved key for which the panel has no text counts as not saved.
    if (saved && !KeyText(saved->sortingType).empty()) {
        sortingType = saved->sortingType;
        order = saved->orderby == static_cast<int>(ORDERBY::ASC) ? ORDERBY::ASC : ORDERBY::DESC;
    } else {
        sortingType = firstType;
        Close();
    }
    // Goes through the buttons, so that the choice is applied and its arrow shown; a first default
    // is thereby saved as well.
    order == ORDERBY::ASC ? BtnOrderByDESC() : BtnOrderByASC();
}

void SortPanel::ShowOrder() {
    for (size_t i = 0; i < _OrderByButton.size(); ++i)
        if (_OrderByButton[i]) _OrderByButton[i]->SetActive(i == static_cast<size_t>(orderBy));
}

void SortPanel::Frame() {
    // Cleared before the call, so a choice made within Sorted still counts for the next frame.
    if (std::exchange(sortingFlag_, false)) Sorted();
}

std::vector<Object*> SortPanel::Cells() const {
    return _Grid ? _Grid->Owner().Children() : std::vector<Object*>();
}

void SortPanel::ShowFilter(bool isOn) const {
    SetShown(_FilterMark, isOn);
    if (list_) list_->SetFiltered(isOn);
}

void SortPanel::LayOutFromStart() const {
    if (_Grid) _Grid->Reposition();
    if (_ListScrollView) _ListScrollView->ResetPosition();
}
