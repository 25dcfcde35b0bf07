/*
 * Compares the widget's world rectangle with the screen's after each frame and shifts its object
 * by the difference.
 */
#include "ui/pieces/window/stays_on_screen.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/widget.h"

COMPONENT(StaysOnScreen)

void StaysOnScreen::AfterFrame() {
    constexpr float FREE_EDGE = 10 * Screen::UNITS_PER_PIXEL;
    const Rect place = Placed(Affine::Of(Owner().WorldMatrix()), Owner().Get<Widget>()->LocalRect());
    const Rect screen = Screen::World();
    // Where there is no room for all of it, its left end counts.
    const float beyond = std::min(screen.max.x - FREE_EDGE - place.max.x, 0.0f);
    const float missing = std::max(screen.min.x + FREE_EDGE - place.min.x, 0.0f);
    // With a free edge of 10, a screen that ends at 360 and a widget that ends at 365, beyond is
    // -15: it moves 15 to the left.
    const float way = missing > 0 ? missing : beyond;
    constexpr float SEEN = 0.1f * Screen::UNITS_PER_PIXEL;
    if (std::abs(way) > SEEN) Owner().SetWorldPosition(Owner().WorldPosition() + Vec3(way, 0, 0));
}
