/*
 * Fits a bar each frame to the right edge of the view that stands before it, and hides it when
 * there is no view or nothing more to see.
 */
#include "ui/pieces/list/scroll_bar.h"

#include <algorithm>

#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/list/list_before.h"
#include "ui/pieces/window/shown.h"

COMPONENT(ScrollBar)

void ScrollBar::Created() {
    view_ = ListBefore(Owner());
}

void ScrollBar::AfterFrame() {
    if (!view_) return SetShown(bar, false);
    constexpr float BESIDE = 6, SHORTEST = 36, ROUNDING = 2;
    const Rect window = view_->View(), text = view_->ContentBounds();
    const float seen = window.Size().y, whole = text.Size().y;
    // Past this check whole - seen is above ROUNDING, so the division below never meets zero.
    const bool hasMore = whole > seen + ROUNDING;
    SetShown(bar, hasMore);
    if (!hasMore) return;
    // With 200 seen of 800 the bar is 50 high; after 300 of the 600 hidden, its middle stands 0.5
    // * 150 + 25 = 100 below the top.
    const float height = std::max(SHORTEST, seen * seen / whole);
    const float passed = std::clamp((text.max.y - window.max.y) / (whole - seen), 0.0f, 1.0f);
    bar->Get<Widget>()->SetHeight(height);
    const Vec2 top = Vec2(view_->Owner().Position()) + window.max;
    bar->SetPosition({top.x + BESIDE, top.y - passed * (seen - height) - height / 2, 0});
}
