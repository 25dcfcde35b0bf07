/*
 * Tells whether a pet is ready to evolve, which species may come out and how likely an attempt is
 * to succeed. It only reads rows and computes; no outcome is drawn here.
 */
#include "data/growth/evolution.h"

#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"

EvolutionState EvolutionStateOf(const PetData& pet, const JsonData::Altartable& rules) {
    const JsonData::PetEvolutionTableData* forms = rules.petevolutiontable.Get(pet.idx());
    // A species without a row counts as NotYet, not as FinalForm.
    if (!forms) return EvolutionState::NotYet;
    // Only the first result column marks a final form, and it is checked before the demands of the
    // grade.
    if (forms->m_nevolutionsuccessidx1 == 0) return EvolutionState::FinalForm;
    const JsonData::EvolutionConfigData* need = rules.evolutionconfig.Get(pet.grade);
    const bool isGrown =
        !need || (pet.level() >= need->m_bevolutionuselevel && pet.ghostPoint() >= need->m_nneedghostpoint &&
                  pet.GetAverageGrothValue() >= need->m_nneedpotential);
    return isGrown ? EvolutionState::Ready : EvolutionState::NotYet;
}

std::vector<int> FormsOf(const JsonData::PetEvolutionTableData& row) {
    std::vector<int> forms = {row.m_nevolutionsuccessidx1, row.m_nevolutionsuccessidx2,
                              row.m_nevolutionsuccessidx3, row.m_nevolutionsuccessidx4,
                              row.m_nevolutionsuccessidx5, row.m_nevolutionsuccessidx6,
                              row.m_nevolutionsuccessidx7, row.m_nevolutionsuccessidx8,
                              row.m_nevolutionsuccessidx9, row.m_nevolutionsuccessidx10};
    // Unused columns hold 0 or less and are dropped, so a form's position in the list need not
    // match its column number.
    std::erase_if(forms, [](int species) { return species <= 0; });
    return forms;
}

EvolutionOdds OddsOfEvolution(int failure, int failures) {
    const float chance = 1 - static_cast<float>(failure) / Data::GlobalData::MAX_RATE;
    // The bonus is a fifth of the base chance for each failure. If `failure` is half of MAX_RATE,
    // the chance is 0.5, and two failures add 0.2, which gives {50, 20}. Six would make 1.1, which
    // is over the top and gives {100, 0}.
    const float bonus = chance * 0.2f * static_cast<float>(failures);
    if (chance + bonus > 1) return {100, 0};
    return {chance * 100, bonus * 100};
}
