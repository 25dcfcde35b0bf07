#include "sandbox/game/rules/days.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <iterator>
#include <limits>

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
int64_t Month(int64_t day) {
    const DateTime date = DateTime::FromUnix(day * 86400);
    return date.Year() * 12 + date.Month();
}

// How often a step has passed since `last`, which moves on by those steps. After a clock that was ahead they
// are counted from now on.
int StepsSince(int64_t& last, int64_t now, int64_t length) {
    if (last == 0 || last > now) last = now;
    const int64_t steps = (now - last) / length;
    last += steps * length;
    return static_cast<int>(std::min<int64_t>(steps, 1'000'000));
}

// What ends by itself, each with the time that it takes at the most.
void ForEachEnd(GameVisit& visit, const std::function<void(int64_t& end, int64_t length)>& act) {
    GameAccount& me = visit.me;
    for (HatchInfo& hatch : me.hatches) act(hatch.finish_time, hatch.total_time);
    if (me.buff) act(me.buffEnds, me.buff->nTimeLimit);
    for (auto& [shop, shelf] : me.shops)
        if (const auto rules = FindRow(visit.tables._GlobalConfigureTable,
                                       &JsonData::GlobalConfigureTable::shopconfig, shop))
            act(shelf.changes, rules->m_nrefreshtime);
    if (const auto rivals = FindRow(visit.tables._Arena, &JsonData::Arena::ArenaMatching, 1))
        act(me.arena.nextTargets, rivals->nMatchRefreshTime);
    act(me.nextSubQuests, NextSubQuests(visit.now) - visit.now);
}

// The clock has gone back. If it was ahead, whatever began meanwhile would stand still for that long.
void MoveEndsBack(GameVisit& visit) {
    visit.me.movedEnds.clear();
    ForEachEnd(visit, [&visit](int64_t& end, int64_t length) {
        const int64_t latest = visit.now + length;
        if (end > latest) visit.me.movedEnds.push_back({std::exchange(end, latest), latest});
    });
}

// It was not ahead, but behind for a moment: all ends as before.
void MoveEndsForward(GameVisit& visit) {
    ForEachEnd(visit, [&moved = visit.me.movedEnds](int64_t& end, int64_t) {
        const auto before = std::ranges::find(moved, end, &MovedEnd::to);
        if (before == moved.end()) return;
        end = before->from;
        moved.erase(before);  // another may end at the same time
    });
}

// What begins anew, by its missions. The day comes last: until then it says where the player comes from.
constexpr struct {
    QUEST_GROUP group;
    int64_t (*numberOf)(int64_t day);
} PERIODS[] = {
    {QUEST_GROUP::MONTHLY, &Month},
    {QUEST_GROUP::WEEKLY, &WeekOf},
    {QUEST_GROUP::DAILY, [](int64_t day) { return day; }},
};

void Leave(GameVisit& visit, QUEST_GROUP group, int64_t number) {
    GameAccount& me = visit.me;
    LeftPeriod& left = me.leftPeriods.emplace_back(
        LeftPeriod{.group = static_cast<int>(group), .number = number, .quests = QuestsOf(visit, group)});
    for (const QuestInfo& quest : left.quests) left.done[quest.qidx] = DoneFor(visit, quest);
    if (group == QUEST_GROUP::MONTHLY) left.points = me.arena.points;
    if (group == QUEST_GROUP::WEEKLY) left.rewarded = me.arena.weekRewarded;
    if (group == QUEST_GROUP::DAILY) {
        left.rewarded = me.arena.dayRewarded;
        left.day = me.today;
    }
}

// Only the latest few are kept, and the one that was just left.
void ForgetFirst(GameAccount& me, QUEST_GROUP group) {
    constexpr int MOST = 5;
    const int kind = static_cast<int>(group);
    if (std::ranges::count(me.leftPeriods, kind, &LeftPeriod::group) <= MOST) return;
    const auto justLeft = std::prev(me.leftPeriods.end());
    me.leftPeriods.erase(
        std::ranges::min_element(me.leftPeriods.begin(), justLeft, {}, [kind](const LeftPeriod& each) {
            return each.group == kind ? each.number : std::numeric_limits<int64_t>::max();
        }));
}

// Where the player has been there before: two systems on one computer may set its clock hours ahead until the
// network corrects it.
bool Return(GameVisit& visit, QUEST_GROUP group, int64_t number) {
    GameAccount& me = visit.me;
    const auto left = std::ranges::find_if(me.leftPeriods, [&](const LeftPeriod& each) {
        return each.group == static_cast<int>(group) && each.number == number;
    });
    if (left == me.leftPeriods.end()) return false;
    std::erase_if(me.quests, [&](const QuestInfo& quest) { return Data::QuestGroupOf(quest.qidx) == group; });
    std::ranges::copy(left->quests, std::back_inserter(me.quests));
    for (const QuestInfo& quest : left->quests) {
        const int* done = left->done.Get(quest.qidx);
        SetDone(visit, quest, done ? *done : quest.process_cnt);
    }
    if (group == QUEST_GROUP::MONTHLY) {
        // Whoever has climbed since, in the last hours of the month before, begins this one higher.
        const int begun = Month(me.today.day) < number ? SeasonPoints(visit, me) : 0;
        me.arena.points = std::max(left->points, begun);
    }
    if (group == QUEST_GROUP::WEEKLY) me.arena.weekRewarded = left->rewarded;
    if (group == QUEST_GROUP::DAILY) {
        me.arena.dayRewarded = left->rewarded;
        me.today = left->day;
    }
    me.leftPeriods.erase(left);
    return true;
}

// The latest day, up to this one, on which the player is known to have been here.
int64_t LatestDay(const GameAccount& me, int64_t upTo) {
    int64_t latest = 0;
    for (const LeftPeriod& left : me.leftPeriods)
        if (left.day.day <= upTo) latest = std::max(latest, left.day.day);
    return latest;
}

// Whoever has been on a later day before comes from a clock that was behind: letters do not end by that.
void ProlongLetters(GameVisit& visit) {
    const int64_t behind = LatestDay(visit.me, visit.Today()) - visit.me.today.day;
    if (behind > 0)
        for (MailInfo& mail : visit.me.mails) mail.expire += behind * DAY;
}

void Begin(GameVisit& visit, QUEST_GROUP group) {
    RenewMissions(visit, group);
    if (group == QUEST_GROUP::MONTHLY) visit.me.arena.points = SeasonPoints(visit, visit.me);
    if (group == QUEST_GROUP::DAILY) {
        const int64_t before = std::exchange(visit.me.today, {.day = visit.Today()}).day;
        if (before > 0) PayPasses(visit, before);
    }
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
    ProlongLetters(visit);
    for (const auto& [group, numberOf] : PERIODS) {
        const int64_t number = numberOf(today);
        if (before > 0 && numberOf(before) == number) continue;
        if (before > 0) Leave(visit, group, numberOf(before));
        if (!Return(visit, group, number)) Begin(visit, group);
        ForgetFirst(visit.me, group);
    }
}

DayState* DayAt(GameVisit& visit, int64_t time) {
    const int64_t day = GameVisit::DayOf(time);
    if (visit.me.today.day == day) return &visit.me.today;
    for (LeftPeriod& left : visit.me.leftPeriods)
        if (left.day.day == day) return &left.day;
    return nullptr;
}

void KeepTime(GameVisit& visit) {
    GameAccount& me = visit.me;
    const int64_t away = me.seen ? visit.now - me.seen : 0;
    constexpr int64_t MOMENT = 600;
    constexpr auto BETWEEN_POLLS = static_cast<int64_t>(HttpManager::CHECK_DAILY_TIME) + 30;
    if (away > 0 && away <= BETWEEN_POLLS) me.today.connected += static_cast<int>(away);
    if (away < 0) {
        me.wentBack = -away;
        me.wentBackAt = visit.now;
        MoveEndsBack(visit);
    } else if (me.wentBack > 0 && me.seen <= me.wentBackAt + MOMENT &&
               std::abs(away - me.wentBack) <= BETWEEN_POLLS) {
        me.wentBack = 0;
        MoveEndsForward(visit);
    }
    me.seen = visit.now;

    // Whoever got hungry in a look at the next day does not get hungry for those hours again.
    const bool wasHungryEarly = me.fedAt > visit.now && me.fedAt <= visit.now + DAY;
    if (!wasHungryEarly)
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
