#include "ui/notices/line_text.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(LineText)

void LineText::CreateLineText(const std::string& text, const Color& color) {
    if (!copy) return;
    Object& line = Object::Instantiate(*copy, Owner().Parent());
    if (auto* made = line.Get<LineText>()) made->SetText(text, color);
}

void LineText::SetText(const std::string& text, const Color& color) {
    if (!_Label) return;
    _Label->SetText(text);
    _Label->SetColor(color);
}

void LineText::DestroyLineText() {
    Owner().Destroy();
}
