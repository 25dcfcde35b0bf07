#include "core/assets/bundles/manifests.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/assets/bundles/next_attempt.h"
#include "core/notices.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/record/json.h"
#include "engine/web/http.h"

namespace {

constexpr int MANIFEST_ATTEMPTS = 4;

const BundleVersion* Find(const std::shared_ptr<const BundleManifest>& manifest, const std::string& bundle) {
    return manifest ? manifest->bundles.Get(bundle) : nullptr;
}

// Null, with the reason in `error`, for a text that is no manifest. Names and hashes become parts of
// addresses and paths, so one that is neither spoils the manifest.
std::shared_ptr<const BundleManifest> ReadManifest(const std::string& text, std::string& error) {
    auto manifest = std::make_shared<BundleManifest>();
    if (!ReadJson(text, *manifest, &error)) return nullptr;
    for (const auto& [name, version] : manifest->bundles)
        if (!BundleCache::IsBundleName(name) || !BundleCache::IsHash(version.hash)) {
            error = "bad bundle entry";
            return nullptr;
        }
    return manifest;
}

}  // namespace

Task Manifests::Ensure() {
    if (!server_ || isServerManifestError_) co_await Renew();
}

Task Manifests::Renew() {
    if (!fetching_.IsRunning()) fetching_ = manager_.Run(Fetch());
    if (fetching_.IsRunning()) co_await fetching_;
}

void Manifests::Clear() {
    server_ = nullptr;
    packaged_ = nullptr;
}

void Manifests::ReadPackaged() {
    std::string error = "missing";
    auto text = ReadWholeFile(manager_.StreamPath() + AssetUtility::GetPlatformName());
    packaged_ = text ? ReadManifest(*text, error) : nullptr;
    if (!packaged_) Log::Warning("Packaged manifest - ", error);
}

Task Manifests::Fetch() {
    ReadPackaged();
    const std::string address = manager_.BaseDownloadingURL() + AssetUtility::GetPlatformName();
    for (int attempt = 0; attempt < MANIFEST_ATTEMPTS; ++attempt) {
        if (attempt > 0) co_await BeforeNextAttempt(attempt);
        HttpAnswer answer = co_await Http::Get(address, {.timeout = AssetBundleManager::TIME_OUT});
        std::string error = answer.errorText;
        if (answer.Ok()) {
            if (auto manifest = ReadManifest(answer.body, error)) {
                server_ = manifest;
                isServerManifestError_ = false;
                BundleCache::KeepOnly(*manifest);
                Log::Info("Manifest loaded - ", address);
                co_return;
            }
        }
        Log::Error(answer.code, " - ", error, " - ", address);
    }
    isServerManifestError_ = true;
    Notices::ShowRestart("통신 오류가 발생하였습니다.\n타이틀로 이동합니다.");
}

std::string Manifests::HashOf(const std::string& bundle) const {
    const BundleVersion* version = Find(server_, bundle);
    return version ? version->hash : "";
}

bool Manifests::IsPackagedCurrent(const std::string& bundle) const {
    const BundleVersion* packaged = Find(packaged_, bundle);
    return packaged && packaged->hash == HashOf(bundle);
}

std::vector<std::string> Manifests::NeedsOf(const std::string& bundle) const {
    const BundleVersion* version = Find(IsPackagedCurrent(bundle) ? packaged_ : server_, bundle);
    return version ? version->needs : std::vector<std::string>();
}
