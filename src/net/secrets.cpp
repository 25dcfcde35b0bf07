#include "net/secrets.h"

#include <algorithm>

#include "engine/text/ascii.h"

namespace {

constexpr std::string_view SECRETS[] = {"uuid", "rnd", "keyData", "json"};

size_t EndOfText(std::string_view json, size_t at) {
    for (++at; at < json.size() && json[at] != '"'; ++at)
        if (json[at] == '\\') ++at;
    return std::min(at + 1, json.size());
}

// Behind the value that begins at `at`.
size_t EndOfValue(std::string_view json, size_t at) {
    int depth = 0;
    while (at < json.size()) {
        char c = json[at];
        if (depth == 0 && (c == ',' || c == '}' || c == ']')) break;
        depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        at = c == '"' ? EndOfText(json, at) : at + 1;
    }
    return at;
}

}  // namespace

std::string WithoutSecrets(std::string_view json) {
    std::string shown;
    for (size_t at = 0; at < json.size();) {
        size_t end = json[at] == '"' ? EndOfText(json, at) : at + 1;
        shown += json.substr(at, end - at);
        size_t colon = json.find_first_not_of(" \t\r\n", end);
        if (json[at] == '"' && colon != json.npos && json[colon] == ':') {
            std::string_view name = json.substr(at + 1, end - at - 2);
            bool isSecret = std::any_of(std::begin(SECRETS), std::end(SECRETS),
                                        [&](std::string_view each) { return SameIgnoringCase(each, name); });
            if (isSecret) {
                shown += ":\"...\"";
                end = EndOfValue(json, colon + 1);
            }
        }
        at = end;
    }
    return shown;
}
