#include "ui/notices/curtain.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"
#include "engine/tween/ease.h"

COMPONENT(Curtain)

namespace {
// The frame in which a scene is made takes long; the way out of the dark is still to be seen.
constexpr float LONGEST_FRAME = 0.034f;
constexpr float PATIENCE = 0.7f;  // then the dark shows that something is on its way
constexpr float OPENING_SECONDS = 0.2f;
// Not quite opaque: what lies below something opaque is not drawn, and its pictures would come too late.
constexpr float DARKEST = 0.997f;
}  // namespace

void Curtain::Created() {
    Notices::curtain = this;
    dark->SetTexture(Texture::White());  // there from the first frame on, before any picture of a file
}

void Curtain::Destroyed() {
    if (Notices::curtain == this) Notices::curtain = nullptr;
}

void Curtain::BlockTouches() {
    blocker->SetActive(true);
}

void Curtain::Close() {
    BlockTouches();
    isClosing_ = true;
    closedFor_ = 0;
}

void Curtain::Open() {
    isClosing_ = false;
    blocker->SetActive(false);
}

void Curtain::AfterFrame() {
    if (isClosing_) closedFor_ += Time::UnscaledDelta();
    steps->SetActive(isClosing_ && closedFor_ > PATIENCE);
    const float wanted = isClosing_ ? 1 : 0;
    if (share_ == wanted) return;
    const float step =
        std::min(Time::UnscaledDelta(), LONGEST_FRAME) / (isClosing_ ? SECONDS : OPENING_SECONDS);
    ShowShare(std::clamp(share_ + (isClosing_ ? step : -step), 0.0f, 1.0f));
}

void Curtain::ShowShare(float share) {
    share_ = share;
    dark->Owner().SetActive(share > 0);
    dark->SetAlpha(DARKEST * Eased(Ease::InOutQuad, share));
}
