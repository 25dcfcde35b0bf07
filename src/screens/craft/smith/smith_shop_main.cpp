/*
 * Runs the smith's shop: its shelves of offers, the price of a further slot, and the popup that
 * asks before buying one. Terms come from the shop's config row and the number of slots from the
 * global data, both read afresh at each use. A confirmed purchase posts the current count; once
 * the slot signal arrives, Frame reports success and redraws the shelves.
 */
#include "screens/craft/smith/smith_shop_main.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/edges.h"
#include "engine/toolkit/widget/label.h"
#include "net/commands/user.h"
#include "net/http_manager.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/window/shown.h"
#include "ui/popup/money_popups.h"
#include "ui/shop/cash_shop_item_list.h"
#include "ui/shop/purchase_flow.h"
#include "ui/shop/shop_keeper.h"

COMPONENT(SmithShopExpand)
COMPONENT(SmithShopMain)

namespace {

// Null when the config has no row for the smith, so each caller checks before using it.
RowRef<JsonData::ShopConfigData> Terms() {
    return FindRow(DataManager::Instance()._GlobalConfigureTable, &JsonData::GlobalConfigureTable::shopconfig,
                   static_cast<int>(Data::SHOP_GROUP::SMITH));
}

void ShowSlotPrice(PriceLabel& label) {
    if (const auto terms = Terms())
        label.ShowPrice(static_cast<Data::ITEM_TYPE>(terms->m_btitemtype1), terms->m_nbuymoney1);
}

}  // namespace

void SmithShopExpand::Open(TYPE popupType, const std::string& title, const std::string& content) {
    _Title->SetText(title);
    _Content->SetText(content);
    const int slots = Data::GlobalData::Instance()->SmithShopSlotCount;
    const auto terms = Terms();
    // Counts only the slots beyond the default: with 12 slots, a default of 10 and a maximum of 30
    // it reads 2/20. Without terms the whole count stands over 0.
    _SlotCount->SetText(
        terms ? Format("{0}/{1}", slots - terms->m_bdefaultslot, terms->m_bmaxslot - terms->m_bdefaultslot)
              : Format("{0}/{1}", slots, 0));
    ShowSlotPrice(*_Price);
    // The popup serves both as the question and as the notice of success; the type decides which
    // group of buttons is shown.
    ShowPair(_BtnGroup, popupType == TYPE::OKCANCLE);
    Popup::Open();
}

void SmithShopExpand::BtnBuyOK() {
    // Closing comes right after this test, so a second press on the same popup sends nothing.
    if (!IsOpen()) return;
    Close();
    const auto terms = Terms();
    if (!terms || !DataStringConverter::MoneyCheckPopup(static_cast<Data::ITEM_TYPE>(terms->m_btitemtype1),
                                                        terms->m_nbuymoney1))
        return;
    const int slots = Data::GlobalData::Instance()->SmithShopSlotCount;
    // Checked again at the moment of buying, as the count may have grown since the popup opened.
    if (slots >= terms->m_bmaxslot) return Refuse("최대 슬롯까지 확장하였습니다.");
    Log::Info("Buy Smith Slot : ", slots);
    HttpManager::SendPost(P_USER_BUY_SMITH_SLOT{.cur_cnt = slots}, LoadingOption::Full);
}

void SmithShopMain::Created() {
    _Flow->refused.Add({_SmithShopList.get(), &CashShopUI::CashShopItemList::StopWaiting});
}

// The smith has what his shelves leave.
void SmithShopMain::Resized() {
    constexpr float SHELVES = 790, GAP = 14, NARROWEST = 304, LARGEST = 340;
    const float room = Owner().Get<Room>()->Width() - 2 * Room::FREE_EDGE - SHELVES - GAP;
    const float widest = widest_.Keep(_Smith->Width());
    // The panel takes the room left over, from 304 up to the width kept in widest_, which must not
    // be below 304 for the clamp to be valid.
    _Smith->SetWidth(std::clamp(room, NARROWEST, widest));
    // 20 narrower than the panel and at most 340: a panel of 304 gives 284, one of 400 gives 340.
    _Smith->Owner().Get<ShopKeeper>()->SetWidth(std::min(_Smith->Width() - 20, LARGEST));
    // Uses the width just set, so the shelves end one gap before the panel.
    _Shelves->SetRight(Room::FREE_EDGE + GAP + _Smith->Width());
}

void SmithShopMain::Refresh() {
    ShowSlotPrice(*_SlotBuyPrice);
    _Flow->Show(Data::SHOP_GROUP::SMITH);
    _SmithShopList->Open(Data::SHOP_GROUP::SMITH, {_Flow.get(), &PurchaseFlow::Choose});
}

void SmithShopMain::Frame() {
    if (RefreshSmithShopSlot.Take()) {
        _ShopExpand->Open(SmithShopExpand::TYPE::OK, "슬롯 확장 완료", "슬롯 확장이 완료 되었습니다.");
        // Raised before the test below, so a new slot goes through the same redraw as any other
        // change of the shop.
        RefreshSmithShop.Raise();
    }
    if (!RefreshSmithShop.Take()) return;
    ShowSlotPrice(*_SlotBuyPrice);
    _Flow->Refresh();
    _SmithShopList->RefreshItemList();
}

// Before anybody buys crystals for it.
void SmithShopMain::BtnBuySlot() {
    if (const auto terms = Terms();
        terms && Data::GlobalData::Instance()->SmithShopSlotCount >= terms->m_bmaxslot)
        return Refuse("최대 슬롯까지 확장하였습니다.");
    _ShopExpand->Open(SmithShopExpand::TYPE::OKCANCLE, "상점 슬롯 확장",
                      "크리스탈을 사용하여\n슬롯을 확장 하시겠습니까?");
}
