/*
 * Fills two popups that explain offers. One shows what is left of a monthly pass; the other
 * gathers the level rewards of a pack into a list of rows and lets the grid draw them one by one
 * through ShowRow. Both set their texts before the popup opens, while the rows are filled after
 * it.
 */
#include "screens/craft/shop/shop_info_popups.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/progress/shop_rules.h"
#include "data/model/summoner_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/pieces/price_label.h"

namespace CashShopUI {

COMPONENT(MonthlyItemPopup)
COMPONENT(LevelUpPackListItem)
COMPONENT(LavelUpPackPopup)

using DataStringConverter::GetUIString;

void MonthlyItemPopup::Open(const ShopItemInfo& itemInfo) {
    const int pass = ShopRules::PassItemOf(itemInfo.ShopIndex);
    _Name->SetText(GetUIString("reward28/001"));
    _RemainCount->SetText(
        Format(GetUIString("reward28_1_dsec/001"), Data::UserData::Instance().CheckMonthlyItem(pass)));
    // Only the higher pass shows the stones; both kinds share the rest of the layout.
    const bool isHigh = pass == Data::GlobalData::MONTHLY_HIGH_ITEM_INDEX;
    _Picture->SetSprite("PremiumShop", ShopRules::IconOf(itemInfo));
    _Stones->Owner().SetActive(isHigh);
    _Description->SetText(ShopRules::PassTextOf(itemInfo.ShopIndex));
    Popup::Open();
}

void LevelUpPackListItem::SetItem(const JsonData::LvUPBonusData& row, bool isBought) {
    const auto type = static_cast<Data::ITEM_TYPE>(row.m_btitemtype);
    _Money->ShowAmount(type, row.m_nmoney);
    _Money->ShowText(Format("x{0:n0}", row.m_nmoney));
    const bool isReached = Data::UserData::Instance().summonerData->level >= row.m_nlevelcondition;
    // The level is tested before the purchase. At level 12, a row for level 15 reads as not
    // reached even in a bought pack, while a row for level 10 reads as paid out if bought and
    // merely reached if not.
    const char* state = !isReached ? "{0}레벨 미달성"
                        : isBought ? "{0}레벨 달성 보상 지급 완료"
                                   : "{0}레벨 달성";
    _GetText->SetText(Format(DisplayText(state), row.m_nlevelcondition));
}

void LavelUpPackPopup::Open(const ShopItemInfo& itemInfo) {
    _Name->SetText(itemInfo.ItemName);
    _ItemGetText->SetText(GetUIString("lvupbonus_dsec"));
    isBought_ = itemInfo.BuyCount > 0;
    bonusItemList_.clear();
    // The list keeps pointers into the table's rows, so they hold only as long as the table does.
    // Without a table the list stays empty.
    if (const auto& table = DataManager::Instance()._PremiumShopTable)
        for (const auto& [key, row] : table->lvupbonus)
            if (row.m_nidx == itemInfo.TargetItemIndex) bonusItemList_.push_back(&row);
    Popup::Open();
    _Cells->Fill<LevelUpPackListItem>(bonusItemList_.size(), {this, &LavelUpPackPopup::ShowRow});
}

void LavelUpPackPopup::ShowRow(LevelUpPackListItem& cell, int index) {
    cell.SetItem(*bonusItemList_[static_cast<size_t>(index)], isBought_);
}

}  // namespace CashShopUI
