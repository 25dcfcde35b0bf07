#pragma once

#include "engine/record/fields.h"
#include "engine/scene/event_source.h"

// Whether an event can supply the operation's argument: none, the object (for a drop: the one dropped), a
// flag, a number, a way or a text.
bool CanCall(const Action& action);
void CallAction(const Action& action, void* object, const EventArgs& event);
// The operation of that name of the nearest component that has one, from `source` upwards. Without one the
// event is logged and lost.
void CallAbove(const Object& source, std::string_view operation, const EventArgs& event);
