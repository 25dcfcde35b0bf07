/*
 * Looks up a moonstone and the rules for its grade, collects the species that can hatch from a
 * grade and prices an early finish.
 */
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

std::vector<int> Hatching::SpeciesOf(const StaticTables& tables, int grade) {
    std::vector<int> species;
    // Both tables must be loaded. A species of the right grade that is missing from petbook is
    // left out.
    for (const auto& [index, row] : tables._PetTable->pettable)
        if (row.m_bpetgrade == grade && tables._PetBookTable->petbook.contains(index))
            species.push_back(index);
    return species;
}

int Hatching::PriceOfFinishing(const TimeSpan& left) {
    // 59 seconds cost 1 and 60 already cost 2. At 30 seconds past the end it is still 1, as the
    // division cuts towards zero.
    return static_cast<int>(left.TotalSeconds() / 60) + 1;
}
