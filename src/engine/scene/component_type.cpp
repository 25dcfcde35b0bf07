/*
 * Keeps the table that leads from a layout name to its component class. The COMPONENT lines fill
 * it through Register while statics are initialised, and Find and the two listing functions read
 * it. Its keys are views cut by ShortName out of __PRETTY_FUNCTION__, text that lasts as long as
 * the program.
 */
#include "engine/scene/component_type.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <unordered_map>

#include "engine/scene/component_types.h"

namespace {

// Being local, the map is built on first use, so a COMPONENT line works in whatever order the
// statics of different .cpp files are initialised.
auto& Registry() {
    static std::unordered_map<std::string_view, const ComponentType*> registry;
    return registry;
}

}  // namespace

const ComponentType* ComponentType::Find(std::string_view name) {
    auto found = Registry().find(name);
    return found == Registry().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> AllComponentTypes() {
    std::vector<const ComponentType*> types;
    for (const auto& [name, type] : Registry()) types.push_back(type);
    return types;
}

bool HasAnyOperation(std::string_view name) {
    return std::ranges::any_of(Registry(), [name](const auto& entry) {
        const Record* record = entry.second->record;
        return record && record->FindAction(name);
    });
}

void ComponentType::Register(const ComponentType& type) {
    auto [entry, isNew] = Registry().emplace(type.name, &type);
    if (isNew || entry->second == &type) return;
    // Layouts could not tell them apart.
    std::fprintf(stderr, "Two component classes are named %.*s\n", static_cast<int>(type.name.size()),
                 type.name.data());
    std::abort();
}

namespace component_type {

// Cuts "Shop" out of "... [with T = Town::Shop; ...]".
std::string_view ShortName(std::string_view prettyFunction) {
    size_t start = prettyFunction.find("T = ") + 4;
    size_t end = start;
    // For "T = Town::Shop]" start moves past each colon to "Shop" and end stops at "]". Colons
    // between angle brackets do not count, so "Box<Town::Shop>" stays whole.
    for (int depth = 0; end < prettyFunction.size(); ++end) {
        char c = prettyFunction[end];
        if (depth == 0 && (c == ';' || c == ']')) break;
        if (c == '<') ++depth;
        if (c == '>') --depth;
        if (depth == 0 && c == ':') start = end + 1;
    }
    return prettyFunction.substr(start, end - start);
}

}  // namespace component_type
