#include "data/growth/evolution.h"

#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"

EvolutionState EvolutionStateOf(const PetData& pet, const JsonData::Altartable& rules) {
    const JsonData::PetEvolutionTableData* forms = rules.petevolutiontable.Get(pet.idx());
    if (!forms) return EvolutionState::NotYet;
    if (forms->m_nevolutionsuccessidx1 == 0) return EvolutionState::FinalForm;
    const JsonData::EvolutionConfigData* need = rules.evolutionconfig.Get(pet.grade);
    const bool isGrown =
        !need || (pet.level() >= need->m_bevolutionuselevel && pet.ghostPoint() >= need->m_nneedghostpoint &&
                  pet.GetAverageGrothValue() >= need->m_nneedpotential);
    return isGrown ? EvolutionState::Ready : EvolutionState::NotYet;
}
