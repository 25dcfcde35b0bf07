/*
 * Visits the kitchen and then the smithy, each from the lobby and back to it. Both parts use what
 * they picture: a dish is cooked, a piece is struck at the anvil and an item is bought, so later
 * pictures show the results of earlier touches. Offers to refresh the dishes or add slots are
 * declined.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"

namespace {

using Tour::Look;

void LookAtKitchen(Player& player, const Look& look, const Look& lookInAllShapes) {
    player.Touch("TownCookLab");
    look("CookLabMain", "kitchen");
    player.Touch("Recipes/2");
    lookInAllShapes("Cooking", "kitchen-recipe");
    // Another recipe than the one pictured: it first shows its materials missing, then Max and
    // ItemCountOk below fill the first of them, so that CookMake can go through.
    player.Touch("Recipes/0");
    player.Touch("Cook");
    lookInAllShapes("CookMaterial", "kitchen-materials-missing");
    player.Touch("Materials/0");
    player.Touch("ItemUse/Max");
    player.Touch("ItemCountOk");
    look("CookMaterial", "kitchen-materials");
    player.Touch("CookMaterial1", 1);
    look("WordDetail", "kitchen-material-details");
    player.Touch("CookMake");
    look("CraftResult", "kitchen-cooked");
    player.Touch("CraftOk");
    player.Touch("MATERIAL");
    player.Touch("Offers/0");
    look("BuySheet", "kitchen-buying-materials");
    player.Touch("FINISHED");
    lookInAllShapes("CookLabMain/RefreshOffers", "kitchen-dishes");
    player.Touch("RefreshOffers");
    look("PricePopup", "kitchen-new-dishes");
    player.Touch("PricePopup/Cancel");
    player.Touch("DAILY");
    player.Touch("Offers/0");
    lookInAllShapes("BuySheet", "kitchen-festive-food");
    player.Touch("TopBack");
}

void LookAtSmithy(Player& player, const Look& look, const Look& lookInAllShapes) {
    player.Touch("TownSmithy");
    look("SmithMain", "smithy");
    player.Touch("SmithForce");
    look("SmithForceMain", "anvil-empty");
    player.Touch("Pieces/0");
    lookInAllShapes("Forge", "anvil");
    player.Touch("Enchant");
    look("Striking", "anvil-strikes");
    // The strikes end in their own time, so this waits for them to vanish instead of for a fixed
    // number of seconds.
    player.Until("the result", [&] { return !player.Sees("Striking"); });
    look("Forge", "anvil-result");
    player.Touch("TopBack");
    player.Touch("SmithShop");
    lookInAllShapes("SmithShopMain/0", "smith-shop");
    player.Touch("Offers/0");
    look("ItemBuy", "smith-shop-buying");
    player.Touch("ItemBuy/Ok");
    look("ItemGet", "smith-shop-bought");
    player.Touch("ItemGet/Ok");
    player.Touch("MoreSlots");
    look("SmithShopExpand", "smith-shop-slots");
    player.Touch("KeepSlots");
    player.Touch("TopBack");
    // The first TopBack left the shop for the smithy; this one leaves the smithy for the lobby.
    player.Touch("TopBack");
}

}  // namespace

// The smithy's first touch needs the lobby, which the kitchen's last one brings back.
void Tour::LookAtWorkshops(Player& player, const Look& look, const Look& lookInAllShapes) {
    LookAtKitchen(player, look, lookInAllShapes);
    LookAtSmithy(player, look, lookInAllShapes);
}
