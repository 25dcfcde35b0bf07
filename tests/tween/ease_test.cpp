/*
 * Checks the curves that turn a share of time into a share of the way, first by what all of them
 * must keep, then by single values.
 */
#include "engine/tween/ease.h"

#include <gtest/gtest.h>

TEST(Ease, StartsAndEndsInPlaceAndTurnsRoundInTheMiddle) {
    for (Ease ease : EnumValues<Ease>()) {
        EXPECT_EQ(Eased(ease, 0), 0) << EnumName(ease);
        EXPECT_EQ(Eased(ease, 1), 1) << EnumName(ease);
        // The margin has to be this wide: OutCirc is steep and has already reached about 0.045
        // here.
        EXPECT_NEAR(Eased(ease, 0.001f), 0, 0.05f) << EnumName(ease) << " jumps at its start";
        EXPECT_NEAR(Eased(ease, 0.999f), 1, 0.05f) << EnumName(ease) << " jumps at its end";
    }
    struct Case {
        Ease ease;
        float time, way;
    };
    // InBack goes below 0 before it sets off, so values outside 0 to 1 are allowed.
    const Case cases[] = {
        {Ease::InQuad, 0.5f, 0.25f},       {Ease::OutQuad, 0.5f, 0.75f},
        {Ease::InOutQuad, 0.25f, 0.125f},  {Ease::InCubic, 0.5f, 0.125f},
        {Ease::OutQuint, 0.5f, 0.96875f},  {Ease::InOutCubic, 0.75f, 0.9375f},
        {Ease::OutCirc, 0.4f, 0.8f},       {Ease::InCirc, 0.6f, 0.2f},
        {Ease::InBack, 0.5f, -0.0876975f}, {Ease::OutElastic, 0.075f, 1.0f},
    };
    for (const Case& each : cases)
        EXPECT_NEAR(Eased(each.ease, each.time), each.way, 1e-5f) << EnumName(each.ease);
}
