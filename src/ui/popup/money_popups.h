#pragma once

#include <cstdint>
#include <string>

#include "core/kinds.h"
#include "engine/time/date_time.h"
#include "ui/popup/popup_base.h"

class Countdown;
class PriceLabel;

// Tells that the player got an amount of a currency.
class PopupMoneyGetOk : public PopupBase {
public:
    using PopupBase::Show;
    void Show(const std::string& title, const std::string& content, Data::ITEM_TYPE moneyType, int64_t money,
              PopupCallback callback);

protected:
    Cue OpeningCue() const override { return Cue::Reward; }

private:
    void BtnOK() { Press(_Callback); }

    Ref<PriceLabel> _Money;

    FIELDS_OF(PopupMoneyGetOk, PopupBase, _Money)
    ACTIONS_OF(PopupMoneyGetOk, PopupBase, BtnOK)
};

// Asks whether to pay a price; screens own theirs. While a countdown is shown, it will be free at its end.
// OK does not check whether the player can pay.
class MoneyOkCanclePopup : public PopupBase {
public:
    void Open(const std::string& title, const std::string& content, const std::string& okText,
              Data::ITEM_TYPE moneyType, int64_t money, PopupCallback ok);
    // After Open.
    void SetRemainTimer(const DateTime& endTime);
    // After the server, which alone checked the price, has refused: what the player lacks, and where to get
    // it.
    void TellShortage();

private:
    void BtnOk() { Press(_Callback); }
    void BtnCancle() { Close(); }
    void ShowFree();

    Ref<Object> _RefreshGroup;
    Ref<Countdown> _Timer;
    Ref<Label> _OKLabel;
    Ref<PriceLabel> _Money;
    Data::ITEM_TYPE moneyType_{};
    int64_t price_ = 0;

    FIELDS_OF(MoneyOkCanclePopup, PopupBase, _RefreshGroup, _Timer, _OKLabel, _Money)
    ACTIONS_OF(MoneyOkCanclePopup, PopupBase, BtnOk, BtnCancle)
};

// Popups for players who are short of money.
namespace DataStringConverter {

// True when the player can pay; else says what is missing and where to get it.
bool MoneyCheckPopup(Data::ITEM_TYPE moneyType, int64_t price);
void BuyGoldOK();
inline void BuyCristalOK() {
    BuyGoldOK();
}
void BuyDonatePointOK();

}  // namespace DataStringConverter
