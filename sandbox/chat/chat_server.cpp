#include "sandbox/chat/chat_server.h"

#include "core/global/global_data.h"
#include "engine/record/json.h"

namespace {

struct Join {
    std::string cmd = "join";
    int64_t cidx = 0;
    int channel = 0;
    FIELDS(Join, cmd, cidx, channel)
};

struct NoticeLine {
    int idx = 0;
    std::string name, chatmsg;
    int type = 0;
    int64_t end_time = 0;
    FIELDS(NoticeLine, idx, name, chatmsg, type, end_time)
};
struct Notice {
    std::string cmd = "notice";
    int64_t cidx = 0;
    int msgtype = 1;
    std::vector<NoticeLine> msgs;
    FIELDS(Notice, cmd, cidx, msgtype, msgs)
};

constexpr int POLICY_VIOLATION = 1008;

Notice Welcome(const std::string& server) {
    const bool isKorean = server == Data::GlobalData::KOREA_SERVER_NAME;
    return {.msgs = {{1, "",
                      isKorean ? "골짜기에 온 것을 환영합니다. 다정한 한마디를 건네 보세요."
                               : "Welcome to the Hollow. Be kind to each other."}}};
}

}  // namespace

WebServer::Sockets ChatServer::Sockets() {
    return {.connected = [this](const WebPeerRef& peer) { Enter(peer); },
            .received = [this](const WebPeerRef& peer, const std::string& text) { Hear(peer, text); },
            .ended = [this](const WebPeerRef& peer) { Leave(peer); }};
}

void ChatServer::Enter(const WebPeerRef& peer) {
    if (peer->Path() != "/chat") return peer->Close(POLICY_VIOLATION);
    std::lock_guard lock(mutex_);
    peer->Send(WriteJson(Join{.channel = guests_[peer].channel}));
}

void ChatServer::Leave(const WebPeerRef& peer) {
    std::lock_guard lock(mutex_);
    guests_.erase(peer);
}

void ChatServer::Hear(const WebPeerRef& peer, const std::string& text) {
    std::lock_guard lock(mutex_);
    const auto found = guests_.find(peer);
    if (found == guests_.end()) return;
    Guest& guest = found->second;
    const JsonDocument frame(text);
    const JsonValue root = frame ? frame.Root() : JsonValue();
    const std::string_view cmd = root["cmd"].Text().value_or("");
    if (cmd == "handle") {
        const std::string key(root["json"].Text().value_or(""));
        const auto server = check_(root["cidx"].Int().value_or(0), key);
        guest.isKnown = server.has_value();
        if (!server) return peer->Close(POLICY_VIOLATION);
        peer->Send(WriteJson(Welcome(*server)));
    } else if (cmd == "move") {
        guest.channel = static_cast<int>(root["channel"].Int().value_or(1));
        peer->Send(WriteJson(Join{.channel = guest.channel}));
    } else if (cmd == "msg" && guest.isKnown) {
        for (const auto& [other, place] : guests_)
            if (place.channel == guest.channel) other->Send(text);
    }
}

void ChatServer::DropAll() {
    std::lock_guard lock(mutex_);
    for (const auto& [peer, guest] : guests_) peer->Drop();
}
void ChatServer::CloseAll() {
    std::lock_guard lock(mutex_);
    for (const auto& [peer, guest] : guests_) peer->Close();
}
void ChatServer::SendToAll(const std::string& frame) {
    std::lock_guard lock(mutex_);
    for (const auto& [peer, guest] : guests_) peer->Send(frame);
}
