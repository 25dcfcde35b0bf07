#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

// Texts are UTF-8 everywhere. A "character" here is what a player sees as one: a syllable, a letter with
// its accent, an emoji with its parts.

bool IsUtf8(std::string_view text);
// The same text with a replacement sign for every piece that is no UTF-8.
std::string RepairUtf8(std::string_view text);

// What somebody else has written, as it can be shown: on one line and no longer than an input field lets it
// become (maxLength). Empty when there is nothing to be seen in it.
std::string ReadableLine(std::string_view text, size_t longest);

// Independent of the device's language.
std::string UpperCase(std::string_view text);
std::string LowerCase(std::string_view text);

// For addresses and forms: everything but unreserved ASCII becomes %XX, a blank %20.
std::string PercentEncode(std::string_view text);

// The order in which a language lists its words ("KO", "EN", ...; letter case ignored). For std::sort:
//
//     TextOrder order(language);
//     std::sort(pets.begin(), pets.end(), [&](auto& a, auto& b) { return order(a.name, b.name); });
class TextOrder {
public:
    explicit TextOrder(std::string_view language);

    // Below 0 when `a` comes first, 0 when the two count as the same word.
    int Compare(std::string_view a, std::string_view b) const;
    bool operator()(std::string_view a, std::string_view b) const { return Compare(a, b) < 0; }

private:
    struct Rules;
    std::shared_ptr<const Rules> rules_;
};
