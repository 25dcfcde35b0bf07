/*
 * Turns the state of the asset manager into bars and texts, and calls the derived class when a
 * decision is due. Frame() polls allDownloadStep, which the manager and this view both move on. A
 * step that must act once is therefore changed before its action is called.
 */
#include "screens/travel/download_view.h"

#include <algorithm>

#include "core/assets/asset_bundle_manager.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/text/format.h"

std::string DownloadView::SizeQuestion() {
    // 524288 bytes are shown as 0.50 MB; 5000 bytes would round to 0.00 and are raised to 0.01.
    constexpr double MEGABYTE = 1 << 20, LEAST = 0.01;  // a small file is no "0.00 MB"
    const std::string text = DisplayText(
        "게임에 필요한 파일이 업데이트 되었습니다.\n패킷 요금이 발생하는 경우가 있으니,\nWi-Fi 환경에서 "
        "다운로드를 추천합니다.\n[1EDD38]약 {0:F2}MB[-] 데이터를 다운로드하시겠습니까?\n\n다운로드하지 "
        "않을 시\n로딩 중 필요한 데이터를 다운로드할 수 있습니다.");
    return Format(text, std::max(double(AssetBundleManager::Instance()->allDownloadSize) / MEGABYTE, LEAST));
}

void DownloadView::Started() {
    _MainBar->Set(0);
    // The second bar is optional, so each use has to test for it.
    if (_SubBar) _SubBar->Set(0);
    _ContentText->SetText("");
}

void DownloadView::AllDownloadStart() {
    AssetBundleManager::Instance()->AllDownloadStart(CanFollowLater());
}

void DownloadView::Frame() {
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    if (assets.allDownloadStep == AllDownloadStep::None) return;
    const int count = assets.allDownloadCount, most = assets.allDownloadCountMax;
    _MainBar->Show(count, most);  // the next step begins anew: nothing is lost
    if (_SubBar) _SubBar->Set(assets.allDownloadProgress);

    constexpr std::string_view CHECKING = "게임에 필요한 정보를 확인 중입니다. ({0}/{1})";
    auto show = [&](std::string_view text) { _ContentText->SetText(Format(DisplayText(text), count, most)); };
    switch (assets.allDownloadStep) {
        case AllDownloadStep::DataCheck:
        case AllDownloadStep::DataSizeCheck:
            show(CHECKING);
            break;
        case AllDownloadStep::DataSizeShow:
            show(CHECKING);  // with the last one
            // The step stays as it is, so the question is tried again in the next frame.
            if (!MayAsk()) break;
            // Changed before the call, or the next frame would ask again.
            assets.allDownloadStep = AllDownloadStep::DataSizeShowComplete;
            AskForDownload();
            break;
        case AllDownloadStep::Download:
            show("데이터를 다운로드 하는 중입니다. ({0}/{1})");
            break;
        case AllDownloadStep::Complete:
            if (!assets.followsLater) show("데이터 다운로드가 완료 되었습니다.");
            // At End the switch does nothing more, so Finish() is called once.
            assets.allDownloadStep = AllDownloadStep::End;
            Finish();
            break;
        case AllDownloadStep::Error:
            // The step stays at Error, so the flag keeps the message from coming up in each frame.
            if (std::exchange(isFaultTold_, true)) break;
            Notices::ShowRestart("데이터를 저장할 수 없습니다.\n저장 공간을 확인해 주세요.");
            break;
        default:
            break;
    }
}
