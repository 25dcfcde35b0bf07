/*
 * Decides which offers of a shop are listed, how their limits are worded, and what goods a
 * purchase brings. OffersOf takes the shop that the server sent if the user data has one, and
 * otherwise builds offers from the tables; both ways pass through IsListed. IsSoldOut compares
 * purchases with the limit, and the ViewType then settles whether a sold-out offer disappears,
 * gets a mark or counts as a running pass. ContentsOf picks one of the Add helpers by the type of
 * the target. No state is kept here, but many answers depend on the shared tables, user data and
 * global data at the time of the call.
 */
#include "data/model/progress/shop_rules.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"

namespace {

using Data::GlobalData;
using Data::ITEM_TYPE;
using Data::SHOP_GROUP;
using Data::VIEW_TYPE;

// Ties the offer that sells a pass to the item it gives and the key of its text, so that it can be
// looked up by offer or by item.
struct Pass {
    int offer, item;
    std::string_view text;
};
constexpr Pass PASSES[] = {
    {GlobalData::MONTHLY_HIGH_SHOP_INDEX, GlobalData::MONTHLY_HIGH_ITEM_INDEX, "reward28_1_dsec/002"},
    {GlobalData::MONTHLY_NORMAL_SHOP_INDEX, GlobalData::MONTHLY_NORMAL_ITEM_INDEX, "reward28_2_dsec/002"}};

std::string NameOfGoods(ITEM_TYPE type, int index) {
    // Kinds below MONEY_TYPE_MAX are named by their type alone, and the index is ignored.
    if (type < ITEM_TYPE::MONEY_TYPE_MAX) return DataStringConverter::GetPayString(static_cast<int>(type));
    const auto row = DataStringConverter::GetTableData<TableDataBase>(type, index);
    return row ? row->GetName() : std::string();
}

ShopItemInfo Goods(ITEM_TYPE type, int index, int count) {
    ShopItemInfo goods;
    goods.ItemName = NameOfGoods(type, index);
    goods.TargetItemType = type;
    goods.TargetItemIndex = index;
    goods.TargetItemCount = count;
    return goods;
}
ShopItemInfo Goods(int type, int index, int count) {
    return Goods(static_cast<ITEM_TYPE>(type), index, count);
}

using Contents = std::vector<ShopItemInfo>;

void AddPackage(const ShopItemInfo& offer, const JsonData::PremiumShopTable& table, Contents& contents) {
    // Several rows can share a group, so the whole table is searched and each match adds one
    // piece.
    for (const auto& [key, row] : table.packagegroup)
        if (row.m_npackagegroupidx == offer.TargetItemIndex)
            contents.push_back(Goods(row.m_btitemtype, row.m_nitemidx, row.m_nitemcnt));
    // PassItemOf gives 0 for an offer that is not a pass, and then nothing is added.
    if (const int pass = ShopRules::PassItemOf(offer.ShopIndex))
        contents.push_back(Goods(ITEM_TYPE::ETC_MATERIAL, pass, 1));
}

void AddLevelPack(const ShopItemInfo& offer, const JsonData::PremiumShopTable& table, Contents& contents) {
    for (const auto& [key, row] : table.lvupbonus) {
        if (row.m_nidx != offer.TargetItemIndex) continue;
        ShopItemInfo& goods = contents.emplace_back(Goods(row.m_btitemtype, row.m_nitemidx, row.m_nmoney));
        // The name carries the level that the row asks for: a condition of 10 adds "(10 레벨)".
        goods.ItemName += " " + Format(DisplayText("({0} 레벨)"), row.m_nlevelcondition);
    }
}

void AddProduct(const ShopItemInfo& offer, Contents& contents) {
    const bool isMoney = offer.ShopGroup == SHOP_GROUP::MONEY_SHOP;
    // A money offer without a picture lists only its bonus, if it has one.
    if (!isMoney || !ShopRules::IconOf(offer).empty()) {
        ShopItemInfo& goods =
            contents.emplace_back(Goods(offer.TargetItemType, offer.TargetItemIndex, offer.TargetItemCount));
        if (isMoney) {  // shown by the picture of its offer
            // IconOf needs both the group and the index to find the row of the offer; Goods leaves
            // them unset.
            goods.ShopGroup = offer.ShopGroup;
            goods.ShopIndex = offer.ShopIndex;
        }
    }
    if (offer.BonusItemCount < 1) return;
    ShopItemInfo& bonus =
        contents.emplace_back(Goods(offer.BonusItemType, offer.BonusItemIndex, offer.BonusItemCount));
    if (isMoney) bonus.BonusItemCount = offer.BonusItemCount;  // it is marked as one
}

size_t SlotsOf(const ShopData& shop) {
    const size_t all = shop.ShopItemList.size();
    if (shop.ShopGroup != SHOP_GROUP::SMITH) return all;
    // A negative slot count is raised to 0 before the cast, which would otherwise make it huge and
    // show everything. With 10 entries and 6 slots, 6 are shown.
    return std::min(all, static_cast<size_t>(std::max(GlobalData::Instance()->SmithShopSlotCount, 0)));
}

}  // namespace

bool ShopRules::IsSoldOut(const ShopItemInfo& offer) {
    // A negative limit means none. A limit of 0 is sold out from the start, which is the case for
    // recipes.
    return offer.RemainCountMax >= 0 && offer.BuyCount >= offer.RemainCountMax;
}
bool ShopRules::IsRecipe(const ShopItemInfo& offer) {
    return offer.ShopGroup == SHOP_GROUP::BLACK_SHOP || offer.ShopGroup == SHOP_GROUP::TROPHY_SHOP ||
           offer.ShopGroup == SHOP_GROUP::COOKLAB;
}
bool ShopRules::IsListed(const ShopItemInfo& offer) {
    return offer.ShopIndex > 0 && !(offer.ViewType == VIEW_TYPE::REMOVE && IsSoldOut(offer));
}
bool ShopRules::HasSoldOutMark(const ShopItemInfo& offer) {
    return offer.ViewType == VIEW_TYPE::SOLD_OUT && IsSoldOut(offer);
}
bool ShopRules::IsRunningPass(const ShopItemInfo& offer) {
    // For a monthly pass, a used-up limit means that it has been bought and is still running.
    return offer.ViewType == VIEW_TYPE::MONTLY && IsSoldOut(offer);
}
bool ShopRules::IsRunningDish(const ShopItemInfo& offer) {
    if (offer.TargetItemType != ITEM_TYPE::COOK_BUFF_ITEM) return false;
    const int running = GlobalData::Instance()->cookBuffInfo.m_nidx;
    return running > 0 && running == offer.ShopIndex;
}

ShopRules::LimitText ShopRules::LimitTextOf(const ShopItemInfo& offer) {
    // With 2 of 5 bought, SOLD_OUT gives "2/5" and REMOVE gives the 3 that are left. Other view
    // types with a limit get an empty figure, which RenewalTextOf also relies on.
    if (offer.RemainCountMax < 0) return {DisplayText("구매 제한"), DisplayText("없음")};
    switch (offer.ViewType) {
        case VIEW_TYPE::SOLD_OUT:
            return {DisplayText("구매 제한 (횟수)"),
                    Format("{0:n0}/{1:n0}", offer.BuyCount, offer.RemainCountMax)};
        case VIEW_TYPE::REMOVE:
            return {DisplayText("남은 수량"),
                    Format(DisplayText("{0:n0} 개"), offer.RemainCountMax - offer.BuyCount)};
        default:
            return {};
    }
}

std::string ShopRules::MarkTextOf(const ShopItemInfo& offer, int daysLeft) {
    // Offers without a limit have no mark, and neither have those with a limit of 0.
    if (offer.RemainCountMax < 1) return {};
    if (IsRunningPass(offer)) return Format(DisplayText("{0:n0}회 남음"), daysLeft);
    if (offer.ViewType == VIEW_TYPE::REMOVE)
        return Format(DisplayText("{0:n0}회 한정"), offer.RemainCountMax - offer.BuyCount);
    return {};
}

// Tells whether a refresh brings the same goods again, which holds when there are places for all
// that the tables list. At the smith it also holds when the places equal the number of wearable
// goods: 6 places and 6 wearable out of 10 will do, but with 7 wearable the choice can change.
bool ShopRules::KeepsGoods(const ShopData& shop) {
    const size_t places = SlotsOf(shop);
    const std::vector<int> goods = ListShopRows(DataManager::Instance(), shop.ShopGroup);
    // What the player cannot wear yet comes last, so it may be the rest that fills them each time.
    const auto canWear = [](int offer) {
        return LevelToWear(DataManager::Instance(), offer) <= Data::UserData::Instance().summonerData->level;
    };
    return places >= goods.size() || (shop.ShopGroup == SHOP_GROUP::SMITH &&
                                      places == static_cast<size_t>(std::ranges::count_if(goods, canWear)));
}

std::string ShopRules::RenewalTextOf(const ShopItemInfo& offer) {
    if (offer.RemainCountMax < 1 || PassItemOf(offer.ShopIndex) > 0) return {};
    if (offer.TargetItemType == ITEM_TYPE::BUFF_ITEM) return DisplayText("한 번만 살 수 있어요.");
    if (LimitTextOf(offer).figure.empty()) return {};
    const auto* shop = Data::UserData::Instance()._ShopList.Get(offer.ShopGroup);
    // If the goods can change, this offer may be gone after the refresh, so nothing is promised
    // about its limit.
    if (!shop || (*shop)->RefreshPeriod <= 0 || !KeepsGoods(**shop)) return {};
    constexpr int HOURS_A_DAY = 24;
    // Whole hours are split into days: 43200 seconds are named as 12 hours, 86400 as daily, 604800
    // as weekly and 259200 as 3 days.
    const int hours = (*shop)->RefreshPeriod / 3600, days = hours / HOURS_A_DAY;
    if (hours % HOURS_A_DAY != 0) return Format(DisplayText("제한은 {0:n0}시간마다 새로 시작돼요."), hours);
    if (days == 1) return DisplayText("제한은 매일 새로 시작돼요.");
    if (days == 7) return DisplayText("제한은 매주 새로 시작돼요.");
    return Format(DisplayText("제한은 {0:n0}일마다 새로 시작돼요."), days);
}

int ShopRules::MostAtOnce(const ShopItemInfo& offer, int affordable, int most) {
    if (offer.RemainCountMax >= 0) most = std::min(most, offer.RemainCountMax - offer.BuyCount);
    // The result is at least 1, even for an offer that is sold out or too expensive, so it does
    // not tell whether a purchase is possible. With a limit of 5, 3 bought, 10 affordable and at
    // most 99, it is 2.
    return std::max(std::min(most, affordable), 1);
}

int ShopRules::PassItemOf(int shopIndex) {
    const auto* pass = std::ranges::find(PASSES, shopIndex, &Pass::offer);
    return pass == std::end(PASSES) ? 0 : pass->item;
}
bool ShopRules::IsPassItem(int item) {
    return std::ranges::count(PASSES, item, &Pass::item) > 0;
}
std::string ShopRules::PassTextOf(int shopIndex) {
    const auto* pass = std::ranges::find(PASSES, shopIndex, &Pass::offer);
    return pass == std::end(PASSES) ? "" : DataStringConverter::GetUIString(pass->text);
}

std::vector<ShopItemInfo> ShopRules::ListedOffers(const ShopData& shop, size_t slots) {
    std::vector<ShopItemInfo> offers;
    for (const auto& [index, offer] : shop.ShopItemList) {
        // Slots are counted before the filter, so an entry that IsListed hides still uses up its
        // slot and no later one moves up.
        if (slots-- == 0) break;
        if (IsListed(offer)) offers.push_back(offer);
    }
    return offers;
}

std::vector<ShopItemInfo> ShopRules::OffersOf(SHOP_GROUP group) {
    const Data::UserData& user = Data::UserData::Instance();
    // A shop from the server decides alone, even when none of its entries is listed.
    if (const auto* shop = user._ShopList.Get(group)) return ListedOffers(**shop, SlotsOf(**shop));
    const DataManager& tables = DataManager::Instance();
    std::vector<int> rows = ListRecipeRows(tables, group);
    // The daily dishes have a table of their own and are added to the recipe rows here.
    if (group == SHOP_GROUP::DAILT_COOK_SHOP && tables._CookItemTable)
        for (const auto& [index, row] : tables._CookItemTable->DailyCook) rows.push_back(index);
    std::vector<ShopItemInfo> offers;
    for (int row : rows)
        if (ShopItemInfo offer(group, row); IsListed(offer)) offers.push_back(std::move(offer));
    return offers;
}

bool ShopRules::CanSell(SHOP_GROUP group, int item) {
    const DataManager& tables = DataManager::Instance();
    // Asks what the tables could offer in this shop, not what is on sale now. The row is used
    // unchecked, which relies on FindShopRow knowing each index that ListShopRows gives.
    return std::ranges::any_of(ListShopRows(tables, group), [&](int offer) {
        return FindShopRow(tables, group, offer).row->GetItemIndex() == item;
    });
}

// Picks the offer to suggest by rank: the requested offer, then one that brings the requested
// item, then the running dish, then any other that can be had. The result points into the given
// list, so it is valid only as long as that list is unchanged.
const ShopItemInfo* ShopRules::ProposalOf(const std::vector<ShopItemInfo>& offers, int shopIndex, int item) {
    auto rank = [shopIndex, item](const ShopItemInfo& offer) {
        // Recipes are excepted because their limit of 0 makes them look sold out.
        if (IsSoldOut(offer) && !IsRecipe(offer)) return 0;
        if (offer.ShopIndex == shopIndex) return 4;
        if (item > 0 && offer.TargetItemIndex == item) return 3;
        return IsRunningDish(offer) ? 2 : 1;
    };
    const auto best = std::ranges::max_element(offers, {}, rank);
    // Of equal ranks max_element gives the first, so without a better match the first available
    // offer wins. An empty list, or one where everything is sold out, gives null.
    return best != offers.end() && rank(*best) > 0 ? &*best : nullptr;
}

std::string ShopRules::IconOf(const ShopItemInfo& offer) {
    // Moonstones are shown as themselves.
    if (offer.ShopGroup == SHOP_GROUP::STONE_SHOP) return {};
    return FindShopRow(DataManager::Instance(), offer.ShopGroup, offer.ShopIndex).Icon();
}

std::vector<ShopItemInfo> ShopRules::ContentsOf(const ShopItemInfo& offer) {
    std::vector<ShopItemInfo> contents;
    const auto table = DataManager::Instance()._PremiumShopTable;
    // Without the premium table, packages and level packs fall through to AddProduct, which lists
    // the target itself.
    if (offer.TargetItemType == ITEM_TYPE::PACKAGE && table) {
        AddPackage(offer, *table, contents);
    } else if (offer.TargetItemType == ITEM_TYPE::BUFF_ITEM && table) {
        AddLevelPack(offer, *table, contents);
    } else if (offer.TargetItemType == ITEM_TYPE::COOK_BUFF_ITEM) {
        contents.push_back(Goods(offer.TargetItemType, offer.TargetItemIndex, offer.TargetItemCount));
        // The dish keeps the name of its offer in place of the one that Goods looked up for the
        // item.
        contents.back().ItemName = offer.ItemName;
    } else {
        AddProduct(offer, contents);
    }
    return contents;
}
