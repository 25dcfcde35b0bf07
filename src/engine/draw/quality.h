#pragma once

#include <string_view>

// How much the device is asked to do; the main loop and the drawing read it.
struct Graphics {
    static inline int targetFrameRate = 30;
    static inline int qualityLevel = 3;
    static inline int pictureMegabytes = 150;  // of the graphics chip; an ordinary phone has no room for more
    static inline bool isResting = false;      // a few pictures a second will do, while the game goes on
    static inline bool isHidden = false;       // another program has the whole screen

    static constexpr std::string_view LevelName(int level) {
        constexpr std::string_view NAMES[] = {"Low", "Medium", "Good", "High", "Very High"};
        return level >= 0 && level < 5 ? NAMES[level] : "";
    }
};
