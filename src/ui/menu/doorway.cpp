/*
 * Keeps a door's button in step with what lies behind it: Refresh settles whether it can be seen
 * and touched, ShowNews looks for news once a second while shown, and Call shows the result.
 */
#include "ui/menu/doorway.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "ui/menu/doors.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/pieces/window/shown.h"
#include "ui/screen_hooks.h"

COMPONENT(Doorway)

void Doorway::RefreshBelow(const Object& object) {
    // Doorways come first, since Refresh switches their objects on and off and the rows then lay
    // out what is left.
    for (Doorway* way : object.GetAllBelow<Doorway>(true)) way->Refresh();
    for (ChildLayout* row : object.GetAllBelow<ChildLayout>(true)) row->Reposition();
}

void Doorway::Refresh() {
    const bool isOpen = Doors::LeadsSomewhere(to);
    SetShown(_Sign, isOpen);
    if (!stays) Owner().SetActive(isOpen);
    TouchArea::On(Owner()).SetEnabled(isOpen);
    ShowNews();
}

bool Doorway::HasNews() const {
    return Doors::HasNews(to) && Doors::LeadsSomewhere(to);
}

void Doorway::ShowNews() {
    hasNews_ = HasNews();
    if (_RedDot) _RedDot->Set(hasNews_);
    Call();
}

// Runs every frame on the stored hasNews_, so guidance takes effect without asking the door again.
void Doorway::Call() {
    if (_News) _News->SetActive(hasNews_ && !ScreenHooks::IsGuided());
}

void Doorway::Shown() {
    CallEvery<&Doorway::ShowNews>(1, 1, TimeKind::Unscaled);
}

void Doorway::Hidden() {
    CancelCall<&Doorway::ShowNews>();
}

void Doorway::OnTouchPress(bool down) {
    if (down) Doors::Approach(to);
}

void Doorway::OnTouchClick() {
    Doors::Enter(to);
}
