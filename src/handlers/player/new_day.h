#pragma once

#include <chrono>
#include <optional>

#include "core/singletons.h"
#include "engine/time/date_time.h"
#include "engine/time/uptime_clock.h"

// The one place that knows of a new day, wherever the player is, also while the device slept. It asks for the
// time as soon as the client's own server clock has passed midnight. The answer begins the day
// (GlobalData::changeDay), and then everything is asked for that a day brings anew: the quests at once, the
// presents as soon as that disturbs nobody. Whoever comes back to the game learns what the time away has
// brought.
class NewDay : public TSingletonMonoDD<NewDay> {
public:
    static void Begin();

    void Frame() override;

private:
    void CatchUp();
    void AskForTheTime();
    void AskForPresents();

    DateTime askedFor_;        // the date that its clock showed
    bool isSignedIn_ = false;  // which has asked for everything
    bool areNew_ = false;      // the presents of the day
    bool isStayDue_ = false;   // how long the player has been there is counted by the server
    bool isBack_ = false;      // and knows the game as it was before
    std::optional<UptimeClock::time_point> askedAt_;  // for presents
    std::optional<UptimeClock::time_point> caughtUpAt_;
};
