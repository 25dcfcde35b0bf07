#include "core/texts/text.h"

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
    static constexpr std::string_view PLACE = "{user}";
    const std::string user = from.userName ? from.userName() : std::string();
    std::string text = DisplayText(source);
    for (size_t at = 0; (at = text.find(PLACE, at)) != std::string::npos; at += user.size())
        text.replace(at, PLACE.size(), user);
    return text;
}

const std::string& ByLanguage(const std::string& korean, const std::string& other) {
    return from.language && from.language() == "KO" ? korean : other;
}
