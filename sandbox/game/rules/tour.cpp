#include "sandbox/game/rules/tour.h"

#include <algorithm>

#include "sandbox/game/visit.h"

namespace {

constexpr int BOARD = 0, KITCHEN = 1005;  // where their chapters begin

struct Milestone {
    int step;
    bool (*isReached)(const GameAccount&);
    int next;
};
constexpr Milestone MILESTONES[] = {
    {TOUR_BEGINS, [](const GameAccount& me) { return me.battle.key != 0 || me.user.exp > 0; }, 3010},
    {3010, [](const GameAccount& me) { return me.user.stage > 0 && me.user.lv >= 2; }, 3014},
    {3014,
     [](const GameAccount& me) {
         const auto& user = me.user;
         return user.STR + user.ITL + user.CON + user.AGI + user.DEF > 5 * FIRST_STAT;
     },
     7002},
    {7002,
     [](const GameAccount& me) {
         constexpr int FIRST_POINT = 500;  // contribution points
         return me.user.contribute_point >= FIRST_POINT || me.user.guild_skill_point_acc > 0;
     },
     7007},
    {7007, [](const GameAccount& me) { return !me.guildSkills.empty(); }, 8007},
};

bool CanLearnToCook(const GameVisit& visit) {
    constexpr int FIRST_DISH = 100001, MEAT = 40110001, NEEDED = 2;
    const auto& quests = visit.me.quests;
    const auto quest = std::ranges::find(quests, FIRST_DISH, &QuestInfo::qidx);
    return !visit.me.canCook && quest != quests.end() && quest->process_cnt == 0 &&
           visit.Count(MEAT) >= NEEDED;
}

}  // namespace

void BeginTour(GameVisit& visit) {
    int& step = visit.me.user.tutorial_proc;
    if (step < TOUR_BEGINS) visit.me.canCook = false;  // left in the middle
    if (!CanLearnToCook(visit))
        step = std::max(step, TOUR_BEGINS);
    else if (step != KITCHEN)
        step = BOARD;
}

void LeadOn(GameVisit& visit) {
    int& step = visit.me.user.tutorial_proc;
    for (const Milestone& each : MILESTONES)
        if (step == each.step && each.isReached(visit.me)) step = each.next;
}
