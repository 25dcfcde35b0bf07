#include "core/assets/bundles/full_download.h"

#include <charconv>
#include <deque>

#include "core/assets/asset_bundle_manager.h"
#include "core/assets/bundles/bundle_cache.h"
#include "core/assets/bundles/next_attempt.h"
#include "core/notices.h"
#include "engine/log.h"
#include "engine/web/http.h"

namespace {

constexpr int DOWNLOAD_ATTEMPTS = 3;
constexpr float SIZE_TIME_OUT = 30;
// So many requests are under way at once: small answers would else cost a frame each.
constexpr size_t AT_ONCE = 6;
// The record of what has come is written this often, so that an interrupted download goes on from there.
constexpr int SAVE_EVERY = 20;

int64_t ContentLength(const HttpAnswer& answer) {
    std::string_view text = answer.Header("Content-Length");
    int64_t size = 0;
    std::from_chars(text.data(), text.data() + text.size(), size);
    return size > 0 ? size : 0;
}

}  // namespace

void FullDownload::StartAllAssetBundleDownload(AssetResult callback) {
    task_.Stop();
    task_ = manager_.Run(Check(std::move(callback)));
}

void FullDownload::AllDownloadStart(bool canFollowLater) {
    task_.Stop();
    task_ = manager_.Run(Download(canFollowLater));
}

Task FullDownload::Check(AssetResult callback) {
    allDownloadSize = 0;
    allDownloadStep = AllDownloadStep::None;
    followsLater = false;
    Manifests& manifests = manager_.GetManifests();
    if (!manifests.Server()) co_await manifests.Ensure();
    if (!manifests.Server()) {
        ReportDataError("ManiFest file is null");
        co_return;
    }
    _AllDownloadList.clear();
    allDownloadStep = AllDownloadStep::DataCheck;
    allDownloadCountMax = static_cast<int>(manifests.Server()->bundles.size());
    for (const auto& [name, version] : manifests.Server()->bundles)
        if (!manager_.IsDownloaded(name, version.hash))
            _AllDownloadList.push_back({name, manager_.BaseDownloadingURL() + name, version.hash});

    allDownloadStep = AllDownloadStep::DataSizeCheck;
    allDownloadCount = 0;
    allDownloadCountMax = static_cast<int>(_AllDownloadList.size());
    std::deque<Http> underWay;
    for (size_t asked = 0; allDownloadCount < allDownloadCountMax; ++allDownloadCount) {
        for (; asked < _AllDownloadList.size() && underWay.size() < AT_ONCE; ++asked) {
            BundleCache::Remove(_AllDownloadList[asked].bundleName);
            underWay.push_back(Http::Head(_AllDownloadList[asked].url, {.timeout = SIZE_TIME_OUT}));
        }
        while (!underWay.front().IsDone()) co_await NextFrame();
        const HttpAnswer& answer = underWay.front().Answer();
        if (answer.Ok()) allDownloadSize += ContentLength(answer);
        followsLater = !answer.Ok() && !answer.IsMissing();  // lost
        if (followsLater) break;
        underWay.pop_front();
    }
    if (followsLater) allDownloadSize = 0;  // a part of it would be no answer
    if (allDownloadSize <= 0) {
        allDownloadStep = AllDownloadStep::Complete;
        manager_.SaveDownloadRecord();
    } else {
        allDownloadStep = AllDownloadStep::DataSizeShow;
    }
    callback(false);
}

Task FullDownload::Download(bool canFollowLater) {
    allDownloadStep = AllDownloadStep::Download;
    allDownloadCount = 0;
    followsLater = false;
    allDownloadCountMax = static_cast<int>(_AllDownloadList.size());
    int failures = 0;
    RetryQuestionRef question;
    std::deque<Http> underWay;
    while (allDownloadCount < allDownloadCountMax) {
        const size_t current = static_cast<size_t>(allDownloadCount);
        for (size_t next = current + underWay.size();
             next < _AllDownloadList.size() && underWay.size() < AT_ONCE; ++next)
            underWay.push_back(
                Http::Get(_AllDownloadList[next].url, {.timeout = AssetBundleManager::TIME_OUT}));
        allDownloadProgress = 0;
        while (!underWay.front().IsDone()) {
            allDownloadProgress = underWay.front().Progress();
            co_await NextFrame();
        }
        const AllDownloadData& bundle = _AllDownloadList[current];
        const Http request = std::move(underWay.front());
        underWay.pop_front();
        const HttpAnswer& answer = request.Answer();
        const bool isWhole = answer.Ok() && BundleCache::HashOf(answer.body) == bundle.hash;
        if (isWhole) {
            if (!BundleCache::Store(bundle.bundleName, bundle.hash, answer.body)) break;
            manager_.AddDownAssetData(bundle.bundleName, bundle.hash, false);
        } else {
            Log::Error("NetworkError - url: ", bundle.url, "   code: ", answer.code, " - ",
                       answer.Ok() ? "the content does not fit its hash" : answer.errorText);
        }
        if (!isWhole && (answer.Ok() || answer.IsMissing())) co_await RenewHashes();
        if (isWhole || (answer.IsMissing() && manager_.GetManifests().IsRenewed())) {
            failures = 0;
            question = nullptr;
            if (++allDownloadCount % SAVE_EVERY == 0) manager_.SaveDownloadRecord();
            continue;
        }
        if (++failures < DOWNLOAD_ATTEMPTS && answer.error != HttpError::TimedOut) {
            co_await BeforeNextAttempt(failures);
        } else {
            manager_.SaveDownloadRecord();  // whoever says "no" goes on from here another time
            if (canFollowLater || !co_await AskForNextAttempt(question)) break;
            // The others have waited in vain, too, but for those that have come.
            for (size_t i = 0; i < underWay.size(); ++i)
                if (!underWay[i].IsDone() || !underWay[i].Answer().Ok())
                    underWay[i] = Http::Get(_AllDownloadList[current + 1 + i].url,
                                            {.timeout = AssetBundleManager::TIME_OUT});
        }
        underWay.push_front(Http::Get(bundle.url, {.timeout = AssetBundleManager::TIME_OUT}));
    }
    manager_.SaveDownloadRecord();
    followsLater = allDownloadCount < allDownloadCountMax;
    if (followsLater && !canFollowLater) {
        allDownloadStep = AllDownloadStep::Error;
        co_return;
    }
    allDownloadProgress = 1;
    allDownloadStep = AllDownloadStep::Complete;
}

// New files may have come since the player was asked. Or it is not the asset server that answers.
Task FullDownload::RenewHashes() {
    Manifests& manifests = manager_.GetManifests();
    co_await manifests.Renew();
    for (AllDownloadData& bundle : _AllDownloadList)
        if (const std::string renewed = manifests.HashOf(bundle.bundleName); !renewed.empty())
            bundle.hash = renewed;
}
