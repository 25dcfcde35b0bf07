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
#include "sandbox/game/rules/goods/dishes.h"
#include "sandbox/game/rules/goods/passes.h"
#include "sandbox/game/rules/goods/shelves.h"

namespace {

using namespace JsonData;
using Data::SHOP_GROUP;

ShopConfigInfo Config(const GameVisit& visit, int shop) {
    const auto row = ShopRules(visit, shop);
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

std::vector<ShopItem> Offers(const GameVisit& visit, int shop, const ShopShelf& shelf) {
    std::vector<ShopItem> offers;
    for (int index : shelf.rows) {
        const ShopRow offer = FindShopRow(visit.tables, static_cast<SHOP_GROUP>(shop), index);
        if (!offer.row) continue;
        offers.push_back({.m_nidx = index,
                          .m_shopgroup = shop,
                          .m_btmoneytype = static_cast<int>(offer.row->GetMoneyType()),
                          .m_nbuymoney = offer.row->GetPrice(),
                          .m_btitemtype = static_cast<int>(offer.row->GetItemType()),
                          .m_nitemidx = offer.row->GetItemIndex(),
                          .m_nslot = offer.row->GetShopSlot(),
                          .m_nbuylimit = offer.row->GetBuyLimit(),
                          .buy_cnt = BoughtOf(visit, shelf, index)});
    }
    return offers;
}

P_SHOP_ITEM_LIST_RESULT ListOffers(GameVisit& visit, const P_SHOP_ITEM_LIST& ask) {
    const ShopShelf& shelf = ShelfOf(visit, ask.shop_id);
    return {Config(visit, ask.shop_id), Offers(visit, ask.shop_id, shelf), TimeLeft(visit, shelf)};
}

P_SHOP_REFRESH_ITEM_LIST_RESULT RefreshOffers(GameVisit& visit, const P_SHOP_REFRESH_ITEM_LIST& ask) {
    const auto rules = ShopRules(visit, ask.shop_id);
    if (rules->m_nrefreshtime == 0 || rules->m_nbuymoney == 0) Refuse("these offers do not change for money");
    visit.Pay(rules->m_btitemtype, rules->m_nbuymoney);
    const ShopShelf& shelf = RefillShelf(visit, ask.shop_id);
    return {Config(visit, ask.shop_id), Offers(visit, ask.shop_id, shelf), visit.me.user};
}

std::vector<MailItem> Contents(const GameVisit& visit, const PackageShopData& package, int times) {
    std::vector<MailItem> goods;
    for (const auto& [key, row] : visit.tables._PremiumShopTable->packagegroup)
        if (row.m_npackagegroupidx == package.m_ngetpackagegroup)
            goods.push_back({GameVisit::Goods(row.m_btitemtype, row.m_nitemidx), row.m_nitemcnt * times});
    return goods;
}

// Everything but the price: into the bag, or by mail.
void Deliver(GameVisit& visit, const ShopDataBase& row, int pieces, int times,
             P_SHOP_ITEM_BUY_RESULT& result) {
    const int type = static_cast<int>(row.GetItemType());
    ItemList gained;
    if (const auto* package = dynamic_cast<const PackageShopData*>(&row)) {
        visit.Mail(MailKind::Shop, Contents(visit, *package, times));
        result.send_mail = 1;
        if (const MonthlyPass* pass = PassOf(package->m_nidx)) {
            visit.Give(pass->row, PASS_DAYS, gained);
            visit.me.passesPaid[pass->row] = visit.Today();
        }
    } else if (type == static_cast<int>(Data::ITEM_TYPE::BUFF_ITEM)) {
        visit.me.growthPacks[row.GetItemIndex()];
        PayGrowthPacks(visit);
        result.send_mail = 1;
    } else {
        visit.Give(GameVisit::Goods(type, row.GetItemIndex()), pieces * times, gained);
        if (const auto* premium = dynamic_cast<const PremiumShopDataBase*>(&row))
            visit.Earn(static_cast<int>(premium->GetBonusItemType()),
                       int64_t{premium->GetBonusItemCount()} * times);
    }
    if (gained.equip_infos.size() + gained.pet_equip_items.size() > 1)
        Refuse("the answer has room for one piece");
    if (!gained.stack_items.empty()) result.stack_item = gained.stack_items.front();
    if (!gained.equip_infos.empty()) result.equip_info = gained.equip_infos.front();
    if (!gained.pet_equip_items.empty()) result.pet_equip_item = gained.pet_equip_items.front();
}

P_SHOP_ITEM_BUY_RESULT Buy(GameVisit& visit, const P_SHOP_ITEM_BUY& ask) {
    ShopShelf& shelf = ShelfOf(visit, ask.shop_id);
    const ShopRow offer = FindShopRow(visit.tables, static_cast<SHOP_GROUP>(ask.shop_id), ask.item_sidx);
    if (!offer.row || std::ranges::count(shelf.rows, ask.item_sidx) == 0) Refuse("this is not on offer");
    if (ask.buy_cnt < 1 || ask.buy_cnt > Data::GlobalData::MAX_SHOP_BUY_COUNT)
        Refuse("so many are not sold at once");
    const ShopDataBase& row = *offer.row;
    const int limit = row.GetBuyLimit(), bought = BoughtOf(visit, shelf, ask.item_sidx) + ask.buy_cnt;
    if (limit >= 0 && bought > limit) Refuse("it is sold out");
    visit.Pay(static_cast<int>(row.GetMoneyType()), int64_t{row.GetPrice()} * ask.buy_cnt);
    shelf.bought[ask.item_sidx] = bought;

    BuyItemInfo info{.m_nidx = ask.item_sidx,
                     .m_nshopgroup = ask.shop_id,
                     .m_btmoneytype = static_cast<int>(row.GetMoneyType()),
                     .m_nbuymoney = row.GetPrice(),
                     .m_nbuylimit = limit,
                     .m_btitemtype = static_cast<int>(row.GetItemType()),
                     .m_nitemidx = row.GetItemIndex(),
                     .m_nitemcnt = offer.Count(),
                     .buy_cnt = bought,
                     ._buy_cnt = ask.buy_cnt};
    P_SHOP_ITEM_BUY_RESULT result;
    if (limit >= 0)
        result.limit_info = {.m_nidx = info.m_nidx,
                             .m_nshopgroup = info.m_nshopgroup,
                             .m_strname = {},
                             .m_btmoneytype = info.m_btmoneytype,
                             .m_nbuymoney = info.m_nbuymoney,
                             .m_nbuylimit = limit,
                             .m_btitemtype = info.m_btitemtype,
                             .m_nitemidx = info.m_nitemidx,
                             .buy_cnt = bought,
                             ._buy_cnt = ask.buy_cnt};
    Deliver(visit, row, info.m_nitemcnt, ask.buy_cnt, result);
    result.user_info = visit.me.user;
    result.item_info = std::move(info);
    return result;
}

// A dish whose effects last for a while, one at a time.
P_SHOP_BUFF_ITEM_BUY_RESULT BuyDish(GameVisit& visit, const P_SHOP_BUFF_ITEM_BUY& ask) {
    const auto dish =
        Need(FindRow(visit.tables._CookItemTable, &CookItemTable::DailyCook, ask.item_sidx), "dish");
    if (ask.buy_cnt != 1) Refuse("one dish at a time");
    if (visit.me.buff && visit.me.buffEnds > visit.now) Refuse("the last dish still does good");
    const auto paid = visit.PayWith(dish->nItemType, dish->nItemIdx, dish->m_nbuymoney);
    ServeDish(visit, *dish, ask.shop_id);
    return {paid, visit.me.buff, ask.item_sidx};
}

P_USER_BUY_SMITH_SLOT_RESULT BuySmithSlot(GameVisit& visit, const P_USER_BUY_SMITH_SLOT& ask) {
    const auto rules = ShopRules(visit, static_cast<int>(SHOP_GROUP::SMITH));
    if (visit.me.user.blacksmith_shop_slot >= rules->m_bmaxslot) Refuse("there are no more slots");
    if (ask.cur_cnt != visit.me.user.blacksmith_shop_slot)
        Refuse("there are other slots than the client thinks");
    visit.Pay(rules->m_btitemtype1, rules->m_nbuymoney1);
    ++visit.me.user.blacksmith_shop_slot;
    return {{visit.me.user}};
}

}  // namespace

const GameCommands SHOP_COMMANDS{
    Command<&ListOffers>(), Command<&RefreshOffers>(), Command<&Buy>(),
    Command<&BuyDish>(),    Command<&BuySmithSlot>(),
};
