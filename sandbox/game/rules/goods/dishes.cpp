#include "sandbox/game/rules/goods/dishes.h"

#include "data/tables/rows/shops.h"
#include "sandbox/game/visit.h"

void ServeDish(GameVisit& visit, const JsonData::DailyCookData& dish, int shop) {
    visit.me.buffEnds = visit.now + dish.nTimeLimit;
    visit.me.buff = BuffInfo{.m_nidx = dish.m_nidx,
                             .m_nshopgroup = shop,
                             .m_strname = dish.m_strname,
                             .nItemType = dish.nItemType,
                             .nItemIdx = dish.nItemIdx,
                             .m_nbuymoney = dish.m_nbuymoney,
                             .m_nslot = dish.m_nslot,
                             .m_nsellrefresh = dish.m_nsellrefresh,
                             .nTimeLimit = dish.nTimeLimit,
                             .nBuffIdx = dish.nBuffIdx,
                             .nBuffMultiple = dish.nBuffMultiple,
                             .nLeftTime = dish.nTimeLimit,
                             .endTime = {}};
}
