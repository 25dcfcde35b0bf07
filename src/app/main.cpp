#include <filesystem>
#include <iostream>

#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"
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
void TakePictures(const fs::path& folder) {
    // A picture in memory cannot grow: it starts with the largest size.
    std::unique_ptr<Window> window = Window::Open({.width = 1600, .offscreen = true});
    auto* clock = new ManualClock;
    World world{std::unique_ptr<Clock>(clock)};
    auto pass = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            window->Update();
            clock->now += 1 / 60.0;
            world.RunFrame();
        }
    };
    fs::create_directories(folder);
    struct {
        std::string name;
        int width;
    } const shapes[] = {{"16-9", 1280}, {"4-3", 960}, {"20-9", 1600}};
    for (const std::string language : {"korean", "english"}) {
        Gallery::SetLanguage(language == "korean");
        OpenGallery(world);
        for (const auto& shape : shapes) {
            window->Resize(shape.width, 720);
            for (int page = 0; page < Gallery::PAGES; ++page) {
                pass(1);
                world.Find<Gallery>()->Choose(page);
                pass(50);
                window->SavePicture(folder /
                                    (language + "-" + shape.name + "-" + std::to_string(page) + ".png"));
            }
        }
    }
    std::cout << "There is no display here. The pictures are in " << folder.string() << "\n";
}

}  // namespace

int main(int, char** arguments) try {
    const fs::path home = fs::weakly_canonical(fs::absolute(arguments[0])).parent_path();
    LoadContent(home / "content/server/Android");
    std::string error;
    std::unique_ptr<Window> window = Window::Open({}, &error);
    if (!window) throw std::runtime_error(error);
    if (window->IsOffscreen()) {
        window = nullptr;
        TakePictures(home / "pictures");
        return 0;
    }
    World world;
    OpenGallery(world);
    while (window->Update() && !world.IsQuitting()) {
        world.RunFrame();
        window->Draw();
    }
} catch (const std::exception& fault) {
    std::cerr << "Wildhollow: " << fault.what() << "\n";
    return 1;
}
