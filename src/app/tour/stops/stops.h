#pragma once

#include "app/tour/look.h"

#include <string>

class PetData;
class Player;
namespace JsonData {
struct Altartable;
}

// What the tour looks at; each begins and ends in the lobby. `look` takes a picture, `lookInAllShapes` one
// for each shape of screen, see Journey.
namespace Tour {

// All that is sold in town.
void LookAtShops(Player& player, const Look& look, const Look& lookInAllShapes);

// Kitchen and smithy.
void LookAtWorkshops(Player& player, const Look& look, const Look& lookInAllShapes);

// Pet equipment in the alchemy.
void LookAtAlchemy(Player& player, const Look& look, const Look& lookInAllShapes);

// Over a field and through a labyrinth.
void LookAtFields(Player& player, const LookAfter& look);
// Every map with paths, as one arrives and from its middle.
void LookAtPaths(Player& player, const LookAfter& look);
// From the team, whose main button has been touched, over a field through some fights, and home. `place`
// names the pictures.
void FightOnField(Player& player, const LookAfter& look, const std::string& place, int fights = 1);
// Nobody is left on the field who could begin a battle in the middle of something else.
void SendMonstersAway();
// To something that stands on the field. What roams there is sent away, so that it begins no battle.
void WalkTo(Player& player, const char* thing);

// Teams, summoner, bag, pets and their book.
void LookAtRoster(Player& player, const Look& look, const Look& lookInAllShapes);
// On the summoner's page of goods: a skill that is known, at another rank, is learnt from its book.
void LearnFromBook(Player& player, const Look& look);

// The arena's window, up to the team that goes into a fight.
void LookAtArena(Player& player, const Look& look, const Look& lookInAllShapes);

// The guild's windows.
void LookAtGuild(Player& player, const LookAfter& look);

// The altars: one creature hatches, others evolve, are born again and turn into others.
void LookAtAltars(Player& player, const LookAfter& look, const Look& lookInAllShapes);
// At the altar that is open: the first pet that is free for it and with which it can do that.
void ChoosePet(Player& player, bool (*fits)(const PetData&, const JsonData::Altartable&));
bool CanEvolve(const PetData& pet, const JsonData::Altartable& rules);

// The training hall.
void LookAtTraining(Player& player, const LookAfter& look, const Look& lookInAllShapes);

// Mail, attendance, assignments, friends and chat.
void LookAtCommunity(Player& player, const LookAfter& look);
// The gifts that come up on the first visit of a day, and the way past them.
void LookAtGifts(Player& player, const LookAfter& look);

// The menu and all pages of the options.
void LookAtOptions(Player& player, const Look& look);

}  // namespace Tour
