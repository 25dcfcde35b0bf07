// The summoner: its record, stats, levels, skill slots, and what goes on by the clock.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/static_tables.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/goods/passes.h"
#include "sandbox/game/rules/levels.h"

namespace {

constexpr int POINTS_PER_LEVEL = 3;

P_USER_GET_USER_INFO_RESULT GetUser(GameVisit& visit, const P_USER_GET_USER_INFO&) {
    return {visit.me.user};
}
void GetRewardHistory(GameVisit&, const P_USER_REWARD_HISTORY&) {}

P_USER_ASSET_INFO_RESULT GetAssets(GameVisit& visit, const P_USER_ASSET_INFO&) {
    return visit.me.bag;
}

P_SERVER_TIME_RESULT GetTime(GameVisit& visit, const P_SERVER_TIME&) {
    return {visit.now, visit.world.Events()};
}

P_USER_CHECK_DAILY_RESULT CheckDay(GameVisit& visit, const P_USER_CHECK_DAILY&) {
    return {.action_point = visit.me.user.action_point, .stack_lists = visit.me.changedKinds};
}

P_USER_SET_STAT_RESULT SetStats(GameVisit& visit, const P_USER_SET_STAT& ask) {
    P_USER_GET_USER_INFO_RESULT_INFO& user = visit.me.user;
    const std::pair<int*, int> additions[] = {{&user.STR, ask.stat.STR},
                                              {&user.ITL, ask.stat.ITL},
                                              {&user.CON, ask.stat.CON},
                                              {&user.AGI, ask.stat.AGI},
                                              {&user.DEF, ask.stat.DEF}};
    for (const auto& [stat, points] : additions) {
        if (points < 0 || points > user.save_states_up) Refuse("there are not so many points");
        *stat += points;
        user.save_states_up -= points;
    }
    return {user};
}

// It costs nothing where no point comes back.
P_USER_STAT_RESET_RESULT ResetStats(GameVisit& visit, const P_USER_STAT_RESET&) {
    const auto price =
        OrEmpty(FindRow(visit.tables._GlobalConfigureTable, &JsonData::GlobalConfigureTable::statsreset, 1));
    P_USER_GET_USER_INFO_RESULT_INFO& user = visit.me.user;
    int spent = 0;
    for (int* stat : {&user.STR, &user.ITL, &user.CON, &user.AGI, &user.DEF})
        spent += std::exchange(*stat, FIRST_STAT) - FIRST_STAT;
    if (spent > 0) visit.Pay(price->m_bitemtype, price->m_nbuymoney);
    user.save_states_up += spent;
    return {{user}};
}

// The client reports a level that its table says is reached; it may do so more than once.
P_USER_LEVEL_UP_RESULT RaiseLevel(GameVisit& visit, const P_USER_LEVEL_UP&) {
    P_USER_GET_USER_INFO_RESULT_INFO& user = visit.me.user;
    const int level = SummonerLevel(visit, user.exp);
    if (level > user.lv) user.save_states_up += POINTS_PER_LEVEL * (level - user.lv);
    user.lv = std::max(user.lv, level);
    PayGrowthPacks(visit);
    return {{user}};
}

P_USER_SET_SKILL_EQUIP_RESULT EquipSkill(GameVisit& visit, const P_USER_SET_SKILL_EQUIP& ask) {
    SkillItem& book = visit.Book(ask.skill_idx);
    if (ask.slot > 0) {
        const auto row = Need(
            FindRow(visit.tables._SkillBookTable, &JsonData::SkillBookTable::skill_book, book.sidx), "book");
        if (row->nSkillSlot != ask.slot) Refuse("it belongs into the other slot");
        if (book.isLearn == 0) Refuse("it is not learnt");
        for (SkillItem& other : visit.me.bag.skill_book)
            if (other.slot == ask.slot) other.slot = 0;
    }
    book.slot = std::max(ask.slot, 0);
    return {book.sidx, book.idx, book.slot};
}

P_USER_SKILL_EQUIPLIST_RESULT ListEquippedSkills(GameVisit& visit, const P_USER_SKILL_EQUIPLIST&) {
    P_USER_SKILL_EQUIPLIST_RESULT result;
    std::ranges::copy_if(visit.me.bag.skill_book, std::back_inserter(result.skill_list),
                         [](const SkillItem& book) { return book.slot > 0; });
    return result;
}

P_USER_SET_MAIN_PET_RESULT SetMainPet(GameVisit& visit, const P_USER_SET_MAIN_PET& ask) {
    visit.me.user.main_pet_idx = ask.pet_idx;
    if (ask.pet_idx == 0) return {};
    return {visit.Pet(ask.pet_idx)};
}

P_GET_BUFF_INFO_RESULT GetBuff(GameVisit& visit, const P_GET_BUFF_INFO&) {
    const int64_t left = visit.me.buffEnds - visit.now;
    if (!visit.me.buff || left <= 0) return {};
    BuffInfo buff = *visit.me.buff;
    buff.nLeftTime = static_cast<int>(left);
    return {buff};
}

P_LABYRINTH_INFO_RESULT ListFloors(GameVisit& visit, const P_LABYRINTH_INFO& ask) {
    if (ask.stageGroup == 0) return {visit.me.labyrinth};
    const std::vector<int>* floors = visit.me.labyrinth.Get(ask.stageGroup);
    return {OrderedMap<int, std::vector<int>>{{ask.stageGroup, floors ? *floors : std::vector<int>()}}};
}

P_DAILY_STAGE_INFO_RESULT ListDailyStages(GameVisit& visit, const P_DAILY_STAGE_INFO&) {
    std::vector<DailyStageList> won;
    for (int stage : visit.me.today.stages) won.push_back({stage, visit.me.user.cidx, stage});
    return {won};
}

P_ITEM_CALCUL_FOODFULL_RESULT ReckonHunger(GameVisit& visit, const P_ITEM_CALCUL_FOODFULL&) {
    return {visit.me.user};
}

}  // namespace

const GameCommands CHARACTER_COMMANDS{
    Command<&GetUser>(),    Command<&GetRewardHistory>(),   Command<&GetAssets>(),    Command<&GetTime>(),
    Command<&CheckDay>(),   Command<&SetStats>(),           Command<&ResetStats>(),   Command<&RaiseLevel>(),
    Command<&EquipSkill>(), Command<&ListEquippedSkills>(), Command<&SetMainPet>(),   Command<&GetBuff>(),
    Command<&ListFloors>(), Command<&ListDailyStages>(),    Command<&ReckonHunger>(),
};
