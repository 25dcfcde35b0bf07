#include "app/pictures.h"

#include "core/res_mgr.h"
#include "engine/draw/gpu/window.h"
#include "engine/scene/world.h"
#include "screens/devtools/gallery/gallery.h"

void Pictures::TakeGallery(const std::filesystem::path& folder) {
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
    std::filesystem::create_directories(folder);
    struct {
        std::string name;
        int width;
    } const shapes[] = {{"16-9", 1280}, {"4-3", 960}, {"20-9", 1600}};
    for (const std::string language : {"korean", "english"}) {
        Gallery::SetLanguage(language == "korean");
        Gallery::Open();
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
}

bool Pictures::TakeStart(const std::filesystem::path& folder) {
    constexpr double LONGEST = 60, TO_SETTLE = 1;
    std::filesystem::create_directories(folder);
    std::unique_ptr<Window> window = Window::Open({.offscreen = true});
    World world;
    ResMgr::LoadInit();
    double opened = 0;
    while (Time::RealTime() < LONGEST && !world.IsQuitting()) {
        window->Update();
        world.RunFrame();
        if (world.ActiveScene() != "Title") continue;
        if (opened == 0) opened = Time::RealTime();
        if (Time::RealTime() - opened > TO_SETTLE) return window->SavePicture(folder / "Title.png");
    }
    return false;
}
