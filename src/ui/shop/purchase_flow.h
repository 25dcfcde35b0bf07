#pragma once

#include "data/model/progress/shop_data.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class CookMaterialPopup;
class Countdown;
class ItemBuyPopup;
class MoneyOkCanclePopup;
class PriceLabel;
class RecipePopup;
namespace CashShopUI {
class CashShopBuyPopup;
class CashShopItemList;
}  // namespace CashShopUI

// Buying, the same way in every shop. A shop's window has one beside its own component; what its shops differ
// in stands in one table (purchase_flow.cpp):
//
//     <Use layout="Window" name="GuildShop"> <add.GuildShopMain/> <add.PurchaseFlow field="_Flow"/>
//         <Use layout="ShopBuyBeside" field="_BuyPopup"/>              or ItemBuy with field="_ItemBuyPopup"
//         <Use layout="ShopTiles" field="_Tiles"/>         marks the tile of the offer that is open
//         <Use layout="ShopRecipeBeside" field="_Recipe"/> the same for shops that take things for things,
//         <Use layout="CookMaterial" field="_Materials"/>  and asks out of which
//         <Use layout="ShopIdle" field="_Idle"/>           in their place while none is
//         <Use layout="PricePopup" field="_RefreshQuestion"/>          where new offers can be paid for:
//         <Object field="_RefreshGroup"> _RefreshPrice, _RefreshTimer, click="BtnShopRefresh" </Object>
//
//     _Flow->Show(Data::SHOP_GROUP::RANDOM);      a tab was chosen: the server is asked for its offers
//     _Flow->Choose(offer);                       a tile was touched: everything else follows
//     if (RefreshGuildShop.Take()) { _Flow->Refresh(); ... }
//
// Beside the tiles one offer is always open at large, from the beginning on. That buys nothing yet.
class PurchaseFlow : public Component {
public:
    // The offers on show from now on. What the server keeps is asked for each time.
    void Show(Data::SHOP_GROUP group);
    // The player has come for this item.
    void Want(int item) { wanted_ = item; }
    // The player touches the tab of offers that were refused.
    void Retry();
    // The offers are on their way.
    bool IsAsking() const { return answer_ == Answer::Awaited; }
    // The offers on show have changed.
    void Refresh();

    // Opens the question whether to buy it, or out of what to make it, or says why it cannot be bought.
    void Choose(const ShopItemInfo& offer);
    // Without a question. Says what is missing, or sends the order.
    void Buy(const ShopItemInfo& offer, int count);

    // The server would not tell its offers.
    Event<> refused;

    void Created() override;
    void Shown() override;
    void Hidden() override;

private:
    // To the question for offers.
    enum class Answer { Given, Awaited, Refused };

    void Ask(Data::SHOP_GROUP group);
    void Answered() { answer_ = Answer::Given; }
    void Refused();
    void BuyOne(const ShopItemInfo& offer) { Buy(offer, 1); }
    bool CanPay(const ShopItemInfo& offer, int count) const;

    void Bought(const ShopItemInfo& offer, int count);
    // Opens the offer that was open last or, where there is none, what the shop shows first. One that is open
    // keeps the count that the player has set.
    void Propose();
    // The offer that is open beside the tiles; 0: none.
    void ShowChosen(int shopIndex);
    void CloseOffers();

    void ShopTimer();
    void BtnShopRefresh();
    void RefreshOk();

    Data::SHOP_GROUP group_ = Data::SHOP_GROUP::NONE;
    int wanted_ = 0;  // an item
    int last_ = 0;    // the offer that was open last
    Answer answer_ = Answer::Given;

    Ref<CashShopUI::CashShopBuyPopup> _BuyPopup;
    Ref<ItemBuyPopup> _ItemBuyPopup;
    Ref<RecipePopup> _Recipe;
    Ref<CookMaterialPopup> _Materials;
    Ref<CashShopUI::CashShopItemList> _Tiles;
    Ref<Object> _Idle;
    Ref<Object> _RefreshGroup;
    Ref<PriceLabel> _RefreshPrice;
    Ref<Countdown> _RefreshTimer;
    Ref<MoneyOkCanclePopup> _RefreshQuestion;

    FIELDS(PurchaseFlow, OPTIONAL(_BuyPopup), OPTIONAL(_ItemBuyPopup), OPTIONAL(_Recipe),
           OPTIONAL(_Materials), OPTIONAL(_Tiles), OPTIONAL(_Idle), OPTIONAL(_RefreshGroup),
           OPTIONAL(_RefreshPrice), OPTIONAL(_RefreshTimer), OPTIONAL(_RefreshQuestion))
    ACTIONS(PurchaseFlow, BtnShopRefresh)
};
