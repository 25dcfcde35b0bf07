#pragma once

#include <string>
#include <string_view>

#include "engine/maths.h"
#include "screens/world/walk/standing.h"

class Agent;
class Object;
class UnitModel;

// How fast somebody walks on a map. Those that walk by their own will start and stop more sharply.
struct WalkPace {
    float speed = 4;          // units per second
    float acceleration = 14;  // units per second, each second
    float angularSpeed = 360;
};

// Puts a body on its feet: it then goes wherever its agent is sent.
Agent& MakeWalker(UnitModel& body, const WalkPace& pace);
// The body of a summoner, 0 for a man. Null when it is not loaded.
UnitModel* MakeSummoner(int gender, Object* parent, const WalkPace& pace);

// Puts it on a round foot (UnitModel::StandOn) in a light: on a map one sees who can be met.
void StandInLight(UnitModel& body, const std::string& foot, MapRank rank = MapRank::Creature);

// Lets it go on with a state that lasts, or begin it.
void Keep(UnitModel& body, std::string_view state);
// Sends a body somewhere. False when there is no way.
bool WalkTo(UnitModel& body, const Vec3& place);
// The same where a finger has pointed, with a mark there.
void WalkWhereTouched(UnitModel& body, const Vec3& place);
// Halts it where it is.
void StandStill(UnitModel& body);
// True once, when the way is over; it then stands exactly where it was sent.
bool Arrive(UnitModel& body);
