#pragma once

#include "data/model/progress/shop_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/pieces/laid_out.h"
#include "ui/pieces/list/cell_grid.h"
#include "ui/popup/callback_obj.h"

class ChildLayout;
class Countdown;
class Label;
class PictureMark;
class PriceLabel;
class Sprite;

namespace CashShopUI {

// What so many pieces of an offer cost, red when the player cannot pay it.
void ShowPriceOf(const ShopItemInfo& offer, int count, PriceLabel& label);

// A tile of a shop: what is sold, how many of it, how often it can be had and what it costs. What a purchase
// consists of is shown by the same component in a smaller layout, which has no price.
class CashShopItem : public Component, public GridCell {
public:
    using DetailCallback = PopupCallbackObj<const ShopItemInfo&>;

    ShopItemInfo ShopItemData;

    void SetCashShopItem(const ShopItemInfo& data, DetailCallback detail = {});
    void SetItemCount(int64_t value);
    // The one that is about to be bought.
    void SetSelected(bool isSelected);

    void Shown() override { ShowBuff(); }
    void Hidden() override { StopTimer(); }
    void Empty() override;

private:
    void BtnDetail();
    void ShowPicture();
    void ShowLimit();
    void ShowPrice();
    // Of the festive dishes only one does good at a time: it tells for how long, and the others wait.
    void ShowBuff();
    void BuffIsOver();
    void AskForBuff();
    void StopTimer();

    float tagOfName = 0;    // how high a tag is that only has a name,
    LaidOut tag_;           // and any other one
    Ref<Widget> _Card;      // the tag
    Ref<ChildLayout> _Tag;  // what stands below each other on it
    Ref<Label> _Name, _Count;
    Ref<Object> _LimitCountGroup;
    Ref<Label> _LimitText, _LimitCount;
    Ref<Label> _GetCount;  // on a mark of its own
    Ref<Object> _BonusMark;
    Ref<Sprite> _ProductIcon;
    Ref<PictureMark> _Mark;       // tells soul pieces and moonstones from the creature itself
    Ref<Object> _TimeRewardIcon;  // comes every day for a month
    Ref<Object> _PayGroup;
    Ref<PriceLabel> _Price;
    Ref<Object> _BuyText;  // in place of a price: bought
    Ref<Countdown> _BuffTimer;
    Ref<Object> _SoldOut, _Dimmed, _Selected, _Detail;
    DetailCallback callback_;

    FIELDS(CashShopItem, tagOfName, OPTIONAL(_Card), _Tag, _Name, _Count, OPTIONAL(_LimitCountGroup),
           OPTIONAL(_LimitText), OPTIONAL(_LimitCount), OPTIONAL(_GetCount), _BonusMark, _ProductIcon, _Mark,
           _TimeRewardIcon, OPTIONAL(_PayGroup), OPTIONAL(_Price), OPTIONAL(_BuyText), OPTIONAL(_BuffTimer),
           OPTIONAL(_SoldOut), OPTIONAL(_Dimmed), OPTIONAL(_Selected), OPTIONAL(_Detail))
    ACTIONS(CashShopItem, BtnDetail)
};

}  // namespace CashShopUI
