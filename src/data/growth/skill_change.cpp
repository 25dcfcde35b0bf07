/*
 * Works out which skills a pet can learn, which skill cores suit it and whose model stands for a
 * core's learner. ConditionsMet judges a pet against a core, and ConditionCheck asks that all its
 * entries hold. ModelOfLearner uses that check on the given pets before it falls back on species
 * rows.
 */
#include "data/growth/skill_change.h"

#include <algorithm>

#include "data/growth/training.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"

// `place` picks the list and the pet's own skill alike: 0 is normal, 1 active, 2 passive, and
// other values are out of range. The list is copied, because the skill already held there and
// those without a book are then removed from it.
std::vector<int> SkillsToLearn(const PetData& pet, int place, const JsonData::PetSkillChangeData& species,
                               const JsonData::SkillBookTable& books) {
    const std::vector<int>* const lists[] = {&species.nPetNormalSkill, &species.nPetActiveSkill,
                                             &species.nPetPassiveSkill};
    std::vector<int> skills = *lists[place];
    const int own = SkillsOf(pet)[static_cast<size_t>(place)]->skill_idx;
    std::erase_if(skills, [&](int skill) { return skill == own || !books.petskillbook.Get(skill); });
    return skills;
}

// The core's table row and skill book row are used without a check, so both must be set.
bool IsOffered(const Data::PetSkillCoreItemData& core, const PetData& pet, int place) {
    return core.tableData->m_nskilltype == place &&
           PlaceOfSkill(pet, core.skillBookTableData->GetIndex()) == 0;
}

std::string SkillNameOf(const Data::ItemDataBase& candidate) {
    // The cast gives null for an item that is no skill core, and such an item goes by its own
    // name.
    const auto* core = dynamic_cast<const Data::PetSkillCoreItemData*>(&candidate);
    return core ? core->skillTableData->GetName() : candidate.GetName();
}

// Each condition is worked out even if an earlier one fails, so a caller can tell which are
// missing. A petSidx of 0, a race of NONE or an element of None or below asks for nothing and
// counts as met.
MetConditions ConditionsMet(const PetData& pet, const Data::PetSkillCoreItemData& core,
                            const GrowthRanks& ranks) {
    const JsonData::PetTableData& species = *pet.petTableData;
    MetConditions met;
    met[SPECIES] = core.petSidx == 0 || core.petSidx == pet.idx();
    met[RACE] = core.petRace == Data::PetRace::NONE || core.petRace == pet.GetRace();
    met[ELEMENT] = core.elemental <= Data::Elemental::None || core.elemental == pet.GetElementalMain() ||
                   core.elemental == pet.GetElementalSub();
    met[GRADE] = species.GetGrade() >= static_cast<int>(core.petGrade);
    met[RANK] = true;
    // Without a rank row for the core's petPotenGrade, no rank is asked. Otherwise the pet's
    // rating text for petStat is looked up among the ranks and the values are compared: 2 fails
    // against a wanted 3. A text found in no row counts as 0.
    if (const auto* wanted = ranks.Get(core.petPotenGrade)) {
        const std::string own = pet.GetRateString(static_cast<Data::Abilitys>(core.petStat));
        const auto rank =
            std::ranges::find_if(ranks, [&](const auto& each) { return each.second.strPotenGrade == own; });
        met[RANK] = (rank != ranks.end() ? (*rank).second.nPotenValue : 0) >= wanted->nPotenValue;
    }
    met[LEVEL] = pet.level() >= core.petLv;
    return met;
}

bool ConditionCheck(const PetData& pet, const Data::PetSkillCoreItemData& core, const GrowthRanks& ranks) {
    return std::ranges::all_of(ConditionsMet(pet, core, ranks), std::identity());
}

// Tries three sources in order: the species that the core names, the first pet that meets all
// conditions, and the first species row that could. It gives 0 if none fits.
int ModelOfLearner(const Data::PetSkillCoreItemData& core,
                   const OrderedMap<int64_t, std::shared_ptr<PetData>>& pets,
                   const OrderedMap<int, JsonData::PetTableData>& species, const GrowthRanks& ranks) {
    if (const auto* named = species.Get(core.petSidx)) return named->m_nmodelprefab;
    for (const auto& [uid, pet] : pets)
        if (pet && ConditionCheck(*pet, core, ranks)) return pet->model_idx;
    // A species row has no level or potential of its own to compare, so only race, element and
    // grade count here. The model shown may thus belong to a species of which no given pet
    // qualifies yet.
    const int race = static_cast<int>(core.petRace), element = static_cast<int>(core.elemental);
    for (const auto& [number, row] : species)
        if ((race == 0 || race == row.m_brace) &&
            (element <= 0 || element == row.m_bpetelemental1 || element == row.m_bpetelemental2) &&
            row.GetGrade() >= static_cast<int>(core.petGrade))
            return row.m_nmodelprefab;
    return 0;
}
