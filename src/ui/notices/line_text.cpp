#include "ui/notices/line_text.h"

#include <algorithm>

#include "core/notices.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "ui/notices/unasked.h"

COMPONENT(LinePlace)
COMPONENT(LineText)

// A Korean syllable has three bytes and says as much as three Latin letters.
float ReadingSeconds(const std::string& text) {
    return std::max(2.0f, 1.5f + static_cast<float>(text.size()) / 20);
}

Vec3 LinePlace::Place() {
    constexpr Vec3 MIDDLE(0, 52, 0);
    return current ? current->Owner().WorldPosition() / Screen::UNITS_PER_PIXEL : MIDDLE;
}

void LinePlace::Hidden() {
    if (current == this) current = nullptr;
}

void WrapIfWide(Label& label) {
    label.SetOverflow(Label::Overflow::Grow);
    if (label.Width() > label.GivenWidth()) label.SetOverflow(Label::Overflow::Wrap);
}

void LineText::CreateLineText(const std::string& text, const Color& color) {
    if (!copy) return;
    for (LineText* earlier : Owner().Parent()->GetAllBelow<LineText>())
        if (earlier->since_ < Time::FrameCount()) earlier->Leave();
    Owner().Parent()->SetPosition(LinePlace::Place());
    Object& line = Object::Instantiate(*copy, Owner().Parent());
    if (auto* made = line.Get<LineText>()) made->SetText(text, color);
}

void LineText::SetText(const std::string& text, const Color& color) {
    _Label->SetText(text);
    WrapIfWide(*_Label);
    if (color != Notices::YELLOW) _Label->SetColor(color);  // the layout has a softer one
    since_ = Time::FrameCount();
    Owner().Get<Unasked>()->disturbed.Add({this, &LineText::Leave});
    Tween(*this).Wait(ReadingSeconds(text)).Then({this, &LineText::Leave}).Unscaled();
}

void LineText::Leave() {
    _Fade->PlayForward();
}

void LineText::DestroyLineText() {
    Owner().Destroy();
}
