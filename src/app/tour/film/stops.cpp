/*
 * Holds scripts that bring the game to a moment worth seeing and film what happens there.
 * FilmStopNamed picks one from a table by its name, and the caller runs it with a player and a
 * `film` function. What is done through the player directly is preparation and stays out of the
 * pictures; what is done inside `film` is recorded. The scripts that meet chance seed it
 * beforehand, so that two runs can be laid side by side.
 */
#include "app/tour/film/stops.h"

#include "app/battles/battle_trial.h"
#include "app/tour/battles.h"
#include "app/tour/player.h"
#include "app/tour/stops/stops.h"
#include "battle/flow/battle_mgr_base.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "data/model/user_data.h"
#include "data/tables/guide_steps.h"
#include "screens/world/zone/zone.h"
#include "screens/world/zone/zone_scene.h"
#include "ui/screen_hooks.h"

namespace {

using Tour::Film;

// Seconds that are played between two films, so that the end of one movement does not run into the
// next film.
constexpr double AT_REST = 1;

// So that the same happens before and after a change.
void SeedChance() {
    BattleTrial::SeedChance(1);
}

void FilmWindows(Player& player, const Film& film) {
    // Waits for the button before the film starts, so that the waiting is not recorded, and lets
    // the movement end afterwards. The names are paths as Player::Find reads them.
    auto touch = [&](const char* name, const char* button, double seconds = 0.8) {
        player.See(button);
        film(name, seconds, [&] { player.Touch(button); });
        player.Pass(AT_REST);
    };
    touch("menu-opens", "MenuButton");
    touch("list-fills", "Bag");
    touch("sorting-opens", "BagMain/SortBy");
    touch("sorting-closes", "BagMain/Outside");
    touch("bag-closes", "Close");
    // The bag has been closed by now, so the menu is opened anew, without a film, to get at its
    // next button.
    player.Touch("MenuButton");
    touch("options-open", "Options");
    touch("popup-opens", "Coupon");
    touch("popup-closes", "PopupOkCancelCoupon/Cancel");
    touch("options-close", "Close");
    touch("window-opens", "TownSmithy");
    player.Touch("MenuButton");
    touch("window-changes", "Pets");
    touch("window-goes-back", "TopBack");
}

void FilmHatching(Player& player, const Film& film) {
    // Has to come before the first touch, since what is drawn by chance depends on how much was
    // drawn since the seed.
    SeedChance();
    for (const char* button : {"TownAltar", "HatchAltar", "PutIn", "HatchStones/1", "SelectOk", "InItsTime"})
        player.Touch(button);
    // From here on each film begins with the touch that ends the state before it: the price, the
    // waiting egg, the reveal, the result.
    film("price-asked", 0.8, [&] { player.Touch("Finish"); });
    film("egg-waits", 6, [&] { player.Touch("PricePopup/Ok"); });
    film("hatched", 2, [&] { player.Touch("SkipReveal"); });
    film("hatched-closes", 0.6, [&] { player.Touch("HatchOk"); });
}

void GoToField(Player& player) {
    Tour::SetOut(player, {"Chapters/0", "StageRow3", "StageField"});
    player.See("FieldInterface");
    // The interface can be in sight while an overlay is still up; a film that began then would
    // show that as well.
    player.Until("the last answer", [] { return Notices::overlay == 0; });
}

void FilmScenes(Player& player, const Film& film) {
    // The whole way to the field lies inside the film, as the change of scenes is what is to be
    // seen.
    film("scene-changes", 1, [&] { GoToField(player); });
}

void FilmField(Player& player, const Film& film) {
    SeedChance();
    GoToField(player);
    player.Pass(AT_REST);
    // Nothing is done here: the film shows three seconds of what moves by itself.
    film("field-standing", 3, [] {});
    auto walkTo = [](const Vec3& place) { ZoneScene::current->GetZone()->WalkTo(place); };
    film("field-walking", 2.5, [&] { walkTo({2, 0, 2}); });
    // The new goal lies at the same depth but eight units to the other side, from x = 2 to x = -6,
    // so she has to turn about.
    film("field-turning", 1, [&] { walkTo({-6, 0, 2}); });
}

void FilmBattle(Player& player, const Film& film) {
    // The summoning is done by hand below, and the fight is handed over by a touch on AutoButton,
    // so it must not be on from the start.
    Data::GlobalData::Instance()->appData.battleAuto = false;
    Tour::SetOut(player, {"Difficulty", "Choices/2", "Chapters/0", "StageRow1", "StageChallenge"});
    player.See("SummonDone");
    // Seeded only when the battle is there, so that whatever chance was used on the way does not
    // matter.
    SeedChance();
    player.Touch("0");  // of the deck
    player.Touch("PetFootBoard4");
    player.Touch("1");
    player.Touch("PetFootBoard5");
    player.Pass(AT_REST);
    film("battle-summoning", 3, [&] { player.Touch("SummonDone"); });
    player.Touch("AutoButton");
    film("battle-fight", 15, [] {});
}

void FilmBoss(Player& player, const Film& film) {
    SeedChance();
    GoToField(player);
    Tour::WalkTo(player, "Cave");
    player.See("ChallengeBoss");
    film("boss-comes", 4, [&] { player.Touch("ChallengeBoss"); });
    player.Touch("AutoButton");
    film("boss-fight", 15, [] {});
}

// The summoner fights on a field until somebody comes along.
void FilmCapture(Player& player, const Film& film) {
    // Played seconds, which make 150 for each battle. Until does not give up before they are over,
    // however long the fights take in real time.
    constexpr double TWENTY_BATTLES = 3000;
    SeedChance();
    Tour::FightFast();
    GoToField(player);
    player.Touch("AutoButton");
    // The instance is tested first, as there may be no battle at the moment of asking.
    player.Until(
        "a young monster", [] { return BattleMgrBase::Instance && BattleMgrBase::Instance->IsCapturing(); },
        TWENTY_BATTLES);
    film("capture-begins", 3, [] {});
    player.See("FeedButton");
    film("capture-dishes", 1, [&] { player.Touch("FeedButton"); });
    player.Touch("FeedCancel");
    player.See("CaptureButton");
    film("capture-throw", 5, [&] { player.Touch("CaptureButton"); });
}

// Somebody who has been long in the town is led like a newcomer, and touches something else.
void FilmGuide(Player& player, const Film& film) {
    // Set before the film starts, because the moment of the town is reached in its first action.
    Data::UserData::Instance().tutorialStep = GuideStep::FIRST_PATH;
    film("hand-comes", 1.5, [] { ScreenHooks::ReachMoment(TourMoment::Town); });
    // The middle of the screen, in pixels from there.
    film("touch-beside", 2, [&] { player.Tap({0, 0}); });
}

struct NamedStop {
    const char* name;
    Tour::FilmStop film;
};
constexpr NamedStop STOPS[] = {
    {"windows", &FilmWindows}, {"hatching", &FilmHatching}, {"scenes", &FilmScenes}, {"field", &FilmField},
    {"battle", &FilmBattle},   {"capture", &FilmCapture},   {"guide", &FilmGuide},   {"boss", &FilmBoss},
};

}  // namespace

Tour::FilmStop Tour::FilmStopNamed(const std::string& name) {
    std::string known;
    for (const NamedStop& stop : STOPS) {
        if (stop.name == name) return stop.film;
        // Gathers the names on the way, so the list is complete when no stop has matched.
        known += std::string(known.empty() ? "" : ", ") + stop.name;
    }
    throw Player::Stuck("There is no film of \"" + name + "\", but of: " + known);
}
