#pragma once

#include <array>

#include "core/kinds.h"
#include "data/model/progress/chat_guard.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "signals/guild.h"

class InputField;
class Label;
class ListState;
class TextList;
class Toggle;
class UILabelLocalize;
class Widget;

namespace ChatUI {

class ChatTalk;

// A sheet with lines of text, as large as it is made.
class ChatSheet : public Component {
public:
    // From `top`, in the pixels of the widget above.
    void Fit(float top, float height);
    // Appends the lines that wait for a group, and forgets them.
    void Take(Data::CHAT_GROUP group);
    void Clear();

    void Created() override;
    void Resized() override;

private:
    Ref<TextList> _TextList;
    Ref<Label> _Label;
    Ref<Object> _Buttons;
    Ref<ListState> _Empty;  // while there are no lines, if it has one
    float left = 18;        // free before the lines
    bool isEmpty_ = false;

    FIELDS(ChatSheet, _TextList, _Label, OPTIONAL(_Buttons), OPTIONAL(_Empty), left)
};

// What players say in a channel, below the notices of the server. Either list can take the room of both. Own
// lines come back from the server like all others.
class NormalChatView : public Component, public NormalChatViewSignals {
public:
    void Open();
    void Close() { Owner().SetActive(false); }
    void Clear();

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;
    void Frame() override;

private:
    enum class Large { None, Notice, Chat };

    void SendChatMsg();
    bool IsChatThere();
    void TakeBackUnheard();
    void AddSystemLine(const char* text);
    void ShowChannelInput();
    void HideChannelInput();
    void SendChannelMsg();
    void SetChannelText(int number);
    void PlayExpandNoticeAni() { SetLarge(Large::Notice); }
    void PlayExpandChatAni() { SetLarge(Large::Chat); }
    void PlayDownSizeAni() { SetLarge(Large::None); }
    void BtnPreviewChat();
    void SetLarge(Large large);

    Ref<InputField> _ChannelInput, _TextInput;
    Ref<Object> _ChannelBox, _ChannelChange;  // the input, and what opens it
    Ref<UILabelLocalize> _ChannelLabel;
    Ref<Toggle> _ChatPreviewCheck;
    Ref<Widget> _Lists;
    Ref<ChatSheet> _NoticeTextList;
    Ref<ChatTalk> _ChatTextList;
    std::array<Ref<Object>, 2> _BtnNotice, _BtnChat;  // smaller, larger
    Large large_ = Large::None;
    ChatGuard guard_;

    FIELDS(NormalChatView, _ChannelInput, _TextInput, _ChannelBox, _ChannelChange, _ChannelLabel,
           _ChatPreviewCheck, _Lists, _NoticeTextList, _ChatTextList, _BtnNotice, _BtnChat)
    ACTIONS(NormalChatView, SendChatMsg, ShowChannelInput, SendChannelMsg, PlayExpandNoticeAni,
            PlayExpandChatAni, PlayDownSizeAni, BtnPreviewChat)
};

// What has happened in battle.
class BattleChatView : public Component {
public:
    void Open() { Owner().SetActive(true); }
    void Close() { Owner().SetActive(false); }

    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;
    void Frame() override;

private:
    Ref<Widget> _Lists;
    Ref<ChatSheet> _BattleTextList;

    FIELDS(BattleChatView, _Lists, _BattleTextList)
};

}  // namespace ChatUI
