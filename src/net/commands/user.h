#pragma once

#include <optional>
#include <vector>

#include "core/global/events.h"
#include "engine/record/ordered_map.h"
#include "net/packets/items.h"
#include "net/packets/pets.h"
#include "net/packets/player.h"
#include "net/packets/quests.h"
#include "net/request.h"

// Account, character and daily matters: commands 1001 to 1035.
//
// In all answer records a std::optional may be missing. Any other record, list or map must be there: an
// answer without it counts as refused and reaches no handler. Numbers that are missing count as 0, without a
// word in the log. What the player is shown needs its record all the same, such as the `user_info` of
// P_USER_GET_USER_INFO.

struct P_USER_LOGIN {
    static constexpr auto cmd = HttpProtocol::P_USER_LOGIN;
    std::string uuid = {};  // of the account
    int deviceType = 0;
    int linkType = 0;  // Data::LinkType
    std::string version = {};
    std::string store = {};
    FIELDS(P_USER_LOGIN, uuid, deviceType, linkType, version, store)
};
struct P_USER_LOGIN_RESULT {
    std::string rnd = {};  // the login number: a whole one above 0, another one at each login
    P_USER_GET_USER_INFO_RESULT_INFO info = {};
    FIELDS(P_USER_LOGIN_RESULT, rnd, info)
};

struct P_USER_REGISTER {
    static constexpr auto cmd = HttpProtocol::P_USER_REGISTER;
    std::string uuid = {};
    int deviceType = 0;
    int linkType = 0;
    FIELDS(P_USER_REGISTER, uuid, deviceType, linkType)
};
struct P_USER_REGISTER_RESULT {};

struct P_USER_CREATE_CHAR {
    static constexpr auto cmd = HttpProtocol::P_USER_CREATE_CHAR;
    std::string name = {};
    int sex = 0;
    int hairStyle = 0;
    int hairColor = 0;
    FIELDS(P_USER_CREATE_CHAR, name, sex, hairStyle, hairColor)
};
struct P_USER_CREATE_CHAR_RESULT {
    std::string name = {};
    FIELDS(P_USER_CREATE_CHAR_RESULT, name)
};

// Everything that the character owns; its answer stands with the item records.
struct P_USER_ASSET_INFO {
    static constexpr auto cmd = HttpProtocol::P_USER_ASSET_INFO;
    std::optional<std::string> type = {};  // unset and empty both mean all
    FIELDS(P_USER_ASSET_INFO, type)
};

struct P_USER_SET_NAME {
    static constexpr auto cmd = HttpProtocol::P_USER_SET_NAME;
    std::string name = {};
    FIELDS(P_USER_SET_NAME, name)
};

struct P_USER_GET_USER_INFO {
    static constexpr auto cmd = HttpProtocol::P_USER_GET_USER_INFO;
};
struct P_USER_GET_USER_INFO_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_USER_GET_USER_INFO_RESULT, user_info)
};

struct P_USER_REWARD_HISTORY {
    static constexpr auto cmd = HttpProtocol::P_USER_REWARD_HISTORY;
};
struct P_USER_REWARD_HISTORY_RESULT {};

struct P_SERVER_TIME {
    static constexpr auto cmd = HttpProtocol::P_SERVER_TIME;
    int battleKey = 0;  // always the one of the moment in which the request is written
    FIELDS(P_SERVER_TIME, battleKey)
};
SendInfo GetData(P_SERVER_TIME packet);
struct P_SERVER_TIME_RESULT {
    int64_t server_time = 0;  // seconds since 1970, which the game shows as the time in Korea
    std::optional<std::vector<EventList>> evt = {};
    FIELDS(P_SERVER_TIME_RESULT, server_time, evt)
};

struct P_USER_CHECK_DAILY {
    static constexpr auto cmd = HttpProtocol::P_USER_CHECK_DAILY;
};
struct P_USER_CHECK_DAILY_RESULT {
    int action_point = 0;
    std::optional<std::vector<std::string>> stack_lists = {};  // kinds of items to ask for again
    FIELDS(P_USER_CHECK_DAILY_RESULT, action_point, stack_lists)
};

// Points to add, not the totals.
struct UserSetStat {
    int STR = 0, ITL = 0, CON = 0, AGI = 0, DEF = 0;
    FIELDS(UserSetStat, STR, ITL, CON, AGI, DEF)
};
struct P_USER_SET_STAT {
    static constexpr auto cmd = HttpProtocol::P_USER_SET_STAT;
    UserSetStat stat = {};
    FIELDS(P_USER_SET_STAT, stat)
};
struct P_USER_SET_STAT_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> stat = {};
    FIELDS(P_USER_SET_STAT_RESULT, stat)
};

struct P_USER_LEVEL_UP {
    static constexpr auto cmd = HttpProtocol::P_USER_LEVEL_UP;
    int curLevel = 0;
    int nowLevel = 0;
    FIELDS(P_USER_LEVEL_UP, curLevel, nowLevel)
};
struct P_USER_LEVEL_UP_RESULT : P_USER_GET_USER_INFO_RESULT {};

struct P_USER_SET_SKILL_EQUIP {
    static constexpr auto cmd = HttpProtocol::P_USER_SET_SKILL_EQUIP;
    int64_t skill_idx = 0;
    int skill_sidx = 0;
    int slot = 0;  // 1 or 2; 0 takes the book off
    FIELDS(P_USER_SET_SKILL_EQUIP, skill_idx, skill_sidx, slot)
};
struct P_USER_SET_SKILL_EQUIP_RESULT {
    int skill_sidx = 0;
    int64_t skill_idx = 0;
    int slot = 0;
    FIELDS(P_USER_SET_SKILL_EQUIP_RESULT, skill_sidx, skill_idx, slot)
};

struct P_USER_BUY_SMITH_SLOT {
    static constexpr auto cmd = HttpProtocol::P_USER_BUY_SMITH_SLOT;
    int cur_cnt = 0;
    FIELDS(P_USER_BUY_SMITH_SLOT, cur_cnt)
};
struct P_USER_BUY_SMITH_SLOT_RESULT : P_USER_GET_USER_INFO_RESULT {};

struct P_USER_SKILL_EQUIPLIST {
    static constexpr auto cmd = HttpProtocol::P_USER_SKILL_EQUIPLIST;
};
struct P_USER_SKILL_EQUIPLIST_RESULT {
    std::vector<SkillItem> skill_list = {};
    FIELDS(P_USER_SKILL_EQUIPLIST_RESULT, skill_list)
};

struct P_USER_HATCH_UNLOCK {
    static constexpr auto cmd = HttpProtocol::P_USER_HATCH_UNLOCK;
    int cur_cnt = 0;
    FIELDS(P_USER_HATCH_UNLOCK, cur_cnt)
};
struct P_USER_HATCH_UNLOCK_RESULT : P_USER_GET_USER_INFO_RESULT {};

struct P_USER_SET_TUTORIAL {
    static constexpr auto cmd = HttpProtocol::P_USER_SET_TUTORIAL;
    int tuto = 0;
    FIELDS(P_USER_SET_TUTORIAL, tuto)
};
struct P_USER_SET_TUTORIAL_RESULT {
    bool isUpdate = false;
    FIELDS(P_USER_SET_TUTORIAL_RESULT, isUpdate)
};

struct P_USER_SET_MAIN_PET {
    static constexpr auto cmd = HttpProtocol::P_USER_SET_MAIN_PET;
    int64_t pet_idx = 0;  // 0: none
    FIELDS(P_USER_SET_MAIN_PET, pet_idx)
};
struct P_USER_SET_MAIN_PET_RESULT {
    std::optional<P_PET_LIST_INFO> pet_info = {};
    FIELDS(P_USER_SET_MAIN_PET_RESULT, pet_info)
};

struct P_USER_USE_COUPON {
    static constexpr auto cmd = HttpProtocol::P_USER_USE_COUPON;
    std::string cpn_no = {};
    FIELDS(P_USER_USE_COUPON, cpn_no)
};
struct P_USER_USE_COUPON_RESULT {
    bool success = false;
    FIELDS(P_USER_USE_COUPON_RESULT, success)
};

struct P_USER_STAT_RESET {
    static constexpr auto cmd = HttpProtocol::P_USER_STAT_RESET;
};
struct P_USER_STAT_RESET_RESULT : P_USER_GET_USER_INFO_RESULT {};

struct P_USER_CHECK_NICKNAME {
    static constexpr auto cmd = HttpProtocol::P_USER_CHECK_NICKNAME;
    std::string name = {};
    FIELDS(P_USER_CHECK_NICKNAME, name)
};
struct P_USER_CHECK_NICKNAME_RESULT {};

struct P_GET_BUFF_INFO {
    static constexpr auto cmd = HttpProtocol::P_GET_BUFF_INFO;
};
struct P_GET_BUFF_INFO_RESULT {
    std::optional<BuffInfo> buff_info = {};
    FIELDS(P_GET_BUFF_INFO_RESULT, buff_info)
};

struct P_GET_NEW_TUTO {
    static constexpr auto cmd = HttpProtocol::P_GET_NEW_TUTO;
};
struct P_GET_NEW_TUTO_RESULT {
    int tuto = 0;  // odd: the first tutorial is done
    FIELDS(P_GET_NEW_TUTO_RESULT, tuto)
};

struct P_SET_NEW_TUTO {
    static constexpr auto cmd = HttpProtocol::P_SET_NEW_TUTO;
    int tuto_val = 0;
    FIELDS(P_SET_NEW_TUTO, tuto_val)
};
struct P_SET_NEW_TUTO_RESULT {};

struct P_USER_CHANGE_CHAR {
    static constexpr auto cmd = HttpProtocol::P_USER_CHANGE_CHAR;
    int hairStyle = 0;
    int hairColor = 0;
    FIELDS(P_USER_CHANGE_CHAR, hairStyle, hairColor)
};
