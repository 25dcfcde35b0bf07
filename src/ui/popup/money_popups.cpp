/*
 * Shows amounts and prices in popups, and sends players who are short of a currency to where they
 * can get more. MoneyOkCanclePopup remembers the price it asks for, so that TellShortage can pass
 * it to MoneyCheckPopup later. That function compares it with the balance and picks the popup that
 * fits the currency.
 */
#include "ui/popup/money_popups.h"

#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/time/date_time.h"
#include "engine/toolkit/widget/label.h"
#include "ui/menu/doors.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/countdown.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/stat_text.h"
#include "ui/popup/popup_panel.h"

COMPONENT(PopupMoneyGetOk)
COMPONENT(MoneyOkCanclePopup)

void PopupMoneyGetOk::Show(const std::string& title, const std::string& content, Data::ITEM_TYPE moneyType,
                           int64_t money, PopupCallback callback) {
    PopupBase::Show(title, content, std::move(callback));
    _Money->ShowAmount(moneyType, money);
}

void MoneyOkCanclePopup::Open(const std::string& title, const std::string& content, const std::string& okText,
                              Data::ITEM_TYPE moneyType, int64_t money, PopupCallback ok) {
    _OKLabel->SetText(DisplayText(okText));
    // Clears what an earlier use left behind. SetRemainTimer turns the countdown on again, so
    // calling it before Open would have no effect.
    _Timer->Stop();
    _Money->ShowPrice(moneyType_ = moneyType, price_ = money);
    _RefreshGroup->SetActive(false);
    Show(DisplayText(title), DisplayText(content), std::move(ok));
}

void MoneyOkCanclePopup::SetRemainTimer(const DateTime& endTime) {
    _RefreshGroup->SetActive(true);
    _Timer->Start(endTime, {this, &MoneyOkCanclePopup::ShowFree});
}

void MoneyOkCanclePopup::TellShortage() {
    // The balance known here is checked once more: if it covers the price, nothing is said.
    DataStringConverter::MoneyCheckPopup(moneyType_, price_);
}

void MoneyOkCanclePopup::ShowFree() {
    // Changes only the text; price_ stays as Open set it.
    _Money->ShowText(DisplayText("무료"));
}

bool DataStringConverter::MoneyCheckPopup(Data::ITEM_TYPE moneyType, int64_t price) {
    if (Data::UserData::Instance().MoneyCheck(moneyType, price) > 0) return true;
    const Data::Currency& money = Data::Currency::Of(moneyType);
    // A currency that can be got somewhere gets a question whose OK leads there; one that cannot
    // gets a plain message, or none if it has no shortage text.
    if (money.more != Data::Currency::More::Nowhere)
        AskAbout({Subject(moneyType, 0, NeedText(Data::UserData::Instance().BalanceOf(moneyType), price))},
                 "재화 부족", money.shortage,
                 money.more == Data::Currency::More::Guild ? &BuyDonatePointOK : &BuyGoldOK);
    else if (!money.shortage.empty())
        Tell("재화 부족", money.shortage);
    // Also reached when nothing was said, so callers have to go by the result and not by a popup.
    return false;
}

void DataStringConverter::BuyGoldOK() {
    Doors::EnterAtHome("Money");
}

void DataStringConverter::BuyDonatePointOK() {
    if (PopupPanel::current) PopupPanel::current->ShowDonatePointBuy();
}
