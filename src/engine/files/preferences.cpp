/*
 * Keeps texts by name in a JSON file in the data folder; numbers are stored as text. Reading and
 * changing go through Values, which loads the file at first use and again when the data folder has
 * changed. A real change sets a mark and joins a step at the end of the frame, which runs Save.
 */
#include "engine/files/preferences.h"

#include <charconv>

#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/world/world_step.h"

namespace {

struct {
    std::string path;  // empty until read
    OrderedMap<std::string, std::string> values;
    bool changed = false;
} kept;

OrderedMap<std::string, std::string>& Values() {
    std::string path = DataFolder() + "/preferences.json";
    if (path == kept.path) return kept.values;
    // Save writes to kept.path, so pending changes must go out before the path is replaced.
    Preferences::Save();
    kept.path = std::move(path);
    kept.values = {};
    std::string error;
    auto text = ReadWholeFile(kept.path);
    // A missing file gives no values and no warning.
    if (text && !ReadJson(*text, kept.values, &error))
        Log::Warning("Preferences start afresh, ", kept.path, " is damaged: ", error);
    return kept.values;
}

// Reads as far as the number goes: as an int "12.5" gives 12. Text that starts with no number, or
// one too large for T, gives `otherwise`.
template <class T>
T Number(std::string_view name, T otherwise) {
    const std::string* text = Values().Get(name);
    T value;
    if (!text || std::from_chars(text->data(), text->data() + text->size(), value).ec != std::errc())
        return otherwise;
    return value;
}

template <class T>
std::string Text(T value) {
    char digits[32];
    // The shortest digits that read back as the same value: 0.1f becomes "0.1".
    return {digits, std::to_chars(digits, std::end(digits), value).ptr};
}

void Changed() {
    static WorldStep step(World::Step::End, Preferences::Save);
    step.Join();
    kept.changed = true;
}

}  // namespace

namespace Preferences {

std::string GetText(std::string_view name, std::string_view otherwise) {
    const std::string* text = Values().Get(name);
    return text ? *text : std::string(otherwise);
}
int GetInt(std::string_view name, int otherwise) {
    return Number(name, otherwise);
}
float GetFloat(std::string_view name, float otherwise) {
    return Number(name, otherwise);
}
bool Has(std::string_view name) {
    return Values().Get(name);
}

void Set(std::string_view name, std::string_view value) {
    const std::string* old = Values().Get(name);
    // Setting an equal value again in every frame causes no writing.
    if (old && *old == value) return;
    Values()[std::string(name)] = value;
    Changed();
}
void Set(std::string_view name, int value) {
    Set(name, Text(value));
}
void Set(std::string_view name, float value) {
    Set(name, Text(value));
}
void Remove(std::string_view name) {
    if (Values().erase(name)) Changed();
}

void Save() {
    // The mark goes first. After a failed write the values stay in memory and go out with the next
    // change.
    if (!std::exchange(kept.changed, false)) return;
    std::string error;
    if (!WriteWholeFile(kept.path, WriteJson(kept.values, JsonStyle::Indented) + "\n", &error))
        Log::Error(error);
}

}  // namespace Preferences
