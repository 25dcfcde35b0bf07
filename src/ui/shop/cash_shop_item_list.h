#pragma once

#include <vector>

#include "data/model/progress/shop_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/popup/callback_obj.h"

class CellGrid;

namespace CashShopUI {

class CashShopItem;

// A shop's tiles:
//
//     <Use layout="ShopTiles" field="_CashShopItemList"/>        tells="true": a held tile shows a tooltip
//     _CashShopItemList->Open(Data::SHOP_GROUP::MONEY_SHOP, {this, &CashShopMain::OpenBuyPopup});
class CashShopItemList : public Component {
public:
    using Chosen = PopupCallbackObj<const ShopItemInfo&>;

    // What the shop offers as far as the player knows by now, from the start of the list.
    void Open(Data::SHOP_GROUP group, Chosen callback);
    // The same offers as they are now, where the list stands, or from its start.
    void RefreshItemList(bool fromStart = false);
    // The server does not tell them; those that are known stay.
    void StopWaiting();
    // Any goods, such as the contents of a package.
    void ShowGoods(std::vector<ShopItemInfo> goods);
    // The same goods as they are now, where they stand.
    void RenewGoods(std::vector<ShopItemInfo> goods);

    // As if it were bought so many times.
    void SetMultiplyItemCount(int value);
    // Marks the tile of an offer; 0 marks none.
    void Select(int shopIndex);
    // What the detail button of a tile does: a pack's levels, or else an article about chances.
    void SetDetail(Chosen pack) { pack_ = std::move(pack); }

    // As if the tile of that offer were touched.
    void Choose(int shopIndex);

    const std::vector<ShopItemInfo>& Offers() const { return offers_; }
    Event<> filled;  // with the offers of a shop, or with what has become of them

    void Created() override;

private:
    // Whoever holds a tile is told what it sells.
    void Tell(Object& tile);
    void ShowOffer(CashShopItem& tile, int index);
    void ItemTouch(int index);
    void ShopItemRate(const ShopItemInfo& offer);

    bool tells = false;
    Ref<CellGrid> _Cells;
    Data::SHOP_GROUP group_ = Data::SHOP_GROUP::NONE;
    std::vector<ShopItemInfo> offers_;
    int selected_ = 0;
    Chosen callback_, pack_;

    FIELDS(CashShopItemList, tells, _Cells)
};

}  // namespace CashShopUI
