/*
 * Shows the login popups one after another: the `next` callback of a popup leads to the one after
 * it, and the last hides the owner. Enter picks where the chain begins, and OpenChain passes over
 * a card whose day in GlobalData is not above 0. Frame turns raised signals into the receive popup
 * or a redraw of the open card. When the receive popup closes, LeaveCard moves the chain on.
 */
#include "screens/guild/attendance/login_bonus_main.h"

#include "core/global/global_data.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "screens/guild/attendance/login_bonus_popups.h"

using Data::GlobalData;

namespace LoginBonusUI {

COMPONENT(LoginBonusMain)

void LoginBonusMain::Created() {
    _DailyLoginBonusPopup->next = {this, &LoginBonusMain::OpenNewLoginBonusPopup};
    _NewLoginBonusPopup->next = {this, &LoginBonusMain::OpenLoginTimeRewardPopup};
    _LoginTimeRewardPopup->next = {this, &LoginBonusMain::Close};
    _LoginBonusReceivePopup->closed = {this, &LoginBonusMain::LeaveCard};
}

void LoginBonusMain::Enter(WindowPage page) {
    // This way in leaves out the attendance request and both cards.
    if (page == WindowPage::TimeReward) return OpenLoginTimeRewardPopup();
    HttpManager::SendPost(P_USER_ATTEND_REWARD_INFO(), LoadingOption::Full);
    page == WindowPage::Again ? Open2() : Open();
}

void LoginBonusMain::OpenChain(bool withTimePopup) {
    Owner().SetActive(true);
    // Kept for later: OpenNewLoginBonusPopup and LeaveCard read it when the daily card goes.
    showLoginTimePopup_ = withTimePopup;
    if (GlobalData::Instance()->DailyLoginBonusDay > 0)
        _DailyLoginBonusPopup->Open();
    else if (GlobalData::Instance()->NewLoginBonusDay > 0)
        OpenNewLoginBonusPopup();
}

void LoginBonusMain::OpenNewLoginBonusPopup() {
    if (GlobalData::Instance()->NewLoginBonusDay > 0)
        _NewLoginBonusPopup->Open();
    else if (showLoginTimePopup_)
        OpenLoginTimeRewardPopup();
    else
        Close();
}

// Its gift of the day has been taken.
void LoginBonusMain::LeaveCard() {
    const bool isDaily = _DailyLoginBonusPopup->IsOpen();
    const bool isLast = isDaily && !showLoginTimePopup_ && GlobalData::Instance()->NewLoginBonusDay <= 0;
    // With nothing to follow, the card closes by its tween, whose end calls `next` and so hides
    // the owner.
    if (isLast) return _DailyLoginBonusPopup->Close();
    // After a gift for time neither card need be open; GiveWay then returns without calling
    // `next`.
    isDaily ? _DailyLoginBonusPopup->GiveWay() : _NewLoginBonusPopup->GiveWay();
}

void LoginBonusMain::OpenLoginTimeRewardPopup() {
    Owner().SetActive(true);
    _LoginTimeRewardPopup->Open();
}

void LoginBonusMain::Close() {
    Owner().SetActive(false);
}

void LoginBonusMain::Frame() {
    const GlobalData& global = *GlobalData::Instance();
    if (RecvDailyBonus.Take())
        _LoginBonusReceivePopup->Open(LOGIN_REWARD_GROUP::DAILY, global.DailyLoginBonusDay);
    if (RecvNewBonus.Take()) _LoginBonusReceivePopup->Open(LOGIN_REWARD_GROUP::NEW, global.NewLoginBonusDay);
    // The answer that counts this one comes later.
    if (RecvAccReward.Take()) _LoginBonusReceivePopup->Open(global.AccConnectRewardCount + 1);
    if (RefreshLoginbonusUI.Take()) RefreshPopups();
}

void LoginBonusMain::RefreshPopups() {
    if (_DailyLoginBonusPopup->IsOpen())
        _DailyLoginBonusPopup->Refresh();
    else if (_NewLoginBonusPopup->IsOpen() && GlobalData::Instance()->NewLoginBonusDay > 0)
        _NewLoginBonusPopup->Refresh();
}

}  // namespace LoginBonusUI
