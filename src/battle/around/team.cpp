/*
 * Puts a chosen deck into the player's data for the next battle and reckons the power of the one
 * that is set.
 */
#include "battle/around/team.h"

#include "data/model/user_data.h"

bool TakeTeam(const std::string& field, const std::string& tab) {
    Data::UserData& user = Data::UserData::Instance();
    const auto team = Decks::Find(user._DeckFields, field, tab);
    if (!team) return false;
    user.selectAreaSkill = team->areaSkillIdx;
    // Other fields pass the present tab again, so only "capture" changes what is remembered. An
    // empty team is set as well, before the answer is false.
    user.SetBattleDeck(field == "capture" ? tab : user.battleDeckTab, {team, &team->slots});
    return !Decks::Filled(*team).empty();
}

int64_t TeamPower() {
    const Data::UserData& user = Data::UserData::Instance();
    return user._BattleDeck ? Decks::PowerOf(*user._BattleDeck, user._PetList) : 0;
}
