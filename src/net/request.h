#pragma once

#include <any>
#include <concepts>
#include <cstdint>
#include <string>

#include "engine/record/fields.h"
#include "net/protocol.h"

// One request as it travels.
struct SendInfo {
    HttpProtocol cmd{};
    int packet_idx = 0;  // given by the queue
    std::string info;    // the arguments, written as a JSON list
    int bidx = 0;
    int rnd = 0;
    int64_t time_stamp = 0;
    std::any packet = {};  // what it was made from, for those who handle its answer

    std::string ToJson() const;
};

// A request packet: its command, and its arguments in FIELDS, in the order in which they travel.
template <class T>
concept RequestPacket = requires {
    { T::cmd } -> std::convertible_to<HttpProtocol>;
};

SendInfo GetData(HttpProtocol cmd, const Record* arguments, const void* packet);

// The packet as a request of the player who is signed in now.
template <RequestPacket Packet>
SendInfo GetData(const Packet& packet) {
    SendInfo info = GetData(Packet::cmd, RecordOf<Packet>(), &packet);
    info.packet = packet;
    return info;
}

// These four are sent before or outside a login. They name their account themselves and no character.
constexpr bool IsAccountCommand(HttpProtocol command) {
    return command == HttpProtocol::P_USER_LOGIN || command == HttpProtocol::P_USER_REGISTER ||
           command == HttpProtocol::P_GET_MYSERVER || command == HttpProtocol::P_SET_SERVER_SEL;
}
