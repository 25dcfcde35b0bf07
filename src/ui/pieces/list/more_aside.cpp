#include "ui/pieces/list/more_aside.h"

#include "ui/pieces/list/list_before.h"
#include "ui/pieces/window/shown.h"

COMPONENT(MoreAside)

void MoreAside::Created() {
    view_ = ListBefore(Owner());
}

void MoreAside::AfterFrame() {
    const Vec4 beyond = view_ ? view_->Beyond() : Vec4(0);
    SetShown(left, beyond.x > least);
    SetShown(right, beyond.z > least);
}
