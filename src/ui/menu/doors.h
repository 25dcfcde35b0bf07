#pragma once

#include <string_view>
#include <utility>

#include "core/notices.h"

class Object;

// The doors of the lobby, the maps and the menu. `to` in a layout and `Doors::Enter` in code name one: a
// window or a view of a pet (PetView) by the name of its layout, a row of the table in doors.cpp, or a Way.
// In the table stand the doors that lead to a page of a window, and what is new behind a door.
//
// Hubs also have an operation for each of their doors, such as TopObject::OpenBag or
// AltarMain::OpenHatchAlterUI. No layout of ours needs them, since it names the door; they are for a button
// that has an operation instead.
namespace Doors {

// What no list `_Windows` makes enters itself, beside its own definition: a window that is kept elsewhere,
//
//     const Doors::Way wayToBook("PetBook", &PetBookMain::IsThere, &PetBookMain::Find);
//
// or a page outside the game (ui/menu/links.cpp).
struct Way {
    Way(std::string_view door, bool (*isThere)(), Object* (*window)())
        : door(door), isThere(isThere), window(window), next(std::exchange(first, this)) {}
    Way(std::string_view door, bool (*isThere)(), void (*leaveGame)())
        : door(door), isThere(isThere), leaveGame(leaveGame), next(std::exchange(first, this)) {}

    std::string_view door;
    bool (*isThere)();
    Object* (*window)() = nullptr;
    void (*leaveGame)() = nullptr;
    const Way* next;
    static inline constinit const Way* first = nullptr;
};

// A window leads somewhere as soon as its scene or the menu has made it (TopObject::InstantiateObj).
void Add(std::string_view layout, Object& window);

// The layout of the window that a door leads into; empty when it is no window of the scene.
std::string_view WindowBehind(std::string_view door);
bool LeadsSomewhere(std::string_view door);
// A finger lies on it: the pictures of the window come before it opens.
void Approach(std::string_view door);
// Nothing happens where there is no such window. The player may be asked first, and stay: what belongs to
// this way goes along, `before` the window opens or `then`. Popups and windows that lie above are put away,
// unless the way leads out of the game.
void Enter(std::string_view door, PopupCallback then = {}, PopupCallback before = {});
// Whoever is out, where there is no such window, comes home for it.
void EnterAtHome(std::string_view door, PopupCallback before = {});
// Puts away what lies above the windows of the stack, so that they are seen.
void ClearTheWay();
// Something waits behind it that the player would want to know of before entering.
bool HasNews(std::string_view door);

}  // namespace Doors
