#include "screens/world/lobby/lobby_scene.h"

#include "battle/around/zone_manager.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/world.h"
#include "net/chat/web_socket_manager.h"
#include "net/commands/battle.h"
#include "net/commands/shop.h"
#include "net/http_manager.h"
#include "screens/craft/shop/cash_shop_main.h"
#include "screens/growth/frame/pet_info_main.h"
#include "screens/roster/deck/deck_main.h"
#include "screens/world/lobby/lobby_door.h"
#include "screens/world/lobby/lobby_main.h"
#include "screens/world/lobby/town.h"
#include "signals/battle.h"
#include "ui/menu/top_object.h"
#include "ui/popup/popup_panel.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_panel.h"

COMPONENT(LobbyScene)
COMPONENT(LobbyInstance)

namespace {
const std::string ARENA = "ColosseumMain";
}

void LobbyScene::Created() {
    current = this;
    for (const TemplateRef& window : _Windows) TopObject::InstantiateObj(window, &Owner());
    _Town = World::Current().Find<Town>(true);
    if (Get<PetInfoMain>()) {
        ScreenHooks::OpenPetInfo = {this, [this] { OpenPetInfo(nullptr); }};
        ScreenHooks::OpenPetInfoOf = {this,
                                      [this](const std::shared_ptr<PetData>& pet) { OpenPetInfo(pet); }};
    }
    if (auto* shop = Get<CashShopUI::CashShopMain>())
        ScreenHooks::OpenMoneyShop = {shop, &CashShopUI::CashShopMain::OpenMoneyShop};
    if (!Get<DeckUI::DeckMain>()) return;
    ScreenHooks::OpenDeck = {this,
                             [this] { OpenDeck("captureEdit", Data::UserData::Instance().battleDeckTab); }};
    ScreenHooks::OpenDeckSetting = {
        this, [this] { Get<DeckUI::DeckMain>()->Open("capture", "deck1", true, true); }};
}

void LobbyScene::OpenDeck(const std::string& field, const std::string& tab) {
    if (auto* deck = Get<DeckUI::DeckMain>()) deck->Open(field, tab, false, true);
}

void LobbyScene::OpenPetInfo(std::shared_ptr<PetData> pet) {
    const auto& pets = Data::UserData::Instance()._PetList;
    if (!pet && !pets.empty()) pet = pets.begin()->second;
    if (pet) Get<PetInfoMain>()->Open(true, "소환수 정보", pet);
}

WindowInterface* LobbyScene::FindWindow(const std::string& name) const {
    const Object* window = Owner().Find(name);
    return window ? window->Get<WindowInterface>() : nullptr;
}

bool LobbyScene::LeadsTo(const std::string& door) const {
    return FindWindow(door) || (TopObject::current && TopObject::current->LeadsTo(door));
}

void LobbyScene::Enter(const std::string& door) {
    WindowInterface* window = FindWindow(door);
    if (!window) {
        if (TopObject::current) TopObject::current->Enter(door);
        return;
    }
    if (door == ARENA)  // refused: it goes on with what was known
        HttpManager::SendPost(P_PVP_MYRANK(), LoadingOption::Full, {},
                              {this, [] { ColosseumMainSignals::isRefreshMyData.Raise(); }});
    window->Open(true);
}

void LobbyScene::Started() {
    if (!PopupPanel::current)
        if (const TemplateRef panel = AssetBundleManager::Instance()->GetAsset<Template>("PopupPanel"))
            Object::Instantiate(*panel);
    TopUI::TopPanel::RefreshPlayerInfo.Raise();
    if (TopObject::current) TopObject::current->redDotsChecked.Add({this, &LobbyScene::RefreshDoors});
    Open(true);
    HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None);
    if (WebSocketManager& chat = *WebSocketManager::Instance(); !chat.isConnected) chat.Connect();
}

void LobbyScene::Frame() {
    if (isOpenColosseum.Take()) Enter(ARENA);
}

void LobbyScene::RefreshDoors() {
    if (_LobbyMain) LobbyDoor::RefreshBelow(_LobbyMain->Owner());
    if (_Town) LobbyDoor::RefreshBelow(_Town->Owner());
}

void LobbyScene::Open(bool isAddBackStep) {
    const bool isField = uiMode == UIMode::Field;
    if (isAddBackStep)
        TopUI::TopPanel::ReestStep(
            {.window = this,
             .name = DisplayText(isField ? ZoneManager::Instance().GetStageName() : "로비"),
             .isRoot = true,
             .isField = isField});
    for (Object* window : Owner().Children())
        if (auto* open = window->ActiveSelf() ? window->Get<WindowInterface>() : nullptr) open->Close();
    if (_LobbyMain) _LobbyMain->Show(uiMode);
    if (_Town) _Town->Show();
    RefreshDoors();
    HttpManager::Instance()->SendCheckDaily();
    HttpManager::Instance()->SendCookBuffCheck();
}

void LobbyScene::Close() {
    if (_LobbyMain) _LobbyMain->Hide();
    if (_Town) _Town->Hide();
}

void LobbyInstance::Started() {
    if (_Bgm) SoundManager::Instance()->ChangeBGM(_Bgm, true);
}
