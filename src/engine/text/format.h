#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

// A number or a text to be put into a pattern. Refers to texts, does not copy them.
class FormatArgument {
public:
    template <class N>
        requires(std::integral<N> && !std::same_as<N, bool>)
    FormatArgument(N number)
        : kind_(std::is_signed_v<N> ? SIGNED : UNSIGNED), whole_(static_cast<uint64_t>(number)) {}
    FormatArgument(float number) : kind_(FLOAT), real_(number) {}
    FormatArgument(double number) : kind_(DOUBLE), real_(number) {}
    FormatArgument(std::string_view text) : kind_(TEXT), text_(text) {}
    FormatArgument(const std::string& text) : kind_(TEXT), text_(text) {}
    FormatArgument(const char* text) : kind_(TEXT), text_(text) {}

    // Adds itself in the form of a placeholder ("n0", "00", ...; empty for the plain form). False, and
    // nothing added, when that is no form for it.
    bool Write(std::string_view form, std::string& to) const;

private:
    enum Kind { SIGNED, UNSIGNED, FLOAT, DOUBLE, TEXT } kind_;
    uint64_t whole_ = 0;
    double real_ = 0;
    std::string_view text_;
};

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);

// Fills a pattern that comes from data (translations above all). Letter case of the forms does not matter:
//
//     {0}                  as it is                {0:n0} {0:N1}      1,234,567    1,234.5
//     {0:00} {0:D2}        at least two digits     {0:0.00} {0:F2}    always two decimals
//     {0:p0}               0.5 as 50%
//
// Halves are rounded away from zero. A placeholder that is malformed or has no argument stays as written.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    if constexpr (sizeof...(Arguments) == 0) {
        return FormatAll(pattern, {});
    } else {
        const FormatArgument all[] = {FormatArgument(arguments)...};
        return FormatAll(pattern, all);
    }
}
