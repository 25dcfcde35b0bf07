/*
 * Runs the mailbox: its tabs, its pages, the mail open beside the list and the taking of rewards.
 * Requests go to the server, and Frame picks up the signals that follow, rebuilding the list or
 * opening the popup of gains. shown_ holds the mails on display, and rows and touches find their
 * mail in it by index. hasTakenAll_ and areSomeLeft_ carry a request for all mails over to the
 * moment when the player is told what didn't fit.
 */
#include "screens/guild/mail/mailbox_popup_main.h"

#include <algorithm>
#include <map>

#include "data/model/user_data.h"
#include "engine/log.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/progress.h"
#include "net/commands/shop.h"
#include "net/http_manager.h"
#include "screens/guild/mail/mail_popups.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/list/tab_bar.h"

using Data::UserData;

namespace MailUI {

COMPONENT(MailPile)
COMPONENT(MailboxPopupMain)

namespace {

// If not, a line can name the bag that is full.
bool FindsRoom(const MailData& mail, bool isTold) {
    // Rewards of one list type are added up, since they share the room: 3 and then 4 pieces ask
    // for 3 and then for 7. Any result but 0 means that there is no room.
    std::map<LIST_TYPE, int> pieces;
    for (const MailData::RewardItem& reward : mail.RewardItemList) {
        int& count = pieces[ListTypeOf(reward.RewardItemIdx)];
        count += reward.RewardItemCount;
        if (UserData::Instance().CanBuyItem(reward.RewardItemType, isTold, count) != 0) return false;
    }
    return true;
}

}  // namespace

void MailPile::ShowActions(bool areShown) {
    _Actions->SetActive(areShown);
    // The list's lower edge depends on whether the actions are there.
    Resized();
}

void MailPile::Resized() {
    constexpr float ONE_LINE = 490, LINE = 74;
    // Below a width of 490 the actions need a second line, so what stands above moves up by 74. At
    // 490 and more nothing is added.
    const float further = Owner().Get<Widget>()->Width() < ONE_LINE ? LINE : 0;
    const float pages = belowPages_.Keep(_Pages->Bottom().value_or(0));
    const float list = belowList_.Keep(_List->Bottom().value_or(0));
    _Pages->SetBottom(pages + further);
    // Without actions the list reaches down to the edge.
    _List->SetBottom(_Actions->ActiveSelf() ? list + further : 0);
}

void MailboxPopupMain::Created() {
    _MailBoxList->chosen.Add({this, &MailboxPopupMain::MailTouch});
    _MailConfirmPopup->closed = {this, &MailboxPopupMain::MarkOpenMail};
}

void MailboxPopupMain::Open() {
    Owner().SetActive(true);
    _MailConfirmPopup->Vanish();
    _Tabs->Open<TAB_NAME>({this, &MailboxPopupMain::ShowMailList});
}

void MailboxPopupMain::Close() {
    Log::Info("Send MailList Close.");
    Owner().SetActive(false);
}

void MailboxPopupMain::ShowMailList(TAB_NAME tab) {
    _Pile->ShowActions(tab == TAB_NAME::IMPORTANT);
    // This tab requests nothing; ShowMailBoxList leaves the list empty for it.
    if (tab == TAB_NAME::SOCIAL) {
        _MailConfirmPopup->Vanish();
        Log::Info("Send SOCIAL MailList Request.");
        return ShowMailBoxList();
    }
    Log::Info("Send IMPORTANT MailList Request.");
    _MailBoxList->ShowLoading();
    // Otherwise Frame would put the old list in place of the loading sign before the new one
    // arrives.
    RefreshMailListInfo.Take();  // of an earlier list
    HttpManager::SendPost(P_USER_CHECK_DAILY(), LoadingOption::Full);
    RequestPage(UserData::Instance().curPage);
}

// The page is the present one from now on, unless the server refuses it.
void MailboxPopupMain::RequestPage(int page) {
    const int before = std::exchange(UserData::Instance().curPage, page);
    PageOnShow.Raise(page);
    // Going from page 2 to 3, a refusal sets the page back to 2. That happens even if the window
    // is gone by then, which is why the window is checked separately.
    HttpManager::SendPost(P_MAIL_LIST{.page = page}, LoadingOption::Full, {},
                          [before, window = Ref<MailboxPopupMain>(this)] {
                              UserData::Instance().curPage = before;
                              if (window) window->ShowMailBoxList();
                          });
}

void MailboxPopupMain::BtnRefreshMailList() {
    Log::Info("Send Refresh Mail List.");
    RequestPage(1);
}

void MailboxPopupMain::BtnPrevMailList() {
    // Pages count from 1. Frame comes here too when a list arrives empty, so on page 1 this ends
    // the search.
    if (UserData::Instance().curPage < 2) return;
    Log::Info("Send PrevMailList.");
    RequestPage(UserData::Instance().curPage - 1);
}

void MailboxPopupMain::BtnNextMailList() {
    if (!NextExist.Get()) return;
    Log::Info("Send NextMailList.");
    RequestPage(UserData::Instance().curPage + 1);
}

void MailboxPopupMain::Frame() {
    if (RefreshMailListInfo.Take()) {
        ShowMailBoxList();
        // The list that follows a request for all mails shows what was left behind. From here on
        // an explanation is due; |= keeps one that is still waiting.
        areSomeLeft_ |= std::exchange(hasTakenAll_, false);
        // All mails of the last page have been taken.
        if (UserData::Instance()._MailList.empty()) BtnPrevMailList();
    }
    if (const auto rewards = RecvMailReward.Take(); !rewards.empty()) _MailGetPopup->Open(rewards);
    // Waits until the gains have been closed, so that the notice doesn't come up while they are
    // open.
    if (areSomeLeft_ && !_MailGetPopup->IsOpen()) TellWhyTheyStay();
}

void MailboxPopupMain::ShowMailBoxList() {
    const UserData& user = UserData::Instance();
    PageOnShow.Raise(user.curPage);
    shown_.clear();
    // Copies the list, so that the indices of the rows still fit when the player's list is
    // replaced.
    if (_Tabs->Chosen<TAB_NAME>() == TAB_NAME::IMPORTANT) shown_ = user._MailList;
    _MailBoxList->Fill<MailSlot>(shown_.size(), {this, &MailboxPopupMain::ShowMail});
    _Page->SetText(std::to_string(user.curPage));
    _PrevPage->SetActive(user.curPage > 1);
    _NextPage->SetActive(NextExist.Get());
    _TakeAll->SetOff(shown_.empty());
}

void MailboxPopupMain::ShowMail(MailSlot& slot, int index) {
    const MailData& mail = *shown_[static_cast<size_t>(index)];
    slot.SetMailInfo(mail);
    slot.SetOpen(_MailConfirmPopup->Shows(mail));
}

void MailboxPopupMain::MailTouch(int index) {
    const std::shared_ptr<MailData>& mail = shown_[static_cast<size_t>(index)];
    // Touching the mail that is already open changes nothing.
    if (_MailConfirmPopup->Shows(*mail)) return;
    _MailConfirmPopup->Open(mail, {this, &MailboxPopupMain::BtnGetRewardItem});
    MarkOpenMail();
}

// Goes through all rows, so the one opened before loses its mark as the new one gets it. It also
// runs when the popup closes. Rows without a cell are skipped.
void MailboxPopupMain::MarkOpenMail() {
    for (size_t i = 0; i < shown_.size(); ++i)
        if (Object* row = _MailBoxList->Cell(static_cast<int>(i)))
            row->Get<MailSlot>()->SetOpen(_MailConfirmPopup->Shows(*shown_[i]));
}

void MailboxPopupMain::BtnGetRewardItem(std::shared_ptr<MailData> mail) {
    Log::Info("Get Mail Reward Idx:", mail->Idx);
    // Without room nothing is sent, and the player is told which bag is full.
    if (FindsRoom(*mail, true)) HttpManager::SendPost(P_MAIL_RECEIVE{.midx = mail->Idx}, LoadingOption::Full);
}

void MailboxPopupMain::BtnGetAllRewardItem() {
    constexpr int EVERY_MAIL = 0;
    Log::Info("Send Get All Reward Item.");
    if (shown_.empty()) return;
    // Only on a first page without a next one are all mails known here. Then, if none fits, the
    // player is told at once; otherwise the server is asked, as mails on other pages may fit.
    const bool areAllInSight = UserData::Instance().curPage <= 1 && !NextExist.Get();
    if (areAllInSight &&
        std::ranges::none_of(shown_, [](const auto& mail) { return FindsRoom(*mail, false); }))
        return TellWhyTheyStay();
    // Tells Frame that the next list is the answer to this request.
    hasTakenAll_ = true;
    _MailConfirmPopup->Close();
    HttpManager::SendPost(P_MAIL_RECEIVE{.midx = EVERY_MAIL}, LoadingOption::Full, {},
                          {this, &MailboxPopupMain::TellWhyTheyStay});
}

void MailboxPopupMain::TellWhyTheyStay() {
    // Cleared first, or Frame would repeat the notice in each frame.
    hasTakenAll_ = areSomeLeft_ = false;
    for (const auto& mail : shown_)
        if (!FindsRoom(*mail, true)) return;
}

}  // namespace MailUI
