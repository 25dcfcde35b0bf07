#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/model/progress/shop_data.h"

// What holds for the offers of every shop. A limit below 0 is none.
namespace ShopRules {

// As often as allowed.
bool IsSoldOut(const ShopItemInfo& offer);
// Made from things, not paid for.
bool IsRecipe(const ShopItemInfo& offer);
// Some offers go when they are sold out; others stay, with a mark.
bool IsListed(const ShopItemInfo& offer);
bool HasSoldOutMark(const ShopItemInfo& offer);
// A monthly pass that was bought and still runs.
bool IsRunningPass(const ShopItemInfo& offer);
// A festive dish that does good at the moment.
bool IsRunningDish(const ShopItemInfo& offer);

// "구매 제한", "1/3" and the like, in the player's language; both empty for offers that say nothing of it.
struct LimitText {
    std::string caption, figure;
    bool operator==(const LimitText&) const = default;
};
LimitText LimitTextOf(const ShopItemInfo& offer);
// "2회 남음", "5회 한정": for offers that say it on a mark of their own instead; else empty.
std::string MarkTextOf(const ShopItemInfo& offer, int daysLeft);

// New offers are the old ones, with their limits begun anew: as many places are open as there are goods for
// the player.
bool KeepsGoods(const ShopData& shop);
// When the limit of an offer that stays begins anew, or that it never does, in the player's language; empty
// for offers that show no limit, for those that others take the place of, and for monthly passes.
std::string RenewalTextOf(const ShopItemInfo& offer);

// How many a single purchase can be, for a player who can pay so many. At least 1.
int MostAtOnce(const ShopItemInfo& offer, int affordable, int most);
inline int64_t PriceOf(const ShopItemInfo& offer, int count) {
    return int64_t{offer.Price} * count;
}

// The item that counts the days of a monthly pass, by the pass's offer; 0 for all other offers.
int PassItemOf(int shopIndex);
bool IsPassItem(int item);
// What it brings by and by, in the player's language; empty for all other offers.
std::string PassTextOf(int shopIndex);

// What a shop shows to the player, in its order. Offers that the tables do not know are left out. Of the
// smithy only the slots that the player has; elsewhere slots are not counted.
std::vector<ShopItemInfo> OffersOf(Data::SHOP_GROUP group);
std::vector<ShopItemInfo> ListedOffers(const ShopData& shop, size_t slots);

// Whether a shop of the server can have the item among its offers.
bool CanSell(Data::SHOP_GROUP group, int item);
// What a shop shows at large before anything is touched: the offer of that index, else the one that sells
// that item, a festive dish that does good at the moment, or the first that can be had. Null: there is none.
const ShopItemInfo* ProposalOf(const std::vector<ShopItemInfo>& offers, int shopIndex, int item);

// The picture that an offer has of its own, in the atlas of its shop; empty: that of the goods.
std::string IconOf(const ShopItemInfo& offer);
// What a purchase consists of: the goods with what comes on top, or the contents of a package.
std::vector<ShopItemInfo> ContentsOf(const ShopItemInfo& offer);

}  // namespace ShopRules
