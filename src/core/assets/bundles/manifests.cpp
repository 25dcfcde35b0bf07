#include "core/assets/bundles/manifests.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/assets/bundles/next_attempt.h"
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
    if (!server_) co_await Renew();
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
    isRenewed_ = false;
    ReadPackaged();
    // Files that come while the game is on are new to it: the version is that of the list or older.
    if (!server_) co_await manager_.CheckVersion();
    const std::string address = manager_.BaseDownloadingURL() + AssetUtility::GetPlatformName();
    RetryQuestionRef question;
    for (int failures = 1;; ++failures) {
        const HttpAnswer answer = co_await Http::Get(address, {.timeout = AssetBundleManager::TIME_OUT});
        std::string error = answer.errorText;
        if (answer.Ok()) {
            if (auto manifest = ReadManifest(answer.body, error)) {
                server_ = manifest;
                isRenewed_ = true;
                BundleCache::KeepOnly(*manifest);
                Log::Info("Manifest loaded - ", address);
                co_return;
            }
        }
        Log::Failure(server_ || question, answer.code, " - ", error, " - ", address);
        if (server_) co_return;  // the one at hand serves on
        if (failures < MANIFEST_ATTEMPTS && answer.error != HttpError::TimedOut)
            co_await BeforeNextAttempt(failures);
        else if (!co_await AskForNextAttempt(question))
            co_return;
    }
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
