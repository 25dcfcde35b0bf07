/*
 * Covers the messages for mission progress, attendance, arena rewards, cleared stages and rewards
 * for time connected. Rewards work in pairs: an _INFO request tells what can be taken, and a
 * second request takes it. Some taking replies hold little or nothing, so fresh state has to be
 * fetched with the _INFO request afterwards. The quest types, OrderedMap and the user info are
 * reached through user.h, the only project header included.
 */
#pragma once

#include <optional>
#include <vector>

#include "net/commands/user.h"

// Missions, attendance, rewards and cleared stages: the rest of the commands 1015 to 1032.

struct P_USER_MISSION_UPDATE {
    static constexpr auto cmd = HttpProtocol::P_USER_MISSION_UPDATE;
    using QUEST_TYPE = ::QUEST_TYPE;
    int mission_sidx = 0;
    QUEST_TYPE type{};
    // An increase, not a total: going from 7 to 10 is sent as 3. Sending 10 would count the first
    // 7 twice.
    int count = 0;  // to add
    FIELDS(P_USER_MISSION_UPDATE, mission_sidx, type, count)
};
struct P_USER_MISSION_UPDATE_RESULT {
    // Progress comes as a QuestInfo here or as a QuestSubInfo in quest. The types differ and each
    // optional is tested by itself.
    std::optional<QuestInfo> mission_info = {};
    std::optional<QuestSubInfo> quest = {};
    FIELDS(P_USER_MISSION_UPDATE_RESULT, mission_info, quest)
};

struct P_USER_MISSION_REWARD {
    static constexpr auto cmd = HttpProtocol::P_USER_MISSION_REWARD;
    using QUEST_TYPE = ::QUEST_TYPE;
    int mission_sidx = 0;
    QUEST_TYPE type{};
    FIELDS(P_USER_MISSION_REWARD, mission_sidx, type)
};
struct P_USER_MISSION_REWARD_RESULT {
    std::optional<QuestResultInfo> mission_info = {};
    std::optional<QuestInfo> new_mission_info = {};
    // A list beside the single new_mission_info, so a reader interested in new missions has to
    // look at both.
    std::optional<std::vector<QuestInfo>> newMissions = {};
    std::optional<QuestInfo> mission_db_info = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_USER_MISSION_REWARD_RESULT, mission_info, new_mission_info, newMissions, mission_db_info,
           user_info)
};

struct P_USER_SUBQUEST_REFRESH {
    static constexpr auto cmd = HttpProtocol::P_USER_SUBQUEST_REFRESH;
    // A plain int, where the mission requests use QUEST_TYPE.
    int type = 0;
    FIELDS(P_USER_SUBQUEST_REFRESH, type)
};
// The three times sum up to the next free refresh.
struct P_USER_SUBQUEST_REFRESH_RESULT {
    // By the sum above, a last refresh at 1000 with 200 past and 400 left puts the next free one
    // at 1600.
    int64_t past_time = 0;
    int64_t last_refresh_time = 0;
    int64_t refresh_left_time = 0;
    std::optional<OrderedMap<int, QuestSubInfo>> data = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    bool free = false;
    FIELDS(P_USER_SUBQUEST_REFRESH_RESULT, past_time, last_refresh_time, refresh_left_time, data, user_info,
           free)
};

// One series of attendance rewards.
struct AttendInfo {
    int64_t idx = 0;
    int64_t cidx = 0;
    int attend_type = 0;
    // With 4 taken the fifth is next, so in a list counted from zero this number is the index of
    // the next reward.
    int attend_num = 0;  // rewards taken
    int attend_total = 0;
    std::string last_date = {};
    FIELDS(AttendInfo, idx, cidx, attend_type, attend_num, attend_total, last_date)
};
struct P_USER_ATTEND_REWARD_INFO {
    static constexpr auto cmd = HttpProtocol::P_USER_ATTEND_REWARD_INFO;
};
struct P_USER_ATTEND_REWARD_INFO_RESULT {
    std::optional<std::vector<AttendInfo>> attends = {};
    FIELDS(P_USER_ATTEND_REWARD_INFO_RESULT, attends)
};

struct P_USER_ATTEND_REWARD {
    static constexpr auto cmd = HttpProtocol::P_USER_ATTEND_REWARD;
    // NEW is 2. A value-initialized type is 0 and names neither series.
    enum class ATTEND_TYPE { DAILY = 1, NEW };
    ATTEND_TYPE type{};
    FIELDS(P_USER_ATTEND_REWARD, type)
};
struct P_USER_ATTEND_REWARD_RESULT {
    P_USER_ATTEND_REWARD::ATTEND_TYPE type{};
    FIELDS(P_USER_ATTEND_REWARD_RESULT, type)
};

struct P_REWARD_ARENA_INFO {
    static constexpr auto cmd = HttpProtocol::P_REWARD_ARENA_INFO;
};
struct P_REWARD_ARENA_INFO_RESULT {
    // Tested one by one: day 0 and week 1 means that only the weekly reward is due, which is
    // requested as WEEKLY, 3.
    int day = 0, week = 0;  // above 0: can be taken
    FIELDS(P_REWARD_ARENA_INFO_RESULT, day, week)
};

struct ArenaRewardInfo {
    int sidx = 0;
    int cnt = 0;
    FIELDS(ArenaRewardInfo, sidx, cnt)
};
struct P_REWARD_ARENA {
    static constexpr auto cmd = HttpProtocol::P_REWARD_ARENA;
    // The values are set by hand and leave out 1, so they cannot be derived from a position in a
    // list.
    enum class REWARD_TYPE { NONE = 0, DAILY = 2, WEEKLY = 3 };
    REWARD_TYPE type{};
    FIELDS(P_REWARD_ARENA, type)
};
struct P_REWARD_ARENA_RESULT {
    // Starts as an existing empty vector thanks to std::in_place, so looping over it works even
    // when no reward arrived.
    std::optional<std::vector<ArenaRewardInfo>> rewardList{std::in_place};  // left out: nothing given
    int isReward = 0;
    int grade_key = 0;
    FIELDS(P_REWARD_ARENA_RESULT, rewardList, isReward, grade_key)
};

struct P_LABYRINTH_INFO {
    static constexpr auto cmd = HttpProtocol::P_LABYRINTH_INFO;
    // Because 0 asks for all groups, it cannot stand for a group of its own.
    int stageGroup = 0;  // 0: all
    FIELDS(P_LABYRINTH_INFO, stageGroup)
};
struct P_LABYRINTH_INFO_RESULT {
    // Group 2 with floors 1 to 3 cleared is the key 2 with the vector {1, 2, 3}.
    std::optional<OrderedMap<int, std::vector<int>>> labyrinthList = {};  // cleared floors by group
    FIELDS(P_LABYRINTH_INFO_RESULT, labyrinthList)
};

struct DailyStageList {
    int64_t ud_idx = 0;
    int64_t ud_cidx = 0;
    int ud_stage = 0;
    FIELDS(DailyStageList, ud_idx, ud_cidx, ud_stage)
};
struct P_DAILY_STAGE_INFO {
    static constexpr auto cmd = HttpProtocol::P_DAILY_STAGE_INFO;
};
struct P_DAILY_STAGE_INFO_RESULT {
    std::optional<std::vector<DailyStageList>> daily_stage_list = {};
    FIELDS(P_DAILY_STAGE_INFO_RESULT, daily_stage_list)
};

struct P_REWARD_ACC_CONNECT {
    static constexpr auto cmd = HttpProtocol::P_REWARD_ACC_CONNECT;
};
// Tells nothing about the reward given; P_ACC_CONNECT_INFO is the request that shows the new
// state.
struct P_REWARD_ACC_CONNECT_RESULT {};

// A reward for the time connected.
struct AccConnectRewardInfo {
    // In the same unit as acc_time, so the two can be compared directly; ten minutes are 600.
    int nTime = 0;  // seconds
    int nNextAccumIdx = 0;
    int nItemType = 0;
    int nItemIdx = 0;
    int nItemCnt = 0;
    int nMailLimitIdx = 0;
    FIELDS(AccConnectRewardInfo, nTime, nNextAccumIdx, nItemType, nItemIdx, nItemCnt, nMailLimitIdx)
};
struct P_ACC_CONNECT_INFO {
    static constexpr auto cmd = HttpProtocol::P_ACC_CONNECT_INFO;
};
struct P_ACC_CONNECT_INFO_RESULT {
    int acc_time = 0;  // seconds connected
    int left_time = 0;
    int current_key = 0;  // rewards taken
    // Optional, so test it before reading the time or the item of the reward.
    std::optional<AccConnectRewardInfo> reward_info = {};
    int64_t connect_time = 0;
    FIELDS(P_ACC_CONNECT_INFO_RESULT, acc_time, left_time, current_key, reward_info, connect_time)
};
