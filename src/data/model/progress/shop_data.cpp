#include "data/model/progress/shop_data.h"

#include <algorithm>

#include "data/model/server_now.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;
using Data::SHOP_GROUP;

// A row of any shop, and its own name.
struct Offer {
    RowRef<ShopDataBase> row;
    std::string name;
};

template <auto Table, auto Member>
Offer Find(int index) {
    const auto row = FindRow(DataManager::Instance().*Table, Member, index);
    if (!row) return {};
    if constexpr (requires { row->GetName(); })
        return {row, row->GetName()};
    else
        return {row, {}};
}

struct GroupTable {
    SHOP_GROUP group;
    Offer (*find)(int index);
};
constexpr GroupTable SERVER_SHOPS[] = {
    {SHOP_GROUP::SMITH, &Find<&StaticTables::_BlackSmithTable, &BlackSmithTable::blacksmithshop>},
    {SHOP_GROUP::MATERIAL, &Find<&StaticTables::_CookItemTable, &CookItemTable::cookmaterialshop>},
    {SHOP_GROUP::FINISHED, &Find<&StaticTables::_CookItemTable, &CookItemTable::cookshop>},
    {SHOP_GROUP::CONTRIBUTION, &Find<&StaticTables::_GuildShopTable, &GuildShopTable::guildshopfixed>},
    {SHOP_GROUP::RANDOM, &Find<&StaticTables::_GuildShopTable, &GuildShopTable::guildshoprandom>},
    {SHOP_GROUP::SPECIAL, &Find<&StaticTables::_GuildShopTable, &GuildShopTable::guildshopspecial>},
    {SHOP_GROUP::MONEY_SHOP, &Find<&StaticTables::_PremiumShopTable, &PremiumShopTable::moneyshop>},
    {SHOP_GROUP::SPECIAL_SHOP, &Find<&StaticTables::_PremiumShopTable, &PremiumShopTable::materialshop>},
    {SHOP_GROUP::LIMITED_SHOP, &Find<&StaticTables::_PremiumShopTable, &PremiumShopTable::boxshop>},
    {SHOP_GROUP::PACKAGE_SHOP, &Find<&StaticTables::_PremiumShopTable, &PremiumShopTable::packageshop>},
    {SHOP_GROUP::STONE_SHOP, &Find<&StaticTables::_PremiumShopTable, &PremiumShopTable::hatchingstoneshop>},
    {SHOP_GROUP::NORMAL_HONOR_SHOP, &Find<&StaticTables::_HonorShopTable, &HonorShopTable::NormalHornorShop>},
    {SHOP_GROUP::LIMITTED_HONOR_SHOP,
     &Find<&StaticTables::_HonorShopTable, &HonorShopTable::LimitHornorShop>},
};

template <auto Table, auto Member>
RowRef<CookLabData> FindRecipe(int index) {
    return FindRow(DataManager::Instance().*Table, Member, index);
}
struct RecipeTable {
    SHOP_GROUP group;
    RowRef<CookLabData> (*find)(int index);
};
constexpr RecipeTable RECIPES[] = {
    {SHOP_GROUP::COOKLAB, &FindRecipe<&StaticTables::_CookItemTable, &CookItemTable::cooklab>},
    {SHOP_GROUP::TROPHY_SHOP, &FindRecipe<&StaticTables::_HonorShopTable, &HonorShopTable::TrophyShop>},
    {SHOP_GROUP::BLACK_SHOP, &FindRecipe<&StaticTables::_PremiumShopTable, &PremiumShopTable::blackShop>},
};

// Money, packages and whatever names itself go by the offer's name, everything else by that of the goods.
std::string NameOf(SHOP_GROUP group, const Offer& offer) {
    const ITEM_TYPE type = offer.row->GetItemType();
    if (group == SHOP_GROUP::SPECIAL_SHOP || group == SHOP_GROUP::SMITH || type == ITEM_TYPE::PACKAGE ||
        (type >= ITEM_TYPE::DIAMOND && type <= ITEM_TYPE::ELO))
        return offer.name;
    const auto goods = DataStringConverter::GetTableData<TableDataBase>(type, offer.row->GetItemIndex());
    return goods ? goods->GetName() : std::string();
}

}  // namespace

ShopItemInfo::ShopItemInfo(SHOP_GROUP group, const ShopItem& entry) : ShopGroup(group), EnableCount(-1) {
    const auto table = std::ranges::find(SERVER_SHOPS, group, &GroupTable::group);
    if (table == std::end(SERVER_SHOPS)) return;
    const Offer offer = table->find(entry.m_nidx);
    if (!offer.row) return;
    const ShopDataBase& row = *offer.row;
    ShopIndex = row.GetIndex();
    ItemName = NameOf(group, offer);
    MoneyType = row.GetMoneyType();
    Price = row.GetPrice();
    TargetItemType = row.GetItemType();
    TargetItemIndex = row.GetItemIndex();
    TargetItemCount = row.GetItemCount();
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
        RemainCountMax = 1;
        return;
    }
    const auto table = std::ranges::find(RECIPES, group, &RecipeTable::group);
    const auto row = table == std::end(RECIPES) ? nullptr : table->find(index);
    if (!row) return;
    const auto goods = DataStringConverter::GetTableData<TableDataBase>(row->GetItemType(), row->m_nitemidx);
    if (!goods) return;
    ShopIndex = row->m_nidx;
    ItemName = goods->GetName();
    TargetItemType = row->GetItemType();
    TargetItemIndex = goods->GetIndex();
}

ShopData::ShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime)
    : ShopGroup(static_cast<SHOP_GROUP>(config.m_nshopgroup)) {
    SetShopData(config, std::move(entries), leftTime);
}

void ShopData::SetShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime) {
    ShopItemList.clear();
    if (ShopGroup != SHOP_GROUP::SMITH) std::ranges::stable_sort(entries, {}, &ShopItem::m_nslot);
    ShopName = config.m_strshopname;
    RefreshMoneyType = static_cast<ITEM_TYPE>(config.m_btitemtype);
    RefreshPrice = config.m_nbuymoney;
    RefreshTime = ServerNow() + TimeSpan(leftTime);
    for (const ShopItem& entry : entries)
        ShopItemList.insert_or_assign(entry.m_nidx, ShopItemInfo(ShopGroup, entry));
}

TimeSpan ShopData::RemainRefreshTime() const {
    return RefreshTime - ServerNow();
}
