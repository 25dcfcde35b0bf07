#include "screens/world/lobby/lobby_scene.h"

#include <algorithm>
#include <utility>

#include "battle/around/zone_manager.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/sound/sound_manager.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/world.h"
#include "net/chat/web_socket_manager.h"
#include "net/commands/battle.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "screens/growth/frame/pet_info_main.h"
#include "screens/roster/deck/deck_main.h"
#include "screens/world/lobby/lobby_main.h"
#include "screens/world/lobby/town.h"
#include "ui/menu/doors.h"
#include "ui/menu/doorway.h"
#include "ui/notices/unasked.h"
#include "ui/popup/popup_panel.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_object.h"
#include "ui/topbar/top_panel.h"

COMPONENT(LobbyScene)
COMPONENT(LobbyInstance)

namespace {
constexpr float UNTIL_SEEN = 1.5f;  // seconds in which the town comes out of the dark
}

void LobbyScene::Created() {
    current = this;
    for (const TemplateRef& window : _Windows) TopObject::InstantiateObj(window, &Owner());
    town_ = World::Current().Find<Town>(true);
    if (Get<PetInfoMain>()) ScreenHooks::OpenPetInfoOf = {this, &LobbyScene::OpenPetInfo};
}

void LobbyScene::OpenDeck(const std::string& field, const std::string& tab) {
    if (auto* deck = Get<DeckUI::DeckMain>()) deck->Open(field, tab, false, true);
}

void LobbyScene::OpenPetInfo(const std::shared_ptr<PetData>& pet) {
    if (!pet) return;
    TopUI::TopPanel::Leave({this, [this, pet] {
                                Doors::ClearTheWay();
                                Get<PetInfoMain>()->Open(true, "소환수 정보", pet);
                            }});
}

// The game was closed in the middle of it, or the answer to its end was lost.
void LobbyScene::TellBrokenFight() {
    static constexpr std::pair<bool Data::AppData::*, const char*> FIGHTS[] = {
        {&Data::AppData::isFighting, "하다 만 전투는 끝났어요. 쓴 것도 받은 것도 그대로예요."},
        {&Data::AppData::isInArenaFight, "하다 만 투기장 대전은 패배로 기록됐어요."}};
    auto& global = *Data::GlobalData::Instance();
    const auto broken =
        std::ranges::find_if(FIGHTS, [&](const auto& fight) { return global.appData.*fight.first; });
    if (broken == std::end(FIGHTS)) return;
    if (!Unasked::MayCome(Owner())) return CallAfter<&LobbyScene::TellBrokenFight>(UNTIL_SEEN);
    global.Change(broken->first, false);
    // The match may have ended without the player's hearing of it.
    const auto& fights = Colosseum::ColosseumManager::Instance().playerWinLose;
    const bool isArena = broken->first == &Data::AppData::isInArenaFight;
    if (isArena && fights && fights->up_att_lose_cnt <= global.appData.arenaDefeats) return;
    Notices::ShowLine(DisplayText(broken->second), Notices::YELLOW);
}

void LobbyScene::Started() {
    if (!PopupPanel::current)
        if (const TemplateRef panel = AssetBundleManager::Instance()->GetAsset<Template>("PopupPanel"))
            Object::Instantiate(*panel);
    TopUI::TopPanel::RefreshPlayerInfo.Raise();
    if (TopObject::current) TopObject::current->redDotsChecked.Add({this, &LobbyScene::RefreshDoors});
    Open(true);
    PetData::ReturnToDecks();  // from an altar that the game was closed at
    if (uiMode == UIMode::Basic) {
        CallAfter<&LobbyScene::TellBrokenFight>(UNTIL_SEEN);
        HttpManager::SendPost(P_REWARD_ARENA_INFO(), LoadingOption::None);
        if (const std::string door = comeFor.Take(); !door.empty()) Doors::Enter(door);
    }
    HttpManager::SendPost(P_MAIL_LIST(), LoadingOption::None);
    if (uiMode == UIMode::Basic && areGoodsUnsure.Take())
        HttpManager::SendPost(P_USER_ASSET_INFO(), LoadingOption::None);
    // An address that was refused is asked for by whoever has something to say.
    if (!Data::GlobalData::Instance()->ChattingServerURL.empty()) WebSocketManager::Instance()->Reaches();
}

void LobbyScene::Frame() {
    if (isOpenColosseum.Take()) Doors::Enter("ColosseumMain");
}

void LobbyScene::RefreshDoors() {
    Doorway::RefreshBelow(_LobbyMain->Owner());
    if (town_) Doorway::RefreshBelow(town_->Owner());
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
    _LobbyMain->Show(uiMode);
    if (town_) town_->Show();
    RefreshDoors();
    HttpManager::Instance()->SendCheckDaily();
    HttpManager::Instance()->SendCookBuffCheck();
}

void LobbyScene::Close() {
    _LobbyMain->Hide();
    if (town_) town_->Hide();
}

void LobbyInstance::Started() {
    if (_Bgm) SoundManager::Instance()->ChangeBGM(_Bgm, true);
}
