/*
 * Moves a panel between home_ and home_ plus from. isOpen_ makes a repeated Open or Close do
 * nothing. isMoved_ tells that home_ already holds the place to return to, until Hide or the end
 * of opening clears it.
 */
#include "ui/pieces/window/slide_panel.h"

#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/tween/tween.h"

COMPONENT(SlidePanel)

namespace {
constexpr float SLIDE_SECONDS = 0.2f;
}

void SlidePanel::Open() {
    if (std::exchange(isOpen_, true)) return;
    Touch::PauseAfterClick();
    StopTweens(Owner());
    Owner().SetActive(true);
    // Opened while it is still closing, the panel keeps its home_ and turns back from where it
    // stands; reading the position midway would make that its home.
    if (!std::exchange(isMoved_, true)) {
        home_ = Owner().Position();
        Owner().SetPosition(home_ + Vec3(from, 0));
    }
    Tween(*this)
        .MoveLocalTo(home_, SLIDE_SECONDS)
        .Ease(Ease::OutCubic)
        .Then({this, [this] { isMoved_ = false; }})
        .Unscaled();
}

void SlidePanel::Close() {
    if (!std::exchange(isOpen_, false)) return;
    Touch::PauseAfterClick();
    StopTweens(Owner());
    if (!std::exchange(isMoved_, true)) home_ = Owner().Position();
    Tween(*this)
        .MoveLocalTo(home_ + Vec3(from, 0), SLIDE_SECONDS)
        .Ease(Ease::InCubic)
        .Then({this, &SlidePanel::Hide})
        .Unscaled();
}

void SlidePanel::Hidden() {
    StopTweens(Owner());
    isOpen_ = false;
    Hide();
}

void SlidePanel::Hide() {
    if (std::exchange(isMoved_, false)) Owner().SetPosition(home_);
    Owner().SetActive(false);
}
