/*
 * Copies the four config rows that a battle names by key into the battle's own row; a key without
 * a row yields a default row, not an empty link.
 */
#include "data/tables/rows/stages.h"

namespace JsonData {

namespace {

template <class Row>
Row RowOrEmpty(const OrderedMap<int, Row>& rows, int key) {
    const Row* row = rows.Get(key);
    return row ? *row : Row();
}

}  // namespace

void BattleCfgData::Init(const BattleConfig& config) {
    basicCfg_ = RowOrEmpty(config.BasicCfg, nBasicCfgIdx);
    summonCfg_ = RowOrEmpty(config.SummonCfg, nSummonCfgIdx);
    weaponCfg_ = RowOrEmpty(config.WeaponCfg, nWeaponCfgIdx);
    attributeCfg_ = RowOrEmpty(config.AttributeCfg, nAttributeCfgIdx);
}

}  // namespace JsonData
