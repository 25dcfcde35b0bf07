#pragma once

#include <string>
#include <vector>

class GameVisit;
struct EventList;

// Furnishes a new account from the text of a file of sandbox/players, whose README describes it. What the
// file leaves out follows from the tables and from chance, by the rules of the commands. Throws a
// std::runtime_error that says where the file is wrong.
//
// With `isFull` the roster and both bags of equipment are filled up to their limits. Answers the events that
// the file wants to go on meanwhile.
std::vector<EventList> FurnishPlayer(GameVisit& visit, const std::string& text, bool isFull);
