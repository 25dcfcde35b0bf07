#include <cstring>
#include <filesystem>
#include <iostream>

#include "app/pictures.h"
#include "core/build_settings.h"
#include "core/res_mgr.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"
#include "screens/devtools/gallery/gallery.h"

namespace {

namespace fs = std::filesystem;

// The gallery does without any server.
void LoadContent(const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const std::string name = fs::relative(entry.path(), folder).string();
        if (name.find('/') == std::string::npos) continue;  // the version text and the manifest
        if (BundleRef bundle = Bundle::Open(entry.path().string()))
            LoadedBundles::Add(name, std::move(bundle));
    }
}

void WithoutDisplay(bool isGallery, const fs::path& folder) {
    if (isGallery)
        Pictures::TakeGallery(folder);
    else if (!Pictures::TakeStart(folder))
        throw std::runtime_error("the servers cannot be reached");
    std::cout << "There is no display here. The pictures are in " << folder.string() << "\n";
}

void Play(Window& window, bool isGallery) {
    World world;
    isGallery ? Gallery::Open() : ResMgr::LoadInit();
    while (!world.IsQuitting()) {
        if (!window.Update()) world.Quit();  // the last frame keeps what has changed
        world.RunFrame();
        window.Draw();
    }
}

}  // namespace

// --server ADDRESS  all servers are there, instead of where "settings.json" says
// --gallery         the developer's scene with every widget and the stage
int main(int count, char** arguments) try {
    const fs::path home = fs::weakly_canonical(fs::absolute(arguments[0])).parent_path();
    BuildSettings& settings = BuildSettings::Get();
    if (!BuildSettings::Load((home / "settings.json").string())) return 1;
    settings.packagedAssets = (home / settings.packagedAssets).string();
    bool isGallery = false;
    for (int i = 1; i < count; ++i)
        if (std::strcmp(arguments[i], "--gallery") == 0)
            isGallery = true;
        else if (std::strcmp(arguments[i], "--server") == 0 && i + 1 < count)
            settings.UseServer(arguments[++i]);
        else
            throw std::runtime_error(std::string("unknown option ") + arguments[i]);

    if (isGallery) LoadContent(home / "content/server/Android");
    std::string error;
    std::unique_ptr<Window> window = Window::Open({}, &error);
    if (!window) throw std::runtime_error(error);
    if (!window->IsOffscreen()) {
        Play(*window, isGallery);
        return 0;
    }
    window = nullptr;
    WithoutDisplay(isGallery, home / "pictures");
} catch (const std::exception& fault) {
    std::cerr << "Wildhollow: " << fault.what() << "\n";
    return 1;
}
