#include "ui/notices/curtain.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(Curtain)

namespace {
// The frame in which a scene is made takes long; the way out of the dark is still to be seen.
constexpr float LONGEST_FRAME = 0.034f;
}  // namespace

void Curtain::Created() {
    Notices::curtain = this;
}

void Curtain::Destroyed() {
    if (Notices::curtain == this) Notices::curtain = nullptr;
}

void Curtain::BlockTouches() {
    if (blocker) blocker->SetActive(true);
}

void Curtain::Close() {
    BlockTouches();
    isClosing_ = true;
}

void Curtain::Open() {
    isClosing_ = false;
    if (blocker) blocker->SetActive(false);
}

void Curtain::AfterFrame() {
    const float wanted = isClosing_ ? 1 : 0;
    if (share_ == wanted) return;
    const float step = std::min(Time::UnscaledDelta(), LONGEST_FRAME) / SECONDS;
    ShowShare(std::clamp(share_ + (isClosing_ ? step : -step), 0.0f, 1.0f));
}

void Curtain::ShowShare(float share) {
    share_ = share;
    if (!dark) return;
    dark->SetActive(share > 0);
    if (auto* widget = dark->Get<Widget>()) widget->SetAlpha(share);
}
