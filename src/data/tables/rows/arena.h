/*
 * Holds the rows of the arena tables and, at the end, the struct that gathers their maps. The rows
 * are plain data without a common base, so callers read the columns directly. Each struct names
 * its columns twice, once as members and once in FIELDS, and the two lists have to be kept in
 * step. An opponent is put together from two maps: its own row leads to a deck row by key.
 */
#pragma once

#include "data/tables/rows/bases.h"

namespace JsonData {

// A grade of the league: from nPreLp points on.
struct ArenaLeagueGrade {
    std::string strGradeName;
    // A grade refers to its neighbours by number, in nNextGradeKey and nPreKey, not by pointer.
    int nPreLp = 0, nMinLp = 0, nMaxLp = 0, nExpressMaxLp = 0, nNextLp = 0, nNextGradeKey = 0, nPreKey = 0,
        nDemotedCondition = 0, nDemotedLp = 0, nRefreshLp = 0, nLeagueGradeIco = 0, nIdx = 0;
    FIELDS(ArenaLeagueGrade, strGradeName, nPreLp, nMinLp, nMaxLp, nExpressMaxLp, nNextLp, nNextGradeKey,
           nPreKey, nDemotedCondition, nDemotedLp, nRefreshLp, nLeagueGradeIco, nIdx)
};

struct ArenaNpcDeck {
    int nIdx = 0;
    // These two are lists, while the other columns of a deck are single numbers.
    std::vector<int> nArenaPetIdx, nSummonOrder;
    int nGuildSkillRoleIdx = 0;
    FIELDS(ArenaNpcDeck, nIdx, nArenaPetIdx, nSummonOrder, nGuildSkillRoleIdx)
};

// An opponent played by the computer.
struct ArenaNPC {
    // Only a number: look it up in Arena::ArenaNpcDeck, and expect none if that map has no such
    // key.
    int nDeckIdx = 0;  // key of an ArenaNpcDeck row
    // The text as the table holds it; nothing here passes it through DisplayText.
    std::string strNpcName;
    int nSummonerSex = 0;
    int nWeaponType = 0;  // 1 sword, 2 staff, 3 bow
    int nNpcLevel = 0, nStrengthIncrease = 0, nAgileIncrease = 0, nIntelligenceIncrease = 0,
        nConstitutionIncrease = 0, nDefenceIncrease = 0, nCriticalRate = 0, nCriticalDamage = 0,
        nDefencePiercing = 0, nRegist = 0, nRegistPiercing = 0, nHitRate = 0, nDodgeRate = 0, nHpRegen = 0,
        nSummonerSkill1 = 0, nSummonerSkill2 = 0, nSummonerHair = 0, nSummonerHairColor = 0;
    // The plainest of its kind, as a row of equipment.
    int Weapon() const {
        // The sword is the base from which the other two weapons are counted.
        constexpr int SWORD = 30101001;
        // Staff and bow lie one and two steps of KIND_STEP further: type 3 gives 30101001 + 2 *
        // KIND_STEP. Type 1 adds nothing, and neither does an unknown type such as 0 or 7, so the
        // answer is then the sword.
        return SWORD + (nWeaponType == 2 || nWeaponType == 3 ? nWeaponType - 1 : 0) * Data::KIND_STEP;
    }
    FIELDS(ArenaNPC, nDeckIdx, strNpcName, nSummonerSex, nWeaponType, nNpcLevel, nStrengthIncrease,
           nAgileIncrease, nIntelligenceIncrease, nConstitutionIncrease, nDefenceIncrease, nCriticalRate,
           nCriticalDamage, nDefencePiercing, nRegist, nRegistPiercing, nHitRate, nDodgeRate, nHpRegen,
           nSummonerSkill1, nSummonerSkill2, nSummonerHair, nSummonerHairColor)
};

struct ArenaPet {
    int nPetIdx = 0;  // the species
    int nPotential = 0, nCriticalRate = 0, nCriticalDamage = 0, nDefencePiercing = 0, nRegist = 0,
        nRegistPiercing = 0, nHitRate = 0, nDodgeRate = 0, nHpRegen = 0, nSkillActiveRate = 0;
    FIELDS(ArenaPet, nPetIdx, nPotential, nCriticalRate, nCriticalDamage, nDefencePiercing, nRegist,
           nRegistPiercing, nHitRate, nDodgeRate, nHpRegen, nSkillActiveRate)
};

struct ArenaRewardMainData {
    int nArenaLeagueClass = 0, nRewardType = 0, nSellReflesh = 0, nMailLimitIdx = 0;
    FIELDS(ArenaRewardMainData, nArenaLeagueClass, nRewardType, nSellReflesh, nMailLimitIdx)
};

struct ArenaRewardListData {
    int nArenaRewardMain = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0;
    FIELDS(ArenaRewardListData, nArenaRewardMain, nItemType, nItemIdx, nItemCnt)
};

struct ArenaTicketData {
    int nItemType = 0, nRefreshTime = 0, nRefreshCnt = 0, nBuyMoneyType = 0, nBuyMoney = 0, nItemCnt = 0,
        nMaxFreeLimit = 0, nBuyLimit = 0, nSellRefresh = 0;
    FIELDS(ArenaTicketData, nItemType, nRefreshTime, nRefreshCnt, nBuyMoneyType, nBuyMoney, nItemCnt,
           nMaxFreeLimit, nBuyLimit, nSellRefresh)
};

struct ArenaMatchingData {
    int nMatchRefreshTime = 0, nMatchRefreshLimit = 0, nRefreshMoneyType = 0, nRefreshMoneyCnt = 0;
    FIELDS(ArenaMatchingData, nMatchRefreshTime, nMatchRefreshLimit, nRefreshMoneyType, nRefreshMoneyCnt)
};

struct Arena {
    // The member has the name of its row type, so the type is written with JsonData:: here and in
    // the next three maps; without it the name would change its meaning inside the struct.
    OrderedMap<int, JsonData::ArenaLeagueGrade> ArenaLeagueGrade;
    OrderedMap<int, JsonData::ArenaNpcDeck> ArenaNpcDeck;
    OrderedMap<int, JsonData::ArenaNPC> ArenaNPC;
    OrderedMap<int, JsonData::ArenaPet> ArenaPet;
    // The row types from here on end in Data, so they do not clash with the member names and need
    // no qualifier.
    OrderedMap<int, ArenaRewardMainData> ArenaRewardMain;
    OrderedMap<int, ArenaRewardListData> ArenaRewardList;
    OrderedMap<int, ArenaTicketData> ArenaTicket;      // row 1
    OrderedMap<int, ArenaMatchingData> ArenaMatching;  // row 1
    FIELDS(Arena, ArenaLeagueGrade, ArenaNpcDeck, ArenaNPC, ArenaPet, ArenaRewardMain, ArenaRewardList,
           ArenaTicket, ArenaMatching)
};

}  // namespace JsonData
