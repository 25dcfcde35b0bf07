/*
 * Puts the chat, room, patch and game servers behind one web server on one port. Requests pass the
 * chance for trouble first and are then handed out by path in Answer, while web sockets are
 * divided between rooms and chat. A few paths of its own change what goes wrong from then on.
 */
#include "sandbox/sandbox.h"

#include <algorithm>

#include "engine/record/json.h"

namespace {

constexpr std::string_view WEATHER[] = {"/storm", "/calm", "/silent", "/gone", "/back"};
// All that clients ask.
constexpr std::string_view ROADS[] = {"/c_auth", "/patch", "/list", "/game"};

bool IsWeather(const std::string& path) {
    return std::ranges::find(WEATHER, path) != std::end(WEATHER);
}

}  // namespace

// The order of the members matters: web_ takes the callbacks of chat_ and rooms_, and patch_ and
// game_ need its address. The port is bound on construction, so the address is known by then.
// Handlers that reach for later members run only after Start or Run.
Sandbox::Sandbox(const SandboxOptions& options)
    : chat_([this](int64_t cidx, const std::string& key) { return game_.ServerOf(cidx, key); }),
      web_([this](const WebRequest& request) { return Answer(request); }, Sockets(), options.port),
      patch_(options.content, web_.Address()),
      game_(options.content, options.accounts, web_.SocketAddress() + "/chat") {
    web_.SetChance([this](const WebRequest& request) -> std::optional<WebServer::Trouble> {
        // The controls themselves are spared, or a storm could keep its own end from being heard.
        if (IsWeather(request.path)) return std::nullopt;
        return storm_.Meet(request.path);
    });
}

Sandbox::~Sandbox() {
    // The thread must have ended before the members go, as web_ outlives patch_, game_ and storm_,
    // which its handler uses.
    Stop();
}

void Sandbox::Start() {
    web_.Start();
}
void Sandbox::Run() {
    web_.Run();
}
void Sandbox::Stop() {
    web_.Stop();
}

std::string Sandbox::Address() const {
    return web_.Address();
}

BuildSettings Sandbox::Settings() const {
    BuildSettings settings;
    settings.UseServer(Address());
    return settings;
}

WebServer::Sockets Sandbox::Sockets() {
    const WebServer::Sockets chat = chat_.Sockets(), rooms = rooms_.Sockets();
    // Asked anew for each event. The path must match exactly; everything else is chat.
    auto server = [=](const WebPeerRef& peer) { return peer->Path() == "/rooms" ? rooms : chat; };
    return {.connected = [=](const WebPeerRef& peer) { server(peer).connected(peer); },
            .received = [=](const WebPeerRef& peer,
                            const std::string& text) { server(peer).received(peer, text); },
            .ended = [=](const WebPeerRef& peer) { server(peer).ended(peer); }};
}

WebAnswer Sandbox::ChangeWeather(const WebRequest& request) {
    using Trouble = WebServer::Trouble;
    if (request.path == "/storm") {
        // A missing or unreadable number gives seed 0.
        const uint64_t seed = std::strtoull(request.query.c_str(), nullptr, 10);
        storm_.Begin(seed);
        game_.Seed(seed);
        return {};
    }
    // Also lets answers go that were held back by /silent, and makes /gone and /silent replace
    // each other.
    web_.ForgetTroubles();
    if (request.path == "/calm") return {.body = WriteJson(storm_.End())};
    if (request.path == "/back") return {};
    const Trouble::Kind kind = request.path == "/gone" ? Trouble::Refuse : Trouble::Silence;
    // The query is a beginning: an empty one hits all four roads, "/patch" only that one. The
    // controls are not among them, so /back still gets through.
    for (std::string_view road : ROADS)
        if (road.starts_with(request.query))
            web_.Expect({.kind = kind, .count = Trouble::ALWAYS, .path = std::string(road)});
    return {};
}

WebAnswer Sandbox::Answer(const WebRequest& request) {
    if (IsWeather(request.path)) return ChangeWeather(request);
    if (PatchServer::IsFor(request.path)) return patch_.Answer(request);
    if (GameServer::IsFor(request.path)) {
        if (const int error = storm_.Refusal(request)) game_.RefuseNext(error);
        return game_.Answer(request);
    }
    return {.status = 404, .body = "Nobody answers here"};
}
