#pragma once

#include <vector>

#include "core/assets/asset_data.h"
#include "data/model/pets/decks.h"

// Groups of assets that depend on the player and on what is fought: models, map. Rows that are missing only
// make a list shorter.
namespace AssetGroups {

// The pets of a deck that are among `pets`.
void AddDeckPet(const Data::DeckSlots& deck, const Data::PetMap& pets, std::vector<AssetData>& list);
// The deck that the player chose for the next battle.
void AddOwnDeck(std::vector<AssetData>& list);
// All monsters of a stage battle, and the young ones that may come.
void AddMonster(std::vector<AssetData>& list, int battleID);
// The same for a floor of a labyrinth.
void AddLabyMonster(std::vector<AssetData>& list, int labyStageIdx);
// What every battle needs on its screen, behind the units' models.
void AddBattleScreen(std::vector<AssetData>& list);

}  // namespace AssetGroups
