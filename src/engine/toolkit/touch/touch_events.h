#pragma once

#include "engine/scene/object.h"

// How touches reach an object: its touch area's events and every component on it that listens.
void TellPress(Object& object, bool down);
// False when nobody cares for it.
bool TellClick(Object& object);
bool TellLongPress(Object& object);
bool TellDragStart(Object& object);
bool TellDrag(Object& object, Vec2 way);
void TellDragEnd(Object& object);
void TellDrop(Object& below, Object& dropped);

Object* PickInWorld(Vec2 place);
