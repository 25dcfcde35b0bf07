#pragma once

class GameVisit;
namespace JsonData {
struct DailyCookData;
}

// The dish begins to do good now.
void ServeDish(GameVisit& visit, const JsonData::DailyCookData& dish, int shop);
