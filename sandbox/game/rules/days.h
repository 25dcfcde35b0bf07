#pragma once

#include <cstdint>

constexpr int64_t DAY = 86400;  // seconds

class GameVisit;
struct GameAccount;

// Weeks change on Mondays; days as GameVisit::DayOf counts them.
int64_t WeekOf(int64_t day);

// The league points of a player in this month's season of the arena. Everybody goes back to what their league
// leaves them, also those who have not come since.
int SeasonPoints(const GameVisit& visit, const GameAccount& player);

// What starts anew with a day, a week or a month, when the player comes for the first time after it.
void BeginDay(GameVisit& visit);

// What goes on by the clock, up to now: time connected, hunger, action points, arena tickets.
void KeepTime(GameVisit& visit);
