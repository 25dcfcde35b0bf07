// What the 2D screen costs the main thread: a frame and the picture after it, without the graphics driver.
#include <benchmark/benchmark.h>

#include <string>

#include "engine/draw/gpu/renderer.h"
#include "engine/layout/template.h"
#include "engine/scene/stepped_world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"

namespace {

AtlasRef SampleAtlas() {
    AtlasSprite cell;
    cell.name = "cell";
    cell.width = cell.height = 48;
    cell.left = cell.right = cell.top = cell.bottom = 14;
    AtlasSheet sheet;
    sheet.sprites.push_back(cell);
    return Atlas::Make("Sample", {Texture::White()}, sheet);
}

class Screenful : public SteppedWorld {
public:
    explicit Screenful(const std::string& layout) {
        std::string error;
        TemplateRef read = Template::Read("<ScreenRoot>" + layout + "</ScreenRoot>", "Bench", &error);
        if (!read) throw std::runtime_error(error);
        const Object& screen = Object::Instantiate(*read);
        const AtlasRef atlas = SampleAtlas();
        for (Sprite* sprite : screen.GetAllBelow<Sprite>()) sprite->SetAtlas(atlas);
        for (int i = 0; i < 3; ++i) Pass();
    }
    // So that nobody measures an empty picture.
    void Report(benchmark::State& state) {
        renderer.Driver().counts = {};
        Pass();
        state.counters["triangles"] = renderer.Driver().counts.triangles;
        state.counters["calls"] = renderer.Driver().counts.calls;
    }
    void Pass() {
        StepOnce(1 / 60.0);
        renderer.Draw();
    }

    Renderer renderer{Gpu::MakeBlind()};
};

// 2,000 sprites and 300 labels in groups.
std::string FullScreen() {
    std::string layout;
    for (int i = 0; i < 100; ++i) {
        layout += "<Object x=\"" + std::to_string(i * 11 - 550) + "\">";
        for (int y = -300; y < 300; y += 30)
            layout += "<Sprite sprite=\"cell\" width=\"40\" height=\"40\" y=\"" + std::to_string(y) + "\"/>";
        for (const char* text : {"소환수 훈련소", "1,284", "Lv.24 [58C17A]+3[-]"})
            layout += "<Label text=\"" + std::string(text) + "\"/>";
        layout += "</Object>";
    }
    return layout;
}

std::string List(int64_t cells) {
    std::string layout =
        "<ScrollView width=\"520\" height=\"520\">"
        "<Grid cellWidth=\"104\" cellHeight=\"104\" perLine=\"5\" pivot=\"Top\">";
    for (int64_t i = 0; i < cells; ++i)
        layout +=
            "<Sprite sprite=\"cell\" width=\"96\" height=\"96\"><Sprite sprite=\"cell\"/><Sprite "
            "sprite=\"cell\"/>"
            "<Label text=\"x" +
            std::to_string(i) + "\"/></Sprite>";
    return layout + "</Grid></ScrollView>";
}

void NothingChanged(benchmark::State& state) {
    Screenful screen(FullScreen());
    for (auto _ : state) screen.Pass();
    screen.Report(state);
}
BENCHMARK(NothingChanged)->Unit(benchmark::kMicrosecond);

void EverythingMoves(benchmark::State& state) {
    Screenful screen(FullScreen());
    std::vector<Object*> all;
    for (Widget* widget : screen.world.FindAll<Widget>()) all.push_back(&widget->Owner());
    for (auto _ : state) {
        for (Object* object : all) object->SetPosition(object->Position() + Vec3(0.01f, 0, 0));
        screen.Pass();
    }
    screen.Report(state);
}
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);

void EveryTextChanges(benchmark::State& state) {
    Screenful screen(FullScreen());
    const std::vector<Label*> labels = screen.world.FindAll<Label>();
    int number = 0;
    for (auto _ : state) {
        for (Label* label : labels) label->SetText(std::to_string(++number));
        screen.Pass();
    }
    screen.Report(state);
}
BENCHMARK(EveryTextChanges)->Unit(benchmark::kMicrosecond);

void Scrolling(benchmark::State& state) {
    Screenful screen(List(state.range(0)));
    auto* list = screen.world.Find<ScrollView>();
    const Vec3 start = list->ScrollPosition();
    float way = 0;
    for (auto _ : state) {
        way = way > 1500 ? 0 : way + 12;
        list->SetScrollPosition(start + Vec3(0, way, 0));
        screen.Pass();
    }
    screen.Report(state);
}
BENCHMARK(Scrolling)->Arg(100)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace
