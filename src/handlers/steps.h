#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "core/texts/timestamps.h"
#include "data/model/user_data.h"
#include "engine/service/reports.h"
#include "missions/guild_quest_manager.h"
#include "net/dispatcher.h"
#include "net/packets/player.h"

// The steps that most answers are made of. First the model, then the missions, then further requests, then
// the signals; where a handler has another order, that order matters.
namespace MessageProc {

using GuildUI::GuildQuestManager;

// Whether the missions hear of what was gained.
constexpr bool QUEST = true, SILENT = false;

Data::GlobalData& Global();
inline Data::UserData& User() {
    return Data::UserData::Instance();
}

// The player's own record: currencies, looks, level, stats. Without one nothing happens.
using UserInfo = P_USER_GET_USER_INFO_RESULT_INFO;
void SetUserInfo(const std::optional<UserInfo>& record, bool questCheck);

// The slot of the incubator with that number, or null.
std::shared_ptr<HatchSlotData> HatchSlot(int number);

// New totals of stacks, and new or changed equipment: one, several or none.
template <class Record>
std::vector<Record> ListOf(const std::optional<Record>& record) {
    return record ? std::vector<Record>{*record} : std::vector<Record>();
}
inline void ApplyStacks(const std::vector<StackItem>& records, bool questCheck) {
    User().UpdateStackItemData(records, questCheck);
}
inline void ApplyStacks(const std::optional<std::vector<StackItem>>& records, bool questCheck) {
    if (records) ApplyStacks(*records, questCheck);
}
inline void ApplyStacks(const std::optional<StackItem>& record, bool questCheck) {
    ApplyStacks(ListOf(record), questCheck);
}

// Several signals at once.
template <class... Signals>
void Raise(Signals&... signals) {
    (signals.Raise(), ...);
}

// A further request, behind all that wait already.
template <RequestPacket Packet>
void Follow(const Packet& packet, LoadingOption option = LoadingOption::Full) {
    HttpManager::SendPost(packet, option);
}

// A message with one button; the texts are source texts.
void ShowOk(std::string_view title, std::string_view text);

// Tells the statistics service.
void SendEvent(const std::string& event, const EventParameters& parameters);

// The game's date for seconds since 1970.
inline DateTime DateOf(int64_t seconds) {
    return ConvertTimestampToDateTime(seconds);
}

}  // namespace MessageProc
