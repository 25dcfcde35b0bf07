#include "sandbox/game/rules/tour.h"

#include <algorithm>

#include "data/tables/guide_steps.h"
#include "data/tables/rows/quests.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/visit.h"

using namespace GuideStep;

namespace {

bool HasLearned(const GameVisit& visit) {
    return !visit.me.guildSkills.empty();
}

// Somebody who has spent all medals is not asked to buy a point.
bool HasSkillPoint(const GameVisit& visit) {
    const auto& user = visit.me.user;
    const auto next = FindRow(visit.tables._GuildSkillTable, &JsonData::GuildSkillTable::buyskillpoint,
                              user.guild_skill_point_acc + 1);
    return user.guild_skill_point > 0 || (next && user.contribute_point >= next->m_nneeddonepoint);
}

struct Milestone {
    int step;
    bool (*isReached)(const GameVisit&);
    int next;
};
constexpr Milestone MILESTONES[] = {
    {FIRST_PATH, [](const GameVisit& visit) { return visit.me.battle.key != 0 || visit.me.user.exp > 0; },
     ON_A_PATH},
    {ON_A_PATH, [](const GameVisit& visit) { return visit.me.user.stage > 0 && visit.me.user.lv >= 2; },
     POINTS},
    {POINTS,
     [](const GameVisit& visit) {
         const auto& user = visit.me.user;
         return user.STR + user.ITL + user.CON + user.AGI + user.DEF > 5 * FIRST_STAT;
     },
     BEFORE_SKILLS},
    {BEFORE_SKILLS, [](const GameVisit& visit) { return HasSkillPoint(visit) || HasLearned(visit); }, SKILLS},
    {SKILLS, HasLearned, LAST},
};

bool CanLearnToCook(const GameVisit& visit) {
    constexpr int FIRST_DISH = 100001, MEAT = 40110001, NEEDED = 2;
    const auto& quests = visit.me.quests;
    const auto quest = std::ranges::find(quests, FIRST_DISH, &QuestInfo::qidx);
    return !visit.me.canCook && quest != quests.end() && quest->process_cnt == 0 &&
           visit.Count(MEAT) >= NEEDED;
}

// On the guild's board, once a day.
bool IsPresentTaken(const GameVisit& visit) {
    constexpr int GOOD_MORNING = 300001;
    const auto& quests = visit.me.quests;
    const auto quest = std::ranges::find(quests, GOOD_MORNING, &QuestInfo::qidx);
    return quest == quests.end() || quest->isReward > 0;
}

}  // namespace

void BeginTour(GameVisit& visit) {
    int& step = visit.me.user.tutorial_proc;
    if (step == SKILLS && !HasSkillPoint(visit)) step = BEFORE_SKILLS;
    if (step < FIRST_PATH) visit.me.canCook = false;  // left in the middle
    if (!CanLearnToCook(visit))
        step = std::max(step, FIRST_PATH);
    else if (step != KITCHEN)
        step = IsPresentTaken(visit) ? KITCHEN : BOARD;
}

void LeadOn(GameVisit& visit) {
    int& step = visit.me.user.tutorial_proc;
    for (const Milestone& each : MILESTONES)
        if (step == each.step && each.isReached(visit)) step = each.next;
}
