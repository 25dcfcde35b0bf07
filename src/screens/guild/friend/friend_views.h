#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/record/enum_names.h"
#include "screens/guild/friend/friend_slot.h"

class ButtonFace;
class CellGrid;
class InputField;
class TabBar;

namespace FriendUI {

// A list of players. What is asked and confirmed here has no server yet: it ends in the log.
class FriendView : public Component {
public:
    void Open();
    void Close() { Owner().SetActive(false); }

protected:
    virtual void Opened() = 0;
    // What the buttons of a row do.
    virtual void Wire(FriendSlot& slot) = 0;
    void Fill(Data::FRIEND_GROUP group);
    const std::vector<FriendRef>& Friends() const { return shown_; }
    // Asks before something is done to a player; `done` is written into the log with the number.
    static void Ask(std::string_view title, std::string_view question, const char* done,
                    const FriendRef& who);

private:
    void AddFriendSlot(FriendSlot& slot, int index);

    Ref<CellGrid> _FriendList;
    Data::FRIEND_GROUP group_ = Data::FRIEND_GROUP::MAX;
    std::vector<FriendRef> shown_;

    FIELDS(FriendView, _FriendList)
};

// The player's friends.
class FriendListView : public FriendView {
private:
    void Opened() override;
    void Wire(FriendSlot& slot) override;
    void FriendDelete(FriendRef who);
    void FriendPresent(FriendRef who) { SendPresent({who}); }
    void BtnAllSendPresent();
    static void SendPresent(const std::vector<FriendRef>& to);

    Ref<Label> _FriendLimit, _DayDeleteNotice;
    Ref<ButtonFace> _PresentAll;

    FIELDS_OF(FriendListView, FriendView, _FriendLimit, _DayDeleteNotice, _PresentAll)
    ACTIONS(FriendListView, BtnAllSendPresent)
};

enum class ADD_TAB_NAME { RECV, SEND };
ENUM_NAMES(ADD_TAB_NAME, {RECV, "받은 신청"}, {SEND, "보낸 신청"})

// Who asks to become a friend, and whom the player has asked.
class FriendAddView : public FriendView {
private:
    void Opened() override;
    void Wire(FriendSlot& slot) override;
    void OpenTab(ADD_TAB_NAME tab);
    void BtnOK(FriendRef who);
    void BtnDelete(FriendRef who);

    Ref<TabBar> _Tabs;

    FIELDS_OF(FriendAddView, FriendView, _Tabs)
};

// Players whom one might like, and the search for others.
class FriendRecommendView : public FriendView {
private:
    void Opened() override;
    void Wire(FriendSlot& slot) override;
    void BtnAdd(FriendRef who);
    void SearchFriend();

    Ref<InputField> _SearchFriendInput;

    FIELDS_OF(FriendRecommendView, FriendView, _SearchFriendInput)
    ACTIONS(FriendRecommendView, SearchFriend)
};

}  // namespace FriendUI
