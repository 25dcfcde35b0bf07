#pragma once

#include "engine/record/enum_names.h"
#include "engine/scene/object.h"
#include "ui/popup/popup_parts.h"

class TabBar;
class Label;

namespace ChatUI {

class BattleChatView;
class NormalChatView;

enum class TAB_NAME { NORMAL, BATTLE };
ENUM_NAMES(TAB_NAME, {NORMAL, "대화"}, {BATTLE, "전투 기록"})

// The chat, in a window over everything; it stays with the popup host through all scenes.
class ChatMain : public ChatWindow {
public:
    void Open() override;
    void Clear() override;
    void Close() { Owner().SetActive(false); }
    void ShowChatList(TAB_NAME tab);

    void Shown() override;
    void Hidden() override;

private:
    Ref<TabBar> _Tabs;
    Ref<NormalChatView> _NormalChatView;
    Ref<BattleChatView> _BattleChatView;

    FIELDS(ChatMain, _Tabs, _NormalChatView, _BattleChatView)
    ACTIONS(ChatMain, Close)
};

// Asks a player of the chat to become a friend. Nothing leads to it, and no server takes the question, yet.
class ChatFriendAddPopup : public Popup {
public:
    void Open(int userId, const std::string& name);

private:
    void BtnRequestAddFriend();

    Ref<Label> _Name;
    int userId_ = 0;

    FIELDS_OF(ChatFriendAddPopup, Popup, _Name)
    ACTIONS_OF(ChatFriendAddPopup, Popup, BtnRequestAddFriend)
};

}  // namespace ChatUI
