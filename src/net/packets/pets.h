#pragma once

#include <cstdint>
#include <string>

#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

struct P_PET_LIST_INFO {
    int64_t idx = 0;
    int64_t cidx = 0;
    int sidx = 0;  // species
    int grade = 0;
    int attr1 = 0, attr2 = 0;
    int whereget = 0;
    int lv = 0;
    int64_t exp = 0;
    int STRJ = 0, AGIJ = 0, ITLJ = 0, DEFJ = 0, CONJ = 0;  // growth, 0 to 100
    // Normal, active and passive skill.
    int SKILL1 = 0, SKILL1_ENCHANT = 0;
    int SKILL2 = 0, SKILL2_ENCHANT = 0;
    int SKILL3 = 0, SKILL3_ENCHANT = 0;
    // The two values of each: thousandths of what the skill's table says, so 1000 is as it stands there.
    int NSV1 = 0, NSV2 = 0;
    int ASV1 = 0, ASV2 = 0;
    int PSV1 = 0, PSV2 = 0;
    int nGhostPoint = 0;
    // Trained skills that wait to be taken.
    int T_SKILL1 = 0, T_SKILL2 = 0, T_SKILL3 = 0;
    int T_NSV1 = 0, T_NSV2 = 0, T_ASV1 = 0, T_ASV2 = 0, T_PSV1 = 0, T_PSV2 = 0;
    int isLock = 0;
    int Revise = 0;
    int status = 0;  // 0, 1 and 4 belong to the roster
    FIELDS(P_PET_LIST_INFO, idx, cidx, sidx, grade, attr1, attr2, whereget, lv, exp, STRJ, AGIJ, ITLJ, DEFJ,
           CONJ, SKILL1, SKILL1_ENCHANT, SKILL2, SKILL2_ENCHANT, SKILL3, SKILL3_ENCHANT, NSV1, NSV2, ASV1,
           ASV2, PSV1, PSV2, nGhostPoint, T_SKILL1, T_SKILL2, T_SKILL3, T_NSV1, T_NSV2, T_ASV1, T_ASV2,
           T_PSV1, T_PSV2, isLock, Revise, status)
};

// One tab of a deck field: for each of the nine places its entry order and its pet.
struct P_DECK_LIST_INFO {
    int64_t idx = 0;
    int64_t cidx = 0;
    int type = 0;  // 1 capture, 2 adventure, 3 pvp
    int deck = 0;  // tab 1 to 5
    int guildSkillNum = 0;
    int S1E = 0, S2E = 0, S3E = 0, S4E = 0, S5E = 0, S6E = 0, S7E = 0, S8E = 0, S9E = 0;
    int64_t S1P = 0, S2P = 0, S3P = 0, S4P = 0, S5P = 0, S6P = 0, S7P = 0, S8P = 0, S9P = 0;
    FIELDS(P_DECK_LIST_INFO, idx, cidx, type, deck, guildSkillNum, S1E, S1P, S2E, S2P, S3E, S3P, S4E, S4P,
           S5E, S5P, S6E, S6P, S7E, S7P, S8E, S8P, S9E, S9P)
};

namespace Data {

// One place of a deck, in the model and in the request that saves a tab.
struct sentry_slot {
    int m_bSlotNum = 0;    // 1 to 9
    int m_bEntry = 0;      // place in the entry order, from 1; 0 when empty
    int64_t m_petIdx = 0;  // 0 when empty
    FIELDS(sentry_slot, m_bSlotNum, m_bEntry, m_petIdx)
};
using DeckSlots = OrderedMap<std::string, sentry_slot>;  // "S1" to "S9"

}  // namespace Data

// A busy slot of the incubator.
struct HatchInfo {
    int64_t cidx = 0;
    int hatcher_num = 0;  // slot, from 1
    int total_time = 0;   // seconds
    int64_t finish_time = 0;
    int hatchstone_item_idx = 0;
    int64_t pet_idx = 0;  // the pet that will hatch
    int STRJ = 0, ITLJ = 0, CONJ = 0, AGIJ = 0, DEFJ = 0;
    int left_time = 0;
    FIELDS(HatchInfo, cidx, hatcher_num, total_time, finish_time, hatchstone_item_idx, pet_idx, STRJ, ITLJ,
           CONJ, AGIJ, DEFJ, left_time)
};

// The player's points in a hatch event.
struct HatcherPointsInfo {
    int64_t hr_idx = 0;
    int hr_group = 0;
    int64_t hr_cidx = 0;
    int hr_point = 0;
    int hr_reward_cnt = 0;
    int hr_total_point = 0;
    FIELDS(HatcherPointsInfo, hr_idx, hr_group, hr_cidx, hr_point, hr_reward_cnt, hr_total_point)
};
