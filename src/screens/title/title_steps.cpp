// What the title asks the server for, from the choice of the server to the start-up requests.
#include "core/assets/asset_bundle_manager.h"
#include "core/assets/table_assets.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/start/start_file.h"
#include "core/texts/text.h"
#include "data/tables/rows/quests.h"
#include "net/commands/battle.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/commands/tutorial.h"
#include "net/commands/user.h"
#include "net/dispatcher.h"
#include "net/signin/social_manager.h"
#include "screens/title/title_scene.h"
#include "screens/travel/all_download_scene.h"
#include "screens/travel/asset_groups.h"
#include "screens/travel/loading_scene.h"

namespace {

using Data::GlobalData;

// Wrapped in a plain function so that both update messages can take it as their callback.
void OpenStorePage() {
    GlobalData::Instance()->GoUpdateAppSite();
}

// What the first tutorial loads besides its young monsters.
constexpr AssetEntry TUTORIAL[] = {
    AssetGroups::MALE,
    AssetGroups::FEMALE,
    {"effect/effect_common", "fx_CaptureWait"},
    AssetGroups::MAP_MARKER,
    {"effect/effect_common", "fx_EntryYoungPet"},
    {"zinclude/tutorial_obj", "Tutorial_Battle"},
    {"ui/common", "ItemTooltip"},
};

// Appends the model of each young monster that the tutorial's table names. Without the table
// nothing is added, and a monster without a row or with model 0 is passed over, so the list never
// gets a "pets/0". A monster named twice is listed twice.
void AddYoungMonsters(std::vector<AssetData>& list) {
    const auto table = ReadEncipheredTable<JsonData::TutorialTable>("c_tutorial", TableFault::PassOver);
    if (!table) return;
    for (const auto& [id, settings] : table->TutoConfig)
        for (const int monster : settings.nYoungMonsterIdx)
            if (const auto* row = table->TutoYoung.Get(monster); row && row->nModelprefab != 0)
                list.push_back(AssetGroups::PetModel(row->nModelprefab));
}

// Runs while the globals are initialised and fills the hooks, so that their callers can reach
// these steps without knowing the scene. AllDownloadScene::sendStartRequests starts from a
// constant nullptr, so no later initialisation can wipe what is written here.
[[maybe_unused]] const bool entered = [] {
    TitleSteps::LOGIN.take = &TitleScene::LOGIN;
    TitleSteps::LoginSucc.take = &TitleScene::LoginSucc;
    TitleSteps::CheckTutorial.take = &TitleScene::CheckTutorial;
    TitleSteps::StartTutorial.take = &TitleScene::StartTutorial;
    TitleSteps::ServerRefused.take = &TitleScene::ServerRefused;
    Dispatcher::registerUser = &TitleScene::REGISTER;
    AllDownloadScene::sendStartRequests = &TitleScene::SendPacket;
    return true;
}();

}  // namespace

// Without Notices::messages no message could be shown, so the answer is false even for
// AppState::None.
bool TitleScene::CheckAppState(bool hidePopup) {
    if (!Notices::messages) return false;
    switch (StartState::appState) {
        case AppState::None:
            return true;
        case AppState::AppSelectUpdate:
            // hidePopup silences only this optional update; the required update and the
            // maintenance show their message either way. LOGIN and REGISTER pass true, so the
            // offer does not return at each step.
            if (!hidePopup)
                Notices::messages->ShowOkCancel(
                    DisplayText("업데이트"),
                    DisplayText("새로운 버전이 있습니다.\n어플리케이션을 업데이트 해주세요."), &OpenStorePage,
                    {});
            return true;
        case AppState::AppUpdate:
            Notices::Show(DisplayText("업데이트"),
                          DisplayText("새로운 버전이 있습니다.\n어플리케이션을 업데이트 해주세요."),
                          &OpenStorePage);
            return false;
        case AppState::Maintenance:
            Notices::Show(DisplayText("점검중"),
                          DisplayText(StartState::authData ? StartState::authData->msg : ""),
                          &ResMgr::LoadInit);
            return false;
    }
    // Reached by a state that no case names: the title then does not go on.
    return false;
}

void TitleScene::AskServer() {
    GlobalData& global = *GlobalData::Instance();
    HttpManager::SendPost(
        P_GET_MYSERVER{
            .uuid = global.appData.uuid, .lang = global.GetMyLanguage(), .version = StartState::version},
        LoadingOption::Full, {}, &TitleScene::ServerRefused);
}

void TitleScene::LOGIN() {
    if (!CheckAppState(true)) return;
    GlobalData& global = *GlobalData::Instance();
    // A copy, not a reference: Init() below may change appData, and the four fields written back
    // afterwards have to come from the state before it.
    const Data::AppData signedIn = global.appData;
    // Has to run before Init(), while appData still holds the uuid of this sign-in.
    global.SaveUUID();
    global.Init();
    // The settings of this server may be older than the sign-in, or of another player.
    global.appData.uuid = signedIn.uuid;
    global.appData.id = signedIn.id;
    global.appData.loginPlatform = signedIn.loginPlatform;
    global.appData.isAgree = signedIn.isAgree;
    global.isSaveAppData = true;

    SocialManager::Instance()->InitAttribution(signedIn.uuid);
    // Both services are optional; the login goes on without them.
    const Services& services = Services::Get();
    if (services.crashes) services.crashes->SetUser(signedIn.uuid);
    if (services.community) services.community->OpenHome();
    HttpManager::SendPost(P_USER_LOGIN{.uuid = signedIn.uuid,
                                       .deviceType = global.GetDeviceType(),
                                       .linkType = static_cast<int>(global.GetLinkType()),
                                       .version = StartState::version,
                                       .store = HttpManager::GetStore()},
                          LoadingOption::Full, {}, &TitleScene::LoginRefused);
}

// The exchange reads and clears isRegistered_ in one go. After a successful registration the next
// call therefore returns false, which ends a circle of login and registration, and the call after
// that may register again. As the test stands last, the flag is kept when the app state or a
// missing scene already stops the step.
bool TitleScene::REGISTER() {
    if (!CheckAppState(true) || !current || std::exchange(current->isRegistered_, false)) return false;
    const GlobalData& global = *GlobalData::Instance();
    HttpManager::SendPost(P_USER_REGISTER{.uuid = global.appData.uuid,
                                          .deviceType = global.GetDeviceType(),
                                          .linkType = static_cast<int>(global.GetLinkType())},
                          LoadingOption::Full,
                          {current.get(), [](const std::string&) { current->isRegistered_ = true; }},
                          &TitleScene::LoginRefused);
    return true;
}

// Takes down the character creation, which is open only for newcomers, then asks for the state of
// the tutorial; CheckTutorial takes the answer.
void TitleScene::LoginSucc() {
    isHideCharacterCreate.Raise();
    HttpManager::SendPost(P_GET_NEW_TUTO(), LoadingOption::Full, {}, &TitleScene::LoginRefused);
}

void TitleScene::CheckTutorial(const P_GET_NEW_TUTO_RESULT& answer) {
    // Only the lowest bit counts here: 1 or 3 goes on to the download check, 0 or 2 asks for the
    // taming list instead.
    if (answer.tuto & 1) {
        isShowDataCheck.Raise();
        CheckData();
    } else {
        HttpManager::SendPost(P_GET_TUTO_TAMING_LIST(), LoadingOption::Full, {}, &TitleScene::LoginRefused);
    }
}

void TitleScene::StartTutorial() {
    ResMgr::Plan plan{{"zinclude/tutorial", "Tutorial"}, {}, {}};
    AssetGroups::Add(plan.assets, TUTORIAL);
    AddYoungMonsters(plan.assets);
    // Lets the next loading scene skip the tables. Its Started() sets the flag back to true, so
    // this holds for one opening only. AddYoungMonsters reads its own table directly and does not
    // depend on them.
    LoadingScene::isDBLoad = false;
    ResMgr::Load(plan);
}

// ---- Everything that is new on the asset server ----------------------------------------------------------

void TitleScene::CheckData() {
    AssetBundleManager::Instance()->StartAllAssetBundleDownload(&TitleScene::ShowDownloadSize);
}

// The error flag is not used: whatever step other than DataSizeShow the check ended in, the title
// goes straight on to the start-up requests.
void TitleScene::ShowDownloadSize(bool) {
    AssetBundleManager& assets = *AssetBundleManager::Instance();
    if (assets.allDownloadStep != AllDownloadStep::DataSizeShow) return SendPacket();
    // Both answers lead to SendPacket: a refusal directly, a consent by way of the download scene,
    // which calls it through sendStartRequests when it has finished.
    if (Notices::messages)
        Notices::messages->ShowOkCancel(DisplayText("확인"), AllDownloadScene::SizeQuestion(),
                                        &TitleScene::AllDownloadStart, &TitleScene::SendPacket);
    // Marks the question as asked. DownloadView::Frame asks at DataSizeShow, so the step must not
    // stay there when the download scene opens.
    assets.allDownloadStep = AllDownloadStep::DataSizeShowComplete;
}

void TitleScene::AllDownloadStart() {
    // Set before the scene opens, because its Started() reads the flag to begin without a
    // question, and its Finish() to come back to SendPacket.
    AllDownloadScene::isFileDownload = true;
    AssetBundleManager::Instance()->LoadScene("zinclude/alldownload", "AllDownload");
}

// ---- The start-up requests -------------------------------------------------------------------------------

void TitleScene::SendPacket() {
    // The two helpers differ in what a refusal does: the loading scene gives a refused needed
    // request a restart message, while the others get no such handler. The comma fold keeps the
    // order of the arguments, so the requests are queued as written, 24 in all with the six quest
    // lists.
    auto add = [](const auto&... packets) { (LoadingScene::AddPacket(GetData(packets)), ...); };
    // A player without pets or things would lose them from the teams, too.
    auto need = [](const auto&... packets) { (LoadingScene::AddNeeded(GetData(packets)), ...); };
    need(P_USER_GET_USER_INFO());
    add(P_SERVER_TIME(), P_USER_CHECK_DAILY(), P_USER_ATTEND_REWARD_INFO(), P_CHAT_GET_CHANNEL_IP());
    for (const QUEST_TYPE type : {QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY,
                                  QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB, QUEST_TYPE::ASSIGNMENT})
        need(P_GUILD_QUEST_LIST{.type = type});
    need(P_PET_LIST(), P_USER_ASSET_INFO{.type = ""}, P_DECK_LIST(), P_HATCHER_LIST());
    add(P_BUY_SKILL_POINT_INFO());
    need(P_USER_SKILL_EQUIPLIST(), P_ITEM_EQUIP_LIST(), P_GUILD_SKILL_LIST(), P_LABYRINTH_INFO());
    add(P_DAILY_STAGE_INFO(), P_GET_BUFF_INFO(), P_ACC_CONNECT_INFO(), P_PVP_MYRANK());
    // Makes the loading scene add the lobby's assets and name the lobby as the next scene. It has
    // to be set before that scene reaches its assets, and is cleared there.
    LoadingScene::isMoveLobby = true;
    AssetBundleManager::Instance()->LoadScene("zinclude/loading", "Loading");
}
