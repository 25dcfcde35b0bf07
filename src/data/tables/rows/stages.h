/*
 * Declares the rows for stages, field maps, battles, waves, monsters, labyrinth floors and daily
 * stages, and the tables that hold them by int key. Rows refer to each other by key, not by
 * pointer: a battle names its waves, a fixed wave names a wave role for each turn, and a wave role
 * names monsters. Whoever follows a key has to pick the right table and allow for a missing row.
 * BattleCfgData is the exception, as it can hold copies of the rows that it names once Init has
 * run.
 */
#pragma once

#include <optional>

#include "data/tables/rows/bases.h"
#include "data/tables/rows/pets.h"

namespace JsonData {

// A stage of the chapter list.
struct Stage {
    int m_nidx = 0, m_nchapter = 0, m_btdifficulttype = 0, m_nchellengbattleidx = 0;
    // There is one challenge battle but a list of capture battles, so callers must cope with
    // several and with none.
    std::vector<int> m_ncapturebattleidx;
    std::string m_strchellengmap;
    // The keys of capturefieldconfig are numbers, so this text has to be converted before a
    // lookup.
    std::string m_strcapturemap;  // key of a field map, as text
    int m_nstageopen = 0;         // the stage that must be cleared; 0 for none
    std::vector<int> m_ngetpetidx;
    int m_nbattlescore = 0;
    std::vector<int> m_nitemidx, m_monsteridx;
    int nStageType = 0;  // 1 story, 2 event, 3 special
    int nUseItemIdx = 0, m_btuseapchelleng = 0, m_btuseapcapture = 0, nEventUseType = 0;
    std::string m_strchaptername, m_strbosstitle, m_strstagename, m_strstageexplain;
    FIELDS(Stage, m_nidx, m_nchapter, m_btdifficulttype, m_nchellengbattleidx, m_ncapturebattleidx,
           m_strchellengmap, m_strcapturemap, m_nstageopen, m_ngetpetidx, m_nbattlescore, m_nitemidx,
           m_monsteridx, nStageType, nUseItemIdx, m_btuseapchelleng, m_btuseapcapture, nEventUseType,
           m_strchaptername, m_strbosstitle, m_strstagename, m_strstageexplain)
};

// A boss of a field map.
struct BossStage {
    int m_nidx = 0, m_btdifficulttype = 0;
    std::string m_strchellengmap;
    std::vector<int> m_nitemtype, m_nitemidx;
    int nStageType = 0, nUseItemIdx = 0, m_btuseapchelleng = 0, m_nbattlescore = 0, nEventUseType = 0;
    std::string m_strchaptername;
    int m_nstageicon = 0;
    FIELDS(BossStage, m_nidx, m_btdifficulttype, m_strchellengmap, m_nitemtype, m_nitemidx, nStageType,
           nUseItemIdx, m_btuseapchelleng, m_nbattlescore, nEventUseType, m_strchaptername, m_nstageicon)
};

// A map to walk on, where battles are met.
struct CaptureFieldConfig {
    int m_nstageidx = 0;
    std::string m_strmapidx;
    int m_nbemapidx = 0, m_nrightmapidx = 0, m_btbattleseccheck = 0, m_btbattlechance = 0, m_nmodelprefep = 0,
        m_nobjectid = 0;
    std::vector<int> m_nbossstageidx;
    FIELDS(CaptureFieldConfig, m_nstageidx, m_strmapidx, m_nbemapidx, m_nrightmapidx, m_btbattleseccheck,
           m_btbattlechance, m_nmodelprefep, m_nobjectid, m_nbossstageidx)
};

// One battle.
struct BattleData {
    int m_nidx = 0;
    // Decides where m_nwaves leads: with type 2 an entry 5 is row 5 of wavecapture, with 1 or 3 it
    // is row 5 of waves.
    int m_bbattletype = 0;      // 1 challenge, 2 capture, 3 boss
    std::vector<int> m_nwaves;  // keys of waves, of wavecapture in a capture battle
    int m_nbattlespeed = 0, m_bcontinue = 0;
    // With 70000 no young monster comes in 70 of 100 cases on average, and the weights below
    // matter only for the other 30.
    int m_nnochance = 0;                      // out of 100000: no young monster comes
    // Weights count relative to their sum, which need not be 100: 1 and 3 give the second id three
    // parts of four. Both lists need the same length, or a weight is left without an id.
    std::vector<int> m_btyoungmonsterchance;  // one weight for each id below
    std::vector<int> m_nyoungmonsterid;
    int m_nbattleconfig = 0;
    std::string m_strmapidx;
    FIELDS(BattleData, m_nidx, m_bbattletype, m_nwaves, m_nbattlespeed, m_bcontinue, m_nnochance,
           m_btyoungmonsterchance, m_nyoungmonsterid, m_nbattleconfig, m_strmapidx)
};

// A wave that draws its monsters.
struct WaveCapture {
    int m_nidx = 0;
    // This is a pool to draw from, so its length does not tell how many monsters come.
    std::vector<int> m_nmonsteridx;
    int m_nlevelmin = 0, m_nlevelmax = 0, m_bfirstmonster = 0, m_baftermonster = 0, m_bturnsummonmin = 0,
        m_bturnsummonmax = 0;
    FIELDS(WaveCapture, m_nidx, m_nmonsteridx, m_nlevelmin, m_nlevelmax, m_bfirstmonster, m_baftermonster,
           m_bturnsummonmin, m_bturnsummonmax)
};

// A wave whose monsters are fixed: one wave role for each turn, 0 for none.
struct Waves {
    int m_nidx = 0;
    // The position is the turn: 12, 0, 15 brings wave role 12 on the first turn, nothing on the
    // second and role 15 on the third. Keep the zeros, since removing one would bring all later
    // monsters a turn too early.
    std::vector<int> m_nturnidx;
    FIELDS(Waves, m_nidx, m_nturnidx)
};

// Monsters that come together, with their places and levels.
struct WaveRole {
    int m_nidx = 0;
    // Read these lists by position: ids 101, 102 with places 1, 3 and levels 10, 12 put monster
    // 101 on place 1 at level 10 and monster 102 on place 3 at level 12. An entry added to one
    // list needs its partner in the others.
    std::vector<int> m_nmonsterid, m_bsummonwhere, m_bmonsterlevel;
    FIELDS(WaveRole, m_nidx, m_nmonsterid, m_bsummonwhere, m_bmonsterlevel)
};

// A monster of a stage or a labyrinth.
struct Monster : PetAnswers<Monster>, CreatureColumns {
    // Both values lie above the 0 of a plain monster, and the lesser boss is the smaller one, so
    // the order of the numbers matters to any comparison by size.
    static constexpr int LESSER_BOSS = 2, BOSS = 3;

    std::string m_strname;
    int m_bmonstertype = 0;  // 0, or one of these bosses
    float m_fscalevalue = 0;
    int m_btmonsterlevelmin = 0, m_btmonsterlevelmax = 0, m_nmodelprefep = 0;
    int m_nskillnormal = 0;  // keys of pet skill books
    int m_nskillactive = 0, m_nskillpassive = 0;
    // Wider than int, like the boss bonuses in LabyStageData; add it up in 64 bits, or a large
    // bonus is cut off.
    std::int64_t nBonusHpp = 0;

    // The race of a monster is stored in the inherited column m_btmpuse, whose name does not show
    // it.
    int GetRace() const override { return m_btmpuse; }

    FIELDS_OF(Monster, CreatureColumns, m_strname, m_bmonstertype, m_fscalevalue, m_btmonsterlevelmin,
              m_btmonsterlevelmax, m_nmodelprefep, m_nskillnormal, m_nskillactive, m_nskillpassive, nBonusHpp)
};

struct BasicCfg {
    int nTurn = 0, nAturn = 0, nRturn = 0, nRturnValue = 0, nStartMp = 0, nBuffMin = 0, nBuffMax = 0;
    // Empty in the default row that Init supplies for an unknown key, so check the size before
    // taking an entry.
    std::vector<int> nDamageDec;
    int nDamageDecTurn = 0;
    FIELDS(BasicCfg, nTurn, nAturn, nRturn, nRturnValue, nStartMp, nBuffMin, nBuffMax, nDamageDec,
           nDamageDecTurn)
};

// Cost of summoning: base and growth for each grade, a factor for each race.
struct SummonCfg {
    // In a default row these lists are empty and the factors below are 0, so a cost worked out
    // from one must not index blindly and comes to nothing when multiplied.
    std::vector<int> nNormalInc, nRareInc, nSoleInc, nHeroInc, nLegendInc, nMythologyInc;
    // One member for each race, not a map: a new race needs a member here and its name in FIELDS.
    float fWolf = 0, fDog = 0, fFox = 0, fDragon = 0, fShellFish = 0, fTiger = 0, fBear = 0, fLeopard = 0,
          fPisces = 0, fBirds = 0, fFairy = 0, fAlligator = 0, fPlant = 0, fHorse = 0, fCow = 0, fPig = 0,
          fGolem = 0, fDemon = 0;
    std::vector<int> nMultiSummon;
    FIELDS(SummonCfg, nNormalInc, nRareInc, nSoleInc, nHeroInc, nLegendInc, nMythologyInc, fWolf, fDog, fFox,
           fDragon, fShellFish, fTiger, fBear, fLeopard, fPisces, fBirds, fFairy, fAlligator, fPlant, fHorse,
           fCow, fPig, fGolem, fDemon, nMultiSummon)
};

struct WeaponCfg {
    float fSwordSpd = 0, fSwordHp = 0, fBowSpd = 0, fBowCrd = 0, fWandSpd = 0, fWandMp = 0;
    FIELDS(WeaponCfg, fSwordSpd, fSwordHp, fBowSpd, fBowCrd, fWandSpd, fWandMp)
};

struct AttributeCfg {
    int nCounterD = 0, nCounterC = 0, nCounterP = 0, nNoCounterD = 0, nNoCounterC = 0, nNoCounterP = 0;
    FIELDS(AttributeCfg, nCounterD, nCounterC, nCounterP, nNoCounterD, nNoCounterC, nNoCounterP)
};

// Declared ahead because Init takes it by reference, while the full type holds BattleCfgData rows
// and so has to follow. For the same reason Init is defined in rows.cpp.
struct BattleConfig;

// Names the four rows that a battle is tuned by. Init links them; a battle does so on a copy of its own.
struct BattleCfgData {
    // Each key belongs to its own map of the config given to Init, so the same number in two of
    // them names unrelated rows.
    int nBasicCfgIdx = 0, nSummonCfgIdx = 0, nWeaponCfgIdx = 0, nAttributeCfgIdx = 0;

    // Copies the rows, so they outlast the config, but later changes to it are not seen until Init
    // runs again. An unknown key is not reported: if nBasicCfgIdx is 9 and there is no row 9,
    // GetBasic returns a row whose nTurn is 0.
    void Init(const BattleConfig& config);
    // None before Init.
    const BasicCfg* GetBasic() const { return Linked(basicCfg_); }
    const SummonCfg* GetSummon() const { return Linked(summonCfg_); }
    const WeaponCfg* GetWeapon() const { return Linked(weaponCfg_); }
    const AttributeCfg* GetAttribute() const { return Linked(attributeCfg_); }

    FIELDS(BattleCfgData, nBasicCfgIdx, nSummonCfgIdx, nWeaponCfgIdx, nAttributeCfgIdx)

private:
    // Gives the address of the row inside this object, so the pointer must not outlive it. A copy
    // of the BattleCfgData holds rows of its own at other addresses.
    template <class Row>
    static const Row* Linked(const std::optional<Row>& link) {
        return link ? &*link : nullptr;
    }
    // Optional, so that a row not yet linked differs from a default row of zeros. These four are
    // left out of FIELDS because Init derives them from the keys.
    std::optional<BasicCfg> basicCfg_;
    std::optional<SummonCfg> summonCfg_;
    std::optional<WeaponCfg> weaponCfg_;
    std::optional<AttributeCfg> attributeCfg_;
};

// A floor of a labyrinth.
struct LabyStage {
    int nIdx = 0, nGroupNum = 0, nLabyIdx = 0, nQuickMove = 0;
    int nNStageIdx = 0;  // battles on the way
    int nBStageIdx = 0;  // battle against the boss
    std::string strMapIdx, strBattleMapIdx;
    int nBattleSecCheck = 0, nBattleChance = 0, nModelPrefep = 0;
    // Lists on both sides let floors branch and join, so a walk through a labyrinth cannot assume
    // a single next floor.
    std::vector<int> nPrevStageIdx, nNextStageIdx;
    std::string strGroupName;
    std::vector<int> nGetPetIdx, nItemType, nItemIdx, nMonsterIdx;
    std::string strStageName, strStageExplain;
    FIELDS(LabyStage, nIdx, nGroupNum, nLabyIdx, nQuickMove, nNStageIdx, nBStageIdx, strMapIdx,
           strBattleMapIdx, nBattleSecCheck, nBattleChance, nModelPrefep, nPrevStageIdx, nNextStageIdx,
           strGroupName, nGetPetIdx, nItemType, nItemIdx, nMonsterIdx, strStageName, strStageExplain)
};

struct LabyStageData {
    int nIdx = 0, nUseAp = 0, nBattleType = 0;
    int nBattleDataIdx = 0;  // key of a LabyBattleData row
    float fStatsUp = 0, fHpUp = 0;
    int nMonsterLevelMin = 0, nMonsterLevelMax = 0, nBossLevel = 0;
    std::int64_t nSBossBonusHP = 0, nBossBonusHP = 0;
    int nBattleConfig = 0, nBattleSpeed = 0;
    // Counts against a capture in spite of its name: raising it makes young monsters rarer, and at
    // 100000 none come.
    int nCaptureChance = 0;  // out of 100000: no young monster comes
    std::vector<int> nYoungMonsterChance, nYoungMonsterIdx;
    FIELDS(LabyStageData, nIdx, nUseAp, nBattleType, nBattleDataIdx, fStatsUp, fHpUp, nMonsterLevelMin,
           nMonsterLevelMax, nBossLevel, nSBossBonusHP, nBossBonusHP, nBattleConfig, nBattleSpeed,
           nCaptureChance, nYoungMonsterChance, nYoungMonsterIdx)
};

struct LabyBattleData {
    int nIdx = 0;
    // Bosses are kept apart from the monster pool, so code that needs all creatures of a battle,
    // for instance to load their models, has to go through both nMonsterIdx and nBossIdx.
    std::vector<int> nMonsterIdx, nBossIdx, nBossPos;
    int nFirstMonster = 0, nAfterMonster = 0, nTurnSummonMin = 0, nTurnSummonMax = 0;
    FIELDS(LabyBattleData, nIdx, nMonsterIdx, nBossIdx, nBossPos, nFirstMonster, nAfterMonster,
           nTurnSummonMin, nTurnSummonMax)
};

struct DailyStage {
    int nIdx = 0, nGroupNum = 0;
    // Leads to StageTable, whereas the column of the same name in LabyStageData leads to the
    // labyrinth's own battle table.
    int nBattleDataIdx = 0;  // key of a battledata row
    std::string strBattleMapIdx, strGroupName;
    std::vector<int> nItemType, nItemIdx, nMonsterIdx;
    std::string strStageName, strStageExplain;
    int nUseAp = 0;  // tickets
    int nUseItemIdx = 0;
    FIELDS(DailyStage, nIdx, nGroupNum, nBattleDataIdx, strBattleMapIdx, strGroupName, nItemType, nItemIdx,
           nMonsterIdx, strStageName, strStageExplain, nUseAp, nUseItemIdx)
};

struct BattleConfig {
    // The members are named like their row types, so the types need the JsonData prefix; without
    // it the name would change its meaning inside the struct.
    OrderedMap<int, JsonData::BattleCfgData> BattleCfgData;  // the arena uses 100001
    OrderedMap<int, JsonData::BasicCfg> BasicCfg;
    OrderedMap<int, JsonData::SummonCfg> SummonCfg;
    OrderedMap<int, JsonData::WeaponCfg> WeaponCfg;
    OrderedMap<int, JsonData::AttributeCfg> AttributeCfg;
    FIELDS(BattleConfig, BattleCfgData, BasicCfg, SummonCfg, WeaponCfg, AttributeCfg)
};

struct StageTable {
    OrderedMap<int, Stage> stage;
    OrderedMap<int, BossStage> bossstage;
    OrderedMap<int, CaptureFieldConfig> capturefieldconfig;  // by map number
    OrderedMap<int, BattleData> battledata;
    OrderedMap<int, WaveCapture> wavecapture;
    OrderedMap<int, Waves> waves;
    OrderedMap<int, WaveRole> waverole;
    // Keys work on two levels: the outer key picks a whole BattleConfig, whose maps have keys of
    // their own. Init resolves the four keys of a row in whichever config it is given.
    OrderedMap<int, BattleConfig> battleconfig;
    OrderedMap<int, Monster> monster;
    FIELDS(StageTable, stage, bossstage, capturefieldconfig, battledata, wavecapture, waves, waverole,
           battleconfig, monster)
};

struct AbyssLabyrinth {
    OrderedMap<int, JsonData::LabyStage> LabyStage;
    OrderedMap<int, JsonData::LabyStageData> LabyStageData;
    OrderedMap<int, JsonData::LabyBattleData> LabyBattleData;
    // Same row type as StageTable::monster but a separate map, so a key from a labyrinth row has
    // to be looked up here.
    OrderedMap<int, Monster> LabyMonster;
    FIELDS(AbyssLabyrinth, LabyStage, LabyStageData, LabyBattleData, LabyMonster)
};

struct DailyStageF {
    OrderedMap<int, JsonData::DailyStage> DailyStage;
    FIELDS(DailyStageF, DailyStage)
};

}  // namespace JsonData
