#pragma once

#include <cstdint>
#include <string>

#include "core/notices.h"
#include "ui/pieces/window/popup.h"

class Label;

// The last question before a sale. Texts are display texts already.
class SellConfirmPopup : public Popup {
public:
    void Open(const std::string& title, const std::string& content, const std::string& warning, int64_t gold,
              bool rareWarning, PopupCallback okCallback, PopupCallback cancleCallback);

private:
    void BtnOK();
    void BtnCancle();
    void Press(PopupCallback callback);

    Ref<Label> _Title, _Content, _Warning, _Money;
    PopupCallback _OKCallback, _CancleCallback;

    FIELDS_OF(SellConfirmPopup, Popup, _Title, _Content, _Warning, _Money)
    ACTIONS_OF(SellConfirmPopup, Popup, BtnOK, BtnCancle)
};
