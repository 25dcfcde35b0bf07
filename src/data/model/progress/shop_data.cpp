/*
 * Builds the offers of shops from table rows and keeps the current content of a shop. Offers from
 * the server join a row with the number bought so far, while recipes and the daily dish come from
 * the tables alone. ShopData fixes its group once and then fills itself through SetShopData, which
 * can be called again to replace the rest.
 */
#include "data/model/progress/shop_data.h"

#include <algorithm>

#include "data/model/server_now.h"
#include "data/tables/rows/shops.h"
#include "data/tables/shop_row.h"
#include "data/texts/data_string_converter.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;
using Data::SHOP_GROUP;

// Money, packages and whatever names itself go by the offer's name, everything else by that of the goods.
std::string NameOfOffer(SHOP_GROUP group, const ShopRow& offer) {
    const ITEM_TYPE type = offer.row->GetItemType();
    // The money test covers each ITEM_TYPE from DIAMOND through ELO, so a kind added between them
    // would go by the offer's name too.
    if (group == SHOP_GROUP::SPECIAL_SHOP || group == SHOP_GROUP::SMITH || type == ITEM_TYPE::PACKAGE ||
        (type >= ITEM_TYPE::DIAMOND && type <= ITEM_TYPE::ELO))
        return offer.Name();
    const auto goods = DataStringConverter::GetTableData<TableDataBase>(type, offer.row->GetItemIndex());
    return goods ? goods->GetName() : std::string();
}

}  // namespace

ShopItemInfo::ShopItemInfo(SHOP_GROUP group, const ShopItem& entry) : ShopGroup(group), EnableCount(-1) {
    const ShopRow offer = FindShopRow(DataManager::Instance(), group, entry.m_nidx);
    // The offer then keeps ShopIndex 0, by which ShopRules::IsListed leaves it out.
    if (!offer.row) return;
    const ShopDataBase& row = *offer.row;
    ShopIndex = row.GetIndex();
    ItemName = NameOfOffer(group, offer);
    MoneyType = row.GetMoneyType();
    Price = row.GetPrice();
    TargetItemType = row.GetItemType();
    TargetItemIndex = row.GetItemIndex();
    TargetItemCount = row.GetItemCount();
    // For a package the target is its group of contents, which ShopRules::ContentsOf later
    // compares with m_npackagegroupidx.
    if (const auto* package = dynamic_cast<const PackageShopData*>(&row)) {
        TargetItemIndex = package->m_ngetpackagegroup;
        TargetItemCount = 1;
    }
    EnableCount = row.GetEnableCount();
    BuyCount = entry.buy_cnt;
    RemainCountMax = row.GetBuyLimit();
    ViewType = row.GetViewType();
    ShopSlot = row.GetShopSlot();
    const auto* premium = dynamic_cast<const PremiumShopDataBase*>(&row);
    // This relies on the order of SHOP_GROUP. Outside the range the bonus count stays 0, which
    // means no bonus.
    if (premium && group >= SHOP_GROUP::MONEY_SHOP && group <= SHOP_GROUP::STONE_SHOP) {
        BonusItemType = premium->GetBonusItemType();
        BonusItemIndex = premium->GetBonusItemIndex();
        BonusItemCount = premium->GetBonusItemCount();
    }
}

ShopItemInfo::ShopItemInfo(SHOP_GROUP group, int index) : ShopGroup(group) {
    if (group == SHOP_GROUP::DAILT_COOK_SHOP) {
        const auto row = FindRow(DataManager::Instance()._CookItemTable, &CookItemTable::DailyCook, index);
        if (!row) return;
        ShopIndex = row->m_nidx;
        ItemName = row->GetName();
        MoneyType = row->GetMoneyType();
        MoneyIndex = row->nItemIdx;
        Price = row->GetPrice();
        TargetItemType = ITEM_TYPE::COOK_BUFF_ITEM;
        TargetItemIndex = row->nCookItemIdx;
        // One dish with nothing bought yet, so it does not count as sold out.
        RemainCountMax = 1;
        return;
    }
    const auto row = FindRecipeRow(DataManager::Instance(), group, index);
    if (!row) return;
    const auto goods = DataStringConverter::GetTableData<TableDataBase>(row->GetItemType(), row->m_nitemidx);
    if (!goods) return;
    // No limit is set for a recipe: RemainCountMax and BuyCount both stay 0, which
    // ShopRules::IsSoldOut takes as sold out. It is listed all the same, since its ViewType is
    // DISABLE and not REMOVE.
    ShopIndex = row->m_nidx;
    ItemName = goods->GetName();
    TargetItemType = row->GetItemType();
    TargetItemIndex = goods->GetIndex();
}

ShopData::ShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime)
    : ShopGroup(static_cast<SHOP_GROUP>(config.m_nshopgroup)) {
    // ShopGroup must be set by now, because SetShopData reads it for the sorting and for each
    // offer.
    SetShopData(config, std::move(entries), leftTime);
}

void ShopData::SetShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime) {
    ShopItemList.clear();
    // Entries with equal slots keep the order they came in. Those of the smith are not sorted at
    // all, and ShopRules shows only the first of them.
    if (ShopGroup != SHOP_GROUP::SMITH) std::ranges::stable_sort(entries, {}, &ShopItem::m_nslot);
    ShopName = config.m_strshopname;
    RefreshMoneyType = static_cast<ITEM_TYPE>(config.m_btitemtype);
    RefreshPrice = config.m_nbuymoney;
    RefreshPeriod = config.m_nrefreshtime;
    // Kept as a point in time, so the remaining time runs down without further updates.
    refreshTime_ = ServerNow() + TimeSpan(leftTime);
    for (const ShopItem& entry : entries)
        ShopItemList.insert_or_assign(entry.m_nidx, ShopItemInfo(ShopGroup, entry));
}

TimeSpan ShopData::RemainRefreshTime() const {
    return refreshTime_ - ServerNow();
}
