#pragma once

#include <cstdint>

constexpr int64_t DAY = 86400;  // seconds

class GameVisit;
struct DayState;
struct GameAccount;

// Weeks change on Mondays; days as GameVisit::DayOf counts them.
int64_t WeekOf(int64_t day);

// The league points of a player in this month's season of the arena. Everybody goes back to what their league
// leaves them, also those who have not come since.
int SeasonPoints(const GameVisit& visit, const GameAccount& player);

// What starts anew with a day, a week or a month, when the player comes for the first time after it. If the
// clock goes back to an earlier one, that goes on.
void BeginDay(GameVisit& visit);
// That of the day of this moment; null when it is no longer known.
DayState* DayAt(GameVisit& visit, int64_t time);

// What goes on by the clock, up to now: time connected, hunger, action points, arena tickets.
void KeepTime(GameVisit& visit);
