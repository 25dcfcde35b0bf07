#include "data/battle/coming_battle.h"

#include <algorithm>

#include "core/assets/asset_data.h"
#include "core/at_restart.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"

const AtRestart forget([] { comingBattle = {}; });

using JsonData::StageTable;

std::vector<int> GetEntryMonster(int battleID) {
    const auto& stages = DataManager::Instance()._StageTable;
    const auto battle = FindRow(stages, &StageTable::battledata, battleID);
    std::vector<int> kinds;
    if (!battle) {
        Log::Warning("Stage BattleID not found. - ", battleID);
        return kinds;
    }
    auto add = [&](const std::vector<int>& monsters) {
        for (int monster : monsters)
            if (std::find(kinds.begin(), kinds.end(), monster) == kinds.end()) kinds.push_back(monster);
    };
    constexpr int CAPTURE = 2;
    for (int wave : battle->m_nwaves)
        if (battle->m_bbattletype == CAPTURE) {
            if (const auto* drawn = stages->wavecapture.Get(wave)) add(drawn->m_nmonsteridx);
        } else if (const auto* fixed = stages->waves.Get(wave)) {
            for (int turn : fixed->m_nturnidx)
                if (const auto* role = stages->waverole.Get(turn)) add(role->m_nmonsterid);
        }
    return kinds;
}

std::vector<AssetData> GetLoadEffectList() {
    std::vector<AssetData> list;
    if (const auto& effects = DataManager::Instance()._EffectList)
        for (const auto& [key, effect] : effects->effect_list)
            list.emplace_back(effect.bundle, effect.asset, AssetKind::Template);
    return list;
}
