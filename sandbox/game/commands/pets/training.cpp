// The training hall: skills of pets are reinforced, trained and changed.

#include <algorithm>

#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "net/commands/pet.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"

namespace {

using namespace JsonData;

constexpr int MOST_ENCHANT = 20;
constexpr int GREAT_CHANCE = 10000, SUCCESS_CHANCE = 60000;

// Pays one training with the material that the player chose.
StackItem PayTraining(GameVisit& visit, const RowRef<TrainingCost>& cost, int chosen) {
    if (!cost || chosen == 0 || (chosen != cost->m_npointtoidx1 && chosen != cost->m_npointtoidx2)) Refuse();
    visit.Pay(cost->m_btitemtype, cost->m_nneedmoney);
    return visit.Take(chosen, chosen == cost->m_npointtoidx1 ? cost->m_npointcnt1 : cost->m_npointcnt2);
}

P_SET_PET_SKILL_ENCHANT_RESULT Reinforce(GameVisit& visit, const P_SET_PET_SKILL_ENCHANT& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    SkillSlot skill = SlotOf(pet, ask.target_seq);
    if (skill.skill == 0 || skill.enchant >= MOST_ENCHANT) Refuse();
    const StackItem material = PayTraining(
        visit, FindRow(visit.tables._TraningTable, &TrainingTable::petperenchant, pet.sidx), ask.mat_sidx);
    const bool isGreat = visit.Happens(GREAT_CHANCE);
    const bool isSuccess = isGreat || visit.Happens(SUCCESS_CHANCE);
    skill.enchant = std::min(skill.enchant + isSuccess + isGreat, MOST_ENCHANT);
    return {isGreat, isSuccess, pet, material, visit.me.user};
}

P_SET_PET_SKILL_TRAINING_RESULT Train(GameVisit& visit, const P_SET_PET_SKILL_TRAINING& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto book = FindRow(visit.tables._SkillBookTable, &SkillBookTable::petskillbook, ask.skill_sidx);
    if (!book || book->m_breinforce != 1 || SlotOf(pet, ask.target_seq).skill != ask.skill_sidx) Refuse();
    const StackItem material = PayTraining(
        visit, FindRow(visit.tables._TraningTable, &TrainingTable::petskillvalueenchant, pet.sidx),
        ask.mat_sidx);
    RollSkill(visit, pet, ask.target_seq, true);
    return {pet, material, visit.me.user};
}

// The price of a change, and the new skill in the place of its kind (0 normal, 1 active, 2 passive).
P_SET_EQUIP_SKILL_CORE_RESULT Change(GameVisit& visit, P_PET_LIST_INFO& pet, int kind, int book) {
    const auto price = FindRow(visit.tables._TraningTable, &TrainingTable::PetSkillChangeConfig, pet.grade);
    if (!price) Refuse();
    const auto stack = visit.PayWith(price->nItemType, price->nItemIdx, price->nItemCnt);
    SkillSlot skill = SlotOf(pet, kind + 1);
    skill.skill = book;
    skill.enchant = 0;
    RollSkill(visit, pet, kind + 1);
    return {pet, stack, visit.me.user};
}

P_SET_SKILL_TRAIN_CHANGE_RESULT ChangeSkill(GameVisit& visit, const P_SET_SKILL_TRAIN_CHANGE& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto choices = FindRow(visit.tables._TraningTable, &TrainingTable::PetSkillChange, pet.sidx);
    if (!choices || ask.skill_type < 0 || ask.skill_type > 2) Refuse();
    const std::vector<int>* const lists[] = {&choices->nPetNormalSkill, &choices->nPetActiveSkill,
                                             &choices->nPetPassiveSkill};
    if (std::ranges::count(*lists[ask.skill_type], ask.skill_sidx) == 0) Refuse();
    return {Change(visit, pet, ask.skill_type, ask.skill_sidx)};
}

// The rank of the stat's growth is left to the client, which alone works it out.
bool Fits(const GameVisit& visit, const P_PET_LIST_INFO& pet, const PetSkillCoreItem& core) {
    PsConditionJson wanted;
    const auto species = FindRow(visit.tables._PetTable, &PetTable::pettable, pet.sidx);
    if (!species || !ReadJson(core.ps_condition, wanted)) return false;
    auto matches = [](int want, auto... has) { return want == 0 || ((want == has) || ...); };
    return matches(wanted.pet_sidx, pet.sidx) && matches(wanted.m_brace, species->m_brace) &&
           matches(wanted.m_bpetelemental1, species->m_bpetelemental1, species->m_bpetelemental2) &&
           pet.grade >= wanted.m_bpetgrade && pet.lv >= wanted.nPetLv;
}

P_SET_EQUIP_SKILL_CORE_RESULT FitCore(GameVisit& visit, const P_SET_EQUIP_SKILL_CORE& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const PetSkillCoreItem& core = visit.Core(ask.skill_core_idx);
    const auto row = FindRow(visit.tables._SkillBookTable, &SkillBookTable::SkillCore, core.sidx);
    if (!row || !Fits(visit, pet, core)) Refuse();
    std::erase_if(visit.me.bag.pet_skill_core,
                  [&](const auto& each) { return each.idx == ask.skill_core_idx; });
    return Change(visit, pet, row->m_nskilltype, row->m_npointtoidx);
}

}  // namespace

const GameCommands TRAINING_COMMANDS{
    Command<&Reinforce>(),
    Command<&Train>(),
    Command<&ChangeSkill>(),
    Command<&FitCore>(),
};
