/*
 * Opens the chat window and switches between talk and battle record, closing one view before it
 * opens the other. While the window is shown, the UI models are hidden.
 */
#include "screens/guild/chat/chat_main.h"

#include "core/global/global_data.h"
#include "engine/log.h"
#include "engine/toolkit/widget/label.h"
#include "screens/guild/chat/chat_views.h"
#include "ui/pieces/list/tab_bar.h"

using Data::GlobalData;

namespace ChatUI {

COMPONENT(ChatMain)
COMPONENT(ChatFriendAddPopup)

void ChatMain::Open() {
    Owner().SetActive(true);
    // ShowChatList is handed over as the callback for the chosen tab.
    _Tabs->Open<TAB_NAME>({this, &ChatMain::ShowChatList});
}

void ChatMain::Clear() {
    // The battle record keeps its lines.
    _NormalChatView->Clear();
}

void ChatMain::ShowChatList(TAB_NAME tab) {
    if (tab == TAB_NAME::BATTLE) {
        _NormalChatView->Close();
        _BattleChatView->Open();
    } else {
        _BattleChatView->Close();
        _NormalChatView->Open();
    }
}

void ChatMain::Shown() {
    if (GlobalData* global = GlobalData::Instance()) global->HideUiModels();
}

void ChatMain::Hidden() {
    if (GlobalData* global = GlobalData::Instance()) global->ShowUiModels();
}

void ChatFriendAddPopup::Open(int userId, const std::string& name) {
    userId_ = userId;
    _Name->SetText(name);
    Popup::Open();
}

void ChatFriendAddPopup::BtnRequestAddFriend() {
    // The request is only logged; nothing is sent.
    Log::Info("Send RequestFriend :", userId_);
    Close();
}

}  // namespace ChatUI
