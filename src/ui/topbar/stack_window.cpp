#include "ui/topbar/stack_window.h"

#include "core/texts/text.h"
#include "engine/scene/object.h"
#include "ui/topbar/top_panel.h"

using TopUI::TopPanel;

void StackWindow::Open(bool isAddBackStep) {
    const bool wasShown = Owner().ActiveSelf();
    if (wasShown && !RefreshesWhileShown()) return;
    Owner().SetActive(true);
    // As the top step already, it would be closed by its own second step.
    if (isAddBackStep && !(wasShown && IsOnTop()))
        TopPanel::AddNowStep({this, DisplayText(Title()), false, Spends()});
    Refresh();
}

bool StackWindow::IsOnTop() const {
    const TopUI::BackStepData* top = TopPanel::GetTopBackStepData();
    return top && top->window == this;
}

void StackWindow::Close() {
    Owner().SetActive(false);
}
