#include "net/http_manager.h"

#include <algorithm>

#include "core/at_restart.h"
#include "core/build_settings.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "engine/draw/input.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/web/http.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/commands/user.h"
#include "net/dispatcher.h"
#include "net/packet_global.h"
#include "signals/guild.h"

COMPONENT(HttpManager)

const AtRestart forgetRequests(&HttpManager::Dispose);

namespace {

constexpr int64_t LARGEST_ANSWER = 32 << 20;

enum class Turn { Player, News, FailedNews };
Turn TurnOf(const SendData& each) {
    if (!each.isNews) return Turn::Player;
    return each.hasGoneOut ? Turn::FailedNews : Turn::News;
}
bool HasFailed(const SendData& each) {
    return TurnOf(each) == Turn::FailedNews;
}

}  // namespace

void HttpManager::Created() {
    instance = this;
    CallAfter<&HttpManager::SendCheckDaily>(CHECK_DAILY_TIME, TimeKind::Unscaled);
}

void HttpManager::SendPost(SendData data) {
    HttpManager* queue = Instance();
    if (!queue || queue->IsAsked(data)) return;
    if (data.info) data.info->packet_idx = queue->packetNumber_;
    ++queue->packetNumber_;
    // Also while it waits for its turn: nobody shall ask for the same again, or wonder.
    if (data.loadingOption == LoadingOption::Full) Notices::ShowLoading(true, false);
    if (data.info) Touch::PauseAfterClick();
    queue->sendQueue_.push_back(std::move(data));
}

void HttpManager::SetGameServerURL(std::string address) {
    Log::Info("Set GameServer :", address);
    GAME_SERVER_URL = std::move(address);
}

const std::string& HttpManager::GetGameServerURL() {
    return GAME_SERVER_URL ? *GAME_SERVER_URL : BuildSettings::Get().gameServer;
}

// The next request goes out before the answers that came in this frame are handled: a barrier behind them
// therefore runs first, when they have all arrived.
void HttpManager::AfterFrame() {
    MakeWay();
    if (!LetsNewsWait()) StartNext();
    while (Current() == this && !receiveQueue_.empty()) {
        RecvData answer = std::move(receiveQueue_.front());
        receiveQueue_.pop_front();
        Dispatcher::ReceiveProc(answer);
    }
}

// The same news waits already: its answer will be as new.
bool HttpManager::IsAsked(const SendData& news) const {
    const auto isPlain = [](const SendData& each) { return each.isNews && !each.callback && !each.refusal; };
    return isPlain(news) && std::ranges::any_of(sendQueue_, [&](const SendData& each) {
               return isPlain(each) && each.info->cmd == news.info->cmd && each.info->info == news.info->info;
           });
}

bool HttpManager::IsWanted() const {
    return std::ranges::any_of(sendQueue_, [](const SendData& next) {
        return !next.info || next.loadingOption != LoadingOption::None;
    });
}

// The player's own questions go out at once, and take along what waits before them.
bool HttpManager::LetsNewsWait() {
    toNews_ = Input::WasHeard(InputEvent::Kind::Return) ? NETWORK_TIME : toNews_ - Time::UnscaledDelta();
    toNextAttempt_ -= Time::UnscaledDelta();
    if (IsWanted()) toNews_ = toNextAttempt_ = 0;
    return toNews_ > 0 || (toNextAttempt_ > 0 && std::ranges::all_of(sendQueue_, &SendData::hasGoneOut));
}

// News that has failed may be without an answer for long again.
void HttpManager::MakeWay() {
    if (!nowSendData_ || !HasFailed(*nowSendData_) || !IsWanted()) return;
    sending_.Stop();
    PutBack(*std::exchange(nowSendData_, std::nullopt));
    httpStatus_ = HTTP_STATUS::NONE;
}

void HttpManager::StartNext() {
    if (httpStatus_ != HTTP_STATUS::NONE || nowSendData_ || sendQueue_.empty()) return;
    if (std::ranges::any_of(sendQueue_, &HasFailed)) std::ranges::stable_sort(sendQueue_, {}, &TurnOf);
    SendData next = std::move(sendQueue_.front());
    sendQueue_.pop_front();
    if (next.info) {
        nowSendData_ = std::move(next);
        sending_ = Run(Send());
    } else {
        World::Current().Guard("barrier", [&] { next.callback(""); });
        if (!IsWanted()) Notices::HideLoading();
    }
}

SendData& HttpManager::PutBack(SendData failed) {
    failed.hasGoneOut = true;
    // The same envelope goes out again, so that the server can tell it from a new request.
    if (!failed.isNews) return sendQueue_.emplace_front(std::move(failed));
    failed.info->packet_idx = packetNumber_++;
    return sendQueue_.emplace_back(std::move(failed));
}

Task HttpManager::Send() {
    httpStatus_ = HTTP_STATUS::CONECTING;
    if (nowSendData_->loadingOption != LoadingOption::None)
        Notices::ShowLoading(nowSendData_->loadingOption == LoadingOption::Full, false);
    const HttpForm form{{"enc", nowSendData_->info->ToJson()}};
    HttpAnswer answer =
        co_await Http::Post(GetGameServerURL(), form, {.timeout = TIMEOUT_TIME, .maxBytes = LARGEST_ANSWER});
    SendData sent = std::move(*nowSendData_);
    nowSendData_.reset();
    JsonDocument text(answer.Ok() ? answer.body : "");
    if (answer.Ok() && Dispatcher::HasHead(text)) {
        httpStatus_ = HTTP_STATUS::NONE;
        question_ = nullptr;
        receiveQueue_.push_back({std::move(answer.body), std::move(text), sent.info->cmd,
                                 std::move(sent.callback), std::move(sent.refusal),
                                 std::move(sent.info->packet)});
        if (!IsWanted()) Notices::HideLoading();
        co_return;
    }

    const std::string asked = std::string(EnumName(sent.info->cmd)) + " to " + GetGameServerURL() + ": ";
    const int failures = ++sent.retryCount;
    const bool isNews = sent.isNews;
    SendData& waiting = PutBack(std::move(sent));
    httpStatus_ = HTTP_STATUS::ERROR;
    const bool isSilent = isNews || failures <= AUTO_RETRY_COUNT || !IsWanted();
    // A page in the place of an answer could hide secrets anywhere, so only its size is told.
    const std::string fault =
        answer.Ok() ? std::to_string(answer.body.size()) + " bytes that are no answer" : answer.errorText;
    Log::Failure(isSilent || question_, answer.code, " - ", asked, fault);

    if (failures <= AUTO_RETRY_COUNT) {
        const WaitUntil moment = BeforeNextAttempt(failures);
        WaitUntil momentOrWish{[&] { return moment.isOver() || (isNews && IsWanted()); }};
        co_await momentOrWish;
    } else if (isSilent) {
        waiting.retryCount = 0;
        toNextAttempt_ = NEWS_TIME;
    } else {
        Notices::HideLoading();
        if (!co_await AskForNextAttempt(question_)) co_return;
        if (IsAwaited()) Notices::ShowLoading(true, false);  // perhaps not for this one
    }
    httpStatus_ = HTTP_STATUS::NONE;
}

bool HttpManager::IsIdle() {
    const HttpManager* queue = Current();
    return !queue || (queue->sendQueue_.empty() && !queue->nowSendData_ && queue->receiveQueue_.empty());
}

bool HttpManager::IsQuiet() {
    const HttpManager* queue = Current();
    return !queue || (std::ranges::all_of(queue->sendQueue_, &HasFailed) && queue->receiveQueue_.empty() &&
                      (!queue->nowSendData_ || HasFailed(*queue->nowSendData_)));
}

bool HttpManager::IsAwaited() {
    const HttpManager* queue = Current();
    const auto isAwaited = [](const SendData& sent) { return sent.loadingOption == LoadingOption::Full; };
    return queue && ((queue->nowSendData_ && isAwaited(*queue->nowSendData_)) ||
                     std::ranges::any_of(queue->sendQueue_, isAwaited));
}

void HttpManager::Clear() {
    Retry();
    sendQueue_.clear();
}

void HttpManager::Retry() {
    if (httpStatus_ != HTTP_STATUS::ERROR) return;
    sending_.Stop();
    httpStatus_ = HTTP_STATUS::NONE;
    toNews_ = toNextAttempt_ = 0;
}

void HttpManager::QuitApp() {
    World::Current().Quit();
}

void HttpManager::SendCheckDaily() {
    CancelCall<&HttpManager::SendCheckDaily>();
    CallAfter<&HttpManager::SendCheckDaily>(CHECK_DAILY_TIME, TimeKind::Unscaled);
    if (PacketGlobal::rnd <= 0) return;
    SendPost(P_USER_CHECK_DAILY(), LoadingOption::None);
    SendPost(P_SERVER_TIME(), LoadingOption::None);
    SendPost(P_MAIL_LIST{.page = MailboxPopupMainSignals::PageOnShow.Get()}, LoadingOption::None);
    SendPost(P_DAILY_STAGE_INFO(), LoadingOption::None);
}

void HttpManager::SendCookBuffCheck() {
    CancelCall<&HttpManager::SendCookBuffCheck>();
    const Data::GlobalData* global = Data::GlobalData::Instance();
    if (!global || global->cookBuffInfo.m_nidx <= 0) return;
    CallAfter<&HttpManager::SendCookBuffCheck>(COOK_BUFF_TIME, TimeKind::Unscaled);
    if (global->cookBuffInfo.endTime < global->GetServerTime())
        SendPost(P_GET_BUFF_INFO(), LoadingOption::None);
}
