/*
 * Gathers the player's items for one tab and words how full their storage is. Each row of a table
 * pairs a tab with a function generated for one container of the user data, with or without a test
 * that items must pass. Gathering runs the rows of the requested tab and appends to a single
 * vector, so a tab can draw on several containers and a container can serve several tabs.
 */
#include "ui/items/list/item_tab.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "engine/text/format.h"

namespace {

using namespace Data;
using Items = std::vector<std::shared_ptr<ItemDataBase>>;

template <ITEM_TYPE First, ITEM_TYPE Last>
bool IsGear(const EquipSummonerItemData& item) {
    const ITEM_TYPE kind = item.tableData->GetItemType();
    // Works on the order of the enumerators: a kind inserted between First and Last joins the tab
    // by itself.
    return First <= kind && kind <= Last;
}
bool IsVisible(const MaterialItemData& item) {
    return item.tableData->nUseVisible >= 1;
}
template <bool Learned>
bool IsLearned(const SkillBookItemData& item) {
    return (item.skillItem->isLearn == 1) == Learned;
}
bool IsFree(const EquipPetItemData& item) {
    return item.isEquip == 0;
}
bool IsUnlocked(const EquipPetItemData& item) {
    return IsFree(item) && item.isLock == 0;
}
bool IsComposable(const EquipPetItemData& item) {
    constexpr int LEAST_TIER = 4;
    return IsUnlocked(item) && item.GetTier() >= LEAST_TIER;
}

struct Source {
    ItemTab tab;
    void (*add)(const UserData& user, Items& items);
};

// Shelf and Fits are template arguments, so each combination becomes a plain function that fits
// Source::add. The shared pointer is copied, so the list shares ownership of the item.
template <auto Shelf, auto Fits = nullptr>
void From(const UserData& user, Items& items) {
    for (const auto& [key, item] : user.*Shelf) {
        if constexpr (Fits != nullptr)
            if (!Fits(*item)) continue;
        items.push_back(item);
    }
}

using enum ItemTab;
using enum ITEM_TYPE;

// Rows run from top to bottom, which sets the order of kinds within a tab. _SkillBookItemList is
// split between CONSUM and SKILL by whether the book is learned, while _HatchingStoneItemList
// appears whole in both MATERIAL and HATCHING_STONE.
constexpr Source SOURCES[] = {
    {WEAPON, &From<&UserData::_SummonerEquipItemList, &IsGear<SWORD, BOW>>},
    {ARMOR, &From<&UserData::_SummonerEquipItemList, &IsGear<HAT, SHOES>>},
    {ACCESSORY, &From<&UserData::_SummonerEquipItemList, &IsGear<NECKLESS, RING>>},
    {CONSUM, &From<&UserData::_CookItemList>},
    {CONSUM, &From<&UserData::_SkillBookItemList, &IsLearned<false>>},
    {CONSUM, &From<&UserData::_UnidentifiedSkillBookItemList>},
    {CONSUM, &From<&UserData::_GachaItemList>},
    {CONSUM, &From<&UserData::_GachaMoneyList>},
    {CONSUM, &From<&UserData::_SelectBoxItemList>},
    {CONSUM, &From<&UserData::_UnidentifiedSkillCoreItemList>},
    {MATERIAL, &From<&UserData::_MaterialItemList, &IsVisible>},
    {MATERIAL, &From<&UserData::_GhostPieceItemList>},
    {MATERIAL, &From<&UserData::_HatchingStoneItemList>},
    {SKILL, &From<&UserData::_SkillBookItemList, &IsLearned<true>>},
    {HATCHING_STONE, &From<&UserData::_HatchingStoneItemList>},
    {PET_EQUIP, &From<&UserData::_PetEquipItemList, &IsFree>},
    {CORE, &From<&UserData::_PetSkillCoreItemList>},
    {COMPOSE_PET_EQUIP, &From<&UserData::_PetEquipItemList, &IsComposable>},
    {UNLOCK_PET_EQUIP, &From<&UserData::_PetEquipItemList, &IsUnlocked>},
};

}  // namespace

std::vector<std::shared_ptr<Data::ItemDataBase>> ItemsOf(ItemTab tab, const UserData& user) {
    Items items;
    for (const Source& source : SOURCES)
        if (source.tab == tab) source.add(user, items);
    return items;
}

std::string CapacityText(ItemTab tab, const UserData& user) {
    const GlobalData& limits = *GlobalData::Instance();
    auto text = [](size_t count, int most) { return Format("[{0}/{1}]", count, most); };
    switch (tab) {
        // These three share one container, so each shows the total: 100 weapons, 30 pieces of
        // armor and 18 accessories give 148 under all of them.
        case WEAPON:
        case ARMOR:
        case ACCESSORY:
            return text(user._SummonerEquipItemList.size(), limits.MAX_EQUIP_ITEM);
        case PET_EQUIP:
            return text(static_cast<size_t>(user.GetPetEquipItemCount()), limits.MAX_PET_EQUIP_ITEM);
        case CORE:
            return text(user._PetSkillCoreItemList.size(), limits.MAX_SKILL_CORE);
        default:
            return "";
    }
}
