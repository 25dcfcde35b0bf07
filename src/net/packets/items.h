#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/record/fields.h"

// Owned items as the server sends them.

// The last digit of an item's key: the list that it belongs to.
enum class LIST_TYPE { NONE, SUMMONER_ITEM, PET_ITEM, STACK_ITEM, SKILL_BOOK, PET_SKILL_CORE };

// The key under which the whole client knows an owned item: server numbers are unique only within a kind.
constexpr int64_t ItemKey(int64_t idx, LIST_TYPE list) {
    return static_cast<int64_t>(static_cast<uint64_t>(idx) * 10 + static_cast<uint64_t>(list));
}
constexpr LIST_TYPE ListTypeOf(int sidx) {
    const int type = sidx / Data::KIND_STEP;
    if (type >= 301 && type <= 308) return LIST_TYPE::SUMMONER_ITEM;
    if (type >= 321 && type <= 326) return LIST_TYPE::PET_ITEM;
    if (type == 103 || type == 113) return LIST_TYPE::SKILL_BOOK;
    if (type == 114) return LIST_TYPE::PET_SKILL_CORE;
    return LIST_TYPE::STACK_ITEM;
}

struct ItemBase {
    int64_t idx = 0;
    int64_t cidx = 0;
    int sidx = 0;  // table row
    int cnt = 0;   // the new total, never the gain
    int status = 0;
    std::string reg_date;

    int64_t GetUIdx() const { return ItemKey(idx, ListTypeOf(sidx)); }
    int GetItemTypeToSidx() const { return sidx / Data::KIND_STEP; }
    FIELDS(ItemBase, idx, cidx, sidx, cnt, status, reg_date)
};

// What a piece of equipment has besides; records and models share it.
struct EquipColumns {
    int equip_slot = 0;
    int grade = 0;
    int isEquip = 0;  // 0 when not worn, else the summoner's equipment set plus 1
    // Pairs of stat kind and amount.
    int main1_state = 0, main1_value = 0;
    int main2_state = 0, main2_value = 0;
    int option_state = 0, option_value = 0;
    int sub1_state = 0, sub1_value = 0;
    int sub2_state = 0, sub2_value = 0;
    int sub3_state = 0, sub3_value = 0;
    int sub4_state = 0, sub4_value = 0;
    int enchant = 0;
    int enchant_total_cnt = 0;
};

struct EquipBase : ItemBase, EquipColumns {
    int isLock = 0;
    FIELDS_OF(EquipBase, ItemBase, equip_slot, grade, isEquip, isLock, main1_state, main1_value, main2_state,
              main2_value, option_state, option_value, sub1_state, sub1_value, sub2_state, sub2_value,
              sub3_state, sub3_value, sub4_state, sub4_value, enchant, enchant_total_cnt)
};

struct SummonerEquipItem : EquipBase {};

struct PetEquipItem : EquipBase {
    int64_t pidx = 0;  // the pet that wears it; 0 or less: none
    FIELDS_OF(PetEquipItem, EquipBase, pidx)
};

struct StackItem : ItemBase {};

struct SkillItem : ItemBase {
    int rank = 0;
    int jam1 = 0, jam2 = 0;  // potency in thousandths
    int isLearn = 0;
    int slot = 0;  // summoner skill slot 1 or 2; 0 when not equipped
    FIELDS_OF(SkillItem, ItemBase, rank, jam1, jam2, isLearn, slot)
};

struct PetSkillCoreItem : ItemBase {
    int ps_con_type = 0;
    std::string ps_condition;  // a PsConditionJson as text
    FIELD_MARKS({.field = "idx", .alsoNamed = "ps_idx"}, {.field = "sidx", .alsoNamed = "ps_core_sidx"},
                {.field = "reg_date", .alsoNamed = "ps_rdt_ts"})
    FIELDS_OF(PetSkillCoreItem, ItemBase, ps_con_type, ps_condition)
};

// What a pet must be to take a skill core; 0 asks for nothing.
struct PsConditionJson {
    int pet_sidx = 0;
    int m_brace = 0;
    int m_bpetelemental1 = 0;
    int m_bpetgrade = 0;
    int nPetStat = 0;  // counted from 1
    int nPetPotenGrade = 0;
    int nPetLv = 0;
    FIELDS(PsConditionJson, pet_sidx, m_brace, m_bpetelemental1, m_bpetgrade, nPetStat, nPetPotenGrade,
           nPetLv)
};

// New items of several kinds.
struct ItemList {
    std::vector<StackItem> stack_items;
    std::vector<SummonerEquipItem> equip_infos;
    std::vector<PetEquipItem> pet_equip_items;
    FIELDS(ItemList, stack_items, equip_infos, pet_equip_items)
};

// Everything that a character owns, or some kinds of it.
struct P_USER_ASSET_INFO_RESULT {
    static constexpr bool isPartial = true;
    std::vector<SummonerEquipItem> equip;
    std::vector<PetEquipItem> pet_item;
    std::vector<StackItem> stack;
    std::vector<SkillItem> skill_book;
    std::vector<PetSkillCoreItem> pet_skill_core;
    FIELDS(P_USER_ASSET_INFO_RESULT, equip, pet_item, stack, skill_book, pet_skill_core)
};
