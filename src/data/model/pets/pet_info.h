#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "core/kinds.h"
#include "data/stats/common_states.h"

struct CalcState;
struct P_PET_LIST_INFO;
namespace JsonData {
struct CreatureColumns;
}

// One skill of a pet.
struct pet_skill_info {
    int skill_idx = 0;           // key of its pet skill book
    int enchant = 0;             // reinforce level, of its place: the next skill there has it, too
    int value1 = 0, value2 = 0;  // potency in thousandths
};
using PetSkills = std::array<std::shared_ptr<pet_skill_info>, 3>;  // by SKILL_TYPE

// The primary stats at a level and at level 1, in thousandths.
struct PetBasicState {
    int STR = 0, ITL = 0, CON = 0, AGI = 0, DEF = 0;
    int STR_B = 0, ITL_B = 0, CON_B = 0, AGI_B = 0, DEF_B = 0;
};

// How much a pet really grows with each level, and how that compares with its species (thousandths, which
// have letters). By primary stat, and on average.
struct cgroth_info {
    static constexpr size_t AVG = 5;
    std::array<int, 6> data{};   // growth per level; AVG: the average ratio
    std::array<int, 6> ratio{};  // to the species' own growth

    // With the species' growth per level.
    void SettingGrothInfo(int strj, int itlj, int conj, int agij, int defj);
    int GetRankByInt(Data::Abilitys stat) const {
        return stat <= Data::Abilitys::DEF ? data[Place(stat)] : 0;
    }
    int GetAVGRankByInt() const { return data[AVG]; }
    std::string GetRankByStr(Data::Abilitys stat) const;
    std::string GetAVGRankByStr() const;

private:
    static size_t Place(Data::Abilitys stat) { return static_cast<size_t>(stat); }
};

// The growth values of a pet by their keys.
common_states GrowthRates(const P_PET_LIST_INFO& record);
// What follows from the row of a species, the growth values of a pet, and its level.
PetBasicState BasicStateOf(const JsonData::CreatureColumns& species, const common_states& rates, int level);
cgroth_info GrowthOf(const JsonData::CreatureColumns& species, const common_states& rates, int level);

// The base stats of a creature: those that follow from its primary ones, and those of its row.
void SetBaseStates(common_states& states, const CalcState& all, const JsonData::CreatureColumns& row);
void SetBaseStates(common_states& states, const JsonData::CreatureColumns& species,
                   const common_states& rates, int level);

// The server's record of a pet in the client's form. Battles make one for each monster.
struct pet_info {
    int64_t wPetNum = 0;   // unique
    int didx = 0;          // species
    int wLV = 0;           // level
    int pe1 = 0, pe2 = 0;  // main and sub element
    int nGhostPoint = 0;
    int64_t nNowExp = 0;     // all experience
    int64_t nNowMaxExp = 0;  // from this level to the next
    int isLock = 0;
    int status = 0;
    int revise = 0;
    std::shared_ptr<common_states> states = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    common_states rates{DIC_TYPE::PET_RATES};  // growth values
    PetSkills skills, t_skills;                // t_skills wait to be taken; null: none
    cgroth_info groth_info;

    pet_info() = default;
    explicit pet_info(const P_PET_LIST_INFO& record);

    // The base stats from species, level and growth values.
    void CalcState();
    PetBasicState GetBasicState(int level) const;
    // The range of letters that the stat at level 1 lies in; "?" when there is none.
    std::string GetLOvelOneRate(Data::Abilitys stat) const;
    static std::string GetLevelOneRate(float fBaseStats, float fIncrease, float fPoten);
};
