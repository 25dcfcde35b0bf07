#pragma once

class GameVisit;

// What starts anew with a day, a week (on Mondays) or a month, when the player comes for the first time
// after it.
void BeginDay(GameVisit& visit);

// What goes on by the clock, up to now: time connected, hunger, action points, arena tickets.
void KeepTime(GameVisit& visit);
