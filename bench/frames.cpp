// What a frame asks of the graphics chip in the moments of the game that ask most, in a window of 1280 x 720:
//
//     bench-frames                        prints them, and ends with 1 when one misses a goal
//     bench-frames BagMain CashShopMain   the same for windows of the town, by the names of their doors
//
// Nothing is really drawn: a driver of our own adds up what a real one would be told.
#include <algorithm>
#include <array>
#include <cstdio>
#include <cstring>
#include <map>
#include <set>

#include "app/battles/battle_runner.h"
#include "app/tour/battles.h"
#include "app/tour/player.h"
#include "app/tour/stops/stops.h"
#include "app/tour/tour.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/renderer.h"
#include "engine/draw/screen.h"
#include "engine/log.h"
#include "sandbox/sandbox.h"
#include "tests/support/sandbox/noon.h"
#include "tests/support/test_folder.h"
#include "ui/menu/doors.h"

namespace {

constexpr double MEGABYTE = 1 << 20;

// What a phone manages: draw calls and passes together, how often each pixel of the screen is painted, and
// the pictures that its chip has room for.
struct Goals {
    int calls = 100;
    double layers = 3.5;
    double megabytes = 150;
};

struct Figures {
    int calls = 0, passes = 0;
    double layers = 0, passLayers = 0;  // painted pixels by those of the screen
    double bytesSent = 0;
    double there = 0, drawn = 0;  // bytes of pictures in the chip's memory, and of those that a frame shows
};

// How much of the target a triangle covers, from 0 to 1, within `shown`. Corners are those that the chip
// gets: before the division by w.
double Covered(const std::array<Vec4, 3>& corners, const Rect& shown) {
    struct Edge {
        Vec4 inside;  // positive with a corner on the side that is seen
        float least = 0;
    };
    const std::array<Edge, 5> edges = {{{{1, 0, 0, -shown.min.x}},
                                        {{-1, 0, 0, shown.max.x}},
                                        {{0, 1, 0, -shown.min.y}},
                                        {{0, -1, 0, shown.max.y}},
                                        {{0, 0, 0, 1}, 1e-5f}}};
    std::array<Vec4, 8> shape, cut;
    size_t count = std::ranges::copy(corners, shape.begin()).out - shape.begin();
    for (const auto& [inside, least] : edges) {
        size_t kept = 0;
        for (size_t i = 0; i < count; ++i) {
            const Vec4 &here = shape[i], &next = shape[(i + 1) % count];
            const float from = glm::dot(inside, here) - least, to = glm::dot(inside, next) - least;
            if (from >= 0) cut[kept++] = here;
            if ((from >= 0) != (to >= 0)) cut[kept++] = glm::mix(here, next, from / (from - to));
        }
        std::swap(shape, cut);
        count = kept;
    }
    double twice = 0;
    for (size_t i = 0; i < count; ++i) {
        const Vec2 a = Vec2(shape[i]) / shape[i].w,
                   b = Vec2(shape[(i + 1) % count]) / shape[(i + 1) % count].w;
        twice += double(a.x) * b.y - double(b.x) * a.y;
    }
    return std::abs(twice) / 2 / 4;  // both sides of the target are 2 long
}

class CountingGpu : public Gpu {
public:
    // What was told since the last call.
    Figures Take() {
        Figures taken = std::exchange(figures_, {});
        for (const auto& [handle, bytes] : pictures_) taken.there += bytes;
        for (const uint32_t handle : drawn_) taken.drawn += pictures_[handle];
        drawn_.clear();
        return taken;
    }

    void Begin(const TextureRef& target, const Rect& part, const std::optional<Color>&) override {
        const Vec2 screen(Screen::PixelWidth(), Screen::PixelHeight());
        const Vec2 size = part.Size() * (target ? Vec2(target->Width(), target->Height()) : screen);
        share_ = double(size.x) * size.y / (double(screen.x) * screen.y);
        if (target) drawn_.insert(Handle(*target));
    }
    Image Read() override { return {}; }
    void Pass(std::string_view, const TextureRef& source, const TextureRef& second, const TextureRef& target,
              std::span<const Value>) override {
        Begin(target, {{0, 0}, {1, 1}}, std::nullopt);
        for (const TextureRef& picture : {source, second})
            if (picture) drawn_.insert(Handle(*picture));
        ++figures_.passes;
        figures_.passLayers += share_;
    }

protected:
    uint32_t Send(uint32_t handle, std::span<const Vertex> vertices,
                  std::span<const uint32_t> indices) override {
        if (!handle) handle = ++last_;
        figures_.bytesSent += double(vertices.size_bytes() + indices.size_bytes());
        meshes_[handle] = {{vertices.begin(), vertices.end()}, {indices.begin(), indices.end()}};
        return handle;
    }
    void ForgetMesh(uint32_t handle) override { meshes_.erase(handle); }
    void DrawBatch(uint32_t mesh, const Mesh::Batch& batch, uint32_t firstIndex, uint32_t indexCount,
                   const State& state) override {
        ++figures_.calls;
        for (const TextureRef& texture : batch.textures) drawn_.insert(Handle(*texture));
        const Rect whole{{-1, -1}, {1, 1}};
        const Rect shown = state.clip ? state.clip->Within(whole) : whole;
        if (shown.IsEmpty()) return;
        const auto& [vertices, indices] = meshes_[mesh];
        for (size_t i = firstIndex; i < firstIndex + indexCount; i += 3) {
            std::array<Vec4, 3> corners;
            for (size_t j = 0; j < 3; ++j)
                corners[j] = state.matrix * Vec4(vertices[indices[i + j]].place, 1);
            figures_.layers += share_ * Covered(corners, shown);
        }
    }
    uint32_t SendTexture(uint32_t handle, const Upload& upload) override {
        constexpr double SMALLER_COPIES = 1 + 1.0 / 4 + 1.0 / 16 + 1.0 / 64;
        if (!handle) handle = ++last_;
        const double row = double(upload.width) * upload.pixelSize * (upload.isFine ? 2 : 1);
        pictures_[handle] = row * upload.height * (upload.smaller ? SMALLER_COPIES : 1);
        if (upload.pixels) figures_.bytesSent += row * upload.rows;
        return handle;
    }
    void ForgetTexture(uint32_t handle) override {
        pictures_.erase(handle);
        drawn_.erase(handle);
    }

private:
    Figures figures_;
    double share_ = 1;  // of the screen, that is drawn into
    std::map<uint32_t, std::pair<std::vector<Vertex>, std::vector<uint32_t>>> meshes_;
    std::map<uint32_t, double> pictures_;
    std::set<uint32_t> drawn_;
    uint32_t last_ = 0;
};

// Plays with a renderer that counts, and prints what it has counted.
class Meter {
public:
    explicit Meter(Player& player) : player_(player) {
        gpu_->takesPicturesLater = true;  // as in the game
        player.eachFrame = [this] { renderer_.Draw(); };
    }
    ~Meter() { player_.eachFrame = nullptr; }

    static void PrintHead() {
        std::printf("%-24s %5s %6s %6s %6s %9s %6s %6s %8s\n", "moment", "calls", "passes", "layers",
                    "passes", "sent kB", "there", "drawn", "left out");
    }
    // Whether all figures so far have been as they shall be.
    static bool IsFit() {
        if (!isFit_)
            std::printf("! misses a goal: at most %d calls and passes, %.1f layers, %.0f MB of pictures\n",
                        GOALS.calls, GOALS.layers, GOALS.megabytes);
        return isFit_;
    }

    // A second of what is to be seen now: its heaviest frame, and what is sent in one on average.
    void Measure(const char* moment) {
        constexpr int FRAMES = 30;
        player_.Until("all pictures",
                      [&] { return !gpu_->IsExpecting() && !AssetBundleManager::Instance()->IsLoading(); });
        renderer_.DrawNext();
        gpu_->Take();
        player_.Frame();
        Figures most = gpu_->Take();
        double sent = 0;
        int leftOut = 0;
        for (int i = 0; i < FRAMES; ++i) {
            player_.Frame();
            const Figures frame = gpu_->Take();
            sent += frame.bytesSent / FRAMES;
            leftOut += frame.calls == 0;
            if (frame.layers + frame.passLayers >= most.layers + most.passLayers) most = frame;
        }
        const bool isFit = most.calls + most.passes <= GOALS.calls && most.layers <= GOALS.layers &&
                           most.there <= GOALS.megabytes * MEGABYTE;
        isFit_ &= isFit;
        std::printf("%-24s %5d %6d %6.1f %6.1f %9.1f %6.0f %6.0f %5d/%d%s\n", moment, most.calls, most.passes,
                    most.layers, most.passLayers, sent / 1000, most.there / MEGABYTE, most.drawn / MEGABYTE,
                    leftOut, FRAMES, isFit ? "" : "  !");
        std::fflush(stdout);
    }

private:
    static constexpr Goals GOALS;
    static inline bool isFit_ = true;
    Player& player_;
    CountingGpu* gpu_ = new CountingGpu;
    Renderer renderer_{std::unique_ptr<Gpu>(gpu_)};
};

void LookIntoWindow(Player& player, Meter& meter, const char* door) {
    Doors::Enter(door);
    player.Pass(2);
    meter.Measure(door);
    player.Touch(player.Sees("TopBack") ? "TopBack" : std::string(door) + "/Close");
    player.Pass(1);
}

void LookAround(Player& player, Meter& meter) {
    meter.Measure("town");
    for (const char* door : {"BagMain", "SetupMain", "CashShopMain", "AltarMain"})
        LookIntoWindow(player, meter, door);
    const auto hatching = [&](const char*, const char* picture, double after = 0) {
        player.Pass(after);
        if (!std::strcmp(picture, "hatching-at-once")) meter.Measure("question");
        if (!std::strcmp(picture, "reveal")) meter.Measure("hatching with rays");
        if (!std::strcmp(picture, "hatched")) meter.Measure("hatched");
    };
    Tour::LookAtAltars(player, hatching, hatching);
    Tour::SetOut(player, {"Chapters/0", "StageRow3", "StageField"});
    player.See("FieldInterface");
    player.Pass(2);
    meter.Measure("field");
    player.Touch("Exit");
    player.See("LobbyScene");
    Tour::SetOut(player, {"SPECIAL", "Chapters/0", "StageChallenge"});
    player.See("BattleUIPanel");
    player.Pass(2);
    meter.Measure("battle");
    LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");  // with the creatures that join in now
    BattleRunner::FillBoards();
    player.Pass(1);
    meter.Measure("battle, 24 places");
}

void LookAtAllCreatures(Player& player, Meter& meter) {
    Doors::Enter("PetInfoMain");
    player.Touch("ShowAll");
    player.Pass(1);
    meter.Measure("list of 250 creatures");
}

// From the start of the program to the town, and on.
void Play(const std::function<void(Player&, Meter&)>& look, bool isTitleMeasured = false) {
    Player player;
    Meter meter(player);
    ResMgr::LoadInit();
    player.See("TouchToStart");
    player.Pass(1);
    if (isTitleMeasured) meter.Measure("title");
    Tour::GoToLobby(player);
    player.Pass(2);
    if (player.Sees("DailyLoginBonus")) Tour::LookAtGifts(player, [](const char*, const char*, double) {});
    player.Until("the last answer", [] { return Notices::overlay == 0; });
    look(player, meter);
}

}  // namespace

int main(int count, char** arguments) try {
    const std::vector<const char*> windows(arguments + 1, arguments + count);
    const std::string veteran = SOURCE_DIR "/sandbox/players/veteran.json";
    Log::SetLowest(LogLevel::Error);
    const TestFolder folder;
    Sandbox sandbox({.content = BUILD_DIR "/content/server", .accounts = folder.path / "accounts"});
    StartAtNoon(sandbox);
    BuildSettings::Get() = sandbox.Settings();
    BuildSettings::Get().packagedAssets = BUILD_DIR "/content/packaged";
    Tour::UseDeviceOf("veteran", folder.path / "device");

    Meter::PrintHead();
    sandbox.Game().Settle(veteran);
    if (windows.empty()) {
        Play(LookAround, true);
        sandbox.Game().Settle(veteran, true);  // with more than can be carried into a fight
        Play(LookAtAllCreatures);
    } else {
        Play([&](Player& player, Meter& meter) {
            for (const char* window : windows) LookIntoWindow(player, meter, window);
        });
    }
    sandbox.Stop();
    return Meter::IsFit() ? 0 : 1;
} catch (const std::exception& fault) {
    std::fprintf(stderr, "bench-frames: %s\n", fault.what());
    return 1;
}
