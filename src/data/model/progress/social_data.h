#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "data/tables/find_row.h"
#include "engine/record/ordered_map.h"
#include "engine/time/date_time.h"

namespace JsonData {
struct GuildSkillPassiveData;
}

struct GuildSkillData {
    GuildSkillData();
    explicit GuildSkillData(int index);

    RowRef<JsonData::GuildSkillPassiveData> SkillTableData;
    bool isEnable = false;  // can be raised now
    int Level = 0;

    void SetSkillLevel(int level) { Level = level; }
};

struct MailData {
    struct RewardItem {
        Data::ITEM_TYPE RewardItemType;
        int RewardItemIdx;  // of a currency: the currency
        int RewardItemCount;
    };

    MailData() = default;
    // Rewards are counts by table id, or by currency.
    MailData(int64_t mailIdx, std::string title, std::string senderName, std::string content,
             const OrderedMap<int, int>& rewardItemList, std::string recvTime, DateTime deleteTime);

    int64_t Idx = 0;
    std::string Title, SenderName, Content;
    std::string RecvTime;  // as the server writes it
    std::vector<RewardItem> RewardItemList;
    DateTime DeleteTime;
    bool Notimer = false;  // it shows no time that remains

    TimeSpan RemainDeleteTimer() const;
    void SetNotimer() { Notimer = true; }
};

// What fields let a player write. Of others nothing longer is shown either.
constexpr size_t LONGEST_NAME = 12, LONGEST_SAYING = 100;

// A line of the chat window.
struct ChatData {
    ChatData(std::string sender, std::string content)
        : Sender(std::move(sender)), Content(std::move(content)) {}

    Data::CHAT_GROUP ChatGroup = Data::CHAT_GROUP::NOTICE;
    std::string Sender;  // empty for lines of the system
    std::string Content;
    std::string Text;  // with mark-up

    static ChatData CreateChat(Data::CHAT_GROUP group, std::string sender, std::string content, bool admin);
    // Leaves no line breaks, and no mark-up that reaches beyond the line.
    void ConvertChatMessage();
};

struct FriendData {
    int64_t UserIdx = 0;
    std::string Name;
    int Level = 0;
    DateTime LastConnectTime;

    TimeSpan ConnectTimer() const;
};
