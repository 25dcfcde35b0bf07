#pragma once

#include <string>

#include "ui/popup/popup_base.h"

class InputField;

// Before something that cannot be undone: OK counts only once the player has typed the two digits shown.
class PopupOkCancelConfirm : public PopupBase {
public:
    void Shown() override;

private:
    void OnOk();
    void OnCancel() { Press({}); }

    Ref<Label> _ConfirmText;
    Ref<InputField> _Input;
    std::string confirmTextValue_;

    FIELDS_OF(PopupOkCancelConfirm, PopupBase, _ConfirmText, _Input)
    ACTIONS_OF(PopupOkCancelConfirm, PopupBase, OnOk, OnCancel)
};

// Sends the coupon number that the player has typed. What came of it is told by the answer.
class PopupOkCancleCoupon : public PopupBase {
private:
    void OnOk();
    void OnCancel() { Press({}); }

    Ref<InputField> _Input;

    FIELDS_OF(PopupOkCancleCoupon, PopupBase, _Input)
    ACTIONS_OF(PopupOkCancleCoupon, PopupBase, OnOk, OnCancel)
};
