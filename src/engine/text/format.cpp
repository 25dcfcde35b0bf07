/*
 * Puts numbers and texts into the placeholders of a pattern. FormatAll walks the pattern and hands
 * each usable placeholder to FormatArgument::Write, which turns a finite number into a Decimal,
 * has ReadForm read the form and lets the free Write lay out the digits. Rounding works on decimal
 * digits and not on the binary value, so 1.005 with two decimals gives 1.01. A form that does not
 * fit adds nothing to the output, and FormatAll relies on that to keep the placeholder as written.
 */
#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "engine/text/ascii.h"

namespace {

// A number as its decimal digits: 0.`digits` times ten to the power of `point`.
struct Decimal {
    bool isNegative = false;
    std::string digits;
    int point = 0;

    explicit Decimal(uint64_t magnitude, bool isNegative)
        : isNegative(isNegative), digits(std::to_string(magnitude)), point(static_cast<int>(digits.size())) {}

    // The shortest digits that tell this number from its neighbours: what a person calls the number.
    template <std::floating_point N>
    explicit Decimal(N number) : isNegative(number < 0) {
        // 1234.5 arrives as "1.2345e+03" and becomes the digits 12345 with point 4. The number
        // must be finite, since the steps below count on finding an 'e'.
        char text[64];
        auto [end, error] =
            std::to_chars(text, text + sizeof text, std::abs(number), std::chars_format::scientific);
        const char* exponent = std::find(text, end, 'e');
        std::copy_if(text, const_cast<char*>(exponent), std::back_inserter(digits),
                     [](char c) { return c != '.'; });
        const char* sign = exponent + 1;
        // from_chars takes a minus but no plus, so a plus is stepped over.
        std::from_chars(sign + (*sign == '+'), end, point);
        // Scientific notation has one digit before its point, a Decimal has none.
        ++point;
    }

    // Keeps `decimals` digits behind the point; halves go away from zero.
    void Round(int decimals) {
        // How many of the stored digits stay. At 0 the first digit only decides the rounding;
        // below 0 it is too small even for that: 0.0004 with two decimals has -3 + 2 = -1 and
        // loses all its digits.
        int kept = point + decimals;
        if (kept >= static_cast<int>(digits.size())) return;
        bool up = kept >= 0 && digits[kept] >= '5';
        digits.resize(std::max(kept, 0));
        if (!up) return;
        int at = kept - 1;
        for (; at >= 0 && digits[at] == '9'; --at) digits[at] = '0';
        if (at >= 0) {
            ++digits[at];
        } else {
            // Every kept digit was a nine, or none was kept: 9.99 with one decimal goes from 99
            // over 00 to 100 with point 2, which is 10.0.
            digits.insert(digits.begin(), '1');
            ++point;
        }
    }

    // Places on either side of the stored digits read as zeros, so padding needs no case of its
    // own.
    char Digit(int place) const {
        return place >= 0 && place < static_cast<int>(digits.size()) ? digits[place] : '0';
    }
};

struct Form {
    int decimals = 0;
    int leastDigits = 1;
    bool isGrouped = false;
    bool isPercent = false;
};

// The forms of engine texts: a letter with an optional count, or zeros that show the digits.
std::optional<Form> ReadForm(std::string_view text, bool isWhole) {
    if (text.starts_with('0')) {
        size_t point = std::min(text.find('.'), text.size());
        size_t decimals = text.size() - std::min(point + 1, text.size());
        bool isZeros = std::all_of(text.begin(), text.end(), [](char c) { return c == '0' || c == '.'; });
        if (!isZeros || std::count(text.begin(), text.end(), '.') > 1 || text.size() > 32)
            return std::nullopt;
        return Form{static_cast<int>(decimals), static_cast<int>(point)};
    }
    // -1 stands for a letter without a count: two decimals, or for 'd' at least one digit.
    int count = -1;
    if (text.size() > 1) {
        auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), count);
        if (error != std::errc() || end != text.data() + text.size() || count < 0 || count > 32)
            return std::nullopt;
    }
    int decimals = count < 0 ? 2 : count;
    switch (LowerAscii(text[0])) {
        case 'n':
            return Form{.decimals = decimals, .isGrouped = true};
        case 'f':
            return Form{.decimals = decimals};
        case 'p':
            return Form{.decimals = decimals, .isGrouped = true, .isPercent = true};
        case 'd':
            if (!isWhole) return std::nullopt;
            return Form{.leastDigits = std::max(count, 1)};
        default:
            return std::nullopt;
    }
}

void Write(Decimal number, const Form& form, std::string& to) {
    // Comes before the rounding so that decimals count in percent: 0.125 as p0 is first 12.5, then
    // 13%.
    if (form.isPercent) number.point += 2;
    number.Round(form.decimals);
    // Judged after the rounding, so that -0.004 with two decimals is written 0.00, without a
    // minus.
    bool isZero = std::all_of(number.digits.begin(), number.digits.end(), [](char c) { return c == '0'; });
    if (number.isNegative && !isZero) to += '-';
    // Zero ignores its point, which the percent shift has moved from 1 to 3; it would come out as
    // 000% otherwise.
    int whole = std::max(isZero ? 0 : number.point, form.leastDigits);
    for (int left = whole; left > 0; --left) {
        if (form.isGrouped && left != whole && left % 3 == 0) to += ',';
        to += number.Digit(number.point - left);
    }
    if (form.decimals > 0) to += '.';
    for (int place = 0; place < form.decimals; ++place) to += number.Digit(number.point + place);
    if (form.isPercent) to += '%';
}

}  // namespace

bool FormatArgument::Write(std::string_view form, std::string& to) const {
    if (kind_ == TEXT) {
        to += text_;
        return true;
    }
    bool isWhole = kind_ == SIGNED || kind_ == UNSIGNED;
    if (!isWhole && !std::isfinite(real_)) {
        to += std::isnan(real_) ? "NaN" : real_ < 0 ? "-∞" : "∞";
        return true;
    }
    bool isNegative = kind_ == SIGNED && static_cast<int64_t>(whole_) < 0;
    // Negating the unsigned value also works for the lowest int64_t, whose magnitude no int64_t
    // can hold. A float goes back to float so that 0.1f shows as 0.1 and not as
    // 0.10000000149011612.
    Decimal number = isWhole          ? Decimal(isNegative ? 0 - whole_ : whole_, isNegative)
                     : kind_ == FLOAT ? Decimal(static_cast<float>(real_))
                                      : Decimal(real_);
    if (form.empty()) {
        // 12.5 has three digits and point 2, which makes one decimal.
        int decimals = std::max(static_cast<int>(number.digits.size()) - number.point, 0);
        ::Write(number, {.decimals = isWhole || real_ == 0 ? 0 : decimals}, to);
        return true;
    }
    std::optional<Form> read = ReadForm(form, isWhole);
    if (read) ::Write(number, *read, to);
    return read.has_value();
}

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    text.reserve(pattern.size() + arguments.size() * 8);
    while (!pattern.empty()) {
        size_t open = std::min(pattern.find('{'), pattern.size());
        text += pattern.substr(0, open);
        pattern.remove_prefix(open);
        if (pattern.empty()) break;

        size_t index = 0;
        const char* end = pattern.data() + pattern.size();
        auto [after, error] = std::from_chars(pattern.data() + 1, end, index);
        size_t close = pattern.find('}');
        if (error == std::errc() && close != std::string_view::npos && index < arguments.size()) {
            std::string_view form = pattern.substr(after - pattern.data(), close - (after - pattern.data()));
            bool isPlain = form.empty();
            if ((isPlain || (form.size() > 1 && form[0] == ':')) &&
                arguments[index].Write(form.substr(isPlain ? 0 : 1), text)) {
                pattern.remove_prefix(close + 1);
                continue;
            }
        }
        // Only the brace is copied, and the search goes on right behind it. So "{{0}}" with the
        // argument 5 becomes "{5}".
        text += '{';
        pattern.remove_prefix(1);
    }
    return text;
}
