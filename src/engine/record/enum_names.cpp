#include "engine/record/enum_names.h"

#include <algorithm>

#include "engine/record/ascii.h"
#include "engine/text/trim.h"

EnumNames::EnumNames(std::vector<int64_t> values, std::string_view names) {
    for (int64_t value : values) {
        size_t end = std::min(names.find(','), names.size());
        std::string_view name = Trim(names.substr(0, end));
        names.remove_prefix(std::min(end + 1, names.size()));
        byValue_.push_back({value, name});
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
    if (found == byName_.end() || LessIgnoringCase(name, found->name)) return std::nullopt;
    // Names may differ in letter case alone; the exact one goes first.
    for (auto each = found; each != byName_.end() && !LessIgnoringCase(name, each->name); ++each)
        if (each->name == name) return each->value;
    return found->value;
}
