// Battles: what they cost, and what a won one brings.

#include <algorithm>

#include "data/battle/battle_level.h"
#include "data/battle/battle_price.h"
#include "data/battle/battle_site.h"
#include "data/battle/stage_kinds.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "data/tables/static_tables.h"
#include "net/commands/battle.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/goods/loot.h"
#include "sandbox/game/rules/learning.h"
#include "sandbox/game/rules/levels.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;
using Data::EVENT_TYPE;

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
    if (type == BattleType::Chellenge && IsStory(*stage) && visit.me.user.stage < index)
        Refuse("a story stage is met on its field first");
    if (type == BattleType::Gate && !IsStory(*stage)) Refuse("only the story has bosses at the gate");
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

// Nobody tells how a lost battle ended, but whoever gives up soon begins the next one.
bool IsDefeat(const GameVisit& visit, const OpenBattle& battle) {
    constexpr int SHORTEST = 30;  // seconds, with the way back
    return IsNewBoss(visit, battle) && visit.now - battle.begun >= SHORTEST;
}

P_GAME_BATTLE_START_RESULT Start(GameVisit& visit, const P_GAME_BATTLE_START& ask) {
    PlaceOf(visit, ask.stageIdx, ask.battleType);  // or it refuses
    // Not asked again at the end: whoever was let in may win, whatever day it is by then.
    if (ask.battleType == BattleType::DailyStage &&
        std::ranges::count(visit.me.today.stages, ask.stageIdx) > 0)
        Refuse("it was won today");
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
        if (DayState* day = DayAt(visit, battle.begun)) day->stages.push_back(battle.stage);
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
    const bool isFirstTime = IsNewBoss(visit, battle) || IsNewKeeper(visit, battle);
    const Gain gain = GainOf(visit, battle, ask, place.Level());
    Remember(visit, battle);
    Remember(visit, GuildUI::QuestTrigger::STAGECLEARCNT);
    if (ask.capturePetSidx > 0) {
        Remember(visit, GuildUI::QuestTrigger::CAPTURECNT);
        ++visit.me.captured[ask.capturePetSidx];
    }

    P_GAME_BATTLE_END_RESULT result{.total_exp = gain.exp, .gold = gain.gold};
    // The client reports the levels that follow.
    result.per_exp = gain.exp / (1 + std::ssize(ask.battlePets));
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
