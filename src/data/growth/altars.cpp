/*
 * Checks a pet's level and soul power against the altar tables and lists what its species can turn
 * into. The two checks treat a missing config row in opposite ways: rebirth is refused, while
 * variation is allowed.
 */
#include "data/growth/altars.h"

#include "core/global/global_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/pets.h"

int SoulPercent(int ghostPoint) {
    // Dividing the maximum first gives the points in one percent. With a maximum of 1000 that
    // would be 10, and 999 points would show as 99, since fractions are cut off.
    return ghostPoint / (Data::GlobalData::MAX_GHOSTPOINT / 100);
}

bool CanBeReborn(const PetData& pet, const JsonData::Altartable& rules) {
    const JsonData::RebirthConfigData* need = rules.rebirthconfig.Get(pet.grade);
    return need && pet.ghostPoint() >= need->m_nrebirthneedghostpoint &&
           pet.level() >= need->m_brebirthneedlevel;
}

VariationState VariationStateOf(const PetData& pet, const JsonData::Altartable& rules) {
    // The species is checked before the soul power, so a pet that cannot vary is not reported as
    // too weak.
    if (!rules.PetVariation.Get(pet.idx())) return VariationState::Never;
    const JsonData::PetVariationConfigData* need = rules.PetVariationConfig.Get(1);
    return need && pet.ghostPoint() < need->nNeedGhostPoint ? VariationState::SoulTooWeak
                                                            : VariationState::Ready;
}

std::vector<RowRef<JsonData::PetVariationIdxData>> VariantsOf(
    const std::shared_ptr<const JsonData::Altartable>& rules, int species) {
    using JsonData::Altartable;
    std::vector<RowRef<JsonData::PetVariationIdxData>> variants;
    const auto row = FindRow(rules, &Altartable::PetVariation, species);
    if (!row) return variants;
    for (int key : row->nPetVariationIdx)
        if (const auto variant = FindRow(rules, &Altartable::PetVariationIdx, key);
            variant && variant->nPetVariationIdx > 0)
            variants.push_back(variant);
    return variants;
}
