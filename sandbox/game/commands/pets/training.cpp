// The training hall: skills of pets are reinforced, trained and changed.

#include <algorithm>

#include "core/global/global_data.h"
#include "data/growth/training.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/skills.h"
#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "net/commands/pet.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;

constexpr int MOST_REINFORCED = Data::GlobalData::MAX_SKILL_ENCHANT_LEVEL;
constexpr int UNTRAINED = 1000;  // potency of a skill that was changed

// What a training in strength comes to, by a roll out of 100.
struct TrainingResult {
    int upTo;
    int levels;
    bool isGreat;
};
constexpr TrainingResult TRAINING_RESULTS[] = {{10, 2, true}, {65, 1, false}, {95, 0, false}, {100, 0, true}};

// Pays one training with the material that the player chose.
StackItem PayTraining(GameVisit& visit, const RowRef<TrainingCost>& cost, int chosen) {
    Need(cost, "training");
    if (chosen == 0 || (chosen != cost->m_npointtoidx1 && chosen != cost->m_npointtoidx2))
        Refuse("this material does not help");
    visit.Pay(cost->m_btitemtype, cost->m_nneedmoney);
    return visit.Take(chosen, chosen == cost->m_npointtoidx1 ? cost->m_npointcnt1 : cost->m_npointcnt2);
}

P_SET_PET_SKILL_ENCHANT_RESULT Reinforce(GameVisit& visit, const P_SET_PET_SKILL_ENCHANT& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    SkillSlot skill = SlotOf(pet, ask.target_seq);
    if (skill.skill == 0) Refuse("there is no skill");
    if (skill.enchant >= MOST_REINFORCED) Refuse("it is reinforced to the full");
    const StackItem material = PayTraining(
        visit, FindRow(visit.tables._TraningTable, &TrainingTable::petperenchant, pet.sidx), ask.mat_sidx);
    const int roll = visit.Roll(1, 100);
    const TrainingResult& outcome = *std::ranges::find_if(
        TRAINING_RESULTS, [&](const TrainingResult& each) { return roll <= each.upTo; });
    skill.enchant = std::clamp(skill.enchant + outcome.levels, 0, MOST_REINFORCED);
    return {outcome.isGreat, outcome.levels > 0, pet, material, visit.me.user};
}

// Both talents are rolled anew. The better pair stays, never one of each.
void TrainSkill(GameVisit& visit, P_PET_LIST_INFO& pet, int slot, const PetSkillBookData& book) {
    const auto skill = Need(FindRow(visit.tables._Skills, &Skills::skill, book.m_npointtoidx), "skill");
    const SkillSlot now = SlotOf(pet, slot);
    const Talents before{now.value1, now.value2};
    RollSkill(visit, pet, slot, true);
    if (IsGain(*skill, *visit.tables._SkillRoles, before, {now.value1, now.value2})) return;
    now.value1 = before[0];
    now.value2 = before[1];
}

P_SET_PET_SKILL_TRAINING_RESULT Train(GameVisit& visit, const P_SET_PET_SKILL_TRAINING& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto book = Need(
        FindRow(visit.tables._SkillBookTable, &SkillBookTable::petskillbook, ask.skill_sidx), "pet skill");
    if (book->m_breinforce != 1) Refuse("this skill cannot be trained");
    const SkillSlot skill = SlotOf(pet, ask.target_seq);
    if (skill.skill != ask.skill_sidx) Refuse("the pet has another skill there");
    if (IsFullyTrained(skill.skill, {skill.value1, skill.value2}, pet.grade, visit.tables))
        Refuse("it is trained to the full");
    const StackItem material = PayTraining(
        visit, FindRow(visit.tables._TraningTable, &TrainingTable::petskillvalueenchant, pet.sidx),
        ask.mat_sidx);
    TrainSkill(visit, pet, ask.target_seq, *book);
    Remember(visit, GuildUI::QuestTrigger::TRAININGCNT);
    return {pet, material, visit.me.user};
}

// The price of a change, and the new skill in the place of its kind (0 normal, 1 active, 2 passive). How
// often a skill is used belongs to the place.
P_SET_EQUIP_SKILL_CORE_RESULT Change(GameVisit& visit, P_PET_LIST_INFO& pet, int kind, int book) {
    const auto price = Need(
        FindRow(visit.tables._TraningTable, &TrainingTable::PetSkillChangeConfig, pet.grade), "skill change");
    const auto stack = visit.PayWith(price->nItemType, price->nItemIdx, price->nItemCnt);
    SkillSlot skill = SlotOf(pet, kind + 1);
    skill.skill = book;
    skill.value1 = skill.value2 = UNTRAINED;
    return {pet, stack, visit.me.user};
}

P_SET_SKILL_TRAIN_CHANGE_RESULT ChangeSkill(GameVisit& visit, const P_SET_SKILL_TRAIN_CHANGE& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto choices =
        Need(FindRow(visit.tables._TraningTable, &TrainingTable::PetSkillChange, pet.sidx), "skill change");
    if (ask.skill_type < 0 || ask.skill_type > 2) Refuse("there are three kinds of skills");
    const std::vector<int>* const lists[] = {&choices->nPetNormalSkill, &choices->nPetActiveSkill,
                                             &choices->nPetPassiveSkill};
    if (std::ranges::count(*lists[ask.skill_type], ask.skill_sidx) == 0)
        Refuse("this species does not learn it");
    return {Change(visit, pet, ask.skill_type, ask.skill_sidx)};
}

// What the core asks of a pet. One that names a species asks for no element and no growth.
bool Fits(const GameVisit& visit, const P_PET_LIST_INFO& pet, const PetSkillCoreItem& core) {
    PsConditionJson wanted;
    const auto species = FindRow(visit.tables._PetTable, &PetTable::pettable, pet.sidx);
    if (!species || !ReadJson(core.ps_condition, wanted)) return false;
    const auto rank = wanted.nPetStat > 0 && wanted.nPetStat <= 5
                          ? FindRow(visit.tables._GlobalConfigureTable, &GlobalConfigureTable::PetPotenGrade,
                                    wanted.nPetPotenGrade)
                          : nullptr;
    auto matches = [](int want, auto... has) { return want == 0 || ((want == has) || ...); };
    const bool isForOne = wanted.pet_sidx != 0;
    return matches(wanted.pet_sidx, pet.sidx) && matches(wanted.m_brace, species->m_brace) &&
           (isForOne ||
            matches(wanted.m_bpetelemental1, species->m_bpetelemental1, species->m_bpetelemental2)) &&
           species->m_bpetgrade >= wanted.m_bpetgrade && pet.lv >= wanted.nPetLv &&
           (!rank || isForOne ||
            GrowthOf(visit, pet).ratio.at(static_cast<size_t>(wanted.nPetStat - 1)) >= rank->nPotenValue);
}

P_SET_EQUIP_SKILL_CORE_RESULT FitCore(GameVisit& visit, const P_SET_EQUIP_SKILL_CORE& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const PetSkillCoreItem& core = visit.Core(ask.skill_core_idx);
    const auto row =
        Need(FindRow(visit.tables._SkillBookTable, &SkillBookTable::SkillCore, core.sidx), "core");
    if (!Fits(visit, pet, core)) Refuse("the core is for another pet");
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
