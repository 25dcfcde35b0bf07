#pragma once

#include "data/tables/rows/bases.h"

namespace JsonData {

// What a summoner of a level may do.
struct CostConfigData {
    int m_btlevel = 0;
    std::string m_strname;   // title
    int m_btcharisma = 0;    // leadership
    int m_btbatchlimit = 0;  // pets in a deck
    int m_nactiop = 0;       // most action points
    int m_nhungerp = 0;      // most food points
    FIELDS(CostConfigData, m_btlevel, m_strname, m_btcharisma, m_btbatchlimit, m_nactiop, m_nhungerp)
};

struct StatesStringConfigData {
    std::string m_strsummonorstat, m_strpetstat, m_strengstat;
    FIELDS(StatesStringConfigData, m_strsummonorstat, m_strpetstat, m_strengstat)
};

// Limits of the friend list.
struct SocialTableData {
    int m_bfriendmax = 0;
    int m_bdfriend = 0;  // friends that may be deleted in a day
    int m_bitemtype1 = 0, m_nssocialpoint = 0, m_bitemtype2 = 0, m_nrsocialpoint = 0;
    FIELDS(SocialTableData, m_bfriendmax, m_bdfriend, m_bitemtype1, m_nssocialpoint, m_bitemtype2,
           m_nrsocialpoint)
};

struct PetSkillValueMaxData {
    int m_nskillvaluemin = 0, m_nskillvaluemax = 0, m_nskillvaluetmax = 0, mMaxPopup = 0;
    FIELDS(PetSkillValueMaxData, m_nskillvaluemin, m_nskillvaluemax, m_nskillvaluetmax, mMaxPopup)
};

struct ShopNameIdxData {
    int m_nshopidx = 0;
    FIELDS(ShopNameIdxData, m_nshopidx)
};

// The picture that explains a screen.
struct PopupImageData {
    int m_strurl = 0;
    std::string m_strname;
    FIELDS(PopupImageData, m_strurl, m_strname)
};

struct StatsResetData {
    int m_bitemtype = 0, m_nbuymoney = 0;
    FIELDS(StatsResetData, m_bitemtype, m_nbuymoney)
};

// Points gained on reaching a level.
struct SummonerLvStates {
    int m_nstr = 0, m_nitl = 0, m_ncon = 0, m_nagi = 0, m_nsar = 0;
    FIELDS(SummonerLvStates, m_nstr, m_nitl, m_ncon, m_nagi, m_nsar)
};

struct LoadingTipData {
    std::string m_strtipdsc;
    FIELDS(LoadingTipData, m_strtipdsc)
};

// A shop: its tab, the price of new offers and of a further slot.
struct ShopConfigData {
    int m_nshopgruop = 0;
    std::string m_strshopname;
    int m_nopentime = 0, m_nclosetime = 0;
    int m_btitemtype = 0;  // paid for new offers
    int m_nbuymoney = 0, m_nrefreshtime = 0, m_bdefaultslot = 0, m_bmaxslot = 0;
    int m_btitemtype1 = 0;  // paid for a slot
    int m_nbuymoney1 = 0;
    FIELDS(ShopConfigData, m_nshopgruop, m_strshopname, m_nopentime, m_nclosetime, m_btitemtype, m_nbuymoney,
           m_nrefreshtime, m_bdefaultslot, m_bmaxslot, m_btitemtype1, m_nbuymoney1)
};

// A kind of mail.
struct MailLimitData {
    std::string m_strword;
    int m_nday = 0;  // above 364: it never expires
    std::string m_strTitle, m_strInfo;

    std::string GetWord() const { return DisplayText(m_strword); }
    std::string GetTitle() const { return DisplayText(m_strTitle); }
    std::string GetInfo() const { return DisplayText(m_strInfo); }

    FIELDS(MailLimitData, m_strword, m_nday, m_strTitle, m_strInfo)
};

struct OperConfigData {
    int nValue = 0;
    float fValue = 0;
    std::string strValue;
    FIELDS(OperConfigData, nValue, fValue, strValue)
};

// Letters for growth values from nPotenValue on.
struct PetPotenGradeData {
    int nPotenValue = 0;
    std::string strPotenGrade;
    FIELDS(PetPotenGradeData, nPotenValue, strPotenGrade)
};

// How far the grade counter runs up while a stone hatches.
struct HatchingEffectData {
    int nGradeNumMaxMin = 0, nGradeNumMaxMax = 0;
    FIELDS(HatchingEffectData, nGradeNumMaxMin, nGradeNumMaxMax)
};

struct BuyDonatePointData {
    int m_bbuyinc = 0, m_btcharisma = 0;
    float m_fincgold = 0;
    int nMaxPrice = 0, m_bitemtype3 = 0, m_ncontributepoint = 0, m_nsellrefresh = 0;
    FIELDS(BuyDonatePointData, m_bbuyinc, m_btcharisma, m_fincgold, nMaxPrice, m_bitemtype3,
           m_ncontributepoint, m_nsellrefresh)
};

// Experience needed at a level, and the sum of all levels before it, for the summoner and for pets of each
// grade.
struct ExpTableData {
    int m_blevel = 0;
    std::int64_t m_nsummonerneedexp = 0, nSummonerAccExp = 0, m_nnormalneedexp = 0, nNormalAccExp = 0,
                 m_nrareneedexp = 0, nRareAccExp = 0, m_nsoleneedexp = 0, nSoleAccExp = 0, m_nheroneedexp = 0,
                 nHeroAccExp = 0, m_nlegendneedexp = 0, nLegendAccExp = 0, m_nmythologyneedexp = 0,
                 nMythologyAccExp = 0;
    FIELDS(ExpTableData, m_blevel, m_nsummonerneedexp, nSummonerAccExp, m_nnormalneedexp, nNormalAccExp,
           m_nrareneedexp, nRareAccExp, m_nsoleneedexp, nSoleAccExp, m_nheroneedexp, nHeroAccExp,
           m_nlegendneedexp, nLegendAccExp, m_nmythologyneedexp, nMythologyAccExp)
};

// An effect that is loaded before a battle.
struct effect_list {
    std::string bundle, asset;
    FIELDS(effect_list, bundle, asset)
};

// Access to the community pages of a language. clientSecret is for that service alone: never show or log it.
struct CafeTableData {
    std::string strIdx, cafeId, clientId, clientSecret;
    int loungeNo = 0;
    FIELDS(CafeTableData, strIdx, cafeId, clientId, clientSecret, loungeNo)
};

// A source text in the two languages.
struct TransStr {
    std::string strDescKr, strDescEng;
    FIELDS(TransStr, strDescKr, strDescEng)
};

struct ChattabooTable {
    std::string m_strword;
    FIELDS(ChattabooTable, m_strword)
};

struct UIStringData {
    std::string m_strdesckr, m_strdescus;
    FIELDS(UIStringData, m_strdesckr, m_strdescus)
};

struct ButtnURLData {
    std::string m_strurl, m_strEnurl;
    FIELDS(ButtnURLData, m_strurl, m_strEnurl)
};

struct GlobalConfigureTable {
    OrderedMap<int, CostConfigData> costconfig;  // by summoner level
    OrderedMap<int, StatesStringConfigData> statesstringconfig;
    OrderedMap<int, SocialTableData> socialtable;            // row 1
    OrderedMap<int, PetSkillValueMaxData> petskillvaluemax;  // by pet grade
    OrderedMap<std::string, ShopNameIdxData> shopnameidx;
    OrderedMap<std::string, PopupImageData> popupimg;      // by name of the screen
    OrderedMap<int, StatsResetData> statsreset;            // row 1
    OrderedMap<int, SummonerLvStates> summoner_lv_states;  // by summoner level, from 2
    OrderedMap<int, LoadingTipData> loadingtip;            // from 0 on
    OrderedMap<int, ShopConfigData> shopconfig;            // by SHOP_GROUP
    OrderedMap<int, MailLimitData> MailLimit;              // by kind of mail
    OrderedMap<std::string, OperConfigData> OperConfig;    // by name of the setting
    OrderedMap<int, PetPotenGradeData> PetPotenGrade;
    OrderedMap<int, HatchingEffectData> hatchingeffect;  // by grade
    OrderedMap<int, BuyDonatePointData> buydonatepoint;  // row 1
    FIELDS(GlobalConfigureTable, costconfig, statesstringconfig, socialtable, petskillvaluemax, shopnameidx,
           popupimg, statsreset, summoner_lv_states, loadingtip, shopconfig, MailLimit, OperConfig,
           PetPotenGrade, hatchingeffect, buydonatepoint)
};

struct ExpTable {
    OrderedMap<int, ExpTableData> exptable;  // by level, ascending; the last row only ends the list
    FIELDS(ExpTable, exptable)
};

struct EffectList {
    OrderedMap<int, JsonData::effect_list> effect_list;
    FIELDS(EffectList, effect_list)
};

struct CafeTable_ {
    OrderedMap<std::string, CafeTableData> CafeTable;  // by language
    FIELDS(CafeTable_, CafeTable)
};

// Texts. The keys of the first two maps are the source texts.
struct ZStringTable {
    OrderedMap<std::string, TransStr> TransStr1;
    OrderedMap<std::string, TransStr> TransStr2;
    OrderedMap<std::string, std::monostate> nametaboo;  // the keys are the words that no name may contain
    OrderedMap<int, ChattabooTable> chattaboo;          // words that chat hides
    OrderedMap<std::string, UIStringData> uistring;     // by text key
    OrderedMap<std::string, ButtnURLData> buttonurl;    // by name of the link
    FIELDS(ZStringTable, TransStr1, TransStr2, nametaboo, chattaboo, uistring, buttonurl)
};

struct TransStrClass {
    OrderedMap<std::string, TransStr> TransStr1;
    OrderedMap<std::string, TransStr> TransStr2;
    FIELDS(TransStrClass, TransStr1, TransStr2)
};

}  // namespace JsonData
