/*
 * Converts between calendar dates, written dates and the count of seconds that a DateTime holds.
 * Dates go through std::chrono's calendar to a day and from there to seconds; the new values then
 * pass through FromUnix, which keeps them within the years 1 to 9999.
 */
#include "engine/time/date_time.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <ctime>

#include "engine/text/trim.h"

namespace {

using std::chrono::day;
using std::chrono::days;
using std::chrono::month;
using std::chrono::sys_days;
using std::chrono::year;
using std::chrono::year_month_day;

int64_t DaySeconds(const year_month_day& date) {
    return int64_t{sys_days(date).time_since_epoch().count()} * 86400;
}

year_month_day DateOf(int64_t seconds) {
    // Rounds down and not toward zero, so that -1 is still 1969-12-31.
    return year_month_day(
        std::chrono::floor<days>(std::chrono::sys_time<std::chrono::seconds>(std::chrono::seconds(seconds))));
}

// Reads a whole number from the front and the separator behind it, if that is one of those allowed.
bool Take(std::string_view& text, int& number, std::string_view separators) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || number < 0) return false;
    text.remove_prefix(end - text.data());
    if (text.empty()) return true;
    if (separators.find(text[0]) == separators.npos) return false;
    text.remove_prefix(1);
    // A separator must have something behind it, so "2024-" fails. Text that ends after the number
    // is fine here; the caller decides whether more was needed.
    return !text.empty();
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    // Year and month are clamped, but day and time are added as a span and roll over: February 30,
    // 2024 becomes March 1.
    year_month_day first{std::chrono::year(std::clamp(year, 1, 9999)),
                         std::chrono::month(std::clamp(month, 1, 12)), std::chrono::day(1)};
    *this = FromUnix(DaySeconds(first)) + TimeSpan(day - 1, hour, minute, second);
}

DateTime DateTime::FromUnix(int64_t seconds) {
    DateTime time;
    time.seconds_ = std::clamp(seconds, FIRST, LAST);
    return time;
}

DateTime DateTime::DeviceNow() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    // Adds the zone's offset, so the count reads as local time: 12:00 UTC at two hours east gives
    // 14:00.
    return FromUnix(now + local.tm_gmtoff);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    text = Trim(text);
    std::array<int, 3> date{};
    if (!Take(text, date[0], "-/.") || !Take(text, date[1], "-/.") || !Take(text, date[2], " T"))
        return std::nullopt;
    year_month_day day{std::chrono::year(date[0]), month(date[1]), std::chrono::day(date[2])};
    if (date[0] < 1 || date[0] > 9999 || !day.ok()) return std::nullopt;
    std::array<int, 4> time{};  // hour, minute, second, fraction
    if (!text.empty()) {
        // An hour needs its minute; seconds and a fraction may follow. The fraction is read but
        // dropped, so 7:08:09.5 gives 7:08:09.
        bool hasMinute = Take(text, time[0], ":") && !text.empty() && Take(text, time[1], ":");
        if (!hasMinute || (!text.empty() && !Take(text, time[2], ".")) ||
            (!text.empty() && !Take(text, time[3], "")))
            return std::nullopt;
        if (time[0] > 23 || time[1] > 59 || time[2] > 59) return std::nullopt;
    }
    return FromUnix(DaySeconds(day)) + TimeSpan(0, time[0], time[1], time[2]);
}

int DateTime::Year() const {
    return static_cast<int>(DateOf(seconds_).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds_).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds_).day()));
}
TimeSpan DateTime::TimeOfDay() const {
    // Counts from FIRST, which is a midnight, to keep the remainder from going negative before
    // 1970: -1 gives 86399, which is 23:59:59.
    return TimeSpan((seconds_ - FIRST) % 86400);
}
