// What lists of 700 items and of 250 pets cost the main thread in the frame that opens, sorts or moves them:
// the frame and the picture after it, without the graphics driver.
#include <benchmark/benchmark.h>

#include "data/model/user_data.h"
#include "data/tables/rows/pets.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/draw/picture/atlas.h"
#include "engine/scene/object.h"
#include "engine/scene/stepped_world.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/sprite.h"
#include "tests/support/battle/sample_tables.h"
#include "ui/items/list/item_list_view.h"
#include "ui/items/list/sorting_item.h"
#include "ui/pets/pet_list_view.h"
#include "ui/pets/sorting_pet.h"

namespace {

// Measures the frame in which a long list is opened, opened again, sorted or scrolled. Screen
// builds a layout from text and owns the world, while Bag and PetHouse fill the user's data and
// offer the same Open and Sorting, so that each benchmark template runs over both. Each measured
// step ends with Pass, which steps the world and draws it. Renderer and atlases outlive the single
// screens, so a new list pays for its own objects and not for pictures seen before.
constexpr int ITEMS = 700, PETS = 250;

// One for all, which knows the pictures that have been seen before.
Renderer& TheRenderer() {
    static Renderer renderer{Gpu::MakeBlind()};
    return renderer;
}

class Screen : public SteppedWorld {
public:
    explicit Screen(const std::string& panel) {
        LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
        SampleTables();
        // The lobby has loaded them long before.
        static const AtlasRef loaded[] = {Atlas::Named("EquipItemAtlas"), Atlas::Named("Interface")};
        std::string error;
        const TemplateRef layout = Template::Read(
            R"(<ScreenRoot><Use layout="MainPanel">)" + panel + "</Use></ScreenRoot>", "Bench", &error);
        // A layout that cannot be read ends the run with the reader's own message, before anything
        // is instantiated from it.
        if (!layout) throw std::runtime_error(error);
        root = &Object::Instantiate(*layout);
        view = root->GetBelow<ScrollView>();
        renderer.Driver().takesPicturesLater = true;  // as in the game, where they come beside the frame
    }
    // The user's data is shared by the whole program. Deleting it gives the next screen an empty
    // start, without the items or pets of this one.
    ~Screen() { Data::UserData::Delete(); }

    // The scene has loaded them, and so they stay.
    void KeepAtlases() const {
        // Static, so the references outlast the screen whose sprites they were taken from.
        static std::vector<AtlasRef> kept;
        for (const Sprite* sprite : root->GetAllBelow<Sprite>(true)) kept.push_back(sprite->GetAtlas());
    }
    void Pass() {
        StepOnce(1 / 60.0);
        renderer.Draw();
    }

    Renderer& renderer = TheRenderer();
    Object* root;
    ScrollView* view;
};

class Bag : public Screen {
public:
    Bag()
        : Screen(R"(<add.ItemListView/><UILabelLocalize field="_Count"/>
              <Use layout="ItemSortBar" field="_SortingItem"/>
              <Use layout="CellList" field="_Cells" cell="ItemPortrait"/>)") {
        std::vector<SummonerEquipItem> records(ITEMS);
        for (int i = 0; i < ITEMS; ++i) {
            SummonerEquipItem& record = records[static_cast<size_t>(i)];
            record.idx = i + 1;
            record.sidx = 30101001 + 1000 * (i % 6);
            record.cnt = record.status = 1;
            // As 7 leaves 1 when divided by 6, the grade runs along with sidx: item 8 has grade 56
            // % 6 + 1 = 3 and the third sidx. With 20 steps of enchant, the records repeat after
            // 60 items, apart from idx.
            record.grade = i * 7 % 6 + 1;
            record.enchant = i % 20;
        }
        Data::UserData::Instance().UpdateSummonerEquipItemData(records, false);
        // Runs a first frame with the records in place, so that the start of the components is not
        // charged to Open.
        Pass();
    }

    void Open() {
        auto& list = *root->GetBelow<ItemListView>();
        // Moves the current tab away from WEAPON, so that opening again does not find it already
        // chosen.
        list.CurTab = ItemTab::TAB_MAX;
        list.InitListView(ItemTab::WEAPON);
        Pass();
    }
    SortPanel& Sorting() { return *root->GetBelow<SortingItem>(); }
};

class PetHouse : public Screen {
public:
    PetHouse()
        : Screen(R"(<add.PetListView/><Use layout="CellList" field="_Cells" cell="PetPortrait"/>
              <Use layout="PetSortBar"/>)") {
        const auto& species = DataManager::Instance()._PetTable->pettable;
        for (int i = 0; i < PETS; ++i) {
            P_PET_LIST_INFO record;
            record.idx = i + 1;
            // Goes through the species in the order of the table and starts over when there are
            // fewer than 250. The table must not be empty; Screen has loaded the sample tables by
            // now.
            record.sidx = std::next(species.begin(), i % static_cast<int>(species.size()))->first;
            record.lv = i % 60 + 1;
            auto pet = std::make_shared<PetData>();
            pet->SetInfoFromPacket(record);
            Data::UserData::Instance().UpdatePetData(pet, false);
        }
        Pass();
    }

    void Open() {
        auto& list = *root->GetBelow<PetListView>();
        auto& sorting = *root->GetBelow<SummonerInfoUI::SortingPet>();
        list.InitMyPetListView();
        // The sorting bar is given the cells of the list, so the list is set up first. The sort by
        // name belongs to the measured opening.
        sorting.Serve(*list.Cells());
        sorting.InitCheck();
        sorting.SortingSaveValue();
        sorting.BtnSorting("NAME");
        Pass();
    }
    SortPanel& Sorting() { return *root->GetBelow<SummonerInfoUI::SortingPet>(); }
};

template <class List>
void OpenForTheFirstTime(benchmark::State& state) {
    {
        // A trial list, opened without timing. Its atlases are kept before it goes, so that no
        // timed opening has to load them.
        List list;
        list.Open();
        list.KeepAtlases();
    }
    for (auto _ : state) {
        state.PauseTiming();
        {
            List list;
            // Only Open is timed. Building the list lies before this line, and its destruction
            // after the next pause, at the end of the block.
            state.ResumeTiming();
            list.Open();
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}

template <class List>
void OpenAgain(benchmark::State& state) {
    List list;
    // The first opening stays out of the loop, so the loop measures a list whose objects are
    // already there.
    list.Open();
    for (auto _ : state) list.Open();
}

template <class List>
void Sort(benchmark::State& state) {
    List list;
    list.Open();
    int times = 0;
    for (auto _ : state) {
        // Changes the direction each time, ascending first. Otherwise the list would already be in
        // the wanted order from the second round on.
        ++times % 2 ? list.Sorting().BtnOrderByASC() : list.Sorting().BtnOrderByDESC();
        list.Pass();
    }
}

template <class List>
void Scroll(benchmark::State& state) {
    List list;
    list.Open();
    const Vec3 start = list.view->ScrollPosition();
    float way = 0;
    for (auto _ : state) {
        // Moves on by 60 a frame up to 3060 and then jumps back to 0. Counting from the start
        // position keeps the way from drifting, and the jump back is timed like any other frame.
        way = way > 3000 ? 0 : way + 60;
        list.view->SetScrollPosition(start + Vec3(0, way, 0));
        list.Pass();
    }
}

BENCHMARK(OpenForTheFirstTime<Bag>)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenForTheFirstTime<PetHouse>)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAgain<Bag>)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAgain<PetHouse>)->Unit(benchmark::kMillisecond);
BENCHMARK(Sort<Bag>)->Unit(benchmark::kMillisecond);
BENCHMARK(Sort<PetHouse>)->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll<Bag>)->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll<PetHouse>)->Unit(benchmark::kMillisecond);

}  // namespace
