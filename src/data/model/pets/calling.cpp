/*
 * Decides from a pet's state and the capture deck in use whether it should call for the player's
 * attention.
 */
#include "data/model/pets/calling.h"

#include "core/global/global_data.h"
#include "data/model/user_data.h"
#include "data/tables/guide_steps.h"

bool Data::CallsForSkills(const PetData& pet) {
    return pet.status() > 0;
}

bool Data::CallsForTeam(const PetData& pet, const UserData& user) {
    const int64_t seen = GlobalData::Instance()->appData.newestPetSeen;
    if (!user.summonerData || user.tutorialStep < GuideStep::ON_A_PATH) return false;
    // A greater uid counts as a newer pet, so only those above the stored one pass.
    if (seen == 0 || pet.uid() <= seen) return false;  // to a new device nobody is new
    const auto team = Decks::Find(user._DeckFields, "capture", user.battleDeckTab);
    return team && user.CouldJoin(*team, pet);
}
