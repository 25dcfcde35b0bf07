// All shops whose offers the server lists, the daily dish, and further slots at the smithy.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "data/tables/static_tables.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/gifts.h"

namespace {

using namespace JsonData;
using Data::SHOP_GROUP;

constexpr int SHOP_MAIL = 3;

RowRef<ShopConfigData> Rules(const GameVisit& visit, int shop) {
    const auto row = FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::shopconfig, shop);
    if (!row) Refuse();
    return row;
}

ShopConfigInfo Config(const GameVisit& visit, int shop) {
    const auto row = Rules(visit, shop);
    return {.m_nshopgroup = shop,
            .m_strshopname = row->m_strshopname,
            .m_nopentime = std::to_string(row->m_nopentime),
            .m_nclosetime = std::to_string(row->m_nclosetime),
            .m_btitemtype = row->m_btitemtype,
            .m_nbuymoney = row->m_nbuymoney,
            .m_nrefreshtime = row->m_nrefreshtime,
            .m_bdefaultslot = row->m_bdefaultslot,
            .m_bmaxslot = row->m_bmaxslot,
            .m_btitemtype1 = row->m_btitemtype1,
            .m_nbuymoney1 = row->m_nbuymoney1};
}

// New offers. Shops whose offers change mix them, since some show only the first few.
void Refill(GameVisit& visit, int shop, ShopShelf& shelf) {
    const auto rules = Rules(visit, shop);
    std::vector<int> rows = ListShopRows(visit.tables, static_cast<SHOP_GROUP>(shop));
    shelf = {};
    if (rules->m_nrefreshtime == 0) {
        shelf.rows = std::move(rows);
        return;
    }
    shelf.changes = visit.now + rules->m_nrefreshtime;
    while (!rows.empty() && shelf.rows.size() < static_cast<size_t>(rules->m_bmaxslot)) {
        shelf.rows.push_back(visit.PickOne(rows));
        std::erase(rows, shelf.rows.back());
    }
}

ShopShelf& Shelf(GameVisit& visit, int shop) {
    ShopShelf& shelf = visit.me.shops[shop];
    if (shelf.rows.empty() || (shelf.changes > 0 && shelf.changes <= visit.now)) Refill(visit, shop, shelf);
    if (shelf.rows.empty()) Refuse();
    return shelf;
}

std::vector<ShopItem> Offers(const GameVisit& visit, int shop, const ShopShelf& shelf) {
    std::vector<ShopItem> offers;
    for (int index : shelf.rows) {
        const ShopRow offer = FindShopRow(visit.tables, static_cast<SHOP_GROUP>(shop), index);
        if (!offer.row) continue;
        const int* bought = shelf.bought.Get(index);
        offers.push_back({.m_nidx = index,
                          .m_shopgroup = shop,
                          .m_btmoneytype = static_cast<int>(offer.row->GetMoneyType()),
                          .m_nbuymoney = offer.row->GetPrice(),
                          .m_btitemtype = static_cast<int>(offer.row->GetItemType()),
                          .m_nitemidx = offer.row->GetItemIndex(),
                          .m_nslot = offer.row->GetShopSlot(),
                          .m_nbuylimit = offer.row->GetBuyLimit(),
                          .buy_cnt = bought ? *bought : 0});
    }
    return offers;
}

P_SHOP_ITEM_LIST_RESULT ListOffers(GameVisit& visit, const P_SHOP_ITEM_LIST& ask) {
    const ShopShelf& shelf = Shelf(visit, ask.shop_id);
    const int64_t left = shelf.changes > 0 ? shelf.changes - visit.now : 0;
    return {Config(visit, ask.shop_id), Offers(visit, ask.shop_id, shelf), static_cast<int>(left)};
}

P_SHOP_REFRESH_ITEM_LIST_RESULT RefreshOffers(GameVisit& visit, const P_SHOP_REFRESH_ITEM_LIST& ask) {
    const auto rules = Rules(visit, ask.shop_id);
    if (rules->m_nrefreshtime == 0 || rules->m_nbuymoney == 0) Refuse();
    visit.Pay(rules->m_btitemtype, rules->m_nbuymoney);
    ShopShelf& shelf = visit.me.shops[ask.shop_id];
    Refill(visit, ask.shop_id, shelf);
    return {Config(visit, ask.shop_id), Offers(visit, ask.shop_id, shelf), visit.me.user};
}

std::vector<MailItem> Contents(const GameVisit& visit, const PackageShopData& package, int times) {
    std::vector<MailItem> goods;
    for (const auto& [key, row] : visit.tables._PremiumShopTable->packagegroup)
        if (row.m_npackagegroupidx == package.m_ngetpackagegroup)
            goods.push_back({GameVisit::Goods(row.m_btitemtype, row.m_nitemidx), row.m_nitemcnt * times});
    for (const MonthlyPass& pass : MONTHLY_PASSES)
        if (pass.offer == package.m_nidx) goods.push_back({pass.row, times});
    return goods;
}

P_SHOP_ITEM_BUY_RESULT Buy(GameVisit& visit, const P_SHOP_ITEM_BUY& ask) {
    ShopShelf& shelf = Shelf(visit, ask.shop_id);
    const ShopRow offer = FindShopRow(visit.tables, static_cast<SHOP_GROUP>(ask.shop_id), ask.item_sidx);
    if (!offer.row || std::ranges::count(shelf.rows, ask.item_sidx) == 0 || ask.buy_cnt < 1) Refuse();
    const ShopDataBase& row = *offer.row;
    int& bought = shelf.bought[ask.item_sidx];
    const int limit = row.GetBuyLimit();
    if (limit > 0 && bought + int64_t{ask.buy_cnt} > limit) Refuse();
    visit.Pay(static_cast<int>(row.GetMoneyType()), int64_t{row.GetPrice()} * ask.buy_cnt);
    bought += ask.buy_cnt;

    const int type = static_cast<int>(row.GetItemType());
    BuyItemInfo info{.m_nidx = ask.item_sidx,
                     .m_nshopgroup = ask.shop_id,
                     .m_btmoneytype = static_cast<int>(row.GetMoneyType()),
                     .m_nbuymoney = row.GetPrice(),
                     .m_nbuylimit = limit,
                     .m_btitemtype = type,
                     .m_nitemidx = row.GetItemIndex(),
                     .m_nitemcnt = offer.Count(),
                     .buy_cnt = bought,
                     ._buy_cnt = ask.buy_cnt};
    P_SHOP_ITEM_BUY_RESULT result;
    if (limit > 0)
        result.limit_info = {.m_nidx = info.m_nidx,
                             .m_nshopgroup = info.m_nshopgroup,
                             .m_strname = {},
                             .m_btmoneytype = info.m_btmoneytype,
                             .m_nbuymoney = info.m_nbuymoney,
                             .m_nbuylimit = limit,
                             .m_btitemtype = type,
                             .m_nitemidx = info.m_nitemidx,
                             .buy_cnt = bought,
                             ._buy_cnt = ask.buy_cnt};
    if (const auto* package = dynamic_cast<const PackageShopData*>(&row)) {
        visit.Mail(SHOP_MAIL, Contents(visit, *package, ask.buy_cnt));
        result.send_mail = 1;
    } else {
        ItemList gained;
        visit.Give(GameVisit::Goods(type, info.m_nitemidx), info.m_nitemcnt * ask.buy_cnt, gained);
        if (const auto* premium = dynamic_cast<const PremiumShopDataBase*>(&row))
            visit.Earn(static_cast<int>(premium->GetBonusItemType()),
                       int64_t{premium->GetBonusItemCount()} * ask.buy_cnt);
        // The answer has room for one piece.
        if (gained.equip_infos.size() + gained.pet_equip_items.size() > 1) Refuse();
        if (!gained.stack_items.empty()) result.stack_item = gained.stack_items.front();
        if (!gained.equip_infos.empty()) result.equip_info = gained.equip_infos.front();
        if (!gained.pet_equip_items.empty()) result.pet_equip_item = gained.pet_equip_items.front();
    }
    result.user_info = visit.me.user;
    result.item_info = std::move(info);
    return result;
}

// A dish whose effects last for a while; it replaces the one before.
P_SHOP_BUFF_ITEM_BUY_RESULT BuyDish(GameVisit& visit, const P_SHOP_BUFF_ITEM_BUY& ask) {
    const auto dish = FindRow(visit.tables._CookItemTable, &CookItemTable::DailyCook, ask.item_sidx);
    if (!dish || ask.buy_cnt < 1) Refuse();
    const auto paid = visit.PayWith(dish->nItemType, dish->nItemIdx, dish->m_nbuymoney);
    visit.me.buffEnds = visit.now + dish->nTimeLimit;
    visit.me.buff = BuffInfo{.m_nidx = dish->m_nidx,
                             .m_nshopgroup = ask.shop_id,
                             .m_strname = dish->m_strname,
                             .nItemType = dish->nItemType,
                             .nItemIdx = dish->nItemIdx,
                             .m_nbuymoney = dish->m_nbuymoney,
                             .m_nslot = dish->m_nslot,
                             .m_nsellrefresh = dish->m_nsellrefresh,
                             .nTimeLimit = dish->nTimeLimit,
                             .nBuffIdx = dish->nBuffIdx,
                             .nBuffMultiple = dish->nBuffMultiple,
                             .nLeftTime = dish->nTimeLimit,
                             .endTime = {}};
    return {paid, visit.me.buff, ask.item_sidx};
}

P_USER_BUY_SMITH_SLOT_RESULT BuySmithSlot(GameVisit& visit, const P_USER_BUY_SMITH_SLOT&) {
    const auto rules = Rules(visit, static_cast<int>(SHOP_GROUP::SMITH));
    if (visit.me.user.blacksmith_shop_slot >= rules->m_bmaxslot) Refuse();
    visit.Pay(rules->m_btitemtype1, rules->m_nbuymoney1);
    ++visit.me.user.blacksmith_shop_slot;
    return {{visit.me.user}};
}

}  // namespace

const GameCommands SHOP_COMMANDS{
    Command<&ListOffers>(), Command<&RefreshOffers>(), Command<&Buy>(),
    Command<&BuyDish>(),    Command<&BuySmithSlot>(),
};
