/*
 * Holds one pet or monster: its species row, its record, skills, worn gear and the stats derived
 * from them. Init takes over a record and looks up the rest; CalculateStatus then works out the
 * pet's own stats and CalculateEquipStatus what gear adds, which has to be repeated when either
 * changes. Gear, stats and the list of decks sit behind shared pointers, so a copied PetData
 * shares them until they are replaced. Other methods take the pet out of the user's decks,
 * remember its places and put it back.
 */
#include "data/model/pets/pet_data.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/model/items/equip_item_data.h"
#include "data/model/pets/attack_power.h"
#include "data/model/pets/decks.h"
#include "data/model/pets/experience.h"
#include "data/model/user_data.h"
#include "data/stats/battle_context.h"
#include "data/stats/equip_states.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/number.h"
#include "engine/text/format.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "signals/roster.h"

namespace {

using enum Data::Abilitys;
using Data::Abilitys;
using JsonData::SummonCfg;

// Of a battle, by grade from 1 and by race from 1.
constexpr std::vector<int> SummonCfg::* SUMMON_COSTS[] = {&SummonCfg::nNormalInc, &SummonCfg::nRareInc,
                                                          &SummonCfg::nSoleInc,   &SummonCfg::nHeroInc,
                                                          &SummonCfg::nLegendInc, &SummonCfg::nMythologyInc};
// Race 1 reads the first entry, so the order must match the numbers of the races.
constexpr float SummonCfg::* RACE_FACTORS[] = {
    &SummonCfg::fWolf,   &SummonCfg::fDog,   &SummonCfg::fFox,   &SummonCfg::fShellFish,
    &SummonCfg::fDragon, &SummonCfg::fTiger, &SummonCfg::fBear,  &SummonCfg::fLeopard,
    &SummonCfg::fPisces, &SummonCfg::fBirds, &SummonCfg::fFairy, &SummonCfg::fAlligator,
    &SummonCfg::fPlant,  &SummonCfg::fHorse, &SummonCfg::fCow,   &SummonCfg::fPig,
    &SummonCfg::fGolem,  &SummonCfg::fDemon};

// How often a skill goes off, out of GlobalData::MAX_RATE.
int SkillRate(const pet_skill_info& skill) {
    const DataManager& tables = DataManager::Instance();
    const auto book =
        FindRow(tables._SkillBookTable, &JsonData::SkillBookTable::petskillbook, skill.skill_idx);
    if (!book) return 0;
    const auto more =
        skill.enchant > 0
            ? FindRow(tables._TraningTable, &JsonData::TrainingTable::petPerEinchentChance, skill.enchant - 1)
            : nullptr;
    return book->m_nskillrate + (more ? more->m_nincrease : 0);
}

// A tab that the server does not take is as it was before.
void SendTab(const std::string& field, const std::string& name,
             const std::shared_ptr<Data::sentry_slots>& tab, const Data::sentry_slots& before) {
    // Holds the tab by shared pointer and its former state by value, so both are still there when
    // a refusal arrives after the caller has returned.
    const HttpRefusal restore = [tab, before] {
        *tab = before;
        PetInfoBottomSignals::RefreshPetInfo.Raise();
    };
    HttpManager::SendPost(P_SET_PET_DECK{Decks::ToRecord(field, name, *tab)}, LoadingOption::Full, {},
                          restore);
}

}  // namespace

PetData::PetData()
    : petTableData(EmptyRow<JsonData::PetTableData>()),
      petInfo(std::make_shared<pet_info>()),
      skill_normal(std::make_shared<pet_skill_info>()),
      skill_active(std::make_shared<pet_skill_info>()),
      skill_passive(std::make_shared<pet_skill_info>()),
      _EntryDeckList(std::make_shared<std::vector<EntryDeck>>()),
      equipItem_(std::make_shared<Equipment>()) {
    statesData = petInfo->states;
    equipStatesData = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    buffState = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    passiveState = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    // Each slot holds an item from the start. An empty one has this placeholder, so code that
    // walks the gear needs no test for null.
    equipItem_->fill(Data::EmptyItem<Data::EquipPetItemData>());
}

bool PetData::HasSpecies() const {
    return petTableData != EmptyRow<JsonData::PetTableData>();
}

int PetData::sarCost() const {
    return petTableData->m_bcoast;
}

// The last row only marks the end: 61 rows give 60.
int PetData::levelMax() const {
    const auto& table = DataManager::Instance()._ExpTable;
    return table ? static_cast<int>(table->exptable.size()) - 1 : 1;
}

Data::PetRace PetData::GetRace() const {
    return static_cast<Data::PetRace>(petTableData->m_brace);
}

void PetData::SetInfoFromPacket(const P_PET_LIST_INFO& info) {
    Init(std::make_shared<pet_info>(info), false);
}

// statesData and petInfo->states are one object, so what CalculateStatus writes shows in both.
void PetData::TestInit(std::shared_ptr<pet_info> pet) {
    petInfo = std::move(pet);
    statesData = petInfo->states;
}

// A monster keeps the species row it has, and its stats are not worked out here. If a pet's
// species is not found, the new record is already in place, but skills and stats stay as they
// were.
void PetData::Init(std::shared_ptr<pet_info> pet, bool isMonster) {
    TestInit(std::move(pet));
    this->isMonster = isMonster;
    if (!isMonster) {
        petTableData =
            OrEmpty(FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable, idx()));
        if (!HasSpecies()) {
            Log::Error("_PetTable 데이터를 찾을수 없습니다 - ", idx());
            return;
        }
        name = petTableData->m_strpetname;
        model_idx = petTableData->m_nmodelprefab;
        grade = petTableData->m_bpetgrade;
    }
    auto skill = [this](Data::SKILL_TYPE slot, int JsonData::PetTableData::* own) {
        const auto& info = petInfo->skills[static_cast<size_t>(slot)];
        if (info) return info;
        return std::make_shared<pet_skill_info>(pet_skill_info{petTableData.get()->*own, 0, 1, 1});
    };
    skill_normal = skill(Data::SKILL_TYPE::BASIC, &JsonData::PetTableData::m_npetskill1);
    skill_active = skill(Data::SKILL_TYPE::ACTIVE, &JsonData::PetTableData::m_npetskill2);
    skill_passive = skill(Data::SKILL_TYPE::PASSIVE, &JsonData::PetTableData::m_npetskill3);
    // Each slot gets itself back; what counts is that the active skill's rate is worked out on the
    // way.
    for (const auto& slot : {skill_normal, skill_active, skill_passive}) ChangeSkill(slot, 0);
    if (!isMonster) CalculateStatus();
}

// The slot is found by skill_idx, so this renews a skill the pet has and cannot bring in another.
// A changeType of 0 takes the whole info, 1 only the enchantment, 2 only the two values.
void PetData::ChangeSkill(const std::shared_ptr<pet_skill_info>& skillInfo, int changeType) {
    for (auto* slot : {&skill_normal, &skill_active, &skill_passive}) {
        if ((*slot)->skill_idx != skillInfo->skill_idx) continue;
        if (changeType == 0) {
            *slot = skillInfo;
        } else if (changeType == 1) {
            (*slot)->enchant = skillInfo->enchant;
        } else if (changeType == 2) {
            (*slot)->value1 = skillInfo->value1;
            (*slot)->value2 = skillInfo->value2;
        }
        // The rate depends on the skill and its enchantment alone, so type 2 leaves it as it is.
        if (slot == &skill_active && (changeType == 0 || changeType == 1))
            skill_active_rate = SkillRate(*skillInfo);
        return;
    }
    Log::Error("ChangeSkill Match Error.");
}

int PetData::GetSkillChance() const {
    return skill_active_rate / Data::GlobalData::STATUS_RATE + ToInt(Get(SAR));
}

void PetData::SetLevel(int level) {
    petInfo->wLV = level;
    CalculateStatus();
}

// StateOf reads the stats before any result is written back. Gear comes last because its gains are
// reckoned from the finished stats.
void PetData::CalculateStatus() {
    const CalcState all = StateOf(*statesData, level());
    for (const auto& [stat, field] : STAT_RESULTS) statesData->SetData(stat, all.*field);
    CalculateEquipStatus();
}

// The total is assigned into the existing object, so whoever shares equipStatesData sees it.
void PetData::CalculateEquipStatus() {
    EquipStates worn(*statesData, PET_GEAR);
    for (const auto& item : *equipItem_)
        if (item->UIdx() > 0)
            for (const common_states* line : item->RealStates()) worn.ItemToStat(*line);
    *equipStatesData = worn.Total(level());
}

void PetData::InitBattle(int rValue) {
    buffState = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    passiveState = std::make_shared<common_states>(DIC_TYPE::PET_STATES);
    CalculateEquipStatus();
    recoveryTValue = rValue;
    summonState = SummonState::None;
    StateBase::Init();
}

// Stays 0 outside a battle or when the grade has no pair of costs. With costs 20 and 2, level 15
// and a race factor of 1.5, it is 20 + 30 = 50, then 75.
void PetData::SetSummonMP() {
    summonState = SummonState::None;
    summonMP = 0;
    const SummonCfg* config = BattleContext::current ? BattleContext::current->summon : nullptr;
    if (!config) return;
    // A grade outside 1 to 6 costs as much as grade 1.
    const std::vector<int>& cost = config->*SUMMON_COSTS[grade >= 1 && grade <= 6 ? grade - 1 : 0];
    if (cost.size() < 2) return;
    const int race = static_cast<int>(GetRace());
    const bool hasRace = race >= 1 && race <= static_cast<int>(std::size(RACE_FACTORS));
    const float factor = hasRace ? config->*RACE_FACTORS[race - 1] : 1;
    summonMP = ToInt(cost[0] + double(cost[1]) * level());
    summonMP = ToInt((factor > 0 ? factor : 1) * static_cast<float>(summonMP));
}

// A total of 150 at a level that starts at 100 gives 50. The answer is 0 if the level has no row
// or the grade is outside 1 to 6.
int64_t PetData::GetExp() const {
    const auto row = FindRow(DataManager::Instance()._ExpTable, &JsonData::ExpTable::exptable, level());
    return row && grade >= 1 && grade <= 6 ? exp() - AccExp(*row, grade) : 0;
}

int PetData::GetSellPrice() const {
    // Multiplied as double so that the cube cannot overflow an int. Level 10 with fSellValue 0.5
    // and nSellMoney 100 sells for 600.
    const auto cube = static_cast<float>(double(level()) * level() * level());
    return ToInt(petTableData->fSellValue * cube + static_cast<float>(petTableData->nSellMoney));
}

float PetData::GetAttackPower() const {
    return AttackPower([this](Abilitys stat) { return GetOri(stat); });
}

// Tries the piece on a copy. The copy needs its own gear and gear stats first, or SetEquipItem
// would change this pet through the shared pointers.
float PetData::GetAttackPowerWith(std::shared_ptr<Data::EquipPetItemData> piece) const {
    PetData dressed = *this;
    dressed.equipItem_ = std::make_shared<Equipment>(*equipItem_);
    dressed.equipStatesData = std::make_shared<common_states>(*equipStatesData);
    const auto slot = piece->GetEquipSlot();
    dressed.SetEquipItem(slot, std::move(piece));
    return dressed.GetAttackPower();
}

float PetData::GetRate(Abilitys stat) const {
    return static_cast<float>(GetGrothValue(stat)) / Data::GlobalData::STAT_SCALE;
}
float PetData::GetTotalRate() const {
    return GetRate(STR) + GetRate(ITL) + GetRate(CON) + GetRate(AGI) + GetRate(DEF);
}

std::string PetData::GetStateString(Abilitys stat, std::string_view unit) const {
    if (!petInfo->states->Has(stat)) return "0";
    return Format("[FFB700]{0}{1}[-]", petInfo->states->GetData(stat) / Data::GlobalData::STAT_SCALE, unit);
}

std::shared_ptr<Data::EquipPetItemData> PetData::GetEquipItem(SummonerInfoUI::ITEM_SLOT slot) const {
    const auto place = static_cast<size_t>(slot);
    // An empty slot answers its placeholder; null comes only for a slot out of range.
    return place < equipItem_->size() ? (*equipItem_)[place] : nullptr;
}
void PetData::SetEquipItem(SummonerInfoUI::ITEM_SLOT slot, std::shared_ptr<Data::EquipPetItemData> item) {
    const auto place = static_cast<size_t>(slot);
    if (place >= equipItem_->size()) return;
    // Null takes the piece off. CalculateEquipStatus asks each item without testing for null, so
    // the placeholder has to stand in.
    if (!item) item = Data::EmptyItem<Data::EquipPetItemData>();
    (*equipItem_)[place] = std::move(item);
    CalculateEquipStatus();
}

// Shares gear and deck list with the former object, then works out what that gear adds to this
// one's stats.
void PetData::TakeOver(const PetData& former) {
    _EntryDeckList = former._EntryDeckList;
    equipItem_ = former.equipItem_;
    CalculateEquipStatus();
}

bool PetData::IsBoss() const {
    return monsterType == JsonData::Monster::BOSS;
}

bool PetData::isEntry() const {
    return Decks::Holds(Data::UserData::Instance()._DeckFields, uid());
}

// Each tab is copied before TakeOut, which wipes both the places to remember and the state to
// restore on a refusal. Species and level are kept so that ReturnToDecks can recognise the pet.
void PetData::removeEntry() {
    Data::LeftTeams left{.pet = uid(), .species = idx(), .level = level()};
    for (const auto& [field, tabs] : Data::UserData::Instance()._DeckFields)
        for (const auto& [name, tab] : tabs.deck) {
            const Data::sentry_slots before = *tab;
            if (!Decks::TakeOut(*tab, uid())) continue;
            SendTab(field, name, tab, before);
            for (const auto& [key, slot] : before.slots)
                if (slot.m_petIdx == uid())
                    left.places.push_back({field, name, slot.m_bSlotNum, slot.m_bEntry});
        }
    Data::GlobalData::Instance()->Change(&Data::AppData::leftTeams, left);
}

void PetData::ReturnToDecks() {
    const Data::LeftTeams left = Data::GlobalData::Instance()->appData.leftTeams;
    if (left.pet == 0) return;
    const Data::UserData& user = Data::UserData::Instance();
    const auto pet = user.GetPetData(left.pet);
    // A pet with that uid but another species or a lower level is not put back; the request below
    // is sent all the same, and its callback forgets the places.
    if (pet && pet->idx() == left.species && pet->level() >= left.level)
        for (const auto& [field, name, slot, entry] : left.places) {
            const auto tab = Decks::Find(user._DeckFields, field, name);
            if (!tab || !user.CouldJoin(*tab, *pet)) continue;
            const Data::sentry_slots before = *tab;
            if (Decks::PutBack(*tab, {slot, entry, left.pet})) SendTab(field, name, tab, before);
        }
    // Once the servers know.
    HttpManager::SendPost({.callback = [](const std::string&) { StayOutOfDecks(); }});
    PetInfoBottomSignals::RefreshPetInfo.Raise();
}

void PetData::StayOutOfDecks() {
    Data::GlobalData::Instance()->Change(&Data::AppData::leftTeams, Data::LeftTeams());
}

void PetData::AddEntryDeck(std::string field, std::string tab, std::string slot) {
    _EntryDeckList->push_back({std::move(field), std::move(tab), std::move(slot)});
}
void PetData::RemoveEntryDeck(const std::string& field, const std::string& tab, const std::string& slot) {
    // AddEntryDeck lets duplicates in, and this takes out the first equal entry only.
    const auto found = std::ranges::find(*_EntryDeckList, EntryDeck{field, tab, slot});
    if (found != _EntryDeckList->end()) _EntryDeckList->erase(found);
}

// Relies on the order of Abilitys: whatever stands from CRI to SAR counts as a percentage, so a
// stat inserted there becomes one, too. PET_GEAR hands this test to the gear calculation.
bool PetData::isPercentAbility(Abilitys stat) {
    return (stat >= CRI && stat <= SAR) || stat == RMP;
}
