#pragma once

#include "data/model/user_data.h"
#include "net/commands/battle.h"

namespace JsonData {
struct ArenaNpcDeck;
}

namespace Colosseum {

// The opponent of an arena battle with all that fights for them: another player as the server describes
// them, or one that the computer plays, from the tables.
struct ColosseumUserData {
    ColosseumUserData();
    explicit ColosseumUserData(const P_PVP_INFO_RESULT& player);
    // Null when the tables do not know that opponent.
    static std::shared_ptr<ColosseumUserData> FromBot(const ColosseumRankList& row);

    std::string userName;
    int Gender = 0, HairType = 0, HairColor = 0;
    std::shared_ptr<SummonerData> summoner = std::make_shared<SummonerData>();
    Data::PetMap petList;
    OrderedMap<int, std::shared_ptr<GuildSkillData>> guildSkillData;
    SummonerEquipSet equipItem;
    std::array<std::shared_ptr<Data::SkillBookItemData>, 2> equipSummonerSkill;
    Data::sentry_slots battleDeck;
    int selectAreaSkill = 0;

    // What is not worn, or not by a pet of the list, is passed over.
    void SetSummonerEquipItemData(const std::vector<SummonerEquipItem>& items);
    void SetPetEquipItem(const std::vector<PetEquipItem>& items);
    void SetSummonerSkill(const std::vector<SkillItem>& books);
    // Every skill of the guild; those that are not named at level 0.
    void SetGuildSkillList(const std::vector<GuildSkillList>& skills);
    void SetDeck(const P_DECK_LIST_INFO& deck);
    void SetDeck(const JsonData::ArenaNpcDeck& deck);
};

}  // namespace Colosseum
