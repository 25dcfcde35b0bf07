#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/record/json.h"
#include "net/request.h"

// A request of the client as it arrives in the form field "enc":
//
//     Envelope envelope(request.Field("enc"));
//     P_PET_LOCK packet;
//     if (envelope && envelope.cmd == HttpProtocol::P_PET_LOCK && envelope.Read(packet)) ...
class Envelope {
public:
    explicit Envelope(std::string_view text);
    // False when the text is no envelope.
    explicit operator bool() const { return isGood_; }
    // False when the arguments are too few, too many or of another kind; the packet is then not to be used.
    template <RequestPacket Packet>
    bool Read(Packet& packet) const {
        return Read(RecordOf<Packet>(), &packet);
    }

    HttpProtocol cmd{};
    int packet_idx = 0;
    int rnd = 0;
    int64_t time_stamp = 0;
    std::string uuid;
    int64_t cidx = 0;  // 0 in account commands

private:
    bool Read(const Record* arguments, void* packet) const;

    JsonDocument text_;
    bool isGood_ = false;
};
