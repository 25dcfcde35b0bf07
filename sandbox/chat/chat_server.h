#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "sandbox/web/server.h"

// Passes the lines of players on to everybody in their channel. Whoever comes is put into channel 1 and must
// then show the key that the game server gave out.
class ChatServer {
public:
    // Tells the game server of the player whose key it is, if it is one.
    using CheckKey = std::function<std::optional<std::string>(int64_t cidx, const std::string& key)>;
    explicit ChatServer(CheckKey check) : check_(std::move(check)) {}

    // For the web server; only connections to /chat are taken.
    WebServer::Sockets Sockets();

    // For tests, from any thread.
    void DropAll();  // as if the network had failed
    void CloseAll();
    void SendToAll(const std::string& frame);

private:
    void Enter(const WebPeerRef& peer);
    void Hear(const WebPeerRef& peer, const std::string& text);
    void Leave(const WebPeerRef& peer);

    struct Guest {
        int channel = 1;
        bool isKnown = false;
    };
    CheckKey check_;
    std::mutex mutex_;
    std::map<WebPeerRef, Guest> guests_;
};
