/*
 * Brings the monsters of a stage battle onto the enemy side, wave by wave. StartWaves prepares
 * either a fixed list of roles in turns_ or a random wave in drawn_, and places the first
 * arrivals. Reinforcements come through Summon, called by Update when a gauge is full and by
 * TurnEndprocess when everybody is dead; if the latter brings nobody, EndWave asks the manager for
 * the next wave. Every monster passes through SummonMonster, which finds a cell, builds the body
 * and enters it on the board. The young monster is set up in Init and kept apart from the board.
 */
#include "battle/flow/stage/enemy_manager.h"

#include <algorithm>

#include "battle/flow/stage/battle_manager.h"
#include "battle/flow/stage/reinforcements.h"
#include "battle/look/unit_model.h"
#include "battle/units/pet_base.h"
#include "battle/units/young_pet.h"
#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/random.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"

using JsonData::AbyssLabyrinth, JsonData::StageTable;

COMPONENT(Reinforcements)

namespace {

// Both ends are included: 3 and 5 give 3, 4 or 5. If the most is below the least, the least is
// returned, so 4 and 2 give 4.
int Between(int least, int most) {
    return Random::Range(least, std::max(least, most) + 1);
}

// Lists of a table row that belong together may differ in length; a missing entry takes the given
// value.
template <class List>
int Entry(const List& list, size_t place, int otherwise) {
    return place < list.size() ? list[place] : otherwise;
}

}  // namespace

void EnemyManager::Init(RowRef<JsonData::BattleData> data, RowRef<JsonData::LabyStageData> labyData,
                        BattleMode mode) {
    battleData_ = std::move(data);
    labyData_ = std::move(labyData);
    // A simulation brings no row, so the mode stays None and there is no gauge speed.
    battleMode_ = StageBattleMode::None;
    turnTValue_ = turnRTime_ = summonCount_ = 0;
    turnCount_ = 0;
    hasFought_ = false;
    boost_ = {};
    if (battleData_) {
        turnTValue_ = battleData_->m_nbattlespeed;
        battleMode_ = static_cast<StageBattleMode>(battleData_->m_bbattletype);
    } else if (labyData_) {
        turnTValue_ = labyData_->nBattleSpeed;
        battleMode_ = mode == BattleMode::LabyBoss ? StageBattleMode::LabyBoss : StageBattleMode::LabyNormal;
        // Only labyrinth floors strengthen their monsters; stage battles keep the default set
        // above.
        boost_ = {labyData_->fStatsUp, labyData_->fHpUp, labyData_->nSBossBonusHP, labyData_->nBossBonusHP};
    }
    Object& holder = Object::Make("EnemyManager", manager_.places.map.get());
    holder.SetActive(false);
    // This inactive object stands in the turn order for the arrivals, see TakeTurn.
    targetBase_ = &holder.Add<Reinforcements>();
    // Has to come last, as the choice of the young monster reads the rows stored above.
    EntryYoungMonster(mode);
}

void EnemyManager::Forget() {
    targetBase_ = nullptr;
    youngPet_ = nullptr;
    BattleSide::Forget();
}

// ---- Waves -----------------------------------------------------------------------------------------

bool EnemyManager::StartWaves(int wave) {
    turnRTime_ = 0;
    turnCount_ = 0;
    turns_.clear();
    drawn_ = {};
    // Branches off before m_nwaves is read, since a labyrinth has no battleData_.
    if (IsLabyrinth()) return StartLabyrinth();

    const auto& stages = DataManager::Instance()._StageTable;
    const int id = Entry(battleData_->m_nwaves, static_cast<size_t>(wave), 0);
    switch (battleMode_) {
        case StageBattleMode::Chellenge:
        case StageBattleMode::Boss:
            if (const auto row = FindRow(stages, &StageTable::waves, id)) {
                turns_ = row->m_nturnidx;
                // The wave counts as started whatever this first step brings. The remaining
                // entries of turns_ follow through Update and TurnEndprocess.
                SummonChellenge(false);
                return true;
            }
            break;
        case StageBattleMode::Capture:
            if (const auto row = FindRow(stages, &StageTable::wavecapture, id)) {
                StartDrawn({row->m_nmonsteridx, row->m_nlevelmin, row->m_nlevelmax, row->m_bfirstmonster,
                            row->m_baftermonster, row->m_bturnsummonmin, row->m_bturnsummonmax});
                return true;
            }
            break;
        default:
            Log::Error("Undefined Battle Mode - ", EnumName(battleMode_));
            return false;
    }
    Log::Error("Wave data not found - ", id);
    return false;
}

bool EnemyManager::StartLabyrinth() {
    const JsonData::LabyStageData& floor = *labyData_;
    const auto row = FindRow(DataManager::Instance()._AbyssLabyrinth, &AbyssLabyrinth::LabyBattleData,
                             floor.nBattleDataIdx);
    if (!row) {
        Log::Error("Labyrinth battle data not found - ", floor.nBattleDataIdx);
        return false;
    }
    // Bosses are placed before the drawn monsters, so that their cells are still free. Positions
    // count from 1: a 5 means panel 4, and a missing one becomes -1, which stands for any free
    // cell.
    for (size_t i = 0; i < row->nBossIdx.size(); ++i)
        SummonMonster(row->nBossIdx[i], Entry(row->nBossPos, i, 0) - 1, floor.nBossLevel);
    StartDrawn({row->nMonsterIdx, floor.nMonsterLevelMin, floor.nMonsterLevelMax, row->nFirstMonster,
                row->nAfterMonster, row->nTurnSummonMin, row->nTurnSummonMax});
    return true;
}

void EnemyManager::StartDrawn(DrawnWave wave) {
    drawn_ = std::move(wave);
    // These first monsters do not count towards drawn_.after. A kind that cannot be built uses up
    // its try, while a full board ends the loop.
    for (int i = 0; i < drawn_.first; ++i)
        if (SummonKind() == Arrival::NoCell) return;
}

// ---- Reinforcements --------------------------------------------------------------------------------

void EnemyManager::Update() {
    // The gauge grows with the battle speed. If STEP were 0.02 and the speed 100, each call would
    // add about 2000, and an nAturn of 10000 would be reached about every fifth call. What goes
    // beyond the limit is dropped by the reset.
    turnRTime_ = ToInt(static_cast<double>(turnRTime_) +
                       ToInt(BattleField::STEP * 1000 * static_cast<float>(turnTValue_)));
    if (turnRTime_ >= manager_.Basic().nAturn) {
        turnRTime_ = 0;
        Summon(false);
    }
    BattleSide::Update();
    if (youngPet_) youngPet_->TurnTimer();
}

void EnemyManager::TurnEndprocess() {
    // Deaths are settled here first; IsAllDead below relies on that.
    BattleSide::TurnEndprocess();
    if (youngPet_) youngPet_->TurnEndprocess();
    if (manager_.GetGameState() != GameState::Ing || !IsAllDead()) return;
    turnRTime_ = 0;
    // Nobody left and nobody to come means that the wave is over.
    if (!Summon(true)) manager_.EndWave();
}

bool EnemyManager::Summon(bool isAllDead) {
    const bool isDrawn = IsLabyrinth() || battleMode_ == StageBattleMode::Capture;
    return isDrawn ? SummonCapture(isAllDead) : SummonChellenge(isAllDead);
}

bool EnemyManager::SummonChellenge(bool isAllDead) {
    // An entry of 0 is a pause. With turns_ {7, 0, 8} and room for all, the first call plays 7,
    // the next one only uses up the pause, and the third plays 8. If everybody is dead after 7, a
    // single call passes over the pause and plays 8.
    while (turnCount_ < turns_.size()) {
        const int role = turns_[turnCount_];
        const auto row =
            role == 0 ? nullptr : FindRow(DataManager::Instance()._StageTable, &StageTable::waverole, role);
        const int need = row ? static_cast<int>(row->m_nmonsterid.size()) : 0;
        const int empty = GetEmptyCount();
        if (role != 0 && !row) Log::Error("Wave Role data not found - ", role);
        if (need > empty)
            Log::Warning(Format("Not enough empty footboard - Empty({0}) Need({1})", empty, need));
        // While monsters stand, a turn that cannot be played now is tried again later.
        if (!isAllDead && role != 0 && (!row || need > empty)) return false;
        ++turnCount_;
        const bool hasCome = row && PlaceRole(*row);
        // While monsters stand, a role costs a turn even if none of its monsters could be built.
        // When all are dead, the loop moves on to the next entry instead.
        if (hasCome || (row && !isAllDead)) TakeTurn();
        if (hasCome || !isAllDead) return hasCome;
    }
    return false;
}

bool EnemyManager::PlaceRole(const JsonData::WaveRole& role) {
    bool hasCome = false;
    for (size_t i = 0; i < role.m_nmonsterid.size(); ++i) {
        // Missing levels repeat the last one: levels {3, 5} for four monsters give 3, 5, 5, 5.
        const int last = role.m_bmonsterlevel.empty() ? 0 : role.m_bmonsterlevel.back();
        // The |= makes the call for each monster; a short-circuiting || would stop placing after
        // the first success.
        hasCome |= SummonMonster(role.m_nmonsterid[i], Entry(role.m_bsummonwhere, i, 0) - 1,
                                 Entry(role.m_bmonsterlevel, i, last)) == Arrival::Placed;
    }
    return hasCome;
}

bool EnemyManager::SummonCapture(bool isAllDead) {
    bool hasCome = false;
    do {
        // With `after` at 3 and two arrivals per turn, the first call brings two, the second one,
        // and a third with everybody dead ends here and returns false, which closes the wave.
        if (isAllDead && summonCount_ >= drawn_.after) break;
        // A turn may bring nobody while monsters stand, but at least one is tried when all are
        // dead.
        const int count = std::max(Between(drawn_.turnMin, drawn_.turnMax), isAllDead ? 1 : 0);
        for (int i = 0; i < count && summonCount_ < drawn_.after; ++i) {
            const Arrival arrival = SummonKind();
            if (arrival == Arrival::NoCell) break;
            // Monsters that could not be built count as well, so a table full of unknown kinds
            // still uses up `after`.
            ++summonCount_;
            hasCome |= arrival == Arrival::Placed;
        }
    } while (isAllDead && !hasCome);
    if (hasCome || !isAllDead) TakeTurn();
    return hasCome;
}

EnemyManager::Arrival EnemyManager::SummonKind() {
    const std::vector<int>& kinds = drawn_.kinds;
    const int kind = kinds.empty() ? 0 : kinds[static_cast<size_t>(Random::Range(0, int(kinds.size())))];
    return SummonMonster(kind, -1, Between(drawn_.levelMin, drawn_.levelMax));
}

EnemyManager::Arrival EnemyManager::SummonMonster(int idx, int panelNum, int level) {
    CellPos place = panelNum >= 0 ? CellPos::Of(panelNum) : CellPos();
    // A wish for a cell is not binding: one that is taken or off the board is replaced by a free
    // one.
    if (!place.IsOnBoard() || At(place)) place = FindEmptyPos();
    // Checked before the row is looked up, so a full board gives NoCell even for an unknown
    // monster. Callers stop on NoCell and go on after Unknown.
    if (!place.IsOnBoard()) return Arrival::NoCell;
    const DataManager& tables = DataManager::Instance();
    const auto row = IsLabyrinth() ? FindRow(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyMonster, idx)
                                   : FindRow(tables._StageTable, &StageTable::monster, idx);
    if (!row) {
        Log::Warning("Monster not found. - ", idx);
        return Arrival::Unknown;
    }
    const std::shared_ptr<PetData> data = MonsterStatus(*row, level, boost_);
    // StandUp is told not to report a missing model, because the error is logged here with the
    // name of the model.
    PetBase* monster = StandUp(data, cells[static_cast<size_t>(place.Number())], row->m_fscalevalue, false);
    if (!monster) {
        Log::Error("Monster prefep not found. - ", row->m_nmodelprefep);
        return Arrival::Unknown;
    }
    if (data->IsBoss()) FaceTheSummoner(*monster);
    monster->Summon();
    Put(place, monster);
    // From now on running out of waves counts as a win in StartWave.
    hasFought_ = true;
    return Arrival::Placed;
}

// Whatever cell a boss has, it is so high that it would hide who stands behind it: it is seen at the back.
void EnemyManager::FaceTheSummoner(PetBase& boss) const {
    const Vec3 place = cells[MapData::summonerTileNum].position + BattlePlaces::NEARER;
    bool isFree = true;
    // The boss is not on the board yet and does not meet itself here. If another unit has this
    // place as its base, a second boss stays at its own cell. Only the body moves; the cell on the
    // board remains the one that was found.
    ForEach([&](TargetBase& unit) { isFree &= unit._BasePos != place; });
    if (isFree) boss.Owner().SetWorldPosition(place);
}

void EnemyManager::TakeTurn() {
    constexpr float ARRIVAL = 0.3f;
    // A short turn without any action, which gives the arrivals a moment. The gauges stand still
    // while it runs.
    manager_.StartTurn(*targetBase_);
    manager_.EndTurnDelay(*targetBase_, ARRIVAL);
}

// ---- The young monster -----------------------------------------------------------------------------

int EnemyManager::ChooseYoungMonster(BattleMode mode) {
    constexpr int TUTORIAL_QUEST = 100000;
    if (mode == BattleMode::LabyNormal && labyData_)
        return DrawYoungMonster(*labyData_, manager_.GetCAMtoPercent());
    // Besides normal labyrinth floors only capture battles can bring a young monster; 0 means
    // none.
    if (mode != BattleMode::Capture || !battleData_) return 0;

    Data::UserData& user = Data::UserData::Instance();
    const auto* quests = user.GetQuestList(Data::QUEST_GROUP::MAIN);
    const bool hasQuest =
        quests && std::ranges::any_of(*quests, [](const auto& quest) {
            return quest->QuestTableData && quest->QuestTableData->GetIndex() == TUTORIAL_QUEST;
        });
    const bool isCaptured = Data::GlobalData::Instance()->appData.isCaptureWolf;
    auto word = [](bool value) { return value ? "True" : "False"; };
    Log::Info(Format("isCaptureWolf = {0} QuestData = {1} isTutorial = {2}", word(isCaptured), word(hasQuest),
                     word(user.isTutorial)));
    // The wolf is certain only if the quest is there, the wolf is not caught yet and the user is
    // still in the tutorial. Otherwise chance decides. SetCaptureMode reads the flag again to
    // switch automatic play off.
    manager_.isTutorial = hasQuest && !isCaptured && user.isTutorial;
    return manager_.isTutorial ? PROMISED_WOLF : DrawYoungMonster(*battleData_, manager_.GetCAMtoPercent());
}

void EnemyManager::EntryYoungMonster(BattleMode mode) {
    const int id = ChooseYoungMonster(mode);
    if (id == 0) return;
    const auto row = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::youngmonster, id);
    if (!row) {
        Log::Error("Not find YounMonster. - ", id);
        return;
    }
    const std::string name = std::to_string(row->m_nmodelprefab);
    UnitModel* model = UnitModel::Make(name, manager_.places.map.get(), false);
    if (!model) {
        BattleMgrBase::ReportFaulty("Not find YounMonster prefab. - " + name);
        return;
    }
    // It stands behind the monsters, on no cell of theirs.
    Object& body = model->Owner();
    body.SetWorldPosition(cells[MapData::summonerTileNum].position);
    body.SetRotation(Facing(Data::ControlType::Enemy));
    // It is not Put on the board, which is why Update and TurnEndprocess call it separately.
    YoungPet& young = body.Add<YoungPet>();
    youngPet_ = &young;
    young.Init(row, manager_.GetCAMtoPercent());
}
