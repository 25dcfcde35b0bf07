#include "net/request.h"

#include "core/global/global_data.h"
#include "engine/record/json.h"
#include "net/commands/user.h"
#include "net/packet_global.h"

SendInfo GetData(HttpProtocol cmd, const Record* arguments, const void* packet) {
    std::string info;
    if (!IsAccountCommand(cmd))
        info = "," + WriteJson(PacketGlobal::uuid) + "," + std::to_string(PacketGlobal::cidx);
    if (arguments)
        for (const Field& field : arguments->fields)
            info += "," + WriteJsonValue(*field.type, field.In(packet), JsonStyle::Compact);
    info.front() = '[';
    const Data::GlobalData* global = Data::GlobalData::Instance();
    return {.cmd = cmd,
            .info = info + "]",
            .bidx = PacketGlobal::bidx,
            .rnd = PacketGlobal::rnd,
            .time_stamp = global ? global->GetServerTimeStamp() : 0};
}

SendInfo GetData(P_SERVER_TIME packet) {
    if (const Data::GlobalData* global = Data::GlobalData::Instance()) packet.battleKey = global->battlekey;
    return GetData<P_SERVER_TIME>(packet);
}

std::string SendInfo::ToJson() const {
    return "{\"cmd\":" + std::to_string(static_cast<int>(cmd)) +
           ",\"packet_idx\":" + std::to_string(packet_idx) + ",\"info\":" + info +
           ",\"bidx\":" + std::to_string(bidx) + ",\"rnd\":" + std::to_string(rnd) +
           ",\"time_stamp\":" + std::to_string(time_stamp) + "}";
}
