#pragma once

#include <memory>
#include <vector>

#include "data/stats/battle_context.h"
#include "engine/record/ordered_map.h"
#include "net/packets/pets.h"

class PetData;
class SummonerData;
namespace Colosseum {
struct ColosseumUserData;
}
namespace Data {
class SkillBookItemData;
}

// What a side brings to the battle. Filled once, from the player or from the arena opponent; monsters bring
// nothing of it.
struct Loadout {
    static Loadout OfPlayer();
    // `opponent` lives as long as the battle.
    static Loadout Of(const Colosseum::ColosseumUserData& opponent);

    std::shared_ptr<SummonerData> summoner;
    const SummonerEquipSet* equip = nullptr;  // weapon first
    int Gender = 0, HairType = 0, HairColor = 0;
    std::vector<std::shared_ptr<Data::SkillBookItemData>> skills;  // normal, active; free places are null
    OrderedMap<int, int> guildSkills;                              // level by guild skill
    int selectAreaSkill = 0;
    std::vector<Data::sentry_slot> deck;                     // of those who can come, in the deck's order
    OrderedMap<int64_t, std::shared_ptr<PetData>> petDatas;  // the deck's pets by uid
};
