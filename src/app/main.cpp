#include <algorithm>
#include <filesystem>
#include <iostream>

#include "app/battle_runner.h"
#include "app/pictures.h"
#include "app/tour/tour.h"
#include "core/build_settings.h"
#include "core/res_mgr.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"
#include "screens/devtools/gallery/gallery.h"
#include "screens/devtools/kit/kit_gallery.h"
#include "screens/devtools/popups/popup_samples.h"
#include "screens/world/lobby/lobby_scene.h"
#include "ui/popup/popup_panel.h"

namespace {

namespace fs = std::filesystem;

// A scene of its own that shows what there is, without any server.
struct DeveloperScene {
    const char* option;
    void (*open)();
    void (*takePictures)(const fs::path& folder);
};
constexpr DeveloperScene DEVELOPER_SCENES[] = {
    {"--gallery", &Gallery::Open, &Pictures::TakeGallery},
    {"--popups", &PopupSamples::Open, &Pictures::TakePopups},
    {"--show", &BattleRunner::Open, &Pictures::TakeBattle},
};

void WithoutDisplay(const DeveloperScene* scene, const fs::path& folder) {
    if (scene)
        scene->takePictures(folder);
    else if (!Pictures::TakeStart(folder))
        throw std::runtime_error("the servers cannot be reached");
    std::cout << "There is no display here. The pictures are in " << folder.string() << "\n";
}

void Play(Window& window, const DeveloperScene* scene, bool withKit) {
    World world;
    scene ? scene->open() : ResMgr::LoadInit();
    while (!world.IsQuitting()) {
        if (!window.Update()) world.Quit();  // the last frame keeps what has changed
        world.RunFrame();
        if (withKit && LobbyScene::current && PopupPanel::current) {
            KitGallery::OpenOverLobby();
            withKit = false;
        }
        window.Show(ResMgr::IsHurried());
    }
}

}  // namespace

// --server ADDRESS  all servers are there, instead of where "settings.json" says
// --gallery         the developer's scene with every widget and the stage
// --popups          the one with every popup, overlay, line and toast, and the top bar
// --kit             a window over the lobby with the lists and popups of items, on a ready-made player
// --battle STAGE    a battle without a picture, with --show in a window; see app/battle_runner.h
// --as PLAYER       a ready-made player of the servers is signed in, on a device of its own
// --tour FOLDER     plays by itself and saves its pictures there: as a newcomer, then as the
//                   ready-made player; with --as only the latter
// --in LANGUAGE     that of the tour: KO or EN
int main(int count, char** arguments) try {
    if (BattleRunner::IsAsked(count, arguments) && !BattleRunner::IsShown(count, arguments))
        return BattleRunner::Run(count, arguments);
    const fs::path home = fs::weakly_canonical(fs::absolute(arguments[0])).parent_path();
    BuildSettings& settings = BuildSettings::Get();
    if (!BuildSettings::Load((home / "settings.json").string())) return 1;
    settings.packagedAssets = (home / settings.packagedAssets).string();
    const DeveloperScene* scene = nullptr;
    fs::path tour;
    std::string player;
    std::string language = "KO";
    bool withKit = false;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        const auto* asked = std::find_if(std::begin(DEVELOPER_SCENES), std::end(DEVELOPER_SCENES),
                                         [&](const DeveloperScene& each) { return option == each.option; });
        if (asked != std::end(DEVELOPER_SCENES))
            scene = asked;
        else if (BattleRunner::HasValue(option))
            ++i;
        else if (option == "--kit")
            withKit = true;
        else if (option == "--server" && i + 1 < count)
            settings.UseServer(arguments[++i]);
        else if (option == "--tour" && i + 1 < count)
            tour = arguments[++i];
        else if (option == "--as" && i + 1 < count)
            player = arguments[++i];
        else if (option == "--in" && i + 1 < count)
            language = arguments[++i];
        else
            throw std::runtime_error("unknown option " + option);
    }

    if (!tour.empty()) {
        Tour::Take(tour, language, player);
        return 0;
    }
    if (withKit && player.empty()) player = "veteran";
    if (!player.empty()) Tour::UseDeviceOf(player, home / "players" / player);
    if (scene) LoadedBundles::AddFolder((home / "content/server/Android").string());
    std::string error;
    std::unique_ptr<Window> window = Window::Open({}, &error);
    if (!window) throw std::runtime_error(error);
    if (!window->IsOffscreen()) {
        Play(*window, scene, withKit);
        return 0;
    }
    window = nullptr;
    WithoutDisplay(scene, home / "pictures");
} catch (const std::exception& fault) {
    std::cerr << "Wildhollow: " << fault.what() << "\n";
    return 1;
}
