#include "core/assets/bundles/bundle_source.h"

#include <filesystem>

#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/assets/bundles/next_attempt.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/files/mapped_file.h"
#include "engine/log.h"
#include "engine/scene/tasks/beside.h"
#include "engine/web/http.h"

namespace {

constexpr int LOAD_ATTEMPTS = 4;

BundleRef Ready(BundleRef bundle) {
    if (bundle) bundle->MakeReady();
    return bundle;
}

BundleRef ReadBundle(const std::string& path, const std::string& hash) {
    auto file = MappedFile::Open(path);
    if (!file || BundleCache::HashOf(file->Bytes()) != hash) return nullptr;
    return Ready(Bundle::Read(std::move(file)));
}

}  // namespace

TaskHandle BundleSource::Bring(const std::string& name, bool isSpare) {
    TaskHandle& task = bringing_[name];
    const bool isNew = !LoadedBundles::Get(name) && !task.IsRunning();
    if (!isSpare)
        spare_.erase(name);
    else if (isNew)
        spare_.insert(name);
    if (isNew) task = manager_.Run(BringAlone(name));
    return task;
}

Task BundleSource::BringAlone(std::string name) {
    const Manifests& manifests = manager_.GetManifests();
    const std::string hash = manifests.HashOf(name);
    if (hash.empty()) {
        Log::Error("Bundle Load Error - ", name, " - not in the manifest");
        co_return;
    }
    if (manifests.IsPackagedCurrent(name)) {
        const std::string path = manager_.StreamPath() + name;
        co_await ReadFile(name, path, hash);
    }
    if (!LoadedBundles::Get(name)) co_await FromServer(name, hash);
}

Task BundleSource::ReadFile(std::string name, std::string path, std::string hash) {
    std::error_code missing;
    if (!std::filesystem::exists(path, missing)) co_return;
    auto reading = Beside([path, hash] { return ReadBundle(path, hash); });
    BundleRef bundle = co_await reading;
    if (bundle) LoadedBundles::Add(name, bundle);
}

Task BundleSource::FromServer(std::string name, std::string hash) {
    const std::string address = manager_.BaseDownloadingURL() + name;
    const std::string cached = BundleCache::PathOf(name, hash);
    co_await ReadFile(name, cached, hash);
    bool isKept = LoadedBundles::Get(name) != nullptr;
    RetryQuestionRef question;
    for (int failures = 0; !LoadedBundles::Get(name);) {
        Http request = Http::Get(address, {.timeout = AssetBundleManager::TIME_OUT});
        while (!request.IsDone()) {
            if (name == watched_) progress = request.Progress();
            co_await NextFrame();
        }
        const HttpAnswer& answer = request.Answer();
        std::string error = answer.errorText;
        if (answer.Ok() && BundleCache::HashOf(answer.body) == hash) {
            std::string reason;
            isKept = BundleCache::Store(name, hash, answer.body);
            auto reading = Beside([&] {
                const auto file = isKept ? MappedFile::Open(cached) : nullptr;
                return Ready(file ? Bundle::Read(file, &reason) : Bundle::Read(answer.body, &reason));
            });
            BundleRef bundle = co_await reading;
            if (!bundle) {
                Log::Error("Bundle Load Error - ", name, " - ", reason);
                PushFault("Bundle Load Error - " + name);
                co_return;
            }
            LoadedBundles::Add(name, bundle);
            break;
        }
        if (answer.Ok()) error = "the content does not fit its hash";
        bool isFinal = answer.Ok() || answer.IsMissing();
        if (isFinal && !IsSpare(name)) {
            // New files may have come, for which a fight that was paid for cannot wait. Or it is not the
            // asset server that answers, but a network that wants a sign-in.
            Manifests& manifests = manager_.GetManifests();
            co_await manifests.Renew();
            const std::string renewed = manifests.HashOf(name);
            if (!renewed.empty() && renewed != hash) {
                co_await FromServer(name, renewed);
                co_return;
            }
            isFinal = answer.IsMissing() && manifests.IsRenewed();
        }
        const bool isSilent = ++failures < LOAD_ATTEMPTS && answer.error != HttpError::TimedOut;
        Log::Failure(isSilent || question || IsSpare(name), "NetworkError - url: ", address,
                     "   code: ", answer.code, " - ", error);
        if (answer.error == HttpError::Address) {
            PushFault("Bundle address - " + address);
            co_return;
        }
        if (isFinal) co_return;
        if (isSilent)
            co_await BeforeNextAttempt(failures);
        else if (IsSpare(name) || !co_await AskForNextAttempt(question))
            co_return;
    }
    if (isKept) manager_.AddDownAssetData(name, hash, true);
}
