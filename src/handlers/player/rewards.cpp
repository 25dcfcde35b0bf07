#include <algorithm>

#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "handlers/steps.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "signals/guild.h"
#include "signals/interface.h"
#include "signals/roster.h"

// Attendance, rewards for being connected, and mail.
namespace MessageProc::Rewards {

namespace {

constexpr int DAILY_SERIES = 1, NEWCOMER_MODE = 2;
constexpr int DAILY_DAYS = 28;

int NewcomerDays() {
    const auto& table = DataManager::Instance()._AttendRewardTable;
    if (!table) return 0;
    return static_cast<int>(std::ranges::count_if(
        table->attendreward, [](const auto& entry) { return entry.second.m_battendmode == NEWCOMER_MODE; }));
}

void P_USER_ATTEND_REWARD_INFO(const P_USER_ATTEND_REWARD_INFO_RESULT& answer) {
    if (!answer.attends) return;
    Data::GlobalData& global = Global();
    // A series without a record begins.
    global.DailyLoginBonusDay = global.NewLoginBonusDay = 1;
    global.isRecvDailyLoginReward = global.isRecvNewLoginBonusReward = false;
    const DateTime today = global.GetServerTime().Date();
    for (const AttendInfo& series : *answer.attends) {
        const auto last = DateTime::Parse(series.last_date);
        if (!last) continue;
        const bool isDue = today > last->Date();
        const bool isTaken = today == last->Date();
        int day = series.attend_num;
        if (series.attend_type == DAILY_SERIES) {
            global.DailyLoginBonusDay = isDue ? day % DAILY_DAYS + 1 : day;
            global.isRecvDailyLoginReward = isTaken;
        } else {
            if (isDue) day = day < NewcomerDays() ? day + 1 : 0;  // 0: the series is over
            global.NewLoginBonusDay = day;
            global.isRecvNewLoginBonusReward = isTaken;
        }
    }
    LoginBonusMainSignals::RefreshLoginbonusUI.Raise();
}

void P_USER_ATTEND_REWARD(const P_USER_ATTEND_REWARD_RESULT& answer) {
    using ATTEND_TYPE = ::P_USER_ATTEND_REWARD::ATTEND_TYPE;
    if (answer.type == ATTEND_TYPE::NEW) {
        LoginBonusMainSignals::RecvNewBonus.Raise();
        Global().isRecvNewLoginBonusReward = true;
    }
    if (answer.type == ATTEND_TYPE::DAILY) {
        LoginBonusMainSignals::RecvDailyBonus.Raise();
        Global().isRecvDailyLoginReward = true;
    }
    AskForMail();
    LoginBonusMainSignals::RefreshLoginbonusUI.Raise();
}

void P_REWARD_ACC_CONNECT() {
    Follow(::P_ACC_CONNECT_INFO());
    AskForMail();
    LoginBonusMainSignals::RecvAccReward.Raise();
}

void P_ACC_CONNECT_INFO(const P_ACC_CONNECT_INFO_RESULT& answer) {
    Data::GlobalData& global = Global();
    global.AccConnectRewardCount = answer.current_key;
    global.AccConnectTime = answer.acc_time;
    global.AccStartTime = global.GetServerTime() - TimeSpan(answer.acc_time);
    LoginTimeRewardPopupSignals::RefreshRewardPopup.Raise();
}

void P_MAIL_LIST(const P_MAIL_LIST_RESULT& answer, const ::P_MAIL_LIST& request) {
    const int page = std::max(request.page, 1), onShow = MailboxPopupMainSignals::PageOnShow.Get();
    if (onShow > 0 && page != onShow) return;  // the player has turned it since
    User().curPage = page;
    User()._MailList.clear();
    for (const MailInfo& mail : answer.mail_list) User().UpdateMailList(mail);
    MailboxPopupMainSignals::RefreshMailListInfo.Raise();
    MailboxPopupMainSignals::NextExist.Raise(answer.next_exists);
    TopObjectSignals::RefreshRedDot.Raise();
}

void P_MAIL_RECEIVE(const P_MAIL_RECEIVE_RESULT& answer) {
    auto rewards = MailboxPopupMainSignals::RecvMailReward.Take();
    if (answer.equip_infos)
        for (const auto& item : *answer.equip_infos) rewards.emplace_back(item.sidx, 1);
    ApplyEquip(answer.equip_infos, TELL_MISSIONS);
    if (answer.pet_equip_items)
        for (const auto& item : *answer.pet_equip_items) rewards.emplace_back(item.sidx, 1);
    ApplyPetEquip(answer.pet_equip_items, TELL_MISSIONS);
    if (answer.stack_items)
        for (const StackItem& item : *answer.stack_items) {
            rewards.emplace_back(item.sidx, int64_t{item.cnt} - User().CountOf(item.GetUIdx()));
            ApplyStacks(item, TELL_MISSIONS);
        }

    const Purse before = Global().purse;
    SetUserInfo(answer.user_info, TELL_MISSIONS);
    for (const Data::Currency& each : Data::Currency::ALL) {
        const int64_t gained = Global().purse[each.kind] - before[each.kind];
        if (each.uses & Data::Currency::LETTERS && gained > 0)
            rewards.emplace_back(static_cast<int>(each.kind), gained);
    }

    MailboxPopupMainSignals::RecvMailReward.Raise(std::move(rewards));
    SummonerInfoTapSignals::RefreshListView.Raise();
    Follow(::P_MAIL_LIST{.page = User().curPage});
}

const AnswerHandlers handlers{
    {HttpProtocol::P_USER_ATTEND_REWARD_INFO, &P_USER_ATTEND_REWARD_INFO},
    {HttpProtocol::P_USER_ATTEND_REWARD, &P_USER_ATTEND_REWARD},
    {HttpProtocol::P_REWARD_ACC_CONNECT, &P_REWARD_ACC_CONNECT},
    {HttpProtocol::P_ACC_CONNECT_INFO, &P_ACC_CONNECT_INFO},
    {HttpProtocol::P_MAIL_LIST, &P_MAIL_LIST},
    {HttpProtocol::P_MAIL_RECEIVE, &P_MAIL_RECEIVE},
};

}  // namespace

}  // namespace MessageProc::Rewards
