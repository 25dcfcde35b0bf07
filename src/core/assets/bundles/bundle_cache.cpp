#include "core/assets/bundles/bundle_cache.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "engine/assets/manifest.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/log.h"

namespace {

// "scene/title" -> "scene+title@", the start of every file name of that bundle.
std::string FilePrefix(std::string_view name) {
    std::string prefix(name);
    std::replace(prefix.begin(), prefix.end(), '/', '+');
    return prefix + "@";
}

std::string Folder() {
    return DataFolder() + "/bundles";
}

}  // namespace

namespace BundleCache {

bool IsBundleName(std::string_view name) {
    auto fits = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '/' || c == '_' || c == '-' ||
               c == '.';
    };
    return !name.empty() && name.size() < 200 && name.front() != '/' && name.front() != '.' &&
           name.find("..") == name.npos && std::all_of(name.begin(), name.end(), fits);
}

bool IsHash(std::string_view hash) {
    return hash.size() == 32 && hash.find_first_not_of("0123456789abcdef") == hash.npos;
}

std::string HashOf(std::string_view bytes) {
    return Sha256(bytes).substr(0, 32);
}

std::string PathOf(std::string_view name, std::string_view hash) {
    return Folder() + "/" + FilePrefix(name) + std::string(hash);
}

bool Store(std::string_view name, std::string_view hash, std::string_view bytes) {
    if (!IsBundleName(name) || !IsHash(hash)) return false;
    Remove(name);
    FileWriter file(PathOf(name, hash));
    if (file.Append(bytes) && file.Commit(false)) return true;
    Log::Error("Bundle cache - ", file.Error());
    return false;
}

void Remove(std::string_view name) {
    std::error_code ignored;
    const std::string prefix = FilePrefix(name);
    std::filesystem::directory_iterator files(Folder(), ignored);
    for (const auto& file : files)
        if (file.path().filename().string().starts_with(prefix))
            std::filesystem::remove(file.path(), ignored);
}

void KeepOnly(const BundleManifest& offered) {
    if (offered.bundles.empty()) return;  // whoever answered that is no asset server
    std::set<std::string> paths;
    for (const auto& [name, version] : offered.bundles) paths.insert(PathOf(name, version.hash));
    std::error_code ignored;
    std::filesystem::directory_iterator files(Folder(), ignored);
    for (const auto& file : files)
        if (!paths.contains(file.path().string())) std::filesystem::remove(file.path(), ignored);
}

}  // namespace BundleCache
