/*
 * Turns places in a text into line numbers by counting the newlines before them; a place past the
 * end counts as the end.
 */
#include "tools/pack/fault.h"

#include <algorithm>

int LineOf(std::string_view text, size_t place) {
    place = std::min(place, text.size());
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + place, '\n'));
}

int LineOfKey(std::string_view text, std::string_view key) {
    size_t place = text.find("\"" + std::string(key) + "\"");
    return place == text.npos ? 0 : LineOf(text, place);
}
