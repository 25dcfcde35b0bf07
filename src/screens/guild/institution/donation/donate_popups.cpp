/*
 * Shows the points that a donation has earned, and sells contribution points at two prices. The
 * purchase popup keeps the prices it was opened with, so that Buy can check them against the
 * player's money before a request goes out. When RefreshDonateBuy is raised while it is open,
 * Frame runs Open again with the prices in GlobalData.
 */
#include "screens/guild/institution/donation/donate_popups.h"

#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "engine/log.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"
#include "ui/pieces/price_label.h"
#include "ui/popup/money_popups.h"

namespace GuildUI {

COMPONENT(DonateResultPopup)
COMPONENT(DonatePointBuyPopup)

using Data::GlobalData;
using Data::ITEM_TYPE;

void DonateResultPopup::Open(int64_t donatePoint) {
    _DonatePoint->ShowAmount(ITEM_TYPE::CONTRIBUTION_POINT, donatePoint);
    Popup::Open();
}

void DonatePointBuyPopup::Open(int gold, int cristal) {
    // Frame also calls this to renew the prices, so a popup that is already open is only
    // rewritten.
    if (!_Popup->IsOpen()) _Popup->Open();
    const auto row = FindRow(DataManager::Instance()._GlobalConfigureTable,
                             &JsonData::GlobalConfigureTable::buydonatepoint, 1);
    _DonatePoint->ShowAmount(ITEM_TYPE::CONTRIBUTION_POINT,
                             row ? row->m_ncontributepoint : GlobalData::DONATE_POINT);
    gold_ = gold;
    crystal_ = cristal;
    _GoldLabel->ShowPrice(ITEM_TYPE::GOLD, gold);
    _CristalLabel->ShowPrice(ITEM_TYPE::CRISTAL, cristal);
    // It is opened before the first answer: nothing is sold for nothing.
    _GoldLabel->Owner().SetActive(gold > 0);
    _CristalLabel->Owner().SetActive(cristal > 0);
}

void DonatePointBuyPopup::Close() {
    _Popup->Close();
}

void DonatePointBuyPopup::Frame() {
    // Take stands first, so a signal raised while the popup is closed is used up instead of
    // waiting for the next opening.
    if (!RefreshDonateBuy.Take() || !_Popup->IsOpen()) return;
    const GlobalData& global = *GlobalData::Instance();
    Open(global.DonationByGold, global.DonationByCristal);
}

void DonatePointBuyPopup::Buy(ITEM_TYPE money, int price) {
    // If the money does not suffice, this popup closes and nothing is sent. The request names the
    // kind of money but no price.
    if (!DataStringConverter::MoneyCheckPopup(money, price)) return Close();
    Log::Info(money == ITEM_TYPE::GOLD ? "Buy DonatePoint. Gold" : "Buy DonatePoint. Cristal");
    HttpManager::SendPost(P_BUY_DONATE_POINT{.money_type = static_cast<int>(money)}, LoadingOption::Full);
}

}  // namespace GuildUI
