#include "screens/travel/all_download_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/notices.h"
#include "core/ratio.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "ui/pieces/label_localize.h"
#include "ui/popup/popup_base.h"

COMPONENT(AllDownloadScene)

const AtRestart forget([] { AllDownloadScene::isFileDownload = false; });

void AllDownloadScene::Started() {
    if (_MainBar) _MainBar->Set(0);
    if (_SubBar) _SubBar->Set(0);
    if (_ContentText) _ContentText->SetText("");
    if (isFileDownload)
        AllDownloadStart();
    else
        AssetBundleManager::Instance()->StartAllAssetBundleDownload({});
}

void AllDownloadScene::AllDownloadStart() {
    AssetBundleManager::Instance()->AllDownloadStart();
}

void AllDownloadScene::Frame() {
    if (AssetBundleManager::Instance()->allDownloadStep != AllDownloadStep::None) UpdateProgress();
}

void AllDownloadScene::UpdateProgress() {
    const AssetBundleManager& assets = *AssetBundleManager::Instance();
    const int count = assets.allDownloadCount, most = assets.allDownloadCountMax;
    if (_MainBar) _MainBar->Set(Ratio(count, most));
    if (_SubBar) _SubBar->Set(assets.allDownloadProgress);

    auto show = [&](std::string_view text) {
        if (_ContentText) _ContentText->SetText(Format(DisplayText(text), count, most));
    };
    switch (assets.allDownloadStep) {
        case AllDownloadStep::DataCheck:
        case AllDownloadStep::DataSizeCheck:
            show("게임에 필요한 정보를 확인 중입니다. ({0}/{1})");
            break;
        case AllDownloadStep::DataSizeShow:
            AskForDownload();
            break;
        case AllDownloadStep::Download:
            show("데이터를 다운로드 하는 중입니다. ({0}/{1})");
            break;
        case AllDownloadStep::Complete:
            show("데이터 다운로드가 완료 되었습니다.");
            Finish();
            break;
        case AllDownloadStep::Error:
            if (std::exchange(isFaultTold_, true)) break;
            Notices::ShowRestart(assets.isDeviceFull
                                     ? "데이터를 저장할 수 없습니다.\n저장 공간을 확인해 주세요."
                                     : "통신 오류가 발생하였습니다.\n타이틀로 이동합니다.");
            break;
        default:
            break;
    }
}

std::string AllDownloadScene::SizeQuestion() {
    constexpr double MEGABYTE = 1 << 20;
    const std::string text = DisplayText(
        "게임에 필요한 파일이 업데이트 되었습니다.\n패킷 요금이 발생하는 경우가 있으니,\nWi-Fi 환경에서 "
        "다운로드를 추천합니다.\n[1EDD38]약 {0:F2}MB[-] 데이터를 다운로드하시겠습니까?\n\n다운로드하지 "
        "않을 시\n로딩 중 필요한 데이터를 다운로드할 수 있습니다.");
    return Format(text, double(AssetBundleManager::Instance()->allDownloadSize) / MEGABYTE);
}

void AllDownloadScene::AskForDownload() {
    AssetBundleManager::Instance()->allDownloadStep = AllDownloadStep::DataSizeShowComplete;
    if (_Popup)
        _Popup->Show(DisplayText("확인"), SizeQuestion(), {this, &AllDownloadScene::AllDownloadStart},
                     &ResMgr::LoadTitle);
}

void AllDownloadScene::Finish() {
    AssetBundleManager::Instance()->allDownloadStep = AllDownloadStep::End;
    if (std::exchange(isFileDownload, false) && sendStartRequests)
        sendStartRequests();
    else
        ResMgr::LoadTitle();
}
