/*
 * Fills one row of a friend list from a player's data and decides by the kind of list which
 * buttons stand in it. SetFriendSlot has to run before a button is touched, since the button
 * handlers pass the stored pointer on to the callbacks that the owning view has wired.
 */
#include "screens/guild/friend/friend_slot.h"

#include "core/texts/time_in_words.h"
#include "data/looks/photo.h"
#include "data/model/progress/social_data.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/button_face.h"

namespace FriendUI {

COMPONENT(FriendSlot)

Subject FriendSlot::SubjectOf(const FriendData& data) {
    return {"Desk", PhotoOf(data.Name), data.Name, Format("Lv.{0}", data.Level)};
}

void FriendSlot::SetFriendSlot(FriendRef data) {
    friend_ = std::move(data);
    const Subject shown = SubjectOf(*friend_);
    _UserName->SetText(shown.name);
    _Face->SetSpriteName(shown.icon);
    _Level->SetText(shown.figure);
    _ConnectTime->SetText(InWords(friend_->ConnectTimer(), {.days = "최종 접속 : {0}일 전",
                                                            .hours = "최종 접속 : {0}시간 전",
                                                            .minutes = "최종 접속 : {0}분 전"}));
}

// A received request shows both delete and OK, a recommended player only add. For a group not
// named here all four buttons are hidden.
void FriendSlot::SetBtn(Data::FRIEND_GROUP group) {
    using enum Data::FRIEND_GROUP;
    BtnPresentObj->SetActive(group == MY_FRIEND);
    BtnDeleteObj->SetActive(group == MY_FRIEND || group == SEND_FRIEND || group == RECV_FRIEND);
    BtnDeleteObj->Get<ButtonFace>()->SetText(group == RECV_FRIEND ? "삭제 (받은 신청)" : "삭제");
    BtnOKObj->SetActive(group == RECV_FRIEND);
    BtnAddObj->SetActive(group == RECOMMEND_FRIEND);
}

}  // namespace FriendUI
