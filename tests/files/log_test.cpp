/*
 * Checks that a listener hears lines from any thread, but none below the lowest level and none
 * after it has left.
 */
#include "engine/log.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;

TEST(Log, ListenersHearEveryThreadUntilTheyLeave) {
    std::vector<std::string> heard;
    int number = Log::Listen([&](const LogLine& line) {
        heard.push_back(line.text + (line.trace.empty() ? "" : " at " + line.trace));
    });
    Log::SetLowest(LogLevel::Warning);
    Log::Info("not this one");
    Log::SetLowest(LogLevel::Info);
    // The join makes sure that this line is heard before the next one is written.
    std::thread([] { Log::Warning("Not Find State - ", std::string("HPP"), " {} ", 7, true, 0.25f); }).join();
    Log::Fault("broken", "Shop::Frame");
    Log::StopListening(number);
    Log::Info("nor this");
    EXPECT_THAT(heard, ElementsAre("Not Find State - HPP {} 7true0.25", "broken at Shop::Frame"));
}
