/*
 * Carries the messages for owning, hatching, improving, equipping and arranging pets. A pet is
 * named by pet_idx and pet_sidx together, and an equipment piece or skill core adds a second pair
 * of the same shape. Requests that alter a pet are mostly answered with its whole new
 * P_PET_LIST_INFO, beside the material stack and user info that changed with it. The three list
 * requests at the top take no input and return plain vectors, so an empty list needs no test
 * there.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/record/ordered_map.h"
#include "net/packets/items.h"
#include "net/packets/pets.h"
#include "net/packets/player.h"
#include "net/protocol.h"

// Pets: commands 2000 to 2021.

struct P_PET_LIST {
    static constexpr auto cmd = HttpProtocol::P_PET_LIST;
};
struct P_PET_LIST_RESULT {
    std::vector<P_PET_LIST_INFO> info = {};
    FIELDS(P_PET_LIST_RESULT, info)
};

struct P_DECK_LIST {
    static constexpr auto cmd = HttpProtocol::P_DECK_LIST;
};
struct P_DECK_LIST_RESULT {
    std::vector<P_DECK_LIST_INFO> info = {};
    FIELDS(P_DECK_LIST_RESULT, info)
};

struct P_HATCHER_LIST {
    static constexpr auto cmd = HttpProtocol::P_HATCHER_LIST;
};
struct P_HATCHER_LIST_RESULT {
    std::vector<HatchInfo> info = {};
    FIELDS(P_HATCHER_LIST_RESULT, info)
};

struct P_SET_HATCHER {
    static constexpr auto cmd = HttpProtocol::P_SET_HATCHER;
    // TICKET follows NORMAL and is 2. The enum of the same name in P_SET_HATCHER_COMPLETE gives 2
    // to CRYSTAL, so a raw number must not be carried from one request to the other.
    enum class HATCH_TYPE { NORMAL = 1, TICKET };
    // A position counted from zero needs 1 added: the third slot, index 2, is sent as 3. The
    // default 0 is no slot.
    int hatcher_num = 0;          // slot, from 1
    int64_t hatch_stone_idx = 0;  // the stone's table row
    // Starts as 0, which is neither enumerator, so the way of hatching has to be assigned.
    HATCH_TYPE type{};
    FIELDS(P_SET_HATCHER, hatcher_num, hatch_stone_idx, type)
};
struct P_SET_HATCHER_RESULT {
    int hatcher_num = 0;
    // The state of the slot, separate from pet_info, which is filled when no waiting was needed.
    // Test both rather than taking one to rule out the other.
    std::optional<HatchInfo> hatch = {};
    std::optional<StackItem> hatch_stone_info = {};
    std::optional<StackItem> hatch_ticket_info = {};
    std::optional<P_PET_LIST_INFO> pet_info = {};  // when it hatched at once
    std::optional<std::vector<HatcherPointsInfo>> hatcher_points = {};
    FIELDS(P_SET_HATCHER_RESULT, hatcher_num, hatch, hatch_stone_info, hatch_ticket_info, pet_info,
           hatcher_points)
};

struct P_SET_HATCHER_COMPLETE {
    static constexpr auto cmd = HttpProtocol::P_SET_HATCHER_COMPLETE;
    // Scoped to this request, so the compiler keeps it apart from the enum in P_SET_HATCHER
    // although NORMAL is 1 in both.
    enum class HATCH_TYPE { NORMAL = 1, CRYSTAL };
    int hatcher_num = 0;
    HATCH_TYPE type{};
    FIELDS(P_SET_HATCHER_COMPLETE, hatcher_num, type)
};
struct P_SET_HATCHER_COMPLETE_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<HatchInfo> hatcher = {};
    std::optional<P_PET_LIST_INFO> pet_info = {};
    FIELDS(P_SET_HATCHER_COMPLETE_RESULT, user_info, hatcher, pet_info)
};

struct P_SET_PET_DISASSEMBLE {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_DISASSEMBLE;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    FIELDS(P_SET_PET_DISASSEMBLE, pet_idx, pet_sidx)
};
struct P_SET_PET_DISASSEMBLE_RESULT {
    // A vector in spite of the singular name: taking one pet apart can yield several stacks.
    std::vector<StackItem> item = {};
    FIELDS(P_SET_PET_DISASSEMBLE_RESULT, item)
};

struct P_SET_PET_REBIRTH {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_REBIRTH;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int mtlIdx = 0;
    FIELDS(P_SET_PET_REBIRTH, pet_idx, pet_sidx, mtlIdx)
};
struct P_SET_PET_REBIRTH_RESULT {
    std::optional<P_PET_LIST_INFO> pet_info = {};
    // One stack here, but a vector named marterial_items in the evolution reply. The spelling
    // recurs in FIELDS, so a rename must change both.
    std::optional<StackItem> marterial_item = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SET_PET_REBIRTH_RESULT, pet_info, marterial_item, user_info)
};

struct P_SET_PET_EVOLUTION {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_EVOLUTION;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int mtlIdx = 0;
    int checkPoten = 0;  // average growth value
    FIELDS(P_SET_PET_EVOLUTION, pet_idx, pet_sidx, mtlIdx, checkPoten)
};
struct P_SET_PET_EVOLUTION_RESULT {
    // Defaults to 0, so a reply that never set it does not read as a success.
    int success = 0;  // 1
    std::optional<P_PET_LIST_INFO> pet_info = {};
    std::optional<std::vector<StackItem>> marterial_items = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SET_PET_EVOLUTION_RESULT, success, pet_info, marterial_items, user_info)
};

struct P_SET_PET_SKILL {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_SKILL;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // Sorting or removing entries would lose information: choosing the third slot and then the
    // first gives {3, 1}, which differs from {1, 3}.
    std::vector<int> targetSkills = {};  // slots 1 to 3, in the order chosen
    FIELDS(P_SET_PET_SKILL, pet_idx, pet_sidx, targetSkills)
};
struct P_SET_PET_SKILL_RESULT {
    std::optional<P_PET_LIST_INFO> pet_info = {};
    FIELDS(P_SET_PET_SKILL_RESULT, pet_info)
};

struct P_SET_PET_SKILL_ENCHANT {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_SKILL_ENCHANT;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // Counted from 1, so the default 0 points at no skill; the passive one is 3, not 2.
    int target_seq = 0;  // 1 normal, 2 active, 3 passive
    int mat_sidx = 0;
    FIELDS(P_SET_PET_SKILL_ENCHANT, pet_idx, pet_sidx, target_seq, mat_sidx)
};
struct P_SET_PET_SKILL_ENCHANT_RESULT {
    int great = 0;
    int success = 0;
    // Held by value, while the rebirth and evolution replies wrap the pet in an optional. Code
    // shared between them cannot test this one for being there.
    P_PET_LIST_INFO pet_info = {};
    std::optional<StackItem> marterial_item = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SET_PET_SKILL_ENCHANT_RESULT, great, success, pet_info, marterial_item, user_info)
};

struct P_SET_PET_SKILL_TRAINING {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_SKILL_TRAINING;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // Names the skill itself, in addition to the place in target_seq; the enchant request above
    // has only the place.
    int skill_sidx = 0;
    int target_seq = 0;
    int mat_sidx = 0;
    FIELDS(P_SET_PET_SKILL_TRAINING, pet_idx, pet_sidx, skill_sidx, target_seq, mat_sidx)
};
struct P_SET_PET_SKILL_TRAINING_RESULT {
    P_PET_LIST_INFO pet_info = {};
    std::optional<StackItem> marterial_item = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SET_PET_SKILL_TRAINING_RESULT, pet_info, marterial_item, user_info)
};

// One tab of a deck field, with its places "S1" to "S9".
struct PetDeck {
    // Both this and deck are small ints counted from 1, so a mix-up is easily missed: the second
    // pvp tab is type 3 and deck 2, while type 2 and deck 3 is the third adventure tab.
    int type = 0;  // 1 capture, 2 adventure, 3 pvp
    int deck = 0;  // tab 1 to 5
    int guildSkillNum = 0;
    Data::DeckSlots slots = {};
    FIELDS(PetDeck, type, deck, guildSkillNum, slots)
};
struct P_SET_PET_DECK {
    static constexpr auto cmd = HttpProtocol::P_SET_PET_DECK;
    PetDeck deck = {};
    FIELDS(P_SET_PET_DECK, deck)
};
// Brings no deck back. Whoever needs the new arrangement keeps what was sent or asks again with
// P_DECK_LIST.
struct P_SET_PET_DECK_RESULT {};

struct P_PET_EQUIP_ITEM {
    static constexpr auto cmd = HttpProtocol::P_PET_EQUIP_ITEM;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int64_t pet_item_idx = 0;
    int pet_item_sidx = 0;
    FIELDS(P_PET_EQUIP_ITEM, pet_idx, pet_sidx, pet_item_idx, pet_item_sidx)
};
struct P_PET_EQUIP_ITEM_RESULT {
    // The equipment pair comes first here and the pet pair second, the opposite of the request.
    // Both pairs have the same types, so a positional copy would compile and confuse pet and item.
    int64_t pet_item_idx = 0;
    int pet_item_sidx = 0;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    FIELDS(P_PET_EQUIP_ITEM_RESULT, pet_item_idx, pet_item_sidx, pet_idx, pet_sidx)
};

struct P_PET_LOCK {
    static constexpr auto cmd = HttpProtocol::P_PET_LOCK;
    using LOCK_TYPE = ::LOCK_TYPE;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    LOCK_TYPE LOCK{};
    FIELDS(P_PET_LOCK, pet_idx, pet_sidx, LOCK)
};
struct P_PET_LOCK_RESULT {
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // An int where the request has LOCK_TYPE, as with the item lock, so the reader does the
    // conversion.
    int isLock = 0;
    FIELDS(P_PET_LOCK_RESULT, pet_idx, pet_sidx, isLock)
};

// Sells one pet at a time; there is no list as in P_ITEM_SELL, so several pets need several
// requests.
struct P_PET_SELL {
    static constexpr auto cmd = HttpProtocol::P_PET_SELL;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    FIELDS(P_PET_SELL, pet_idx, pet_sidx)
};
struct P_PET_SELL_RESULT {
    // The sidx precedes the idx here, unlike in the request, so assign the two by name.
    int pet_sidx = 0;
    int64_t pet_idx = 0;
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_PET_SELL_RESULT, pet_sidx, pet_idx, user_info)
};

struct P_PET_REFILL_GHOST {
    static constexpr auto cmd = HttpProtocol::P_PET_REFILL_GHOST;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    FIELDS(P_PET_REFILL_GHOST, pet_idx, pet_sidx)
};
struct P_PET_REFILL_GHOST_RESULT {
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // The stack is the only state that comes back; the pet itself is merely named by its pair.
    std::optional<StackItem> stack_item = {};
    FIELDS(P_PET_REFILL_GHOST_RESULT, pet_idx, pet_sidx, stack_item)
};

struct P_GET_HATCHER_POINTS_INFO {
    static constexpr auto cmd = HttpProtocol::P_GET_HATCHER_POINTS_INFO;
};
struct P_GET_HATCHER_POINTS_INFO_RESULT {
    std::optional<std::vector<HatcherPointsInfo>> hatcher_points = {};
    FIELDS(P_GET_HATCHER_POINTS_INFO_RESULT, hatcher_points)
};

struct P_HATCHER_POINTS_REWARD {
    static constexpr auto cmd = HttpProtocol::P_HATCHER_POINTS_REWARD;
    int group_idx = 0;
    FIELDS(P_HATCHER_POINTS_REWARD, group_idx)
};
struct P_HATCHER_POINTS_REWARD_RESULT {
    // A single entry, where P_GET_HATCHER_POINTS_INFO_RESULT has a list. It updates one element of
    // a list already held and must not replace the whole.
    std::optional<HatcherPointsInfo> hatcher_point = {};
    FIELDS(P_HATCHER_POINTS_REWARD_RESULT, hatcher_point)
};

struct P_PET_UNEQUIP_ITEM {
    static constexpr auto cmd = HttpProtocol::P_PET_UNEQUIP_ITEM;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int64_t pet_item_idx = 0;
    int pet_item_sidx = 0;
    FIELDS(P_PET_UNEQUIP_ITEM, pet_idx, pet_sidx, pet_item_idx, pet_item_sidx)
};
struct P_PET_UNEQUIP_ITEM_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    int64_t pet_item_idx = 0;
    int pet_item_sidx = 0;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    // The user info comes first and the item pair precedes the pet pair, so this order matches
    // neither the request nor the equip reply without that addition.
    FIELDS(P_PET_UNEQUIP_ITEM_RESULT, user_info, pet_item_idx, pet_item_sidx, pet_idx, pet_sidx)
};

struct P_PET_VARIATION {
    static constexpr auto cmd = HttpProtocol::P_PET_VARIATION;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int mat_sidx = 0;
    // Chooses what to make, while mat_sidx names a material. Both are ints, so the compiler does
    // not notice an exchange.
    int sel_sidx = 0;  // the recipe
    FIELDS(P_PET_VARIATION, pet_idx, pet_sidx, mat_sidx, sel_sidx)
};
struct P_PET_VARIATION_RESULT {
    std::optional<P_PET_LIST_INFO> pet_info = {};
    std::optional<std::vector<StackItem>> marterial_items = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_PET_VARIATION_RESULT, pet_info, marterial_items, user_info)
};

struct P_SET_EQUIP_SKILL_CORE {
    static constexpr auto cmd = HttpProtocol::P_SET_EQUIP_SKILL_CORE;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int64_t skill_core_idx = 0;
    int skill_core_sidx = 0;
    FIELDS(P_SET_EQUIP_SKILL_CORE, pet_idx, pet_sidx, skill_core_idx, skill_core_sidx)
};
// Doubles as the base of the reply to P_SET_SKILL_TRAIN_CHANGE, so a field added for skill cores
// shows up there too.
struct P_SET_EQUIP_SKILL_CORE_RESULT {
    std::optional<P_PET_LIST_INFO> pet_info = {};
    std::optional<StackItem> stack_info = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SET_EQUIP_SKILL_CORE_RESULT, pet_info, stack_info, user_info)
};

struct P_SET_SKILL_TRAIN_CHANGE {
    static constexpr auto cmd = HttpProtocol::P_SET_SKILL_TRAIN_CHANGE;
    int64_t pet_idx = 0;
    int pet_sidx = 0;
    int skill_type = 0;
    int skill_sidx = 0;  // the book's row
    FIELDS(P_SET_SKILL_TRAIN_CHANGE, pet_idx, pet_sidx, skill_type, skill_sidx)
};
// Empty body: pet, stack and user info are inherited, each of them optional.
struct P_SET_SKILL_TRAIN_CHANGE_RESULT : P_SET_EQUIP_SKILL_CORE_RESULT {};
