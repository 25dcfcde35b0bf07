/*
 * Switches an object on or off as the widget beside it reaches or misses two minimum sizes.
 */
#include "ui/pieces/window/room_for.h"

#include "engine/toolkit/widget/widget.h"

COMPONENT(RoomFor)

void RoomFor::Resized() {
    const auto* room = Owner().Get<Widget>();
    const bool fits = room && room->Height() >= least && room->Width() >= leastWidth;
    if (what && what->ActiveSelf() != fits) what->SetActive(fits);
}
