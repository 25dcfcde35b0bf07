/*
 * Drives the lists of players along one path: Open activates the view, the subclass's Opened picks
 * a group, Fill copies that group's list for the grid, and Wire gives each row the callbacks of
 * its list. Deleting and adding go through Ask, whose agreed answer is written to the log, while
 * presents are logged without a question. Nothing here changes the player's model.
 */
#include "screens/guild/friend/friend_views.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/label.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"

using Data::FRIEND_GROUP;

namespace FriendUI {

COMPONENT(FriendListView)
COMPONENT(FriendAddView)
COMPONENT(FriendRecommendView)

namespace {
constexpr std::string_view NOBODY_YET = "아직은 다른 소환술사를 찾을 수 없어요.";
}

void FriendView::Open() {
    // The view has to be active before Opened fills the grid, since rows that nobody sees are not
    // laid out.
    Owner().SetActive(true);
    Opened();
}

void FriendView::Fill(FRIEND_GROUP group) {
    const auto* list = Data::UserData::Instance().GetFriendList(group);
    group_ = group;
    // The copy shares its entries with the model, so the row indices stay valid until the next
    // Fill even if the model's list changes. A group without a list shows no rows.
    shown_ = list ? *list : std::vector<FriendRef>();
    _FriendList->Fill<FriendSlot>(shown_.size(), {this, &FriendView::AddFriendSlot});
}

void FriendView::AddFriendSlot(FriendSlot& slot, int index) {
    slot.SetFriendSlot(shown_[static_cast<size_t>(index)]);
    slot.SetBtn(group_);
    Wire(slot);
}

void FriendView::Ask(std::string_view title, std::string_view question, const char* done,
                     const FriendRef& who) {
    // The answer comes later, so the player is held by a shared pointer of its own. The text in
    // done is kept as a bare pointer and must outlive the question, as a string literal does.
    AskAbout({FriendSlot::SubjectOf(*who)}, title, question, [done, who] { Log::Info(done, who->UserIdx); });
}

void FriendListView::Opened() {
    Fill(FRIEND_GROUP::MY_FRIEND);
    _PresentAll->SetOff(Friends().empty());
    _DayDeleteNotice->Owner().SetActive(!Friends().empty());
    const auto limits = FindRow(DataManager::Instance()._GlobalConfigureTable,
                                &JsonData::GlobalConfigureTable::socialtable, 1);
    // Without the row of limits both labels keep their former text; the button and the notice's
    // visibility are already set by then.
    if (!limits) return;
    _FriendLimit->SetText(Format("{0:n0}/{1:n0}", Friends().size(), limits->m_bfriendmax));
    _DayDeleteNotice->SetText(
        Format(DisplayText("하루 동안 친구 삭제 제한은 최대 {0}명까지 가능합니다."), limits->m_bdfriend));
}

void FriendListView::Wire(FriendSlot& slot) {
    slot.SetDeleteCallBack({this, &FriendListView::FriendDelete});
    slot.SetPresentCallBack({this, &FriendListView::FriendPresent});
}

void FriendListView::FriendDelete(FriendRef who) {
    Ask("친구 삭제하기", "친구를 삭제 하시겠습니까?", "Send Friend Delete :", who);
}

void FriendListView::BtnAllSendPresent() {
    if (Friends().empty()) return Refuse(NOBODY_YET);
    SendPresent(Friends());
}

void FriendListView::SendPresent(const std::vector<FriendRef>& to) {
    for (const FriendRef& who : to) Log::Info("Send Friend Present :", who->UserIdx);
}

void FriendAddView::Opened() {
    // The list is not filled here but in OpenTab, which the tab bar gets as its callback.
    _Tabs->Open<ADD_TAB_NAME>({this, &FriendAddView::OpenTab});
}

void FriendAddView::OpenTab(ADD_TAB_NAME tab) {
    const bool isReceived = tab == ADD_TAB_NAME::RECV;
    Log::Info(isReceived ? "Send RECV Friend List Request." : "Send SEND Friend List Request.");
    Fill(isReceived ? FRIEND_GROUP::RECV_FRIEND : FRIEND_GROUP::SEND_FRIEND);
}

void FriendAddView::Wire(FriendSlot& slot) {
    slot.SetDeleteCallBack({this, &FriendAddView::BtnDelete});
    slot.SetOKCallBack({this, &FriendAddView::BtnOK});
}

void FriendAddView::BtnOK(FriendRef who) {
    Ask("친구 추가하기", "친구로 추가 하시겠습니까?", "Send Friend Add :", who);
}

void FriendAddView::BtnDelete(FriendRef who) {
    Ask("삭제하기", "삭제 하시겠습니까?", "Send Friend Request Delete :", who);
}

void FriendRecommendView::Opened() {
    Fill(FRIEND_GROUP::RECOMMEND_FRIEND);
}

void FriendRecommendView::Wire(FriendSlot& slot) {
    slot.SetAddCallBack({this, &FriendRecommendView::BtnAdd});
}

void FriendRecommendView::BtnAdd(FriendRef who) {
    Ask("친구 추가하기", "친구로 추가 하시겠습니까?", "Send Friend Add :", who);
}

void FriendRecommendView::SearchFriend() {
    const std::string name = _SearchFriendInput->Text();
    if (name.empty()) return Refuse("찾을 이름을 적어 주세요.");
    Log::Info("Search Friend :", name);
    _SearchFriendInput->SetText("");
    // Only the recommended players on show are searched, by their exact name, and a match brings
    // no message. The name was copied before the field was cleared.
    if (std::ranges::none_of(Friends(), [&](const FriendRef& who) { return who->Name == name; }))
        Refuse(NOBODY_YET);
}

}  // namespace FriendUI
