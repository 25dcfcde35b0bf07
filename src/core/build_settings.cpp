#include "core/build_settings.h"

#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"

BuildSettings& BuildSettings::Get() {
    static BuildSettings settings;
    return settings;
}

bool BuildSettings::Load(const std::string& path) {
    auto text = ReadWholeFile(path);
    if (!text) return true;
    std::string error;
    if (ReadJson(*text, Get(), &error)) return true;
    Log::Error(path, ": ", error);
    return false;
}
