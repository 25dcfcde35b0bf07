#include "ui/items/tooltip/word_detail.h"

#include "engine/toolkit/widget/label.h"

COMPONENT(WordDetail)

namespace {
constexpr Vec2 GROUND_EDGE{20, 14};  // as in its layout
}

void WordDetail::Fill(const DetailRequest& request) {
    _Words->SetOverflow(Label::Overflow::Grow);
    _Words->SetText(request.words);
    if (_Words->Width() > _Words->GivenWidth()) _Words->SetOverflow(Label::Overflow::Wrap);
}

Rect WordDetail::PopupRect() const {
    const Vec2 half = _Words->Size() * 0.5f + GROUND_EDGE;
    return {-half, half};
}
