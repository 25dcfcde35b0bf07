#pragma once

#include <vector>

#include "engine/draw/shapes.h"

class Object;
class TouchArea;

// The area that a finger at that point of the screen (world units) means, or null. What lies on top is meant,
// with one exception: buttons also reach around their picture, so that a thumb finds small ones, and of
// several within reach the one whose centre is nearer is meant. `dragged` and all below it do not count.
TouchArea* AreaAt(const std::vector<TouchArea*>& areas, Vec2 place, const Object* dragged = nullptr);

// Where on the screen a finger reaches that one, if nothing lies above; empty where it takes no touches.
Rect ReachOf(const TouchArea& area);
