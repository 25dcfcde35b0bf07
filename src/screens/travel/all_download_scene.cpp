/*
 * Settles what surrounds the download that the base class shows: whether it starts at once or is
 * checked first, and where the player goes afterwards.
 */
#include "screens/travel/all_download_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "ui/popup/popup_base.h"

COMPONENT(AllDownloadScene)

const AtRestart forgetDownload([] { AllDownloadScene::isFileDownload = false; });

void AllDownloadScene::Started() {
    DownloadView::Started();
    if (isFileDownload)
        AllDownloadStart();
    else
        AssetBundleManager::Instance()->StartAllAssetBundleDownload({});
}

void AllDownloadScene::AskForDownload() {
    _Popup->Show(DisplayText("확인"), SizeQuestion(), {this, &AllDownloadScene::AllDownloadStart},
                 &ResMgr::LoadTitle);
}

void AllDownloadScene::Finish() {
    // The exchange comes first, so the flag is cleared even when no hook is set.
    if (std::exchange(isFileDownload, false) && sendStartRequests)
        sendStartRequests();
    else
        ResMgr::LoadTitle();
}
