#pragma once

#include <cstdint>
#include <string>

#include "ui/popup/popup_base.h"

// The last question before a sale. Texts are display texts already.
class SellConfirmPopup : public PopupBase {
public:
    void Open(const std::string& title, const std::string& content, const std::string& warning, int64_t gold,
              bool rareWarning, PopupCallback okCallback, PopupCallback cancleCallback);

private:
    void BtnOK() { Press(_Callback); }
    void BtnCancle() { Press(_Cancel_callback); }

    Ref<Label> _Warning, _Money;

    FIELDS_OF(SellConfirmPopup, PopupBase, _Warning, _Money)
    ACTIONS_OF(SellConfirmPopup, PopupBase, BtnOK, BtnCancle)
};
