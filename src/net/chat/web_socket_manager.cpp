/*
 * Keeps one socket to the chat server and carries its messages to the handlers. Received joins the
 * pieces of a message and queues it if its head can be read; AfterFrame empties the queue through
 * ReceiveProc, which looks up the handler by command in the table that FrameHandlers fills.
 * Connect, Opened and Ended share isConnected and isOnItsWay_, which keep Reaches from starting a
 * second attempt. Without an address, Reaches first asks the game server for one.
 */
#include "net/chat/web_socket_manager.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>

#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"
#include "net/secrets.h"

COMPONENT(WebSocketManager)

const AtRestart forgetChatSocket(&WebSocketManager::Dispose);

namespace {

// The table is built at its first use, so static FrameHandlers objects in other files can enter
// their handlers whatever the order of static initialisation.
std::unordered_map<WebProtocol, FrameHandler>& HandlerTable() {
    static std::unordered_map<WebProtocol, FrameHandler> handlers;
    return handlers;
}

struct MessageType {
    MSG_TYPE msgtype = MSG_TYPE::CHATTING;
    FIELDS(MessageType, msgtype)
};

// False when the frame is not what its command says.
bool Handle(const JsonDocument& text, WebProtocol command) {
    MessageType type;
    if (command == WebProtocol::MSG) {
        if (!text.Read(type)) return false;
        // Messages of other types count as handled, so they are passed over without an error in
        // the log.
        if (type.msgtype != MSG_TYPE::CHATTING) return true;
    }
    auto handler = HandlerTable().find(command);
    // A known command without a handler is no error either; only a frame that cannot be read gives
    // false.
    return handler == HandlerTable().end() || handler->second.run(text);
}

}  // namespace

FrameHandlers::FrameHandlers(std::initializer_list<FrameHandler> handlers) {
    // A second handler for the same command replaces the first.
    for (const FrameHandler& handler : handlers) HandlerTable().insert_or_assign(handler.command, handler);
}

void WebSocketManager::Connect() {
    const Data::GlobalData* global = Data::GlobalData::Instance();
    if (!global) return;
    uri_ = global->ChattingServerURL;
    Log::Info("Connect ChatServer URL :", uri_);
    isConnected = isInChannel = isOnItsWay_ = false;
    webSocket_ = nullptr;  // what an earlier one still delivers is lost
    message_.clear();
    isTooLong_ = false;
    if (uri_.empty()) return;
    isOnItsWay_ = true;
    webSocket_ = std::make_unique<WebSocket>(
        uri_, WebSocketOptions{.connectTimeout = CONNECT_TIMEOUT, .keepAlive = KEEP_ALIVE});
    webSocket_->onOpen = {this, &WebSocketManager::Opened};
    webSocket_->onPiece = {this, &WebSocketManager::Received};
    webSocket_->onEnd = {this, &WebSocketManager::Ended};
}

// An attempt that starts here still gives false; a later call sees how it went.
bool WebSocketManager::Reaches() {
    if (Data::GlobalData::Instance()->ChattingServerURL.empty())
        AskForAddress();
    else if (!isConnected && !isOnItsWay_)
        Connect();
    return isConnected && webSocket_->IsOpen();
}

// It was refused at the sign-in.
void WebSocketManager::AskForAddress() {
    // Only one request is under way at a time. Both callbacks clear the flag, so a failed request
    // can be repeated.
    if (std::exchange(isAddressAsked_, true)) return;
    HttpManager::SendPost(P_CHAT_GET_CHANNEL_IP(), LoadingOption::None,
                          {this,
                           [this](const std::string&) {
                               isAddressAsked_ = false;
                               Connect();
                           }},
                          {this, [this] { isAddressAsked_ = false; }});
}

void WebSocketManager::Opened() {
    // Without this the repeated Connect from Ended would go on and replace the working socket each
    // time.
    CancelCall<&WebSocketManager::Connect>();
    Log::Info("WebSocket Connected.");
    isConnected = true;
    isOnItsWay_ = false;
}

void WebSocketManager::Received(const WebSocketPiece& piece) {
    // Once set, the flag holds until the message ends. Pieces of 40000 and 30000 bytes exceed the
    // 65536 allowed; a third of 10000 would fit beside the 40000 kept, but must not be joined to a
    // text with a gap.
    isTooLong_ |= message_.size() + piece.data.size() > LONGEST_MESSAGE;
    if (!isTooLong_) message_ += piece.data;
    if (!piece.endOfMessage) return;
    const std::string text = std::exchange(message_, {});
    if (std::exchange(isTooLong_, false)) {
        Log::Error("A chat message of more than ", LONGEST_MESSAGE, " bytes was dropped.");
        return;
    }
    WebRecvPacketBase head;
    // Only the head is checked here. The whole text is queued and parsed again for its handler.
    if (ReadJson(text, head))
        receiveQueue_.push_back(text);
    else
        Log::Error("<color=#FF4C4C><b>RECV_WEB_ERROR\n</b></color>", WithoutSecrets(text));
}

void WebSocketManager::Ended(const WebSocketEnd& end) {
    isConnected = isOnItsWay_ = false;
    // The echo of these lines can no longer come over this connection. They go behind those
    // already unheard, in the order they were said.
    std::ranges::move(std::exchange(said, {}), std::back_inserter(unheard));
    switch (end.cause) {
        case WebSocketEnd::Cause::Closed:
            Log::Info("Recv CloseAsync!!");
            break;
        case WebSocketEnd::Cause::Silent:
        case WebSocketEnd::Cause::Dropped:
            // A silent connection is retried without delay, a dropped one after 5 seconds, and
            // both every 10 seconds from then on until Opened cancels it.
            CallEvery<&WebSocketManager::Connect>(
                end.cause == WebSocketEnd::Cause::Silent ? 0 : FIRST_RECONNECT, RECONNECT,
                TimeKind::Unscaled);
            Log::Info("Try Reconnect..");
            break;
        // Starts no repetition of its own, but one left from an earlier drop keeps running.
        case WebSocketEnd::Cause::ConnectTimeout:
            break;
        default:
            Log::Error("WebSocket Exception :", end.text, " - ", uri_);
    }
}

void WebSocketManager::AfterFrame() {
    // The index and the size read anew each round allow for frames that are added while a handler
    // runs.
    for (size_t i = 0; i < receiveQueue_.size(); ++i) {
        const std::string text = std::move(receiveQueue_[i]);
        World::Current().Guard("chat frame", [&] { ReceiveProc(text); });
    }
    receiveQueue_.clear();
}

void WebSocketManager::ReceiveProc(const std::string& text) {
    const JsonDocument document(text);
    WebRecvPacketBase head;
    // The result can be ignored, since Received queues only texts whose head was readable.
    document.Read(head);
    const std::optional<WebProtocol> command = EnumValue<WebProtocol>(head.cmd);
    if (!command || !Handle(document, *command)) Log::Error("Parse Error Protocol :", head.cmd);
}

void WebSocketManager::SendData(const std::string& text) {
    if (!isConnected) return;
    Log::Info("<color=#4C4CFF><b>SEND_WEB_DATA\n</b></color>", WithoutSecrets(text));
    webSocket_->Send(text);
}

void WebSocketManager::Destroyed() {
    webSocket_ = nullptr;
}

void WebSocketManager::Quitting() {
    TSingletonMonoDD::Quitting();
    if (webSocket_) webSocket_->Close();
}
