#include <filesystem>
#include <iostream>

#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"
#include "engine/toolkit/touch/toggle.h"
#include "screens/devtools/gallery/gallery.h"

namespace {

namespace fs = std::filesystem;

void LoadContent(const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const std::string name = fs::relative(entry.path(), folder).string();
        if (name.find('/') == std::string::npos) continue;  // the version text and the manifest
        if (BundleRef bundle = Bundle::Open(entry.path().string()))
            LoadedBundles::Add(name, std::move(bundle));
    }
}

void OpenGallery(World& world) {
    BundleRef bundle = LoadedBundles::Get("scene/gallery");
    TemplateRef scene = bundle ? bundle->ReadScene("Gallery") : nullptr;
    if (!scene) throw std::runtime_error("the gallery is missing from the content");
    world.OpenScene("Gallery", *scene);
}

// Where nobody can see the window: every page in both languages, at three shapes of the screen.
void TakePictures(World& world, Window& window, const fs::path& folder) {
    fs::create_directories(folder);
    struct {
        const char* name;
        int width, height;
    } const shapes[] = {{"16-9", 1280, 720}, {"4-3", 960, 720}, {"20-9", 1600, 720}};
    for (const bool korean : {true, false}) {
        Gallery::SetLanguage(korean);
        OpenGallery(world);
        for (const auto& shape : shapes) {
            window.Resize(shape.width, shape.height);
            for (int page = 0; page < Gallery::PAGES; ++page) {
                window.Update();
                world.RunFrame();
                if (auto* tab = world.FindObject(std::to_string(page))) tab->Get<Toggle>()->Set(true);
                for (int i = 0; i < 3; ++i) world.RunFrame();
                window.Draw();
                window.SavePicture(folder / (std::string(korean ? "korean" : "english") + "-" + shape.name +
                                             "-" + std::to_string(page) + ".png"));
            }
        }
    }
    std::cout << "There is no display here. The pictures are in " << folder.string() << "\n";
}

}  // namespace

int main(int, char** arguments) try {
    const fs::path home = fs::absolute(arguments[0]).parent_path();
    LoadContent(home / "content/server/Android");
    std::string error;
    std::unique_ptr<Window> window = Window::Open({}, &error);
    if (!window) throw std::runtime_error(error);
    World world;
    if (window->IsOffscreen()) {
        TakePictures(world, *window, home / "pictures");
        return 0;
    }
    OpenGallery(world);
    while (window->Update() && !world.IsQuitting()) {
        world.RunFrame();
        window->Draw();
    }
} catch (const std::exception& fault) {
    std::cerr << "Wildhollow: " << fault.what() << "\n";
    return 1;
}
