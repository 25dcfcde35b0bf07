/*
 * Checks, repairs, shortens, recases, encodes and compares UTF-8 texts, mostly through ICU. The
 * functions keep nothing between calls; only TextOrder does, in a table of collators that each
 * thread has for itself. ICU takes lengths as int32_t, hence the casts.
 */
#include "engine/text/utf8.h"

#include <unicode/casemap.h>
#include <unicode/coll.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <map>

#include "engine/text/ascii.h"

namespace {

bool IsAscii(std::string_view text) {
    // Every byte of a longer UTF-8 sequence has its top bit set. The cast makes that negative even
    // where plain char is unsigned.
    return std::none_of(text.begin(), text.end(), [](char c) { return static_cast<signed char>(c) < 0; });
}

bool IsVisible(UChar32 sign) {
    constexpr UChar32 BRAILLE_BLANK = 0x2800;
    // Some signs count as graphic and still show nothing: the Hangul filler is a letter but
    // ignorable, and the Braille blank is a symbol without dots.
    return u_isgraph(sign) && !u_hasBinaryProperty(sign, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) &&
           sign != BRAILLE_BLANK;
}

using CaseChange = void (*)(const char*, uint32_t, icu::StringPiece, icu::ByteSink&, icu::Edits*,
                            UErrorCode&);

std::string ChangeCase(std::string_view text, CaseChange change) {
    std::string changed;
    // The size is only a first guess, since the result may be longer: "ß" becomes "SS" in upper
    // case.
    icu::StringByteSink<std::string> sink(&changed, static_cast<int32_t>(text.size()));
    UErrorCode error = U_ZERO_ERROR;
    change("", 0, {text.data(), static_cast<int32_t>(text.size())}, sink, nullptr, error);
    return changed;
}

}  // namespace

bool IsUtf8(std::string_view text) {
    if (IsAscii(text)) return true;
    int32_t length = static_cast<int32_t>(text.size());
    for (int32_t at = 0; at < length;) {
        UChar32 sign;
        // Moves `at` behind the sequence and gives a negative sign for a malformed one.
        U8_NEXT(text.data(), at, length, sign);
        if (sign < 0) return false;
    }
    return true;
}

std::string RepairUtf8(std::string_view text) {
    std::string repaired;
    icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())}).toUTF8String(repaired);
    return repaired;
}

std::string ReadableLine(std::string_view text, size_t longest) {
    const int32_t length = static_cast<int32_t>(text.size());
    icu::UnicodeString line;
    bool isSeen = false;
    for (int32_t at = 0; at < length && longest > 0;) {
        UChar32 sign;
        U8_NEXT_OR_FFFD(text.data(), at, length, sign);
        // Control signs vanish without a blank in their place, so "a\nb" becomes "ab", and they do
        // not count toward `longest`.
        if (u_isISOControl(sign)) continue;
        line.append(sign);
        --longest;
        // Looks at kept signs only: if the first visible one comes after the limit, the result is
        // empty.
        isSeen |= IsVisible(sign);
    }
    std::string readable;
    return isSeen ? line.toUTF8String(readable) : readable;
}

std::string UpperCase(std::string_view text) {
    return ChangeCase(text, icu::CaseMap::utf8ToUpper);
}
std::string LowerCase(std::string_view text) {
    return ChangeCase(text, icu::CaseMap::utf8ToLower);
}

std::string PercentEncode(std::string_view text) {
    constexpr std::string_view PLAIN = "-_.~";
    constexpr char DIGITS[] = "0123456789ABCDEF";
    std::string encoded;
    for (char c : text) {
        char lower = LowerAscii(c);
        if ((lower >= 'a' && lower <= 'z') || (c >= '0' && c <= '9') || PLAIN.find(c) != PLAIN.npos) {
            encoded += c;
        } else {
            // Works on bytes: "é" is C3 A9 and becomes %C3%A9. Without the cast, a negative char
            // would give a negative index after the shift.
            encoded += {'%', DIGITS[static_cast<unsigned char>(c) >> 4], DIGITS[c & 15]};
        }
    }
    return encoded;
}

struct TextOrder::Rules {
    std::unique_ptr<icu::Collator> collator;
};

TextOrder::TextOrder(std::string_view language) {
    thread_local std::map<std::string, std::shared_ptr<const Rules>, std::less<>> known;
    std::string code = LowerCase(language);
    // A reference into the map, so filling it below also fills the table. Rules without a collator
    // are kept too, and a failed creation is not tried again.
    std::shared_ptr<const Rules>& rules = known[code];
    if (!rules) {
        UErrorCode error = U_ZERO_ERROR;
        rules = std::make_shared<Rules>(Rules{
            std::unique_ptr<icu::Collator>(icu::Collator::createInstance(icu::Locale(code.c_str()), error))});
    }
    rules_ = rules;
}

int TextOrder::Compare(std::string_view a, std::string_view b) const {
    // Falls back to byte order, which for UTF-8 is the order of the code points.
    if (!rules_->collator) return a.compare(b);
    UErrorCode error = U_ZERO_ERROR;
    return rules_->collator->compareUTF8({a.data(), static_cast<int32_t>(a.size())},
                                         {b.data(), static_cast<int32_t>(b.size())}, error);
}
