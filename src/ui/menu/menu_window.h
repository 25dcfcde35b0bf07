#pragma once

// The ways into a window. Most have one; some open on a page of theirs.
enum class MenuDoor { Front, Again, TimeReward, BuffShop };

// A window that the menu makes and opens. Full-screen windows with a place on the stack (WindowInterface)
// need not be one.
class MenuWindow {
public:
    virtual void Enter(MenuDoor door) = 0;

protected:
    ~MenuWindow() = default;
};
