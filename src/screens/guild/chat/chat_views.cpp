/*
 * Lays out the chat views, moves waiting lines from UserData into them and sends what the player
 * writes. NormalChatView::Frame collects new lines, replaces notices, puts unheard messages back
 * into the input and advances the guard. Messages of the system take the same way as the talk:
 * AddSystemLine hands them to UserData with an empty sender. A change of size reaches Resized,
 * which divides the room between notices and talk according to large_.
 */
#include "screens/guild/chat/chat_views.h"

#include <charconv>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/texts/data_string_converter.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/text_list.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "net/chat/web_socket_manager.h"
#include "screens/guild/chat/chat_talk.h"
#include "signals/player.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/window/shown.h"

using Data::CHAT_GROUP;
using Data::GlobalData;
using Data::UserData;

namespace ChatUI {

COMPONENT(ChatSheet)
COMPONENT(NormalChatView)
COMPONENT(BattleChatView)

namespace {

constexpr const char* IS_AWAY =
    "[E75D5D]시스템 메시지 : 채팅에 연결되어 있지 않습니다. 잠시 후 다시 보내 주세요.[-]";

std::optional<int> Limit(const char* name) {
    return DataManager::Instance().NumberSetting(name);
}

// 0 for what is no number, or too long a one.
int NumberIn(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12" gives 12, while "12a" and an empty text give 0. A
    // negative number passes here and is refused by the range check in SendChannelMsg.
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// As wide as the widget above, `top` below its upper edge. Answers the size.
Vec2 PlaceFrom(float top, float height, Object& sheet) {
    const Vec2 room = sheet.Parent()->Get<Widget>()->Size();
    sheet.Get<Widget>()->SetSize({room.x, height});
    // Positions count from the middle of the parent, upwards. In a room 600 high, a sheet of 76 at
    // top 0 goes to 262, so its upper edge lies at 300; one of 514 at top 86 goes to -43.
    sheet.SetPosition(Vec3(0, (room.y - height) / 2 - top, 0));
    return {room.x, height};
}

}  // namespace

void ChatSheet::Fit(float top, float height) {
    constexpr float RIGHT = 18, BUTTON = 62;
    const Vec2 size = PlaceFrom(top, height, Owner());
    // A sheet 400 wide with 18 free on the left leaves 364 for the text, or 302 beside the
    // buttons.
    _TextList->SetSize({size.x - left - RIGHT - (_Buttons ? BUTTON : 0), size.y - 20});
    if (_Buttons) _Buttons->SetPosition(Vec3((size.x - BUTTON) / 2 - 6, (size.y - BUTTON) / 2 - 4, 0));
    Resized();
}

void ChatSheet::Created() {
    _Label->TellSizeTo(*this);
}

// A single line stands in the middle of a low sheet.
void ChatSheet::Resized() {
    constexpr float ABOVE = 12, LOW = 80;
    const Vec2 size = Owner().Get<Widget>()->Size();
    // In a sheet 76 high, a text of 24 gets 26 above it. Sheets higher than 80 begin 12 below
    // their edge.
    const float above = size.y > LOW ? ABOVE : (size.y - _Label->Height()) / 2;
    _Label->Owner().SetPosition(Vec3(left - size.x / 2, size.y / 2 - above, 0));
}

void ChatSheet::Take(CHAT_GROUP group) {
    if (std::vector<ChatData>* lines = UserData::Instance()._ChatList.Get(group)) {
        for (const ChatData& line : *lines) _TextList->Add(line.Text);
        lines->clear();
    }
    const bool isEmpty = _TextList->Count() == 0;
    // ShowEmpty or Hide is called only when the state changes, not at every call. As isEmpty_
    // starts false, a sheet that is empty at first still gets its hint.
    if (!_Empty || std::exchange(isEmpty_, isEmpty) == isEmpty) return;
    isEmpty ? _Empty->ShowEmpty("접속한 뒤로 아직 싸우지 않았어요.") : _Empty->Hide();
}

void ChatSheet::Clear() {
    _TextList->Clear();
}

void NormalChatView::Open() {
    Owner().SetActive(true);
    // Whatever was left in the channel input is dropped when the view opens.
    HideChannelInput();
    SetChannelText(GlobalData::Instance()->ChattingChannel);
    _ChatPreviewCheck->Set(GlobalData::Instance()->appData.isShowChatPreview, false);
}

void NormalChatView::Clear() {
    _NoticeTextList->Clear();
    _ChatTextList->Clear();
}

void NormalChatView::Created() {
    _Lists->TellSizeTo(*this);
}

void NormalChatView::Frame() {
    if (RefreshChattingChannel.Take()) SetChannelText(GlobalData::Instance()->ChattingChannel);
    _ChatTextList->Take();
    if (UserData::Instance()._ChatList.Get(CHAT_GROUP::NOTICE)) {
        // A new set of notices replaces the old one instead of being appended.
        _NoticeTextList->Clear();
        _NoticeTextList->Take(CHAT_GROUP::NOTICE);
        // Take leaves an empty entry behind. If it stayed, the next frame would find it and clear
        // the notices just shown.
        UserData::Instance()._ChatList.erase(CHAT_GROUP::NOTICE);
    }
    TakeBackUnheard();
    guard_.Pass(Time::UnscaledDelta(), Limit("ChatSecond"));
}

void NormalChatView::SendChatMsg() {
    const std::string text = _TextInput->Text();
    // Checked before the input is emptied, so that without a connection the text stays.
    if (text.empty() || !IsChatThere()) return;
    _TextInput->SetText("");
    Log::Info("Send Message :", text);
    // A text that begins with a slash is neither sent nor shown, but it has already left the
    // input.
    if (text.front() == '/') return;
    // The guard judges the text as written, before the filter. A refused message is gone from the
    // input, and a system line gives the reason.
    switch (guard_.Check(text, Limit("ChatDuplicate"))) {
        case ChatGuard::Verdict::TooSoon:
            return AddSystemLine(
                "[E75D5D]시스템 메시지 : 너무 짧은 시간 동안 메시지를 전송할 수 없습니다.[-]");
        case ChatGuard::Verdict::Repeated:
            return AddSystemLine("[E75D5D]시스템 메시지 : 동일 메시지를 연속해서 전송할 수 없습니다.[-]");
        case ChatGuard::Verdict::Send:
            break;
    }
    const GlobalData& global = *GlobalData::Instance();
    WebSocketManager::Instance()->SendData(
        GetData(P_MSG(global.ChattingChannel,
                      {.name = global.userName, .chatmsg = DataStringConverter::FilterChange(text)})));
    // Keeps the unfiltered text, not the one sent.
    WebSocketManager::Instance()->said.push_back(text);
}

// Otherwise what was written stays, and the player reads why.
bool NormalChatView::IsChatThere() {
    if (WebSocketManager::Instance()->Reaches()) return true;
    AddSystemLine(IS_AWAY);
    return false;
}

// A connection may have been dead for a while before that shows.
void NormalChatView::TakeBackUnheard() {
    WebSocketManager& chat = *WebSocketManager::Instance();
    // Only an empty input is filled, so nothing the player is writing gets lost. Further messages
    // wait until it is empty again.
    if (chat.unheard.empty() || !_TextInput->Text().empty()) return;
    _TextInput->SetText(std::move(chat.unheard.front()));
    chat.unheard.pop_front();
    if (!chat.isConnected) AddSystemLine(IS_AWAY);
}

void NormalChatView::AddSystemLine(const char* text) {
    // The empty sender makes ChatSlip show the line as one of the system.
    UserData::Instance().AddChatMsg(ChatData::CreateChat(CHAT_GROUP::NORMAL, "", DisplayText(text), false));
}

void NormalChatView::ShowChannelInput() {
    Touch::PauseAfterClick();
    _ChannelBox->SetActive(true);
    _ChannelChange->SetActive(false);
    _ChannelInput->StartWriting();
}

void NormalChatView::HideChannelInput() {
    _ChannelInput->SetText("");
    _ChannelBox->SetActive(false);
    _ChannelChange->SetActive(true);
}

void NormalChatView::SendChannelMsg() {
    const int most = GlobalData::Instance()->MAX_CHANNEL_NUMBER;
    // Read before HideChannelInput, which empties the input.
    const std::string text = _ChannelInput->Text();
    const int channel = NumberIn(text);
    // Without a connection a written number stays in the open input. An empty text just closes it,
    // and needs no connection for that.
    if (!text.empty() && !IsChatThere()) return;
    HideChannelInput();
    if (text.empty()) return;
    // Letters, zero and numbers too long to read all end here, as NumberIn gives 0 for them.
    if (channel < 1 || channel > most)
        return Notices::ShowRefusal(
            Format(DisplayText("채널은 {0} ~ {1}사이의 번호를 입력해주세요."), 1, most));
    WebSocketManager::Instance()->SendData(GetData(P_MOVE(channel)));
    Log::Info("Send Channel Change :", channel);
}

void NormalChatView::SetChannelText(int number) {
    _ChannelLabel->SetText(Format(DisplayText("{0}번 채널"), number));
}

void NormalChatView::BtnPreviewChat() {
    GlobalData::Instance()->Change(&Data::AppData::isShowChatPreview, _ChatPreviewCheck->IsOn());
    // Raised after the setting has changed, so that whoever takes it finds the new value.
    TopRightSignals::refreshChatLineObj.Raise();
}

void NormalChatView::SetLarge(Large large) {
    Touch::PauseAfterClick();  // the button that makes it small again lies under the finger
    large_ = large;
    // The size of the view itself has not changed, so the lists are laid out by hand.
    Resized();
}

void NormalChatView::Resized() {
    constexpr float NOTICES = 76, GAP = 10;
    const float room = _Lists->Height();
    _NoticeTextList->Owner().SetActive(large_ != Large::Chat);
    _ChatTextList->Owner().SetActive(large_ != Large::Notice);
    _NoticeTextList->Fit(0, large_ == Large::Notice ? room : NOTICES);
    // In a room 600 high the talk normally begins at 86 and is 514 high. When large it begins at 0
    // and takes all 600, with the notices switched off.
    const float above = large_ == Large::Chat ? 0 : NOTICES + GAP;
    PlaceFrom(above, room - above, _ChatTextList->Owner());
    ShowPair(_BtnNotice, large_ == Large::Notice);
    ShowPair(_BtnChat, large_ == Large::Chat);
}

void BattleChatView::Created() {
    _Lists->TellSizeTo(*this);
}

void BattleChatView::Resized() {
    _BattleTextList->Fit(0, _Lists->Height());
}

void BattleChatView::Frame() {
    // Unlike the notices, these lines are appended to those already shown.
    _BattleTextList->Take(CHAT_GROUP::BATTLE);
}

}  // namespace ChatUI
