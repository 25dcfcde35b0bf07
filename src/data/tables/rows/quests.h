/*
 * Describes the rows and tables for quests, missions, guild skills, assignments, attendance
 * rewards and the tutorial. Quest and mission rows join MissionColumns, the goal and first
 * rewards, with QuestAnswers, whose virtual getters they override where their own columns hold the
 * answer. Assignments use QuestAnswers too but declare their goal columns themselves. Texts are
 * stored raw and pass through DisplayText or DisplayTextWithUser when a getter is called. Links
 * between rows are plain numbers, and some columns of the same name mean different things in
 * different rows, so check the row type before following one.
 */
#pragma once

#include "data/tables/rows/bases.h"
#include "data/tables/rows/config.h"

namespace JsonData {

// A goal: what is counted, up to which value, and the first rewards.
struct MissionColumns {
    // The digit at the end of a reward column is its slot. Slot 1 is money, a type with an amount;
    // slot 2 is an item, with type, index and count. Derived rows go on from slot 3.
    int m_nidx = 0, m_variableidx = 0, m_ncheckidx = 0, m_ncheckvalue = 0, m_bitemtype1 = 0,
        m_ncleargold1 = 0, m_bitemtype2 = 0, m_npointitemidx2 = 0, m_nitemcount2 = 0;
    std::string m_strquestname, m_strquestdesc, m_strquesticon;
    FIELDS(MissionColumns, m_nidx, m_variableidx, m_ncheckidx, m_ncheckvalue, m_bitemtype1, m_ncleargold1,
           m_bitemtype2, m_npointitemidx2, m_nitemcount2, m_strquestname, m_strquestdesc, m_strquesticon)
};

struct SubQuestConfigData {
    int m_nitemtype = 0, m_nbuymoney = 0;
    // Kept as text as it stands in the table; turning it into a time is left to the reader of the
    // row.
    std::string m_strrefleshtime;
    FIELDS(SubQuestConfigData, m_nitemtype, m_nbuymoney, m_strrefleshtime)
};

struct MainQuestData : QuestAnswers<MainQuestData>, MissionColumns {
    // Slot 3 is an item and slot 4 is money, the reverse of the order in MissionColumns. The
    // experience shares the digit 4 but has no getter here.
    int m_nquestopenidx = 0, m_nquestacceptlv = 0, m_bitemtype3 = 0, m_npointitemidx3 = 0, m_nitemcount3 = 0,
        m_bitemtype4 = 0, m_ncontributepoint4 = 0, m_nrewordexp4 = 0;
    std::string m_strnpcdesc;   // on the board
    std::string m_strnpcdesc1;  // the guide at the start
    std::string m_strnpcdesc2;  // the guide at the end

    // The ending _2 means the second reward of its kind, not the column digit: the second money
    // comes from slot 4 and the second item from slot 3.
    int GetRewardMoneyType_2() const override { return m_bitemtype4; }
    int GetRewardMoney_2() const override { return m_ncontributepoint4; }
    int GetRewardItemType_2() const override { return m_bitemtype3; }
    int GetRewardItemIndex_2() const override { return m_npointitemidx3; }
    int GetRewardItemCount_2() const override { return m_nitemcount3; }
    // The three texts are built anew on each call through DisplayTextWithUser, so show the result
    // of the getter and not the raw column.
    std::string GetBoardText() const override { return DisplayTextWithUser(m_strnpcdesc); }
    std::string GetStartNPCTalkText() const override { return DisplayTextWithUser(m_strnpcdesc1); }
    std::string GetEndNPCTalkText() const override { return DisplayTextWithUser(m_strnpcdesc2); }

    FIELDS_OF(MainQuestData, MissionColumns, m_nquestopenidx, m_nquestacceptlv, m_bitemtype3,
              m_npointitemidx3, m_nitemcount3, m_bitemtype4, m_ncontributepoint4, m_nrewordexp4, m_strnpcdesc,
              m_strnpcdesc1, m_strnpcdesc2)
};

struct SubQuestData : QuestAnswers<SubQuestData>, MissionColumns {
    // m_bitemtype3 is a type of money here, paired with m_ncontributepoint3, while the column of
    // that name in MainQuestData is the type of an item.
    int m_nlevelmin = 0, m_nlevelmax = 0, m_bitemtype3 = 0, m_ncontributepoint3 = 0, m_nrewordexp4 = 0;

    // Only the second money is overridden. A sub quest has no columns for a second item, so those
    // questions stay with QuestAnswers.
    int GetRewardMoneyType_2() const override { return m_bitemtype3; }
    int GetRewardMoney_2() const override { return m_ncontributepoint3; }

    FIELDS_OF(SubQuestData, MissionColumns, m_nlevelmin, m_nlevelmax, m_bitemtype3, m_ncontributepoint3,
              m_nrewordexp4)
};

// Adds no columns to MissionColumns, as do the weekly and monthly rows. They are still separate
// types, so a row of one kind cannot be passed as another by mistake.
struct DailyMissionData : QuestAnswers<DailyMissionData>, MissionColumns {
    FIELDS_OF(DailyMissionData, MissionColumns)
};

struct WeekMissionData : QuestAnswers<WeekMissionData>, MissionColumns {
    FIELDS_OF(WeekMissionData, MissionColumns)
};

struct MonthMissionData : QuestAnswers<MonthMissionData>, MissionColumns {
    FIELDS_OF(MonthMissionData, MissionColumns)
};

// A skill of the guild; level n has its numbers in the role row m_nidx + n - 1.
struct GuildSkillPassiveData : ItemAnswers<GuildSkillPassiveData> {
    // There is no ItemColumns base here, so the row declares its icon column itself and uses
    // FIELDS, not FIELDS_OF. Numbers of skills must lie at least mn_bmaxskilllv apart: a skill 101
    // with 10 levels takes the role rows 101 to 110.
    int m_nidx = 0, m_skilltype = 0;
    std::string m_strskillname;
    int mn_bmaxskilllv = 0, mn_bneedsmlevel = 0;
    int mn_nneedskillidx = 0;  // to be learnt before; 0 for none
    int mn_bneedskilllv = 0, m_bitemtype = 0, mn_bneedskillpoint = 0, m_biconloca = 0;
    std::string m_strIcon, m_strdsec1, m_strdsec2;

    std::string GetSkillContent1() const { return DisplayText(m_strdsec1); }
    std::string GetSkillContent2() const { return DisplayText(m_strdsec2); }

    FIELDS(GuildSkillPassiveData, m_nidx, m_skilltype, m_strskillname, mn_bmaxskilllv, mn_bneedsmlevel,
           mn_nneedskillidx, mn_bneedskilllv, m_bitemtype, mn_bneedskillpoint, m_biconloca, m_strIcon,
           m_strdsec1, m_strdsec2)
};

struct GuildSkillRoleData {
    int m_nidx = 0;
    float m_fskillparam1 = 0, m_fskillparam2 = 0, m_fskillparam3 = 0, m_fskillparam4 = 0;
    FIELDS(GuildSkillRoleData, m_nidx, m_fskillparam1, m_fskillparam2, m_fskillparam3, m_fskillparam4)
};

struct BuySkillPointData {
    int m_nidx = 0, m_nneeddonepoint = 0;
    FIELDS(BuySkillPointData, m_nidx, m_nneeddonepoint)
};

struct GuildSkillConfig {
    int m_bitemtype = 0, m_nbuymoney = 0;
    FIELDS(GuildSkillConfig, m_bitemtype, m_nbuymoney)
};

// A chapter of assignments.
struct AssignmentConfigData {
    // The row does not carry its own number; a chapter is known only by its key in
    // AssignmentConfig. Keep the key when passing a row on.
    std::vector<int> nGroupRefer;  // chapters that it depends on; 0: open from the start
    std::vector<int> nGroupNext, nOpenCondition;
    std::string strChapter, strLockExplain, strOpenExplain;
    // Not the same as AssignmentListData::nRewardGroup, which selects reward rows. Here the number
    // is that of an assignment.
    int nRewardGroup = 0;  // the assignment that completes the chapter
    FIELDS(AssignmentConfigData, nGroupRefer, nGroupNext, nOpenCondition, strChapter, strLockExplain,
           strOpenExplain, nRewardGroup)
};

// MissionColumns is not a base, because the rewards lie in rows of their own. The goal columns
// repeat its names m_variableidx, m_ncheckidx and m_ncheckvalue, so code that takes a
// MissionColumns cannot take this row.
struct AssignmentListData : QuestAnswers<AssignmentListData> {
    int m_nidx = 0;
    int nAssginmentGroup = 0;  // its chapter
    std::vector<int> m_nquestopenidx, nNextQuestIdx;
    int m_variableidx = 0, m_ncheckidx = 0, m_ncheckvalue = 0;
    int nRewardGroup = 0;  // AssignmentReward rows of this group
    int nIconLocaX = 0, nIconLocaY = 0;
    // nIcon is text despite its prefix.
    std::string nIcon, strIconSubject, strMainSubject, strDetailExplain, strSummaryExplain;

    // Title and description have other column names than in MissionColumns, hence the overrides.
    // Only the description goes through DisplayTextWithUser.
    std::string GetQuestTitle() const override { return DisplayText(strMainSubject); }
    std::string GetQuestContent() const override { return DisplayTextWithUser(strDetailExplain); }

    FIELDS(AssignmentListData, m_nidx, nAssginmentGroup, m_nquestopenidx, nNextQuestIdx, m_variableidx,
           m_ncheckidx, m_ncheckvalue, nRewardGroup, nIconLocaX, nIconLocaY, nIcon, strIconSubject,
           strMainSubject, strDetailExplain, strSummaryExplain)
};

// An assignment with nRewardGroup 12 gets the rows whose nGroupIdx is 12. Since the group is a
// column and not the key, it can have several rewards.
struct AssignmentRewardData {
    int nGroupIdx = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0;
    FIELDS(AssignmentRewardData, nGroupIdx, nItemType, nItemIdx, nItemCnt)
};

struct AttendRewardData {
    // Mode and day together select a reward: mode 2 with day 3 is the third day for newcomers, and
    // day 3 alone could also be a daily row.
    int m_battendmode = 0;   // 1 daily, 2 newcomers
    int m_battendcount = 0;  // the day
    int m_bitemtype = 0, m_npointitemidx = 0, m_nitemcount = 0;
    FIELDS(AttendRewardData, m_battendmode, m_battendcount, m_bitemtype, m_npointitemidx, m_nitemcount)
};

struct AccumulateRewardData {
    int nTime = 0, nNextAccumIdx = 0, nItemType = 0, nItemIdx = 0, nItemCnt = 0, nMailLimitIdx = 0;
    FIELDS(AccumulateRewardData, nTime, nNextAccumIdx, nItemType, nItemIdx, nItemCnt, nMailLimitIdx)
};

// A step of the guided tour.
struct TutorialDsecData {
    std::string m_strdsec;
    int m_nsavepoint = 0, m_ncharacter = 0, m_ndialogtype = 0;
    std::vector<int> m_ndialogpos;
    std::string m_strobject;
    // Two opposite corners of an area. The vectors may be empty, so check their size before
    // reading a coordinate.
    std::vector<int> m_nposlefttop, m_nposrightbottom;
    int m_nblockstep = 0, m_nblocktype = 0;

    std::string GetTutorialDesc() const { return DisplayTextWithUser(m_strdsec); }

    FIELDS(TutorialDsecData, m_strdsec, m_nsavepoint, m_ncharacter, m_ndialogtype, m_ndialogpos, m_strobject,
           m_nposlefttop, m_nposrightbottom, m_nblockstep, m_nblocktype)
};

struct TutoConfigData {
    std::vector<int> nYoungMosterChance, nYoungMonsterIdx;
    int nCaptureCnt = 0;
    FIELDS(TutoConfigData, nYoungMosterChance, nYoungMonsterIdx, nCaptureCnt)
};

struct TutoDialogData {
    int nNextIdx = 0;
    std::string strName, strDialog, strDialogImage;
    int nEventFlag = 0;
    FIELDS(TutoDialogData, nNextIdx, strName, strDialog, strDialogImage, nEventFlag)
};

// Stands apart from CreatureColumns and PetAnswers, so code written for PetTableData does not
// accept it. The columns ending in Book have no counterpart in CreatureColumns.
struct TutoPetData {
    int nIdx = 0;
    std::string strName, strPetIco;
    int nPetGrade = 0, nPetElemental1 = 0, nPetElemental2 = 0, nStrength = 0, nAgile = 0, nIntelligence = 0,
        nDefence = 0, nConstitution = 0, nStrengthIncrease = 0, nAgileIncrease = 0, nIntelligenceIncrease = 0,
        nDefenceIncrease = 0, nConstitutionIncrease = 0, nStrengthBook = 0, nAgileBook = 0,
        nIntelligenceBook = 0, nDefenceBook = 0, nConstitutionBook = 0, nModelPrefab = 0;
    FIELDS(TutoPetData, nIdx, strName, strPetIco, nPetGrade, nPetElemental1, nPetElemental2, nStrength,
           nAgile, nIntelligence, nDefence, nConstitution, nStrengthIncrease, nAgileIncrease,
           nIntelligenceIncrease, nDefenceIncrease, nConstitutionIncrease, nStrengthBook, nAgileBook,
           nIntelligenceBook, nDefenceBook, nConstitutionBook, nModelPrefab)
};

// A young monster of the tutorial.
struct TutoYoungData {
    // Plays the part of YoungMonster for the tutorial, but its target is in TutoPet, whereas
    // YoungMonster::m_npointtoidx names a real species.
    int nIdx = 0;
    int nPointToIdx = 0;  // key of a TutoPet row
    int nHungerMin = 0, nHungerMax = 0, nHungerBase = 0, nSatisMin = 0, nSatisMax = 0, nSatisBase = 0,
        nRateTurn = 0, nEscape = 0, nEscapeFail = 0, nProboke = 0, nModelprefab = 0;
    FIELDS(TutoYoungData, nIdx, nPointToIdx, nHungerMin, nHungerMax, nHungerBase, nSatisMin, nSatisMax,
           nSatisBase, nRateTurn, nEscape, nEscapeFail, nProboke, nModelprefab)
};

struct GuildQuestTable {
    // The kinds of quest lie in separate maps, so the same number may occur in more than one; keep
    // the kind along with the number.
    OrderedMap<int, SubQuestConfigData> subquestconfig;
    OrderedMap<int, MainQuestData> mainquest;
    OrderedMap<int, SubQuestData> subquest;
    OrderedMap<int, DailyMissionData> dailymission;
    OrderedMap<int, WeekMissionData> weekmission;
    OrderedMap<int, MonthMissionData> monthmission;
    FIELDS(GuildQuestTable, subquestconfig, mainquest, subquest, dailymission, weekmission, monthmission)
};

struct GuildSkillTable {
    OrderedMap<int, GuildSkillPassiveData> guildskillpassive;
    // RoleOf(201, 5) gives 205, and level 1 gives the skill's own number. Levels count from 1:
    // level 0 would give 200, a row that is not this skill's. RoleOf only computes the key, so the
    // lookup still has to deal with an absent row.
    OrderedMap<int, GuildSkillRoleData> guildskillrole;  // by RoleOf
    OrderedMap<int, BuySkillPointData> buyskillpoint;
    OrderedMap<int, GuildSkillConfig> guildskillconfig;

    // The rows of a skill's levels follow each other, from its own number on.
    static constexpr int RoleOf(int skill, int level) { return skill + level - 1; }
    FIELDS(GuildSkillTable, guildskillpassive, guildskillrole, buyskillpoint, guildskillconfig)
};

struct AssignmentTable {
    OrderedMap<int, AssignmentConfigData> AssignmentConfig;
    OrderedMap<int, AssignmentListData> AssignmentList;
    OrderedMap<int, AssignmentRewardData> AssignmentReward;
    // Lets the field go by a second name, AssignmentList_, as well. The field is given as a
    // string, so renaming the member means changing it here too.
    FIELD_MARKS({.field = "AssignmentList", .alsoNamed = "AssignmentList_"})
    FIELDS(AssignmentTable, AssignmentConfig, AssignmentList, AssignmentReward)
};

struct AttendRewardTable {
    OrderedMap<int, AttendRewardData> attendreward;
    // nNextAccumIdx in a row names the row that follows, so removing or renumbering a row means
    // mending the link that leads to it.
    OrderedMap<int, AccumulateRewardData> AccumulateReward;  // for time spent online, from 1 on
    FIELDS(AttendRewardTable, attendreward, AccumulateReward)
};

struct TutorialTable {
    OrderedMap<int, TutorialDsecData> tutorialdesc;
    OrderedMap<int, TutoConfigData> TutoConfig;
    OrderedMap<int, TutoDialogData> TutoDialog;
    OrderedMap<int, TutoPetData> TutoPet;
    OrderedMap<int, TutoYoungData> TutoYoung;
    OrderedMap<int, PetPotenGradeData> PetPotenGrade;
    FIELDS(TutorialTable, tutorialdesc, TutoConfig, TutoDialog, TutoPet, TutoYoung, PetPotenGrade)
};

}  // namespace JsonData
