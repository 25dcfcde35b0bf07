/*
 * Fills the popups of the login chain and sends the requests that take their gifts. ChainedPopup
 * calls `next` either when its closing tween ends or at once through GiveWay. The attendance cards
 * share one class and differ by group_; the time popup redraws through LoginTimer, which its
 * timer, its countdown, a signal and a refusal all use. The receive popup looks up the gift in a
 * table, shows it, and calls `closed` when it goes.
 */
#include "screens/guild/attendance/login_bonus_popups.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/progress/time_gifts.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/shown.h"

using Data::GlobalData;

namespace LoginBonusUI {

COMPONENT(DailyLoginBonusPopup)
COMPONENT(NewLoginBonusPopup)
COMPONENT(LoginTimeRewardPopup)
COMPONENT(LoginBonusReceivePopup)

void ChainedPopup::OnTweenComplete() {
    // The base goes first, so that IsOpen is asked after it has dealt with the end of the tween. A
    // tween that ends with the popup open must not lead on to the next one.
    Popup::OnTweenComplete();
    if (!IsOpen()) next();
}

void ChainedPopup::GiveWay() {
    // Without this, a call for a card that is not open would start the next popup.
    if (!IsOpen()) return;
    Vanish();
    next();
}

void AttendancePopup::Refresh() {
    const auto [today, isTaken] = AttendanceIn(group_);
    const bool isDaily = group_ == LOGIN_REWARD_GROUP::DAILY;
    FillLoginBonusList(*_LoginBonusList, group_);
    _Title->SetText(
        Format(DisplayText(isDaily ? "일일 출석 보상 ({0}일차)" : "신규 유저 출석 보상 ({0}일차)"), today));
    // The first object of the pair stands for a taken gift, the second for one still to take.
    ShowPair(_BtnItemGet, isTaken);
}

void AttendancePopup::BtnGetLoginReward() {
    using ATTEND_TYPE = P_USER_ATTEND_REWARD::ATTEND_TYPE;
    if (AttendanceIn(group_).isTaken) return;  // by a touch just before
    const bool isDaily = group_ == LOGIN_REWARD_GROUP::DAILY;
    Log::Info(isDaily ? "Send Get DailyLoginReward." : "Send Get NewLoginReward.");
    // The callback has the same argument place as Refused in TouchItem; it asks for the attendance
    // state anew.
    HttpManager::SendPost(P_USER_ATTEND_REWARD{.type = isDaily ? ATTEND_TYPE::DAILY : ATTEND_TYPE::NEW},
                          LoadingOption::Full, {},
                          [] { HttpManager::SendPost(P_USER_ATTEND_REWARD_INFO(), LoadingOption::Full); });
}

void LoginTimeRewardPopup::Created() {
    _LoginBonusList->chosen.Add({this, &LoginTimeRewardPopup::TouchItem});
}

void LoginTimeRewardPopup::Opened() {
    constexpr float SECONDS = 10;
    HttpManager::SendPost(P_ACC_CONNECT_INFO(), LoadingOption::Full);
    // Fills the popup now, as the first repeated call comes only after ten seconds. Unscaled time
    // keeps the calls independent of the game's time scale.
    LoginTimer();
    CallEvery<&LoginTimeRewardPopup::LoginTimer>(SECONDS, SECONDS, TimeKind::Unscaled);
}

void LoginTimeRewardPopup::Hidden() {
    // Ends the repetition begun in Opened.
    CancelCall<&LoginTimeRewardPopup::LoginTimer>();
}

void LoginTimeRewardPopup::LoginTimer() {
    const TimeSpan time = GlobalData::Instance()->GetAccConnectTime();
    // One hour and five minutes gives 01:05.
    _TimeLabel->SetText(
        Format(DisplayText("현재 접속 유지 시간 {0:00}:{1:00}"), time.Hours(), time.Minutes()));
    FillLoginBonusList(*_LoginBonusList, LOGIN_REWARD_GROUP::TIME);
    ShowNextGift();
}

void LoginTimeRewardPopup::ShowNextGift() {
    const auto next = TimeGifts::Next();
    const bool isReady = TimeGifts::IsNextReady();
    _Ready->SetActive(isReady);
    // With no next gift and nothing ready, both objects are hidden.
    _Waiting->SetActive(next && !isReady);
    // The countdown aims one step past nTime: for 600 it is AccStartTime + TimeSpan(601).
    // LoginTimer is its callback and asks again whether the gift is ready.
    if (next && !isReady)
        _NextGift->Start(GlobalData::Instance()->AccStartTime + TimeSpan(next->nTime + 1),
                         {this, &LoginTimeRewardPopup::LoginTimer});
}

void LoginTimeRewardPopup::Frame() {
    if (RefreshRewardPopup.Take()) LoginTimer();
}

// The slot is ignored: a touch on any cell asks for the next gift in order, and the request
// carries no number.
void LoginTimeRewardPopup::TouchItem(int) {
    Log::Info("Send LoginTimeReward.");
    if (IsOpen() && TimeGifts::IsNextReady())
        HttpManager::SendPost(P_REWARD_ACC_CONNECT(), LoadingOption::Full, {},
                              {this, &LoginTimeRewardPopup::Refused});
}

// It is no longer there.
void LoginTimeRewardPopup::Refused() {
    // Comes before LoginTimer, so that the redraw no longer works with the old state; the request
    // then fetches a new one.
    TimeGifts::Forget();
    LoginTimer();
    HttpManager::SendPost(P_ACC_CONNECT_INFO(), LoadingOption::Full);
}

void LoginBonusReceivePopup::Open(LOGIN_REWARD_GROUP group, int day) {
    const auto& table = DataManager::Instance()._AttendRewardTable;
    if (!table) return;
    // Both fields must match, since the two groups count their days separately: day 3 for
    // newcomers is not day 3 of the daily card. Without a table or a matching row no popup opens.
    const auto found = std::ranges::find_if(table->attendreward, [&](const auto& entry) {
        return entry.second.m_battendmode == static_cast<int>(group) && entry.second.m_battendcount == day;
    });
    if (found == table->attendreward.end()) return;
    const JsonData::AttendRewardData& row = found->second;
    Show("출석보상 받기 완료!",
         Format(
             DisplayText(
                 group == LOGIN_REWARD_GROUP::NEW
                     ? "{0}일차 신규 유저 출석 보상을 획득 하였습니다.\n보상 아이템은 우편에서 받을 수 "
                       "있습니다."
                     : "{0}일차 일일 출석 보상을 획득 하였습니다.\n보상 아이템은 우편에서 받을 수 있습니다."),
             day),
         {row.m_bitemtype, row.m_npointitemidx, row.m_nitemcount});
}

void LoginBonusReceivePopup::Open(int accRewardCount) {
    if (const auto row = TimeGifts::Gift(accRewardCount))
        Show("접속보상 받기 완료!",
             DisplayText("접속 보상을 획득 하였습니다.\n보상 아이템은 우편에서 받을 수 있습니다."),
             {row->nItemType, row->nItemIdx, row->nItemCnt});
}

void LoginBonusReceivePopup::Show(std::string_view title, const std::string& content, const Gift& gift) {
    // Types below MONEY_TYPE_MAX get no look and therefore no name; the limit itself already
    // counts as an item.
    const bool isItem = gift.type >= static_cast<int>(Data::ITEM_TYPE::MONEY_TYPE_MAX);
    const auto look = isItem ? LookOf(gift.type, gift.item) : std::nullopt;
    _Title->SetText(DisplayText(title));
    _Name->Owner().SetActive(look.has_value());
    if (look) _Name->SetText(look->name);
    _Content->SetText(content);
    ShowGift(*_Portrait, gift);
    _Portrait->ExplainAtTouch();
    // The base must be named, because the Open overloads of this class hide the one without
    // arguments.
    Popup::Open();
}

}  // namespace LoginBonusUI
