#pragma once

#include <cstdint>
#include <string>

#include "ui/popup/popup_base.h"

class ButtonFace;
class PriceLabel;

// The last question before a sale, or before anything else that is parted with: <Use layout="SellConfirm"
// act="분해"/>. Texts are display texts already.
class SellConfirmPopup : public PopupBase {
public:
    // What brings no gold shows no price.
    void Open(const std::string& title, const std::string& content, const std::string& warning, int64_t gold,
              bool rareWarning, PopupCallback okCallback, PopupCallback cancleCallback);

    void Created() override;

private:
    void BtnOK() { Press(_Callback); }
    void BtnCancle() { Press(_Cancel_callback); }

    std::string act;  // says the button; a source text
    Ref<ButtonFace> _Act;
    Ref<Label> _Warning;
    Ref<Object> _Gain, _Price;  // what stands above the buttons, and the price in it
    Ref<PriceLabel> _Money;

    FIELDS_OF(SellConfirmPopup, PopupBase, act, _Act, _Warning, _Gain, _Price, _Money)
    ACTIONS_OF(SellConfirmPopup, PopupBase, BtnOK, BtnCancle)
};
