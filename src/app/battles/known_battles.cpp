#include "app/battles/known_battles.h"

#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/stages.h"

std::vector<KnownBattle> KnownBattle::All() {
    const DataManager& tables = DataManager::Instance();
    std::vector<KnownBattle> all;
    auto add = [&](int battle, const char* kind, const std::string& name, std::string map = {}) {
        if (battle <= 0) return;
        if (const auto row = FindRow(tables._StageTable, &JsonData::StageTable::battledata, battle))
            map = row->m_strmapidx;
        all.push_back({battle, kind, name, std::move(map)});
    };
    for (const auto& [id, stage] : tables._StageTable->stage) {
        add(stage.m_nchellengbattleidx, "challenge", stage.m_strstagename);
        for (int battle : stage.m_ncapturebattleidx) add(battle, "capture", stage.m_strstagename);
    }
    for (const auto& [id, stage] : tables._StageTable->bossstage) add(id, "boss", stage.m_strchaptername);
    for (const auto& [id, floor] : tables._AbyssLabyrinth->LabyStage) {
        add(floor.nNStageIdx, "labyrinth", floor.strStageName, floor.strBattleMapIdx);
        add(floor.nBStageIdx, "labyrinth boss", floor.strStageName, floor.strBattleMapIdx);
    }
    for (const auto& [id, stage] : tables._DailyStage->DailyStage)
        add(stage.nBattleDataIdx, "daily", stage.strStageName);
    return all;
}

KnownBattle KnownBattle::Of(int battle) {
    const std::vector<KnownBattle> all = All();
    const auto found = std::ranges::find(all, battle, &KnownBattle::battle);
    return found == all.end() ? KnownBattle() : *found;
}
