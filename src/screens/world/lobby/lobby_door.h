#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/toolkit/touch/touch.h"

class RedDot;

// A way out of the lobby: a building of the town or a button. It leads to a window of the lobby, by the name
// of the window's layout, or to an entry of the menu:
//
//     <Use layout="DockButton" text="가방" icon="Menu/bag" to="Bag"/>
//
// While there is no such window, there is no such way: the door is not there, or, when it stays, has no sign
// and takes no touches. A red dot tells that something waits behind it.
class LobbyDoor : public Component, public TouchListener {
public:
    // All doors below an object, and the rows that they stand in.
    static void RefreshBelow(const Object& object);

    void OnTouchClick() override;

private:
    void Refresh();

    std::string to;
    bool stays = false;
    Ref<Object> _Sign;
    Ref<RedDot> _RedDot;

    FIELDS(LobbyDoor, to, stays, _Sign, _RedDot)
    ACTIONS(LobbyDoor, OnTouchClick)
};
