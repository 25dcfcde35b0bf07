#include "battle/ground/loadout.h"

#include "data/arena/colosseum_user_data.h"
#include "data/model/user_data.h"
#include "engine/assets/loaded_bundles.h"

using Data::SkillBookItemData, Data::UserData;

namespace {

// What the player's model and an opponent's data call by the same name, and their books and guild skills.
template <class Person>
Loadout Pack(const Person& person, const std::array<std::shared_ptr<SkillBookItemData>, 2>& books,
             const OrderedMap<int, std::shared_ptr<GuildSkillData>>& guildSkills) {
    Loadout all;
    all.Gender = person.Gender;
    all.HairType = person.HairType;
    all.HairColor = person.HairColor;
    all.selectAreaSkill = person.selectAreaSkill;
    for (const auto& book : books) all.skills.push_back(book && book->UIdx() > 0 ? book : nullptr);
    for (const auto& [skill, data] : guildSkills) all.guildSkills[skill] = data->Level;
    return all;
}

// The servers may know creatures that this client does not know yet, or have no model of one.
bool CanCome(const PetData& pet) {
    return pet.HasSpecies() &&
           LoadedBundles::Holding(BundlePart::Template, std::to_string(pet.model_idx)) != nullptr;
}

// Whoever is not there or cannot come stays at home: nobody saves mana for them.
void AddPets(Loadout& all, const Data::DeckSlots& deck, const Data::PetMap& pets) {
    for (const auto& [place, slot] : deck) {
        const auto* pet = slot.m_petIdx != 0 ? pets.Get(slot.m_petIdx) : nullptr;
        if (!pet || !CanCome(**pet)) continue;
        all.deck.push_back(slot);
        all.petDatas.insert_or_assign(slot.m_petIdx, *pet);
    }
}

}  // namespace

Loadout Loadout::OfPlayer() {
    const UserData& user = UserData::Instance();
    Loadout all = Pack(user, user._EquipSummonerSkill, user._GUildSkillData);
    all.summoner = user.summonerData;
    all.equip = &user.GetSummonerEquipItemData({});
    if (user._BattleDeck) AddPets(all, *user._BattleDeck, user._PetList);
    return all;
}

Loadout Loadout::Of(const Colosseum::ColosseumUserData& opponent) {
    Loadout all = Pack(opponent, opponent.equipSummonerSkill, opponent.guildSkillData);
    all.summoner = opponent.summoner;
    all.equip = &opponent.equipItem;
    AddPets(all, opponent.battleDeck.slots, opponent.petList);
    return all;
}
