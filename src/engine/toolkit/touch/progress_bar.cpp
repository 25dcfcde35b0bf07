/*
 * Shows a value between 0 and 1 through a sprite and lets a finger choose it. Set() limits the
 * value, has ShowValue() redraw it if it changed, and then tells the listeners. A slider feeds
 * touches into that path through FollowTouch(), and its own ShowValue() fits the bar to the track
 * before the base draws it, then places the thumb.
 */
#include "engine/toolkit/touch/progress_bar.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(ProgressBar)
COMPONENT(Slider)

void ProgressBar::Created() {
    if (foreground) SetForeground(foreground.get());
}

void ProgressBar::SetForeground(Sprite* sprite) {
    foreground = sprite;
    // Kept apart because ShowValue() overwrites the sprite's size: scaling from that again would
    // shrink the bar a little more each time.
    fullSize_ = sprite ? sprite->Size() : Vec2(0);
    ShowValue();
}

void ProgressBar::Set(float value, bool notify) {
    value = value > 0 ? std::min(value, 1.0f) : 0;  // also for what is no number
    const bool changed = this->value != value;
    this->value = value;
    if (changed) ShowValue();
    if (notify) change(value);
}

void ProgressBar::ShowValue() {
    if (!foreground) return;
    if (foreground->GetFill() != Sprite::Fill::None) return foreground->SetFillAmount(value);
    // A sprite of no width would take its natural one.
    constexpr float NOTHING = 0.00001f;
    Vec2 size = fullSize_;
    (vertical ? size.y : size.x) *= std::max(value, NOTHING);
    foreground->SetSize(size);
}

bool ProgressBar::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    if (event != "change") return false;
    change.Add([this, listener](float value) { listener({.sender = &Owner(), .value = value}); });
    return true;
}

void Slider::Created() {
    // Comes first, since without a widget Track() relies on the touch area being there.
    TouchArea::On(Owner());
    ProgressBar::Created();
    // The base has drawn only if there is a foreground; a slider with nothing but a thumb still
    // has to place it.
    if (!foreground) ShowValue();
}

bool Slider::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    if (event != "finished") return ProgressBar::Listen(event, std::move(listener));
    dragFinished.Add([this, listener] { listener({.sender = &Owner(), .value = value}); });
    return true;
}

void Slider::OnTouchPress(bool down) {
    if (!down) return dragFinished();
    Touch::Current().scrolls = false;
    FollowTouch();
}

void Slider::OnTouchDrag(Vec2) {
    FollowTouch();
}

Rect Slider::Track() const {
    const auto* widget = Owner().Get<Widget>();
    return widget ? widget->LocalRect() : Owner().Get<TouchArea>()->TouchRect();
}

void Slider::FollowTouch() {
    const Rect track = Track();
    const Vec2 place = PointOn(Owner(), Touch::Current().place);
    // A track less than one pixel long counts as one, so that nothing is divided by zero.
    const Vec2 share = (place - track.min) / glm::max(track.Size(), Vec2(1));
    float wanted = glm::clamp(vertical ? share.y : share.x, 0.0f, 1.0f);
    // With 5 steps, 0.6 * 4 = 2.4 rounds to 2 and gives 0.5. A single step would divide by zero
    // and is treated like none.
    if (steps > 1)
        wanted = std::round(wanted * static_cast<float>(steps - 1)) / static_cast<float>(steps - 1);
    if (wanted != value) Set(wanted);
}

void Slider::ShowValue() {
    const Rect track = Track();
    if (foreground && !vertical) {
        // Must precede the base's ShowValue(), which scales from this size: at 1 the bar then
        // spans the whole track.
        fullSize_.x = track.Size().x;
        foreground->Owner().SetPosition({track.min.x, foreground->Owner().Position().y, 0});
    }
    ProgressBar::ShowValue();
    if (!thumb) return;
    Vec3 place = thumb->Position();
    (vertical ? place.y : place.x) =
        vertical ? glm::mix(track.min.y, track.max.y, value) : glm::mix(track.min.x, track.max.x, value);
    thumb->SetPosition(place);
}
