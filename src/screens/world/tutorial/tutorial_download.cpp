/*
 * Starts the download of all asset bundles and steers the note about it: the note hides while the
 * size question is due, while somebody talks, and once the download is over.
 */
#include "screens/world/tutorial/tutorial_download.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/time/clock.h"
#include "screens/world/tutorial/tutorial_scene.h"

COMPONENT(TutorialDownload)

void TutorialDownload::Started() {
    DownloadView::Started();
    scene_ = Owner().GetAbove<TutorialScene>();
    AssetBundleManager::Instance()->StartAllAssetBundleDownload({});
}

void TutorialDownload::Frame() {
    constexpr float READ = 2;
    DownloadView::Frame();
    if (isFinished_) sinceEnd_ += Time::Delta();
    const AssetBundleManager& assets = *AssetBundleManager::Instance();
    const bool isWaiting = assets.allDownloadStep == AllDownloadStep::DataSizeShow;  // to ask
    // When the rest follows later the note goes at once; otherwise it stays two more seconds to be
    // read.
    const bool isOver = isFinished_ && (assets.followsLater || sinceEnd_ >= READ);
    _Note->SetActive(!isOver && !isWaiting && scene_ && !scene_->IsTalking());
}

bool TutorialDownload::MayAsk() const {
    // Without a scene above it the question is never asked.
    return scene_ && scene_->IsTalkOver() && scene_->IsIdle();
}

void TutorialDownload::AskForDownload() {
    Notices::Show(DisplayText("확인"), SizeQuestion(), {this, &TutorialDownload::AllDownloadStart});
}
