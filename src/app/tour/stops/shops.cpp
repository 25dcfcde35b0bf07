/*
 * Enters the cash shop and goes through its tabs, opening offers of different kinds to picture
 * their sheets, and leaves for the lobby at the end. One purchase is carried through; the later
 * buying sheets are opened for their picture and left without buying. Offers are named by their
 * place in the open tab, so "Offers/4" means something else after each change of tab.
 */
#include "app/tour/stops/stops.h"

#include "app/tour/player.h"
#include "ui/menu/doors.h"

void Tour::LookAtShops(Player& player, const Look& look, const Look& lookInAllShapes) {
    Doors::Enter("CashShopMain");  // its cart stands at the edge of the town
    lookInAllShapes("CashShopMain/0", "shop");
    player.Touch("Offers/2");
    player.Touch("BuySheet/Plus");
    // The largest number gives the sheet its longest figures for the pictures in all shapes.
    player.Touch("BuySheet/Max");
    lookInAllShapes("BuySheet", "shop-buying");
    player.Touch("Offers/2");  // one again
    player.Touch("BuySheet/Buy");
    look("ItemGet", "shop-bought");
    player.Touch("ItemGet/Ok");
    player.Touch("Offers/4/Detail");
    look("LevelUpPack", "shop-pack-by-level");
    player.Touch("PackOk");
    player.Touch("Offers/4");
    look("BuySheet", "shop-buying-a-pack");
    player.Touch("MONEY");
    look("CashShopMain/0", "shop-money");
    player.Touch("Offers/1");
    look("BuySheet", "shop-real-money");
    player.Touch("RefundNote");
    look("ShopRefund", "shop-refund");
    player.Touch("RefundOk");
    player.Touch("Offers/4");
    look("BuySheet", "shop-bonus");
    player.Touch("PACKAGE");
    player.Touch("Offers/4");
    look("BuySheet", "shop-packages");
    player.Touch("Offers/2");
    look("MonthlyItem", "shop-pass");
    player.Touch("PassOk");
    player.Touch("LIMITED");
    look("CashShopMain/0", "shop-limited");
    player.Touch("STONE");
    look("CashShopMain/0", "shop-moonstones");
    player.Touch("Chances");
    look("Chances", "shop-chances");
    player.Touch("ChancesOk");
    player.Touch("BLACK");
    look("CashShopMain/0", "shop-black-market");
    player.Touch("Offers/0");
    player.Touch("Materials/0");
    look("ItemUse", "shop-material");
    player.Touch("ItemUse/Max");
    player.Touch("ItemCountOk");
    lookInAllShapes("CookMaterial", "shop-materials");
    // The chosen material is shown in the list, but the window is closed without completing the
    // exchange.
    player.Touch("CookMaterial/Close");
    player.Touch("TopBack");
}
