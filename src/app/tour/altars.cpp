#include "app/tour/altars.h"

#include "app/tour/player.h"

void Tour::LookAtAltars(Player& player, const std::function<void(const char*, const char*, double)>& look,
                        const std::function<void(const char*, const char*)>& lookInAllShapes) {
    constexpr double SOON = 0.6, GATHERING = 9;
    player.Touch("TownAltar");
    lookInAllShapes("AltarMain", "altars");
    player.Touch("HatchAltar");
    lookInAllShapes("HatchAltarMain", "hatching");
    player.Touch("AboutEvent");
    look("EventDetail", "hatching-event", SOON);
    player.Touch("EventOk");
    player.Touch("PutIn");
    player.Touch("HatchStones/1");
    look("HatchStones", "hatching-stones", SOON);
    player.Touch("SelectOk");
    look("HatchWay", "hatching-way", SOON);
    player.Touch("InItsTime");
    player.Touch("Finish");
    look("PricePopup", "hatching-at-once", SOON);
    player.Touch("PricePopup/Ok");
    look("HatchReveal", "reveal-begins", SOON);
    look("HatchReveal", "reveal", GATHERING);
    player.Until("the end of the reveal", [&] { return player.Sees("Hint"); });
    look("HatchReveal", "reveal-ends", 1);
    player.Touch("HatchReveal");
    lookInAllShapes("HatchComplete", "hatched");
    player.Touch("HatchComplete/Book");
    look("PetBookInfo", "hatched-in-book", SOON);
    player.Touch("PetBookInfo/Close");
    player.Touch("HatchOk");
    player.Touch("TopBack");
    player.Touch("TopBack");
}
