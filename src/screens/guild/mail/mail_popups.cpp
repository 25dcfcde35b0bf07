/*
 * Fills the rows of the mail list, the popup that shows one mail, and the popup that lists what
 * was taken. Each popup's Open stores its data before it calls Popup::Open, because Opened builds
 * the view from those fields. The mail popup doesn't talk to the server: its button hands the mail
 * to the callback given at Open.
 */
#include "screens/guild/mail/mail_popups.h"

#include <algorithm>

#include "core/texts/time_in_words.h"
#include "data/looks/look.h"
#include "data/model/progress/social_data.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/window/shown.h"

namespace MailUI {

COMPONENT(MailSlot)
COMPONENT(MailConfirmPopup)
COMPONENT(MailGetItemSlot)
COMPONENT(MailGetPopup)

namespace {

void ShowReward(ItemPortrait& portrait, const MailData::RewardItem& reward) {
    portrait.SetItemInfo(reward.RewardItemType, reward.RewardItemIdx);
    portrait.SetCount(reward.RewardItemCount);
}

}  // namespace

std::string RemainText(const MailData& mail) {
    return InWords(mail.RemainDeleteTimer(),
                   {.days = "{0}일 남음", .hours = "{0}시간 남음", .minutes = "{0}분 남음"});
}

void MailSlot::SetMailInfo(const MailData& mail) {
    _Title->SetText(mail.Title);
    _SenderName->SetText(mail.SenderName);
    _TimerGroup->SetActive(!mail.Notimer);
    if (!mail.Notimer) _RemainTime->SetText(RemainText(mail));
    const bool isEmpty = mail.RewardItemList.empty();
    _Reward->Owner().SetActive(!isEmpty);
    // The letter icon and the reward take turns: a mail with rewards shows its first one, an empty
    // one the icon.
    _MailIcon->SetActive(isEmpty);
    if (!isEmpty) ShowReward(*_Reward, mail.RewardItemList.front());
}

void MailSlot::SetOpen(bool isOpen) {
    Owner().Get<Sprite>()->SetSpriteName(isOpen ? "slip_on" : "slip");
}

void MailConfirmPopup::Open(std::shared_ptr<MailData> mail, Callback receive) {
    mail_ = std::move(mail);
    callback_ = std::move(receive);
    Popup::Open();
}

bool MailConfirmPopup::Shows(const MailData& mail) const {
    // IsOpen comes first, as mail_ is null until a mail has been opened. Comparing Idx rather than
    // pointers lets a mail be recognised after the list has been loaded again.
    return IsOpen() && mail_->Idx == mail.Idx;
}

void MailConfirmPopup::Opened() {
    _Title->SetText(mail_->Title);
    _SenderName->SetText(mail_->SenderName);
    _DetailContent->SetText(mail_->Content);
    _TimerGroup->SetActive(!mail_->Notimer);
    _RecvTime->Owner().SetActive(!mail_->Notimer);
    _RecvTime->SetText(mail_->RecvTime);
    _RemainTime->SetText(RemainText(*mail_));
    ShowRewards(mail_->RewardItemList.size());
}

// The first one large, the others beside it. Who wrote the letter stands there, too, until they need the
// room.
void MailConfirmPopup::ShowRewards(size_t count) {
    constexpr float WRITER = 188, LARGE = 160, COLUMN = 118;  // with what stays free beside them
    const bool isWriterThere = count <= 2;
    // The lower bound of 1 keeps a count of 0 from wrapping around at the subtraction. At most two
    // columns are given room: one reward gives 0, two give 118, three or more give 236.
    const float others = COLUMN * static_cast<float>(std::min<size_t>(std::max<size_t>(count, 1) - 1, 2));
    const float aside = isWriterThere ? WRITER / 2 : 0;
    _Writer->SetActive(isWriterThere);
    SetShown(_First, count > 0);
    SetShown(_Others, count > 1);
    // With two rewards, aside is 94, so the first stands at 94 - 59 = 35 and the others start at
    // 94 + 80 = 174. With three, the writer is gone: the first stands at -118 and the others start
    // at 80.
    _First->Owner().SetPosition({aside - others / 2, 0, 0});
    if (count > 0) ShowReward(*_First, 0);
    if (count < 2) return;
    _Others->Owner().SetPosition({aside + LARGE / 2, 0, 0});
    _Others->SetWidth(others);
    // Cell 0 shows reward 1, since reward 0 is the large one.
    _RewardItems->Fill<ItemPortrait>(count - 1,
                                     [this](ItemPortrait& cell, int index) { ShowReward(cell, index + 1); });
}

void MailConfirmPopup::ShowReward(ItemPortrait& cell, int index) const {
    // The qualifier is needed, because the method of the same name hides the free function.
    MailUI::ShowReward(cell, mail_->RewardItemList[static_cast<size_t>(index)]);
    cell.ExplainAtTouch();
}

void MailConfirmPopup::BtnGetRewardOK() {
    if (!IsOpen()) return;
    // The popup closes whatever the receiver does, even if it finds no room and sends nothing.
    callback_(mail_);
    Close();
}

void MailGetItemSlot::SetMailGetItemSlot(int idx, int64_t count) {
    // The id alone decides the type. The count has a label of its own here, so the portrait's is
    // hidden.
    const Data::ITEM_TYPE type = Data::ItemTypeOf(idx);
    _Portrait->SetItemInfo(type, idx);
    _Portrait->HideItemCount();
    _Portrait->ExplainAtTouch();
    const auto look = LookOf(type, idx);
    _ItemName->SetText(look ? look->name : "");
    _ItemCount->SetText(Format("x{0:n0}", count));
}

void MailGetPopup::Open(Gains gains) {
    gains_ = std::move(gains);
    Popup::Open();
}

void MailGetPopup::Opened() {
    constexpr float FRAME = 176, ROW = 94;
    constexpr size_t MOST = 4;
    // Three gains make 176 + 3 * 94 = 458; from four on the height stays at 552.
    _Sheet->SetHeight(FRAME + ROW * static_cast<float>(std::min(gains_.size(), MOST)));
    _ItemList->Fill<MailGetItemSlot>(gains_.size(), {this, &MailGetPopup::ShowGain});
}

void MailGetPopup::ShowGain(MailGetItemSlot& slot, int index) {
    const auto& [idx, count] = gains_[static_cast<size_t>(index)];
    slot.SetMailGetItemSlot(idx, count);
}

}  // namespace MailUI
