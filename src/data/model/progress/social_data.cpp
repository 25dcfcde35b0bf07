#include "data/model/progress/social_data.h"

#include "data/model/server_now.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/quests.h"
#include "engine/log.h"
#include "engine/text/format.h"

GuildSkillData::GuildSkillData() : SkillTableData(EmptyRow<JsonData::GuildSkillPassiveData>()) {}
GuildSkillData::GuildSkillData(int index)
    : SkillTableData(OrEmpty(FindRow(DataManager::Instance()._GuildSkillTable,
                                     &JsonData::GuildSkillTable::guildskillpassive, index))) {
    if (SkillTableData == EmptyRow<JsonData::GuildSkillPassiveData>())
        Log::Error("Can't find GuildSkillPassiveData index :", index);
}

MailData::MailData(int64_t mailIdx, std::string title, std::string senderName, std::string content,
                   const OrderedMap<int, int>& rewardItemList, std::string recvTime, DateTime deleteTime)
    : Idx(mailIdx),
      Title(std::move(title)),
      SenderName(std::move(senderName)),
      Content(std::move(content)),
      RecvTime(std::move(recvTime)),
      DeleteTime(deleteTime) {
    for (const auto& [idx, count] : rewardItemList)
        RewardItemList.push_back({Data::ItemTypeOf(idx), idx, count});
}

TimeSpan MailData::RemainDeleteTimer() const {
    return DeleteTime - ServerNow();
}

ChatData ChatData::CreateChat(Data::CHAT_GROUP group, std::string sender, std::string content, bool) {
    ChatData chat(std::move(sender), std::move(content));
    chat.ChatGroup = group;
    if (group == Data::CHAT_GROUP::NOTICE || group == Data::CHAT_GROUP::BATTLE || chat.Sender.empty()) {
        chat.Text = chat.Content;
        return chat;
    }
    chat.ConvertChatMessage();
    chat.Text = Format("[url={0}][EDDB98]{1} :[-][/url] {2}", chat.Sender + "$" + chat.Sender, chat.Sender,
                       chat.Content);
    return chat;
}

void ChatData::ConvertChatMessage() {
    std::string clean;
    for (size_t at = 0; at < Content.size(); ++at) {
        const char c = Content[at];
        if (c == '\\' && at + 1 < Content.size() && Content[at + 1] == 'n')
            ++at;
        else if (c == ']')
            clean += "][-]";
        else if (c != '\n')
            clean += c;
    }
    Content = std::move(clean);
}

TimeSpan FriendData::ConnectTimer() const {
    return ServerNow() - LastConnectTime;
}
