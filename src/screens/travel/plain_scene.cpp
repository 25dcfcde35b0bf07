#include "screens/travel/plain_scene.h"

#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/sound/sound_manager.h"
#include "engine/scene/object.h"

COMPONENT(PlainScene)

void PlainScene::Started() {
    SoundManager::Instance()->ChangeBGM(bgm, true);
    const bool isKorean = Data::GlobalData::Instance()->GetMyLanguage() == "KO";
    if (_ImageKR) _ImageKR->SetActive(isKorean);
    if (_ImageEN) _ImageEN->SetActive(!isKorean);
}

void PlainScene::OnLobby() {
    ResMgr::LoadLobby();
}
void PlainScene::OnTitle() {
    ResMgr::LoadTitle();
}
void PlainScene::OnRestart() {
    ResMgr::LoadInit();
}
