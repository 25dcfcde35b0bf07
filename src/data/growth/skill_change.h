#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/record/ordered_map.h"

class PetData;
namespace Data {
class ItemDataBase;
class PetSkillCoreItemData;
}  // namespace Data
namespace JsonData {
struct PetPotenGradeData;
struct PetSkillChangeData;
struct PetTableData;
struct SkillBookTable;
}  // namespace JsonData

// Which skills a pet can have in place of one of its own. Places: 0 normal, 1 active, 2 passive.

// What its species can learn there, in the order of its list.
std::vector<int> SkillsToLearn(const PetData& pet, int place, const JsonData::PetSkillChangeData& species,
                               const JsonData::SkillBookTable& books);
// Whether a core holds a skill for that place that the pet does not have yet.
bool IsOffered(const Data::PetSkillCoreItemData& core, const PetData& pet, int place);

// What the pet's new skill will be called; a core has a name of its own.
std::string SkillNameOf(const Data::ItemDataBase& candidate);

// What a core asks of the pet that takes it: species, race, element, grade, rank of growth, level.
enum CoreCondition { SPECIES, RACE, ELEMENT, GRADE, RANK, LEVEL, CONDITIONS };
using MetConditions = std::array<bool, CONDITIONS>;
using GrowthRanks = OrderedMap<int, JsonData::PetPotenGradeData>;
MetConditions ConditionsMet(const PetData& pet, const Data::PetSkillCoreItemData& core,
                            const GrowthRanks& ranks);
// All of them.
bool ConditionCheck(const PetData& pet, const Data::PetSkillCoreItemData& core, const GrowthRanks& ranks);
// The model of somebody who can take it: the species that it names, one of these pets, or else any species of
// its kind; 0: there is none.
int ModelOfLearner(const Data::PetSkillCoreItemData& core,
                   const OrderedMap<int64_t, std::shared_ptr<PetData>>& pets,
                   const OrderedMap<int, JsonData::PetTableData>& species, const GrowthRanks& ranks);
