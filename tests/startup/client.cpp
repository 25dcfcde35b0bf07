#include "tests/startup/client.h"

#include "app/init_scene.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/files/file_save_load.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/sleep/sleep_mode.h"
#include "core/sound/sound_manager.h"
#include "data/tables/data_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/files/saved_files.h"
#include "engine/service/services.h"
#include "engine/toolkit/widget/label.h"
#include "net/http_manager.h"
#include "ui/pieces/color_set.h"

namespace {

constexpr std::string_view ASSETS = "/patch/real/Android/";

template <class... Singletons>
void Reopen() {
    ((Singletons::appIsClosing = false), ...);
}

// All that a new process would not know.
void ForgetProcess() {
    Reopen<AssetBundleManager, Data::GlobalData, SoundManager, HttpManager, ColorSet>();
    Services::Get() = Services::MakeLocal();
    StartState::isDebug = false;
    StartState::authData = AuthData{};
    StartState::appState = AppState::None;
    ResMgr::RestartDone();
    AtRestart::ForgetAll();
    DataManager::Delete();
    LoadedBundles::Clear();
    SleepMode::sleepTime = 0;
}

}  // namespace

ClientTest::ClientTest() {
    SetDataFolder(device);
    Screen::SetSize(1280, 720);
    sandbox.Start();
    BuildSettings::Get() = sandbox.Settings();
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
}

ClientTest::~ClientTest() {
    player = nullptr;
    ForgetProcess();
}

void ClientTest::Launch() {
    player = nullptr;
    ForgetProcess();
    FileSaveLoad::SaveFile(Data::LanguageData{"KO"}, "_Language_.bin", true);
    player = std::make_unique<Player>();
    ResMgr::LoadInit();
}

void ClientTest::ToScene(const std::string& name) {
    player->Until("the scene " + name, [&] { return World::Current().ActiveScene() == name; });
}

bool ClientTest::IsShown(const std::string& text) const {
    for (Label* label : World::Current().FindAll<Label>())
        if (label->Owner().IsShown() && label->Text().find(text) != std::string::npos) return true;
    return false;
}

void ClientTest::ToText(const std::string& text) {
    player->Until(text, [&] { return IsShown(text); });
}

void ClientTest::ToTitle() {
    ToScene("Title");
    player->Pass(0.1);
    player->Until("the title's own assets", [] { return !AssetBundleManager::Instance()->IsLoading(); });
    SavedFiles::Finish();
}

std::vector<std::string> ClientTest::Fetched(bool withLists) {
    std::vector<std::string> names;
    for (const WebRequest& request : sandbox.Web().Journal()) {
        if (!request.path.starts_with(ASSETS)) continue;
        std::string name = request.path.substr(ASSETS.size());
        const bool isList = name == "Android" || name == "version.txt";
        if (withLists || !isList) names.push_back(std::move(name));
    }
    sandbox.Web().ClearJournal();
    return names;
}
