/*
 * Gathers what has to be loaded for a stage battle from the static tables: the kinds of monsters
 * it brings and the templates of the effects. It also hands AtRestart a reset that puts the shared
 * comingBattle back to its defaults.
 */
#include "data/battle/coming_battle.h"

#include "core/assets/asset_data.h"
#include "core/at_restart.h"
#include "data/battle/battle_level.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"

const AtRestart forgetComingBattle([] { comingBattle = {}; });

using JsonData::StageTable;

std::vector<int> GetEntryMonster(int battleID) {
    const DataManager& tables = DataManager::Instance();
    // The row is checked first, so that an unknown number leaves a warning and gives an empty
    // list.
    if (FindRow(tables._StageTable, &StageTable::battledata, battleID))
        return OpponentsOf(tables, battleID).kinds;
    Log::Warning("Stage BattleID not found. - ", battleID);
    return {};
}

std::vector<AssetData> GetLoadEffectList() {
    std::vector<AssetData> list;
    if (const auto& effects = DataManager::Instance()._EffectList)
        for (const auto& [key, effect] : effects->effect_list)
            list.emplace_back(effect.bundle, effect.asset, AssetKind::Template);
    return list;
}
