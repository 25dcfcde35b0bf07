// The altar: creatures hatch, evolve, are born again and turn into others.

#include <algorithm>

#include "data/growth/altars.h"
#include "data/growth/evolution.h"
#include "data/growth/hatching.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/static_tables.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/rules/creatures.h"
#include "sandbox/game/rules/gifts.h"
#include "sandbox/game/rules/hatch_points.h"
#include "sandbox/game/rules/quests.h"

namespace {

using namespace JsonData;

constexpr int64_t GRACE = 2;  // seconds by which a client's clock may be ahead

// --- Hatching ---

RowRef<HatchingStoneItemData> Stone(const GameVisit& visit, int row) {
    return Need(FindRow(visit.tables._HatchTable, &HatchTable::hatchingstoneitem, row), "moonstone");
}
RowRef<HatchConfigData> HatchRules(const GameVisit& visit, int stone) {
    return OrEmpty(
        FindRow(visit.tables._HatchTable, &HatchTable::hatchconfig, Stone(visit, stone)->m_btitemgrade));
}

// All of a grade are equally likely, and nobody comes twice before the others have been.
int NextToHatch(GameVisit& visit, int grade) {
    std::vector<int>& hatched = visit.me.hatched;
    const std::vector<int> all = Hatching::SpeciesOf(visit.tables, grade);
    std::vector<int> left = all;
    std::erase_if(left, [&](int species) { return std::ranges::count(hatched, species) > 0; });
    if (left.empty()) {
        std::erase_if(hatched, [&](int species) { return std::ranges::count(all, species) > 0; });
        left = all;
    }
    return hatched.emplace_back(visit.PickOne(left));
}

P_PET_LIST_INFO Hatch(GameVisit& visit, int stone) {
    Remember(visit, GuildUI::QuestTrigger::HATCHCOMPLETECNT);
    if (const auto sure = FindRow(visit.tables._HatchTable, &HatchTable::musthatchtable, stone))
        return NewPet(visit, sure->m_npetidx);
    // One that has left its table since was laid into the nest all the same.
    const auto row = OrEmpty(FindRow(visit.tables._HatchTable, &HatchTable::hatchingstoneitem, stone));
    return NewPet(visit, NextToHatch(visit, std::max(row->m_btitemgrade, 1)));
}

HatchInfo WithTimeLeft(const GameVisit& visit, HatchInfo hatch) {
    hatch.left_time = static_cast<int>(std::max<int64_t>(hatch.finish_time - visit.now, 0));
    return hatch;
}

P_HATCHER_LIST_RESULT ListHatches(GameVisit& visit, const P_HATCHER_LIST&) {
    P_HATCHER_LIST_RESULT result;
    for (const HatchInfo& hatch : visit.me.hatches) result.info.push_back(WithTimeLeft(visit, hatch));
    return result;
}

P_SET_HATCHER_RESULT StartHatch(GameVisit& visit, const P_SET_HATCHER& ask) {
    const int stone = static_cast<int>(ask.hatch_stone_idx);
    const auto rules = HatchRules(visit, stone);
    auto& hatches = visit.me.hatches;
    if (ask.hatcher_num < 1 || ask.hatcher_num > visit.me.user.incubator) Refuse("this slot is locked");
    const bool isAtOnce = ask.type == P_SET_HATCHER::HATCH_TYPE::TICKET;  // that takes no slot
    if (!isAtOnce && std::ranges::count(hatches, ask.hatcher_num, &HatchInfo::hatcher_num) > 0)
        Refuse("something hatches there");
    if (!HasRoomForPet(visit)) Refuse("the roster is full");

    P_SET_HATCHER_RESULT result{.hatcher_num = ask.hatcher_num, .hatch_stone_info = visit.Take(stone, 1)};
    if (isAtOnce) {
        result.hatch_ticket_info = visit.Take(HATCH_TICKET_ITEM_INDEX, rules->m_bthatchticket);
        result.pet_info = Hatch(visit, stone);
    } else {
        hatches.push_back({.cidx = visit.me.user.cidx,
                           .hatcher_num = ask.hatcher_num,
                           .total_time = rules->m_nhatchtime,
                           .finish_time = visit.now + rules->m_nhatchtime,
                           .hatchstone_item_idx = stone});
        result.hatch = WithTimeLeft(visit, hatches.back());
    }
    CountHatch(visit);
    result.hatcher_points = visit.me.hatchPoints;
    return result;
}

P_SET_HATCHER_COMPLETE_RESULT EndHatch(GameVisit& visit, const P_SET_HATCHER_COMPLETE& ask) {
    auto& hatches = visit.me.hatches;
    const auto hatch = std::ranges::find(hatches, ask.hatcher_num, &HatchInfo::hatcher_num);
    if (hatch == hatches.end()) Refuse("nothing hatches there");
    const int64_t left = hatch->finish_time - visit.now;
    if (ask.type == P_SET_HATCHER_COMPLETE::HATCH_TYPE::CRYSTAL)
        visit.Pay(HatchRules(visit, hatch->hatchstone_item_idx)->m_bhatchmoneytype,
                  std::max<int64_t>(left / 60 + 1, 0));
    else if (left > GRACE)
        Refuse("it is not yet time");
    const int stone = hatch->hatchstone_item_idx;
    hatches.erase(hatch);
    const P_PET_LIST_INFO pet = Hatch(visit, stone);
    return {visit.me.user, HatchInfo{.cidx = visit.me.user.cidx, .hatcher_num = ask.hatcher_num}, pet};
}

P_USER_HATCH_UNLOCK_RESULT UnlockSlot(GameVisit& visit, const P_USER_HATCH_UNLOCK& ask) {
    if (ask.cur_cnt != visit.me.user.incubator) Refuse("there are other slots than the client thinks");
    const auto slot = Need(
        FindRow(visit.tables._HatchTable, &HatchTable::hatchunlock, visit.me.user.incubator + 1), "slot");
    visit.Pay(slot->m_btincubatorunlockmoneytype, slot->m_btincubatorunlockmoney);
    ++visit.me.user.incubator;
    return {{visit.me.user}};
}

P_GET_HATCHER_POINTS_INFO_RESULT ListPoints(GameVisit& visit, const P_GET_HATCHER_POINTS_INFO&) {
    return {HatchPoints(visit)};
}

P_HATCHER_POINTS_REWARD_RESULT RewardPoints(GameVisit& visit, const P_HATCHER_POINTS_REWARD& ask) {
    const auto event =
        Need(FindRow(visit.tables._HatchTable, &HatchTable::HatchPointGroup, ask.group_idx), "event");
    if (!IsRunning(visit, *event)) Refuse("the event is over");
    auto& all = HatchPoints(visit);
    HatcherPointsInfo& points = *std::ranges::find(all, ask.group_idx, &HatcherPointsInfo::hr_group);
    if (event->nRepeatCnt >= 0 && points.hr_reward_cnt >= event->nRepeatCnt) Refuse("all gifts are taken");
    if (points.hr_point < event->nMaxPoint) Refuse("there are not enough points");
    points.hr_point -= event->nMaxPoint;
    ++points.hr_reward_cnt;
    visit.Mail(MailKind::Altar, {{.sidx = HATCH_EVENT_GOODS, .cnt = 1}});
    return {points};
}

// --- Growing ---

void NeedSoul(P_PET_LIST_INFO& pet, int least) {
    if (pet.nGhostPoint < least) Refuse("its soul is too weak", ERR_NOT_ENOUGH_GHOSTPOINT);
}

void NeedLevel(const P_PET_LIST_INFO& pet, int least) {
    if (pet.lv < least) Refuse("it is too young", ERR_PET_NOT_ENOUGH_LEVEL);
}

void NeedFreedom(const GameVisit& visit, const P_PET_LIST_INFO& pet) {
    if (IsInDeck(visit, pet.idx)) Refuse("it stands in a deck", ERR_INCLUDE_DECK);
}

// Else the ones that it was offered last would be lost.
void NeedChosenSkills(const P_PET_LIST_INFO& pet) {
    if (pet.status != 0) Refuse("its new skills are still to be chosen");
}

// One of two materials, as the player chose.
StackItem TakeEither(GameVisit& visit, int chosen, int first, int firstCount, int second, int secondCount) {
    if (chosen == 0 || (chosen != first && chosen != second)) Refuse("this material does not help");
    return visit.Take(chosen, chosen == first ? firstCount : secondCount);
}

P_SET_PET_REBIRTH_RESULT Rebirth(GameVisit& visit, const P_SET_PET_REBIRTH& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto rules =
        Need(FindRow(visit.tables._AltarTable, &Altartable::rebirthconfig, pet.grade), "rebirth");
    const auto price =
        Need(FindRow(visit.tables._AltarTable, &Altartable::petrebirthtable, pet.sidx), "rebirth");
    NeedFreedom(visit, pet);
    NeedLevel(pet, rules->m_brebirthneedlevel);
    NeedSoul(pet, rules->m_nrebirthneedghostpoint);
    visit.Pay(rules->m_btitemtype, rules->m_nneedmoney);
    const StackItem material = TakeEither(visit, ask.mtlIdx, price->m_npointtoidx1, price->m_npointcnt1,
                                          price->m_npointtoidx2, price->m_npointcnt2);
    RollGrowth(visit, pet);
    pet.lv = 1;
    pet.exp = 0;
    pet.nGhostPoint -= rules->m_nrebirthneedghostpoint;
    return {pet, material, visit.me.user};
}

P_SET_PET_EVOLUTION_RESULT Evolve(GameVisit& visit, const P_SET_PET_EVOLUTION& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto rules = OrEmpty(FindRow(visit.tables._AltarTable, &Altartable::evolutionconfig, pet.grade));
    const auto row =
        Need(FindRow(visit.tables._AltarTable, &Altartable::petevolutiontable, pet.sidx), "evolution");
    if (row->m_nevolutionsuccessidx1 == 0) Refuse("this is its last form");
    NeedFreedom(visit, pet);
    NeedChosenSkills(pet);
    NeedLevel(pet, rules->m_bevolutionuselevel);
    NeedSoul(pet, rules->m_nneedghostpoint);
    if (GrowthOf(visit, pet).GetAVGRankByInt() < rules->m_nneedpotential)
        Refuse("it grows too little", ERR_PET_NOT_ENOUGH_JAM);
    visit.Pay(rules->m_btitemtype, rules->m_nneedmoney);
    std::vector<StackItem> materials = {TakeEither(visit, ask.mtlIdx, row->m_npointtoidx1_1,
                                                   row->m_npointcnt1_1, row->m_npointtoidx1_2,
                                                   row->m_npointcnt1_2)};
    if (row->m_npointtoidx2_1 > 0)
        materials.push_back(visit.Take(row->m_npointtoidx2_1, row->m_npointcnt2_1));

    // Every failure makes the next attempt a fifth more likely.
    const int chance = (100000 - row->m_evolutionfaillper) / 5 * (5 + pet.Revise);
    const bool isSuccess = visit.Happens(chance);
    pet.nGhostPoint -= rules->m_nneedghostpoint;
    if (isSuccess) {
        Remember(visit, GuildUI::QuestTrigger::EVOLUTIONSUCCNT);
        const std::vector<int> forms = FormsOf(*row);
        ChangeSpecies(visit, pet, visit.PickOne(forms));
        pet.status = 1;
        pet.Revise = 0;
    } else {
        ++pet.Revise;
    }
    return {isSuccess, pet, materials, visit.me.user};
}

P_PET_VARIATION_RESULT Vary(GameVisit& visit, const P_PET_VARIATION& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    const auto rules = OrEmpty(FindRow(visit.tables._AltarTable, &Altartable::PetVariationConfig, 1));
    const auto choices =
        Need(FindRow(visit.tables._AltarTable, &Altartable::PetVariation, pet.sidx), "variation");
    const auto recipe =
        Need(FindRow(visit.tables._AltarTable, &Altartable::PetVariationIdx, ask.sel_sidx), "variation");
    if (std::ranges::count(choices->nPetVariationIdx, ask.sel_sidx) == 0)
        Refuse("it does not vary into that");
    NeedFreedom(visit, pet);
    NeedChosenSkills(pet);
    NeedSoul(pet, rules->nNeedGhostPoint);
    visit.Pay(rules->nItemType, rules->nBuyMoney);
    std::vector<StackItem> materials = {TakeEither(visit, ask.mat_sidx, recipe->nMaterialIdx1,
                                                   recipe->nItemCnt1, recipe->nMaterialIdx2,
                                                   recipe->nItemCnt2)};
    const std::pair<int, int> always[] = {{recipe->nNeedMaterial1, recipe->nNeedItemCnt1},
                                          {recipe->nNeedMaterial2, recipe->nNeedItemCnt2}};
    for (const auto& [row, count] : always)
        if (row > 0) materials.push_back(visit.Take(row, count));
    pet.nGhostPoint -= rules->nNeedGhostPoint;
    ChangeSpecies(visit, pet, recipe->nPetVariationIdx);
    pet.status = 4;
    return {pet, materials, visit.me.user};
}

// After an evolution or a variation: which of the new skills replace the old ones.
P_SET_PET_SKILL_RESULT KeepSkills(GameVisit& visit, const P_SET_PET_SKILL& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    if (pet.status == 0) Refuse("there are no new skills to choose from");
    for (int slot : ask.targetSkills) {
        SkillSlot skill = SlotOf(pet, slot);
        if (skill.newSkill == 0) continue;
        skill.skill = skill.newSkill;
        skill.value1 = skill.newValue1;
        skill.value2 = skill.newValue2;
    }
    for (int slot = 1; slot <= 3; ++slot) {
        SkillSlot skill = SlotOf(pet, slot);
        skill.newSkill = skill.newValue1 = skill.newValue2 = 0;
    }
    pet.status = 0;
    return {pet};
}

P_PET_REFILL_GHOST_RESULT RefillSoul(GameVisit& visit, const P_PET_REFILL_GHOST& ask) {
    P_PET_LIST_INFO& pet = visit.Pet(ask.pet_idx);
    if (pet.nGhostPoint >= Data::GlobalData::MAX_GHOSTPOINT) Refuse("its soul is full");
    pet.nGhostPoint = Data::GlobalData::MAX_GHOSTPOINT;
    return {pet.idx, pet.sidx, visit.Take(RECOVERY_ITEM_INDEX, 1)};
}

}  // namespace

const GameCommands ALTAR_COMMANDS{
    Command<&ListHatches>(), Command<&StartHatch>(),   Command<&EndHatch>(),   Command<&UnlockSlot>(),
    Command<&ListPoints>(),  Command<&RewardPoints>(), Command<&Rebirth>(),    Command<&Evolve>(),
    Command<&Vary>(),        Command<&KeepSkills>(),   Command<&RefillSoul>(),
};
