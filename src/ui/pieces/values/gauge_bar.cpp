/*
 * Keeps two sprites at a share of the full bar: the foreground at the value, and the trail at
 * `trailed_`, which runs after it when the value falls. Follow passes a new value on to Set, and
 * ShowValue draws it. Show then ends the trail at once, while Grow sets the foreground back and
 * lets it fill up.
 */
#include "ui/pieces/values/gauge_bar.h"

#include <cmath>

#include "core/ratio.h"
#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/tween.h"

COMPONENT(GaugeBar)

namespace {
constexpr float LOW = 0.25f;
constexpr float TRAIL_SECONDS = 0.4f;

// Bars have round ends. What is shorter than such an end is long is lower, too, or its corners would stick
// out.
void Fill(Sprite& part, Vec2 full, float share) {
    const float width = std::max(full.x * share, 0.001f);
    // At a height of 20, a width of 5 gives a height of 10, the root of 100. At a width of 20 both
    // cases give 20, so the height does not jump.
    part.SetSize({width, width < full.y ? std::sqrt(width * full.y) : full.y});
}
}  // namespace

void GaugeBar::Resized() {
    const auto* widget = Owner().Get<Widget>();
    for (const Ref<Sprite>& part : {foreground, trail})
        if (part && widget) {
            part->SetSize(widget->Size());
            part->SetPivot(Pivot::Left);
            part->Owner().SetPosition({widget->LocalRect().min.x, widget->LocalRect().Centre().y, 0});
        }
    if (label && widget) label->Owner().SetPosition(Vec3(widget->LocalRect().Centre(), 0));
    ProgressBar::Created();
}

void GaugeBar::Created() {
    Resized();
    trailed_ = value;
    SetColour(colour);
}

void GaugeBar::Show(double value, double max, const std::string& text) {
    Follow(value, max, text);
    EndTrail();
}

// Whatever it shows when it comes back, nobody has seen that fall.
void GaugeBar::Hidden() {
    EndTrail();
    // From zero every new value counts as a gain in ShowValue, so no trail runs.
    trailed_ = 0;
}

void GaugeBar::Follow(double value, double max, const std::string& text) {
    if (label) label->SetText(text);
    Set(Ratio(value, max));
}

void GaugeBar::Grow(double value, double max, const std::string& text) {
    constexpr float FILLS = 0.6f;
    const float before = this->value;
    Follow(value, max, text);
    // After a gain the trail already stands at the new value, so only the foreground has to go
    // back to `before`.
    if (this->value <= before || !trail || !foreground || !IsRunning()) return;
    auto fill = [this](float share) { Fill(*foreground, fullSize_, share); };
    fill(before);
    // It runs on the trail, so that the StopTweens in ShowValue and EndTrail ends this filling
    // too.
    Tween(*trail).Value(before, this->value, FILLS, fill).Ease(Ease::OutQuad).Unscaled();
}

void GaugeBar::SetColour(const std::string& sprite) {
    colour = sprite;
    // `colour` keeps the usual sprite while the low one is seen, so a later call can change back.
    // Exactly a quarter is not low.
    if (foreground) foreground->SetSpriteName(value < LOW && !lowColour.empty() ? lowColour : colour);
}

void GaugeBar::ShowValue() {
    if (foreground) Fill(*foreground, fullSize_, value);
    SetColour(colour);
    if (!trail) return;
    if (value >= trailed_ || !IsRunning()) return EndTrail();
    StopTweens(trail->Owner());
    // A second loss goes on from where the trail is now: at 0.7 on its way to 0.5, it runs from
    // 0.7 to 0.3 when the value falls to 0.3.
    ShowTrail(trailed_);
    Tween(*trail)
        .Value(trailed_, value, TRAIL_SECONDS, [this](float share) { ShowTrail(share); })
        .Ease(Ease::InCubic)
        .Unscaled();
}

void GaugeBar::EndTrail() {
    if (!trail) return;
    StopTweens(trail->Owner());
    ShowTrail(value);
}

void GaugeBar::ShowTrail(float share) {
    trailed_ = share;
    Fill(*trail, fullSize_, share);
}
