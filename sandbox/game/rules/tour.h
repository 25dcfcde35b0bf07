#pragma once

class GameVisit;

// The guided tour of the town follows what the player has done, not what was said: a chapter begins when its
// time has come, and nobody who closes the game loses anything.

// At each sign-in: either the guild's board and the kitchen, whose steps are the lowest, or where the player
// has come to.
void BeginTour(GameVisit& visit);
// After every command: on to the chapter that is due.
void LeadOn(GameVisit& visit);
