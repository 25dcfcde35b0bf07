#include "engine/sound/speaker.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "engine/log.h"

// As with a sound server that starts after the game, or a call that holds the speaker.
TEST(Speaker, ThatComesLateIsFoundAndMissedOnce) {
    using std::chrono::seconds;
    constexpr char DRIVER[] = "SDL_AUDIODRIVER";
    setenv(DRIVER, "none", true);
    int said = 0;
    const int listener = Log::Listen([&](const LogLine&) { ++said; });
    Speaker speaker([](float* pairs, int count) { std::fill_n(pairs, 2 * count, 0.0f); });
    const Speaker::Moment start;
    for (int second = 0; second <= 20; ++second) speaker.Keep(start + seconds(second));
    Log::StopListening(listener);
    EXPECT_FALSE(speaker.IsOpen());
    EXPECT_EQ(said, 1);
    setenv(DRIVER, "dummy", true);
    speaker.Keep(start + seconds(29));
    EXPECT_FALSE(speaker.IsOpen()) << "it asks every ten seconds";
    speaker.Keep(start + seconds(30));
    EXPECT_TRUE(speaker.IsOpen());
}
