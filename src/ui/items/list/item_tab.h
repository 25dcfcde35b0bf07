#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/record/enum_names.h"

namespace Data {
class ItemDataBase;
class UserData;
}  // namespace Data

// The collections that item lists show.
enum class ItemTab {
    WEAPON,
    ARMOR,
    ACCESSORY,
    CONSUM,
    MATERIAL,
    SKILL,
    HATCHING_STONE,
    PET_EQUIP,
    CORE,
    COMPOSE_PET_EQUIP,
    UNLOCK_PET_EQUIP,
    TAB_MAX
};
ENUM_NAMES(ItemTab, WEAPON, ARMOR, ACCESSORY, CONSUM, MATERIAL, SKILL, HATCHING_STONE, PET_EQUIP, CORE,
           COMPOSE_PET_EQUIP, UNLOCK_PET_EQUIP, TAB_MAX)

// What the player has of a tab, kind after kind, in the order in which it came.
std::vector<std::shared_ptr<Data::ItemDataBase>> ItemsOf(ItemTab tab, const Data::UserData& user);
// "[148/200]": how full the place for such things is; empty where there is no limit.
std::string CapacityText(ItemTab tab, const Data::UserData& user);
