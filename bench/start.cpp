// The way of a player who is known, from the start of the program to the lobby, with everything on the
// device. Each round is a process of its own. The drawing counts, the graphics driver does not.
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <ctime>
#include <fstream>
#include <iostream>

#include "app/tour/newcomer.h"
#include "app/tour/player.h"
#include "core/res_mgr.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/draw/input.h"
#include "engine/draw/quality.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/scene/world.h"
#include "engine/service/services.h"
#include "engine/time/frame_pace.h"
#include "sandbox/sandbox.h"
#include "tests/support/test_folder.h"

namespace {

double Seconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

struct Figures {
    double toTitle = 0;       // from the start of the process, in seconds
    double toLobby = 0;       // from the touch on the title
    double longestFrame = 0;  // work of the main thread
    double heap = 0;          // bytes in the lobby
};

// The main loop, at the game's frame rate.
class Client {
public:
    Client() { renderer_.Driver().takesPicturesLater = true; }
    void Frame() {
        const double begun = Seconds(CLOCK_THREAD_CPUTIME_ID);
        world.RunFrame();
        if (pace_.IsPictureDue(ResMgr::IsHurried()))
            renderer_.Draw();
        else
            renderer_.Driver().TakePictures();
        const double work = Seconds(CLOCK_THREAD_CPUTIME_ID) - begun;
        longest = std::max(longest, work);
        if (std::getenv("FRAMES") && work > 0.008)
            std::cerr << "  " << int(work * 1000) << " ms in frame " << Time::FrameCount() << " of "
                      << world.ActiveScene() << "\n";
        pace_.Wait(Graphics::targetFrameRate, ResMgr::IsHurried());
    }
    bool AwaitsPictures() const { return renderer_.Driver().IsExpecting(); }
    bool Sees(const char* name) const {
        const Object* object = world.FindObject(name);
        return object && object->IsShown();
    }
    void Touch(const char* name) {
        for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
            if (const Object* object = world.FindObject(name))
                Input::Push({.kind = kind, .place = Vec2(object->WorldPosition())});
            Frame();
        }
    }

    World world;
    double longest = 0;

private:
    Renderer renderer_{Gpu::MakeBlind()};
    FramePace pace_;
};

Figures Travel(double started) {
    Client client;
    Figures figures;
    ResMgr::LoadInit();
    while (client.world.ActiveScene() != "Title") client.Frame();
    figures.toTitle = Seconds(CLOCK_MONOTONIC) - started;
    double touched = 0;
    while (!client.Sees("TouchToStart")) client.Frame();
    while (client.Sees("TouchToStart")) {
        touched = Seconds(CLOCK_MONOTONIC);
        client.Touch("TouchToStart");
    }
    while (client.world.ActiveScene() != "Lobby") client.Frame();
    figures.toLobby = Seconds(CLOCK_MONOTONIC) - touched;
    for (int i = 0; i < 30 || client.AwaitsPictures(); ++i) client.Frame();
    figures.longestFrame = client.longest;
    const struct mallinfo2 heap = mallinfo2();
    figures.heap = double(heap.uordblks + heap.hblkhd);
    return figures;
}

// A player comes for the first time; all there is arrives during the first evening.
void Prepare() {
    Player player;
    ResMgr::LoadInit();
    player.Touch("LoginButton");
    player.Touch("TermsOk");
    player.Touch("Guest");
    player.Write("Name", "Harin");
    player.Touch("NameOk");
    player.Touch("NameSubmit");
    Tour::PlayFirstEvening(player, [](const char*, const char*, double) {}, [](const char*, const char*) {});
    player.See("LobbyScene");
}

// The program again, as a player's client: what it measures comes back as a line.
Figures RunClient(const std::string& server, const std::string& device, bool isNew) {
    const std::string out = device + ".figures";
    const std::string started = std::to_string(Seconds(CLOCK_MONOTONIC));
    const pid_t child = fork();
    if (child == 0) {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        const char* arguments[] = {"bench-start",  "--client",      server.c_str(),
                                   device.c_str(), started.c_str(), isNew ? "new" : "known",
                                   out.c_str(),    nullptr};
        execv("/proc/self/exe", const_cast<char**>(arguments));
        _exit(1);
    }
    int result = 0;
    waitpid(child, &result, 0);
    Figures figures;
    std::ifstream(out) >> figures.toTitle >> figures.toLobby >> figures.longestFrame >> figures.heap;
    if (result != 0) throw std::runtime_error("the client did not get to the lobby");
    return figures;
}

int BeClient(char** arguments) {
    Log::SetLowest(LogLevel::Error);
    SetDataFolder(arguments[3]);
    BuildSettings::Get().UseServer(arguments[2]);
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    Services::Get() = Services::MakeLocal();
    if (std::string_view(arguments[5]) == "new") {
        Prepare();
        return 0;
    }
    const Figures figures = Travel(std::stod(arguments[4]));
    std::ofstream(arguments[6]) << figures.toTitle << " " << figures.toLobby << " " << figures.longestFrame
                                << " " << figures.heap;
    return 0;
}

double DownloadBytes() {
    double bytes = 0;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(BUILD_DIR "/content/server/Android"))
        if (file.is_regular_file()) bytes += double(file.file_size());
    return bytes;
}

// The best of the rounds for each figure: other programs only make them worse.
void StartToLobby(benchmark::State& state) {
    const TestFolder folder;
    const std::string device = folder.path / "device";
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    sandbox.Start();
    RunClient(sandbox.Address(), device, true);
    Figures best{1e9, 1e9, 1e9, 1e9};
    for (auto _ : state) {
        const Figures round = RunClient(sandbox.Address(), device, false);
        best.toTitle = std::min(best.toTitle, round.toTitle);
        best.toLobby = std::min(best.toLobby, round.toLobby);
        best.longestFrame = std::min(best.longestFrame, round.longestFrame);
        best.heap = std::min(best.heap, round.heap);
    }
    state.counters["to_title_ms"] = best.toTitle * 1000;
    state.counters["to_lobby_ms"] = best.toLobby * 1000;
    state.counters["longest_frame_ms"] = best.longestFrame * 1000;
    state.counters["heap_MB"] = best.heap / 1e6;
    state.counters["download_MB"] = DownloadBytes() / 1e6;
    sandbox.Stop();
}
BENCHMARK(StartToLobby)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

}  // namespace

int main(int count, char** arguments) {
    if (count == 7 && std::strcmp(arguments[1], "--client") == 0) return BeClient(arguments);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
