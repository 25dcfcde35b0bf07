#pragma once

#include <functional>
#include <string>

#include "tools/career/story_road.h"

// Careers, one after the other. The same seed gives the same career.
struct Careers {
    std::string content, accounts;  // folders of the servers
    int last = 0;                   // stage
    int seed = 1, count = 1;

    void Play(const Habits& habits, const std::function<void(CareerPlayer&, const Stay&)>& tell) const {
        for (int number = 0; number < count; ++number) PlayOne(number, last, habits, {}, tell);
    }
    void PlayOne(int number, int last, const Habits& habits, Trials trials,
                 const std::function<void(CareerPlayer&, const Stay&)>& tell) const {
        // Several processes may play at once, each in a folder of its own.
        CareerPlayer player(content, accounts + "/" + std::string(habits.name) + std::to_string(number),
                            seed + number, habits);
        StoryRoad(player, trials).Go(last, [&](const Stay& stay) { tell(player, stay); });
    }
};
