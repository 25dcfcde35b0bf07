/*
 * Shows short lines that leave by themselves. CreateLineText sends earlier lines away, moves the
 * shared parent and fills a copy of the layout; the copy waits out its reading time and then
 * fades. With a LinePlace in sight the line hangs there, and `hanging` ties the two classes
 * together: the current place moves the line's parent after each frame. Without one, a StepAside
 * moves the same parent off texts.
 */
#include "ui/notices/line_text.h"

#include <algorithm>
#include <cmath>

#include "core/notices.h"
#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/tween/component_tween.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/tween.h"
#include "ui/notices/unasked.h"
#include "ui/pieces/backing.h"

COMPONENT(LinePlace)
COMPONENT(LineText)

// A Korean syllable has three bytes and says as much as three Latin letters.
float ReadingSeconds(const std::string& text) {
    // At least 2 seconds, which lasts up to 10 bytes; 40 bytes give 1.5 + 40 / 20 = 3.5.
    return std::max(2.0f, 1.5f + static_cast<float>(text.size()) / 20);
}

namespace {

// The one that came last counts.
std::vector<LinePlace*>& PlacesInSight() {
    static std::vector<LinePlace*> places;
    return places;
}

constexpr Vec3 MIDDLE(0, 52, 0);  // of the screen, where lines come up that have no place of their own

// The last line that hangs in one of them. It moves on to a place that comes into sight later.
Ref<Widget> hanging;

}  // namespace

LinePlace* LinePlace::Current() {
    return PlacesInSight().empty() ? nullptr : PlacesInSight().back();
}

void LinePlace::Created() {
    place_ = Owner().Get<Widget>();
}

void LinePlace::SetInSight(bool isInSight) {
    // Taken out first, so that a place shown twice stands in the list once, and at its end.
    std::erase(PlacesInSight(), this);
    if (isInSight) PlacesInSight().push_back(this);
}

void LinePlace::Take(Widget& line) {
    hanging = &line;
}

bool LinePlace::IsTaken() const {
    // A line that is fading out still takes the place, since Leave does not reset `hanging`.
    return static_cast<bool>(hanging);
}

void LinePlace::Clear() {
    if (hanging) hanging->Owner().Get<LineText>()->Leave();
}

void LinePlace::KeepWhile(Callback<bool()> isWanted) {
    if (hanging) hanging->Owner().Get<LineText>()->KeepWhile(std::move(isWanted));
}

Rect LinePlace::OnScreen() const {
    const Rect place = PlaceOnScreen(*place_);
    return {place.min / Screen::UNITS_PER_PIXEL, place.max / Screen::UNITS_PER_PIXEL};
}

Vec3 LinePlace::Top() const {
    const Rect place = OnScreen();
    return {place.Centre().x, place.max.y, 0};
}

void LinePlace::AfterFrame() {
    if (hanging && Current() == this) hanging->Owner().Parent()->SetPosition(Top());
}

void WrapIfWide(Label& label) {
    // Grow comes first: only then is Width() that of the unbroken text.
    label.SetOverflow(Label::Overflow::Grow);
    if (label.Width() > label.GivenWidth()) label.SetOverflow(Label::Overflow::Wrap);
}

void Tighten(Label& label) {
    label.SetWidth(std::ceil(label.TextRect().Size().x) + 1);
}

void LineText::CreateLineText(const std::string& text, const Color& color) {
    if (!copy) return;
    // Lines made in this frame have `since_` equal to the count and stay.
    for (LineText* earlier : Owner().Parent()->GetAllBelow<LineText>())
        if (earlier->since_ < Time::FrameCount()) earlier->Leave();
    const LinePlace* place = LinePlace::Current();
    Owner().Parent()->SetPosition(place ? place->Top() : MIDDLE);
    Object& line = Object::Instantiate(*copy, Owner().Parent());
    auto* made = line.Get<LineText>();
    if (!made) return;
    made->SetText(text, color);
    if (!place) made->aside_.Begin(*Owner().Parent(), MIDDLE, made->Covered());
}

Rect LineText::Covered() const {
    constexpr Vec2 PLATE(60, 60);  // around the text, and its way up
    return Rect::Around(Vec2(MIDDLE), _Label->Size() + PLATE);
}

void LineText::SetText(const std::string& text, const Color& color) {
    constexpr float RISES = 14;
    const Vec2 paper = Backing::Around(*_Label);
    LinePlace* place = LinePlace::Current();
    if (place) _Label->SetWidth(place->OnScreen().Size().x - 2 * paper.x);
    _Label->SetText(text);
    WrapIfWide(*_Label);
    Tighten(*_Label);
    if (place) {
        place->Take(*Owner().Get<Widget>());
        // The paper's top lies 14 below the place's: with paper 10 and height 30 the centre is at
        // -39, and -39 + 15 + 10 = -14.
        _Label->Owner().SetPosition({0, -RISES - paper.y - _Label->Height() / 2, 0});
    }
    if (color != Notices::YELLOW) _Label->SetColor(color);  // the layout has a softer one
    since_ = Time::FrameCount();
    Owner().Get<Unasked>()->disturbed.Add({this, &LineText::Leave});
    // The tween only sets a flag; Frame does the leaving, so that `isWanted_` can put it off for
    // longer.
    Tween(*this).Wait(ReadingSeconds(text)).Then({this, [this] { isRead_ = true; }}).Unscaled();
}

void LineText::Frame() {
    aside_.LookAgain(Covered());
    if (!isRead_ || isWanted_()) return;
    isRead_ = false;
    Leave();
}

void LineText::Leave() {
    // The parent is shared with the next line, and two StepAsides would pull it both ways.
    aside_ = {};  // those that follow go their own way
    _Fade->PlayForward();
}

void LineText::DestroyLineText() {
    Owner().Destroy();
}
