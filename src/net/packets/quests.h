#pragma once

#include <cstdint>
#include <string>

#include "engine/record/fields.h"

// The progress of one quest.
struct QuestInfo {
    int64_t idx = 0;
    int64_t cidx = 0;
    int qidx = 0;
    int quest_type = 0;
    int process_cnt = 0;
    int process_finish_cnt = 0;
    int variableidx = 0;
    int isReward = 0;  // 0 until the reward has been taken
    FIELDS(QuestInfo, idx, cidx, qidx, quest_type, process_cnt, process_finish_cnt, variableidx, isReward)
};

// An offered sub quest, with the columns of its row.
struct QuestSubInfo {
    int m_nidx = 0;
    int m_nlevelmin = 0, m_nlevelmax = 0;
    int m_nchance = 0;
    int m_variableidx = 0;
    int m_ncheckidx = 0, m_ncheckvalue = 0;
    int m_bitemtype1 = 0, m_ncleargold1 = 0;
    int m_bitemtype2 = 0, m_npointitemidx2 = 0, m_nitemcount2 = 0;
    int m_bitemtype3 = 0, m_ncontributepoint3 = 0;
    int m_nrewordexp4 = 0;
    std::string m_strquestname;
    int proccess_cnt = 0;
    int isReward = 0;
    int sum = 0;
    FIELDS(QuestSubInfo, m_nidx, m_nlevelmin, m_nlevelmax, m_nchance, m_variableidx, m_ncheckidx,
           m_ncheckvalue, m_bitemtype1, m_ncleargold1, m_bitemtype2, m_npointitemidx2, m_nitemcount2,
           m_bitemtype3, m_ncontributepoint3, m_nrewordexp4, m_strquestname, proccess_cnt, isReward, sum)
};

// The quest whose reward was just taken.
struct QuestResultInfo {
    int m_nidx = 0;
    int m_variableidx = 0;
    int m_ncheckidx = 0, m_ncheckvalue = 0;
    int m_bitemtype1 = 0, m_ncleargold1 = 0;
    int m_bitemtype2 = 0, m_npointitemidx2 = 0, m_nitemcount2 = 0;
    int m_nsellrefresh = 0;
    std::string m_strquestname;
    FIELDS(QuestResultInfo, m_nidx, m_variableidx, m_ncheckidx, m_ncheckvalue, m_bitemtype1, m_ncleargold1,
           m_bitemtype2, m_npointitemidx2, m_nitemcount2, m_nsellrefresh, m_strquestname)
};

struct GuildSkillList {
    int64_t idx = 0;
    int64_t cidx = 0;
    int skill_sidx = 0;
    int lv = 0;
    FIELDS(GuildSkillList, idx, cidx, skill_sidx, lv)
};
