#include "handlers/player/new_day.h"

#include <algorithm>

#include "battle/flow/battle_mgr_base.h"
#include "core/at_restart.h"
#include "data/model/progress/time_gifts.h"
#include "data/tables/data_manager.h"
#include "engine/draw/input.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/tween/tween.h"
#include "handlers/steps.h"
#include "net/commands/battle.h"
#include "net/commands/guild.h"
#include "net/commands/item.h"
#include "net/commands/progress.h"
#include "net/commands/user.h"
#include "ui/popup/popup_base.h"
#include "ui/screen_hooks.h"

COMPONENT(NewDay)

using MessageProc::DateOf, MessageProc::Global;

namespace {

const AtRestart forgetDay(&NewDay::Dispose);
[[maybe_unused]] const bool entered = (Data::GlobalData::beginDay = &NewDay::Begin, true);

// On a map everything is ready for one, out of sight.
bool IsFighting() {
    return BattleMgrBase::Instance && BattleMgrBase::Instance->Owner().IsShown();
}

bool IsPlayerAsked() {
    return std::ranges::any_of(Cover::InSight(), [](const Ref<Cover>& cover) {
        return cover && cover->Owner().GetAbove<PopupBase>();
    });
}

// What a new day brings is asked for until it is told: who is refused at midnight, when everybody asks, would
// keep yesterday's. That goes on at the pace of the polls.
template <RequestPacket Packet>
void Ask(const Packet& question, LoadingOption option) {
    HttpManager::SendPost(question, option, {}, [question] {
        if (NewDay* day = NewDay::Current())
            Tween(*day)
                .Wait(HttpManager::CHECK_DAILY_TIME)
                .Then([question] { Ask(question, LoadingOption::None); })
                .Unscaled();
    });
}

// No fight, question or talk is on, and no answer on its way that may begin a day.
bool IsCalm() {
    return !IsFighting() && !ScreenHooks::IsGuided() && !IsPlayerAsked() && HttpManager::IsQuiet() &&
           !Global().changeDay;
}

// Once a minute is enough.
bool MayAsk(std::optional<UptimeClock::time_point>& before) {
    constexpr std::chrono::minutes PAUSE{1};
    const auto now = UptimeClock::now();
    if (before && now - *before < PAUSE) return false;
    before = now;
    return true;
}

}  // namespace

void NewDay::Begin() {
    NewDay* day = Current();
    const bool isFirst = day && !std::exchange(day->isSignedIn_, true);
    const LoadingOption option = isFirst ? LoadingOption::Full : LoadingOption::None;
    // Before the tables are read, on the meadow, no quest can be known; the way to the town asks for all.
    if (!DataManager::Instance().isInit) return;
    for (const QUEST_TYPE type :
         {QUEST_TYPE::MAIN, QUEST_TYPE::DAILY, QUEST_TYPE::WEEKLY, QUEST_TYPE::MONTHLY, QUEST_TYPE::SUB})
        Ask(P_GUILD_QUEST_LIST{.type = type}, option);
    if (!day || isFirst) return;
    Ask(P_DAILY_STAGE_INFO(), LoadingOption::None);
    TimeGifts::BeginDay();
    day->areNew_ = day->isStayDue_ = true;
}

void NewDay::Frame() {
    if (!isSignedIn_ || !DataManager::Instance().isInit) return;
    if (Input::WasHeard(InputEvent::Kind::Return)) isStayDue_ = isBack_ = true;
    if (isBack_ && MayAsk(caughtUpAt_)) CatchUp();
    AskForTheTime();
    if ((areNew_ || isStayDue_) && IsCalm()) AskForPresents();
}

// Energy, tickets, passes and letters have come in the meantime. And an order for a dish whose first answer
// was lost is answered with the time that the dish had then.
void NewDay::CatchUp() {
    isBack_ = false;
    HttpManager::Instance()->SendCheckDaily();
    HttpManager::SendPost(P_ITEM_CALCUL_FOODFULL(), LoadingOption::None);
    HttpManager::SendPost(P_GET_BUFF_INFO(), LoadingOption::None);
    askedFor_ = Global().GetServerTime().Date();  // by the poll
}

// Once for each midnight: if that is refused, the next poll will tell.
void NewDay::AskForTheTime() {
    const DateTime today = Global().GetServerTime().Date();
    if (today == DateOf(Global().ServerTime).Date() || today == std::exchange(askedFor_, today)) return;
    HttpManager::SendPost(P_SERVER_TIME(), LoadingOption::None);
}

void NewDay::AskForPresents() {
    if (!MayAsk(askedAt_)) return;
    if (std::exchange(areNew_, false)) {
        Ask(P_USER_ATTEND_REWARD_INFO(), LoadingOption::None);
        Ask(P_REWARD_ARENA_INFO(), LoadingOption::None);
        Ask(P_PVP_MYRANK(), LoadingOption::None);  // a new month has moved it
    }
    isStayDue_ = false;
    HttpManager::SendPost(P_ACC_CONNECT_INFO(), LoadingOption::None);
}
