/*
 * Fits a label to its words, within the width asked for or the layout's own, and reports the room
 * it takes with its backing.
 */
#include "ui/items/tooltip/word_detail.h"

#include "engine/toolkit/widget/label.h"
#include "ui/pieces/backing.h"

COMPONENT(WordDetail)

void WordDetail::Created() {
    widest_ = _Words->GivenWidth();
}

void WordDetail::Fill(const DetailRequest& request) {
    // The requested width includes the backing on both sides: 300 with 20 around leaves 260 for
    // the words.
    _Words->SetWidth(request.width > 0 ? request.width - 2 * Backing::Around(*_Words).x : widest_);
    _Words->SetOverflow(Label::Overflow::Grow);
    _Words->SetText(request.words);
    if (_Words->Width() > _Words->GivenWidth()) _Words->SetOverflow(Label::Overflow::Wrap);
    least_ = request.height;
    _Ground->SetLowest(least_);
}

Rect WordDetail::PopupRect() const {
    const Vec2 half = glm::max(_Words->Size() * 0.5f + Backing::Around(*_Words), Vec2(0, least_ / 2));
    return {-half, half};
}
