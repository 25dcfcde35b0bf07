#pragma once

#include "engine/maths.h"
#include "net/chat/frames.h"

// Tells the other players in a field where the summoner stands and what they look like:
//     WebSocketManager::Instance()->SendData(GetData(Registration(stage, summoner.WorldPosition())));
P_REG Registration(int stage, const Vec3& place);
