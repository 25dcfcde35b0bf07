#include "data/tables/rows/shops.h"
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
    _BasicCfg = RowOrEmpty(config.BasicCfg, nBasicCfgIdx);
    _SummonCfg = RowOrEmpty(config.SummonCfg, nSummonCfgIdx);
    _WeaponCfg = RowOrEmpty(config.WeaponCfg, nWeaponCfgIdx);
    _AttributeCfg = RowOrEmpty(config.AttributeCfg, nAttributeCfgIdx);
}

}  // namespace JsonData
