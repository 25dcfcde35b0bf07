// Gifts for coming and staying, coupons, and the mailbox that brings them.

#include <algorithm>
#include <ranges>

#include "data/tables/find_row.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "engine/log.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/page.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/goods/equipment.h"

namespace {

using namespace JsonData;

constexpr std::string_view COUPON = "WILDHOLLOW";

// When a series has brought its last gift. One of a day that has not come yet was taken while the clock was
// ahead, and today's is still to be had.
int64_t LastDay(const GameVisit& visit, const AttendanceSeries& series) {
    const int64_t today = visit.Today();
    const bool isTaken = std::ranges::count(visit.me.today.gifts, series.type) > 0;
    return isTaken ? today : series.lastDay > today ? today - 1 : series.lastDay;
}

P_USER_ATTEND_REWARD_INFO_RESULT ListAttendance(GameVisit& visit, const P_USER_ATTEND_REWARD_INFO&) {
    std::vector<AttendInfo> series;
    for (const AttendanceSeries& each : visit.me.attendance)
        series.push_back({.idx = each.type,
                          .cidx = visit.me.user.cidx,
                          .attend_type = each.type,
                          .attend_num = each.taken,
                          .attend_total = each.taken,
                          .last_date = GameVisit::Date(LastDay(visit, each))});
    return {series};
}

P_USER_ATTEND_REWARD_RESULT TakeAttendance(GameVisit& visit, const P_USER_ATTEND_REWARD& ask) {
    const int type = static_cast<int>(ask.type);
    std::vector<const AttendRewardData*> rewards;
    for (const auto& [key, row] : visit.tables._AttendRewardTable->attendreward)
        if (row.m_battendmode == type) rewards.push_back(&row);
    auto& all = visit.me.attendance;
    auto series = std::ranges::find(all, type, &AttendanceSeries::type);
    if (series == all.end()) series = all.insert(all.end(), {.type = type});
    // The daily series begins again after its last day.
    if (ask.type == P_USER_ATTEND_REWARD::ATTEND_TYPE::DAILY &&
        static_cast<size_t>(series->taken) >= rewards.size())
        series->taken = 0;
    if (LastDay(visit, *series) == visit.Today()) Refuse("today's gift has been taken");
    if (static_cast<size_t>(series->taken) >= rewards.size()) Refuse("this series is over");
    const AttendRewardData& reward = *rewards[static_cast<size_t>(series->taken)];
    visit.Mail(MailKind::Attendance,
               {{GameVisit::Goods(reward.m_bitemtype, reward.m_npointitemidx), reward.m_nitemcount}});
    ++series->taken;
    series->lastDay = visit.Today();
    visit.me.today.gifts.push_back(type);
    return {ask.type};
}

RowRef<AccumulateRewardData> NextTimeReward(const GameVisit& visit) {
    return FindRow(visit.tables._AttendRewardTable, &AttendRewardTable::AccumulateReward,
                   visit.me.today.timeRewards + 1);
}

P_ACC_CONNECT_INFO_RESULT GetTimeReward(GameVisit& visit, const P_ACC_CONNECT_INFO&) {
    const DayState& today = visit.me.today;
    P_ACC_CONNECT_INFO_RESULT result{.acc_time = today.connected, .current_key = today.timeRewards};
    if (const auto next = NextTimeReward(visit)) {
        result.left_time = std::max(next->nTime - today.connected, 0);
        result.reward_info = {next->nTime,    next->nNextAccumIdx, next->nItemType,
                              next->nItemIdx, next->nItemCnt,      next->nMailLimitIdx};
    }
    return result;
}

void TakeTimeReward(GameVisit& visit, const P_REWARD_ACC_CONNECT&) {
    const auto reward = Need(NextTimeReward(visit), "further gift today");
    if (visit.me.today.connected < reward->nTime) Refuse("the player has not stayed long enough");
    visit.Mail(static_cast<MailKind>(reward->nMailLimitIdx),
               {{GameVisit::Goods(reward->nItemType, reward->nItemIdx), reward->nItemCnt}});
    ++visit.me.today.timeRewards;
}

P_USER_USE_COUPON_RESULT UseCoupon(GameVisit& visit, const P_USER_USE_COUPON& ask) {
    if (std::ranges::count(visit.me.coupons, ask.cpn_no) > 0)
        Refuse("the coupon is used up", ERR_COUPON_ALEADY_USE);
    if (ask.cpn_no != COUPON) Refuse("there is no such coupon", ERR_COUPON_NOT_FOUND);
    visit.me.coupons.push_back(ask.cpn_no);
    visit.Mail(MailKind::Coupon,
               {{.sidx = 1, .cnt = 100}, {.sidx = 20490003, .cnt = 1}, {.sidx = 20490003, .cnt = 1}});
    return {true};
}

bool HasEnded(const GameVisit& visit, const MailInfo& mail) {
    return mail.expire <= visit.now;
}

P_MAIL_LIST_RESULT ListMails(GameVisit& visit, const P_MAIL_LIST& ask) {
    constexpr int64_t YEAR = 365 * DAY;  // a clock that is ahead for a moment takes no letter
    std::erase_if(visit.me.mails, [&](const MailInfo& mail) { return mail.expire + YEAR <= visit.now; });
    std::vector<MailInfo> newestFirst;
    std::ranges::remove_copy_if(visit.me.mails | std::views::reverse, std::back_inserter(newestFirst),
                                [&](const MailInfo& mail) { return HasEnded(visit, mail); });
    const Page page(newestFirst, ask.page);
    return {page.entries, !page.isLast};
}

bool FitsInBag(const GameVisit& visit, const MailInfo& mail) {
    int pieces = 0, petPieces = 0;
    for (const MailItem& goods : mail.itemList) {
        const LIST_TYPE list = ListTypeOf(goods.sidx);
        if (list == LIST_TYPE::SUMMONER_ITEM) pieces += goods.cnt;
        if (list == LIST_TYPE::PET_ITEM) petPieces += goods.cnt;
    }
    return HasRoomForEquipment(visit, pieces, petPieces);
}

// What the game no longer has is passed over.
void Unpack(GameVisit& visit, const MailInfo& mail, ItemList& gained) {
    for (const MailItem& goods : mail.itemList) {
        try {
            visit.Give(goods.sidx, goods.cnt, gained);
        } catch (const Refusal& gone) {
            Log::Info("A letter held ", goods.sidx, ": ", gone.reason);
        }
    }
}

// Mail 0 stands for all of them; those that find no room wait on.
P_MAIL_RECEIVE_RESULT TakeMail(GameVisit& visit, const P_MAIL_RECEIVE& ask) {
    ItemList gained;
    bool isThere = false;
    const auto taken = std::erase_if(visit.me.mails, [&](const MailInfo& mail) {
        if ((ask.midx != 0 && mail.m_idx != ask.midx) || HasEnded(visit, mail)) return false;
        isThere = true;
        if (!FitsInBag(visit, mail)) return false;
        Unpack(visit, mail, gained);
        return true;
    });
    if (!isThere) Refuse("there is no such mail");
    if (taken == 0 && ask.midx != 0) Refuse("the bag has no room for it");
    return {visit.me.user, gained.stack_items, gained.pet_equip_items, gained.equip_infos};
}

void LogTest(GameVisit&, const P_BETATEST_LOG&) {}

}  // namespace

const GameCommands REWARD_COMMANDS{
    Command<&ListAttendance>(), Command<&TakeAttendance>(), Command<&GetTimeReward>(),
    Command<&TakeTimeReward>(), Command<&UseCoupon>(),      Command<&ListMails>(),
    Command<&TakeMail>(),       Command<&LogTest>(),
};
