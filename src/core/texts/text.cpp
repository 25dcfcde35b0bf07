/*
 * Answers text questions through function pointers that are replaced as a set; each pointer may be
 * null and then has a fallback.
 */
#include "core/texts/text.h"

#include "engine/text/replace.h"

namespace {

constinit TextSource from;

}  // namespace

void SetTextSource(const TextSource& source) {
    from = source;
}

std::string DisplayText(std::string_view source) {
    return from.translate ? from.translate(source) : std::string(source);
}

std::string DisplayTextWithUser(std::string_view source) {
    std::string text = DisplayText(source);
    ReplaceAll(text, "{user}", from.userName ? from.userName() : std::string());
    return text;
}

const std::string& ByLanguage(const std::string& korean, const std::string& other) {
    // Returns one of its arguments by reference, so the caller must keep both alive while using
    // the result.
    return from.language && from.language() == "KO" ? korean : other;
}
