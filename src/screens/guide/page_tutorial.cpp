/*
 * Fills a window's help page from the table row found under the window's title, and keeps that row
 * so that its article can be opened later.
 */
#include "screens/guide/page_tutorial.h"

#include "core/assets/asset_bundle_manager.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/scene/object.h"
#include "engine/service/services.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PageTutorial)

void PageTutorial::Open(const std::string& name) {
    curImageData_ = FindRow(DataManager::Instance()._GlobalConfigureTable,
                            &JsonData::GlobalConfigureTable::popupimg, name);
    // An unknown title leaves the page as it was, but the row is already null by now, so
    // OpenCafePage does nothing.
    if (!curImageData_) return;
    _PageTutoTexture->SetTexture(AssetBundleManager::Instance()->GetAsset<Texture>(curImageData_->m_strname));
    // Only the sentence named like the picture is switched on.
    for (Object* sentence : _Sentences->Children())
        sentence->SetActive(sentence->Name() == curImageData_->m_strname);
    _Title->SetText(name);
    Owner().SetActive(true);
}

void PageTutorial::Close() {
    Owner().SetActive(false);
}

void PageTutorial::OpenCafePage() {
    Community* site = Services::Get().community.get();
    if (curImageData_ && site) site->OpenArticle(curImageData_->m_strurl);
}
