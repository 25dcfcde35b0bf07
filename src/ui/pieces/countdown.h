#pragma once

#include <string>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/time/date_time.h"

// Shows on the label of its object how long it is until a time of the server, twice a second, also while
// the game stands still. Whole days are left out, or counted as hours.
class Countdown : public Component {
public:
    // `finished` is called once, when the time has come (at once when it is past).
    void Start(const DateTime& end, PopupCallback finished = {});
    void Stop();
    bool IsRunning() const { return running_; }

private:
    void Tick();
    std::string TextOf(const TimeSpan& left) const;

    bool daysAsHours = false;
    bool inWords = false;  // days; for the last two hours, for the last hour minutes
    DateTime end_;
    PopupCallback finished_;
    bool running_ = false;

    FIELDS(Countdown, daysAsHours, inWords)
};
