#include "sandbox/patch/patch_server.h"

#include "core/build_settings.h"
#include "engine/assets/manifest.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/record/json.h"

namespace {

constexpr std::string_view PLATFORM = "Android";
constexpr std::string_view VERSION_FILE = "version.txt";
// Clients use the first; test scenes ask below the second. Both have the same content.
constexpr std::string_view ROOTS[] = {"/patch/real/", "/patch/debug/"};

struct StartText {
    OrderedMap<std::string, AuthData> android, iphone, window;
    FIELDS(StartText, android, iphone, window)
};

// The same archive with one more letter in the remark at its end.
std::string Renewed(std::string archive) {
    const size_t end = archive.rfind("PK\5\6");
    if (end != std::string::npos && end + 20 < archive.size()) ++archive[end + 20];
    return archive + "+";
}

}  // namespace

PatchServer::PatchServer(std::string content, const std::string& address) : content_(std::move(content)) {
    start_.version = BuildSettings().version;
    start_.entry = {.serverList = address + "/list",
                    .game_ko = address + "/game_ko",
                    .game_en = address + "/game_en",
                    .asset = address + std::string(ROOTS[0]),
                    .active = 1,
                    .msg = "점검중입니다.",
                    .option = {0, 0}};
}

bool PatchServer::IsFor(const std::string& path) {
    return path.starts_with("/c_auth") || path.starts_with("/patch/");
}

WebAnswer PatchServer::Answer(const WebRequest& request) const {
    std::lock_guard lock(mutex_);
    if (request.path == "/c_auth.txt") return {.body = StartText(false)};
    if (request.path == "/c_auth_dev.txt") return {.body = StartText(true)};
    for (std::string_view root : ROOTS) {
        const std::string folder = std::string(root) + std::string(PLATFORM) + "/";
        if (request.path.starts_with(folder)) return File(request.path.substr(folder.size()));
    }
    return {.status = 404, .body = "No such file"};
}

std::string PatchServer::StartText(bool withLog) const {
    if (start_.isUnreadable) return "<html>Gateway</html>";
    ::StartText text;
    if (!start_.isMissing) {
        AuthData& entry = text.android[start_.version] = start_.entry;
        if (withLog && entry.option.size() > 1) entry.option[1] = 1;
    }
    return WriteJson(text);
}

WebAnswer PatchServer::File(const std::string& name) const {
    if (auto found = replaced_.find(name); found != replaced_.end()) return {.body = found->second};
    const bool climbs = name.find("..") != std::string::npos;
    auto bytes = climbs ? std::nullopt : ReadWholeFile(content_ + "/" + std::string(PLATFORM) + "/" + name);
    if (!bytes) return {.status = 404, .body = "No such file"};
    return {.body = std::move(*bytes), .type = "application/octet-stream"};
}

void PatchServer::RaiseVersion() {
    std::lock_guard lock(mutex_);
    const std::string name(VERSION_FILE);
    replaced_[name] = File(name).body + "+";
}

void PatchServer::ReplaceBundle(const std::string& name, std::string bytes) {
    {
        std::lock_guard lock(mutex_);
        if (bytes.empty()) bytes = Renewed(File(name).body);
        const std::string manifestName(PLATFORM);
        BundleManifest manifest;
        ReadJson(File(manifestName).body, manifest);
        manifest.bundles[name].hash = Sha256(bytes).substr(0, 32);
        replaced_[manifestName] = WriteJson(manifest);
        replaced_[name] = std::move(bytes);
    }
    RaiseVersion();
}
