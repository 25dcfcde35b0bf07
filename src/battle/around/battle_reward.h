#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "core/global/app_data.h"
#include "data/model/pets/pet_data.h"

struct ItemList;
struct P_GAME_BATTLE_END_RESULT;
namespace Data {
class ItemDataBase;
}

// The experience of somebody who fought.
struct ExpGain {
    std::shared_ptr<PetData> pet = {};  // null: the summoner
    cexp_info info = {};
    float before = 0, after = 0;  // how full the bar of the level was and is
};

// What a won battle has brought, for the eye: the player has it already.
struct BattleReward {
    int64_t exp = 0;  // of all together
    int64_t gold = 0;
    ExpGain summoner = {};
    std::vector<ExpGain> pets = {};
    std::vector<std::shared_ptr<Data::ItemDataBase>> items = {};  // each with the count that was gained
    std::shared_ptr<PetData> captured = {};                       // null: nobody
    std::optional<Data::AutoSellType> disposal = {};              // of further finds
};

// Gives the player what the server has granted, and reports the levels that were reached. Once per answer.
BattleReward ApplyBattleReward(const P_GAME_BATTLE_END_RESULT& result);

// Takes the equipment out of `drops` that the player wants to be sold or donated at once (see the options),
// and sends it off. If the server refuses, the player keeps it. None: all of it stays.
std::optional<Data::AutoSellType> SellDrops(ItemList& drops);
