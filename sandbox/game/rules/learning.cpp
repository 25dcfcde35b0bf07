// What a victory teaches.

#include "sandbox/game/rules/learning.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/battle/battle_level.h"
#include "data/battle/battle_site.h"
#include "data/battle/defeat_help.h"
#include "data/battle/stage_kinds.h"
#include "data/model/pets/attack_power.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"
#include "engine/number.h"
#include "net/commands/battle.h"
#include "sandbox/game/rules/levels.h"
#include "sandbox/game/rules/quests.h"
#include "sandbox/game/visit.h"

using namespace JsonData;
using Data::EVENT_TYPE;

bool IsNewBoss(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Gate) && visit.me.user.stage < battle.stage;
}
bool IsNewKeeper(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Labyrinth) &&
           SiteOf(visit.tables, battle.stage).isBoss && !HasWon(visit, battle.stage);
}
bool IsOnPath(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Capture) && visit.me.user.stage < battle.stage;
}

namespace {

// How many common monsters of its level it is worth.
int WorthOf(const StaticTables& tables, int monster) {
    const int type = OrEmpty(FindRow(tables._StageTable, &StageTable::monster, monster))->m_bmonstertype;
    return type == Monster::BOSS ? 4 : type == Monster::LESSER_BOSS ? 2 : 1;
}
int LevelOfPath(const StaticTables& tables, const Stage& stage) {
    int level = 1;
    for (int battle : stage.m_ncapturebattleidx) level = std::max(level, HighestLevelOf(tables, battle));
    return level;
}
// The highest level on the path that the story has come to.
int StoryLevel(const GameVisit& visit) {
    const Stage* path = nullptr;
    for (const auto& [index, stage] : visit.tables._StageTable->stage)
        if (IsStory(stage) && (!path || path->m_nidx <= visit.me.user.stage)) path = &stage;
    return path ? LevelOfPath(visit.tables, *path) : 1;
}
// Percent of what a monster's level is worth in experience. Whoever is behind soon catches up, and nobody
// gets far ahead by staying on one path: a level above the team's strongest it is all, each further one
// doubles it, as far as the story has come, and each one less halves it. `help` is what a defeat adds, in
// doublings: up to sixteen times as much.
int LearntFrom(int monster, int team, int story, double help) {
    constexpr double LEAST = 12, MOST = 1600;
    const double above = std::min(monster - team - 1, std::max(story - team - 1, 0));
    const double doublings = help > 0 ? std::max(above, help) : above;
    return static_cast<int>(std::clamp(100 * std::exp2(doublings), LEAST, MOST));
}
// The highest level of the friends who fought, whatever the client has told; without any, the summoner's.
int StrongestOf(GameVisit& visit, const std::vector<BattlePet>& team) {
    int level = team.empty() ? SummonerLevel(visit, visit.me.user.exp) : 1;
    for (const BattlePet& fought : team) level = std::max(level, PetLevel(visit, visit.Pet(fought.idx)));
    return level;
}
// Of the best team that the player could field, whoever has fought.
int64_t PowerOf(const GameVisit& visit) {
    const int level = SummonerLevel(visit, visit.me.user.exp);
    const auto limits =
        OrEmpty(FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::costconfig, level));
    std::vector<Candidate> candidates;
    for (P_PET_LIST_INFO pet : visit.me.pets) {
        pet.lv = PetLevel(visit, pet);
        const auto species = OrEmpty(FindRow(visit.tables._PetTable, &PetTable::pettable, pet.sidx));
        if (pet.status <= 0)
            candidates.push_back(
                {pet.sidx, species->m_bcoast, ToInt(AttackPower(visit.tables, pet, visit.me.bag.pet_item))});
    }
    return BestTeamPower(candidates, limits->m_btcharisma, limits->m_btbatchlimit);
}
// Within which a battle's learning stays, in percent. The first victory over a boss teaches everybody more
// than its level is worth, later ones no more than that.
struct LearningBounds {
    int least = 0, most = std::numeric_limits<int>::max();
};
constexpr LearningBounds FIRST_VICTORY{.least = 200}, VICTORY_AGAIN{.most = 100};

Gain GainOf(GameVisit& visit, const P_GAME_BATTLE_END& ask, int level, LearningBounds bounds,
            double help = 0) {
    constexpr int UNTOLD = 5;    // monsters of a battle that does not list them
    constexpr int RICHEST = 20;  // stronger monsters carry no more gold than one of this level
    std::vector<KillMonster> killed = ask.killMonster;
    if (killed.empty()) killed.assign(UNTOLD, {.level = level});
    const int team = StrongestOf(visit, ask.battlePets), story = StoryLevel(visit);
    Gain gain;
    for (const KillMonster& monster : killed) {
        const int strength = std::clamp(monster.level, 1, 100);
        const int worth = WorthOf(visit.tables, monster.sidx);
        const int learnt = std::clamp(LearntFrom(strength, team, story, help), bounds.least, bounds.most);
        gain.exp += worth * (30 + 10 * strength) * learnt / 100;
        gain.gold += worth * (20 + 10 * std::min(strength, RICHEST));
    }
    return gain;
}

// In the first chapter some bosses are weaker than who lives on their path. The first victory over one of
// them teaches no less than four fights there.
int64_t LeastLearntFrom(GameVisit& visit, const P_GAME_BATTLE_END& victory, int stage) {
    constexpr int FIGHTS = 4;
    const auto row = OrEmpty(FindRow(visit.tables._StageTable, &StageTable::stage, stage));
    if (!IsNormal(*row) || row->m_nchapter > 1) return 0;
    const int level = LevelOfPath(visit.tables, *row);
    const Opponents there = OpponentsOf(visit.tables, row->m_ncapturebattleidx.front());
    P_GAME_BATTLE_END fight{.battlePets = victory.battlePets};
    fight.killMonster.assign(static_cast<size_t>(there.count), {.level = level});
    return FIGHTS * GainOf(visit, fight, level, FIRST_VICTORY).exp;
}

// What all learn together who have lost to the boss of this path. It brings the strongest no more than one
// level further, after Normal two. Events count, too.
int64_t LearntAfterDefeat(GameVisit& visit, const P_GAME_BATTLE_END& ask, int stage, int level) {
    const int strongest = StrongestOf(visit, ask.battlePets);
    const BeatenTeam team{.defeats = visit.me.defeats, .power = PowerOf(visit), .level = strongest};
    const double help = HelpAfterDefeat(visit.tables, stage, team);
    if (help <= 0) return 0;
    const bool isNormal = IsNormal(*FindRow(visit.tables._StageTable, &StageTable::stage, stage));
    const int next = std::min(strongest + (isNormal ? 1 : 2), LastHelpedLevel(visit.tables, stage));
    const int64_t helped = visit.WithEvent(EVENT_TYPE::EXP, GainOf(visit, ask, level, {}, help).exp);
    int64_t each = ask.battlePets.empty() ? ExpOfLevel(visit) : helped;
    for (const BattlePet& fought : ask.battlePets) {
        const P_PET_LIST_INFO& pet = visit.Pet(fought.idx);
        if (!IsGrown(visit, pet)) each = std::min(each, ExpUntil(visit, pet, next + 1) - 1);
    }
    return std::min(helped, each * (1 + std::ssize(ask.battlePets)));
}

}  // namespace

Gain GainOf(GameVisit& visit, const OpenBattle& battle, const P_GAME_BATTLE_END& ask, int level) {
    const bool isGate = ask.battleMode == BattleType::Gate;
    const bool isNewBoss = IsNewBoss(visit, battle), isFirstTime = isNewBoss || IsNewKeeper(visit, battle);
    Gain gain = GainOf(visit, ask, level,
                       isFirstTime ? FIRST_VICTORY
                       : isGate    ? VICTORY_AGAIN
                                   : LearningBounds{});
    if (isNewBoss) gain.exp = std::max(gain.exp, LeastLearntFrom(visit, ask, battle.stage));
    // The summoner and all pets share alike. But for first victories and after defeats, a share brings him no
    // more than one level further, unless an event or a dish adds to it.
    if (!isFirstTime) gain.exp = std::min(gain.exp, (1 + std::ssize(ask.battlePets)) * ExpOfLevel(visit));
    gain.exp = visit.WithEvent(EVENT_TYPE::EXP, gain.exp);
    if (IsOnPath(visit, battle) && visit.me.defeats > 0)
        gain.exp = std::max(gain.exp, LearntAfterDefeat(visit, ask, battle.stage, level));
    gain.gold = visit.WithEvent(EVENT_TYPE::GOLD, gain.gold);
    return gain;
}
