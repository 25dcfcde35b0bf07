// What the chat server tells becomes lines of the player's chat.
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"
#include "net/chat/web_socket_manager.h"
#include "signals/guild.h"

namespace {

using Data::CHAT_GROUP;
using Data::GlobalData;

void AddLine(CHAT_GROUP group, const std::string& sender, const std::string& content) {
    Data::UserData::Instance().AddChatMsg(ChatData::CreateChat(group, sender, content, false));
}

void ChannelJoined(const P_JOIN_RESULT& answer) {
    GlobalData& global = *GlobalData::Instance();
    WebSocketManager& chat = *WebSocketManager::Instance();
    // Whoever comes back after a lost connection is let into any channel, and goes on to his own.
    if (!std::exchange(chat.isInChannel, true) && global.ChattingChannel > 0 &&
        global.ChattingChannel != answer.channel) {
        chat.SendData(GetData(P_HANDLE(global.HandleKeyData)));
        return chat.SendData(GetData(P_MOVE(global.ChattingChannel)));
    }
    global.ChattingChannel = answer.channel;
    AddLine(CHAT_GROUP::NORMAL, "",
            Format(DisplayText("[F9CB49FF]{0}번 채널에 입장 하셨습니다.[-]"), answer.channel));
    chat.SendData(GetData(P_HANDLE(global.HandleKeyData)));
    NormalChatViewSignals::RefreshChattingChannel.Raise();
}

// Only the game's own lines have no name, or mark-up in it: nobody else may pass for the game.
void PlayerSpoke(const P_MSG_CHAT_MESSAGE& message) {
    std::deque<std::string>& said = WebSocketManager::Instance()->said;
    if (!said.empty() && message.name == GlobalData::Instance()->userName) said.pop_front();
    std::string name = message.name;
    std::erase_if(name, [](char sign) { return sign == '[' || sign == ']'; });
    name = ReadableLine(name, LONGEST_NAME);
    const std::string saying = ReadableLine(message.chatmsg, LONGEST_SAYING);
    if (!name.empty() && !saying.empty()) AddLine(CHAT_GROUP::NORMAL, name, saying);
}

// The group always holds exactly the last notices.
void Noticed(const P_NOTICE& answer) {
    if (!answer.msgs) return;
    Data::UserData::Instance()._ChatList.erase(CHAT_GROUP::NOTICE);
    for (const NoticeData& notice : *answer.msgs) AddLine(CHAT_GROUP::NOTICE, "", notice.chatmsg);
}

const FrameHandlers handlers{
    {WebProtocol::JOIN, &ChannelJoined}, {WebProtocol::MSG, &PlayerSpoke}, {WebProtocol::NOTICE, &Noticed}};

}  // namespace
