#pragma once

#include "engine/record/enum_names.h"

// How a move speeds up and slows down. In starts slowly, Out ends slowly; Elastic swings and Back
// overshoots a little.
enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuint,
    OutQuint,
    InOutQuint,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
};
ENUM_NAMES(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuint, OutQuint,
           InOutQuint, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
           InOutBack)

// The share of the way that is done after the share `time` (0 to 1) of the duration. Exactly 0 at 0 and
// 1 at 1; between them Elastic and Back leave that range, Back by the share `beyond` of the way.
constexpr float BACK_BEYOND = 0.1f;
float Eased(Ease ease, float time, float beyond = BACK_BEYOND);
