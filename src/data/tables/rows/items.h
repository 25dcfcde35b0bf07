/*
 * Describes the rows and tables for equipment, materials, consumables, boxes and skill books as
 * structs whose numbers start at zero and whose texts and lists start empty. Item rows join
 * ItemColumns, the columns they share, with ItemAnswers, which takes the row type itself as its
 * argument and so can answer common questions from differing columns. The table structs at the end
 * gather the rows in ordered maps. Rows refer to one another by number and not by pointer, so a
 * reader has to know which map a number belongs to. A new column goes both into the declaration
 * and into the FIELDS or FIELDS_OF list beside it.
 */
#pragma once

#include "data/tables/rows/bases.h"

namespace JsonData {

// The name column is m_strName here and in EquipPetItemsData but m_strname in the item rows
// further down, so a template over row types cannot read it under a single name.
struct EquipItemsData : ItemAnswers<EquipItemsData>, ItemColumns {
    std::string m_strName;
    int m_bttier = 0;  // also picks the look of weapon and costume
    int m_bgroup = 0, m_nlimitLV = 0;
    std::string m_strexplain;
    FIELDS_OF(EquipItemsData, ItemColumns, m_strName, m_bttier, m_bgroup, m_nlimitLV, m_strexplain)
};

struct EquipPetItemsData : ItemAnswers<EquipPetItemsData>, ItemColumns {
    std::string m_strName;
    int m_bttier = 0, m_bgroup = 0, m_nlimitLV = 0;
    int nNamedType = 0;  // a special make; keys the rows for taking apart and softening
    std::string m_strexplain;
    FIELDS_OF(EquipPetItemsData, ItemColumns, m_strName, m_bttier, m_bgroup, m_nlimitLV, nNamedType,
              m_strexplain)
};

struct PetEqTakeOffData {
    int nItemType = 0, nBasicPrice = 0;
    FIELDS(PetEqTakeOffData, nItemType, nBasicPrice)
};

// nChance (out of 100000) belongs to the sum of materials at the same place in nAlchemySum.
struct AlchemyConfigData {
    int nTierLimit = 0;
    // The lists are matched by index, so an entry added to or removed from one needs the same
    // change in the other. With nAlchemySum {10, 20} and nChance {25000, 100000}, the sum 10 goes
    // with 25 percent and the sum 20 with certainty.
    std::vector<int> nAlchemySum, nChance;
    int nStatesGet = 0, nMoneyType = 0, nMoneyCnt = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0;
    FIELDS(AlchemyConfigData, nTierLimit, nAlchemySum, nChance, nStatesGet, nMoneyType, nMoneyCnt, nItemType,
           nItemIdx, nItemCnt)
};

// Besides the make, which EquipPetItemsData holds in nNamedType, a row names a tier, so nNamedType
// alone may match several rows.
struct SoftenConfigData {
    int nNamedType = 0, nTierType = 0, nMoneyType = 0, nMoneyCnt = 0, nItemType1 = 0, nItemIdx1 = 0,
        nItemCnt1 = 0, nItemType2 = 0, nItemIdx2 = 0, nItemCnt2 = 0;
    FIELDS(SoftenConfigData, nNamedType, nTierType, nMoneyType, nMoneyCnt, nItemType1, nItemIdx1, nItemCnt1,
           nItemType2, nItemIdx2, nItemCnt2)
};

struct PetEqDecomData {
    // nBonusGroup refers to the BonusGroupData rows with the same nBonusGroup. The bonus is
    // therefore kept apart from the yield in nItemType, nItemIdx and nItemCnt.
    int nNamedType = 0, nTierType = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0, nBonusChance = 0,
        nBonusGroup = 0, nMoneyType = 0, nMoneyCnt = 0;
    FIELDS(PetEqDecomData, nNamedType, nTierType, nItemType, nItemIdx, nItemCnt, nBonusChance, nBonusGroup,
           nMoneyType, nMoneyCnt)
};

// The group is an ordinary column and not the map key, so the rows of a group are found by
// comparing nBonusGroup, and several rows can share one.
struct BonusGroupData {
    int nBonusGroup = 0, nItemType = 0, nItemIdx = 0, nChance = 0, nItemCnt = 0;
    FIELDS(BonusGroupData, nBonusGroup, nItemType, nItemIdx, nChance, nItemCnt)
};

// What a stat line of equipment raises: the stat, and whether by percent.
struct EquipMakeRateData {
    std::string m_strStates;
    // Being a std::uint8_t, it is written to a standard stream as a character; convert it to int
    // before printing.
    std::uint8_t m_bFlag = 0;
    FIELDS(EquipMakeRateData, m_strStates, m_bFlag)
};

struct PetEquipMakeRateData {
    std::string m_strStates;
    std::uint8_t m_bFlag = 0;
    FIELDS(PetEquipMakeRateData, m_strStates, m_bFlag)
};

struct MaterialItemData : ItemAnswers<MaterialItemData>, ItemColumns {
    std::string m_strname;
    int m_btitemgrade = 0;
    std::string str_UsIcon, m_strexplain;
    int nUseVisible = 0;

    // The row keeps both icon names and leaves the choice to ByLanguage on each call. Code that
    // reads m_strIcon directly skips that choice.
    std::string GetIconName() const override { return ByLanguage(m_strIcon, str_UsIcon); }

    FIELDS_OF(MaterialItemData, ItemColumns, m_strname, m_btitemgrade, str_UsIcon, m_strexplain, nUseVisible)
};

// A soul piece; enough of them make m_npointitemidx.
struct GhostpieceItemData : ItemAnswers<GhostpieceItemData>, ItemColumns {
    std::string m_strname;
    // m_npointitemidx leads from the piece to what it makes. The way from a species to its piece
    // is PetTableData::m_npointtoidx.
    int m_btitemgrade = 0, m_bthatchingcomplete = 0, m_npointitemidx = 0;
    std::string m_strexplain;
    FIELDS_OF(GhostpieceItemData, ItemColumns, m_strname, m_btitemgrade, m_bthatchingcomplete,
              m_npointitemidx, m_strexplain)
};

// An index alone does not identify a reward, since separate item maps may use the same number;
// keep nItemType together with nItemIdx.
struct Reward28 {
    int nGroupIdx = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0, nItemIcon = 0;
    FIELDS(Reward28, nGroupIdx, nItemType, nItemIdx, nItemCnt, nItemIcon)
};

struct ConsumItemData : ItemAnswers<ConsumItemData>, ItemColumns {
    std::string m_strname;
    int m_bttier = 0, m_nfunctionno = 0;
    std::string m_strexplain;

    // The tier is answered as 0 whatever the column says: a row with m_bttier 3 still returns 0.
    // Code that wants the column has to read m_bttier itself.
    int GetTier() const override { return 0; }

    FIELDS_OF(ConsumItemData, ItemColumns, m_strname, m_bttier, m_nfunctionno, m_strexplain)
};

struct LvUPDonePointData {
    int m_nfunctionno = 0, m_btitemtype = 0, m_bitemidx = 0, m_nincdonepoint = 0, m_nlevelcheck = 0;
    FIELDS(LvUPDonePointData, m_nfunctionno, m_btitemtype, m_bitemidx, m_nincdonepoint, m_nlevelcheck)
};

struct GachaItemData : ItemAnswers<GachaItemData>, ItemColumns {
    std::string m_strname;
    int m_btitemgrade = 0;
    std::string m_strexplain;
    FIELDS_OF(GachaItemData, ItemColumns, m_strname, m_btitemgrade, m_strexplain)
};

struct GachaMoneyData : ItemAnswers<GachaMoneyData>, ItemColumns {
    std::string m_strname;
    int nGetMoneyGroup = 0, m_btitemgrade = 0;
    std::string m_strexplain;
    FIELDS_OF(GachaMoneyData, ItemColumns, m_strname, nGetMoneyGroup, m_btitemgrade, m_strexplain)
};

// A box from which the player takes one of a group.
struct SelectBoxData : ItemAnswers<SelectBoxData>, ItemColumns {
    std::string m_strname;
    // Matches SelectGroupData::nGroupIdx. A box with nSelectGroup 4 offers the SelectGroup rows
    // whose nGroupIdx is 4, not the row stored under key 4.
    int nSelectGroup = 0;
    std::string strSelectGroupName;
    int nOpenType = 0;  // 0: taken at once, else the number is asked
    int m_btitemgrade = 0;
    std::string m_strexplain;
    FIELDS_OF(SelectBoxData, ItemColumns, m_strname, nSelectGroup, strSelectGroupName, nOpenType,
              m_btitemgrade, m_strexplain)
};

struct SelectGroupData {
    int nGroupIdx = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0;
    FIELDS(SelectGroupData, nGroupIdx, nItemType, nItemIdx, nItemCnt)
};

// A sealed book.
struct UnidentifiedSkillBookData : ItemAnswers<UnidentifiedSkillBookData>, ItemColumns {
    std::string m_strname;
    int m_btusetype = 0, m_nuseweapone = 0, m_nskilltype = 0, m_npointtoidx = 0;
    std::string m_strexplain;
    FIELDS_OF(UnidentifiedSkillBookData, ItemColumns, m_strname, m_btusetype, m_nuseweapone, m_nskilltype,
              m_npointtoidx, m_strexplain)
};

// A skill that the summoner can learn.
struct SkillBookData : ItemAnswers<SkillBookData>, ItemColumns {
    std::string m_strname;
    int m_btusetype = 0, m_nuseweapone = 0, m_nskilltype = 0;
    int nSkillSlot = 0;     // 1 normal, 2 active
    int m_npointtoidx = 0;  // the skill
    // Of the book rows only the summoner's have a mana column; those for pets have m_nskillrate
    // instead.
    int m_nmana = 0;
    FIELDS_OF(SkillBookData, ItemColumns, m_strname, m_btusetype, m_nuseweapone, m_nskilltype, nSkillSlot,
              m_npointtoidx, m_nmana)
};

// A skill as pets know it. All columns that name a skill of a pet hold keys of these rows.
struct PetSkillBookData : ItemAnswers<PetSkillBookData>, ItemColumns {
    std::string m_strname;
    int m_btusetype = 0, m_nuseweapone = 0, m_nskilltype = 0, m_nskillrate = 0;
    int m_breinforce = 0;   // 1: it can be trained
    int m_npointtoidx = 0;  // the skill
    FIELDS_OF(PetSkillBookData, ItemColumns, m_strname, m_btusetype, m_nuseweapone, m_nskilltype,
              m_nskillrate, m_breinforce, m_npointtoidx)
};

// A sealed core and what it may ask of a pet.
struct UnidentifiedSkillCoreData : ItemAnswers<UnidentifiedSkillCoreData>, ItemColumns {
    std::string m_strname;
    int nItemGrade = 0, m_btusetype = 0, m_nuseweapone = 0, m_nskilltype = 0;
    // The conditions are lists, so one core can name several pets, species or grades. They start
    // empty, so check the size before reading an entry.
    std::vector<int> nPetIdx, nSpecies, nElemental, nPetGrade, nPetStat, nPetStatPoten, nPetLv;
    int nSkillCoreIdx = 0;
    std::string m_strexplain;
    FIELDS_OF(UnidentifiedSkillCoreData, ItemColumns, m_strname, nItemGrade, m_btusetype, m_nuseweapone,
              m_nskilltype, nPetIdx, nSpecies, nElemental, nPetGrade, nPetStat, nPetStatPoten, nPetLv,
              nSkillCoreIdx, m_strexplain)
};

struct SkillCoreData : ItemAnswers<SkillCoreData>, ItemColumns {
    std::string m_strname;
    int nItemGrade = 0, m_btusetype = 0, m_nuseweapone = 0, m_nskilltype = 0;
    // Reaching the skill takes two steps. A core with 7 here leads to row 7 of petskillbook, and
    // the m_npointtoidx of that row is the skill; using 7 itself as a skill number would pick the
    // wrong one.
    int m_npointtoidx = 0;  // the pet skill book
    int m_nskillrate = 0;
    FIELDS_OF(SkillCoreData, ItemColumns, m_strname, nItemGrade, m_btusetype, m_nuseweapone, m_nskilltype,
              m_npointtoidx, m_nskillrate)
};

struct EquipItems {
    OrderedMap<int, EquipItemsData> equip_items;       // worn by the summoner
    OrderedMap<int, EquipPetItemsData> equippetitems;  // worn by pets
    // std::monostate holds no value, so in this map and the next three only the keys carry
    // information.
    OrderedMap<std::string, std::monostate> sellType;
    OrderedMap<std::string, std::monostate> weaponType;
    OrderedMap<std::string, std::monostate> skillType;
    OrderedMap<std::string, std::monostate> gradeType;
    // Holds settings and not a list of items, hence the fixed key. Look the row up by key 1, not
    // by position.
    OrderedMap<int, PetEqTakeOffData> PetEqTakeOff;    // row 1
    OrderedMap<int, AlchemyConfigData> AlchemyConfig;  // row 1
    OrderedMap<int, SoftenConfigData> SoftenConfig;
    OrderedMap<int, PetEqDecomData> PetEqDecom;
    OrderedMap<int, BonusGroupData> BonusGroup;
    FIELDS(EquipItems, equip_items, equippetitems, sellType, weaponType, skillType, gradeType, PetEqTakeOff,
           AlchemyConfig, SoftenConfig, PetEqDecom, BonusGroup)
};

struct EquipMakeRateTable {
    OrderedMap<int, EquipMakeRateData> equipmakerate;        // by line code
    OrderedMap<int, PetEquipMakeRateData> petequipmakerate;  // by line code
    FIELDS(EquipMakeRateTable, equipmakerate, petequipmakerate)
};

struct MaterialTable {
    OrderedMap<int, MaterialItemData> materialitem;
    OrderedMap<int, GhostpieceItemData> ghostpieceitem;
    // The type is qualified because the member has the same name. An unqualified Reward28 would
    // change its meaning inside the struct, which C++ does not allow.
    OrderedMap<int, JsonData::Reward28> Reward28;
    FIELDS(MaterialTable, materialitem, ghostpieceitem, Reward28)
};

struct ConsumItemTable {
    OrderedMap<int, ConsumItemData> consumitem;
    OrderedMap<int, LvUPDonePointData> lvupdonepoint;
    FIELDS(ConsumItemTable, consumitem, lvupdonepoint)
};

struct GachaItemTable {
    OrderedMap<int, GachaItemData> gachaitem;
    FIELDS(GachaItemTable, gachaitem)
};

struct GachaMoneyTable {
    OrderedMap<int, GachaMoneyData> GachaMoney;
    FIELDS(GachaMoneyTable, GachaMoney)
};

struct SelectBoxTable {
    OrderedMap<int, SelectBoxData> SelectBox;
    OrderedMap<int, SelectGroupData> SelectGroup;
    FIELDS(SelectBoxTable, SelectBox, SelectGroup)
};

struct SkillBookTable {
    OrderedMap<int, UnidentifiedSkillBookData> unidentified_skill_book;
    // Both this map and petskillbook have int keys, so a mix-up compiles. Skill columns of pets,
    // such as PetTableData::m_npetskill1, belong to petskillbook.
    OrderedMap<int, SkillBookData> skill_book;  // the summoner's
    OrderedMap<int, PetSkillBookData> petskillbook;
    OrderedMap<int, UnidentifiedSkillCoreData> UnidentifiedSkillCore;
    OrderedMap<int, SkillCoreData> SkillCore;
    FIELDS(SkillBookTable, unidentified_skill_book, skill_book, petskillbook, UnidentifiedSkillCore,
           SkillCore)
};

}  // namespace JsonData
