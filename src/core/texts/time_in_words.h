#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/time/date_time.h"

// A length of time in its largest whole unit. The words are source texts, each with a place for the number.
struct TimeWords {
    std::string_view days, hours, minutes;
};

inline std::string InWords(TimeSpan span, const TimeWords& words) {
    span = std::max(span, TimeSpan());
    if (span.Days() > 0) return Format(DisplayText(words.days), span.Days());
    if (span.Hours() > 0) return Format(DisplayText(words.hours), span.Hours());
    return Format(DisplayText(words.minutes), span.Minutes());
}
