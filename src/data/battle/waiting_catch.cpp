/*
 * Stores a waiting catch as JSON text in the app data, where an empty text means that none waits.
 */
#include "data/battle/waiting_catch.h"

#include "core/global/global_data.h"
#include "engine/record/json.h"
#include "net/packet_global.h"

using Data::AppData, Data::GlobalData;

void WaitingCatch::Keep() const {
    GlobalData::Instance()->Change(&AppData::waitingCatch, WriteJson(*this));
}

void WaitingCatch::Forget() {
    GlobalData& global = *GlobalData::Instance();
    if (!global.appData.waitingCatch.empty()) global.Change(&AppData::waitingCatch, std::string());
}

std::optional<WaitingCatch> WaitingCatch::Find() {
    WaitingCatch found;
    const std::string& kept = GlobalData::Instance()->appData.waitingCatch;
    // The owner can be compared only after ReadJson has filled `found`; another player's catch is
    // not returned, but stays stored.
    if (kept.empty() || !ReadJson(kept, found) || found.cidx != PacketGlobal::cidx) return std::nullopt;
    return found;
}
