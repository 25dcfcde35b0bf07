/*
 * Finds what lies in the summoner's bag although a place for it is empty, counts it, and estimates
 * what the bag's gear would add to creatures. IsUnused picks the test by the item's dynamic type,
 * and the counters run it over the user's lists, so a single item and a total follow the same
 * rule. A worn item whose UIdx() is 0 or less stands for an empty place.
 */
#include "data/model/items/unused_items.h"

#include <algorithm>

#include "data/model/pets/pet_data.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"

namespace Data {

namespace {

using SummonerInfoUI::ITEM_SLOT;
using SummonerInfoUI::SLOT_TYPE;

bool HasPlace(const EquipSummonerItemData& gear, const UserData& user) {
    const ITEM_SLOT slot = gear.GetEquipSlot();
    // The slot is compared with SUMMONER_SLOT_MAX before it is used for the lookup, so keep this
    // order.
    return !gear.IsEquip() && slot < ITEM_SLOT::SUMMONER_SLOT_MAX && !gear.IsTooHigh() &&
           user.GetEquipItem(SLOT_TYPE::PVE, slot)->UIdx() <= 0;
}

bool HasPlace(const SkillBookItemData& book, const UserData& user) {
    // nSkillSlot counts from 1. A 0 turns into a huge size_t here and fails the size test below
    // before the array is read.
    const auto place = static_cast<size_t>(book.tableData->nSkillSlot - 1);
    const auto& weapon = user.GetEquipItem(SLOT_TYPE::PVE, ITEM_SLOT::WEAPON);
    return !book.IsEquip() && place < user._EquipSummonerSkill.size() &&
           user._EquipSummonerSkill[place]->UIdx() <= 0 && book.CanUseWeaponType(weapon->GetItemType());
}

// Whoever has both skills may keep sealed books for as long as they like.
bool HasPlaceForSkill(const UserData& user) {
    return std::ranges::any_of(user._EquipSummonerSkill, [](const auto& worn) { return worn->UIdx() <= 0; });
}

template <class Items>
int CountUnused(const Items& items, const UserData& user) {
    return static_cast<int>(
        std::ranges::count_if(items, [&](const auto& entry) { return IsUnused(*entry.second, user); }));
}

int CountUnusedSkills(const UserData& user) {
    return CountUnused(user._UnidentifiedSkillBookItemList, user) +
           CountUnused(user._SkillBookItemList, user);
}

}  // namespace

bool IsUnused(const ItemDataBase& item, const UserData& user) {
    if (const auto* gear = dynamic_cast<const EquipSummonerItemData*>(&item)) return HasPlace(*gear, user);
    if (const auto* book = dynamic_cast<const SkillBookItemData*>(&item)) return HasPlace(*book, user);
    return dynamic_cast<const UnidentifiedSkillBookItemData*>(&item) && HasPlaceForSkill(user);
}

int CountUnused(const UserData& user) {
    return CountUnused(user._SummonerEquipItemList, user) + CountUnusedSkills(user);
}

bool HasUnusedSkill(const UserData& user) {
    return CountUnusedSkills(user) > 0;
}

int CountForSummoner(const UserData& user) {
    return user.summonerData ? user.summonerData->saveStatPoint + CountUnused(user) : 0;
}

// Pets choose in the order given, and a piece taken by one is gone for the next. Each gain is
// measured alone against the pet's present power: if 1000 would become 1030 with one piece and
// 1050 with another, the slot takes the second and adds 50.
float PowerInBag(const std::vector<const PetData*>& pets, const UserData& user) {
    float all = 0;
    std::vector<const EquipPetItemData*> taken;
    for (const PetData* pet : pets) {
        const float now = pet->GetAttackPower();
        for (int slot = 0; slot < static_cast<int>(ITEM_SLOT::PET_SLOT_MAX); ++slot) {
            if (pet->GetEquipItem(static_cast<ITEM_SLOT>(slot))->UIdx() > 0) continue;
            const EquipPetItemData* best = nullptr;
            float most = 0;
            for (const auto& [key, piece] : user._PetEquipItemList) {
                if (piece->IsEquip() || piece->GetEquipSlot() != static_cast<ITEM_SLOT>(slot) ||
                    piece->GetLimitLevel() > pet->level() || std::ranges::count(taken, piece.get()))
                    continue;
                const float more = pet->GetAttackPowerWith(piece) - now;
                // Starting from 0, this leaves out pieces that add nothing or cost power; of equal
                // ones the first stays.
                if (more <= most) continue;
                most = more;
                best = piece.get();
            }
            taken.push_back(best);
            all += most;
        }
    }
    return all;
}

}  // namespace Data
