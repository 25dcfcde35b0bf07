/*
 * Cuts the source text of an enumerator list into names, pairs them with the values by position
 * and sorts two copies for binary search. The sorts are stable, so among equal values the first
 * name listed wins. Entries hold views: `written` must outlive the object, as the literal from
 * ENUM_NAMES does.
 */
#include "engine/record/enum_names.h"

#include <algorithm>

#include "engine/text/ascii.h"
#include "engine/text/trim.h"

EnumNames::EnumNames(const std::vector<int64_t>& values, std::string_view written) {
    for (int64_t value : values) {
        // Skips what the previous entry left: its closing quote and bracket if it had a text,
        // otherwise the comma.
        const size_t start = written.find_first_not_of("\"}, ");
        const bool hasText = written[start] == '{';
        written.remove_prefix(start + hasText);
        byValue_.push_back({value, Trim(written.substr(0, written.find(',')))});
        // A text may hold commas, so its entry ends at the quote and bracket. The last plain name
        // has no comma; min then turns npos into the remaining length.
        written.remove_prefix(std::min(written.find(hasText ? "\"}" : ","), written.size()));
    }
    byName_ = byValue_;
    std::stable_sort(byValue_.begin(), byValue_.end(),
                     [](const Named& a, const Named& b) { return a.value < b.value; });
    std::stable_sort(byName_.begin(), byName_.end(),
                     [](const Named& a, const Named& b) { return LessIgnoringCase(a.name, b.name); });
}

std::string_view EnumNames::Name(int64_t value) const {
    auto found = std::lower_bound(byValue_.begin(), byValue_.end(), value,
                                  [](const Named& named, int64_t wanted) { return named.value < wanted; });
    return found != byValue_.end() && found->value == value ? found->name : std::string_view();
}

std::optional<int64_t> EnumNames::Value(std::string_view name) const {
    auto found = std::lower_bound(
        byName_.begin(), byName_.end(), name,
        [](const Named& named, std::string_view wanted) { return LessIgnoringCase(named.name, wanted); });
    // Neither less nor greater means equal apart from letter case.
    if (found == byName_.end() || LessIgnoringCase(name, found->name)) return std::nullopt;
    // Names may differ in letter case alone; the exact one goes first.
    for (auto each = found; each != byName_.end() && !LessIgnoringCase(name, each->name); ++each)
        if (each->name == name) return each->value;
    return found->value;
}
