/*
 * Fills a popup's grid with sample cells for the chosen tab. A choice only stores its index and
 * refreshes the grid, and ShowThing then draws the mark.
 */
#include "screens/devtools/gallery/sample_popup.h"

#include "screens/devtools/gallery/sample_things.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"

COMPONENT(SamplePopup)

void SamplePopup::Opened() {
    // Opened can run again, and a second handler would call Choose twice.
    if (_Cells->chosen.Empty()) _Cells->chosen.Add({this, &SamplePopup::Choose});
    _Tabs->Open<SampleShelf>({this, &SamplePopup::ShowShelf});
}

void SamplePopup::ShowShelf(SampleShelf shelf) {
    // The old index would mark an unrelated thing on the new shelf.
    chosen_ = -1;
    if (shelf == SampleShelf::Locked) return _Cells->ShowLocked("소환술사 레벨 12에 열려요.");
    _Cells->Fill<CardCell>(300, {this, &SamplePopup::ShowThing});
}

void SamplePopup::ShowThing(CardCell& cell, int index) {
    ShowSampleThing(cell, static_cast<int>(_Tabs->Chosen<SampleShelf>()), index);
    cell.Set(CardCell::Mark::Selected, index == chosen_);
}

void SamplePopup::Choose(int index) {
    chosen_ = index;
    _Cells->Refresh();
}
