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

// It does nothing before the server has been chosen.
void TouchPrompt(Player& player) {
    player.See("TouchToStart");
    while (player.Sees("TouchToStart")) player.Touch("TouchToStart");
}

class Journey {
public:
    // Without a window nothing is drawn.
    Journey(Window* window, fs::path folder, const Tour::Plan& plan)
        : window_(window),
          folder_(std::move(folder)),
          language_(plan.language),
          only_(plan.only),
          film_(plan.film),
          shape_(plan.shape),
          eachFrame_(plan.eachFrame) {
        TakeShape(shape_);
    }

    void BeginAnew() {
        Start();
        SignIn();
        MakeCharacter();
        GoHome();
        Visit(Tour::LookAtEvening);
        Start();
        ComeBack();
        Visit(Tour::LookAtFirstDish);
    }

    // Every screen with something in it. Whoever builds one adds it here.
    void LookAround(const std::string& player) {
        player_ = nullptr;
        Tour::UseDeviceOf(player, DataFolder());
        Start();
        Glance("TouchToStart", player + "-title");
        TouchPrompt(*player_);
        Look("PopupOkCancel", "download-question");
        player_->Touch("Ok");
        Glance("AllDownloadScene", "download");
        player_->See("LobbyScene");
        player_->Pass(2);
        LookAtGifts();
        player_->Until("the last answer", [] { return Notices::overlay == 0; });
        if (!film_.empty() && window_) return Tour::TakeFilms(*player_, *window_, folder_, film_);
        LookInAllShapes("LobbyScene", player + "-lobby");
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
        if (!hasStopped_) throw Player::Stuck("There is no stop \"" + only_ + "\"");
    }

private:
    static constexpr double SETTLED = 0.6;  // seconds until most things stand still

    // All of them are visited, or the one that was asked for.
    void Stop(const std::string& name, const std::function<void()>& look) {
        if (!only_.empty() && only_ != name) return;
        hasStopped_ = true;
        look();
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
        const fs::path ofTheGame = std::exchange(folder_, folder_ / "developers");
        fs::create_directories(folder_);
        KitGallery::OpenOverLobby();
        player_->See("KitGallery");
        for (KitTab tab : EnumValues<KitTab>()) {
            const std::string name(EnumName(tab));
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
        player_ = nullptr;
        player_ = std::make_unique<Player>(window_);
        player_->awaitsAnswers = !window_;
        player_->eachFrame = eachFrame_;
        Services::Get() = Services::MakeLocal();
        Data::GlobalData::Instance()->SetMyLanguage(language_);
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
        player_->Write("Name", language_ == "KO" ? "소라" : "Sora");
        Look("NameOk", "new-summoner-named");
        player_->Touch("NameOk");
        Look("NameSubmit", "new-summoner-confirmed");
        player_->Touch("NameSubmit");
        Visit(Tour::PlayFirstEvening);
    }

    void GoHome() {
        player_->See("LoadingScene");
        World::Current().FindObject("Dark", true)->SetActive(false);  // it covers what is soon gone
        Glance("LoadingScene", "loading");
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

    // For a screen that is soon gone again.
    void Glance(const std::string& object, const std::string& name) { Look(object, name, 0.15); }
    void Look(const std::string& object, const std::string& name, double toSettle = SETTLED) {
        player_->See(object);
        complaints_.Listen();
        if (const std::string first = complaints_.First(); !first.empty())
            throw Player::Stuck("the log says: " + first);
        if (!window_) return player_->Pass(toSettle);
        const std::string number = std::to_string(++pictures_ + 1000).substr(1);
        player_->SavePicture(folder_ / (language_ + "-" + number + "-" + name + ".png"), toSettle);
    }

    // Also on a narrower and on a wider screen.
    void LookInAllShapes(const std::string& object, const std::string& name) {
        for (const Pictures::Shape& shape : Pictures::SHAPES) {
            TakeShape(shape);
            Look(object, name + "-" + shape.name);
        }
        TakeShape(shape_);
        player_->Pass(0.1);
    }

    void TakeShape(const Pictures::Shape& shape) {
        window_ ? window_->Resize(shape.width, 720) : Screen::SetSize(shape.width, 720);
    }

    Window* window_;
    std::unique_ptr<Player> player_;
    fs::path folder_;
    std::string language_, only_, film_;
    Pictures::Shape shape_;
    std::function<void()> eachFrame_;
    int pictures_ = 0;
    bool hasStopped_ = false;
    Complaints complaints_;
};

}  // namespace

void Tour::Take(const fs::path& folder, const Plan& plan) {
    fs::create_directories(folder);
    std::string error;
    const std::unique_ptr<Window> window =
        plan.isSeen ? Window::Open({.width = 1600, .offscreen = true}, &error) : nullptr;
    if (!window && plan.isSeen) throw std::runtime_error(error);
    const fs::path device = folder / ("device-" + plan.language);
    auto renew = [&] {  // the game is new on it
        fs::remove_all(device);
        SetDataFolder(device);
    };
    Journey journey(window.get(), folder, plan);
    renew();
    try {
        if (plan.player.empty() && plan.film.empty()) journey.BeginAnew();
        renew();
        journey.LookAround(plan.player.empty() ? "veteran" : plan.player);
    } catch (const Player::Stuck&) {
        if (window) {
            window->Draw();
            window->SavePicture(folder / (plan.language + "-stuck.png"));
        }
        throw;
    }
    fs::remove_all(device);
}

void Tour::UseDeviceOf(const std::string& player, const fs::path& device) {
    fs::create_directories(device);
    SetDataFolder(device);
    Services::Get() = Services::MakeLocal();
    dynamic_cast<LocalAccounts&>(*Services::Get().accounts).SignInAs(player);
}

void Tour::GoToLobby(Player& player) {
    TouchPrompt(player);
    player.Until("lobby or size question",
                 [&] { return player.Sees("PopupOkCancel") || player.Sees("LobbyScene"); });
    if (player.Sees("PopupOkCancel")) player.Touch("Cancel");
    player.See("LobbyScene");
}
