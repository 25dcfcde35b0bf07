#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/record/enum_names.h"
#include "engine/record/json.h"

// What travels on the chat socket: one JSON object in one text message. A frame that is sent goes out with
//     WebSocketManager::Instance()->SendData(GetData(P_MOVE(7)));

enum class WebProtocol { HANDLE, JOIN, MOVE, MSG, NOTICE, REG, MSG_CHAT_MESSAGE };
ENUM_NAMES(WebProtocol, HANDLE, JOIN, MOVE, MSG, NOTICE, REG, MSG_CHAT_MESSAGE)

enum class MSG_TYPE { CHATTING, NOTICE, CLEAR, OK_POPUP, LINE_TEXT, MAX };

struct WebSendPacketBase {
    explicit WebSendPacketBase(WebProtocol command);

    std::string cmd;  // the command's name in lower case
    int64_t cidx;     // of the signed-in character
    FIELDS(WebSendPacketBase, cmd, cidx)
};

template <class Frame>
    requires std::is_base_of_v<WebSendPacketBase, Frame>
std::string GetData(const Frame& frame) {
    return WriteJson(frame);
}

// Opens the chat of a channel.
struct P_HANDLE : WebSendPacketBase {
    explicit P_HANDLE(std::string key) : WebSendPacketBase(WebProtocol::HANDLE), json(std::move(key)) {}

    std::string json;
    FIELDS_OF(P_HANDLE, WebSendPacketBase, json)
};

struct P_MOVE : WebSendPacketBase {
    explicit P_MOVE(int channel) : WebSendPacketBase(WebProtocol::MOVE), channel(channel) {}

    int channel;
    FIELDS_OF(P_MOVE, WebSendPacketBase, channel)
};

struct P_MSG_CHAT_MESSAGE {
    int tier = 0;
    std::string name = {};  // of the sender
    std::string chatmsg = {};
    MSG_TYPE type = MSG_TYPE::CHATTING;
    FIELDS(P_MSG_CHAT_MESSAGE, tier, name, chatmsg, type)
};

// To everybody in the channel, also to whoever said it.
struct P_MSG : WebSendPacketBase {
    P_MSG(int channel, P_MSG_CHAT_MESSAGE message)
        : WebSendPacketBase(WebProtocol::MSG),
          channel(channel),
          msgtype(message.type),
          msg(std::move(message)) {}

    int channel;
    MSG_TYPE msgtype;
    P_MSG_CHAT_MESSAGE msg;
    FIELDS_OF(P_MSG, WebSendPacketBase, channel, msgtype, msg)
};

// Where the summoner stands in a field. `s` lists the stage, the look and the place for the other players.
struct P_REG : WebSendPacketBase {
    P_REG() : WebSendPacketBase(WebProtocol::REG) {}

    std::vector<double> s;
    int stage_key = 0;
    float posx = 0, posy = 0, posz = 0;
    FIELDS_OF(P_REG, WebSendPacketBase, s, stage_key, posx, posy, posz)
};

// ---- Received --------------------------------------------------------------------------------------------

struct WebRecvPacketBase {
    std::string cmd;
    int64_t cidx = 0;
    FIELDS(WebRecvPacketBase, cmd, cidx)
};

// The server speaks first: {"cmd":"join","cidx":0,"channel":3}. The client answers with P_HANDLE. After each
// P_MOVE comes another one. A P_MSG goes as it came to everybody in the channel.
struct P_JOIN_RESULT {
    int channel = 0;
    FIELDS(P_JOIN_RESULT, channel)
};

struct NoticeData {
    std::string chatmsg;
    FIELDS(NoticeData, chatmsg)
};

struct P_NOTICE {
    std::optional<std::vector<NoticeData>> msgs;
    FIELDS(P_NOTICE, msgs)
};
