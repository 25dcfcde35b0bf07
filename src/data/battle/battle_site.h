#pragma once

#include <vector>

struct StaticTables;
namespace JsonData {
struct DailyStage;
struct LabyStage;
struct Stage;
}  // namespace JsonData

// To what the battle of a number belongs, by the rows that name it: a path, a floor of a labyrinth or a daily
// challenge. None has it when all are null.
struct BattleSite {
    const JsonData::Stage* path = nullptr;
    const JsonData::LabyStage* floor = nullptr;
    const JsonData::DailyStage* challenge = nullptr;
    bool isBoss = false;  // who waits at the end of the path or the floor
};
BattleSite SiteOf(const StaticTables& tables, int battle);

// What a floor names. Its treasure lies only where the keeper does, who is fought in that battle.
std::vector<int> GoodsOnFloor(const JsonData::LabyStage& floor, int battle);
