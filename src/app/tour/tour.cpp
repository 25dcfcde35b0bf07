/*
 * Plays the game by itself, stop by stop, and saves a numbered picture of each screen. Take opens
 * a window if pictures are wanted and hands it to a Journey, which starts the game on a device
 * folder of its own, brings a player into the lobby and visits the stops that the plan asks for.
 * The stops get callbacks that lead back to Look, so numbering, waiting and the check of the log
 * happen in one place. A tour that gets stuck leaves a last picture and throws.
 */
#include "app/tour/tour.h"

#include <functional>
#include <type_traits>

#include "app/tour/arena_fight.h"
#include "app/tour/battles.h"
#include "app/tour/complaints.h"
#include "app/tour/evening.h"
#include "app/tour/film/film.h"
#include "app/tour/newcomer.h"
#include "app/tour/player.h"
#include "app/tour/stops/stops.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/service/local.h"
#include "engine/text/utf8.h"
#include "screens/devtools/kit/kit_gallery.h"
#include "ui/items/list/item_list_view.h"

namespace {

using Tour::Look;

namespace fs = std::filesystem;

// Where a stop belongs. Its pictures have the same numbers, whatever else is looked at.
struct Place {
    std::string_view stop;
    int share;  // each takes about as long, see Tour::SHARES
    int firstPicture;
};
// Must stay sorted by first picture, because a stop's last number is taken from the entry after
// it: shops has 114 to 136, since workshops begins at 137. A stop that is missing here makes
// Begins throw.
constexpr Place PLACES[] = {
    {"newcomer", 1, 1},  {"arrival", 2, 106},    {"shops", 2, 114},    {"workshops", 2, 137},
    {"alchemy", 2, 168}, {"adventures", 2, 191}, {"battles", 3, 201},  {"fight", 3, 221},
    {"fields", 3, 231},  {"paths", 4, 246},      {"roster", 4, 264},   {"arena", 4, 308},
    {"guild", 2, 331},   {"altars", 4, 353},     {"training", 2, 391}, {"community", 2, 409},
    {"options", 3, 428}, {"kit", 2, 444},
};

// It does nothing before the server has been chosen.
void TouchPrompt(Player& player) {
    // Waiting for the prompt comes first, as the loop would end at once if it had not appeared
    // yet.
    player.See("TouchToStart");
    while (player.Sees("TouchToStart")) player.Touch("TouchToStart");
}

// One run through the plan. The window is borrowed and may be null: then the same touches and
// waits happen, but no picture is saved. The player is replaced at each start of the game, while
// numbers, folders and complaints last for the whole journey.
class Journey {
public:
    // Without a window nothing is drawn.
    Journey(Window* window, fs::path folder, fs::path device, const Tour::Plan& plan)
        : window_(window), folder_(std::move(folder)), device_(std::move(device)), plan_(plan) {
        TakeShape(plan_.shape);
    }

    void Play() {
        // Films replace the stops altogether and need a window; without one the plan is played as
        // an ordinary tour.
        if (!plan_.film.empty() && window_) {
            Arrive(false);
            return Tour::TakeFilms(*player_, *window_, folder_, plan_.film);
        }
        // The new player's stop is left out when the plan names a player. It runs ahead of the
        // others because it starts from an empty device.
        if (plan_.player.empty() && Begins("newcomer")) BeginAnew();
        LookAround();
        // A name that matches no stop is noticed only here, after all have been asked.
        if (!hasStopped_) throw std::runtime_error("There is no stop \"" + plan_.only + "\"");
    }

private:
    static constexpr double SETTLED = 0.6;  // seconds until most things stand still
    static constexpr double GLANCE = 0.15;  // for a screen that is soon gone again

    void BeginAnew() {
        RenewDevice();
        Start();
        SignIn();
        MakeCharacter();
        GoHome();
        Visit(Tour::LookAtEvening);
        // Started again without renewing the device, so the game comes back to what the first
        // evening left there.
        Start();
        ComeBack();
        Visit(Tour::LookAtFirstDish);
    }

    // Every screen with something in it. Whoever builds one adds it here, and in PLACES.
    void LookAround() {
        Stop("arrival", [&] { LookInAllShapes("LobbyScene", Furnished() + "-lobby"); });
        Stop("shops", [&] { Visit(Tour::LookAtShops); });
        Stop("workshops", [&] { Visit(Tour::LookAtWorkshops); });
        Stop("alchemy", [&] { Visit(Tour::LookAtAlchemy); });
        Stop("adventures", [&] { LookAtAdventures(); });
        Stop("battles", [&] { Visit(Tour::LookAtBattles); });
        Stop("fight", [&] { Visit(Tour::LookAtArenaFight); });
        Stop("fields", [&] { Visit(Tour::LookAtFields); });
        Stop("paths", [&] { Visit(Tour::LookAtPaths); });
        Stop("roster", [&] { Visit(Tour::LookAtRoster); });
        Stop("arena", [&] { Visit(Tour::LookAtArena); });
        Stop("guild", [&] { Visit(Tour::LookAtGuild); });
        Stop("altars", [&] { Visit(Tour::LookAtAltars); });
        Stop("training", [&] { Visit(Tour::LookAtTraining); });
        Stop("community", [&] { Visit(Tour::LookAtCommunity); });
        Stop("options", [&] { Visit(Tour::LookAtOptions); });
        Stop("kit", [&] { LookAtKit(); });
    }

    void Stop(const std::string& name, const std::function<void()>& look) {
        if (!Begins(name)) return;
        // The way into the lobby is taken once, by the first stop that is wanted, and is pictured
        // only if that is "arrival". Begins has already set the numbers by then, so the title
        // picture gets the first of them.
        if (!std::exchange(hasArrived_, true)) Arrive(name == "arrival");
        look();
    }

    // One stop was asked for, or those of a share, or all.
    bool Begins(const std::string& stop) {
        const Place* place = std::ranges::find(PLACES, stop, &Place::stop);
        if (place == std::end(PLACES)) throw std::runtime_error("The stop \"" + stop + "\" is not in PLACES");
        // A named stop outweighs the share, and share 0 with no name means all. With share 2,
        // shops is visited and paths, in share 4, is not.
        if (!plan_.only.empty() ? plan_.only != stop : plan_.share && plan_.share != place->share)
            return false;
        hasStopped_ = true;
        // One less than the first number, because NextNumber counts up before it uses it: for
        // shops 113, so the first picture is 114. The last stop has no entry after it and may go
        // up to 999.
        pictures_ = place->firstPicture - 1;
        lastPicture_ = place + 1 == std::end(PLACES) ? 999 : place[1].firstPicture - 1;
        return true;
    }

    // The furnished player comes into the lobby of a new device.
    void Arrive(bool isLookedAt) {
        // The same steps serve both cases: with pictures each screen is looked at, otherwise it is
        // merely waited for.
        auto look = [&](const char* object, const std::string& name, double toSettle) {
            isLookedAt ? Look(object, name, toSettle) : player_->See(object);
        };
        // The old game has to be gone before its data folder is deleted and the next player signs
        // in there.
        player_ = nullptr;
        RenewDevice();
        Tour::UseDeviceOf(Furnished(), device_);
        Start();
        look("TouchToStart", Furnished() + "-title", GLANCE);
        TouchPrompt(*player_);
        look("PopupOkCancel", "download-question", SETTLED);
        player_->Touch("Ok");
        look("AllDownloadScene", "download", GLANCE);
        player_->See("LobbyScene");
        player_->Pass(2);
        if (player_->Sees("DailyLoginBonus")) Tour::LookAtGifts(*player_, look);
        // A stop that began earlier could have its first touches come while the overlay is still
        // up.
        player_->Until("the last answer", [] { return Notices::overlay == 0; });
    }

    std::string Furnished() const { return plan_.player.empty() ? "veteran" : plan_.player; }

    // The game is new on it.
    void RenewDevice() {
        fs::remove_all(device_);
        SetDataFolder(device_);
    }

    void LookAtGifts() {
        if (player_->Sees("DailyLoginBonus")) Visit(Tour::LookAtGifts);
    }

    // Screens that are looked at in a file of their own. Some want pictures in all shapes, too.
    template <class LookAt>
    void Visit(LookAt& lookAt) {
        auto look = [this](const char* object, const char* name, double toSettle = SETTLED) {
            Look(object, name, toSettle);
        };
        // Chosen at compile time by what the visited function accepts: LookAtGuild takes a player
        // and one callback, LookAtRoster needs the second one for all shapes. The default of
        // toSettle lets the same lambda serve functions that pass no time.
        if constexpr (std::is_invocable_v<LookAt, Player&, decltype(look)>)
            lookAt(*player_, look);
        else
            lookAt(*player_, look,
                   [this](const char* object, const char* name) { LookInAllShapes(object, name); });
    }

    void LookAtAdventures() {
        player_->Touch("TownAdventure");
        Look("ChapterPanel", "chapters");
        player_->Touch("Chapters/0");
        player_->Touch("StageRow2");
        LookInAllShapes("StageChallenge", "stages");
        player_->Touch("Chapters/0");
        player_->Touch("Difficulty");
        Look("Choices", "difficulties");
        player_->Touch("Choices/2");
        Look("ChapterPanel", "chapters-of-hell");
        for (const char* page : {"EVENT", "SPECIAL", "LABYRINTH", "DAILYSTAGE"}) {
            player_->Touch(page);
            player_->Touch("Chapters/0");
            player_->Pass(SETTLED);
            if (!player_->Sees("StageButtons")) player_->Touch("StageRow1");  // the only one is open
            Look("ChapterPanel", "adventures-" + LowerCase(page));
        }
        player_->Touch("STORY");
        player_->Touch("TopBack");
    }

    // What only developers see has a folder of its own.
    void LookAtKit() {
        // Look reads folder_ for each picture, so changing it redirects everything up to the end
        // of this method, where it is put back. The numbers go on as for any stop.
        const fs::path ofTheGame = std::exchange(folder_, folder_ / "developers");
        fs::create_directories(folder_);
        KitGallery::OpenOverLobby();
        player_->See("KitGallery");
        for (KitTab tab : EnumValues<KitTab>()) {
            const std::string name(EnumName(tab));
            // The tab's enum name is both the button to touch and part of the picture's name.
            player_->Touch(name);
            Look("KitGallery", "kit-" + name);
        }
        player_->Touch("Weapons");
        player_->Touch("SortBy");
        Look("Outside", "kit-sorting");
        player_->Touch("TIER");
        player_->Touch("1");  // a cell
        Look("ItemDetail", "kit-tooltip");
        player_->Touch("PetGear");
        player_->Touch("SortBy");
        player_->Touch("STR");
        Look("Outside", "kit-filter");
        player_->Touch("Reset");
        player_->Touch("GRADE");
        player_->Touch("sell");
        player_->Touch("2");
        player_->Touch("3");
        Look("SellStrip", "kit-selling");
        player_->Touch("Sell");
        Look("SellConfirm", "kit-selling-asked");
        player_->Touch("Cancel");
        player_->Touch("SellCancel");
        player_->Touch("Food");
        player_->Touch("sell");
        player_->Touch(KitGallery::current->FirstCell());
        Look("SellStackStrip", "kit-selling-stack");
        player_->Touch("SellCancel");
        player_->Touch("Weapons");
        for (const char* popup : {"buy", "buy unseen", "bought", "result", "gains", "pets"}) {
            player_->Touch(popup);
            player_->Pass(2);
            Look("Ok", std::string("kit-") + popup);
            player_->Touch("Ok");
            player_->Pass(1);
        }
        player_->Touch("choice");
        player_->Touch("ItemSelect/1");
        Look("ItemSelect", "kit-choice");
        player_->Touch("Cancel");
        folder_ = ofTheGame;
    }

    void Start() {
        // Cleared first, since a plain assignment would build the new player while the old one
        // still exists.
        player_ = nullptr;
        player_ = std::make_unique<Player>(window_);
        player_->awaitsAnswers = !window_;
        player_->eachFrame = plan_.eachFrame;
        Services::Get() = Services::MakeLocal();
        // Set before the resources are loaded below.
        Data::GlobalData::Instance()->SetMyLanguage(plan_.language);
        ResMgr::LoadInit();
    }

    void SignIn() {
        Look("LoginButton", "title");
        player_->Touch("LoginButton");
        Look("TermsOk", "terms");
        player_->Touch("ServiceLink");
        Look("PageOk", "terms-opened");
        player_->Touch("PageOk");
        player_->Touch("Service");
        player_->Touch("Private");
        Look("TermsOk", "terms-agreed");
        player_->Touch("TermsOk");
        Look("Guest", "sign-in");
        player_->Touch("Mail");
        Look("MailLogin", "sign-in-by-mail");
        player_->Write("Address", "harin@example.com");
        player_->Write("Password", "dusk and dawn");
        // This sign-in is meant to fail, for the picture of the wrong password; the game is then
        // entered as a guest.
        player_->Touch("MailLogin");
        Look("PopupOk", "wrong-password");
        player_->Touch("Ok");
        player_->Touch("LoginButton");
        player_->Touch("Guest");
    }

    void MakeCharacter() {
        Look("NameOk", "new-summoner");
        player_->Touch("Female");
        player_->Write("Name", "ㅎㅎ");
        player_->Touch("NameOk");
        Look("PopupOk", "forbidden-name");
        player_->Touch("Ok");
        // The refused name is replaced by one in the script of the plan's language.
        player_->Write("Name", plan_.language == "KO" ? "소라" : "Sora");
        Look("NameOk", "new-summoner-named");
        player_->Touch("NameOk");
        Look("NameSubmit", "new-summoner-confirmed");
        player_->Touch("NameSubmit");
        Visit(Tour::PlayFirstEvening);
    }

    void GoHome() {
        player_->See("LoadingScene");
        World::Current().FindObject("Dark", true)->SetActive(false);  // it covers what is soon gone
        Look("LoadingScene", "loading", GLANCE);
        player_->See("LobbyScene");
        player_->Pass(2);
        LookAtGifts();
        Look("LobbyScene", "lobby");
    }

    // Everything has come during the first evening.
    void ComeBack() {
        Look("TouchToStart", "title-again");
        TouchPrompt(*player_);
        GoHome();
    }

    void Look(const std::string& object, const std::string& name, double toSettle = SETTLED) {
        player_->See(object);
        complaints_.Listen();
        // A complaint in the log ends the tour at the next look, with or without a window, so the
        // picture of the stuck screen is taken close to its cause.
        if (const std::string first = complaints_.First(); !first.empty())
            throw Player::Stuck("the log says: " + first);
        // The same time passes as with a picture, so the game goes through the same states; the
        // numbers are left alone.
        if (!window_) return player_->Pass(toSettle);
        player_->SavePicture(folder_ / (plan_.language + "-" + NextNumber() + "-" + name + ".png"), toSettle);
    }

    // A stop that has outgrown its numbers goes on with 135b, 135c.
    std::string NextNumber() {
        // For newcomer, whose last number is 105, the next picture counts 106, so beyond is 1 and
        // the name is "105b", then "105c". Adding 1000 and dropping the first digit pads with
        // zeros: 1 becomes 1001 and then "001".
        const int beyond = std::max(++pictures_ - lastPicture_, 0);
        const std::string number = std::to_string(pictures_ - beyond + 1000).substr(1);
        return beyond ? number + static_cast<char>('a' + beyond) : number;
    }

    // Also on a narrower and on a wider screen.
    void LookInAllShapes(const std::string& object, const std::string& name) {
        for (const Pictures::Shape& shape : Pictures::SHAPES) {
            TakeShape(shape);
            // Each shape uses up a number of its own, which counts when first pictures are set in
            // PLACES.
            Look(object, name + "-" + shape.name);
        }
        TakeShape(plan_.shape);
        // A moment in the plan's shape again before the stop goes on touching things.
        player_->Pass(0.1);
    }

    void TakeShape(const Pictures::Shape& shape) {
        // The height stays 720 and only the width varies. Without a window the size is set on
        // Screen directly.
        window_ ? window_->Resize(shape.width, 720) : Screen::SetSize(shape.width, 720);
    }

    Window* window_;
    std::unique_ptr<Player> player_;
    fs::path folder_;
    const fs::path device_;
    const Tour::Plan plan_;
    int pictures_ = 0, lastPicture_ = 0;
    bool hasStopped_ = false, hasArrived_ = false;
    Complaints complaints_;
};

}  // namespace

void Tour::Take(const fs::path& folder, const Plan& plan) {
    fs::create_directories(folder);
    std::string error;
    // Declared before the journey, which keeps a bare pointer to it and so is destroyed first. It
    // is null when no pictures are wanted, which is no error.
    const std::unique_ptr<Window> window =
        plan.isSeen ? Window::Open({.width = 1600, .offscreen = true}, &error) : nullptr;
    if (!window && plan.isSeen) throw std::runtime_error(error);
    // Language KO with share 2 gives "KO-2", so shares that run side by side in one folder do not
    // delete each other's device.
    const std::string session = plan.language + (plan.share ? "-" + std::to_string(plan.share) : "");
    const fs::path device = folder / ("device-" + session);
    Journey journey(window.get(), folder, device, plan);
    try {
        journey.Play();
    } catch (const Player::Stuck&) {
        if (window) {
            // Drawn afresh, so the picture shows the state in which the tour stopped.
            window->Draw();
            window->SavePicture(folder / (session + "-stuck.png"));
        }
        throw;
    }
    // Reached only when the tour succeeds; after an exception the device folder stays for a look
    // at its data.
    fs::remove_all(device);
}

void Tour::UseDeviceOf(const std::string& player, const fs::path& device) {
    fs::create_directories(device);
    // The folder is set before the local services are made and the player signs in. The cast to
    // LocalAccounts relies on those services and would throw std::bad_cast with others.
    SetDataFolder(device);
    Services::Get() = Services::MakeLocal();
    dynamic_cast<LocalAccounts&>(*Services::Get().accounts).SignInAs(player);
}

void Tour::GoToLobby(Player& player) {
    TouchPrompt(player);
    // Either may come first, depending on whether there is something to download. Unlike Arrive,
    // this declines the question, and then waits for the lobby in both cases.
    player.Until("lobby or size question",
                 [&] { return player.Sees("PopupOkCancel") || player.Sees("LobbyScene"); });
    if (player.Sees("PopupOkCancel")) player.Touch("Cancel");
    player.See("LobbyScene");
}
