/*
 * Checks how pets and the summoner turn server records and table rows into stats, costs and
 * skills. The Pets fixture loads small JSON tables, Fox builds a record of species 7, and Owned
 * makes it a PetData that the user holds under index 5. Equipment reaches its wearer through the
 * user, so those tests update records there and read the totals back from the model. Raw stats are
 * in thousandths while Get, GetOri and GetEquip give points, so a raw 11518 stands for 11.518.
 * Tests that need a battle set the global context, which the fixture's destructor clears.
 */
#include <tuple>

#include "data/model/items/unused_items.h"
#include "data/tables/rows/stages.h"
#include "tests/model/player.h"

using enum Data::Abilitys;
using SummonerInfoUI::ITEM_SLOT;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// Documents by asset, then by sheet and row, as Load takes them. Several results hang on these
// numbers: agility of species 7 has an increase of 0, species 8 has grade 7, and the S grade
// begins at 1100.
const std::map<std::string, std::string> PET_TABLES = {
    {"c_pettable", R"({"pettable": {
        "7": {"m_nidx": 7, "m_strpetname": "여우", "m_bpetgrade": 2, "m_bpetelemental1": 3, "m_brace": 3,
              "m_nstrength": 10000, "m_nintelligence": 8000, "m_nconstitution": 12000, "m_nagile": 9000, "m_ndefence": 7000,
              "m_nstrengthincrease": 1000, "m_nintelligenceincrease": 800, "m_nconstitutionincrease": 1200,
              "m_nagileincrease": 0, "m_ndefenceincrease": 700, "m_ncriticalrate": 15000, "m_nskillactiverate": 30000,
              "m_bcoast": 4, "nSellMoney": 100, "fSellValue": 0.5},
        "8": {"m_nidx": 8, "m_bpetgrade": 7, "m_nstrength": 1000}}})"},
    {"c_exptable",
     R"({"exptable": {"1": {"m_blevel": 1}, "10": {"m_nrareneedexp": 500, "nRareAccExp": 4000}, "11": {}}})"},
    {"c_globalconfigtable", R"({"PetPotenGrade": {"1": {"nPotenValue": 1100, "strPotenGrade": "S"},
        "2": {"nPotenValue": 900, "strPotenGrade": "B"}}})"},
    {"c_skill_book_table",
     R"({"petskillbook": {"11": {"m_nskillrate": 1000}, "12": {"m_nskillrate": 20000}}})"},
    {"c_trainingtable", R"({"petPerEinchentChance": {"2": {"m_nincrease": 500}}})"},
    {"c_equip_items", R"({"equippetitems": {"32100001": {"m_btitemtype": 321}}})"},
    {"c_equip_make_rate", R"({"petequipmakerate": {"1": {"m_strStates": "STR", "m_bFlag": 0},
        "2": {"m_strStates": "STR", "m_bFlag": 1}, "3": {"m_strStates": "SAR", "m_bFlag": 1},
        "4": {"m_strStates": "MPP", "m_bFlag": 0}}})"},
    {"c_blacksmith", R"({"blacksmithreinforce": {"0": {"m_fstatesinc": 1, "m_fallstatesinc": 1}}})"},
};

// The idx 5 is the pet's own number, used to look it up and to equip it, while sidx 7 names the
// species row in the tables.
P_PET_LIST_INFO Fox(int level) {
    P_PET_LIST_INFO record;
    record.idx = 5;
    record.sidx = 7;
    record.lv = level;
    record.exp = 4321;
    // Tying the fields gives a tuple of references, so one assignment fills all five. Names and
    // values must stay in the same order.
    std::tie(record.STRJ, record.ITLJ, record.CONJ, record.AGIJ, record.DEFJ) =
        std::tuple(30, 40, 50, 60, 57);
    std::tie(record.SKILL1, record.SKILL2, record.SKILL3) = std::tuple(11, 12, 13);
    record.SKILL2_ENCHANT = 3;
    return record;
}

class Pets : public PlayerTest {
protected:
    Pets() { Load(PET_TABLES); }
    // A test's context lives in its body, so the global pointer must not outlast it into the next
    // test.
    ~Pets() override { BattleContext::current = nullptr; }

    // The record is read before the pet is handed over, because the user files it by the index
    // from that record. The flag false keeps the pet; true removes it.
    std::shared_ptr<PetData> Owned(const P_PET_LIST_INFO& record) {
        auto pet = std::make_shared<PetData>();
        pet->SetInfoFromPacket(record);
        user().UpdatePetData(pet, false);
        return pet;
    }
};

}  // namespace

TEST_F(Pets, StatsComeFromSpeciesLevelAndGrowth) {
    // A record of level 0 counts as level 1, where nothing has grown yet.
    const auto young = Owned(Fox(0));
    EXPECT_EQ(young->level(), 1);
    EXPECT_EQ(young->GetGrothValue(STR), 0);
    EXPECT_EQ(young->statesData->GetData(STR), 11518);

    const auto pet = Owned(Fox(10));
    const PetBasicState basic = pet->GetBasicState(10);
    EXPECT_EQ(basic.STR_B, 11518);
    EXPECT_EQ(basic.STR, 21877);
    EXPECT_EQ(pet->GetGrothValue(STR), 1111);
    // The growth of 1111 is over the 1100 that S asks for.
    EXPECT_EQ(pet->GetRateString(STR), "S");
    EXPECT_EQ(pet->GetRateString(AGI), "F") << "a species that does not grow has no ratio";
    EXPECT_EQ(pet->GetLevelOneRate(STR), "[d6bc45]S[-] ~ [d6bc45]S[-]") << "11.5 to 12.5 points of 10";
    EXPECT_EQ(pet->GetLevelOneRate(PTK), "?");
    // Strength gives three times its value in attack: 3 * 21877 = 65631 thousandths.
    EXPECT_EQ(pet->Get(PTK), 65631 / 1000.0f);
    EXPECT_EQ(pet->Get(CRI), 15);
    EXPECT_EQ(pet->GetStateString(CRI, "%"), "[FFB700]15%[-]");
    // Row 10 starts at 4000 accumulated experience, so 4321 leaves 321 within the level.
    EXPECT_EQ(pet->GetExp(), 321);
    EXPECT_EQ(pet->expMax(), 500);
    EXPECT_EQ(pet->levelMax(), 2);
    // The price fits 100 plus half of it for each of the 10 levels: 100 + 10 * 50 = 600.
    EXPECT_EQ(pet->GetSellPrice(), 600);
    // Book 12 gives 20000, and the enchanted skill gets the 500 of the training table on top.
    EXPECT_EQ(pet->skill_active_rate, 20500);
}

TEST_F(Pets, UnknownSpeciesAndExtremeRecordsAreHarmless) {
    P_PET_LIST_INFO record = Fox(10);
    record.sidx = 99;
    const auto unknown = Owned(record);
    EXPECT_FALSE(unknown->HasSpecies());
    // Missing skills and empty slots come back as objects with index 0 rather than null, so they
    // can be read without a check.
    EXPECT_EQ(unknown->skill_normal->skill_idx, 0);
    EXPECT_EQ(unknown->GetEquipItem(ITEM_SLOT::BO_PAE)->UIdx(), 0);
    EXPECT_EQ(unknown->GetSellPrice() + unknown->sarCost() + unknown->Get(STR), 0);

    record = Fox(2147483647);
    record.STRJ = record.CONJ = 2147483647;
    // Growth beyond the range of int stops at its largest value instead of wrapping to a negative
    // one.
    EXPECT_EQ(Owned(record)->GetBasicState(record.lv).STR, 2147483647);
    record.sidx = 8;  // grade 7 has no experience of its own
    EXPECT_EQ(Owned(record)->GetExp() + Owned(record)->expMax(), 0);
}

TEST_F(Pets, EquipmentAddsPointsAndShares) {
    const auto pet = Owned(Fox(10));
    PetEquipItem record;
    record.idx = 1;
    record.sidx = 32100001;
    // The state numbers are row keys of petequipmakerate. Rows with m_bFlag 0 add points, and
    // those with 1 add a share, where 10000 means 10 %.
    std::tie(record.main1_state, record.main1_value) = std::tuple(1, 2000);  // 2 points of strength
    std::tie(record.option_state, record.option_value) =
        std::tuple(2, 10000);                                              // 10 % of 21.877, in whole points
    std::tie(record.sub1_state, record.sub1_value) = std::tuple(3, 5000);  // a percentage itself
    std::tie(record.sub2_state, record.sub2_value) = std::tuple(4, 1000);  // pets have none of that
    user().UpdatePetEquipItemData({record}, false);
    // The piece with record index 1 is found under 12, its index among all items; summoner
    // equipment with index 1 is found under 11.
    const auto item = user().GetItem<Data::EquipPetItemData>(12);
    // PowerInBag tells how much power the unworn pieces could add. It has to leave the pet as it
    // was, which the next line checks.
    const float power = pet->GetAttackPower(), promised = Data::PowerInBag({pet.get()}, user());
    EXPECT_EQ(pet->GetAttackPower(), power) << "it is only tried on";
    user().SetPetEquipItem(5, item, true);
    EXPECT_GT(promised, 0);
    EXPECT_FLOAT_EQ(pet->GetAttackPower() - power, promised);
    // Once the piece is worn, the bag has nothing left to gain from.
    EXPECT_EQ(Data::PowerInBag({pet.get()}, user()), 0);
    // 2 points plus 10 % of 21.877, cut from 2.1877 to 2, make 4. Attack follows with 3 * 4 = 12.
    EXPECT_EQ(pet->GetEquip(STR), 4);
    EXPECT_EQ(pet->GetEquip(PTK), 12);
    EXPECT_EQ(pet->GetEquip(SAR), 5);
    EXPECT_EQ(pet->GetEquip(SRS), 0);

    EXPECT_TRUE(item->IsEquip());
    // Worn pieces are left out of this count.
    EXPECT_EQ(user().GetPetEquipItemCount(), 0);
    user().SetPetEquipItem(5, item, false);
    EXPECT_FALSE(item->IsEquip());
    // A real slot without a piece gives an item with index 0, but SLOT_MAX is no slot and gives
    // null.
    EXPECT_EQ(pet->GetEquipItem(ITEM_SLOT::TALISMAN)->UIdx(), 0);
    EXPECT_FALSE(pet->GetEquipItem(ITEM_SLOT::SLOT_MAX));

    user().SetPetEquipItem(5, item, true);
    user().UpdatePetData(pet, true);
    EXPECT_TRUE(user()._PetList.empty());
    EXPECT_TRUE(user()._AllItemList.empty()) << "a pet takes along what it wears";
}

// Whatever the server or the player changes, nobody has to ask for the totals.
TEST_F(Pets, WhatIsWornCountsAtOnce) {
    auto tables = PET_TABLES;
    tables["c_equip_items"] = R"({"equippetitems": {"32100001": {"m_btitemtype": 321}},
        "equip_items": {"30800001": {"m_btitemtype": 308}}})";
    tables["c_equip_make_rate"] = R"({
        "petequipmakerate": {"1": {"m_strStates": "STR"}, "2": {"m_strStates": "STR", "m_bFlag": 1}},
        "equipmakerate": {"1": {"m_strStates": "SAR"}, "2": {"m_strStates": "STR", "m_bFlag": 1}}})";
    tables["c_globalconfigtable"] = R"({"costconfig": {"1": {"m_btcharisma": 20}}})";
    Load(tables);
    // Takes the record by value and returns it, so one lambda serves both kinds of equipment and
    // the caller can change its copy later.
    auto piece = [](auto record, int sidx, int points) {
        std::tie(record.idx, record.sidx, record.cnt) = std::tuple(1, sidx, 1);
        std::tie(record.main1_state, record.main1_value) = std::tuple(1, points);
        std::tie(record.option_state, record.option_value) = std::tuple(2, 10000);  // a tenth of the strength
        return record;
    };
    auto talisman = piece(PetEquipItem(), 32100001, 2000);
    // Naming the pet in the record is enough to put the piece on; SetPetEquipItem is not called
    // here.
    talisman.pidx = 5;
    // Looks the pet up anew on each call, so the check covers whatever the user holds after an
    // update.
    const auto fox = [] { return user().GetPetData(5)->GetEquip(STR); };
    Owned(Fox(10));
    user().UpdatePetEquipItemData({talisman}, false);
    EXPECT_EQ(fox(), 2 + 2) << "worn by its record";
    talisman.main1_value = 5000;
    user().UpdatePetEquipItemData({talisman}, false);
    EXPECT_EQ(fox(), 5 + 2) << "softened";
    Owned(Fox(1));
    // At level 1 a tenth of 11.518 is 1.15, which counts as 1.
    EXPECT_EQ(fox(), 5 + 1) << "a new record, weaker";
    user().GetPetData(5)->SetInfoFromPacket(Fox(10));
    EXPECT_EQ(fox(), 5 + 2) << "after a battle";
    user().Remove(12);
    EXPECT_EQ(fox(), 0) << "sold";

    using enum SummonerInfoUI::SLOT_TYPE;
    SummonerData& summoner = *user().summonerData;
    summoner.SetStates(15000, 0, 0, 0, 0);
    // The charisma of the ring shows in GetOri(SAR) on top of the 20 from the cost table, its
    // share of strength in GetEquip(STR): a tenth of 15 counts as 1, of 25 as 2.
    auto worn = [&] { return std::pair(summoner.GetOri(SAR), summoner.GetEquip(STR)); };
    auto ring = piece(SummonerEquipItem(), 30800001, 3000);
    user().UpdateSummonerEquipItemData({ring}, false);
    auto wear = [](SummonerInfoUI::SLOT_TYPE set, bool equip) {
        user().SetEquipItem(set, user().GetItem<Data::EquipSummonerItemData>(11), equip);
    };
    wear(PVE, true);
    EXPECT_EQ(worn(), std::pair(23.0f, 1.0f));
    summoner.SetStates(25000, 0, 0, 0, 0);
    EXPECT_EQ(worn(), std::pair(23.0f, 2.0f)) << "with a new record of the player";
    ring.main1_value = 4000;
    user().UpdateSummonerEquipItemData({ring}, false);
    EXPECT_EQ(worn(), std::pair(24.0f, 2.0f)) << "enchanted";
    wear(PVP, true);
    EXPECT_EQ(worn(), std::pair(20.0f, 0.0f)) << "the second set";
    // The ring goes back to the set that counted before; otherwise the totals would be bare
    // already and the sale would prove nothing.
    wear(PVE, true);
    user().Remove(11);
    EXPECT_EQ(worn(), std::pair(20.0f, 0.0f)) << "sold";
}

TEST_F(Pets, CombatPowerAddsUpInItsOrder) {
    const auto pet = Owned(Fox(10));
    const std::pair<Data::Abilitys, float> own[] = {
        {PTK, 300}, {MTK, 150}, {SPD, 170}, {HPP, 600}, {DEF, 20}, {CRI, 20}, {CRD, 150},
        {EFR, 10},  {REP, 10},  {HIT, 100}, {DOG, 30},  {SAR, 30}, {HPR, 100}};
    // SetData takes thousandths, hence the factor. Writing after the pet is set up replaces what
    // its record had given.
    for (const auto& [stat, value] : own) pet->statesData->SetData(stat, value * 1000);
    EXPECT_FLOAT_EQ(pet->GetAttackPower(), 300 + 150 + 0.3f + 40 + 40 * 0.315f + 3);
}

TEST_F(Pets, SummoningCostsByGradeLevelAndRace) {
    const auto pet = Owned(Fox(10));
    pet->SetSummonMP();
    EXPECT_EQ(pet->summonMP, 0);
    JsonData::SummonCfg config;
    BattleContext battle;
    // The context keeps a pointer to config, so the changes below take effect without setting it
    // again.
    battle.summon = &config;
    BattleContext::current = &battle;
    pet->SetSummonMP();
    EXPECT_EQ(pet->summonMP, 0) << "a list that is missing costs nothing";
    config.nRareInc = {20, 3};
    pet->SetSummonMP();
    // The result fits 20 plus 3 for each of the 10 levels. With the fox factor, 50 * 1.15 = 57.5
    // is cut to 57.
    EXPECT_EQ(pet->summonMP, 50) << "a factor of 0 is none";
    config.fFox = 1.15f;
    pet->SetSummonMP();
    EXPECT_EQ(pet->summonMP, 57);
}

TEST_F(Pets, SkillsChangeInTheSlotOfTheirBook) {
    const auto pet = Owned(Fox(1));
    auto change = [&](int book, int enchant, int value, int type) {
        pet->ChangeSkill(std::make_shared<pet_skill_info>(pet_skill_info{book, enchant, value, value}), type);
    };
    // Type 1 takes over the enchant level but not the values: level 0 replaces the 3 of the
    // record, and the extra 500 goes with it.
    change(12, 0, 9, 1);
    EXPECT_EQ(pet->skill_active_rate, 20000);
    EXPECT_EQ(pet->skill_active->value1, 0);
    // Type 2 is the reverse: the values change to 9, and the enchant level stays 0 although 7 is
    // passed.
    change(12, 7, 9, 2);
    EXPECT_EQ(pet->skill_active->value1, 9);
    EXPECT_EQ(pet->skill_active->enchant, 0);
    // A book that the pet does not have matches no slot, so nothing changes.
    change(99, 7, 7, 0);
    EXPECT_EQ(pet->skill_normal->skill_idx + pet->skill_passive->skill_idx, 11 + 13);
}

TEST_F(Pets, CopiesShareTheirStats) {
    const auto pet = Owned(Fox(1));
    const auto copy = pet->Clone();
    // Clone of a pet copies the pointer to the stats, not the stats, so a write through the copy
    // shows in the original. A summoner's clone keeps its own.
    copy->statesData->SetData(STR, 99000);
    EXPECT_EQ(pet->GetStateString(STR, ""), "[FFB700]99[-]");
}

TEST_F(Pets, SummonerGrowsWithLevelAndTitle) {
    Load({{"c_globalconfigtable",
           R"({"costconfig": {"1": {"m_btcharisma": 20}, "3": {"m_strname": "용사", "m_btcharisma": 30}},
        "summoner_lv_states": {"2": {"m_nstr": 1000, "m_ncon": 500}, "3": {"m_nstr": 2000}, "4": {"m_nstr": 9000}}})"},
          {"c_ZStringTable", R"({"TransStr1": {"용사": {"strDescKr": "용감한 용사"}}})"},
          {"c_exptable", R"({"exptable": {"3": {"nSummonerAccExp": 300}}})"}});
    SummonerData& summoner = *user().summonerData;
    summoner.SetStates(10000, 8000, 12000, 9000, 7000);
    EXPECT_EQ(summoner.statesData->GetData(PDF), 23666);
    EXPECT_EQ(summoner.statesData->GetData(MDF), 21333);
    EXPECT_EQ(summoner.statesData->GetData(SPD), 157500);
    EXPECT_EQ(summoner.statesData->GetData(MPP), 230000);
    EXPECT_EQ(summoner.statesData->GetData(RMP), 4700);
    EXPECT_EQ(summoner.NOW_HP, 186400);
    EXPECT_EQ(summoner.GetOri(SAR), 20);

    summoner.level = 3;
    summoner.exp = 350;
    summoner.SetStates(10000, 8000, 12000, 9000, 7000);
    summoner.SetCostConfigData(3);
    // Rows 2 and 3 add up: 10 + 1 + 2 = 13, and constitution 12 + 0.5. Row 4 lies above the level
    // and stays out.
    EXPECT_EQ(summoner.GetOri(STR), 13);
    EXPECT_EQ(summoner.GetOri(CON), 12.5f);
    // 350 less the 300 at which level 3 begins.
    EXPECT_EQ(summoner.GetExp(), 50);
    EXPECT_EQ(summoner.GetEquip(STR), 0);

    const auto preview = summoner.Clone();
    preview->Set(STR, 20.5f);
    // Set does not create a key that a summoner lacks, unlike SetData on a plain set of stats.
    preview->Set(STRJ, 20);
    EXPECT_EQ(preview->GetOri(STR), 20.5f);
    EXPECT_FALSE(preview->statesData->Has(STRJ));
    EXPECT_EQ(summoner.GetOri(STR), 13);

    summoner.InitBattle(9);
    EXPECT_EQ(summoner.NOW_MP, 0);
    EXPECT_EQ(summoner.NOW_HP, static_cast<int>(summoner.Get(HPP)));
}
