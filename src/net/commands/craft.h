/*
 * Plain data for the crafting requests and their replies; nothing here computes or sends. A
 * request names its command in the static cmd and its members in FIELDS, and the struct of the
 * same name with _RESULT describes the answer. The three counters share ItemCombineLab as their
 * body and one reply layout, while the work on pet equipment passes its pieces as EquipAlchemyData
 * or ItemListInfo. A new member has to be added to FIELDS too, since that list is written by hand.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/record/ordered_map.h"
#include "net/commands/item.h"

// Making new items out of old ones: the three crafting counters and the alchemy among the commands 3003
// to 3028.

struct ItemCombineList {
    int64_t nItemIdx = 0;  // table row
    int nItemCnt = 0;
    FIELDS(ItemCombineList, nItemIdx, nItemCnt)
};
struct ItemCombineLab {
    static constexpr int MOST_AT_ONCE = 100;
    int64_t nCookItemIdx = 0;  // the recipe
    int nCookItemCnt = 0;
    // Both values exceed 255, so this cannot be narrowed to a byte. The default 0 is neither of
    // them and has to be replaced when the request is filled in.
    int btKind = 0;                                           // 300 cook lab, 900 the two exchange counters
    // One group can hold several rows: three of one material and one of another, both in group 4,
    // make a single key 4 whose vector has two entries.
    OrderedMap<int, std::vector<ItemCombineList>> list = {};  // materials by their group
    FIELDS(ItemCombineLab, nCookItemIdx, nCookItemCnt, btKind, list)
};

struct P_ITEM_COMBINE_LAB {
    static constexpr auto cmd = HttpProtocol::P_ITEM_COMBINE_LAB;
    ItemCombineLab mat_items = {};
    FIELDS(P_ITEM_COMBINE_LAB, mat_items)
};
struct P_ITEM_COMBINE_LAB_RESULT {
    std::vector<StackItem> mat_item_info_list = {};
    // Held by value, so if it is never filled in, a default item stands here and there is no empty
    // state to test for.
    StackItem target_item_info = {};
    FIELDS(P_ITEM_COMBINE_LAB_RESULT, mat_item_info_list, target_item_info)
};

struct P_ITEM_COMBINE_BLACK_SHOP {
    static constexpr auto cmd = HttpProtocol::P_ITEM_COMBINE_BLACK_SHOP;
    ItemCombineLab mat_items = {};
    FIELDS(P_ITEM_COMBINE_BLACK_SHOP, mat_items)
};
// Adds no field but remains a type of its own. A change to the base reaches this reply and the
// trophy shop's as well.
struct P_ITEM_COMBINE_BLACK_SHOP_RESULT : P_ITEM_COMBINE_LAB_RESULT {};

struct P_ITEM_COMBINE_TROPHY_SHOP {
    static constexpr auto cmd = HttpProtocol::P_ITEM_COMBINE_TROPHY_SHOP;
    ItemCombineLab mat_items = {};
    FIELDS(P_ITEM_COMBINE_TROPHY_SHOP, mat_items)
};
struct P_ITEM_COMBINE_TROPHY_SHOP_RESULT : P_ITEM_COMBINE_LAB_RESULT {};

struct P_ITEM_PET_SKILL_CORE_DISMANTLE {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PET_SKILL_CORE_DISMANTLE;
    int64_t skill_core_idx = 0;
    int skill_core_sidx = 0;
    FIELDS(P_ITEM_PET_SKILL_CORE_DISMANTLE, skill_core_idx, skill_core_sidx)
};
struct P_ITEM_PET_SKILL_CORE_DISMANTLE_RESULT {
    std::optional<StackItem> stack_item = {};  // the shards
    int64_t skill_core_idx = 0;
    int skill_core_sidx = 0;
    FIELDS(P_ITEM_PET_SKILL_CORE_DISMANTLE_RESULT, stack_item, skill_core_idx, skill_core_sidx)
};

// A piece of pet equipment in the alchemy.
struct EquipAlchemyData {
    int64_t item_idx = 0;
    int item_sidx = 0;
    // Stands where ItemListInfo has its count, so the two types must not be filled from each other
    // by position.
    int grade = 0;
    FIELDS(EquipAlchemyData, item_idx, item_sidx, grade)
};

struct P_ITEM_PET_EQUIP_ALCHEMY {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PET_EQUIP_ALCHEMY;
    std::vector<EquipAlchemyData> alchemyData = {};
    FIELDS(P_ITEM_PET_EQUIP_ALCHEMY, alchemyData)
};
struct P_ITEM_PET_EQUIP_ALCHEMY_RESULT {
    int success = 0;
    std::optional<PetEquipItem> pet_equip_item = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<StackItem> stack_item = {};
    // Uses the type the request sent, so its entries can be compared with the pieces in
    // alchemyData.
    std::optional<std::vector<EquipAlchemyData>> delete_item = {};
    FIELDS(P_ITEM_PET_EQUIP_ALCHEMY_RESULT, success, pet_equip_item, user_info, stack_item, delete_item)
};

struct P_ITEM_PET_EQUIP_SOFTEN {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PET_EQUIP_SOFTEN;
    EquipAlchemyData targetItem = {};
    std::vector<EquipAlchemyData> materialItem = {};
    FIELDS(P_ITEM_PET_EQUIP_SOFTEN, targetItem, materialItem)
};
struct P_ITEM_PET_EQUIP_SOFTEN_RESULT {
    std::optional<PetEquipItem> pet_equip_item = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<std::vector<StackItem>> stack_items = {};
    std::optional<std::vector<EquipAlchemyData>> delete_item = {};
    FIELDS(P_ITEM_PET_EQUIP_SOFTEN_RESULT, pet_equip_item, user_info, stack_items, delete_item)
};

struct P_ITEM_PET_EQUIP_DISASSEMBLE {
    static constexpr auto cmd = HttpProtocol::P_ITEM_PET_EQUIP_DISASSEMBLE;
    std::vector<ItemListInfo> disassembleItem = {};
    FIELDS(P_ITEM_PET_EQUIP_DISASSEMBLE, disassembleItem)
};
struct P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<std::vector<StackItem>> stack_items = {};
    std::optional<std::vector<ItemListInfo>> add_items = {};
    FIELDS(P_ITEM_PET_EQUIP_DISASSEMBLE_RESULT, user_info, stack_items, add_items)
};
