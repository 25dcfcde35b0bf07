/*
 * Compares the widget's width with its label's each frame and takes the larger of text plus
 * padding and the width found at creation.
 */
#include "ui/pieces/grow_to_text.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(GrowToText)

void GrowToText::Created() {
    if (const auto* widget = Owner().Get<Widget>()) least_ = widget->Width();
    label_ = Owner().GetBelow<Label>(true);
}

void GrowToText::Fit() {
    auto* widget = Owner().Get<Widget>();
    if (!widget || !label_) return;
    const float width = std::max(label_->Width() + 2 * padding, least_);
    // Without this the row around it would be laid out anew each frame.
    if (width == widget->Width()) return;
    widget->SetWidth(width);
    if (Object* above = Owner().Parent())
        if (auto* row = above->Get<Arrangement>()) row->Reposition();
}
