/*
 * Searches and replaces with ICU regular expressions, taking and giving UTF-8 while ICU works on
 * UTF-16. The constructor compiles once; copies of a Pattern share the result, which stays
 * constant, and each call makes its own matcher with its own step limit. Errors do not reach the
 * caller: a search then finds nothing, and a replacement returns the text as it was.
 */
#include "engine/text/pattern.h"

#include <unicode/regex.h>

namespace {

// Expressions come from data. One that would search for ages gives up after this many steps.
constexpr int32_t MOST_STEPS = 1000;

icu::UnicodeString Wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
}

}  // namespace

struct Pattern::Compiled {
    std::unique_ptr<icu::RegexPattern> pattern;

    // Matching reads `text`, which must outlive the matcher.
    std::unique_ptr<icu::RegexMatcher> Matcher(const icu::UnicodeString& text) const {
        UErrorCode error = U_ZERO_ERROR;
        std::unique_ptr<icu::RegexMatcher> matcher(pattern->matcher(text, error));
        if (matcher) matcher->setTimeLimit(MOST_STEPS, error);
        return matcher;
    }
};

Pattern::Pattern(std::string_view expression) {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::RegexPattern> pattern(
        icu::RegexPattern::compile(Wide(expression), UREGEX_CASE_INSENSITIVE, error));
    if (pattern && U_SUCCESS(error)) compiled_ = std::make_shared<Compiled>(Compiled{std::move(pattern)});
}

bool Pattern::FoundIn(std::string_view text) const {
    if (!compiled_) return false;
    // Has a name because the matcher refers to it until the search is over.
    icu::UnicodeString wide = Wide(text);
    UErrorCode error = U_ZERO_ERROR;
    auto matcher = compiled_->Matcher(wide);
    return matcher && matcher->find(error) && U_SUCCESS(error);
}

std::string Pattern::Replace(std::string_view text, std::string_view by) const {
    if (!compiled_) return std::string(text);
    icu::UnicodeString wide = Wide(text);
    icu::UnicodeString replacement = Wide(by);
    // In a replacement ICU reads $1 as a group and a backslash as an escape. Backslashes go first:
    // the other way round, the one put before a dollar would itself be doubled and the dollar
    // would count again.
    replacement.findAndReplace("\\", "\\\\").findAndReplace("$", "\\$");
    UErrorCode error = U_ZERO_ERROR;
    auto matcher = compiled_->Matcher(wide);
    if (!matcher) return std::string(text);
    icu::UnicodeString replaced = matcher->replaceAll(replacement, error);
    if (U_FAILURE(error)) return std::string(text);
    std::string narrow;
    return replaced.toUTF8String(narrow);
}

std::string Pattern::Literal(std::string_view text) {
    std::string expression;
    for (char c : text) {
        // "1+1" becomes "1\+1". Going byte by byte is enough, as no byte of a longer UTF-8
        // sequence equals an ASCII sign.
        if (std::string_view("\\^$.|?*+()[]{}-#&~").find(c) != std::string_view::npos) expression += '\\';
        expression += c;
    }
    return expression;
}
