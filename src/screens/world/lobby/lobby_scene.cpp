#include "screens/world/lobby/lobby_scene.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "net/chat/web_socket_manager.h"
#include "net/commands/shop.h"
#include "net/http_manager.h"
#include "screens/roster/deck/deck_main.h"
#include "ui/popup/popup_panel.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_panel.h"

COMPONENT(LobbyScene)
COMPONENT(LobbyInstance)

void LobbyScene::Created() {
    current = this;
    if (!_DeckMain) return;
    ScreenHooks::OpenDeck = {this, &LobbyScene::OpenDeck};
    ScreenHooks::OpenDeckSetting = {this, &LobbyScene::OpenDeckSetting};
}

void LobbyScene::OpenDeck() {
    _DeckMain->Open("captureEdit", Data::UserData::Instance().battleDeckTab, false, true);
}

void LobbyScene::OpenDeckSetting() {
    _DeckMain->Open("capture", "deck1", true, true);
}

void LobbyScene::Started() {
    if (!PopupPanel::current)
        if (const TemplateRef panel = AssetBundleManager::Instance()->GetAsset<Template>("PopupPanel"))
            Object::Instantiate(*panel);
    TopUI::TopPanel::RefreshPlayerInfo.Raise();
    Open(true);
    HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None);
    if (WebSocketManager& chat = *WebSocketManager::Instance(); !chat.isConnected) chat.Connect();
}

void LobbyScene::Open(bool isAddBackStep) {
    if (isAddBackStep)
        TopUI::TopPanel::ReestStep({.window = this, .name = DisplayText("로비"), .isRoot = true});
    if (_Town) _Town->SetActive(true);
    HttpManager::Instance()->SendCheckDaily();
    HttpManager::Instance()->SendCookBuffCheck();
}

void LobbyScene::Close() {
    if (_Town) _Town->SetActive(false);
}

void LobbyInstance::Started() {
    if (_Bgm) SoundManager::Instance()->ChangeBGM(_Bgm, true);
}
