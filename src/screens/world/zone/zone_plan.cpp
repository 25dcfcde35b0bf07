// What the scene changer loads for a map to walk on, and for the battles that are fought there.
#include "battle/around/zone_manager.h"
#include "core/res_mgr.h"
#include "data/battle/coming_battle.h"
#include "data/tables/rows/stages.h"
#include "screens/travel/asset_groups.h"
#include "screens/travel/model_groups.h"

namespace {

using namespace AssetGroups;

ResMgr::Plan ZonePlan() {
    const ZoneManager& zone = ZoneManager::Instance();
    // With no zone open there is neither a scene nor a map to name, so the plan stays empty.
    if (!zone.IsOpen()) return {};
    ResMgr::Plan plan{zone.GetScene(), {}, GetLoadEffectList()};
    std::vector<AssetData>& assets = plan.assets;
    assets.push_back(BattleMap(zone.GetBattleMapName()));
    if (zone.bossIdx() != 0) assets.push_back(PetModel(zone.bossIdx()));
    assets.push_back(ZONE_SUMMONER_INFO);
    // Battles are fought without leaving the scene, so their screen, the player's deck and the
    // possible opponents are loaded along with the map.
    AddBattleScreen(assets);
    AddOwnDeck(assets);
    for (int stage : zone.GetBossStages()) AddMonster(assets, stage);
    // A stage and a floor bring their opponents from different tables; whichever is missing is
    // passed over.
    if (zone.GetStage())
        for (int battle : zone.GetStage()->m_ncapturebattleidx) AddMonster(assets, battle);
    if (zone.GetFloor())
        for (int battle : {zone.GetFloor()->nNStageIdx, zone.GetFloor()->nBStageIdx})
            AddLabyMonster(assets, battle);
    Add(assets, ZONE_ATLASES);
    assets.push_back(MAP_MARKER);
    return plan;
}

// Building this constant at program start is what makes the plan known under ResMgr::Zone.
const ResMgr::Planner zone(ResMgr::Zone, &ZonePlan);

}  // namespace
