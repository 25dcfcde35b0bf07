#include "data/growth/hatching.h"

#include "data/tables/data_manager.h"
#include "data/tables/rows/pets.h"

using JsonData::HatchTable;

RowRef<JsonData::HatchingStoneItemData> Hatching::StoneOf(int stone) {
    return FindRow(DataManager::Instance()._HatchTable, &HatchTable::hatchingstoneitem, stone);
}

RowRef<JsonData::HatchConfigData> Hatching::RulesOf(int stone) {
    const auto row = StoneOf(stone);
    return row ? FindRow(DataManager::Instance()._HatchTable, &HatchTable::hatchconfig, row->m_btitemgrade)
               : nullptr;
}

int Hatching::PriceOfFinishing(const TimeSpan& left) {
    return static_cast<int>(left.TotalSeconds() / 60) + 1;
}
