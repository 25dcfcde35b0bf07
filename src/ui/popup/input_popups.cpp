/*
 * Holds two popups whose OK reads an input field first. One compares it with a number drawn anew
 * at each showing, the other sends it to the server.
 */
#include "ui/popup/input_popups.h"

#include "core/texts/text.h"
#include "engine/random.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "ui/popup/popup_panel.h"

COMPONENT(PopupOkCancelConfirm)
COMPONENT(PopupOkCancleCoupon)

void PopupOkCancelConfirm::Shown() {
    // Padded to two digits and compared as text: for 7 the player has to type 07.
    confirmTextValue_ = Format("{0:D2}", Random::Range(0, 100));
    _ConfirmText->SetText(confirmTextValue_);
    _Input->SetText("");
}

void PopupOkCancelConfirm::OnOk() {
    if (!IsOpen()) return;
    if (_Input->Text() == confirmTextValue_)
        Press(_Callback);
    else if (PopupPanel::current)
        PopupPanel::current->ShowToastMessage(DisplayText("입력하신 번호가 맞지 않습니다."), {1, 0, 0, 1});
}

void PopupOkCancleCoupon::OnOk() {
    if (!IsOpen()) return;
    if (!_Input->Text().empty()) {
        HttpManager::SendPost(P_USER_USE_COUPON{.cpn_no = _Input->Text()}, LoadingOption::Full);
        _Input->SetText("");
    }
    // An empty field sends nothing, but the popup is finished all the same.
    Press(_Callback);
}
