/*
 * Goes through the arena's pages, from fights through records and ranking to the shop, and takes a
 * picture of each. Questions are cancelled, but tickets are bought and the daily reward is taken,
 * so the player's state changes on the way.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "ui/menu/doors.h"

void Tour::LookAtArena(Player& player, const Look& look, const Look& lookInAllShapes) {
    Doors::Enter("ColosseumMain");  // it stands at the edge of the town
    lookInAllShapes("Rivals/0/Fight", "arena");
    player.Touch("DefenceTeam");
    look("DeckMain", "arena-defence");
    player.Touch("TopBack");
    player.Touch("NewRivals");
    look("NewRivalsQuestion", "arena-new-rivals");
    // Cancelled, so the visit goes on without asking for new rivals.
    player.Touch("NewRivalsQuestion/Cancel");
    player.Touch("MoreTickets");
    look("ArenaTicketBuy", "arena-tickets");
    player.Touch("BuyTickets");
    look("PopupMoneyGetOk", "arena-tickets-bought");
    player.Touch("PopupMoneyGetOk/Ok");
    player.Touch("Leagues");
    look("LeagueInfo", "arena-leagues");
    player.Touch("LeagueInfo/Close");
    player.Touch("TakeDaily");
    look("LeagueReward", "arena-reward");
    player.Touch("RewardOk");
    player.Touch("RECORD");
    lookInAllShapes("Rivals/0/Result", "arena-record");
    player.Touch("RANK");
    lookInAllShapes("Rivals/0/Rank", "arena-ranking");
    player.Touch("SHOP");
    lookInAllShapes("ArenaShop/BuySheet", "arena-shop");
    // Choosing an offer changes what the BuySheet beside it shows.
    player.Touch("ArenaShop/Offers/1");
    look("ArenaShop/BuySheet", "arena-shop-buying");
    player.Touch("LIMITED");
    look("ArenaShop/BuySheet", "arena-shop-limited");
    player.Touch("TROPHY");
    look("ArenaShop", "arena-shop-trophies");
    player.Touch("ArenaShop/Offers/0");
    look("ArenaShop/CookMaterial", "arena-shop-exchange");
    player.Touch("ArenaShop/CookMaterial/Close");
    // The rows of Rivals carry Result or Rank on other pages; this brings back those with Fight.
    player.Touch("FIGHT");
    player.Touch("Rivals/0/Fight");
    look("DeckMain", "arena-attack");
    // Leaves the team before a fight begins; the second TopBack leaves the arena.
    player.Touch("TopBack");
    player.Touch("TopBack");
}
