#include "sandbox/game/rules/days.h"

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/arena.h"
#include "data/tables/rows/config.h"
#include "data/tables/static_tables.h"
#include "engine/time/date_time.h"
#include "net/http_manager.h"
#include "sandbox/game/rules/goods/passes.h"
#include "sandbox/game/rules/quests.h"
#include "sandbox/game/rules/rivals.h"
#include "sandbox/game/visit.h"

namespace {

using Data::QUEST_GROUP;

constexpr int REST = 1;  // action points that come back while a character gets hungry

// Counted on over the years.
int Month(int64_t day) {
    const DateTime date = DateTime::FromUnix(day * 86400);
    return date.Year() * 12 + date.Month();
}

// How often a step has passed since `last`, which moves on by those steps.
int StepsSince(int64_t& last, int64_t now, int64_t length) {
    if (last == 0 || last > now) last = now;
    const int64_t steps = (now - last) / length;
    last += steps * length;
    return static_cast<int>(std::min<int64_t>(steps, 1'000'000));
}

// The clock was ahead, and what ends by itself would stand still for that long. It ends after the whole of
// its length at the latest, so nobody loses a dish to a clock that was ahead for a moment.
void MoveEndsBack(GameVisit& visit) {
    GameAccount& me = visit.me;
    const auto keep = [&visit](int64_t& end, int64_t length) { end = std::min(end, visit.now + length); };
    for (HatchInfo& hatch : me.hatches) keep(hatch.finish_time, hatch.total_time);
    if (me.buff) keep(me.buffEnds, me.buff->nTimeLimit);
    for (auto& [shop, shelf] : me.shops)
        if (const auto rules = FindRow(visit.tables._GlobalConfigureTable,
                                       &JsonData::GlobalConfigureTable::shopconfig, shop))
            keep(shelf.changes, rules->m_nrefreshtime);
    if (const auto rivals = FindRow(visit.tables._Arena, &JsonData::Arena::ArenaMatching, 1))
        keep(me.arena.nextTargets, rivals->nMatchRefreshTime);
    me.nextSubQuests = std::min(me.nextSubQuests, NextSubQuests(visit.now));
}

}  // namespace

int SeasonPoints(const GameVisit& visit, const GameAccount& player) {
    const int points = player.arena.points;
    if (player.today.day == 0 || Month(player.today.day) >= Month(visit.Today())) return points;
    const auto league =
        FindRow(visit.tables._Arena, &JsonData::Arena::ArenaLeagueGrade, LeagueGrade(visit, points));
    return league ? league->nRefreshLp : points;
}

int64_t WeekOf(int64_t day) {
    return (day + 3) / 7;  // the first day of 1970 was a Thursday
}

void BeginDay(GameVisit& visit) {
    const int64_t before = visit.me.today.day, today = visit.Today();
    if (before == today || visit.me.user.reg_status == 0) return;
    visit.me.arena.points = SeasonPoints(visit, visit.me);
    visit.me.today = {.day = today};
    const int64_t passed = before > 0 ? std::min<int64_t>(today - before, PASS_DAYS) : 0;
    for (int64_t day = 0; day < passed; ++day) PayPasses(visit);
    RenewMissions(visit, QUEST_GROUP::DAILY);
    if (WeekOf(before) != WeekOf(today)) RenewMissions(visit, QUEST_GROUP::WEEKLY);
    if (before == 0 || Month(before) != Month(today)) RenewMissions(visit, QUEST_GROUP::MONTHLY);
}

void KeepTime(GameVisit& visit) {
    GameAccount& me = visit.me;
    const int64_t away = me.seen ? visit.now - me.seen : 0;
    if (away > 0 && away <= HttpManager::CHECK_DAILY_TIME + 30) me.today.connected += static_cast<int>(away);
    if (away < 0) MoveEndsBack(visit);
    me.seen = visit.now;

    me.user.foodfull =
        std::max(0, me.user.foodfull - HUNGER_STEP * StepsSince(me.fedAt, visit.now, HUNGER_SECONDS));

    const auto limits =
        FindRow(visit.tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::costconfig, me.user.lv);
    const int most = limits ? limits->m_nactiop : 0;
    const int rested = REST * StepsSince(me.restedAt, visit.now, HUNGER_SECONDS);
    if (me.user.action_point < most) me.user.action_point = std::min(most, me.user.action_point + rested);

    if (const auto ticket = FindRow(visit.tables._Arena, &JsonData::Arena::ArenaTicket, 1)) {
        int64_t refilled = me.user.pvp_ticket_timer;
        // The client asks when its own clock says so, which may be a little early.
        const int tickets = ticket->nRefreshCnt * StepsSince(refilled, visit.now + 2, ticket->nRefreshTime);
        me.user.pvp_ticket_timer = static_cast<int>(refilled);
        if (me.user.pvp_ticket < ticket->nMaxFreeLimit)
            me.user.pvp_ticket = std::min(ticket->nMaxFreeLimit, me.user.pvp_ticket + tickets);
    }
}
