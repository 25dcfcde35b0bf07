#include "data/model/summoner_data.h"

#include "core/global/global_data.h"
#include "data/model/items/equip_item_data.h"
#include "data/stats/equip_states.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/number.h"

namespace {

using enum Data::Abilitys;
using Data::Abilitys;

constexpr EquipRule SUMMONER_GEAR = {DIC_TYPE::PLAYER_STATES, &SummonerData::isPercentAbility, STAT_RESULTS};

RowRef<JsonData::CostConfigData> CostOf(int level) {
    return OrEmpty(FindRow(DataManager::Instance()._GlobalConfigureTable,
                           &JsonData::GlobalConfigureTable::costconfig, level));
}

std::shared_ptr<common_states> NewStates() {
    return std::make_shared<common_states>(DIC_TYPE::PLAYER_STATES);
}

}  // namespace

SummonerData::SummonerData() : costConfigData(EmptyRow<JsonData::CostConfigData>()) {
    statesData = NewStates();
    buffState = NewStates();
    equipStatesData = NewStates();
    passiveState = NewStates();
}

void SummonerData::SetStates(int str, int itl, int con, int agi, int def) {
    const std::pair<Abilitys, int> own[] = {{STR, str}, {ITL, itl}, {CON, con}, {AGI, agi}, {DEF, def}};
    for (const auto& [stat, value] : own) statesData->SetData(stat, static_cast<float>(value));
    if (const auto& table = DataManager::Instance()._GlobalConfigureTable)
        for (const auto& [reached, row] : table->summoner_lv_states) {
            if (reached < 2 || reached > level) continue;
            statesData->Grow(STR, static_cast<float>(row.m_nstr));
            statesData->Grow(ITL, static_cast<float>(row.m_nitl));
            statesData->Grow(CON, static_cast<float>(row.m_ncon));
            statesData->Grow(AGI, static_cast<float>(row.m_nagi));
        }
    statesData->SetData(SAR, static_cast<float>(CostOf(level)->m_btcharisma) * Data::GlobalData::STAT_SCALE);
    statesData->SetData(CRI, 15 * Data::GlobalData::STAT_SCALE);
    statesData->SetData(CRD, 150 * Data::GlobalData::STAT_SCALE);
    statesData->SetData(CAM, 100 * Data::GlobalData::STAT_SCALE);
    CalculateStatus();
}

void SummonerData::CalculateStatus() {
    const CalcState all = StateOf(*statesData, level);
    for (const auto& [stat, field] : STAT_RESULTS) statesData->SetData(stat, all.*field);
    statesData->SetData(SRS, all.SRS);
    NOW_HP = ToInt(all.HPP);
    NOW_MP = ToInt(all.MPP);
    CalculateEquipStatus();
}

void SummonerData::Wear(const SummonerEquipSet& equipment) {
    worn_ = equipment;
    CalculateEquipStatus();
}

void SummonerData::CalculateEquipStatus() {
    EquipStates worn(*statesData, SUMMONER_GEAR);
    for (const auto& item : worn_)
        if (item && item->UIdx() > 0)
            for (const common_states* line : item->RealStates()) worn.ItemToStat(*line);
    *equipStatesData = worn.Total(level);
}

void SummonerData::Set(Abilitys stat, float value) {
    if (statesData->Has(stat))
        statesData->SetData(stat, static_cast<float>(ToInt(Data::GlobalData::STAT_SCALE * value)));
}

void SummonerData::SetCostConfigData(int level) {
    auto own = std::make_shared<JsonData::CostConfigData>(*CostOf(level));
    if (!own->m_strname.empty()) own->m_strname = DisplayText(own->m_strname);
    costConfigData = std::move(own);
}

void SummonerData::InitBattle(int rValue) {
    buffState = NewStates();
    passiveState = NewStates();
    NOW_MP = 0;
    recoveryTValue = rValue;
    StateBase::Init();
}

int64_t SummonerData::GetExp() const {
    const auto row = FindRow(DataManager::Instance()._ExpTable, &JsonData::ExpTable::exptable, level);
    return row ? exp - row->nSummonerAccExp : 0;
}

std::shared_ptr<SummonerData> SummonerData::Clone() const {
    auto copy = std::make_shared<SummonerData>();
    copy->saveStatPoint = saveStatPoint;
    copy->level = level;
    copy->maxLevel = maxLevel;
    copy->exp = exp;
    copy->maxExp = maxExp;
    *copy->statesData = *statesData;
    *copy->equipStatesData = *equipStatesData;
    copy->worn_ = worn_;
    return copy;
}

bool SummonerData::isPercentAbility(Abilitys stat) {
    return (stat >= CRI && stat <= HPR) || stat == RMP;
}
