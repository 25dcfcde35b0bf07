/*
 * Pictures the player's title, the menu, the account page with the lists and questions it opens,
 * and the other pages of the options, then lets the game fall asleep and wakes it. It is one fixed
 * walk in which popups are left before the next button is touched.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "core/sleep/sleep_mode.h"
#include "engine/text/utf8.h"

namespace {

using Tour::Look;

// Nobody touches the game for as long as the options say; here that is soon.
void FallAsleep(Player& player, const Look& look) {
    // The chosen time is kept aside and put back before the waking touch; with 1 in its place, the
    // two seconds that pass next are enough.
    const int chosen = std::exchange(SleepMode::sleepTime, 1);
    player.Pass(2);
    look("SleepMode/Main", "asleep");
    SleepMode::sleepTime = chosen;
    player.Touch("SleepMode/PlainButton");
}

}  // namespace

void Tour::LookAtOptions(Player& player, const Look& look) {
    player.Touch("PlayerTitle");
    look("TitlePopup", "title-of-the-player");
    player.Touch("TitlePopup");
    player.Touch("MenuButton");
    look("SubMenu", "menu");
    player.Touch("Options");
    look("SetupUserInfo", "options-account");
    player.Touch("ChangePet");
    look("LeaderPetSelect", "pet-list");
    player.Touch("SortBy");
    look("SortingList", "pet-sorting");
    player.Touch("ByLEVEL");
    player.Touch("Upwards");
    look("LeaderPetSelect", "pet-list-by-level");
    player.Touch("SelectCancel");
    player.Touch("Language");
    look("LanguageSelect", "language");
    player.Touch("SelectCancel");
    player.Touch("Server");
    look("ServerSelect", "server");
    player.Touch("ServerSelect/SelectCancel");
    player.Touch("Coupon");
    look("PopupOkCancelCoupon", "coupon");
    player.Touch("PopupOkCancelCoupon/Cancel");
    player.Touch("Secession");
    look("PopupOkCancelConfirm", "leaving-the-game");
    player.Touch("PopupOkCancelConfirm/Cancel");
    for (const char* page : {"GRAPHIC", "AUDIO", "NOTICE", "BATTLE", "AUTOSELL"}) {
        player.Touch(page);
        // GRAPHIC becomes "options-graphic". The joined string lives until the call ends, so the
        // pointer is valid throughout it.
        look("SetupMain", ("options-" + LowerCase(page)).c_str());
    }
    player.Touch("Close");
    FallAsleep(player, look);
}
