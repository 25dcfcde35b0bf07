#include "screens/world/tutorial/tutorial_download.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/notices.h"
#include "core/texts/text.h"

COMPONENT(TutorialDownload)

void TutorialDownload::Started() {
    DownloadView::Started();
    AssetBundleManager::Instance()->StartAllAssetBundleDownload({});
}

void TutorialDownload::AskForDownload() {
    Notices::Show(DisplayText("확인"), SizeQuestion(), {this, &TutorialDownload::AllDownloadStart});
}
