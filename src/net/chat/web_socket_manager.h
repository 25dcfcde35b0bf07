#pragma once

#include <deque>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "core/singletons.h"
#include "engine/web/websocket.h"
#include "net/chat/frames.h"

// The connection to the chat server, apart from the requests to the game server. What it receives waits for
// the end of the frame and then goes to the handlers below. A connection that drops is opened again; after
// an orderly end, or when the server cannot be reached, the next lobby or the next line tries.
class WebSocketManager : public TSingletonMonoDD<WebSocketManager> {
public:
    static constexpr float KEEP_ALIVE = 50, CONNECT_TIMEOUT = 10;
    static constexpr float FIRST_RECONNECT = 5, RECONNECT = 10;
    static constexpr size_t LONGEST_MESSAGE = 64 << 10;

    // To GlobalData::ChattingServerURL.
    void Connect();
    // Somebody is there to hear. If not, it tries to connect, unless it does so already.
    bool Reaches();
    // One frame; lost while not connected.
    void SendData(const std::string& text);

    bool isConnected = false;
    bool isInChannel = false;  // the server has named one since then
    // The player's lines that have not come back from the server yet, and those that no longer will.
    std::deque<std::string> said, unheard;

    void AfterFrame() override;
    void Destroyed() override;
    void Quitting() override;

private:
    void AskForAddress();
    void Opened();
    void Received(const WebSocketPiece& piece);
    void Ended(const WebSocketEnd& end);
    void ReceiveProc(const std::string& text);

    std::string uri_;
    std::unique_ptr<WebSocket> webSocket_;
    bool isOnItsWay_ = false;  // the connection
    bool isAddressAsked_ = false;
    std::string message_;  // the pieces of one that still comes
    bool isTooLong_ = false;
    std::vector<std::string> receiveQueue_;
};

// What to do with a received frame: a function that takes its record. Entered once, beside the functions:
//     static const FrameHandlers handlers{{WebProtocol::JOIN, &P_JOIN}, {WebProtocol::NOTICE, &P_NOTICE}};
// Of chat messages only those of players reach their handler.
class FrameHandler {
public:
    template <class Frame>
    FrameHandler(WebProtocol command, void (*handle)(Frame)) : command(command) {
        run = [command, handle](const JsonDocument& text) {
            std::remove_cvref_t<Frame> frame;
            if (command == WebProtocol::MSG ? !text.Read(frame, "msg") : !text.Read(frame)) return false;
            handle(frame);
            return true;
        };
    }

    WebProtocol command;
    std::function<bool(const JsonDocument& text)> run;  // false: the text is no such frame
};

struct FrameHandlers {
    FrameHandlers(std::initializer_list<FrameHandler> handlers);
};
