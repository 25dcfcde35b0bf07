#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "signals/guild.h"
#include "ui/menu/menu_window.h"

namespace LoginBonusUI {

class DailyLoginBonusPopup;
class LoginBonusReceivePopup;
class LoginTimeRewardPopup;
class NewLoginBonusPopup;

// The gifts for coming every day and for staying. It has no picture of its own, only popups that follow each
// other: those of the day, those for newcomers, those for staying; then it closes. They come up by themselves
// on the first visit of a day.
class LoginBonusMain : public Component, public MenuWindow, public LoginBonusMainSignals {
public:
    void Open() { OpenChain(true); }
    // Without the last popup, unless one for newcomers comes before it.
    void Open2() { OpenChain(false); }
    void OpenLoginTimeRewardPopup();
    void Close();

    void Enter(WindowPage page) override;
    void Created() override;
    void Frame() override;

private:
    void OpenChain(bool withTimePopup);
    void OpenNewLoginBonusPopup();
    void LeaveCard();
    void RefreshPopups();

    Ref<DailyLoginBonusPopup> _DailyLoginBonusPopup;
    Ref<NewLoginBonusPopup> _NewLoginBonusPopup;
    Ref<LoginTimeRewardPopup> _LoginTimeRewardPopup;
    Ref<LoginBonusReceivePopup> _LoginBonusReceivePopup;
    bool showLoginTimePopup_ = false;

    FIELDS(LoginBonusMain, _DailyLoginBonusPopup, _NewLoginBonusPopup, _LoginTimeRewardPopup,
           _LoginBonusReceivePopup)
};

}  // namespace LoginBonusUI
