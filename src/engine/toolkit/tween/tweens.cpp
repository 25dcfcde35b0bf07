/*
 * Registers the concrete tweens and gives each its Apply, which blends `from` and `to` by the
 * eased share and writes the result to the owner. Both ends are read anew at every call, so a
 * change shows at the next step. Position and scale go to the object itself; the others look up a
 * component on it each time and do nothing if there is none.
 */
#include "engine/toolkit/tween/tweens.h"

#include "engine/scene/object.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(TweenPosition)
COMPONENT(TweenScale)
COMPONENT(TweenAlpha)
COMPONENT(TweenFill)
COMPONENT(TweenColor)
COMPONENT(TweenSlider)
COMPONENT(TweenSize)

void TweenPosition::Apply(float share) {
    Owner().SetPosition(glm::mix(from, to, share));
}

void TweenScale::Apply(float share) {
    Owner().SetScale(glm::mix(from, to, share));
}

void TweenAlpha::Apply(float share) {
    // An ease such as Back leaves the range from 0 to 1, and the mix with it; an alpha must not.
    const float alpha = glm::clamp(glm::mix(from, to, share), 0.0f, 1.0f);
    // A panel need not be filled again for it.
    if (auto* panel = Owner().Get<Panel>())
        panel->SetAlpha(alpha);
    else if (auto* widget = Owner().Get<Widget>())
        widget->SetAlpha(alpha);
}

void TweenFill::Apply(float share) {
    if (auto* sprite = Owner().Get<Sprite>()) sprite->SetFillAmount(glm::mix(from, to, share));
}

void TweenColor::Apply(float share) {
    // Clamped per channel, for the same reason as the alpha.
    auto mixed = [share](float a, float b) { return glm::clamp(glm::mix(a, b, share), 0.0f, 1.0f); };
    if (auto* widget = Owner().Get<Widget>())
        widget->SetColor(
            {mixed(from.r, to.r), mixed(from.g, to.g), mixed(from.b, to.b), mixed(from.a, to.a)});
}

void TweenSlider::Apply(float share) {
    if (auto* bar = Owner().Get<ProgressBar>()) bar->Set(glm::mix(from, to, share));
}

void TweenSize::Apply(float share) {
    if (auto* widget = Owner().Get<Widget>()) widget->SetSize(glm::mix(from, to, share));
}
