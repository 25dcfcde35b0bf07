#include "ui/pieces/list/more_aside.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/window/shown.h"

COMPONENT(MoreAside)

void MoreAside::Created() {
    view_ = Owner().Parent()->Children().at(Owner().ChildIndex() - 1)->Get<ScrollView>();
}

void MoreAside::AfterFrame() {
    constexpr float CELL = 60;  // less is only its edge
    const Vec4 beyond = view_->Beyond();
    SetShown(left, beyond.x > CELL);
    SetShown(right, beyond.z > CELL);
}
