#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "core/texts/timestamps.h"
#include "data/model/user_data.h"
#include "engine/service/reports.h"
#include "missions/guild_quest_manager.h"
#include "net/dispatcher.h"
#include "net/packets/player.h"
#include "signals/world.h"

// The steps that most answers are made of. First the model, then the missions, then further requests, then
// the signals; where a handler has another order, that order matters.
namespace MessageProc {

using GuildUI::GuildQuestManager;

// Whether the missions hear of what was gained.
constexpr bool TELL_MISSIONS = true, SILENTLY = false;

Data::GlobalData& Global();
inline Data::UserData& User() {
    return Data::UserData::Instance();
}

// The player's own record: currencies, looks, level, stats. Without one nothing happens.
using UserInfo = P_USER_GET_USER_INFO_RESULT_INFO;
void SetUserInfo(const std::optional<UserInfo>& record, bool questCheck);

// A pet as the server has it now, new or changed. What comes of an altar opens the popup of that altar;
// `before` is the species that was sent to evolve.
enum class PetPopup { NONE, HATCH, REBIRTH, EVOLVED, NOT_EVOLVED, VARIATION };
void AddPetData(const P_PET_LIST_INFO& info, bool questCheck, PetPopup petPopup = PetPopup::NONE,
                int before = 0);
inline void AddPetData(const std::optional<P_PET_LIST_INFO>& info, bool questCheck,
                       PetPopup petPopup = PetPopup::NONE, int before = 0) {
    if (info) AddPetData(*info, questCheck, petPopup, before);
}

// The options, the town and the field show who represents the player, and tell the others there.
void ShowRepresentPet();

// The slot of the incubator with that number, or null.
std::shared_ptr<HatchSlotData> HatchSlot(int number);

// New totals of stacks, and new or changed equipment: one, several or none.
void ApplyStacks(const std::optional<std::vector<StackItem>>& records, bool questCheck);
void ApplyStacks(const std::optional<StackItem>& record, bool questCheck);
void ApplyEquip(const std::optional<std::vector<SummonerEquipItem>>& records, bool questCheck);
void ApplyEquip(const std::optional<SummonerEquipItem>& record, bool questCheck);
void ApplyPetEquip(const std::optional<std::vector<PetEquipItem>>& records, bool questCheck);
void ApplyPetEquip(const std::optional<PetEquipItem>& record, bool questCheck);

// Takes so many of an item away; one that is not owned is passed over.
void TakeItem(int64_t key, int count);
// The owned items behind records, in their order.
using ItemModels = std::vector<std::shared_ptr<Data::ItemDataBase>>;
template <class Record>
ItemModels ModelsOf(const std::vector<Record>& records) {
    ItemModels models;
    for (const Record& record : records)
        if (auto model = User().GetItem(record.GetUIdx())) models.push_back(std::move(model));
    return models;
}
// The key of an item that an answer names by its two numbers.
constexpr int64_t KeyOf(int64_t idx, int sidx) {
    return ItemKey(idx, ListTypeOf(sidx));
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

// What the player owns may have changed. If that is refused, the town asks for all of it once more.
template <RequestPacket Packet>
void FollowForGoods(const Packet& packet, LoadingOption option = LoadingOption::Full) {
    HttpManager::SendPost(packet, option, {}, [] { LobbySceneSignals::areGoodsUnsure.Raise(); });
}

// After an answer that has sent mail: the red dot is to know of it.
void AskForMail();

// What an attempt came to: 1 great success, 2 success, 3 failure, 4 great failure.
constexpr int ResultCode(int success, int great) {
    return success > 0 ? (great > 0 ? 1 : 2) : (great > 0 ? 4 : 3);
}

// A yellow line that passes by; the text is a source text.
void ShowLine(std::string_view text);
// Items just received: as they are, or by key with what was gained of each. This `text` is a display text.
void ShowItems(std::string_view title, const ItemModels& items, PopupCallback closed = {});
using Gains = OrderedMap<int64_t, int>;
void ShowGains(std::string_view title, const std::string& text, const Gains& gains);

// Tells the statistics service.
void SendEvent(const std::string& event, const EventParameters& parameters);

// The game's date for seconds since 1970.
inline DateTime DateOf(int64_t seconds) {
    return ConvertTimestampToDateTime(seconds);
}
// When sub quests are exchanged for free again: three spans that add up.
template <class Answer>
DateTime NextFreeRefresh(const Answer& answer) {
    return DateOf(answer.past_time) + TimeSpan(answer.last_refresh_time) + TimeSpan(answer.refresh_left_time);
}

}  // namespace MessageProc
