#include "ui/notices/line_text.h"

#include "core/notices.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(LineText)

void WrapIfWide(Label& label) {
    label.SetOverflow(Label::Overflow::Grow);
    if (label.Width() > label.GivenWidth()) label.SetOverflow(Label::Overflow::Wrap);
}

void LineText::CreateLineText(const std::string& text, const Color& color) {
    if (!copy) return;
    Object& line = Object::Instantiate(*copy, Owner().Parent());
    if (auto* made = line.Get<LineText>()) made->SetText(text, color);
}

void LineText::SetText(const std::string& text, const Color& color) {
    _Label->SetText(text);
    WrapIfWide(*_Label);
    if (color != Notices::YELLOW) _Label->SetColor(color);  // the layout has a softer one
}

void LineText::DestroyLineText() {
    Owner().Destroy();
}
