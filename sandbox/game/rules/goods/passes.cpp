#include "sandbox/game/rules/goods/passes.h"

#include <algorithm>

#include "data/tables/rows/items.h"
#include "data/tables/rows/shops.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/visit.h"

namespace {

// The goods of one day, from 1.
std::vector<MailItem> GoodsOf(const GameVisit& visit, const MonthlyPass& pass, int day) {
    for (const auto& [key, row] : visit.tables._MaterialTable->Reward28)
        if (row.nGroupIdx == pass.goods && --day == 0)
            return {{GameVisit::Goods(row.nItemType, row.nItemIdx), row.nItemCnt}};
    return {};
}

}  // namespace

const MonthlyPass* PassOf(int offer) {
    const auto* pass = std::ranges::find(MONTHLY_PASSES, offer, &MonthlyPass::offer);
    return pass != std::end(MONTHLY_PASSES) ? pass : nullptr;
}

void PayPasses(GameVisit& visit, int64_t before) {
    for (const MonthlyPass& pass : MONTHLY_PASSES) {
        int left = visit.Count(pass.row);
        if (left == 0) continue;
        int64_t& paid = visit.me.passesPaid[pass.row];
        // The clock may have been ahead at its purchase.
        const int64_t bought = paid - (PASS_DAYS - left);
        if (paid == 0 || bought > visit.Today()) paid = before;
        for (; left > 0 && paid < visit.Today(); --left, ++paid) {
            visit.Take(pass.row, 1);
            visit.Mail(MailKind::Shop, GoodsOf(visit, pass, PASS_DAYS - left + 1));
            visit.me.changedKinds = {std::to_string(pass.row / Data::KIND_STEP)};
        }
    }
}

bool IsGrowthPackPaid(const GameVisit& visit, int offer) {
    const auto row =
        FindRow(visit.tables._PremiumShopTable, &JsonData::PremiumShopTable::materialshop, offer);
    return row && visit.me.growthPacks.contains(row->m_nitemidx);
}

void PayGrowthPacks(GameVisit& visit) {
    for (auto& [pack, paid] : visit.me.growthPacks) {
        for (const auto& [key, row] : visit.tables._PremiumShopTable->lvupbonus)
            if (row.m_nidx == pack && row.m_nlevelcondition > paid &&
                row.m_nlevelcondition <= visit.me.user.lv)
                visit.Mail(MailKind::Shop,
                           {{GameVisit::Goods(row.m_btitemtype, row.m_nitemidx), row.m_nmoney}});
        paid = std::max(paid, visit.me.user.lv);
    }
}
