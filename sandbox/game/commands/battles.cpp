// Battles: what they cost, and what a won one brings.

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/battle/battle_level.h"
#include "data/battle/battle_price.h"
#include "data/battle/battle_site.h"
#include "data/battle/defeat_help.h"
#include "data/model/pets/attack_power.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"
#include "engine/number.h"
#include "net/commands/battle.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/goods/loot.h"
#include "sandbox/game/rules/levels.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;
using Data::EVENT_TYPE;

constexpr int STORY = 1;  // a kind of stages

// What may be found there.
struct Place {
    std::vector<int> goods;
    std::vector<Opponents> fights = {};  // one of which is fought
    std::vector<int> young = {};         // that may be met there

    // Of its strongest monsters.
    int Level() const { return std::ranges::max(fights, {}, &Opponents::level).level; }
};

void Enter(Place& place, const GameVisit& visit, int battle) {
    place.fights.push_back(OpponentsOf(visit.tables, battle));
    const auto row = OrEmpty(FindRow(visit.tables._StageTable, &StageTable::battledata, battle));
    place.young.insert(place.young.end(), row->m_nyoungmonsterid.begin(), row->m_nyoungmonsterid.end());
}

Place StagePlace(const GameVisit& visit, int index, BattleType type) {
    const auto stage = Need(FindRow(visit.tables._StageTable, &StageTable::stage, index), "stage");
    if (visit.me.user.stage < stage->m_nstageopen) Refuse("an earlier stage comes first");
    if (type == BattleType::Chellenge && stage->nStageType == STORY && visit.me.user.stage < index)
        Refuse("a story stage is met on its field first");
    if (type == BattleType::Gate && stage->nStageType != STORY)
        Refuse("only the story has bosses at the gate");
    Place place{.goods = stage->m_nitemidx};
    if (type == BattleType::Capture)
        for (int battle : stage->m_ncapturebattleidx) Enter(place, visit, battle);
    else
        Enter(place, visit, stage->m_nchellengbattleidx);
    return place;
}

Place BossPlace(const GameVisit& visit, int index) {
    const auto stage = Need(FindRow(visit.tables._StageTable, &StageTable::bossstage, index), "boss");
    Place place{.goods = stage->m_nitemidx};
    Enter(place, visit, index);
    return place;
}

Place LabyrinthPlace(const GameVisit& visit, int battle) {
    const auto row = Need(FindRow(visit.tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStageData, battle),
                          "labyrinth battle");
    const LabyStage* floor = SiteOf(visit.tables, battle).floor;
    if (!floor) Refuse("no floor has this battle");
    const std::vector<int>* cleared = visit.me.labyrinth.Get(floor->nGroupNum);
    auto isCleared = [&](int before) { return cleared && std::ranges::count(*cleared, before) > 0; };
    if (!floor->nPrevStageIdx.empty() && std::ranges::none_of(floor->nPrevStageIdx, isCleared))
        Refuse("an earlier floor comes first");
    return {.goods = GoodsOnFloor(*floor, battle),
            .fights = {OpponentsOf(visit.tables, battle)},
            .young = row->nYoungMonsterIdx};
}

Place DailyPlace(const GameVisit& visit, int index) {
    const auto row = Need(FindRow(visit.tables._DailyStage, &DailyStageF::DailyStage, index), "daily stage");
    if (std::ranges::count(visit.me.today.stages, index) > 0) Refuse("it was won today");
    Place place{.goods = row->nItemIdx};
    Enter(place, visit, row->nBattleDataIdx);
    return place;
}

Place PlaceOf(const GameVisit& visit, int stage, BattleType type) {
    switch (type) {
        case BattleType::Chellenge:
        case BattleType::Capture:
        case BattleType::Gate:
            return StagePlace(visit, stage, type);
        case BattleType::Boss:
            return BossPlace(visit, stage);
        case BattleType::Labyrinth:
            return LabyrinthPlace(visit, stage);
        case BattleType::DailyStage:
            return DailyPlace(visit, stage);
    }
    Refuse("there is no such kind of battle");
}

EntryPrice PriceOf(const GameVisit& visit, int stage, BattleType type) {
    return PriceOf(visit.tables, type, stage, visit.EventValue(EVENT_TYPE::ACTION)).value();
}

// The one that the story has come to.
bool IsNewBoss(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Gate) && visit.me.user.stage < battle.stage;
}
// The same at the end of a labyrinth's floor.
bool IsNewKeeper(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Labyrinth) &&
           SiteOf(visit.tables, battle.stage).isBoss && !HasWon(visit, battle.stage);
}
// Nobody tells how a lost battle ended, but whoever gives up soon begins the next one.
bool IsDefeat(const GameVisit& visit, const OpenBattle& battle) {
    constexpr int SHORTEST = 30;  // seconds, with the way back
    return IsNewBoss(visit, battle) && visit.now - battle.begun >= SHORTEST;
}

P_GAME_BATTLE_START_RESULT Start(GameVisit& visit, const P_GAME_BATTLE_START& ask) {
    PlaceOf(visit, ask.stageIdx, ask.battleType);  // or it refuses
    const EntryPrice price = PriceOf(visit, ask.stageIdx, ask.battleType);
    visit.Pay(static_cast<int>(Data::ITEM_TYPE::ACTION_POINT), price.points);
    P_GAME_BATTLE_START_RESULT result;
    if (price.tickets > 0) result.stack_item = visit.Take(price.ticket, price.tickets);
    // Whoever begins another battle has not won the one before. Who comes right back has lost once, or
    // leaving a boss again and again would pay.
    if (IsDefeat(visit, visit.me.battle) &&
        (visit.me.defeats == 0 || std::exchange(visit.me.hasTrained, false)))
        ++visit.me.defeats;
    visit.me.battle = {visit.Roll(1, 1'000'000'000), ask.stageIdx, static_cast<int>(ask.battleType),
                       visit.now};
    result.user_info = visit.me.user;
    result.battle_key = visit.me.battle.key;
    return result;
}

struct Gain {
    int64_t exp = 0, gold = 0;
};
// How many common monsters of its level it is worth.
int WorthOf(const StaticTables& tables, int monster) {
    const int type = OrEmpty(FindRow(tables._StageTable, &StageTable::monster, monster))->m_bmonstertype;
    return type == Monster::BOSS ? 4 : type == Monster::LESSER_BOSS ? 2 : 1;
}
// The highest level on the path that the story has come to.
int StoryLevel(const GameVisit& visit) {
    const Stage* path = nullptr;
    for (const auto& [index, stage] : visit.tables._StageTable->stage)
        if (stage.nStageType == STORY && (!path || path->m_nidx <= visit.me.user.stage)) path = &stage;
    int level = 1;
    if (path)
        for (int battle : path->m_ncapturebattleidx)
            level = std::max(level, HighestLevelOf(visit.tables, battle));
    return level;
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
// On the path to the boss that the story has come to.
bool IsOnPath(const GameVisit& visit, const OpenBattle& battle) {
    return battle.type == static_cast<int>(BattleType::Capture) && visit.me.user.stage < battle.stage;
}
// Within which a battle's learning stays, in percent. The first victory over a boss teaches everybody more
// than its level is worth, later ones no more than that.
struct LearningBounds {
    int least = 0, most = std::numeric_limits<int>::max();
};
constexpr LearningBounds FIRST_VICTORY{.least = 200}, VICTORY_AGAIN{.most = 100};

Gain GainOf(GameVisit& visit, const P_GAME_BATTLE_END& ask, int level, LearningBounds bounds = {},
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
    if (row->m_btdifficulttype > 1 || row->m_nchapter > 1) return 0;
    const Place path = StagePlace(visit, stage, BattleType::Capture);
    P_GAME_BATTLE_END fight{.battlePets = victory.battlePets};
    fight.killMonster.assign(static_cast<size_t>(path.fights.front().count), {.level = path.Level()});
    return FIGHTS * GainOf(visit, fight, path.Level(), FIRST_VICTORY).exp;
}

// What all learn together who have lost to the boss of this path. It brings the strongest no more than one
// level further, after Normal two. Events count, too.
int64_t LearntAfterDefeat(GameVisit& visit, const P_GAME_BATTLE_END& ask, int stage, int level) {
    const int strongest = StrongestOf(visit, ask.battlePets);
    const BeatenTeam team{.defeats = visit.me.defeats, .power = PowerOf(visit), .level = strongest};
    const double help = HelpAfterDefeat(visit.tables, stage, team);
    if (help <= 0) return 0;
    const bool isNormal =
        FindRow(visit.tables._StageTable, &StageTable::stage, stage)->m_btdifficulttype == 1;
    const int next = std::min(strongest + (isNormal ? 1 : 2), LastHelpedLevel(visit.tables, stage));
    const int64_t helped = visit.WithEvent(EVENT_TYPE::EXP, GainOf(visit, ask, level, {}, help).exp);
    int64_t each = ask.battlePets.empty() ? ExpOfLevel(visit) : helped;
    for (const BattlePet& fought : ask.battlePets) {
        const P_PET_LIST_INFO& pet = visit.Pet(fought.idx);
        if (!IsGrown(visit, pet)) each = std::min(each, ExpUntil(visit, pet, next + 1) - 1);
    }
    return std::min(helped, each * (1 + std::ssize(ask.battlePets)));
}

void Remember(GameVisit& visit, const OpenBattle& battle) {
    const auto type = static_cast<BattleType>(battle.type);
    if (IsNewBoss(visit, battle)) {
        visit.me.user.stage = battle.stage;
        visit.me.defeats = 0;
        visit.me.hasTrained = false;
    }
    if (IsOnPath(visit, battle)) visit.me.hasTrained = visit.me.defeats > 0;
    if (type == BattleType::DailyStage) {
        // Whoever comes back after midnight has used yesterday's visit.
        if (GameVisit::DayOf(battle.begun) == visit.Today()) visit.me.today.stages.push_back(battle.stage);
        if (std::ranges::count(visit.me.chores, battle.stage) == 0) visit.me.chores.push_back(battle.stage);
    }
    if (!IsNewKeeper(visit, battle)) return;
    const LabyStage* floor = SiteOf(visit.tables, battle.stage).floor;
    visit.me.labyrinth[floor->nGroupNum].push_back(floor->nIdx);
}

// Each pet fights once, and only what lives there can be captured or beaten.
void CheckReport(const GameVisit& visit, const Place& place, const P_GAME_BATTLE_END& ask) {
    for (const BattlePet& fought : ask.battlePets)
        if (std::ranges::count(ask.battlePets, fought.idx, &BattlePet::idx) > 1) Refuse("a pet fought twice");
    const bool isMet = std::ranges::any_of(place.young, [&](int young) {
        const auto row = FindRow(visit.tables._PetTable, &PetTable::youngmonster, young);
        return row && row->m_npointtoidx == ask.capturePetSidx;
    });
    if (ask.capturePetSidx > 0 && !isMet) Refuse("this species does not live there");
    const bool isFought = std::ranges::any_of(place.fights, [&](const Opponents& there) {
        return std::ssize(ask.killMonster) <= there.count &&
               std::ranges::all_of(ask.killMonster, [&](const KillMonster& beaten) {
                   return beaten.level <= there.level && std::ranges::count(there.kinds, beaten.sidx) > 0;
               });
    });
    if (!isFought) Refuse("these monsters are not met there");
}

P_GAME_BATTLE_END_RESULT End(GameVisit& visit, const P_GAME_BATTLE_END& ask) {
    const OpenBattle battle = std::exchange(visit.me.battle, {});
    if (battle.key == 0 || battle.key != ask.battleKey || battle.type != static_cast<int>(ask.battleMode))
        Refuse("no such battle is open");
    const Place place = PlaceOf(visit, battle.stage, ask.battleMode);
    CheckReport(visit, place, ask);
    const bool isGate = ask.battleMode == BattleType::Gate;
    const bool isNewBoss = IsNewBoss(visit, battle), isFirstTime = isNewBoss || IsNewKeeper(visit, battle);
    Gain gain = GainOf(visit, ask, place.Level(),
                       isFirstTime ? FIRST_VICTORY
                       : isGate    ? VICTORY_AGAIN
                                   : LearningBounds{});
    if (isNewBoss) gain.exp = std::max(gain.exp, LeastLearntFrom(visit, ask, battle.stage));
    // The summoner and all pets share alike. But for first victories and after defeats, a share brings him no
    // more than one level further, unless an event or a dish adds to it.
    const int64_t sharers = 1 + std::ssize(ask.battlePets);
    if (!isFirstTime) gain.exp = std::min(gain.exp, sharers * ExpOfLevel(visit));
    gain.exp = visit.WithEvent(EVENT_TYPE::EXP, gain.exp);
    if (IsOnPath(visit, battle) && visit.me.defeats > 0)
        gain.exp = std::max(gain.exp, LearntAfterDefeat(visit, ask, battle.stage, place.Level()));
    gain.gold = visit.WithEvent(EVENT_TYPE::GOLD, gain.gold);
    Remember(visit, battle);
    Remember(visit, GuildUI::QuestTrigger::STAGECLEARCNT);
    if (ask.capturePetSidx > 0) {
        Remember(visit, GuildUI::QuestTrigger::CAPTURECNT);
        ++visit.me.captured[ask.capturePetSidx];
    }

    P_GAME_BATTLE_END_RESULT result{.total_exp = gain.exp, .gold = gain.gold};
    // The client reports the levels that follow.
    result.per_exp = gain.exp / sharers;
    EarnExp(visit, result.per_exp);
    for (const BattlePet& fought : ask.battlePets) {
        P_PET_LIST_INFO& pet = visit.Pet(fought.idx);
        EarnPetExp(visit, pet, result.per_exp);
        result.pets_info.push_back(pet);
    }
    visit.me.user.gold += gain.gold;
    result.current_exp = visit.me.user.exp;
    // The boss at the end of a path or a floor leaves everything the first time, and nobody has paid a ticket
    // for nothing.
    const Luck luck = isFirstTime                                                ? Luck::All
                      : PriceOf(visit, battle.stage, ask.battleMode).tickets > 0 ? Luck::OneAtLeast
                                                                                 : Luck::Usual;
    DropLoot(visit, place.goods, TierForLevel(visit.tables, place.Level()), luck, result.itemList.emplace());
    if (ask.capturePetSidx > 0) result.pet_info = NewPet(visit, ask.capturePetSidx);
    return result;
}

P_GAME_PET_LEVEL_UP_RESULT RaisePets(GameVisit& visit, const P_GAME_PET_LEVEL_UP& ask) {
    P_GAME_PET_LEVEL_UP_RESULT result;
    for (const LevelUpPet& raised : ask.pets) {
        P_PET_LIST_INFO& pet = visit.Pet(raised.idx);
        pet.lv = PetLevel(visit, pet);
        result.pets_info.push_back(pet);
    }
    return result;
}

}  // namespace

const GameCommands BATTLE_COMMANDS{
    Command<&Start>(),
    Command<&End>(),
    Command<&RaisePets>(),
};
