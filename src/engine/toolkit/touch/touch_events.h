#pragma once

#include "engine/scene/object.h"

// How touches reach an object: its touch area's events and every component on it that listens.
void TellClick(Object& object);
void TellPress(Object& object, bool down);
bool TellLongPress(Object& object);  // false: nobody cares for long presses
void TellDragStart(Object& object);
void TellDrag(Object& object, Vec2 way);
void TellDragEnd(Object& object);
void TellDrop(Object& below, Object& dropped);

Object* PickInWorld(Vec2 place);
