/*
 * Turns the server's record of a pet into the client's stats, experience limit and growth letters.
 * The pet_info constructor copies the record, and CalcState then looks up the species row and
 * derives the rest from it. BasicStateOf is the common root: GrowthOf and SetBaseStates both start
 * from its primary stats, so a change there moves the letters as well as the stats. Derived values
 * don't follow their sources by themselves: after a change of didx, wLV or rates, CalcState has to
 * run again.
 */
#include "data/model/pets/pet_info.h"

#include <cmath>

#include "core/global/global_data.h"
#include "data/model/pets/experience.h"
#include "data/stats/calc_state.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "net/packets/pets.h"

namespace {

using Data::Abilitys;
using Data::GlobalData;
using JsonData::CreatureColumns;

// What belongs to each primary stat.
struct Primary {
    // The stat doubles as the index into cgroth_info, while growth is the key under which
    // GrowthRates stores the pet's own value.
    Abilitys stat, growth;
    int CreatureColumns::* base;
    int CreatureColumns::* increase;
    int PetBasicState::* now;
    int PetBasicState::* first;
};
// The members in a column share one type, so a pointer to the wrong stat would still compile and
// quietly mix up two stats.
constexpr Primary PRIMARIES[] = {
    {Abilitys::STR, Abilitys::STRJ, &CreatureColumns::m_nstrength, &CreatureColumns::m_nstrengthincrease,
     &PetBasicState::STR, &PetBasicState::STR_B},
    {Abilitys::ITL, Abilitys::ITLJ, &CreatureColumns::m_nintelligence,
     &CreatureColumns::m_nintelligenceincrease, &PetBasicState::ITL, &PetBasicState::ITL_B},
    {Abilitys::CON, Abilitys::CONJ, &CreatureColumns::m_nconstitution,
     &CreatureColumns::m_nconstitutionincrease, &PetBasicState::CON, &PetBasicState::CON_B},
    {Abilitys::AGI, Abilitys::AGIJ, &CreatureColumns::m_nagile, &CreatureColumns::m_nagileincrease,
     &PetBasicState::AGI, &PetBasicState::AGI_B},
    {Abilitys::DEF, Abilitys::DEFJ, &CreatureColumns::m_ndefence, &CreatureColumns::m_ndefenceincrease,
     &PetBasicState::DEF, &PetBasicState::DEF_B},
};

// The result is empty for an unknown species, so callers test it before they read a column.
RowRef<JsonData::PetTableData> SpeciesOf(int didx) {
    auto row = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, didx);
    if (!row) Log::Error("PetTable 데이터를 찾을수 없습니다 - ", didx);
    return row;
}

std::shared_ptr<pet_skill_info> NewSkill(int book, int enchant, int value1, int value2) {
    return std::make_shared<pet_skill_info>(pet_skill_info{book, enchant, value1, value2});
}

// A whole of 0 gives 0 instead of a division by zero, as for a species without growth in a stat.
// 3000 of 2000 gives 1500.
int RatioInThousandths(double value, double whole) {
    if (whole == 0) return 0;
    return ToInt(static_cast<float>(value) / static_cast<float>(whole) * GlobalData::STAT_SCALE);
}

}  // namespace

// The level is raised to at least 1 because stats count level - 1 steps up from level 1; a level
// of 0 would take a step off.
pet_info::pet_info(const P_PET_LIST_INFO& record)
    : wPetNum(record.idx),
      didx(record.sidx),
      wLV(std::max(record.lv, 1)),
      nGhostPoint(record.nGhostPoint),
      nNowExp(record.exp),
      isLock(record.isLock),
      status(record.status),
      revise(record.Revise),
      rates(GrowthRates(record)) {
    skills = {NewSkill(record.SKILL1, record.SKILL1_ENCHANT, record.NSV1, record.NSV2),
              NewSkill(record.SKILL2, record.SKILL2_ENCHANT, record.ASV1, record.ASV2),
              NewSkill(record.SKILL3, record.SKILL3_ENCHANT, record.PSV1, record.PSV2)};
    // The waiting skills take the reinforce levels of the current ones, as the level belongs to
    // the place. They are separate objects, though, so a later change to one enchant doesn't reach
    // the other.
    t_skills = {NewSkill(record.T_SKILL1, record.SKILL1_ENCHANT, record.T_NSV1, record.T_NSV2),
                NewSkill(record.T_SKILL2, record.SKILL2_ENCHANT, record.T_ASV1, record.T_ASV2),
                NewSkill(record.T_SKILL3, record.SKILL3_ENCHANT, record.T_PSV1, record.T_PSV2)};
    // Comes last, since it reads didx, wLV and rates.
    CalcState();
}

common_states GrowthRates(const P_PET_LIST_INFO& record) {
    common_states rates(DIC_TYPE::PET_RATES);
    const std::pair<Abilitys, int> growth[] = {{Abilitys::STRJ, record.STRJ},
                                               {Abilitys::ITLJ, record.ITLJ},
                                               {Abilitys::CONJ, record.CONJ},
                                               {Abilitys::AGIJ, record.AGIJ},
                                               {Abilitys::DEFJ, record.DEFJ}};
    for (const auto& [key, value] : growth) rates.SetData(key, static_cast<float>(value));
    return rates;
}

PetBasicState BasicStateOf(const CreatureColumns& species, const common_states& rates, int level) {
    PetBasicState basic;
    float all = 0;
    for (const Primary& each : PRIMARIES) all += rates.GetData(each.growth);
    // What the five growth values together have beyond full hundreds goes to each stat as a
    // fraction of a point: a sum of 350 gives 0.5, a sum of 300 nothing.
    const float rest = std::fmod(all, 100.0f) / 100.0f;
    for (const Primary& each : PRIMARIES) {
        const int base = species.*each.base;
        const int increase = species.*each.increase;
        const float growth = rates.GetData(each.growth) + rest;
        // Each point of growth adds half a percent of the base: 20000 with a growth of 100 becomes
        // 30000.
        const int first = ToInt(double(base) + ToInt(growth * 0.005f * static_cast<float>(base)));
        // The same bonus applies to the increase, so 2000 becomes 3000 a level.
        const int perLevel = ToInt(double(increase) + ToInt(static_cast<float>(increase) * 0.005f * growth));
        basic.*each.first = first;
        // Level 1 adds no step, and level 11 adds ten: 30000 + 3000 * 10 = 60000. The product is a
        // double, so it can't overflow an int before ToInt.
        basic.*each.now = ToInt(first + double(perLevel) * (level - 1.0));
    }
    return basic;
}

// Growth is measured on the finished stats, not read from the growth values, so it includes their
// rounding.
cgroth_info GrowthOf(const CreatureColumns& species, const common_states& rates, int level) {
    cgroth_info growth;
    const PetBasicState basic = BasicStateOf(species, rates, level);
    for (const Primary& each : PRIMARIES) {
        const int gained =
            basic.*each.now / GlobalData::STATUS_RATE - basic.*each.first / GlobalData::STATUS_RATE;
        // 30 points gained over 10 levels are 3 a level, stored as 3000. At level 1 there is no
        // step to divide by, so the growth is 0, and so are the ratios made from it.
        growth.data[static_cast<size_t>(each.stat)] =
            level > 1
                ? ToInt(static_cast<float>(gained) / static_cast<float>(level - 1) * GlobalData::STAT_SCALE)
                : 0;
    }
    // Needs the five places of data filled, as it divides them by these columns.
    growth.SettingGrothInfo(species.m_nstrengthincrease, species.m_nintelligenceincrease,
                            species.m_nconstitutionincrease, species.m_nagileincrease,
                            species.m_ndefenceincrease);
    return growth;
}

// Twelve stats come from the calculation and nine straight from the row. The two lists have no
// stat in common, so their order doesn't matter.
void SetBaseStates(common_states& states, const CalcState& all, const CreatureColumns& row) {
    constexpr std::pair<Abilitys, float CalcState::*> CALCULATED[] = {
        {Abilitys::STR, &CalcState::STR}, {Abilitys::ITL, &CalcState::ITL}, {Abilitys::CON, &CalcState::CON},
        {Abilitys::AGI, &CalcState::AGI}, {Abilitys::DEF, &CalcState::DEF}, {Abilitys::PTK, &CalcState::PTK},
        {Abilitys::MTK, &CalcState::MTK}, {Abilitys::PDF, &CalcState::PDF}, {Abilitys::MDF, &CalcState::MDF},
        {Abilitys::SPD, &CalcState::SPD}, {Abilitys::SRS, &CalcState::SRS}, {Abilitys::HPP, &CalcState::HPP}};
    for (const auto& [stat, field] : CALCULATED) states.SetData(stat, all.*field);

    struct Column {
        Abilitys stat;
        int CreatureColumns::* column;
        uint8_t flag;
    };
    constexpr Column COLUMNS[] = {
        {Abilitys::CRI, &CreatureColumns::m_ncriticalrate, 1},
        {Abilitys::CRD, &CreatureColumns::m_ncriticaldamage, 0},
        {Abilitys::DFP, &CreatureColumns::m_ndefencepiercing, 1},
        {Abilitys::EFR, &CreatureColumns::m_nregist, 1},
        {Abilitys::REP, &CreatureColumns::m_nregistpiercing, 1},
        {Abilitys::HIT, &CreatureColumns::m_nhitrate, 1},
        {Abilitys::DOG, &CreatureColumns::m_ndodgerate, 1},
        {Abilitys::HPR, &CreatureColumns::m_bthpregen, 0},
        {Abilitys::SAR, &CreatureColumns::m_nskillactiverate, 1},
    };
    for (const Column& each : COLUMNS)
        states.SetData(each.stat, static_cast<float>(row.*each.column), each.flag);
}

void SetBaseStates(common_states& states, const CreatureColumns& species, const common_states& rates,
                   int level) {
    const PetBasicState basic = BasicStateOf(species, rates, level);
    const CalcState all(level, static_cast<float>(basic.STR), static_cast<float>(basic.ITL),
                        static_cast<float>(basic.CON), static_cast<float>(basic.AGI),
                        static_cast<float>(basic.DEF), false);
    SetBaseStates(states, all, species);
}

// Without a species row everything keeps its former value, and without a row for the level only
// nNowMaxExp does.
void pet_info::CalcState() {
    const auto species = SpeciesOf(didx);
    if (!species) return;
    pe1 = species->m_bpetelemental1;
    pe2 = species->m_bpetelemental2;
    if (const auto row = FindRow(DataManager::Instance()._ExpTable, &JsonData::ExpTable::exptable, wLV))
        nNowMaxExp = NeedExp(*row, species->m_bpetgrade);

    groth_info = GrowthOf(*species, rates, wLV);
    // Fills the existing object instead of making a new one, so all who share the pointer see the
    // new stats.
    SetBaseStates(*states, *species, rates, wLV);
}

// Takes a level of its own, so it can look ahead without changing the pet. An unknown species
// gives zeros.
PetBasicState pet_info::GetBasicState(int level) const {
    const auto species = SpeciesOf(didx);
    return species ? BasicStateOf(*species, rates, level) : PetBasicState();
}

std::string pet_info::GetLOvelOneRate(Abilitys stat) const {
    const auto species = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, didx);
    if (species)
        for (const Primary& each : PRIMARIES)
            if (each.stat == stat)
                return GetLevelOneRate(static_cast<float>((*species).*each.base),
                                       static_cast<float>((*species).*each.increase),
                                       rates.GetData(each.growth));
    return "?";
}

// Points are whole, so 30 may stand for anything from 29.5 to 30.5. With a base of 20000 and a
// growth of 100, these ends are 1475 and 1525 thousandths of the base, and each gets its letters.
// A base of 0 is rated as 0.
std::string pet_info::GetLevelOneRate(float fBaseStats, float, float fPoten) {
    // To the nearest point, halves to the even one.
    const auto points = static_cast<float>(
        ToInt(std::nearbyint((fPoten * 0.005f * fBaseStats + fBaseStats) / GlobalData::STAT_SCALE)));
    auto letters = [&](float value) {
        return DataStringConverter::GetGrowRankString(
            fBaseStats == 0 ? 0
                            : ToInt(value / (fBaseStats / GlobalData::STAT_SCALE) * GlobalData::STAT_SCALE));
    };
    const std::string low = letters(points - 0.5f), high = letters(points + 0.5f);
    return Format("{0}{1}[-] ~ {2}{3}[-]", DataStringConverter::GetGrowRankColor(low), low,
                  DataStringConverter::GetGrowRankColor(high), high);
}

void cgroth_info::SettingGrothInfo(int strj, int itlj, int conj, int agij, int defj) {
    // Has to follow the order of the enum from STR to DEF, because data is indexed by the stat.
    const int own[] = {strj, itlj, conj, agij, defj};
    double sum = 0, ownSum = 0;
    for (size_t i = 0; i < AVG; ++i) {
        ratio[i] = RatioInThousandths(data[i], own[i]);
        sum += data[i];
        ownSum += own[i];
    }
    // A ratio of sums, so stats in which the species grows more weigh more: 9000 against 6000
    // gives 1500.
    data[AVG] = ratio[AVG] = RatioInThousandths(sum, ownSum);
}

std::string cgroth_info::GetRankByStr(Abilitys stat) const {
    // Keeps other stats from reading the average or beyond the array.
    const bool grows = Abilitys::STR <= stat && stat <= Abilitys::DEF;
    return grows ? DataStringConverter::GetGrowRankString(ratio[Place(stat)]) : std::string();
}
std::string cgroth_info::GetAVGRankByStr() const {
    return DataStringConverter::GetGrowRankString(ratio[AVG]);
}
