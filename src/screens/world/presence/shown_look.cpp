/*
 * Turns a player's look into named room properties and back. OfPlayer writes the values of this
 * device under fixed names, and Of reads the same names from anybody's properties, so a name has
 * to change in both. Of also reads isBattle and position, which OfPlayer leaves out and
 * ZoneNetworkManager adds. Models then lists what must be loaded before such a look can be put on.
 */
#include "screens/world/presence/shown_look.h"

#include <algorithm>

#include "core/kinds.h"
#include "data/arena/colosseum_manager.h"
#include "data/model/progress/social_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/arena.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "engine/text/utf8.h"
#include "screens/travel/asset_groups.h"

namespace {

RowRef<JsonData::EquipItemsData> WeaponRow(int key) {
    const auto row = FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::equip_items, key);
    const auto kind = static_cast<Data::ITEM_TYPE>(row ? row->m_btitemtype : 0);
    using enum Data::ITEM_TYPE;
    // The item table holds other kinds too, so a key that exists but is no weapon gives null, just
    // like an unknown key.
    return kind == SWORD || kind == STAFF || kind == BOW ? row : nullptr;
}

bool IsPetModel(int model) {
    const auto& table = DataManager::Instance()._PetTable;
    return table && std::ranges::any_of(table->pettable, [model](const auto& entry) {
               return entry.second.m_nmodelprefab == model;
           });
}

bool IsRankIcon(const std::string& icon) {
    const auto& table = DataManager::Instance()._Arena;
    // Compared as text: for grade icon 7 only "7" passes, not "07".
    return table && std::ranges::any_of(table->ArenaLeagueGrade, [&icon](const auto& entry) {
               return std::to_string(entry.second.nLeagueGradeIco) == icon;
           });
}

}  // namespace

ShownLook ShownLook::Of(const RoomPlayer& player) {
    const RoomProperties& shown = player.properties;
    ShownLook look;
    look.name = ReadableLine(player.nickname, LONGEST_NAME);
    // Any value but 0 becomes 1, so the later choice between two bodies has no third case.
    look.gender = shown.Int("gender") == 0 ? 0 : 1;
    look.clothes.skin = shown.Int("skinIdx");
    look.clothes.hairType = shown.Int("hairType");
    look.clothes.hairColor = shown.Int("hairColor");
    // A key that fails the check leaves the weapon at its default; pet and rank icon below work
    // likewise.
    if (const int weapon = shown.Int("weaponDataIdx"); WeaponRow(weapon)) look.clothes.weapon = weapon;
    if (const int pet = shown.Int("petModelIdx"); IsPetModel(pet)) look.petModel = pet;
    if (std::string icon = shown.Text("rankIcon"); IsRankIcon(icon)) look.rankIcon = std::move(icon);
    look.isBattle = shown.Flag("isBattle");
    look.position = shown.Place("position");
    return look;
}

RoomProperties ShownLook::OfPlayer() {
    const Data::UserData& user = Data::UserData::Instance();
    const auto pet = user.GetRepresentPet();
    RoomProperties shown;
    shown.ints["gender"] = user.Gender;
    shown.ints["hairType"] = user.HairType;
    shown.ints["hairColor"] = user.HairColor;
    shown.ints["skinIdx"] = user.SkinIdx;
    shown.ints["weaponDataIdx"] = user.WeaponDataIdx;
    shown.ints["petModelIdx"] = pet ? pet->model_idx : 0;
    shown.texts["rankIcon"] = Colosseum::ColosseumManager::Instance().playerLpData.rankIcon;
    return shown;
}

std::vector<AssetData> ShownLook::Models() const {
    std::vector<AssetData> models{gender == 0 ? AssetGroups::MALE : AssetGroups::FEMALE};
    // Looked up again, since the weapon may still be the default one, which need not have a row.
    if (const auto weapon = WeaponRow(clothes.weapon))
        models.push_back(AssetGroups::Weapon(weapon->m_strIcon));
    if (petModel != 0) models.push_back(AssetGroups::PetModel(petModel));
    return models;
}
