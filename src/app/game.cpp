#include "app/game.h"

#include <malloc.h>

#include "core/build_settings.h"
#include "core/res_mgr.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"

namespace fs = std::filesystem;

fs::path Game::Prepare(const char* program) {
#ifdef M_MMAP_THRESHOLD
    // Decoded pictures are large and soon gone: their memory goes back to the system at once.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
    const fs::path home = fs::weakly_canonical(fs::absolute(program)).parent_path();
    BuildSettings& settings = BuildSettings::Get();
    if (!BuildSettings::Load((home / "settings.json").string()))
        throw std::runtime_error("settings.json cannot be read");
    settings.packagedAssets = (home / settings.packagedAssets).string();
    return home;
}

std::unique_ptr<Window> Game::OpenWindow() {
    std::string error;
    std::unique_ptr<Window> window = Window::Open({}, &error);
    if (!window) throw std::runtime_error(error);
    return window;
}

void Game::Play(Window& window, void (*open)(), const std::function<void()>& eachFrame) {
    World world;
    open();
    while (!world.IsQuitting()) {
        if (!window.Update()) world.Quit();  // the last frame keeps what has changed
        world.RunFrame();
        if (eachFrame) eachFrame();
        window.Show(ResMgr::IsHurried());
    }
}
