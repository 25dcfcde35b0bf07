#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/record/ordered_map.h"
#include "engine/time/date_time.h"
#include "net/packets/shops.h"

// An entry of a shop. Without a table row it holds only its group.
struct ShopItemInfo {
    ShopItemInfo() = default;
    // An entry that the server offers.
    ShopItemInfo(Data::SHOP_GROUP group, const ShopItem& entry);
    // An offer of the shops that follow from the tables alone: recipes and the daily dish.
    ShopItemInfo(Data::SHOP_GROUP group, int index);

    Data::SHOP_GROUP ShopGroup = Data::SHOP_GROUP::NONE;
    int ShopIndex = 0;
    int ShopSlot = 0;
    std::string ItemName;
    Data::ITEM_TYPE MoneyType = Data::ITEM_TYPE::DIAMOND;
    int MoneyIndex = 0;  // an item that is paid with
    int Price = 0;
    Data::ITEM_TYPE TargetItemType = Data::ITEM_TYPE::DIAMOND;
    int TargetItemIndex = 0, TargetItemCount = 0;
    Data::ITEM_TYPE BonusItemType = Data::ITEM_TYPE::DIAMOND;
    int BonusItemIndex = 0, BonusItemCount = 0;
    int BuyCount = 0;  // bought so far
    int RemainCountMax = 0;
    Data::VIEW_TYPE ViewType = Data::VIEW_TYPE::DISABLE;
    int EnableCount = 0;  // -1: no limit of its own

    bool operator==(const ShopItemInfo&) const = default;
};

// What the server offers in a shop until the next refresh.
class ShopData {
public:
    ShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime);

    Data::SHOP_GROUP ShopGroup;
    std::string ShopName;
    Data::ITEM_TYPE RefreshMoneyType = Data::ITEM_TYPE::DIAMOND;
    int RefreshPrice = 0;
    int RefreshPeriod = 0;                       // in seconds, from one refresh to the next; 0: there is none
    OrderedMap<int, ShopItemInfo> ShopItemList;  // by m_nidx, in the order on show

    void SetShopData(const ShopConfigInfo& config, std::vector<ShopItem> entries, int leftTime);
    // Negative once the time has passed.
    TimeSpan RemainRefreshTime() const;

private:
    DateTime refreshTime_;
};
