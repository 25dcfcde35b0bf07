#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/callback.h"

// A message, or a piece of a long one. A character may be cut between two pieces.
struct WebSocketPiece {
    enum class Kind { Text, Binary };
    Kind kind = Kind::Text;
    std::string data;
    bool endOfMessage = true;
};

struct WebSocketEnd {
    enum class Cause {
        Closed,         // by a close message, whose code and text stand below
        Dropped,        // an open connection ended without a close message
        Silent,         // after the device has slept, the other side gave no sign of life
        Failed,         // any other fault of an open connection
        NotConnected,   // refused, no such host, not a web socket, no valid certificate
        ConnectTimeout  // not open within the time limit
    };
    Cause cause = Cause::Closed;
    int code = 0;  // of the close message
    std::string text;
};

struct WebSocketOptions {
    float connectTimeout = 1;  // seconds
    float keepAlive = 50;      // seconds of silence after which a sign of life goes out
    float patience = 4;        // seconds that the other side has for one when the game is in sight again
};

// A connection to a ws or wss address. All calls back come at the start of a frame, on the main thread;
// set them right after making the object. `onEnd` comes exactly once and last, also when the connection
// never opened, but not after the object is gone.
class WebSocket {
public:
    explicit WebSocket(std::string address, WebSocketOptions options = {});
    // Closes in the background, as Close does.
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;

    Callback<void()> onOpen;
    Callback<void(const WebSocketPiece&)> onPiece;
    Callback<void(const WebSocketEnd&)> onEnd;

    // False also while it is asked whether it has outlived a sleep.
    bool IsOpen() const;
    // One text message. Dropped when the connection is not open.
    void Send(std::string text);
    void Close(int code = 1000, std::string text = "");

    class Link;

private:
    friend class Link;
    std::shared_ptr<Link> link_;
    bool isOpen_ = false;
};
