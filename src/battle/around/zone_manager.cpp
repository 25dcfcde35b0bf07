/*
 * Holds the place where the player walks, a field stage or a labyrinth floor, and leads from there
 * to other maps and into battles. Names, scenes, portals and bosses are all read from place_, and
 * a floor goes before stage and config. A battle passes CheckActionPoint, which asks the server,
 * then StartBattle and BattleEnd; isNowBattle is set from the request until the end or a refusal.
 * SetBattleAuto passes the automatic walk back and forth between isAuto and isTakenOver_.
 */
#include "battle/around/zone_manager.h"

#include <algorithm>
#include <charconv>

#include "battle/around/entry.h"
#include "battle/flow/stage/battle_modes.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/random.h"
#include "net/http_manager.h"

using JsonData::AbyssLabyrinth;
using JsonData::StageTable;

template class TSingleton<ZoneManager>;

namespace {

const AtRestart forgetVisit(&ZoneManager::Delete);
// The variable exists only for its initialiser: the comma expression installs the function at
// program start and then yields true.
[[maybe_unused]] const bool entered =
    (isPlayingByItself =
         [] {
             return Data::GlobalData::Instance()->isAutoRetry ||
                    (FieldScreen::current && ZoneManager::Instance().isAuto);
         },
     true);

// Logs a key without a row and returns null, so callers have to test the result but need not
// report it.
template <class Table, class Row>
RowRef<Row> Find(const std::shared_ptr<const Table>& table, OrderedMap<int, Row> Table::* rows, int key,
                 const char* name) {
    auto row = FindRow(table, rows, key);
    if (!row) Log::Error("Not find ", name, " - ", key);
    return row;
}

}  // namespace

// ---- The place -------------------------------------------------------------------------------------

ZoneManager::Place ZoneManager::FieldOf(RowRef<JsonData::Stage> stage) {
    if (!stage) return {};
    const std::string& text = stage->m_strcapturemap;
    int key = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
    // The whole text has to be a number. "12a" would yield 12 but stops before the letter, so it
    // is refused, as is an empty text.
    if (error != std::errc() || end != text.data() + text.size()) {
        Log::Error("Not find CaptureFieldConfig - ", text);
        return {};
    }
    auto config =
        Find(DataManager::Instance()._StageTable, &StageTable::capturefieldconfig, key, "CaptureFieldConfig");
    if (!config) return {};
    return {FieldMode::Field, std::move(stage), std::move(config), nullptr};
}

AssetData ZoneManager::Place::Scene() const {
    if (mode == FieldMode::None) return {};
    // A place with a mode has a floor or a config, which is why the config is read without a test.
    return SceneOf(floor ? floor->strMapIdx : config->m_strmapidx);
}

AssetData ZoneManager::SceneOf(const std::string& map) {
    // The bundle carries the path and the asset the bare name: map "12" lies in "scene/zone/12".
    return {"scene/zone/" + map, map};
}

ZoneManager::Place ZoneManager::Place::IfMade() const {
    const AssetBundleManager* assets = AssetBundleManager::Current();
    const AssetData scene = Scene();
    // A place is turned down only when the server's manifest is there and has no hash for the
    // scene. Without assets or that manifest nothing can be said about the map, and the place is
    // accepted.
    if (mode == FieldMode::None || !assets || !assets->GetManifests().Server() ||
        !assets->GetManifests().HashOf(scene.assetBundleName).empty())
        return *this;
    Log::Error("There is no map ", scene.assetName);
    return {};
}

bool ZoneManager::Begin(Place place) {
    // The old place is given up even if the new one has no map; then place_ is empty and the
    // result is false. ChangeZone, in contrast, stays where it is.
    place_ = place.IfMade();
    isAuto = isAskingTold = isNowBattle = isPrevLoad_ = false;
    isNew_ = true;
    captureOption = CaptureOption::None;
    colState = ColliderState::None;
    return IsOpen();
}

bool ZoneManager::Init(RowRef<JsonData::Stage> stage) {
    return Begin(FieldOf(std::move(stage)));
}

bool ZoneManager::InitLaby(RowRef<JsonData::LabyStage> floor) {
    return Begin(floor ? Place{.mode = FieldMode::Labyrinth, .floor = std::move(floor)} : Place());
}

std::string ZoneManager::GetZoneIdxStr() const {
    if (place_.floor) return std::to_string(place_.floor->nIdx);
    return std::to_string(place_.config ? place_.config->m_nstageidx : 0);
}
AssetData ZoneManager::GetScene() const {
    return place_.Scene();
}
std::string ZoneManager::GetStageName() const {
    if (place_.floor) return place_.floor->strStageName;
    return place_.stage ? place_.stage->m_strstagename : "";
}
std::string ZoneManager::GetBattleMapName() const {
    if (place_.floor) return place_.floor->strBattleMapIdx;
    return place_.stage ? place_.stage->m_strchellengmap : "";
}
const std::vector<int>& ZoneManager::GetBossStages() const {
    static const std::vector<int> none;
    return place_.config ? place_.config->m_nbossstageidx : none;
}

int ZoneManager::bossIdx() const {
    if (place_.floor) return place_.floor->nModelPrefep;
    return place_.config ? place_.config->m_nmodelprefep : 0;
}

bool ZoneManager::isClear() const {
    const Data::UserData& user = Data::UserData::Instance();
    // A field asks for its stage; a floor is looked up in the list of cleared floors of its group.
    // Without a place, or without a list for the group, the answer is false, and the last line
    // touches the floor only when a list was found.
    if (place_.stage) return user.HasCleared(place_.stage->m_nidx);
    const std::vector<int>* cleared =
        place_.floor ? user.labyrinthLevel.Get(place_.floor->nGroupNum) : nullptr;
    return cleared && std::ranges::count(*cleared, place_.floor->nIdx) > 0;
}

int ZoneManager::nextPotalCount() const {
    return place_.floor ? static_cast<int>(place_.floor->nNextStageIdx.size()) : 0;
}
int ZoneManager::prevPotalCount() const {
    return place_.floor ? static_cast<int>(place_.floor->nPrevStageIdx.size()) : 0;
}
bool ZoneManager::isNext() const {
    return place_.floor ? nextPotalCount() > 0 : place_.config && place_.config->m_nrightmapidx != 0;
}
bool ZoneManager::isPrev() const {
    return place_.floor ? prevPotalCount() > 0 : place_.config && place_.config->m_nbemapidx != 0;
}

std::vector<std::string> ZoneManager::MonsterModels() const {
    std::vector<std::string> models;
    // Works for both monster tables, which share the field for the model. Unknown monsters are
    // logged and left out, and a model that occurs twice stays in the list twice.
    auto add = [&models](const auto& table, const std::vector<int>& monsters) {
        for (int monster : monsters)
            if (const auto* row = table.Get(monster))
                models.push_back(std::to_string(row->m_nmodelprefep));
            else
                Log::Warning("Monster not found. - ", monster);
    };
    const DataManager& tables = DataManager::Instance();
    if (place_.stage)
        for (int battle : place_.stage->m_ncapturebattleidx)
            add(tables._StageTable->monster, GetEntryMonster(battle));
    if (!place_.floor) return models;
    const auto& labyrinth = tables._AbyssLabyrinth;
    // From the floor over its stage data to the battle data and its monsters. If a link is
    // missing, the list is returned as it is.
    const auto data =
        Find(labyrinth, &AbyssLabyrinth::LabyStageData, place_.floor->nNStageIdx, "LabyStageData");
    const auto battle =
        data ? Find(labyrinth, &AbyssLabyrinth::LabyBattleData, data->nBattleDataIdx, "LabyBattleData")
             : nullptr;
    if (battle) add(labyrinth->LabyMonster, battle->nMonsterIdx);
    return models;
}

// ---- Ways to other maps ----------------------------------------------------------------------------

ZoneManager::Place ZoneManager::Neighbour(int potalNum, bool isBack) const {
    const DataManager& tables = DataManager::Instance();
    if (place_.floor) {
        const std::vector<int>& floors = isBack ? place_.floor->nPrevStageIdx : place_.floor->nNextStageIdx;
        // A portal number outside the floor's list leads nowhere: with two floors ahead, only 0
        // and 1 are valid.
        if (potalNum < 0 || potalNum >= static_cast<int>(floors.size())) return {};
        auto floor = Find(tables._AbyssLabyrinth, &AbyssLabyrinth::LabyStage,
                          floors[static_cast<size_t>(potalNum)], "LabyStage");
        return floor ? Place{.mode = FieldMode::Labyrinth, .floor = std::move(floor)} : Place();
    }
    // A field has one neighbour on each side, so the portal number plays no part here. Key 0 means
    // that there is none.
    const int key = !place_.config ? 0 : isBack ? place_.config->m_nbemapidx : place_.config->m_nrightmapidx;
    if (key == 0) return {};
    const auto config = Find(tables._StageTable, &StageTable::capturefieldconfig, key, "CaptureFieldConfig");
    if (!config) return {};
    // The neighbour's config only serves to find its stage. FieldOf then looks the config up again
    // from the stage, so that both always belong together.
    return FieldOf(Find(tables._StageTable, &StageTable::stage, config->m_nstageidx, "Stage"));
}

void ZoneManager::ChangeZone(int potalNum, bool isBack) {
    // Nothing has been changed yet at this point, so a missing neighbour or map leaves the player
    // in the present place.
    Place next = Neighbour(potalNum, isBack).IfMade();
    if (next.mode == FieldMode::None) return;
    // The place has to be set before isPrevLoad_, which asks for the mode of the new one, and
    // before the zone is loaded, since GetScene reads it.
    place_ = std::move(next);
    isNew_ = true;
    isPrevLoad_ = isBack && place_.mode == FieldMode::Field;
    ResMgr::LoadZone();
}

void ZoneManager::OpenBossDungeon() {
    // A place with a config also has its stage, as FieldOf sets both, so the title is read without
    // another test.
    if (place_.config && FieldScreen::current)
        FieldScreen::current->OpenBossStagePanel(place_.stage->m_strbosstitle, GetBossStages());
}

// ---- Battles ---------------------------------------------------------------------------------------

ComingBattle ZoneManager::BattleOf(BattleMode mode, const JsonData::BossStage* boss) const {
    // If mode and place do not fit together, such as a labyrinth battle on a field, no branch
    // below fills in the ids. CheckActionPoint refuses a battle whose id is 0.
    ComingBattle battle;
    battle.mapName = GetBattleMapName();
    battle.battleMode = mode;
    auto take = [&battle](int stage, int id, const std::string& name) {
        battle.stageIdx = stage;
        battle.battleID = id;
        battle.stageName = name;
    };
    const JsonData::Stage* stage = place_.stage.get();
    const JsonData::LabyStage* floor = place_.floor.get();
    if (mode == BattleMode::Capture && stage && !stage->m_ncapturebattleidx.empty()) {
        const std::vector<int>& met = stage->m_ncapturebattleidx;
        // One of the stage's battles is drawn: with three of them the index is 0, 1 or 2. The
        // condition above has made sure that there is at least one.
        const int drawn = Random::Range(0, static_cast<int>(met.size()));
        take(stage->m_nidx, met[static_cast<size_t>(drawn)], stage->m_strstagename);
    } else if (mode == BattleMode::CaptureBoss && stage) {
        take(stage->m_nidx, stage->m_nchellengbattleidx, stage->m_strstagename);
    } else if (mode == BattleMode::BossStage && stage && boss) {
        // Here the boss stage's own number serves both as stage and as battle.
        take(boss->m_nidx, boss->m_nidx, boss->m_strchaptername);
    } else if ((mode == BattleMode::LabyNormal || mode == BattleMode::LabyBoss) && floor) {
        take(floor->nIdx, mode == BattleMode::LabyNormal ? floor->nNStageIdx : floor->nBStageIdx,
             floor->strStageName);
        battle.labyGroup = floor->nGroupNum;
    }
    return battle;
}

std::optional<EntryPrice> ZoneManager::PriceOf(const ComingBattle& battle) const {
    const BattleModeRule& rule = *BattleModeRule::Of(battle.battleMode);
    // Chooses between battle and stage as StartStageBattle does, so the price shown belongs to the
    // battle that is asked for. The leading colons are needed because the member of the same name
    // hides the free function.
    return ::PriceOf(rule, rule.IsLabyrinth() ? battle.battleID : battle.stageIdx);
}

std::optional<EntryPrice> ZoneManager::BossPrice() const {
    return PriceOf(BattleOf(BossMode(), nullptr));
}

bool ZoneManager::CheckActionPoint(BattleMode mode, RowRef<JsonData::BossStage> boss) {
    // The positions are stored before any check, while the field is still there to be asked.
    if (FieldScreen* field = FieldScreen::current) {
        field->StopMove();
        summonerPos_ = field->GetSummonerPos();
        petPos_ = field->GetPetPos();
    }
    const ComingBattle battle = BattleOf(mode, boss.get());
    // While a request is under way or a battle runs, a second touch must not ask the server again.
    if (battle.battleID == 0 || isNowBattle) return false;
    // No price counts as a refusal, just like one that cannot be paid.
    const auto price = PriceOf(battle);
    // What a labyrinth brings always finds room.
    if (!price || !CanPay(*price) || (!place_.floor && !HasRoomForRewards())) {
        StopAfterRefusal();
        return false;
    }
    // Set before the request, because the callback for a refusal clears it again.
    isNowBattle = true;
    // Fetches the manager anew instead of holding `this`: forgetVisit can delete it at a restart,
    // before the answer is there.
    StartStageBattle(battle, [] { Instance().StopAfterRefusal(); });
    return true;
}

bool ZoneManager::CheckFieldBattle() {
    return CheckActionPoint(place_.floor ? BattleMode::LabyNormal : BattleMode::Capture);
}
bool ZoneManager::CheckBossBattle() {
    return CheckActionPoint(BossMode());
}

// Frees the way for another try. The automatic walk ends too, or it could run straight into the
// same refusal again.
void ZoneManager::StopAfterRefusal() {
    isNowBattle = false;
    FieldScreen* field = FieldScreen::current;
    if (field && isAuto) field->StopAuto();
    if (field) field->StopMove();
}

void ZoneManager::StartBattle() {
    FieldScreen* field = FieldScreen::current;
    // The map was left while the server answered: what is paid is fought all the same.
    if (!field) return ResMgr::LoadBattle();
    // Must come before SetBattleAuto: that call may set the flag for this very battle, and
    // clearing it afterwards would lose the walk that is to be resumed.
    isTakenOver_ = false;
    // The first boss is fought by hand, even if the game has fought all battles before it.
    if (comingBattle.battleMode == BattleMode::CaptureBoss && Data::UserData::Instance().clearStageIdx == 0)
        SetBattleAuto(false);
    isNew_ = false;
    isNowBattle = true;
    field->StartBattle();
    field->SendBattleState(true);
}

void ZoneManager::BattleEnd() {
    isNowBattle = false;
    if (FieldScreen::current) FieldScreen::current->SendBattleState(false);
}

bool ZoneManager::IsBattleAuto() const {
    // The field's automatic walk also fights by itself, whatever the setting says.
    return Data::GlobalData::Instance()->appData.battleAuto || (FieldScreen::current && isAuto);
}

void ZoneManager::SetBattleAuto(bool isBattleAuto) {
    Data::GlobalData::Instance()->Change(&Data::AppData::battleAuto, isBattleAuto);
    // Switching off by hand during a walk moves the walk from isAuto to isTakenOver_, and
    // switching on again brings it back. If nobody was walking, both stay false, so switching on
    // does not start a walk by itself.
    if (isBattleAuto)
        isAuto |= std::exchange(isTakenOver_, false);
    else
        isTakenOver_ |= std::exchange(isAuto, false);
}

void ZoneManager::SetClear(int stageIdx) {
    colState = ColliderState::None;
    // StartBattle reads a 0 here as a player without a beaten boss and then turns automatic
    // fighting off.
    Data::UserData::Instance().clearStageIdx = stageIdx;
}
