/*
 * Turns worn equipment and hair into the numbers by which a body is dressed. OfPlayer feeds the
 * player's data to Of and writes skin and weapon back to the model.
 */
#include "battle/look/summoner/summoner_look.h"

#include <algorithm>

#include "data/model/items/equip_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/items.h"

SummonerLook SummonerLook::Of(const SummonerEquipSet& equip, int hairType, int hairColor) {
    constexpr size_t WEAPON = 0, COSTUME = 1;
    // An empty slot, or an item whose UIdx is not above 0, counts as row 0.
    auto worn = [&](size_t slot) { return equip[slot] && equip[slot]->UIdx() > 0 ? equip[slot]->sidx : 0; };
    const auto costume =
        FindRow(DataManager::Instance()._EquipItems, &JsonData::EquipItems::equip_items, worn(COSTUME));
    // Tier 3 gives skin 2; tier 1 or no costume gives 0.
    return {costume ? std::max(costume->m_bttier - 1, 0) : 0, hairType, hairColor, worn(WEAPON)};
}

SummonerLook SummonerLook::OfPlayer() {
    Data::UserData& user = Data::UserData::Instance();
    const SummonerLook look = Of(user.GetSummonerEquipItemData({}), user.HairType, user.HairColor);
    user.SkinIdx = look.skin;
    user.WeaponDataIdx = look.weapon;
    return look;
}
