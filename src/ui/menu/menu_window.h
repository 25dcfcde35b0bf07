#pragma once

// Where in a window a door leads. Most windows know only their front.
enum class WindowPage { Front, Again, TimeReward, BuffShop, Money, TeamSetting, Skills };

// A window that doors lead into (ui/menu/doors.h). Full-screen windows with a place on the stack
// (WindowInterface) are ones already.
class MenuWindow {
public:
    virtual void Enter(WindowPage page) = 0;
    // Through a door.
    virtual void ComeIn(WindowPage page) { Enter(page); }

protected:
    ~MenuWindow() = default;
};
