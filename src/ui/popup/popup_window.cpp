#include "ui/popup/popup_window.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PopupWindow)

namespace {
constexpr float ROOM_FOR_LETTERS = 8;  // that reach beyond their line
constexpr float BESIDE_MESSAGE = 44, BESIDE_TITLE = 170, LOOKER = 48;
}  // namespace

void PopupWindow::Created() {
    if (face) face->SetSpriteName("look_" + who);
    message->TellSizeTo(*this);
    title->TellSizeTo(*this);
}

void PopupWindow::Resized() {
    auto* window = Owner().Get<Widget>();
    if (!window) return;
    const bool hasHead = !title->Text().empty();
    const float top = hasHead ? above : 0;

    const float others = top + below + margin * 2;
    const float shown = std::min(message->Height(), most - others);
    const float height = std::max(shown + others, least - above + top);
    const float texts =
        std::max(message->Measure(message->Text()).x + 2 * BESIDE_MESSAGE, title->Width() + 2 * BESIDE_TITLE);
    const float width = std::clamp(texts, narrowest, widest);

    window->SetSize({width, height});
    if (looker) looker->SetPosition({LOOKER - width / 2, 0, 0});
    body->SetPosition({0, (below - top) / 2, 0});
    view->SetViewSize({view->ViewSize().x, shown + ROOM_FOR_LETTERS});
    view->ResetPosition();
    head->SetActive(hasHead);
    head->SetPosition({0, height / 2, 0});
    foot->SetPosition({0, lift - height / 2, 0});
}
