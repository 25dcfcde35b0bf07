#include "ui/popup/popup_window.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(PopupWindow)

namespace {
constexpr float SMALLEST = 12;
}

void PopupWindow::Shown() {
    Fit();
}

void PopupWindow::AfterFrame() {
    if (message && (message->Text() != shown_ || (title && title->Text() != shownTitle_))) Fit();
}

void PopupWindow::Fit() {
    auto* window = Owner().Get<Widget>();
    if (!window || !message) return;
    shown_ = message->Text();
    shownTitle_ = title ? title->Text() : "";
    const bool hasHead = head && !shownTitle_.empty();
    const float top = hasHead ? above : 0;

    if (fontSize_ == 0) fontSize_ = message->FontSize();
    message->SetFontSize(fontSize_);
    const float others = top + below + margin * 2;
    while (message->Height() + others > most && message->FontSize() > SMALLEST)
        message->SetFontSize(message->FontSize() - 1);
    const float height = std::clamp(message->Height() + others, least - above + top, most);

    window->SetHeight(height);
    message->Owner().SetPosition({0, (below - top) / 2, 0});
    if (head) {
        head->SetActive(hasHead);
        head->SetPosition({0, height / 2, 0});
    }
    if (foot) foot->SetPosition({0, -height / 2, 0});
}
