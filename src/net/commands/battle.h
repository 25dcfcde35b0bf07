/*
 * Plain records for what the client and the game server exchange about fights. A request names its
 * command in the static cmd, which is not a field, and the record with the same name and _RESULT
 * holds the answer. FIELDS makes the listed members' names the keys of the record, so renaming a
 * member changes the protocol. A stage fight goes from P_GAME_BATTLE_START to P_GAME_BATTLE_END,
 * an arena fight from P_PVP_START to P_PVP_BATTLE_END. Optional members may be empty and have to
 * be tested before use.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/record/ordered_map.h"
#include "net/packets/items.h"
#include "net/packets/pets.h"
#include "net/packets/player.h"
#include "net/packets/quests.h"
#include "net/protocol.h"

// Battles and the arena: commands 4000 to 4013.

// Battles as the server counts them.
enum class BattleType { Chellenge = 1, Capture, Boss, Gate, Labyrinth, DailyStage };

struct P_GAME {
    static constexpr auto cmd = HttpProtocol::P_GAME;
};

struct P_GAME_BATTLE_START {
    static constexpr auto cmd = HttpProtocol::P_GAME_BATTLE_START;
    int stageIdx = 0;
    // Starts as 0, which is none of the BattleType values, as they begin at 1. The sender has to
    // set it.
    BattleType battleType{};
    FIELDS(P_GAME_BATTLE_START, stageIdx, battleType)
};
struct P_GAME_BATTLE_START_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    int battle_key = 0;
    std::optional<StackItem> stack_item = {};
    FIELDS(P_GAME_BATTLE_START_RESULT, user_info, battle_key, stack_item)
};

struct BattlePet {
    int64_t idx = 0;
    int sidx = 0;
    int64_t exp = 0;
    FIELDS(BattlePet, idx, sidx, exp)
};
// There is no count, so three defeats of the same monster at the same level take three entries in
// killMonster.
struct KillMonster {
    int sidx = 0;
    int level = 0;
    FIELDS(KillMonster, sidx, level)
};
// A won battle; a lost one is not reported. The client promises that a team beaten by a new boss learns
// faster on its path, and the servers have to see to it: IsDefeat in sandbox/game/commands/battles.cpp.
struct P_GAME_BATTLE_END {
    static constexpr auto cmd = HttpProtocol::P_GAME_BATTLE_END;
    int stageIdx = 0;
    int battleID = 0;
    // The same enum as battleType in the start request, under another key, and again 0 until it is
    // set.
    BattleType battleMode{};
    int playerExp = 0;
    int capturePetSidx = 0;  // 0: nothing captured
    std::vector<BattlePet> battlePets = {};
    std::vector<KillMonster> killMonster = {};  // in the order of their defeat
    int battleKey = 0;
    int labyIdx = 0;
    bool isCaptureFail = false;  // not sent
    // Leaving isCaptureFail out of this list is what keeps it on the client; listing it would send
    // it.
    FIELDS(P_GAME_BATTLE_END, stageIdx, battleID, battleMode, playerExp, capturePetSidx, battlePets,
           killMonster, battleKey, labyIdx)
};
struct P_GAME_BATTLE_END_RESULT {
    int64_t total_exp = 0;
    int64_t per_exp = 0;
    int64_t current_exp = 0;
    int64_t gold = 0;
    std::optional<ItemList> itemList = {};
    std::vector<P_PET_LIST_INFO> pets_info = {};   // new experience, old level
    std::optional<P_PET_LIST_INFO> pet_info = {};  // captured
    std::optional<StackItem> stack_item = {};
    FIELDS(P_GAME_BATTLE_END_RESULT, total_exp, per_exp, current_exp, gold, itemList, pets_info, pet_info,
           stack_item)
};

struct LevelUpPet {
    int64_t idx = 0;
    int sidx = 0;
    int curLevel = 0;
    int nowLevel = 0;
    FIELDS(LevelUpPet, idx, sidx, curLevel, nowLevel)
};
// The answer to a won battle still shows the old levels, so new ones are reported by this request,
// for several pets at once.
struct P_GAME_PET_LEVEL_UP {
    static constexpr auto cmd = HttpProtocol::P_GAME_PET_LEVEL_UP;
    std::vector<LevelUpPet> pets = {};
    FIELDS(P_GAME_PET_LEVEL_UP, pets)
};
struct P_GAME_PET_LEVEL_UP_RESULT {
    std::vector<P_PET_LIST_INFO> pets_info = {};
    FIELDS(P_GAME_PET_LEVEL_UP_RESULT, pets_info)
};

struct P_PVP_INFO {
    static constexpr auto cmd = HttpProtocol::P_PVP_INFO;
    int64_t target_cidx = 0;
    FIELDS(P_PVP_INFO, target_cidx)
};
struct P_PVP_INFO_RESULT {
    std::string uuid = {};
    P_DECK_LIST_INFO deck = {};
    std::vector<P_PET_LIST_INFO> user_pets = {};
    std::vector<PetEquipItem> item_pet_list = {};
    std::vector<SummonerEquipItem> item_equip_list = {};
    // The only list in this answer that can be absent as well as empty.
    std::optional<std::vector<GuildSkillList>> guild_skill = {};
    std::vector<SkillItem> item_skillbook_list = {};
    P_USER_GET_USER_INFO_RESULT_INFO target_user_info = {};
    FIELDS(P_PVP_INFO_RESULT, uuid, deck, user_pets, item_pet_list, item_equip_list, guild_skill,
           item_skillbook_list, target_user_info)
};

// Describes players and bots alike, so test bot_sidx before treating the entry as a player.
struct CRListInfo {
    int64_t cidx = 0;
    std::string name = {};
    int sex = 0;
    int haircolor = 0;
    int lv = 0;
    int bot_sidx = 0;  // above 0: a row of ArenaNPC, not a player
    FIELDS(CRListInfo, cidx, name, sex, haircolor, lv, bot_sidx)
};
// An opponent, or a row of the ranking.
struct ColosseumRankList {
    int tabName = 0;  // the client's own mark: the arena tab that shows the row
    int rank = 0;
    int64_t cidx = 0;
    int score = 0;
    int ep_score = 0;
    CRListInfo info = {};
    P_DECK_LIST_INFO userDeck = {};
    OrderedMap<int64_t, P_PET_LIST_INFO> petInfo = {};
    // tabName is written and read like the other fields, although its value has a meaning only for
    // the client.
    FIELDS(ColosseumRankList, tabName, rank, cidx, score, ep_score, info, userDeck, petInfo)
};

struct P_PVP_TARGET_LIST {
    static constexpr auto cmd = HttpProtocol::P_PVP_TARGET_LIST;
};
struct P_PVP_TARGET_LIST_RESULT {
    std::optional<std::vector<ColosseumRankList>> rankList = {};
    FIELDS(P_PVP_TARGET_LIST_RESULT, rankList)
};

struct P_PVP_RANK_LIST {
    static constexpr auto cmd = HttpProtocol::P_PVP_RANK_LIST;
    // The default asks for page 1, not page 0.
    int page = 1;
    FIELDS(P_PVP_RANK_LIST, page)
};
// Has exactly the shape of the target list, so a field added there appears here too.
struct P_PVP_RANK_LIST_RESULT : P_PVP_TARGET_LIST_RESULT {};

struct P_PVP_START {
    static constexpr auto cmd = HttpProtocol::P_PVP_START;
    // Spelled target_idx here but target_cidx in P_PVP_INFO and P_PVP_BATTLE_END. As the spelling
    // is the key, it cannot be changed on one side alone.
    int64_t target_idx = 0;
    FIELDS(P_PVP_START, target_idx)
};
struct P_PVP_START_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_PVP_START_RESULT, user_info)
};

// Won, lost and drawn fights, as attacker and as defender.
struct ColosseumWinLoseInfo {
    int64_t up_cidx = 0;
    int up_att_win_cnt = 0, up_att_lose_cnt = 0, up_att_draw_cnt = 0;
    int up_con_win_cnt = 0;
    int up_def_win_cnt = 0, up_def_lose_cnt = 0, up_def_draw_cnt = 0;
    FIELDS(ColosseumWinLoseInfo, up_cidx, up_att_win_cnt, up_att_lose_cnt, up_att_draw_cnt, up_con_win_cnt,
           up_def_win_cnt, up_def_lose_cnt, up_def_draw_cnt)
};
struct P_PVP_MYRANK {
    static constexpr auto cmd = HttpProtocol::P_PVP_MYRANK;
};
struct P_PVP_MYRANK_RESULT {
    ColosseumWinLoseInfo winLoseInfo = {};
    int buyCnt = 0;
    int myRank = 0;
    int score = 0;
    int ep_score = 0;
    FIELDS(P_PVP_MYRANK_RESULT, winLoseInfo, buyCnt, myRank, score, ep_score)
};

// Unlike P_GAME_BATTLE_END, this has a value for each outcome, so losses and draws can be reported
// too. A winLose left at its default says the fight was drawn.
struct P_PVP_BATTLE_END {
    static constexpr auto cmd = HttpProtocol::P_PVP_BATTLE_END;
    int64_t target_cidx = 0;
    int winLose = 0;  // 1 won, 0 drawn, -1 lost
    FIELDS(P_PVP_BATTLE_END, target_cidx, winLose)
};
struct P_PVP_BATTLE_END_RESULT {
    int preLp = 0, nextLp = 0;  // league points before and after
    int addLp = 0;
    int firstClassUp = 0;
    int classKey = 0, nextClassKey = 0;
    FIELDS(P_PVP_BATTLE_END_RESULT, preLp, nextLp, addLp, firstClassUp, classKey, nextClassKey)
};

struct ColosseumHistory {
    // Static, so these are not part of the record. The default type of 0 is neither of them.
    static constexpr int ATTACKED = 1, DEFENDED = 2;

    int64_t cidx = 0;
    int64_t time = 0;
    int type = 0;  // what the player did
    int winLose = 0;
    FIELDS(ColosseumHistory, cidx, time, type, winLose)
};
struct P_PVP_HISTORY {
    static constexpr auto cmd = HttpProtocol::P_PVP_HISTORY;
};
// A row of history has a cidx but no name or deck; those are in the rows of rankList, which have a
// cidx as well. Match the two by it, since nothing in these types promises the same order or
// length.
struct P_PVP_HISTORY_RESULT {
    std::optional<std::vector<ColosseumHistory>> history = {};
    std::optional<std::vector<ColosseumRankList>> rankList = {};
    FIELDS(P_PVP_HISTORY_RESULT, history, rankList)
};

struct P_PVP_TARGET_TIME {
    static constexpr auto cmd = HttpProtocol::P_PVP_TARGET_TIME;
};
struct P_PVP_TARGET_TIME_RESULT {
    int64_t last_refresh_time = 0;
    // A span that counts from the answer: 90 means a minute and a half to go. It goes stale while
    // it is kept, so whoever shows it has to count it down.
    int64_t refresh_left_time = 0;  // seconds to the next free refresh
    FIELDS(P_PVP_TARGET_TIME_RESULT, last_refresh_time, refresh_left_time)
};

struct P_PVP_TARGET_REFRESH {
    static constexpr auto cmd = HttpProtocol::P_PVP_TARGET_REFRESH;
    static constexpr int FREE = 0, PAID = 1;
    // A paid refresh has to be asked for explicitly.
    int type = FREE;
    FIELDS(P_PVP_TARGET_REFRESH, type)
};
// Brings the same two times as P_PVP_TARGET_TIME_RESULT, so they need not be asked for again. The
// new opponents are not in it; P_PVP_TARGET_LIST_RESULT is the record that holds them.
struct P_PVP_TARGET_REFRESH_RESULT {
    int64_t last_refresh_time = 0;
    int64_t refresh_left_time = 0;
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_PVP_TARGET_REFRESH_RESULT, last_refresh_time, refresh_left_time, user_info)
};
