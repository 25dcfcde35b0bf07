#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "app/battles/battle_runner.h"
#include "app/game.h"
#include "app/pictures.h"
#include "app/restless/evening.h"
#include "app/tour/tour.h"
#include "core/build_settings.h"
#include "core/res_mgr.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "screens/devtools/animations/pet_ani_test_scene.h"
#include "screens/devtools/gallery/gallery.h"
#include "screens/devtools/hatching_bot.h"
#include "screens/devtools/kit/kit_gallery.h"
#include "screens/devtools/popups/popup_samples.h"
#include "screens/devtools/skilltest/test_scene.h"
#include "screens/world/lobby/lobby_scene.h"
#include "ui/popup/popup_panel.h"

namespace {

namespace fs = std::filesystem;

// A scene of its own that shows what there is.
struct DeveloperScene {
    const char* option;
    void (*open)();
    void (*takePictures)(const fs::path& folder);
};
constexpr DeveloperScene DEVELOPER_SCENES[] = {
    {"--gallery", &Gallery::Open, &Pictures::TakeGallery},
    {"--popups", &PopupSamples::Open, &Pictures::TakePopups},
    {"--animations", &PetAniTestScene::Open, &Pictures::TakeAnimations},
    {"--skills", &TestScene::TestScene::Open, &Pictures::TakeSkills},
    {"--show", &BattleRunner::Open, &Pictures::TakeBattle},
};

// What begins in the lobby of a ready-made player.
struct InLobby {
    const char* option;
    void (*begin)();
    bool isLogged = false;  // the console on the screen tells what happens
};
constexpr InLobby IN_LOBBY[] = {
    {"--kit", &KitGallery::OpenOverLobby},
    {"--hatching-bot", [] { HatchingBot::Instance()->StartBot(); }, true},
};

template <class Entry, size_t N>
const Entry* Find(const Entry (&entries)[N], const std::string& option) {
    const Entry* found = std::ranges::find(entries, option, &Entry::option);
    return found == std::end(entries) ? nullptr : found;
}

Pictures::Shape ShapeNamed(const std::string& name) {
    for (const Pictures::Shape& shape : Pictures::SHAPES)
        if (shape.name == name) return shape;
    throw std::runtime_error("unknown shape " + name);
}

uint64_t SeedOf(const std::string& text) {
    uint64_t seed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seed);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::runtime_error("--seed takes a whole number, such as 7, not \"" + text + '"');
    return seed;
}

int ShareOf(const std::string& text) {
    const std::string all = "/" + std::to_string(Tour::SHARES);
    for (int share = 1; share <= Tour::SHARES; ++share)
        if (text == std::to_string(share) + all) return share;
    throw std::runtime_error("--share takes 1" + all + " and so on, not \"" + text + '"');
}

double MinutesOf(const std::string& text) {
    char* end = nullptr;
    const double minutes = std::strtod(text.c_str(), &end);
    if (*end != 0 || !std::isfinite(minutes) || minutes <= 0)
        throw std::runtime_error("--evening takes a number of minutes, such as 10, not \"" + text + '"');
    return minutes;
}

void WithoutDisplay(const DeveloperScene* scene, const InLobby* inLobby, const fs::path& folder) {
    if (scene)
        scene->takePictures(folder);
    else if (inLobby)
        Pictures::TakeInLobby(folder, inLobby->option + 2, inLobby->begin);
    else if (!Pictures::TakeStart(folder))
        throw std::runtime_error("the servers cannot be reached");
    std::cout << "There is no display here. The pictures are in " << folder.string() << "\n";
}

// --server ADDRESS  all servers are there, instead of where "settings.json" says
// --gallery         the developer's scene with every widget and the stage
// --popups          the one with every popup, overlay, line and toast, and the top bar
// --animations      how a pet moves; content/scenes/devtools/PetAniTest.xml says who
// --skills          pets try their skills on each other; content/scenes/devtools/TestScene.xml says who
// --kit             a window over the lobby with the lists and popups of items, on a ready-made player
// --hatching-bot    hatches pets without end, and sells those of the ready-made player; the log has the tally
// --battle STAGE    a battle without a picture, with --show in a window; see app/battles/battle_runner.h
// --as PLAYER       a ready-made player of the servers is signed in, on a device of its own
// --tour FOLDER     plays by itself and saves its pictures there: as a newcomer, then as the
//                   ready-made player; with --as only the latter
// --in LANGUAGE     that of the tour: KO or EN
// --only STOP       one stop of the tour, such as "arena" or "guild"; all stand in app/tour/tour.cpp
// --share 2/4       the second of the tours that see it all when they play side by side
// --film STOP       instead of the tour's pictures films of how things move; see app/tour/film/film.h
// --shape SHAPE     that of the tour's screen: 16-9, 4-3 or 20-9
// --evening MINUTES presses at random for so long, as a newcomer or, with --as, as a ready-made player; the
//                   sandbox makes trouble meanwhile, and another --seed N makes another evening
int Start(int count, char** arguments) {
    if (BattleRunner::IsAsked(count, arguments) && !BattleRunner::IsShown(count, arguments))
        return BattleRunner::Run(count, arguments);
    const fs::path home = Game::Prepare(arguments[0]);
    const DeveloperScene* scene = nullptr;
    const InLobby* inLobby = nullptr;
    fs::path tour;
    Evening::Plan evening{.minutes = 0};
    std::string player;
    Tour::Plan plan;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (const DeveloperScene* asked = Find(DEVELOPER_SCENES, option))
            scene = asked;
        else if (const InLobby* asked = Find(IN_LOBBY, option))
            inLobby = asked;
        else if (option == "--evening" && i + 1 < count)
            evening.minutes = MinutesOf(arguments[++i]);
        else if (option == "--seed" && i + 1 < count)
            evening.seed = SeedOf(arguments[++i]);
        else if (BattleRunner::HasValue(option))
            ++i;
        else if (option == "--server" && i + 1 < count)
            BuildSettings::Get().UseServer(arguments[++i]);
        else if (option == "--tour" && i + 1 < count)
            tour = arguments[++i];
        else if (option == "--as" && i + 1 < count)
            player = arguments[++i];
        else if (option == "--in" && i + 1 < count)
            plan.language = arguments[++i];
        else if (option == "--only" && i + 1 < count)
            plan.only = arguments[++i];
        else if (option == "--share" && i + 1 < count)
            plan.share = ShareOf(arguments[++i]);
        else if (option == "--film" && i + 1 < count)
            plan.film = arguments[++i];
        else if (option == "--shape" && i + 1 < count)
            plan.shape = ShapeNamed(arguments[++i]);
        else
            throw std::runtime_error("unknown option " + option);
    }

    if (evening.minutes > 0) {
        evening.player = player;
        evening.folder =
            home / "evening" / ((player.empty() ? "newcomer" : player) + "-" + std::to_string(evening.seed));
        return Evening::Spend(evening) > 0;
    }
    if (!tour.empty()) {
        plan.player = player;
        Tour::Take(tour, plan);
        return 0;
    }
    if (inLobby && player.empty()) player = "veteran";
    if (inLobby && inLobby->isLogged) BuildSettings::Get().isDebug = true;
    if (!player.empty()) Tour::UseDeviceOf(player, home / "players" / player);
    if (scene) LoadedBundles::AddFolder((home / "content/server/Android").string());
    std::unique_ptr<Window> window = Game::OpenWindow();
    if (window->IsOffscreen()) {
        window = nullptr;
        WithoutDisplay(scene, inLobby, home / "pictures");
        return 0;
    }
    Game::Play(*window, scene ? scene->open : &ResMgr::LoadInit, [&] {
        if (inLobby && LobbyScene::current && PopupPanel::current) std::exchange(inLobby, nullptr)->begin();
    });
    return 0;
}

[[maybe_unused]] const bool entered = (Game::developersStart = &Start, true);

}  // namespace
