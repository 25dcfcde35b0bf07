#pragma once

#include <memory>

#include "data/model/items/item_data.h"
#include "engine/record/fields.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ItemPortrait;
class Label;
class PriceLabel;
class UILabelLocalize;

// The player's moonstones, of which a touch ticks one; its name and how long it takes stand below them.
class HatchMonsterListMgr : public ListItemMgrBase {
public:
    void ItemTouch(const ItemRef& item) override;
    void ItemLongPress(const ItemRef& item) override;
    void TooltipOff() override;

private:
    void ShowChosen();

    Ref<Label> _Name, _Time;

    FIELDS_OF(HatchMonsterListMgr, ListItemMgrBase, _Name, _Time)
};

// Which moonstone shall hatch.
class HatchMonsterSelectPopup : public Popup {
public:
    using Chosen = PopupCallbackObj<std::shared_ptr<Data::ItemDataBase>>;
    void Open(Chosen chosen);

private:
    void Opened() override;
    void BtnOK();

    Chosen Callback_;
    Ref<::ItemListView> ItemListView;
    Ref<::HatchMonsterListMgr> HatchMonsterListMgr;

    FIELDS_OF(HatchMonsterSelectPopup, Popup, ItemListView, HatchMonsterListMgr)
    ACTIONS_OF(HatchMonsterSelectPopup, Popup, BtnOK)
};

// Whether it hatches in its own time or, for tickets, at once.
class HatchSelectPopup : public Popup {
public:
    using StoneRef = std::shared_ptr<Data::ItemDataBase>;

    void Open(const StoneRef& stone, PopupCallbackObj<StoneRef> normal, PopupCallbackObj<StoneRef> ticket);
    void BtnNormalHatch();
    void BtnTicketHatch();

private:
    PopupCallbackObj<StoneRef> normalHatchCallback_, ticketHatchCallback_;
    StoneRef itemData_;
    Ref<::ItemPortrait> ItemPortrait;
    Ref<UILabelLocalize> ItemName;
    Ref<PriceLabel> _TicketCount;
    Ref<Label> _Owned, _Time;  // tickets of the player; how long it takes without them

    FIELDS_OF(HatchSelectPopup, Popup, ItemPortrait, ItemName, _TicketCount, _Owned, _Time)
    ACTIONS_OF(HatchSelectPopup, Popup, BtnNormalHatch, BtnTicketHatch)
};
