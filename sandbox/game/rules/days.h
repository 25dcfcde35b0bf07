#pragma once

#include <cstdint>

class GameVisit;

// Weeks change on Mondays; days as GameVisit::DayOf counts them.
int64_t WeekOf(int64_t day);

// What starts anew with a day, a week or a month (as the arena's season does), when the player comes for the
// first time after it.
void BeginDay(GameVisit& visit);

// What goes on by the clock, up to now: time connected, hunger, action points, arena tickets.
void KeepTime(GameVisit& visit);
