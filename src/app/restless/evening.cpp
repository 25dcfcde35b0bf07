#include "app/restless/evening.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iostream>
#include <mutex>

#include "app/restless/known_things.h"
#include "app/restless/outings.h"
#include "app/restless/restless_fingers.h"
#include "app/restless/tunnels.h"
#include "app/tour/stops/stops.h"
#include "app/tour/tour.h"
#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/service/local.h"
#include "engine/web/http.h"
#include "missions/quest_kinds.h"
#include "net/http_manager.h"
#include "net/packet_global.h"
#include "screens/roster/deck/unsaved_decks.h"
#include "screens/world/lobby/lobby_scene.h"
#include "ui/popup/popup_base.h"

namespace {

namespace fs = std::filesystem;

constexpr double ROUND = 90;         // played seconds from one comparison to the next
constexpr double FIRST_ROUND = 240;  // the same for who is not in the lobby yet
constexpr int DEAF = 60;             // gestures without any answer
constexpr double STUCK = 60;         // played seconds under a cover
constexpr double REAL_STUCK = 20;    // as many real ones: the servers do not play faster
constexpr double BARRED = 40;        // played seconds after which an outing turns back
constexpr double REAL_BARRED = 0.5;  // the same in real ones
constexpr long REAL_SILENCE = 2;     // after which a request is given up
constexpr const char* DEVICE = "device";

struct Weather {
    int requests = 0, refused = 0, late = 0, lost = 0, damaged = 0;
    FIELDS(Weather, requests, refused, late, lost, damaged)
};

// Kept in the order in which they come, each once with its number.
class Findings {
public:
    void Add(const std::string& text) {
        std::lock_guard lock(mutex_);
        ++texts_[text];
    }
    int Count() const { return static_cast<int>(texts_.size()); }
    void Tell(std::ostream& out) const {
        for (const auto& [text, count] : texts_) out << "  " << count << " x " << text << "\n";
    }

private:
    std::mutex mutex_;
    OrderedMap<std::string, int> texts_;
};

class Sitting {
public:
    explicit Sitting(const Evening::Plan& plan)
        : plan_(plan), trail_(plan.folder / "trail.txt"), fingers_(player_, plan.seed, trail_) {
        player_.awaitsAnswers = true;
        player_.patience = REAL_STUCK;
        Http::longestSilence = REAL_SILENCE;
        player_.eachFrame = [this] { tunnels_.Pass(player_.Played()); };
        Random::Seed(plan.seed);
        SetLinkOpener([](const std::string&) { return true; });
        // Troubles on the way are errors in the log, too; a fault comes with its place, or leads to the
        // title.
        listener_ = Log::Listen([this](const LogLine& line) {
            if (line.level == LogLevel::Info) return;
            std::string text = line.text.substr(0, 300);
            std::ranges::replace(text, '\n', ' ');
            const bool isThrownOut = text.find("데이터의 오류가 발생하였습니다.") != std::string::npos;
            (line.trace.empty() && !isThrownOut ? errors_ : faults_)
                .Add(line.trace.empty() ? text : text + " at " + line.trace);
        });
    }
    ~Sitting() { Log::StopListening(listener_); }

    int Spend() {
        Begin();
        uint64_t round = 0;
        while (IsGoingOn(plan_.minutes * 60)) {
            const uint64_t number = plan_.seed + round;
            const Outings::Outing& outing = Outings::All()[number % Outings::All().size()];
            const bool isAtHome = LobbyScene::current != nullptr;
            const bool isFine = number / Outings::All().size() % 2 == 0;  // each outing in both weathers
            if (isAtHome && isFine) SetOut(outing);
            Ask("storm?" + std::to_string(plan_.seed * 1000 + round++));
            tunnels_.Begin(number, player_.Played());
            if (isAtHome && !isFine) SetOut(outing);
            const double end =
                std::min(player_.Played() + (isAtHome ? ROUND : FIRST_ROUND), plan_.minutes * 60);
            while (IsGoingOn(end)) {
                fingers_.Act();
                Watch();
            }
            CalmDown();
            Compare();
        }
        if (fingers_.Gestures() == 0) faults_.Add("nobody has played: not one gesture in the whole evening");
        Tell();
        return faults_.Count();
    }

private:
    void Begin() {
        Services::Get() = Services::MakeLocal();
        Data::GlobalData::Instance()->SetMyLanguage(plan_.seed % 2 ? "KO" : "EN");
        Restart();
        if (!plan_.player.empty()) Return();
    }

    bool IsGoingOn(double end) const { return player_.Played() < end && !World::Current().IsQuitting(); }

    // As far as the player's state and the weather let him.
    void SetOut(const Outings::Outing& outing) {
        const Outings::Look look{player_, [&] { fingers_.LookAround(); }};
        trail_ << "sets out: " << outing.name << std::endl;
        const double longest = std::exchange(player_.longest, BARRED);
        player_.patience = REAL_BARRED;
        try {
            if (player_.Sees("PopupOk")) player_.Touch("PopupOk/Ok");  // something was refused on the way
            if (player_.Sees("DailyLoginBonus")) Tour::LookAtGifts(player_, look);
            outing.Go(player_, look);
        } catch (const std::exception& barred) {
            trail_ << "comes as far as this: " << barred.what() << std::endl;
        }
        player_.patience = REAL_STUCK;
        player_.longest = longest;
        BeginAfresh();
    }

    // Whatever holds the player up is noted, and the game begins anew.
    void Watch() {
        // Pictures are dear, but drawing can fail, too.
        if (fingers_.Gestures() % 20 == 0) window_->Draw();
        const double now = player_.Played();
        const auto realNow = std::chrono::steady_clock::now();
        const bool isCovered = Notices::overlay != 0 && Notices::overlay == overlay_;
        if (!isCovered && fingers_.Blocked() == 0) {
            overlay_ = Notices::overlay;
            freeAt_ = now;
            reallyFreeAt_ = realNow;
        }
        if (fingers_.Unanswered() > DEAF) return Stuck("nothing answers to touches");
        if (now - freeAt_ < STUCK ||
            std::chrono::duration<double>(realNow - reallyFreeAt_).count() < REAL_STUCK)
            return;
        Stuck(fingers_.Blocked() > 0 ? "nothing can be touched" : "the loading overlay stays");
    }

    void Stuck(const std::string& how) {
        const std::string picture = "stuck-" + std::to_string(fingers_.Gestures()) + ".png";
        window_->SavePicture((plan_.folder / picture).string());
        faults_.Add(how + " in the scene \"" + World::Current().ActiveScene() + "\", see " + picture);
        trail_ << "STUCK: " << how << std::endl;
        Restart();
    }

    void Restart() {
        ResMgr::LoadInit();
        BeginAfresh();
    }
    // What came before counts for nothing: neither the time nor the last touch.
    void BeginAfresh() {
        freeAt_ = player_.Played();
        reallyFreeAt_ = std::chrono::steady_clock::now();
        fingers_.LookAfresh();
    }

    // No more trouble; what was asked is answered.
    void CalmDown() {
        tunnels_.End();
        Weather met;
        ReadJson(Ask("calm"), met);
        weather_.requests += met.requests;
        weather_.refused += met.refused;
        weather_.late += met.late;
        weather_.lost += met.lost;
        weather_.damaged += met.damaged;
        UnsavedDecks::Save();  // teams whose saving was refused go out with the next one
        Settle();
    }
    void Settle() {
        constexpr int TO_FOLLOW = 3;  // frames in which an answer leads to further requests
        int quiet = 0;
        player_.Until("the last answer", [&] {
            if (HttpManager* queue = HttpManager::Current()) queue->Retry();
            quiet = HttpManager::IsIdle() ? quiet + 1 : 0;
            return quiet > TO_FOLLOW;
        });
    }

    // The player's state has been read, which the first evening of a newcomer does without.
    static bool IsInGame() {
        const std::string& scene = World::Current().ActiveScene();
        return PacketGlobal::cidx && scene != "Init" && scene != "Title" && scene != "Loading" &&
               scene != "AllDownload" && scene != "Tutorial";
    }
    static std::vector<std::string> Known() {
        std::vector<std::string> known = KnownToClient();
        // Where a report was refused, the servers make up for it at the restart.
        std::erase_if(known, [](const std::string& line) {
            return line.starts_with("quest ") && !GuildUI::IsOfStory(std::stoi(line.substr(6)));
        });
        std::ranges::move(TeamsKnownToClient(), std::back_inserter(known));
        std::ranges::sort(known);
        return known;
    }
    // Asks the servers for everything anew, by a restart, and looks whether the client had known it.
    void Compare() {
        const std::string scene = World::Current().ActiveScene();
        const bool isInGame = IsInGame();
        const std::vector<std::string> known = isInGame ? Known() : std::vector<std::string>();
        const std::string player = PacketGlobal::uuid;
        fs::remove_all(plan_.folder / DEVICE / "bundles");  // a phone that needs room does that
        if (!plan_.player.empty())  // who has signed out or changed the account comes back
            dynamic_cast<LocalAccounts&>(*Services::Get().accounts).SignInAs(plan_.player);
        Restart();
        if (!isInGame && plan_.player.empty()) return;
        if (!Return() || !isInGame || !IsInGame() || PacketGlobal::uuid != player) return;
        Settle();
        ++comparisons_;
        const std::vector<std::string> kept = Known();
        std::vector<std::string> extra, missing;
        std::ranges::set_difference(known, kept, std::back_inserter(extra));
        std::ranges::set_difference(kept, known, std::back_inserter(missing));
        for (const std::string& line : extra) trail_ << "only the client knew: " << line << std::endl;
        for (const std::string& line : missing) trail_ << "only the servers knew: " << line << std::endl;
        if (extra.empty() && missing.empty()) return;
        faults_.Add("client and servers disagree after gesture " + std::to_string(fingers_.Gestures()) +
                    " in " + scene + ": " + (extra.empty() ? "" : extra.front()) + " | " +
                    (missing.empty() ? "" : missing.front()));
    }

    // Through the title as far as the game lets the player.
    bool Return() {
        try {
            player_.See("TouchToStart");
            while (player_.Sees("TouchToStart")) player_.Touch("TouchToStart");
            player_.Until("the game", [&] {
                const auto* question = World::Current().Find<PopupOkCancel>();
                if (question && question->IsOpen())
                    player_.Touch("Cancel");  // what is missing comes on the way
                const std::string& scene = World::Current().ActiveScene();
                return scene != "Title" && scene != "Init" && scene != "Loading";
            });
            return true;
        } catch (const Player::Stuck& stuck) {
            faults_.Add(std::string("the way back: ") + stuck.what());
            window_->SavePicture((plan_.folder / "way-back.png").string());
            Restart();
            return false;
        }
    }

    std::string Ask(const std::string& path) {
        Http request = Http::Get(BuildSettings::Get().patchServer + path);
        while (!request.IsDone()) player_.Frame();
        if (!request.Answer().Ok()) throw std::runtime_error("the servers do not take " + path);
        return request.Answer().body;
    }

    void Tell() {
        std::cout << "Seed " << plan_.seed << " as " << (plan_.player.empty() ? "newcomer" : plan_.player)
                  << ": " << static_cast<int>(player_.Played() / 60) << " minutes, " << fingers_.Gestures()
                  << " gestures, " << comparisons_ << " comparisons\n"
                  << "Requests " << weather_.requests << ": " << weather_.refused << " refused, "
                  << weather_.late << " late, " << weather_.lost << " lost, " << weather_.damaged
                  << " damaged; the line was lost " << tunnels_.Count() << " times\nVisited:";
        for (const auto& [window, count] : fingers_.Visits())
            std::cout << " " << window << " " << count << ",";
        std::cout << "\nNever opened:";
        for (const std::string& window : fingers_.Unseen()) std::cout << " " << window;
        std::cout << "\nErrors in the log:\n";
        errors_.Tell(std::cout);
        std::cout << "Found:\n";
        faults_.Tell(std::cout);
    }

    const Evening::Plan& plan_;
    std::unique_ptr<Window> window_ = Window::Open({.offscreen = true});
    Player player_{window_.get()};
    std::ofstream trail_;
    RestlessFingers fingers_;
    Tunnels tunnels_{trail_};
    Findings faults_, errors_;
    int listener_ = 0;
    Weather weather_;
    int comparisons_ = 0;
    int overlay_ = 0;
    double freeAt_ = 0;
    std::chrono::steady_clock::time_point reallyFreeAt_ = std::chrono::steady_clock::now();
};

}  // namespace

int Evening::Spend(const Plan& plan) {
    fs::create_directories(plan.folder);
    const fs::path device = plan.folder / DEVICE;
    fs::remove_all(device);
    fs::create_directories(device);
    SetDataFolder(device);
    if (!plan.player.empty()) Tour::UseDeviceOf(plan.player, device);
    return Sitting(plan).Spend();
}
