/*
 * Slides the curtain's two sides apart in 0.4 seconds while the camera's framing is wide, and back
 * otherwise. The progress is kept from frame to frame, so a change halfway turns around where it
 * is.
 */
#include "screens/battlescene/stage/stage_front.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/tween/ease.h"
#include "screens/battlescene/stage/battle_camera.h"

COMPONENT(StageFront)

void StageFront::Frame() {
    constexpr float SECONDS = 0.4f, WIDTH = 64;
    const bool isWide = BattleCamera::current && BattleCamera::current->GetFraming().isWide;
    const float open = std::clamp(open_ + Time::Delta() / (isWide ? SECONDS : -SECONDS), 0.0f, 1.0f);
    if (open == open_) return;
    open_ = open;
    const float aside = Eased(Ease::InOutQuad, open_) * WIDTH;
    _Left->SetPosition({-aside, 0, 0});
    _Right->SetPosition({aside, 0, 0});
}
