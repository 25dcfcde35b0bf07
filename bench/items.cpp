// What a list of 700 items costs the main thread in the frame that opens, sorts or moves it: the frame and the
// picture after it, without the graphics driver.
#include <benchmark/benchmark.h>

#include "data/model/user_data.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "tests/support/battle/sample_tables.h"
#include "ui/items/list/item_list_view.h"
#include "ui/sorting/sorting_item.h"

namespace {

constexpr int ITEMS = 700;

class Bag {
public:
    Bag() {
        LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
        SampleTables();
        std::vector<SummonerEquipItem> records(ITEMS);
        for (int i = 0; i < ITEMS; ++i) {
            SummonerEquipItem& record = records[static_cast<size_t>(i)];
            record.idx = i + 1;
            record.sidx = 30101001 + 1000 * (i % 6);
            record.cnt = record.status = 1;
            record.grade = i * 7 % 6 + 1;
            record.enchant = i % 20;
        }
        Data::UserData::Instance().UpdateSummonerEquipItemData(records, false);
        static const TemplateRef layout = Template::Read(
            R"(<ScreenRoot><Use layout="MainPanel"><add.ItemListView/><UILabelLocalize field="_Count"/>
                <Use layout="ItemSortBar" field="_SortingItem"/>
                <Use layout="CellList" field="_Cells" cell="ItemPortrait"/></Use></ScreenRoot>)",
            "Bag");
        list = Object::Instantiate(*layout).GetBelow<ItemListView>(true);
        view = list->Owner().GetBelow<ScrollView>();
        Pass();
    }
    ~Bag() { Data::UserData::Delete(); }

    void Open() {
        list->InitListView(ItemTab::WEAPON);
        Pass();
    }
    void Pass() {
        clock->now += 1 / 60.0;
        world.RunFrame();
        renderer.Draw();
    }

    ManualClock* clock = new ManualClock;
    World world{std::unique_ptr<Clock>(clock)};
    Renderer renderer{Gpu::MakeBlind()};
    ItemListView* list;
    ScrollView* view;
};

void OpenForTheFirstTime(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            Bag bag;
            state.ResumeTiming();
            bag.Open();
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(OpenForTheFirstTime)->Unit(benchmark::kMillisecond);

void OpenAgain(benchmark::State& state) {
    Bag bag;
    bag.Open();
    for (auto _ : state) bag.Open();
}
BENCHMARK(OpenAgain)->Unit(benchmark::kMillisecond);

void Sort(benchmark::State& state) {
    Bag bag;
    bag.Open();
    auto& sorting = *bag.list->Owner().GetBelow<SortingItem>(true);
    int times = 0;
    for (auto _ : state) {
        ++times % 2 ? sorting.BtnOrderByASC() : sorting.BtnOrderByDESC();
        bag.Pass();
    }
}
BENCHMARK(Sort)->Unit(benchmark::kMillisecond);

void Scroll(benchmark::State& state) {
    Bag bag;
    bag.Open();
    const Vec3 start = bag.view->ScrollPosition();
    float way = 0;
    for (auto _ : state) {
        way = way > 15000 ? 0 : way + 60;
        bag.view->SetScrollPosition(start + Vec3(0, way, 0));
        bag.Pass();
    }
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);

}  // namespace
