// What a frame on a field costs the main thread with forty creatures and so many other players with their
// pets, half of whom walk, also while a notice is read. The drawing counts, the graphics driver does not.
// Wanted: under 2 ms.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "app/tour/player.h"
#include "app/tour/tour.h"
#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/log.h"
#include "engine/service/room_frames.h"
#include "engine/service/room_view.h"
#include "engine/service/services.h"
#include "sandbox/sandbox.h"
#include "screens/world/presence/zone_network_object.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "tests/support/test_folder.h"

namespace {

// Measures the processor time that the main thread spends on a frame of a field, played through
// the real way from title to lobby to zone against a sandbox server. Crowd takes the place of the
// room service: it reports other players to the listener that the game registers, and later moves
// half of them. GoToField has to come first, because Crowd places its players around the summoner
// of the current zone scene. The loop hands its own times to the benchmark, so that only the
// game's frame and its drawing count.
constexpr int CREATURES = 40;

// Seconds of processor time of the calling thread. Waiting and the work of other threads are not
// in it, so only differences taken on the same thread mean anything.
double WorkOfThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// A room in which others are just when they are wanted. They stand before the player, in rows.
class Crowd : public RoomService {
public:
    explicit Crowd(int size) : players_(static_cast<size_t>(size)) {}

    // Needs a listener and a current zone scene. Each record is complete before the listener hears
    // of it, and the player enters before the event that spawns his view.
    void Arrive() {
        constexpr int SPAWN = 1;
        for (size_t i = 0; i < players_.size(); ++i) {
            // Number 1 is the local player, so the others begin at 2.
            const int number = static_cast<int>(i) + 2;
            const Vec3 place = PlaceOf(i);
            players_[i] = {.number = number, .nickname = "Player " + std::to_string(number)};
            players_[i].properties.ints["petModelIdx"] = 100122;
            players_[i].properties.places["position"] = {place.x, place.y, place.z};
            listener_->PlayerEntered(players_[i]);
            listener_->RoomEventReceived({SPAWN, number, {ViewOf(number)}});
        }
    }
    // Every second one walks to and fro.
    void Walk() {
        constexpr float PACE = 0.4f;
        constexpr int TURNS = 20;
        // Moves are sent at one call in three, which leaves two calls out of three without any.
        if (++steps_ % 3 != 0) return;
        for (size_t i = 0; i < players_.size(); i += 2) {
            // A way there and back takes 40 moves, or 120 calls. At call 30 the step is 10 and the
            // way 0.4 * 10 = 4; at step 20 it is 8, the farthest; at step 30 it is 4 again, now
            // facing -90.
            const int number = players_[i].number, step = steps_ / 3 % (2 * TURNS);
            const Vec3 way(PACE * static_cast<float>(std::min(step, 2 * TURNS - step)), 0, 0);
            // Finds the view by the number that Arrive sent with the spawn event. The view must
            // exist by now, which is why frames pass between Arrive and the first Walk.
            RoomView::Following(ViewOf(number))->GoTo(PlaceOf(i) + way, step < TURNS ? 90 : -90);
            listener_->RoomEventReceived({MOVES, number, {}});
        }
    }

    void SetListener(RoomListener* listener) override { listener_ = listener; }
    // The room is connected from the start, and what the game wants to send is dropped, so no
    // network takes part in the measured frame.
    void Connect(const std::string&, const std::string&) override {}
    bool IsConnected() const override { return true; }
    void JoinRandomRoom(const RoomProperties&, int) override {}
    void CreateRoom(const std::string&, const RoomProperties&, int) override {}
    void LeaveRoom() override {}
    const RoomPlayer& LocalPlayer() const override { return own_; }
    void SetNickName(const std::string&) override {}
    void SetProperties(const RoomProperties&) override {}
    const RoomPlayer* GetPlayer(int number) const override {
        // Undoes the numbering of Arrive: number 2 lies in slot 0, number 31 in slot 29. Valid
        // from 2 up to the size of the crowd plus 1.
        return &players_[static_cast<size_t>(number) - 2];
    }
    void SendEvent(int, const std::vector<int>&, bool) override {}
    int AllocateView() override { return 0; }
    void SendMove(int, const Vec3&, float, bool) override {}

private:
    static int ViewOf(int number) { return number * VIEWS_EACH + 1; }
    static Vec3 PlaceOf(size_t i) {
        constexpr size_t ROW = 6;
        // Rows of six, 2.5 apart. Slot 8 is column 2 of row 1, so it stands at x -1 and z 4.5 from
        // the summoner.
        const auto column = static_cast<float>(i % ROW), row = static_cast<float>(i / ROW);
        return ZoneScene::current->GetSummonerPos() + Vec3(2.5f * column - 6, 0, 2 + 2.5f * row);
    }

    // Not owned. Arrive and Walk use it without asking, so SetListener must have been called
    // before them.
    RoomListener* listener_ = nullptr;
    RoomPlayer own_{.number = 1};
    std::vector<RoomPlayer> players_;
    int steps_ = 0;
};

// The field fills up when it comes back into sight.
void FillWithCreatures() {
    Zone& zone = *World::Current().Find<Zone>();
    *static_cast<int*>(TypeOf<Zone>().record->FindField("_MaxMonster")->In(&zone)) = CREATURES - 1;
    // The new limit takes effect as the zone is switched off and on again, so it has to be written
    // first.
    zone.Owner().SetActive(false);
    zone.Owner().SetActive(true);
}

void GoToField(Player& player) {
    ResMgr::LoadInit();
    player.See("TouchToStart");
    while (player.Sees("TouchToStart")) player.Touch("TouchToStart");
    // A popup may lie over the way to the lobby. Either sight ends the wait, and the popup is
    // cancelled before the lobby is asked for.
    player.Until("the lobby", [&] { return player.Sees("PopupOkCancel") || player.Sees("LobbyScene"); });
    if (player.Sees("PopupOkCancel")) player.Touch("Cancel");
    player.See("LobbyScene");
    const auto& tables = DataManager::Instance()._StageTable;
    // Takes the first stage in the order of the table that names a capture map. ZoneManager has to
    // know it before LoadZone.
    for (const auto& [key, row] : tables->stage)
        if (!row.m_strcapturemap.empty()) {
            ZoneManager::Instance().Init(FindRow(tables, &JsonData::StageTable::stage, key));
            break;
        }
    ResMgr::LoadZone();
    player.See("FieldInterface");
    FillWithCreatures();
    player.Pass(5);
}

void FieldFrame(benchmark::State& state) {
    constexpr int NOTICE_FRAMES = 60;  // that one is up, at least
    const auto others = static_cast<int>(state.range(0));
    const bool isNoticeUp = state.range(1);
    Log::SetLowest(LogLevel::Error);
    const TestFolder folder;
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    sandbox.Game().Settle(SOURCE_DIR "/sandbox/players/veteran.json");
    sandbox.Start();
    BuildSettings::Get() = sandbox.Settings();
    // Must follow the line above, which replaces the settings as a whole and would undo this.
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    Tour::UseDeviceOf("veteran", folder.path / "device");
    {
        Player player;
        Renderer renderer(Gpu::MakeBlind());
        auto owned = std::make_unique<Crowd>(others);
        // Services takes over the ownership in the next line. The object itself does not move, so
        // this reference stays good as long as Services keeps it.
        Crowd& crowd = *owned;
        Services::Get().rooms = std::move(owned);
        GoToField(player);
        crowd.Arrive();
        player.Pass(5);
        // The first drawing of the crowd happens here, outside the measured frames.
        renderer.Draw();
        double longest = 0;
        int frame = 0;
        for (auto _ : state) {
            // Shows a notice at frames 0, 60, 120 and so on, ten times in 600 iterations. Showing
            // it and walking the crowd come before the clock is read, but what they cause within
            // the frame is counted.
            if (isNoticeUp && frame++ % NOTICE_FRAMES == 0)
                Notices::ShowToast("Somebody has come to this place.");
            crowd.Walk();
            const double begun = WorkOfThread();
            player.Frame();
            renderer.Draw();
            const double work = WorkOfThread() - begun;
            longest = std::max(longest, work);
            state.SetIterationTime(work);
        }
        state.counters["longest ms"] = longest * 1000;
        // Counted from the world instead of repeated from the constants, so the output shows
        // whether the field really filled up.
        state.counters["creatures"] = double(ZoneManager::Instance().monsters.size());
        state.counters["others"] = double(World::Current().FindAll<ZoneNetworkObject>().size());
    }
    // The player and the renderer are gone by now, as their block has ended, so nothing of theirs
    // runs on without the server.
    sandbox.Stop();
}
// The fixed number of iterations spares the benchmark trial runs, each of which would play the
// whole way to the field again. The last two cases differ in the notice alone.
BENCHMARK(FieldFrame)
    ->ArgNames({"others", "notice"})
    ->Args({10, 0})
    ->Args({30, 0})
    ->Args({30, 1})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(600);

}  // namespace
