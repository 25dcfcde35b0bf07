#pragma once

#include <memory>
#include <string>

#include "core/build_settings.h"
#include "sandbox/chat/chat_server.h"
#include "sandbox/game/game_server.h"
#include "sandbox/patch/patch_server.h"
#include "sandbox/rooms/room_server.h"
#include "sandbox/web/server.h"
#include "sandbox/web/storm.h"

struct SandboxOptions {
    std::string content;   // packed content: a folder of bundles for each platform
    std::string accounts;  // folder that keeps the accounts
    int port = 0;          // 0: any free one
};

// One process that plays every server the client talks to, on one port of this machine:
//
//     Sandbox sandbox({.content = "content/server", .accounts = "accounts"});
//     sandbox.Start();
//     BuildSettings::Get() = sandbox.Settings();
//
// Web().Expect(...) lets the next answers go wrong, Web().Journal() tells what was asked. The parts have
// controls of their own.
//
// The paths /storm?SEED and /calm begin and end a Storm, for programs that play on their own; the latter
// answers its figures. From /silent on nobody is answered, from /gone on everybody refused, until /back; with
// ?/patch only whoever wants files.
class Sandbox {
public:
    explicit Sandbox(const SandboxOptions& options);
    ~Sandbox();
    Sandbox(const Sandbox&) = delete;
    Sandbox& operator=(const Sandbox&) = delete;

    void Start();  // on a thread of its own
    void Run();    // on the caller's thread
    void Stop();

    std::string Address() const;  // ends without "/"
    // What a client must be told to meet this sandbox.
    BuildSettings Settings() const;

    WebServer& Web() { return web_; }
    PatchServer& Patch() { return patch_; }
    GameServer& Game() { return game_; }
    ChatServer& Chat() { return chat_; }
    RoomServer& Rooms() { return rooms_; }

private:
    WebAnswer Answer(const WebRequest& request);
    WebAnswer ChangeWeather(const WebRequest& request);
    WebServer::Sockets Sockets();

    ChatServer chat_;
    RoomServer rooms_;
    WebServer web_;
    PatchServer patch_;
    GameServer game_;
    Storm storm_;
};
