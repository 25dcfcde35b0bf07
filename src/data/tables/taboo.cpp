/*
 * Joins the words with "|" into one pattern, trying three forms from loose to strict: all as they
 * stand, then the unusable ones as literals, then all as literals.
 */
#include "data/tables/taboo.h"

#include "engine/text/pattern.h"

namespace {

bool IsUsable(const std::string& expression) {
    const Pattern pattern(expression);
    // One such as "x*" also matches an empty text.
    return pattern && !pattern.FoundIn("");
}

template <class Convert>
std::string Join(const std::vector<std::string>& words, Convert convert) {
    std::string joined;
    for (const std::string& word : words) {
        if (word.empty()) continue;
        if (!joined.empty()) joined += '|';
        joined += convert(word);
    }
    return joined;
}

}  // namespace

std::string TabooPattern(const std::vector<std::string>& words) {
    std::string joined = Join(words, [](const std::string& word) { return word; });
    if (joined.empty() || IsUsable(joined)) return joined;
    joined =
        Join(words, [](const std::string& word) { return IsUsable(word) ? word : Pattern::Literal(word); });
    // Words that work alone may still fail together.
    return IsUsable(joined) ? joined : Join(words, &Pattern::Literal);
}
