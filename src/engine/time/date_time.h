#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

// A length of time in whole seconds; may be negative. Its parts are cut toward zero and carry its sign.
class TimeSpan {
public:
    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t seconds) : seconds_(std::clamp(seconds, -LONGEST, LONGEST)) {}
    constexpr TimeSpan(int days, int hours, int minutes, int seconds)
        : TimeSpan(days * int64_t{86400} + hours * int64_t{3600} + minutes * int64_t{60} + seconds) {}

    // 1 day, 2 hours, 3 minutes and 4 seconds: 1, 2, 3 and 4.
    int Days() const { return static_cast<int>(seconds_ / 86400); }
    int Hours() const { return static_cast<int>(seconds_ / 3600 % 24); }
    int Minutes() const { return static_cast<int>(seconds_ / 60 % 60); }
    int Seconds() const { return static_cast<int>(seconds_ % 60); }
    // The whole span in one unit.
    double TotalHours() const { return static_cast<double>(seconds_) / 3600; }
    int64_t TotalSeconds() const { return seconds_; }

    TimeSpan operator-() const { return TimeSpan(-seconds_); }
    auto operator<=>(const TimeSpan&) const = default;

private:
    static constexpr int64_t LONGEST = 400'000'000'000;  // more than all the time that DateTime knows

    int64_t seconds_ = 0;
};

// A date with its time of day, without any time zone: the same reading everywhere. Runs from the first
// second of year 1 (the default) to the last of year 9999 and stops there.
class DateTime {
public:
    constexpr DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    // Seconds since 1970-01-01 00:00, read as they are.
    static DateTime FromUnix(int64_t seconds);
    int64_t ToUnix() const { return seconds_; }
    // The device's clock in its own time zone.
    static DateTime DeviceNow();

    // "2024-05-06", "2024/5/6 7:08", "2024-05-06T07:08:09.5"; none for anything else.
    static std::optional<DateTime> Parse(std::string_view text);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return *this - TimeOfDay(); }
    TimeSpan TimeOfDay() const;

    DateTime operator+(TimeSpan span) const { return FromUnix(seconds_ + span.TotalSeconds()); }
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(seconds_ - other.seconds_); }
    auto operator<=>(const DateTime&) const = default;

private:
    static constexpr int64_t FIRST = -62135596800;
    static constexpr int64_t LAST = 253402300799;

    int64_t seconds_ = FIRST;  // since 1970-01-01 00:00
};
