/*
 * Builds a pet from its species' row alone, without a record from a server. The level 1 states are
 * worked out into a pet_info, the pet is initialised from that, and name, model, grade and three
 * skills are then set on it directly.
 */
#include "screens/devtools/skilltest/test_pet.h"

#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "data/stats/calc_state.h"
#include "data/tables/rows/pets.h"

namespace TestScene {

COMPONENT(TestPetPlace)

std::shared_ptr<PetData> MakeTestPet(const JsonData::PetBookData& species) {
    constexpr int LEVEL = 1;
    constexpr int TRIED_SPECIES = 100526, TRIED_SKILL = 11300348;  // whatever its entry says
    auto info = std::make_shared<pet_info>();
    info->didx = species.m_nidx;
    info->wLV = LEVEL;
    info->pe1 = species.m_bpetelemental1;
    info->pe2 = species.m_bpetelemental2;
    const CalcState all(LEVEL, static_cast<float>(species.m_nstrength),
                        static_cast<float>(species.m_nintelligence),
                        static_cast<float>(species.m_nconstitution), static_cast<float>(species.m_nagile),
                        static_cast<float>(species.m_ndefence), true);
    SetBaseStates(*info->states, all, species);

    auto pet = std::make_shared<PetData>();
    // The states must be in info by now, since the pet is initialised from it.
    pet->TestInit(info);
    pet->name = species.m_strpetname;
    pet->model_idx = species.m_nmodelprefab;
    pet->grade = species.m_bpetgrade;
    auto skill = [](int book) {
        return std::make_shared<pet_skill_info>(
            pet_skill_info{book, 0, Data::GlobalData::STATUS_RATE, Data::GlobalData::STATUS_RATE});
    };
    pet->skill_normal = skill(species.m_npetskill1);
    // Species 100526 gets skill 11300348 here, while each other species keeps the second skill of
    // its row.
    pet->skill_active = skill(species.m_nidx == TRIED_SPECIES ? TRIED_SKILL : species.m_npetskill2);
    pet->skill_passive = skill(species.m_npetskill3);
    return pet;
}

}  // namespace TestScene
