#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/toolkit/touch/touch.h"

class RedDot;

// What a touch leads through a door (ui/menu/doors.h): a building of the town, a button of the lobby or of a
// map, an entry of the menu.
//
//     <Use layout="DockButton" text="가방" icon="Menu/bag" to="BagMain"/>
//
// While the door leads nowhere, there is no such way: it is not in sight, or, when it stays, has no sign and
// takes no touches. A red dot tells that something waits behind it, and so does whatever else is its `_News`;
// while it is in sight it looks once a second whether something has come. The dot stays while somebody guides
// the player elsewhere; what calls louder rests.
class Doorway : public Component, public TouchListener {
public:
    // All below an object, and the rows that they stand in.
    static void RefreshBelow(const Object& object);

    bool HasNews() const;
    const std::string& To() const { return to; }

    void Shown() override;
    void Hidden() override;
    void Frame() override { Call(); }
    void OnTouchPress(bool down) override;
    void OnTouchClick() override;

private:
    void Refresh();
    void ShowNews();
    void Call();

    std::string to;
    bool stays = false;
    Ref<Object> _Sign;
    Ref<RedDot> _RedDot;
    Ref<Object> _News;
    bool hasNews_ = false;

    FIELDS(Doorway, to, stays, OPTIONAL(_Sign), OPTIONAL(_RedDot), OPTIONAL(_News))
    ACTIONS(Doorway, OnTouchClick)
};
