/*
 * Asks each frame whether a text is written over a rectangle around its owner, and fades the
 * owner's panel out or back in.
 */
#include "screens/battlescene/units/gives_way.h"

#include <algorithm>

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/panel.h"
#include "screens/battlescene/units/battle_hud.h"

COMPONENT(GivesWay)

void GivesWay::Created() {
    panel_ = Owner().Get<Panel>();
}

void GivesWay::AfterFrame() {
    constexpr float HIDES = 0.08f, RETURNS = 0.15f;  // seconds
    const Vec2 middle = Vec2(Owner().WorldPosition()) + Vec2(0, y) * Screen::UNITS_PER_PIXEL;
    const bool isCovered =
        BattleHud::IsWritten(Rect::Around(middle, Vec2(width, height) * Screen::UNITS_PER_PIXEL));
    // At 0.016 seconds a frame, a covered panel loses 0.2 of its alpha and a free one regains
    // about 0.107.
    const float change = Time::Delta() / (isCovered ? -HIDES : RETURNS);
    panel_->SetAlpha(std::clamp(panel_->Alpha() + change, 0.0f, 1.0f));
}
