// What a frame on a field costs the main thread with forty creatures and ten other players, their pets and
// all that they send. The drawing counts, the graphics driver does not. Wanted: under 2 ms.
#include <benchmark/benchmark.h>

#include <ctime>

#include "app/tour/player.h"
#include "app/tour/tour.h"
#include "battle/around/zone_manager.h"
#include "core/res_mgr.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/service/services.h"
#include "sandbox/sandbox.h"
#include "screens/world/presence/zone_network_object.h"
#include "screens/world/zone/zone.h"
#include "tests/support/test_folder.h"

namespace {

constexpr int CREATURES = 40;
constexpr size_t OTHERS = 10;

double WorkOfThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// The field fills up when it comes back into sight.
void FillWithCreatures() {
    Zone& zone = *World::Current().Find<Zone>();
    *static_cast<int*>(TypeOf<Zone>().record->FindField("_MaxMonster")->In(&zone)) = CREATURES - 1;
    zone.Owner().SetActive(false);
    zone.Owner().SetActive(true);
}

void GoToField(Player& player) {
    ResMgr::LoadInit();
    player.See("TouchToStart");
    while (player.Sees("TouchToStart")) player.Touch("TouchToStart");
    player.Until("the lobby", [&] { return player.Sees("PopupOkCancel") || player.Sees("LobbyScene"); });
    if (player.Sees("PopupOkCancel")) player.Touch("Cancel");
    player.See("LobbyScene");
    const auto& tables = DataManager::Instance()._StageTable;
    for (const auto& [key, row] : tables->stage)
        if (!row.m_strcapturemap.empty()) {
            ZoneManager::Instance().Init(FindRow(tables, &JsonData::StageTable::stage, key));
            break;
        }
    ResMgr::LoadZone();
    player.Until("all who walk there",
                 [] { return World::Current().FindAll<ZoneNetworkObject>().size() == OTHERS; });
    FillWithCreatures();
    player.Pass(5);
}

void FieldFrame(benchmark::State& state) {
    Log::SetLowest(LogLevel::Error);
    const TestFolder folder;
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    sandbox.Rooms().Invite(OTHERS);
    sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json");
    sandbox.Start();
    BuildSettings::Get() = sandbox.Settings();
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    Tour::UseDeviceOf("veteran", folder.path / "device");
    {
        Player player;
        Renderer renderer(Gpu::MakeBlind());
        GoToField(player);
        renderer.Draw();
        for (auto _ : state) {
            const double begun = WorkOfThread();
            player.Frame();
            renderer.Draw();
            state.SetIterationTime(WorkOfThread() - begun);
        }
        state.counters["creatures"] = double(ZoneManager::Instance().monsters.size());
        state.counters["others"] = double(World::Current().FindAll<ZoneNetworkObject>().size());
    }
    sandbox.Stop();
}
BENCHMARK(FieldFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

}  // namespace
