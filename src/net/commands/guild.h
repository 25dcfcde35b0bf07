/*
 * Describes the messages for the chat address, the guild's points, skills and quests, and the
 * server choice, as data without any logic. A request that needs no input consists of cmd alone
 * and has no FIELDS line. Purchases come in two steps: an _INFO request brings the price, and the
 * buying request follows it. Replies that change the player's holdings carry an optional
 * user_info, which has to be tested before it is read.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/record/ordered_map.h"
#include "net/packets/player.h"
#include "net/packets/quests.h"
#include "net/protocol.h"

// The chat's address, the guild and the choice of the game server: commands 8000 to 10002.

struct P_CHAT_GET_CHANNEL_IP {
    static constexpr auto cmd = HttpProtocol::P_CHAT_GET_CHANNEL_IP;
};
struct P_CHAT_GET_CHANNEL_IP_RESULT {
    std::string uuid = {};
    std::string keyData = {};  // opens the chat
    // Despite the name this is not a bare host: scheme, port and path are already in it, so adding
    // them again would spoil the address.
    std::string ip = {};       // the whole address of its socket: ws://host:port/chat
    FIELDS(P_CHAT_GET_CHANNEL_IP_RESULT, uuid, keyData, ip)
};

struct P_BUY_DONATE_POINT {
    static constexpr auto cmd = HttpProtocol::P_BUY_DONATE_POINT;
    int money_type = 0;  // Data::ITEM_TYPE of the currency
    FIELDS(P_BUY_DONATE_POINT, money_type)
};
struct P_BUY_DONATE_POINT_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    // Names the currency again, so the reply can be understood without the request at hand.
    int money_type = 0;
    FIELDS(P_BUY_DONATE_POINT_RESULT, user_info, money_type)
};

struct P_BUY_SKILL_POINT {
    static constexpr auto cmd = HttpProtocol::P_BUY_SKILL_POINT;
    int buy_cnt = 0;
    // Not the price of one point: for 5 points shown at 500 altogether, buy_cnt is 5 and buy_price
    // is 500, not 100.
    int buy_price = 0;  // the total shown
    FIELDS(P_BUY_SKILL_POINT, buy_cnt, buy_price)
};
struct P_BUY_SKILL_POINT_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_BUY_SKILL_POINT_RESULT, user_info)
};

struct P_GUILD_SKILLUP {
    static constexpr auto cmd = HttpProtocol::P_GUILD_SKILLUP;
    int skill_sidx = 0;
    int levelup_cnt = 0;
    FIELDS(P_GUILD_SKILLUP, skill_sidx, levelup_cnt)
};
struct P_GUILD_SKILLUP_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<GuildSkillList> skill_info = {};
    FIELDS(P_GUILD_SKILLUP_RESULT, user_info, skill_info)
};

struct P_GUILD_RESET_SKILL {
    static constexpr auto cmd = HttpProtocol::P_GUILD_RESET_SKILL;
};
// Reuses the purchase reply because only the user info comes back. The emptied skills are not in
// it; P_GUILD_SKILL_LIST is the request that brings a skill list.
struct P_GUILD_RESET_SKILL_RESULT : P_BUY_SKILL_POINT_RESULT {};

struct P_GUILD_QUEST_LIST {
    static constexpr auto cmd = HttpProtocol::P_GUILD_QUEST_LIST;
    using QUEST_TYPE = ::QUEST_TYPE;
    QUEST_TYPE type{};
    FIELDS(P_GUILD_QUEST_LIST, type)
};
// The three times sum up to the next free refresh of the sub quests.
struct P_GUILD_QUEST_LIST_RESULT {
    // Separate from the other three times, which P_USER_SUBQUEST_REFRESH_RESULT also has and which
    // make up the sum.
    int64_t left_time = 0;
    int64_t past_time = 0;
    int64_t last_refresh_time = 0;
    int64_t refresh_left_time = 0;
    // Main quests and sub quests arrive in different containers with different element types, and
    // either may be without a value, so test each by itself.
    std::optional<std::vector<QuestInfo>> quest_list = {};
    std::optional<OrderedMap<int, QuestSubInfo>> data = {};
    FIELDS(P_GUILD_QUEST_LIST_RESULT, left_time, past_time, last_refresh_time, refresh_left_time, quest_list,
           data)
};

struct P_GET_DONATE_POINT_INFO {
    static constexpr auto cmd = HttpProtocol::P_GET_DONATE_POINT_INFO;
    int money_type = 0;
    FIELDS(P_GET_DONATE_POINT_INFO, money_type)
};
struct P_GET_DONATE_POINT_INFO_RESULT {
    int price = 0;
    int buycount = 0;
    int money_type = 0;
    FIELDS(P_GET_DONATE_POINT_INFO_RESULT, price, buycount, money_type)
};

struct P_BUY_SKILL_POINT_INFO {
    static constexpr auto cmd = HttpProtocol::P_BUY_SKILL_POINT_INFO;
};
struct P_BUY_SKILL_POINT_INFO_RESULT {
    int now_acc_cnt = 0;  // bought so far
    int price = 0;
    FIELDS(P_BUY_SKILL_POINT_INFO_RESULT, now_acc_cnt, price)
};

struct P_GUILD_SKILL_LIST {
    static constexpr auto cmd = HttpProtocol::P_GUILD_SKILL_LIST;
};
struct P_GUILD_SKILL_LIST_RESULT {
    std::vector<GuildSkillList> guild_skill_list = {};
    FIELDS(P_GUILD_SKILL_LIST_RESULT, guild_skill_list)
};

struct P_GET_MYSERVER {
    static constexpr auto cmd = HttpProtocol::P_GET_MYSERVER;
    std::string uuid = {};  // of the account
    std::string lang = {};
    std::string version = {};
    FIELDS(P_GET_MYSERVER, uuid, lang, version)
};
struct P_GET_MYSERVER_RESULT {
    std::optional<OrderedMap<std::string, std::string>> servers = {};  // not read
    // That holds the account: "game_ko" or "game_en", whose address stands in the start-up file.
    std::string server = {};
    FIELDS(P_GET_MYSERVER_RESULT, servers, server)
};

struct P_SET_SERVER_SEL {
    static constexpr auto cmd = HttpProtocol::P_SET_SERVER_SEL;
    std::string uuid = {};
    std::string server = {};
    FIELDS(P_SET_SERVER_SEL, uuid, server)
};
// Empty, so it confirms nothing by itself: the server chosen has to be remembered from the
// request.
struct P_SET_SERVER_SEL_RESULT {};
