#include "sandbox/game/rules/creatures.h"

#include <algorithm>
#include <vector>

#include "core/global/global_data.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "sandbox/game/rules/decks.h"
#include "sandbox/game/visit.h"

namespace {

using namespace JsonData;

RowRef<PetTableData> Species(const GameVisit& visit, int species) {
    return Need(FindRow(visit.tables._PetTable, &PetTable::pettable, species), "species");
}

template <class Pet>
void Roll(GameVisit& visit, Pet& pet) {
    for (int* value : {&pet.STRJ, &pet.AGIJ, &pet.ITLJ, &pet.DEFJ, &pet.CONJ}) *value = visit.Roll(0, 100);
}

int Potency(GameVisit& visit, int grade, bool isTrained = false) {
    const auto limits =
        FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::petskillvaluemax, grade);
    if (!limits) return 1000;
    return visit.Roll(limits->m_nskillvaluemin,
                      isTrained ? limits->m_nskillvaluetmax : limits->m_nskillvaluemax);
}

void SetSpecies(GameVisit& visit, P_PET_LIST_INFO& pet, int species) {
    const auto row = Species(visit, species);
    pet.sidx = species;
    pet.grade = row->m_bpetgrade;
    pet.attr1 = row->m_bpetelemental1;
    pet.attr2 = row->m_bpetelemental2;
    pet.lv = 1;
    pet.exp = 0;
}

}  // namespace

SkillSlot SlotOf(P_PET_LIST_INFO& pet, int slot) {
    switch (slot) {
        case 1:
            return {pet.SKILL1, pet.SKILL1_ENCHANT, pet.NSV1, pet.NSV2, pet.T_SKILL1, pet.T_NSV1, pet.T_NSV2};
        case 2:
            return {pet.SKILL2, pet.SKILL2_ENCHANT, pet.ASV1, pet.ASV2, pet.T_SKILL2, pet.T_ASV1, pet.T_ASV2};
        case 3:
            return {pet.SKILL3, pet.SKILL3_ENCHANT, pet.PSV1, pet.PSV2, pet.T_SKILL3, pet.T_PSV1, pet.T_PSV2};
        default:
            Refuse("a pet has three skills");
    }
}

void RollGrowth(GameVisit& visit, P_PET_LIST_INFO& pet) {
    Roll(visit, pet);
}
void RollGrowth(GameVisit& visit, TutoPetInfo& pet) {
    Roll(visit, pet);
}

void RollSkill(GameVisit& visit, P_PET_LIST_INFO& pet, int slot, bool isTrained) {
    SkillSlot skill = SlotOf(pet, slot);
    skill.value1 = Potency(visit, pet.grade, isTrained);
    skill.value2 = Potency(visit, pet.grade, isTrained);
}

void RollCandidates(GameVisit& visit, P_PET_LIST_INFO& pet) {
    const auto row =
        Need(FindRow(visit.tables._TraningTable, &TrainingTable::PetSkillChange, pet.sidx), "list of skills");
    int slot = 0;
    for (const auto* skills : {&row->nPetNormalSkill, &row->nPetActiveSkill, &row->nPetPassiveSkill}) {
        SkillSlot skill = SlotOf(pet, ++slot);
        std::vector<int> others = *skills;
        std::erase(others, skill.skill);
        skill.newSkill = visit.PickOne(others.empty() ? *skills : others);
        skill.newValue1 = Potency(visit, pet.grade);
        skill.newValue2 = Potency(visit, pet.grade);
    }
}

cgroth_info GrowthOf(const GameVisit& visit, const P_PET_LIST_INFO& pet) {
    return GrowthOf(*Species(visit, pet.sidx), GrowthRates(pet), pet.lv);
}

bool HasRoomForPet(const GameVisit& visit) {
    const auto limit = FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::OperConfig,
                               std::string_view("MAX_PET"));
    return !limit || visit.me.pets.size() < static_cast<size_t>(limit->nValue);
}

P_PET_LIST_INFO& NewPet(GameVisit& visit, int species) {
    const auto row = Species(visit, species);
    P_PET_LIST_INFO& pet = visit.me.pets.emplace_back();
    pet.idx = visit.NewIdx();
    pet.cidx = visit.me.user.cidx;
    pet.nGhostPoint = Data::GlobalData::MAX_GHOSTPOINT;
    SetSpecies(visit, pet, species);
    RollGrowth(visit, pet);
    pet.SKILL1 = row->m_npetskill1;
    pet.SKILL2 = row->m_npetskill2;
    pet.SKILL3 = row->m_npetskill3;
    for (int slot = 1; slot <= 3; ++slot) RollSkill(visit, pet, slot);
    return pet;
}

void ChangeSpecies(GameVisit& visit, P_PET_LIST_INFO& pet, int species) {
    SetSpecies(visit, pet, species);
    RollCandidates(visit, pet);
}

bool IsInDeck(const GameVisit& visit, int64_t pet) {
    return std::ranges::any_of(visit.me.decks, [&](const P_DECK_LIST_INFO& deck) {
        return std::ranges::any_of(DECK_PLACES,
                                   [&](const DeckPlace& place) { return deck.*place.pet == pet; });
    });
}

void RemovePet(GameVisit& visit, int64_t pet) {
    std::erase_if(visit.me.pets, [&](const auto& each) { return each.idx == pet; });
    std::erase_if(visit.me.bag.pet_item, [&](const auto& each) { return each.pidx == pet; });
    if (visit.me.user.main_pet_idx == pet) visit.me.user.main_pet_idx = 0;
}
