/*
 * Shows sample things by tab: cells are filled on demand by index, and the list and the portrait
 * share one chosen index.
 */
#include "screens/devtools/popups/sample_window.h"

#include "screens/devtools/gallery/sample_things.h"
#include "ui/pieces/list/tab_bar.h"

COMPONENT(SampleWindow)

void SampleWindow::Refresh() {
    // Refresh may run again, so the handler is added only while there is none.
    if (_List->chosen.Empty()) _List->chosen.Add({this, &SampleWindow::Choose});
    _Tabs->Open<SampleTab>({this, &SampleWindow::ShowTab});
    _Tabs->SetDot(SampleTab::Food, true);
}

void SampleWindow::ShowTab(SampleTab tab) {
    chosen_ = 0;
    _List->Fill<CardCell>(tab == SampleTab::Cores ? 0 : 148, {this, &SampleWindow::ShowThing});
    Choose(0);
}

void SampleWindow::ShowThing(CardCell& cell, int index) {
    ShowSampleThing(cell, static_cast<int>(_Tabs->Chosen<SampleTab>()) / 2, index);
    cell.Set(CardCell::Mark::Selected, index == chosen_);
}

void SampleWindow::Choose(int index) {
    chosen_ = index;
    _List->Refresh();
    ShowThing(*_Portrait, index);
    // ShowThing has just marked it, because its index is the chosen one.
    _Portrait->Set(CardCell::Mark::Selected, false);
}
