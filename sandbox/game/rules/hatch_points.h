#pragma once

#include <vector>

#include "net/packets/pets.h"

class GameVisit;
namespace JsonData {
struct HatchPointGroupData;
}

// Events that reward hatching: whoever lays a stone into a nest gets a point in each that runs.
bool IsRunning(const GameVisit& visit, const JsonData::HatchPointGroupData& event);
// The player's points, with a row for every event.
std::vector<HatcherPointsInfo>& HatchPoints(GameVisit& visit);
void CountHatch(GameVisit& visit);
