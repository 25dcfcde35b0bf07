#pragma once

#include "data/tables/rows/bases.h"

namespace JsonData {

// What species, entries of the pet book and monsters have in common. Values are in thousandths.
struct CreatureColumns {
    int m_nidx = 0, m_bpetgrade = 0, m_bpetelemental1 = 0, m_bpetelemental2 = 0, m_nstrength = 0,
        m_nagile = 0, m_nintelligence = 0, m_ndefence = 0, m_nconstitution = 0, m_nstrengthincrease = 0,
        m_nagileincrease = 0, m_nintelligenceincrease = 0, m_ndefenceincrease = 0,
        m_nconstitutionincrease = 0, m_ncriticalrate = 0, m_ncriticaldamage = 0, m_ndefencepiercing = 0,
        m_nregist = 0, m_nregistpiercing = 0, m_nhitrate = 0, m_ndodgerate = 0, m_bthpregen = 0,
        m_nskillactiverate = 0, m_btmpuse = 0;
    std::string m_strpetico;
    FIELDS(CreatureColumns, m_nidx, m_bpetgrade, m_bpetelemental1, m_bpetelemental2, m_nstrength, m_nagile,
           m_nintelligence, m_ndefence, m_nconstitution, m_nstrengthincrease, m_nagileincrease,
           m_nintelligenceincrease, m_ndefenceincrease, m_nconstitutionincrease, m_ncriticalrate,
           m_ncriticaldamage, m_ndefencepiercing, m_nregist, m_nregistpiercing, m_nhitrate, m_ndodgerate,
           m_bthpregen, m_nskillactiverate, m_btmpuse, m_strpetico)
};

// Two materials and money.
struct TrainingCost {
    int m_bitemtype1 = 0, m_npointtoidx1 = 0, m_npointcnt1 = 0, m_bitemtype2 = 0, m_npointtoidx2 = 0,
        m_npointcnt2 = 0, m_btitemtype = 0, m_nneedmoney = 0;
    FIELDS(TrainingCost, m_bitemtype1, m_npointtoidx1, m_npointcnt1, m_bitemtype2, m_npointtoidx2,
           m_npointcnt2, m_btitemtype, m_nneedmoney)
};

// A species.
struct PetTableData : PetAnswers<PetTableData>, CreatureColumns {
    std::string m_strpetname;
    int Pet_Active_Rate = 0;
    int m_bcoast = 0;  // cost of summoning
    int nMoneyType = 0, nSellMoney = 0, m_nmodelprefab = 0, m_brace = 0;
    float fSellValue = 0;  // weight of the level in the price
    int m_npetskill1 = 0;  // keys of pet skill books
    int m_npetskill2 = 0, m_npetskill3 = 0;
    int m_npointtoidx = 0;  // its own soul piece
    int m_npointcnt = 0;
    FIELDS_OF(PetTableData, CreatureColumns, m_strpetname, Pet_Active_Rate, m_bcoast, nMoneyType, nSellMoney,
              m_nmodelprefab, m_brace, fSellValue, m_npetskill1, m_npetskill2, m_npetskill3, m_npointtoidx,
              m_npointcnt)
};

// A young monster that can be captured, with the bounds of its gauges.
struct YoungMonster {
    int m_nidx = 0;
    int m_npointtoidx = 0;  // the species that it becomes
    int m_btyounghungermin = 0, m_btyounghungermax = 0, m_btyounghungerbase = 0, m_nyoungsatismin = 0,
        m_nyoungsatismax = 0, m_nyoungsatisbase = 0;
    int m_byoungrateturn = 0;  // turns until it acts
    int m_nescape = 0, m_nescapefail = 0, m_nproboke = 0, m_nmodelprefab = 0;
    FIELDS(YoungMonster, m_nidx, m_npointtoidx, m_btyounghungermin, m_btyounghungermax, m_btyounghungerbase,
           m_nyoungsatismin, m_nyoungsatismax, m_nyoungsatisbase, m_byoungrateturn, m_nescape, m_nescapefail,
           m_nproboke, m_nmodelprefab)
};

// An entry of the pet book.
struct PetBookData : PetAnswers<PetBookData>, CreatureColumns {
    std::string m_strpetname;
    int m_bcoast = 0, m_nmodelprefab = 0, m_brace = 0;
    int m_npetskill1 = 0;  // keys of pet skill books
    int m_npetskill2 = 0, m_npetskill3 = 0;
    FIELDS_OF(PetBookData, CreatureColumns, m_strpetname, m_bcoast, m_nmodelprefab, m_brace, m_npetskill1,
              m_npetskill2, m_npetskill3)
};

// What a pet must have reached to evolve.
struct EvolutionConfigData {
    int m_bevolutionuselevel = 0, m_nneedghostpoint = 0, m_nneedpotential = 0, m_btitemtype = 0,
        m_nneedmoney = 0;
    FIELDS(EvolutionConfigData, m_bevolutionuselevel, m_nneedghostpoint, m_nneedpotential, m_btitemtype,
           m_nneedmoney)
};

// Materials (the second of a pair replaces the first) and the species that may come out.
struct PetEvolutionTableData {
    int m_nidx = 0, m_npointtoidx1_1 = 0, m_npointcnt1_1 = 0, m_npointtoidx1_2 = 0, m_npointcnt1_2 = 0,
        m_npointtoidx2_1 = 0, m_npointcnt2_1 = 0, m_evolutionfaillper = 0;
    int m_nevolutionsuccessidx1 = 0;  // 0: it cannot evolve
    int m_nevolutionsuccessidx2 = 0, m_nevolutionsuccessidx3 = 0, m_nevolutionsuccessidx4 = 0,
        m_nevolutionsuccessidx5 = 0, m_nevolutionsuccessidx6 = 0, m_nevolutionsuccessidx7 = 0,
        m_nevolutionsuccessidx8 = 0, m_nevolutionsuccessidx9 = 0, m_nevolutionsuccessidx10 = 0;
    FIELDS(PetEvolutionTableData, m_nidx, m_npointtoidx1_1, m_npointcnt1_1, m_npointtoidx1_2, m_npointcnt1_2,
           m_npointtoidx2_1, m_npointcnt2_1, m_evolutionfaillper, m_nevolutionsuccessidx1,
           m_nevolutionsuccessidx2, m_nevolutionsuccessidx3, m_nevolutionsuccessidx4, m_nevolutionsuccessidx5,
           m_nevolutionsuccessidx6, m_nevolutionsuccessidx7, m_nevolutionsuccessidx8, m_nevolutionsuccessidx9,
           m_nevolutionsuccessidx10)
};

struct RebirthConfigData {
    int m_brebirthneedlevel = 0, m_nrebirthneedghostpoint = 0, m_btitemtype = 0, m_nneedmoney = 0;
    FIELDS(RebirthConfigData, m_brebirthneedlevel, m_nrebirthneedghostpoint, m_btitemtype, m_nneedmoney)
};

// A soul piece, or a common one in its place.
struct PetRebirthTableData {
    int m_nidx = 0, m_npointtoidx1 = 0, m_npointcnt1 = 0, m_npointtoidx2 = 0, m_npointcnt2 = 0;
    FIELDS(PetRebirthTableData, m_nidx, m_npointtoidx1, m_npointcnt1, m_npointtoidx2, m_npointcnt2)
};

struct PetVariationConfigData {
    int nNeedGhostPoint = 0, nItemType = 0, nBuyMoney = 0;
    FIELDS(PetVariationConfigData, nNeedGhostPoint, nItemType, nBuyMoney)
};

struct PetVariationData {
    int nIdx = 0;
    std::vector<int> nPetVariationIdx;
    FIELDS(PetVariationData, nIdx, nPetVariationIdx)
};

// One variation: the species that comes out, and its price in materials.
struct PetVariationIdxData {
    int nIdx = 0, nPetVariationIdx = 0, nMaterialIdx1 = 0, nItemCnt1 = 0, nMaterialIdx2 = 0, nItemCnt2 = 0,
        nNeedMaterial1 = 0, nNeedItemCnt1 = 0, nNeedMaterial2 = 0, nNeedItemCnt2 = 0;
    FIELDS(PetVariationIdxData, nIdx, nPetVariationIdx, nMaterialIdx1, nItemCnt1, nMaterialIdx2, nItemCnt2,
           nNeedMaterial1, nNeedItemCnt1, nNeedMaterial2, nNeedItemCnt2)
};

// Price of reinforcing a skill of a species.
struct PetEnchantData : TrainingCost {
    int m_nidx = 0;
    FIELDS_OF(PetEnchantData, TrainingCost, m_nidx)
};

// Price of training a skill of a species.
struct PetSkillValueEnchantData : TrainingCost {
    int m_nindex = 0;
    FIELDS_OF(PetSkillValueEnchantData, TrainingCost, m_nindex)
};

struct PetPerEinchentChanceData {
    int m_nincrease = 0;
    FIELDS(PetPerEinchentChanceData, m_nincrease)
};

struct PetSkillChangeConfigData {
    int nItemType = 0, nItemIdx = 0, nItemCnt = 0;
    FIELDS(PetSkillChangeConfigData, nItemType, nItemIdx, nItemCnt)
};

// Pet skill books that a species may change to.
struct PetSkillChangeData {
    int nIdx = 0;
    std::vector<int> nPetNormalSkill, nPetActiveSkill, nPetPassiveSkill;
    FIELDS(PetSkillChangeData, nIdx, nPetNormalSkill, nPetActiveSkill, nPetPassiveSkill)
};

// A slot of the incubator.
struct HatchUnlockData {
    int m_nIncubator = 0, m_btincubatorlock = 0, m_btincubatorunlockcondition = 0,
        m_btincubatorunlockmoneytype = 0, m_btincubatorunlockmoney = 0;
    FIELDS(HatchUnlockData, m_nIncubator, m_btincubatorlock, m_btincubatorunlockcondition,
           m_btincubatorunlockmoneytype, m_btincubatorunlockmoney)
};

struct HatchConfigData {
    int m_nIncubator = 0, m_nhatchtime = 0, m_bthatchticket = 0, m_bhatchmoneytype = 0;
    FIELDS(HatchConfigData, m_nIncubator, m_nhatchtime, m_bthatchticket, m_bhatchmoneytype)
};

// A soul stone, from which a pet hatches.
struct HatchingStoneItemData : ItemAnswers<HatchingStoneItemData>, ItemColumns {
    std::string m_strname;
    int m_btitemgrade = 0;
    std::string m_strexplain;
    FIELDS_OF(HatchingStoneItemData, ItemColumns, m_strname, m_btitemgrade, m_strexplain)
};

struct MustHatchableData {
    std::string n_strpetname;
    int m_npetidx = 0;
    FIELDS(MustHatchableData, n_strpetname, m_npetidx)
};

// An event that counts hatched stones.
struct HatchPointGroupData {
    int nMaxPoint = 0, nRepeatCnt = 0;
    std::string dtOpen, dtClose, strIconIdx, strDescTitle;
    FIELDS(HatchPointGroupData, nMaxPoint, nRepeatCnt, dtOpen, dtClose, strIconIdx, strDescTitle)
};

struct PetTable {
    OrderedMap<int, PetTableData> pettable;      // by species id
    OrderedMap<int, YoungMonster> youngmonster;  // by young monster id
    FIELDS(PetTable, pettable, youngmonster)
};

struct PetBookTable {
    OrderedMap<int, PetBookData> petbook;  // by species id
    FIELDS(PetBookTable, petbook)
};

struct Altartable {
    OrderedMap<int, EvolutionConfigData> evolutionconfig;        // by pet grade
    OrderedMap<int, PetEvolutionTableData> petevolutiontable;    // by species id
    OrderedMap<int, RebirthConfigData> rebirthconfig;            // by pet grade
    OrderedMap<int, PetRebirthTableData> petrebirthtable;        // by species id
    OrderedMap<int, PetVariationConfigData> PetVariationConfig;  // row 1
    OrderedMap<int, PetVariationData> PetVariation;              // by species id
    OrderedMap<int, PetVariationIdxData> PetVariationIdx;
    FIELDS(Altartable, evolutionconfig, petevolutiontable, rebirthconfig, petrebirthtable, PetVariationConfig,
           PetVariation, PetVariationIdx)
};

struct TrainingTable {
    OrderedMap<int, PetEnchantData> petperenchant;                   // by species id
    OrderedMap<int, PetSkillValueEnchantData> petskillvalueenchant;  // by species id
    OrderedMap<int, PetPerEinchentChanceData> petPerEinchentChance;  // by reinforce level - 1
    OrderedMap<int, PetSkillChangeConfigData> PetSkillChangeConfig;  // by pet grade
    OrderedMap<int, PetSkillChangeData> PetSkillChange;              // by species id
    FIELDS(TrainingTable, petperenchant, petskillvalueenchant, petPerEinchentChance, PetSkillChangeConfig,
           PetSkillChange)
};

struct HatchTable {
    OrderedMap<int, HatchUnlockData> hatchunlock;  // in slot order
    OrderedMap<int, HatchConfigData> hatchconfig;  // by grade of the stone
    OrderedMap<int, HatchingStoneItemData> hatchingstoneitem;
    OrderedMap<int, MustHatchableData> musthatchtable;
    OrderedMap<int, HatchPointGroupData> HatchPointGroup;  // by event group
    FIELDS(HatchTable, hatchunlock, hatchconfig, hatchingstoneitem, musthatchtable, HatchPointGroup)
};

}  // namespace JsonData
