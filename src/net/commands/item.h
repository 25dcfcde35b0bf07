/*
 * Holds the messages for a player's items together with ItemListInfo, the type the crafting header
 * borrows for its disassembly. An item is named by a 64-bit idx and an int sidx, which travel
 * together in requests such as wearing, locking or opening; some requests need the sidx alone.
 * Replies bring back the changed stack, the changed user info or both as optionals, and each has
 * to be tested separately. Several replies share a layout through inheritance, so their base
 * structs must stay declared ahead of them.
 */
#pragma once

#include <optional>
#include <vector>

#include "net/packets/items.h"
#include "net/packets/player.h"
#include "net/protocol.h"

// Owning, wearing, using and selling items: commands 3000 to 3024.

// An item and how many of it.
struct ItemListInfo {
    // The wide half of the pair: passing it through an int on the way would cut off large values.
    int64_t item_idx = 0;
    int item_sidx = 0;
    int item_cnt = 0;
    FIELDS(ItemListInfo, item_idx, item_sidx, item_cnt)
};

struct P_ITEM_EQUIP_LIST {
    static constexpr auto cmd = HttpProtocol::P_ITEM_EQUIP_LIST;
};
struct P_ITEM_EQUIP_LIST_RESULT {
    // Here = {} leaves the optional without a value; it does not create an empty vector. Reading
    // the list without a test is therefore wrong until a value has been set.
    std::optional<std::vector<SummonerEquipItem>> list = {};
    FIELDS(P_ITEM_EQUIP_LIST_RESULT, list)
};

struct P_ITEM_STACK_LIST {
    static constexpr auto cmd = HttpProtocol::P_ITEM_STACK_LIST;
    std::vector<std::string> stack_lists = {};  // as the daily check named them
    FIELDS(P_ITEM_STACK_LIST, stack_lists)
};
struct P_ITEM_STACK_LIST_RESULT {
    std::optional<std::vector<StackItem>> list = {};
    FIELDS(P_ITEM_STACK_LIST_RESULT, list)
};

struct P_ITEM_ENCHANT {
    static constexpr auto cmd = HttpProtocol::P_ITEM_ENCHANT;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int mat_sidx = 0;
    FIELDS(P_ITEM_ENCHANT, item_idx, item_sidx, mat_sidx)
};
struct P_ITEM_ENCHANT_RESULT {
    int success = 0;
    std::optional<SummonerEquipItem> item_info = {};
    // The spelling is the same in the member and in FIELDS, so a rename has to touch both. The pet
    // counterpart, P_SET_PET_SKILL_ENCHANT_RESULT, spells it great, and code handling both replies
    // cannot use one name.
    int greate = 0;
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<StackItem> stack_info = {};
    FIELDS(P_ITEM_ENCHANT_RESULT, success, item_info, greate, user_info, stack_info)
};

struct P_ITEM_CONTRIBUTE_GUILD {
    static constexpr auto cmd = HttpProtocol::P_ITEM_CONTRIBUTE_GUILD;
    std::vector<ItemListInfo> contributeItem = {};
    FIELDS(P_ITEM_CONTRIBUTE_GUILD, contributeItem)
};
struct P_ITEM_CONTRIBUTE_GUILD_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_ITEM_CONTRIBUTE_GUILD_RESULT, user_info)
};

struct P_ITEM_SELL {
    static constexpr auto cmd = HttpProtocol::P_ITEM_SELL;
    std::vector<ItemListInfo> sellItem = {};
    FIELDS(P_ITEM_SELL, sellItem)
};
struct P_ITEM_SELL_RESULT {
    // Built with std::in_place, so it starts as an existing empty vector, unlike the other
    // optionals of this header. Changing it to = {} would take away the default that a loop over
    // the sold items can run on.
    std::optional<std::vector<ItemListInfo>> item_objs{std::in_place};  // left out: nothing sold
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_ITEM_SELL_RESULT, item_objs, user_info)
};

struct P_SKILL_BOOK_LEARN {
    static constexpr auto cmd = HttpProtocol::P_SKILL_BOOK_LEARN;
    int64_t item_idx = 0;
    int item_sidx = 0;
    FIELDS(P_SKILL_BOOK_LEARN, item_idx, item_sidx)
};
struct P_SKILL_BOOK_LEARN_RESULT {
    // The sidx comes first here, the reverse of the request. Fill the members by name, as an
    // initializer copied from the request by position would exchange the two.
    int item_sidx = 0;
    int64_t item_idx = 0;
    FIELDS(P_SKILL_BOOK_LEARN_RESULT, item_sidx, item_idx)
};

struct P_ITEM_EQUIP {
    static constexpr auto cmd = HttpProtocol::P_ITEM_EQUIP;
    int64_t item_idx = 0;
    int item_sidx = 0;
    // Shifted so that the first set is not 0: set 0 is sent as 1 and set 2 as 3. The default 0
    // therefore stands for no set.
    int is_equip = 0;  // the equipment set plus 1
    FIELDS(P_ITEM_EQUIP, item_idx, item_sidx, is_equip)
};
struct P_ITEM_EQUIP_RESULT {
    int item_sidx = 0;
    int64_t item_idx = 0;
    int is_equip = 0;
    FIELDS(P_ITEM_EQUIP_RESULT, item_sidx, item_idx, is_equip)
};

struct P_SKILL_BOOK_UNLOCK {
    static constexpr auto cmd = HttpProtocol::P_SKILL_BOOK_UNLOCK;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_SKILL_BOOK_UNLOCK, item_idx, item_sidx, cnt)
};
struct P_SKILL_BOOK_UNLOCK_RESULT {
    std::optional<StackItem> stack_item = {};
    // A plain vector, so an empty one is the only sign that no books came; the stack beside it can
    // be tested for being there at all.
    std::vector<SkillItem> skills = {};
    FIELDS(P_SKILL_BOOK_UNLOCK_RESULT, stack_item, skills)
};

struct P_ITEM_ADD_FOOD {
    static constexpr auto cmd = HttpProtocol::P_ITEM_ADD_FOOD;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_ITEM_ADD_FOOD, item_idx, item_sidx, cnt)
};
struct P_ITEM_ADD_FOOD_RESULT {
    std::optional<StackItem> stack_info = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_ITEM_ADD_FOOD_RESULT, stack_info, user_info)
};

struct P_ITEM_CALCUL_FOODFULL {
    static constexpr auto cmd = HttpProtocol::P_ITEM_CALCUL_FOODFULL;
};
// Also the base of the two PVP ticket replies below, so a field added here appears in those as
// well.
struct P_ITEM_CALCUL_FOODFULL_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_ITEM_CALCUL_FOODFULL_RESULT, user_info)
};

struct P_ITEM_LOCK {
    static constexpr auto cmd = HttpProtocol::P_ITEM_LOCK;
    using LOCK_TYPE = ::LOCK_TYPE;
    int64_t item_idx = 0;
    int item_sidx = 0;
    // Value-initialized to zero rather than to a chosen enumerator, so the sender has to assign
    // it.
    LOCK_TYPE LOCK{};
    FIELDS(P_ITEM_LOCK, item_idx, item_sidx, LOCK)
};
struct P_ITEM_LOCK_RESULT {
    int64_t item_idx = 0;
    int item_sidx = 0;
    // A plain int, while the request uses LOCK_TYPE, so comparing the two calls for a deliberate
    // conversion.
    int isLock = 0;
    FIELDS(P_ITEM_LOCK_RESULT, item_idx, item_sidx, isLock)
};

// Names a kind of item and nothing else, so neither a particular stack nor an amount can be asked
// for. Crafting with chosen materials goes through ItemCombineLab instead.
struct P_ITEM_COMBINE {
    static constexpr auto cmd = HttpProtocol::P_ITEM_COMBINE;
    int item_sidx = 0;
    FIELDS(P_ITEM_COMBINE, item_sidx)
};
struct P_ITEM_COMBINE_RESULT {
    std::optional<std::vector<StackItem>> stack_item_list = {};
    FIELDS(P_ITEM_COMBINE_RESULT, stack_item_list)
};

// Has no counterpart to is_equip, so the request cannot say which equipment set it means.
struct P_ITEM_UNEQUIP {
    static constexpr auto cmd = HttpProtocol::P_ITEM_UNEQUIP;
    int64_t item_idx = 0;
    int item_sidx = 0;
    FIELDS(P_ITEM_UNEQUIP, item_idx, item_sidx)
};
struct P_ITEM_UNEQUIP_RESULT {
    int64_t item_idx = 0;
    int item_sidx = 0;
    FIELDS(P_ITEM_UNEQUIP_RESULT, item_idx, item_sidx)
};

struct P_ITEM_GIVE_FOOD {
    static constexpr auto cmd = HttpProtocol::P_ITEM_GIVE_FOOD;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_ITEM_GIVE_FOOD, item_idx, item_sidx, cnt)
};
struct P_ITEM_GIVE_FOOD_RESULT {
    // Not optional, unlike the stack in P_ITEM_ADD_FOOD_RESULT: code shared between the two must
    // not test this one for a value.
    StackItem stack_item = {};
    FIELDS(P_ITEM_GIVE_FOOD_RESULT, stack_item)
};

struct P_ITEM_CALCUL_PVP_TICKET {
    static constexpr auto cmd = HttpProtocol::P_ITEM_CALCUL_PVP_TICKET;
};
struct P_ITEM_CALCUL_PVP_TICKET_RESULT : P_ITEM_CALCUL_FOODFULL_RESULT {};

struct P_ITEM_PVP_TICKET_BUY {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PVP_TICKET_BUY;
};
struct P_ITEM_PVP_TICKET_BUY_RESULT : P_ITEM_CALCUL_FOODFULL_RESULT {};

struct P_ITEM_PVP_TICKET_BUY_INFO {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PVP_TICKET_BUY_INFO;
};
struct P_ITEM_PVP_TICKET_BUY_INFO_RESULT {
    int buyCnt = 0;  // today
    int limit = 0;
    FIELDS(P_ITEM_PVP_TICKET_BUY_INFO_RESULT, buyCnt, limit)
};

struct P_ITEM_GACHA_ITEM {
    static constexpr auto cmd = HttpProtocol::P_ITEM_GACHA_ITEM;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_ITEM_GACHA_ITEM, item_idx, item_sidx, cnt)
};
struct P_ITEM_GACHA_ITEM_RESULT {
    std::optional<StackItem> stack_info = {};
    // The items won come as one ItemList, whereas the currency version below reports its winnings
    // as a vector of type and amount.
    std::optional<ItemList> itemList = {};
    FIELDS(P_ITEM_GACHA_ITEM_RESULT, stack_info, itemList)
};

// A currency, by its ITEM_TYPE, and how much of it.
struct MoneyGachaItemInfoData {
    int itemId = 0;
    int cnt = 0;
    FIELDS(MoneyGachaItemInfoData, itemId, cnt)
};
struct P_ITEM_GACHA_MONEY {
    static constexpr auto cmd = HttpProtocol::P_ITEM_GACHA_MONEY;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_ITEM_GACHA_MONEY, item_idx, item_sidx, cnt)
};
struct P_ITEM_GACHA_MONEY_RESULT {
    std::optional<StackItem> stack_info = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    // What was won, while user_info holds the player's state. Adding these amounts to a balance
    // already taken from user_info risks counting them twice.
    std::optional<std::vector<MoneyGachaItemInfoData>> item_info = {};
    FIELDS(P_ITEM_GACHA_MONEY_RESULT, stack_info, user_info, item_info)
};

struct P_ITEM_BUY_ITEM {
    static constexpr auto cmd = HttpProtocol::P_ITEM_BUY_ITEM;
    int64_t item_idx = 0;
    int item_sidx = 0;
    // The item wanted, as opposed to item_idx and item_sidx. Both sidx members are ints side by
    // side, so exchanging them would compile without a complaint.
    int target_item_sidx = 0;  // the item chosen
    int cnt = 0;
    FIELDS(P_ITEM_BUY_ITEM, item_idx, item_sidx, target_item_sidx, cnt)
};
// Same layout as the item gacha: the stack in stack_info and the items received in itemList.
struct P_ITEM_BUY_ITEM_RESULT : P_ITEM_GACHA_ITEM_RESULT {};

struct P_ITEM_PET_SKILL_CORE_UNLOCK {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PET_SKILL_CORE_UNLOCK;
    int64_t item_idx = 0;
    int item_sidx = 0;
    int cnt = 0;
    FIELDS(P_ITEM_PET_SKILL_CORE_UNLOCK, item_idx, item_sidx, cnt)
};
struct P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT {
    std::optional<StackItem> stack_item = {};
    // Shares its name with the list in P_SKILL_BOOK_UNLOCK_RESULT but holds PetSkillCoreItem, so
    // the two replies need separate handling.
    std::vector<PetSkillCoreItem> skills = {};
    FIELDS(P_ITEM_PET_SKILL_CORE_UNLOCK_RESULT, stack_item, skills)
};
