/*
 * Leads from a row of the list to the choice of the team. Enter checks the room in the bags and
 * the lock, then lets the entry in DOORS prepare the way: a walk sets up the zone manager, a
 * battle fills comingBattle. The deck window opens only when that preparation has succeeded.
 */
#include "screens/world/stages/enter.h"

#include "battle/around/zone_manager.h"
#include "core/notices.h"
#include "data/model/pets/decks.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"
#include "screens/world/lobby/lobby_scene.h"
#include "ui/notices/refuse.h"

using DeckUI::DeckFT;
using JsonData::AbyssLabyrinth;
using JsonData::DailyStageF;
using JsonData::StageTable;

namespace StageUI {

namespace {

// The zone manager finds the map. Each battle on it has its own price.
bool PrepareWalk(const EntryRow& row, Way way) {
    const DataManager& tables = DataManager::Instance();
    ZoneManager& zone = ZoneManager::Instance();
    // Field looks in the stage table. The other way that comes here is Floor, whose number belongs
    // to the labyrinth table.
    const bool isThere =
        way == Way::Field
            ? zone.Init(FindRow(tables._StageTable, &StageTable::stage, row.number))
            : zone.InitLaby(FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStage, row.number));
    if (!isThere) Refuse("지금은 갈 수 없는 곳이에요.");
    return isThere;
}

bool PrepareBattle(const EntryRow& row, Way way) {
    const DataManager& tables = DataManager::Instance();
    const auto price = row.Price(way);
    // Checked before comingBattle is touched, so a refused battle leaves it as it was.
    if (!price || !CanPay(*price)) return false;
    // Emptied first, so that no field which is not set below keeps a value from an earlier battle.
    comingBattle = {};
    comingBattle.stageIdx = row.number;
    comingBattle.stageName = row.name;
    if (way == Way::Challenge) {
        const auto stage = OrEmpty(FindRow(tables._StageTable, &StageTable::stage, row.number));
        comingBattle.battleMode = BattleMode::Chellenge;
        comingBattle.battleID = stage->m_nchellengbattleidx;
        comingBattle.mapName = stage->m_strchellengmap;
    } else {
        const auto stage = OrEmpty(FindRow(tables._DailyStage, &DailyStageF::DailyStage, row.number));
        comingBattle.battleMode = BattleMode::DailyStage;
        comingBattle.battleID = stage->nBattleDataIdx;
        comingBattle.mapName = stage->strBattleMapIdx;
    }
    return true;
}

struct Door {
    DeckFT team;
    bool (*prepare)(const EntryRow& row, Way way);
};
// Indexed by Way, so the order has to be that of its enumerators: Field, Challenge, Floor, Daily.
constexpr Door DOORS[] = {{DeckFT::capture, &PrepareWalk},
                          {DeckFT::adventure, &PrepareBattle},
                          {DeckFT::labyrinth, &PrepareWalk},
                          {DeckFT::daily_stage, &PrepareBattle}};

}  // namespace

void Enter(const EntryRow& row, Way way) {
    if (!HasRoomForRewards()) return;
    // The lock is judged anew here, whatever the button showed when it was last drawn.
    if (const Lock lock = row.GetLock(way); lock != Lock::None)
        return Notices::ShowRefusal(LockText(lock, row));
    const Door& door = DOORS[static_cast<size_t>(way)];
    // The preparation runs before the lobby is looked for. The team is handed over by the name of
    // its enumerator, so renaming one in DeckFT changes which deck is asked for.
    if (door.prepare(row, way) && LobbyScene::current)
        LobbyScene::current->OpenDeck(std::string(EnumName(door.team)), "deck1");
}

}  // namespace StageUI
