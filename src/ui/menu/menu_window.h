#pragma once

#include "core/notices.h"

// Where in a window a door leads. Most windows know only their front.
enum class WindowPage { Front, Again, TimeReward, BuffShop, Money, TeamSetting, Skills, Points };

// A window that doors lead into (ui/menu/doors.h). Full-screen windows with a place on the stack
// (WindowInterface) are ones already.
class MenuWindow {
public:
    virtual void Enter(WindowPage page) = 0;
    // Somebody comes through a door. `enter` opens the window: at once, or when the player has agreed to
    // leave the present one.
    virtual void ComeIn(const PopupCallback& enter) { enter(); }
    // Comes and goes with the stack's windows; others lie above those.
    virtual bool IsOnStack() const { return false; }

protected:
    ~MenuWindow() = default;
};
