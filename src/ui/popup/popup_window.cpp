/*
 * Fits a popup's sheet to its title, message, optional picture and button row. `Created` asks
 * these parts to report their size, and `Resized` computes the whole layout anew from them, first
 * the heights, then the positions.
 */
#include "ui/popup/popup_window.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/window/looker.h"

COMPONENT(PopupWindow)

namespace {
constexpr float LEAST = 186, MOST = 470;  // high: above the highest one 110 are free for a long-eared looker
constexpr float TITLE = 30, MARGIN = 24;
constexpr float ROW = 62;              // above the buttons
constexpr float ROOM_FOR_LETTERS = 8;  // that reach beyond their line
constexpr float BESIDE_TITLE = 206;    // the ribbon's ends and the looker
}  // namespace

void PopupWindow::Created() {
    looker->Become(who);
    message->TellSizeTo(*this);
    title->TellSizeTo(*this);
    if (about) about->TellSizeTo(*this);
}

void PopupWindow::Resized() {
    auto* window = Owner().Get<Widget>();
    if (!window) return;
    const bool hasHead = !title->Text().empty();
    const float top = hasHead ? TITLE : 0;
    const float bottom = below + (above && above->ActiveSelf() ? ROW : 0);
    const float others = top + bottom + MARGIN * 2;
    // With a title and a button row, `others` is 30 + 150 + 48 = 228 if `below` is 88. A message
    // 100 high makes the sheet 328; one of 400 shows 242 of it, and the sheet stops at 470.
    const float shown = std::min(message->Height(), MOST - others);
    const float picture = about ? about->Height() : 0;
    // The picture gets what the message leaves: in that case 470 - 228 - 100 - 24 = 118. One 200
    // high is scaled to 0.59.
    const float room = picture > 0 ? std::min(picture, MOST - others - shown - MARGIN) + MARGIN : 0;
    const float height = std::max(shown + room + others, LEAST + top);
    const float narrowest = narrowest_.Keep(window->Width());
    // A title 300 wide needs 300 + 2 * 206 = 712.
    const float width = std::max(narrowest, title->Width() + 2 * BESIDE_TITLE);

    window->SetSize({width, height});
    body->SetPosition({0, (bottom + room - top) / 2, 0});
    if (room > 0) {
        about->Owner().SetScale(Vec3((room - MARGIN) / picture));
        about->Owner().SetPosition({0, bottom + MARGIN + (room - MARGIN - height) / 2, 0});
    }
    view->SetViewSize({view->ViewSize().x, shown + ROOM_FOR_LETTERS});
    view->ResetPosition();
    head->SetActive(hasHead);
    head->SetPosition({0, height / 2, 0});
    foot->SetPosition({0, lift - height / 2, 0});
}
