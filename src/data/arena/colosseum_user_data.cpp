/*
 * Builds an arena opponent in the form that a battle needs, from a server answer or, for a bot,
 * from table rows. Both ways start from the default constructor, set the summoner's looks and
 * stats, then fill petList and go on to the setters. Order matters: pet equipment finds its pet in
 * petList, and a bot's deck raises a level in guildSkillData, so both must be filled before.
 * FromBot writes its pets and weapon as server records, so that they take the same path as a
 * player's.
 */
#include "data/arena/colosseum_user_data.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/arena.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "engine/number.h"
#include "engine/text/utf8.h"

namespace Colosseum {

namespace {

using namespace Data;
using enum Abilitys;

constexpr int STATUS_RATE = GlobalData::STATUS_RATE;
constexpr int BOT_SKILL_VALUE = 1100;
constexpr int BOT_AREA_SKILL_LEVEL = 5;

// Chances and the like, which the tables of both name alike.
template <class Row>
void SetSpecialStats(common_states& states, const Row& row) {
    const std::pair<Abilitys, int> stats[] = {{CRI, row.nCriticalRate},    {CRD, row.nCriticalDamage},
                                              {DFP, row.nDefencePiercing}, {EFR, row.nRegist},
                                              {REP, row.nRegistPiercing},  {HIT, row.nHitRate},
                                              {DOG, row.nDodgeRate},       {HPR, row.nHpRegen}};
    for (const auto& [stat, value] : stats) states.SetData(stat, static_cast<float>(value));
}

// The pet is stored under idx, by which equipment and deck slots refer to it; a second record with
// the same idx replaces the first.
void AddPet(PetMap& pets, const P_PET_LIST_INFO& info) {
    auto pet = std::make_shared<PetData>();
    pet->SetInfoFromPacket(info);
    pets.insert_or_assign(info.idx, std::move(pet));
}

SummonerEquipItem WeaponOf(const JsonData::ArenaNPC& npc, int64_t cidx) {
    SummonerEquipItem weapon;
    weapon.idx = weapon.cidx = cidx;
    weapon.sidx = npc.Weapon();
    weapon.cnt = 1;
    // Must be set, since SetSummonerEquipItemData skips records that are not worn.
    weapon.isEquip = 1;
    return weapon;
}

}  // namespace

// Every slot starts with the EmptyItem of its type, and the setters for equipment and skill books
// reset to the same before they put items in.
ColosseumUserData::ColosseumUserData() {
    equipItem.fill(EmptyItem<EquipSummonerItemData>());
    equipSummonerSkill.fill(EmptyItem<SkillBookItemData>());
}

ColosseumUserData::ColosseumUserData(const P_PVP_INFO_RESULT& player) : ColosseumUserData() {
    const P_USER_GET_USER_INFO_RESULT_INFO& info = player.target_user_info;
    userName = summoner->name = ReadableLine(info.name, LONGEST_NAME);
    Gender = info.sex;
    HairType = info.hairstyle;
    HairColor = info.haircolor;
    summoner->level = info.lv;
    // Multiplying as double keeps a high value from overflowing int before ToInt.
    auto stat = [](int points) { return ToInt(double{STATUS_RATE} * points); };
    summoner->SetStates(stat(info.STR), stat(info.ITL), stat(info.CON), stat(info.AGI), stat(info.DEF));
    for (const P_PET_LIST_INFO& pet : player.user_pets) AddPet(petList, pet);
    SetSummonerEquipItemData(player.item_equip_list);
    SetPetEquipItem(player.item_pet_list);
    SetSummonerSkill(player.item_skillbook_list);
    if (player.guild_skill) SetGuildSkillList(*player.guild_skill);
    SetDeck(player.deck);
}

std::shared_ptr<ColosseumUserData> ColosseumUserData::FromBot(const ColosseumRankList& row) {
    using namespace JsonData;
    const auto& arena = DataManager::Instance()._Arena;
    const auto npc = FindRow(arena, &Arena::ArenaNPC, row.info.bot_sidx);
    const auto deck = npc ? FindRow(arena, &Arena::ArenaNpcDeck, npc->nDeckIdx) : nullptr;
    // This also covers an unknown bot, as its deck is then not looked up.
    if (!deck) return nullptr;

    auto bot = std::make_shared<ColosseumUserData>();
    bot->userName = bot->summoner->name = DisplayText(npc->strNpcName);
    bot->Gender = npc->nSummonerSex;
    bot->HairType = npc->nSummonerHair;
    bot->HairColor = npc->nSummonerHairColor;
    const int level = bot->summoner->level = npc->nNpcLevel;
    // At level 10 an increase of 3 gives 14 times STATUS_RATE plus 30.
    auto stat = [level](int increase) {
        return ToInt(double{STATUS_RATE} * (level + 4) + double(level) * increase);
    };
    bot->summoner->SetStates(stat(npc->nStrengthIncrease), stat(npc->nIntelligenceIncrease),
                             stat(npc->nConstitutionIncrease), stat(npc->nAgileIncrease),
                             stat(npc->nDefenceIncrease));
    SetSpecialStats(*bot->summoner->statesData, *npc);

    for (int key : deck->nArenaPetIdx) {
        const auto own = FindRow(arena, &Arena::ArenaPet, key);
        const auto species =
            own ? FindRow(DataManager::Instance()._PetTable, &PetTable::pettable, own->nPetIdx) : nullptr;
        if (!species) continue;
        // The table key serves as idx, because SetDeck writes the same keys into the slots.
        P_PET_LIST_INFO info{.idx = key, .cidx = row.info.cidx, .sidx = own->nPetIdx};
        info.lv = level;
        info.STRJ = info.AGIJ = info.ITLJ = info.DEFJ = info.CONJ = own->nPotential;
        info.SKILL1 = species->m_npetskill1;
        info.SKILL2 = species->m_npetskill2;
        info.SKILL3 = species->m_npetskill3;
        info.NSV1 = info.NSV2 = info.ASV1 = info.ASV2 = info.PSV1 = info.PSV2 = BOT_SKILL_VALUE;
        AddPet(bot->petList, info);
        common_states& states = *bot->petList[key]->statesData;
        SetSpecialStats(states, *own);
        states.SetData(SAR, static_cast<float>(own->nSkillActiveRate));
    }
    bot->SetSummonerEquipItemData({WeaponOf(*npc, row.cidx)});
    // The empty list still creates an entry for each row of the guild table; without them SetDeck
    // would find no area skill to raise.
    bot->SetGuildSkillList({});
    bot->SetDeck(*deck);
    return bot;
}

void ColosseumUserData::SetSummonerEquipItemData(const std::vector<SummonerEquipItem>& items) {
    equipItem.fill(EmptyItem<EquipSummonerItemData>());
    for (const SummonerEquipItem& record : items) {
        if (record.isEquip <= 0) continue;
        auto item = std::make_shared<EquipSummonerItemData>(record);
        // A negative slot number becomes a huge one here, so one check drops both ends. Of two
        // items for one slot the later stays.
        const auto slot = static_cast<size_t>(item->GetEquipSlot());
        if (slot < equipItem.size()) equipItem[slot] = std::move(item);
    }
    summoner->Wear(equipItem);
}

void ColosseumUserData::SetPetEquipItem(const std::vector<PetEquipItem>& items) {
    for (const PetEquipItem& record : items) {
        const auto* pet = petList.Get(record.pidx);
        if (!pet) continue;
        auto item = std::make_shared<EquipPetItemData>(record);
        // The items of this list are taken as worn, whatever their records say.
        item->isEquip = 1;
        (*pet)->SetEquipItem(item->GetEquipSlot(), item);
    }
}

void ColosseumUserData::SetSummonerSkill(const std::vector<SkillItem>& books) {
    equipSummonerSkill.fill(EmptyItem<SkillBookItemData>());
    // Slots 1 and 2 of the records are places 0 and 1 here; a book with another slot number is
    // left out.
    for (const SkillItem& book : books)
        if (book.slot == 1 || book.slot == 2)
            equipSummonerSkill[static_cast<size_t>(book.slot - 1)] =
                std::make_shared<SkillBookItemData>(book);
}

void ColosseumUserData::SetGuildSkillList(const std::vector<GuildSkillList>& skills) {
    const auto& table = DataManager::Instance()._GuildSkillTable;
    // The entries are made once. A later call changes only the skills it names, and the others
    // keep their levels.
    if (guildSkillData.empty() && table)
        for (const auto& [key, row] : table->guildskillpassive)
            guildSkillData[key] = std::make_shared<GuildSkillData>(key);
    for (const GuildSkillList& skill : skills)
        if (const auto* own = guildSkillData.Get(skill.skill_sidx)) (*own)->Level = skill.lv;
}

void ColosseumUserData::SetDeck(const P_DECK_LIST_INFO& deck) {
    // With a type or deck number that gives no name, the deck stays as it was.
    if (Decks::IdxToFieldString(deck.type).empty() || Decks::IdxToDeckString(deck.deck).empty()) return;
    selectAreaSkill = battleDeck.areaSkillIdx = deck.guildSkillNum;
    for (const sentry_slot& slot : Decks::SlotsOf(deck))
        battleDeck.slots["S" + std::to_string(slot.m_bSlotNum)] = slot;
}

// The two lists run in parallel: nSummonOrder tells the place and the index tells the turn. With
// nSummonOrder 5, 2 the first pet goes to S5 with entry 1 and the second to S2 with entry 2.
// Places that battleDeck does not have are skipped, and the shorter list ends the loop.
void ColosseumUserData::SetDeck(const JsonData::ArenaNpcDeck& deck) {
    selectAreaSkill = battleDeck.areaSkillIdx = deck.nGuildSkillRoleIdx;
    if (const auto* skill = guildSkillData.Get(selectAreaSkill)) (*skill)->Level = BOT_AREA_SKILL_LEVEL;
    const size_t count = std::min(deck.nSummonOrder.size(), deck.nArenaPetIdx.size());
    for (size_t i = 0; i < count; ++i)
        if (sentry_slot* slot = battleDeck.slots.Get("S" + std::to_string(deck.nSummonOrder[i]))) {
            slot->m_bEntry = static_cast<int>(i) + 1;
            slot->m_petIdx = deck.nArenaPetIdx[i];
        }
}

}  // namespace Colosseum
