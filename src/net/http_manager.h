#pragma once

#include <deque>
#include <optional>
#include <string>

#include "core/assets/bundles/next_attempt.h"
#include "core/singletons.h"
#include "engine/record/json.h"
#include "engine/scene/callback.h"
#include "net/request.h"

enum class LoadingOption { None, Full, Small };

// Takes the answer's JSON text, after the command's handler has run.
using HttpResult = Callback<void(const std::string& json)>;
// Runs instead when the request was refused: marks that were set at sending are taken back there.
using HttpRefusal = Callback<void()>;

// A request that waits for its turn. Without `info` it is a barrier: nothing is sent, but the callback runs
// once every request before it has been answered.
struct SendData {
    std::optional<SendInfo> info = std::nullopt;
    LoadingOption loadingOption = LoadingOption::None;
    HttpResult callback = {};
    HttpRefusal refusal = {};
    bool isNews = false;  // nobody waits for it, and it may come later than what is asked after it
    int retryCount = 0;
    bool hasGoneOut = false;
};

// An answer that waits to be handled.
struct RecvData {
    std::string json;
    JsonDocument text;  // the same, parsed
    HttpProtocol cmd;   // what was asked
    HttpResult callback;
    HttpRefusal refusal;
    std::any packet;
};

// The road to the game server. Requests wait in line and exactly one is under way at a time, so answers come
// in the order of sending. A request that fails, or is answered by somebody else, is sent again by itself,
// word for word, which the server answers as it did the first time; after a few times the player is asked.
// What the game asks by itself, without a loading option, is news that nobody waits for. The player is never
// bothered with it, and once it has failed all else goes first: perhaps only it cannot be answered. It is
// then asked anew, since the servers may remember an answer that is old by now. Whoever comes back to the
// game is there before a phone's network, and news waits for it. Two polls keep the player's daily state and
// the cook buff fresh.
//
//     HttpManager::SendPost(P_USER_STAT_RESET(), LoadingOption::Full);
//     HttpManager::SendPost(P_PET_LOCK{.pet_idx = uid, .LOCK = LOCK_TYPE::LOCK}, LoadingOption::Small,
//                           {this, &PetStatus::LockDone}, {this, &PetStatus::LockRefused});
class HttpManager : public TSingletonMonoDD<HttpManager> {
public:
    static constexpr int ORDER = -1;  // after the popup host, before the rest
    static constexpr float TIMEOUT_TIME = 10;
    static constexpr int AUTO_RETRY_COUNT = 3;
    static constexpr float CHECK_DAILY_TIME = 300;
    static constexpr float COOK_BUFF_TIME = 10;
    static constexpr float NETWORK_TIME = 3;
    static constexpr float NEWS_TIME = 10;
    enum class HTTP_STATUS { NONE, CONECTING, ERROR };

    template <RequestPacket Packet>
    static void SendPost(const Packet& packet, LoadingOption option, HttpResult callback = {},
                         HttpRefusal refusal = {}) {
        SendPost({GetData(packet), option, std::move(callback), std::move(refusal),
                  option == LoadingOption::None});
    }
    static void SendPost(SendData data);

    static void SetGameServerURL(std::string address);
    static const std::string& GetGameServerURL();

    // Nothing waits to be sent, is under way, or has come and is not handled yet.
    static bool IsIdle();
    // So it is, but for news that has failed.
    static bool IsQuiet();
    // A request is on its way, or waits, that lets nothing be touched until its answer.
    static bool IsAwaited();
    void Clear();
    // At once, whatever it waits for.
    void Retry();
    void SendCheckDaily();
    void SendCookBuffCheck();
    static std::string GetStore() { return "googleStore"; }
    static void QuitApp();

    void Created() override;
    void AfterFrame() override;

private:
    // Something waits that the player wants to know, or a barrier.
    bool IsWanted() const;
    bool LetsNewsWait();
    bool IsAsked(const SendData& news) const;
    void MakeWay();
    void StartNext();
    SendData& PutBack(SendData failed);
    Task Send();

    static inline std::optional<std::string> GAME_SERVER_URL;  // none: the one of the build

    HTTP_STATUS httpStatus_ = HTTP_STATUS::NONE;
    std::deque<SendData> sendQueue_;
    std::deque<RecvData> receiveQueue_;
    int packetNumber_ = 0;
    std::optional<SendData> nowSendData_;
    TaskHandle sending_;
    RetryQuestionRef question_;
    // Seconds, while there is nothing else to do:
    float toNews_ = 0;         // until news goes out
    float toNextAttempt_ = 0;  // until what has failed does
};
