// The arena: opponents, fights, the ranking, tickets and the rewards of the league.

#include <algorithm>
#include <cstdlib>
#include <span>

#include "data/arena/arena_rules.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/arena.h"
#include "data/tables/static_tables.h"
#include "net/commands/battle.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/page.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/rivals.h"

namespace {

using JsonData::Arena;
using REWARD = P_REWARD_ARENA::REWARD_TYPE;

constexpr int TICKET = static_cast<int>(Data::ITEM_TYPE::ARENA_TICKET);
constexpr size_t OFFERED = 5;
constexpr size_t EQUALS = 5, NEAR = 8, IN_REACH = 15;  // so many are nearest to the player's own level

// Everybody whom the player can meet, the nearest levels first.
std::vector<int64_t> ByLevel(const GameVisit& visit) {
    std::vector<ColosseumRankList> rivals = Rivals(visit);
    std::ranges::stable_sort(rivals, {}, [&](const ColosseumRankList& rival) {
        return std::abs(rival.info.lv - visit.me.user.lv);
    });
    std::vector<int64_t> cidxs;
    for (const ColosseumRankList& rival : rivals) cidxs.push_back(rival.cidx);
    return cidxs;
}

// The first so many, without those who are offered already.
std::vector<int64_t> Others(const GameVisit& visit, std::vector<int64_t> rivals, size_t count) {
    if (rivals.size() > count) rivals.resize(count);
    std::erase_if(rivals, [&](int64_t cidx) { return std::ranges::count(visit.me.arena.targets, cidx) > 0; });
    return rivals;
}

void FillUp(GameVisit& visit, std::vector<int64_t> rivals) {
    std::vector<int64_t>& targets = visit.me.arena.targets;
    while (targets.size() < OFFERED && !rivals.empty()) targets.push_back(visit.TakeOne(rivals));
}

// At first four near the player's own level, and one from a little farther off. Whoever has been fought makes
// room for somebody else who is near.
void OfferTargets(GameVisit& visit) {
    ArenaState& arena = visit.me.arena;
    std::vector<int64_t> rivals = ByLevel(visit);
    std::erase_if(arena.targets, [&](int64_t cidx) { return std::ranges::count(rivals, cidx) == 0; });
    if (!arena.history.empty()) std::erase(rivals, arena.history.front().rival);
    const bool isFirst = arena.targets.empty();
    if (isFirst) {
        const std::span farther = std::span(rivals).subspan(EQUALS, NEAR - EQUALS);
        arena.targets = {visit.PickOne(farther)};
    }
    FillUp(visit, Others(visit, std::move(rivals), isFirst ? EQUALS : NEAR));
}

// Nobody who was offered before.
void RenewTargets(GameVisit& visit) {
    std::vector<int64_t> others = Others(visit, ByLevel(visit), IN_REACH);
    visit.me.arena.targets.clear();
    FillUp(visit, std::move(others));
    const auto rules = OrEmpty(FindRow(visit.tables._Arena, &Arena::ArenaMatching, 1));
    visit.me.arena.nextTargets = visit.now + rules->nMatchRefreshTime;
}

std::vector<ColosseumRankList> Only(const GameVisit& visit, const std::vector<int64_t>& cidxs) {
    std::vector<ColosseumRankList> rivals = Rivals(visit);
    std::erase_if(rivals, [&](const auto& each) { return std::ranges::count(cidxs, each.cidx) == 0; });
    return rivals;
}

// Everybody by points, the player among them. Equals stand in one order, whoever asks.
std::vector<ColosseumRankList> Ranking(const GameVisit& visit) {
    std::vector<ColosseumRankList> all = Rivals(visit);
    all.push_back(DescribePlayer(visit.me));
    std::ranges::sort(all, {},
                      [](const ColosseumRankList& each) { return std::pair(-each.score, each.cidx); });
    for (size_t i = 0; i < all.size(); ++i) all[i].rank = static_cast<int>(i + 1);
    return all;
}

P_PVP_TARGET_LIST_RESULT ListTargets(GameVisit& visit, const P_PVP_TARGET_LIST&) {
    OfferTargets(visit);
    return {Only(visit, visit.me.arena.targets)};
}

P_PVP_TARGET_TIME_RESULT GetTargetTime(GameVisit& visit, const P_PVP_TARGET_TIME&) {
    return {visit.now, std::max<int64_t>(visit.me.arena.nextTargets - visit.now, 0)};
}

P_PVP_TARGET_REFRESH_RESULT RefreshTargets(GameVisit& visit, const P_PVP_TARGET_REFRESH& ask) {
    const auto price = OrEmpty(FindRow(visit.tables._Arena, &Arena::ArenaMatching, 1));
    if (ask.type == P_PVP_TARGET_REFRESH::PAID)
        visit.Pay(price->nRefreshMoneyType, price->nRefreshMoneyCnt);
    else if (visit.me.arena.nextTargets > visit.now)
        Refuse("the free time has not come");
    RenewTargets(visit);
    return {visit.now, visit.me.arena.nextTargets - visit.now, visit.me.user};
}

P_PVP_RANK_LIST_RESULT ListRanks(GameVisit& visit, const P_PVP_RANK_LIST& ask) {
    return {{Page(Ranking(visit), ask.page).entries}};
}

// The fights in which others attacked the player, as the player sees them.
std::vector<ColosseumHistory> Defences(const GameVisit& visit) {
    std::vector<ColosseumHistory> fights;
    for (const GameAccount* other : visit.world.Players())
        for (const ArenaFight& fight : other->arena.history)
            if (fight.rival == visit.me.user.cidx)
                fights.push_back({other->user.cidx, fight.time, ColosseumHistory::DEFENDED, -fight.winLose});
    return fights;
}

P_PVP_MYRANK_RESULT GetMyRank(GameVisit& visit, const P_PVP_MYRANK&) {
    const ArenaState& arena = visit.me.arena;
    const auto all = Ranking(visit);
    const auto me = std::ranges::find(all, visit.me.user.cidx, &ColosseumRankList::cidx);
    const std::vector<ColosseumHistory> defences = Defences(visit);
    auto count = [&](int winLose) {
        return static_cast<int>(std::ranges::count(defences, winLose, &ColosseumHistory::winLose));
    };
    return {.winLoseInfo = {.up_cidx = visit.me.user.cidx,
                            .up_att_win_cnt = arena.wins,
                            .up_att_lose_cnt = arena.losses,
                            .up_att_draw_cnt = arena.draws,
                            .up_def_win_cnt = count(1),
                            .up_def_lose_cnt = count(-1),
                            .up_def_draw_cnt = count(0)},
            .buyCnt = visit.me.today.ticketsBought,
            .myRank = me->rank,
            .score = arena.points,
            .ep_score = me->ep_score};
}

P_PVP_INFO_RESULT GetRival(GameVisit& visit, const P_PVP_INFO& ask) {
    return RivalOf(visit, ask.target_cidx);
}

P_PVP_START_RESULT StartFight(GameVisit& visit, const P_PVP_START& ask) {
    if (Only(visit, {ask.target_idx}).empty()) Refuse("there is no such rival");
    visit.Pay(TICKET, 1);
    LoseOpenFight(visit);
    visit.me.arena.openFight = ask.target_idx;
    return {visit.me.user};
}

// The goods of a reward of the league, as they are mailed.
std::vector<MailItem> League(const GameVisit& visit, int grade, int type) {
    const Arena& tables = *visit.tables._Arena;
    std::vector<MailItem> goods;
    for (const auto& row : ArenaRules::GoodsOf(tables, ArenaRules::FindReward(tables, grade, type)))
        goods.push_back({GameVisit::Goods(row.nItemType, row.nItemIdx), row.nItemCnt});
    return goods;
}

P_PVP_BATTLE_END_RESULT EndFight(GameVisit& visit, const P_PVP_BATTLE_END& ask) {
    ArenaState& arena = visit.me.arena;
    if (arena.openFight == 0 || arena.openFight != ask.target_cidx || ask.winLose < -1 || ask.winLose > 1)
        Refuse("no such fight is open");
    const int before = arena.points;
    EndOpenFight(visit, ask.winLose);

    const int oldGrade = LeagueGrade(visit, before), grade = LeagueGrade(visit, arena.points);
    const bool isFirst = grade > arena.best;
    arena.best = std::max(arena.best, grade);
    if (isFirst) visit.Mail(MailKind::Arena, League(visit, grade, ArenaRules::FIRST_PROMOTION));
    return {before, arena.points, arena.points - before, isFirst, oldGrade, grade};
}

P_PVP_HISTORY_RESULT ListHistory(GameVisit& visit, const P_PVP_HISTORY&) {
    std::vector<ColosseumHistory> fights = Defences(visit);
    for (const ArenaFight& fight : visit.me.arena.history)
        fights.push_back({fight.rival, fight.time, ColosseumHistory::ATTACKED, fight.winLose});
    std::ranges::stable_sort(fights, std::greater(), &ColosseumHistory::time);
    if (fights.size() > MOST_HISTORY) fights.resize(MOST_HISTORY);

    std::vector<int64_t> cidxs;
    for (const ColosseumHistory& fight : fights) cidxs.push_back(fight.cidx);
    std::vector<ColosseumRankList> rivals = Only(visit, cidxs);
    std::erase_if(fights, [&](const ColosseumHistory& fight) {
        return std::ranges::count(rivals, fight.cidx, &ColosseumRankList::cidx) == 0;
    });
    return {std::move(fights), std::move(rivals)};
}

// The day or the week in which a reward can be taken once.
int64_t PeriodOf(const GameVisit& visit, REWARD type) {
    return type == REWARD::WEEKLY ? WeekOf(visit.Today()) : visit.Today();
}
int64_t& TakenOf(ArenaState& arena, REWARD type) {
    return type == REWARD::WEEKLY ? arena.weekRewarded : arena.dayRewarded;
}

// Whoever has never fought here has earned nothing.
bool IsRewardOpen(GameVisit& visit, REWARD type) {
    ArenaState& arena = visit.me.arena;
    return arena.wins + arena.losses + arena.draws > 0 && TakenOf(arena, type) != PeriodOf(visit, type);
}

P_REWARD_ARENA_INFO_RESULT GetRewards(GameVisit& visit, const P_REWARD_ARENA_INFO&) {
    return {IsRewardOpen(visit, REWARD::DAILY), IsRewardOpen(visit, REWARD::WEEKLY)};
}

P_REWARD_ARENA_RESULT TakeReward(GameVisit& visit, const P_REWARD_ARENA& ask) {
    if (ask.type != REWARD::DAILY && ask.type != REWARD::WEEKLY) Refuse("there is no such reward");
    if (!IsRewardOpen(visit, ask.type)) Refuse("it has been taken, or not been earned");
    TakenOf(visit.me.arena, ask.type) = PeriodOf(visit, ask.type);
    P_REWARD_ARENA_RESULT result;
    result.grade_key = LeagueGrade(visit, visit.me.arena.points);
    const std::vector<MailItem> goods = League(visit, result.grade_key, static_cast<int>(ask.type));
    for (const MailItem& each : goods) result.rewardList->push_back({each.sidx, each.cnt});
    visit.Mail(MailKind::Arena, goods);
    return result;
}

P_ITEM_CALCUL_PVP_TICKET_RESULT ReckonTickets(GameVisit& visit, const P_ITEM_CALCUL_PVP_TICKET&) {
    return {{visit.me.user}};
}

P_ITEM_PVP_TICKET_BUY_RESULT BuyTickets(GameVisit& visit, const P_ITEM_PVP_TICKET_BUY&) {
    const auto offer = OrEmpty(FindRow(visit.tables._Arena, &Arena::ArenaTicket, 1));
    if (visit.me.today.ticketsBought >= offer->nBuyLimit) Refuse("no more are sold today");
    visit.Pay(offer->nBuyMoneyType, offer->nBuyMoney);
    visit.Earn(TICKET, offer->nItemCnt);
    ++visit.me.today.ticketsBought;
    return {{visit.me.user}};
}

P_ITEM_PVP_TICKET_BUY_INFO_RESULT GetTicketOffer(GameVisit& visit, const P_ITEM_PVP_TICKET_BUY_INFO&) {
    const auto offer = OrEmpty(FindRow(visit.tables._Arena, &Arena::ArenaTicket, 1));
    return {visit.me.today.ticketsBought, offer->nBuyLimit};
}

}  // namespace

const GameCommands ARENA_COMMANDS{
    Command<&ListTargets>(), Command<&GetTargetTime>(),  Command<&RefreshTargets>(),
    Command<&ListRanks>(),   Command<&GetMyRank>(),      Command<&GetRival>(),
    Command<&StartFight>(),  Command<&EndFight>(),       Command<&ListHistory>(),
    Command<&GetRewards>(),  Command<&TakeReward>(),     Command<&ReckonTickets>(),
    Command<&BuyTickets>(),  Command<&GetTicketOffer>(),
};
