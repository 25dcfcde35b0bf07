#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/notices.h"
#include "screens/guild/attendance/login_bonus_item_slot.h"
#include "signals/guild.h"
#include "ui/pieces/window/popup.h"

class CellGrid;
class Countdown;
class Label;

namespace LoginBonusUI {

// One of a chain of popups.
class ChainedPopup : public Popup {
public:
    PopupCallback next;  // when it has closed
    // At once: the next one comes while the stage still stands.
    void GiveWay();
    void OnTweenComplete() override;

    FIELDS_OF(ChainedPopup, Popup)
};

// A card of gifts, one for each day on which the player comes.
class AttendancePopup : public ChainedPopup {
public:
    void Refresh();

protected:
    explicit AttendancePopup(LOGIN_REWARD_GROUP group) : group_(group) {}
    void Opened() override { Refresh(); }

private:
    void BtnGetLoginReward();

    const LOGIN_REWARD_GROUP group_;
    Ref<Label> _Title;
    Ref<CellGrid> _LoginBonusList;
    std::array<Ref<Object>, 2> _BtnItemGet;  // after today's gift has been taken; before

    FIELDS_OF(AttendancePopup, ChainedPopup, _Title, _LoginBonusList, _BtnItemGet)
    ACTIONS_OF(AttendancePopup, ChainedPopup, BtnGetLoginReward)
};

class DailyLoginBonusPopup : public AttendancePopup {
public:
    DailyLoginBonusPopup() : AttendancePopup(LOGIN_REWARD_GROUP::DAILY) {}
    FIELDS_OF(DailyLoginBonusPopup, AttendancePopup)
};

class NewLoginBonusPopup : public AttendancePopup {
public:
    NewLoginBonusPopup() : AttendancePopup(LOGIN_REWARD_GROUP::NEW) {}
    FIELDS_OF(NewLoginBonusPopup, AttendancePopup)
};

// Gifts for having been in the game for so long today, taken in their order.
class LoginTimeRewardPopup : public ChainedPopup, public LoginTimeRewardPopupSignals {
public:
    void Created() override;
    void Frame() override;
    void Hidden() override;

private:
    void Opened() override;
    void LoginTimer();
    void ShowNextGift();
    void TouchItem(int slot);
    void Refused();

    Ref<Label> _TimeLabel;
    Ref<CellGrid> _LoginBonusList;
    Ref<Object> _Waiting, _Ready;  // for the next gift; it can be taken
    Ref<Countdown> _NextGift;

    FIELDS_OF(LoginTimeRewardPopup, ChainedPopup, _TimeLabel, _LoginBonusList, _Waiting, _Ready, _NextGift)
};

// Says that a gift is on its way by mail.
class LoginBonusReceivePopup : public Popup {
public:
    // Of a day,
    void Open(LOGIN_REWARD_GROUP group, int day);
    // or for the time in the game: the gift of that number.
    void Open(int accRewardCount);
    PopupCallback closed;

protected:
    void Closed() override { closed(); }

private:
    void Show(std::string_view title, const std::string& content, const Gift& gift);
    Cue OpeningCue() const override { return Cue::Reward; }

    Ref<Label> _Title, _Name, _Content;
    Ref<ItemPortrait> _Portrait;

    FIELDS_OF(LoginBonusReceivePopup, Popup, _Title, _Name, _Content, _Portrait)
};

}  // namespace LoginBonusUI
