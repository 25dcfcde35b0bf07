/*
 * Lays four sheets around a hole, or over the whole screen, and a frame on the hole. A fade
 * changes only the number shade_; the sheets take it on at the next SetBlockArea, which must
 * therefore be called steadily while it runs.
 */
#include "screens/guide/tutorial_block_area.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(TutorialBlockArea)

void TutorialBlockArea::SetBlockArea(BLOCK_TYPE type, Vec2 leftTop, Vec2 rightBottom,
                                     bool blockTutorialStep) {
    const char* picture = type == BLOCK_TYPE::TRANSPARENT ? "white" : type == BLOCK_TYPE::GREY ? "black" : "";
    // A clear sheet is no picture: a phone would pay for painting nothing all over the screen.
    const AtlasRef atlas = type == BLOCK_TYPE::GREY ? Atlas::Named("World") : nullptr;
    // In the order of POSITION: a hole from (-100, 50) to (100, -50) gives (100, 50), (-100, 50),
    // (-100, -50), (100, -50).
    const Vec2 corners[] = {{rightBottom.x, leftTop.y}, leftTop, {leftTop.x, rightBottom.y}, rightBottom};
    for (size_t i = 0; i < _BlockObject.size(); ++i) {
        if (!_BlockObject[i]) continue;
        _BlockObject[i]->SetAtlas(atlas);
        _BlockObject[i]->SetSpriteName(picture);
        _BlockObject[i]->SetAlpha(shade_);
        _BlockObject[i]->Owner().SetPosition({corners[i], 0});
    }
    const bool hasHole = leftTop != Vec2(0) || rightBottom != Vec2(0);
    Object& frame = _AreaObject->Owner();
    frame.SetActive(hasHole);
    if (!hasHole) return;
    TouchArea::On(frame).SetEnabled(!blockTutorialStep);
    // With y up the margin's y is negative: (-100, 50) becomes (-120, 70), and the size (200,
    // -100) becomes (240, -140), so 240 by 140 after abs.
    frame.SetPosition({leftTop - AreaPlusArea, 0});
    const Vec2 size = rightBottom - leftTop + AreaPlusArea * 2.0f;
    _AreaObject->SetSize(glm::trunc(glm::abs(size)));
}

void TutorialBlockArea::Darken() {
    constexpr float FADES = 0.2f, STAYS = 1;
    const auto set = [this](float shade) { shade_ = shade; };
    fade_.Stop();
    fade_ = Tween(*this);
    // Begins at the present shade, so that another touch during a fade makes no jump.
    fade_.Value(shade_, DARK, FADES, set).Wait(STAYS).Value(DARK, LIGHT, FADES, set).Unscaled();
}

// What comes next begins as bright as ever.
void TutorialBlockArea::Hidden() {
    fade_.Stop();
    shade_ = LIGHT;
}
