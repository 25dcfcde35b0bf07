#include "ui/pieces/list/more_aside.h"

#include <algorithm>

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

void MoreAside::GoOn(float side) {
    constexpr float MOST = 0.8f;  // of the list's width: something that was seen before stays in sight
    const Vec4 beyond = view_->Beyond();
    const float way = std::min(MOST * view_->View().Size().x, side < 0 ? beyond.x : beyond.z);
    Touch::PauseAfterClick();  // something else comes to lie under the finger
    view_->SpringTo(view_->ScrollPosition() - Vec3(side * way, 0, 0) * view_->Owner().Scale());
}
