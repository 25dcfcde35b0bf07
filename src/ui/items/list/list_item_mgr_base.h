#pragma once

#include "data/model/items/equip_item_data.h"
#include "data/model/items/skill_item_data.h"
#include "ui/items/list/item_list_view.h"

class ItemSellPopupCount;
class SellConfirmPopup;
class ItemResultPopup;

// Decides what touches mean in the item list on the same object. In the normal mode a touch chooses an item
// and its tooltip offers what can be done with it; while selling, touches put items into the sale. Each
// screen derives its own manager and says what wearing, using and the like come to there.
class ListItemMgrBase : public Component {
public:
    enum class STATE { NORMAL, SELL, DONATE_ADD, DONATE_REMOVE, MAX };
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    ItemRef SelectedItem;

    void Shown() override;
    void Hidden() override;

    virtual void ItemTouch(const ItemRef& itemData);
    virtual void ItemLongPress(const ItemRef& itemData);
    virtual void ItemPress(const ItemRef& itemData, bool state);

    // The tooltip's button, for the item that it shows, and its end.
    virtual void TooltipOK(ItemRef item);
    virtual void TooltipOff() { ClearSelectMark(); }
    virtual void EquipCallBack(const std::shared_ptr<Data::EquipItemData>&) {}
    virtual void UseItemCallBack(const ItemRef&) {}
    virtual void UseSkillBookCallBack(const std::shared_ptr<Data::SkillBookItemData>&) {}
    virtual void ComposeCallBack(const std::shared_ptr<Data::GhostPieceItemData>&) {}
    virtual void SkillCoreDecomeCallBack(const std::shared_ptr<Data::PetSkillCoreItemData>&) {}

    // A sale: the panel opens, items are touched, a popup asks, and the server takes them.
    virtual void ShowSellPopup();
    virtual void CloseSellPopup();

    void ClearSelectMark();
    void ClearSellCheckMark();
    // Marks what is worn now.
    virtual void RefreshEquipMark();
    void SetListState(STATE state);
    STATE ListState() const { return listState_; }
    // The list has new cells.
    virtual void ListFilled();
    // How the cells open their tooltips, from now on.
    void SetShowTooltip(bool flag, ItemTooltip::TYPE type, bool fixedTooltipPos, bool useClick);
    void SetBagShowTooltip(const ItemCallback& cookItemUseCallback);

    // Whether an item may be parted with; if not, a line says why.
    static bool CanSell(const Data::ItemDataBase& itemData);
    static bool CanDonate(const Data::ItemDataBase& itemData);

protected:
    ItemListView* View() const { return Owner().Get<ItemListView>(); }
    // The one thing that is chosen now.
    void Select(const ItemRef& item);

    void SellPopupOk();
    void SellPopupCancle() { SetListState(STATE::NORMAL); }
    void SellConfirmOK();
    void SellConfirmCancle() {}
    void SEND_ITEM_SELL_PACKET();

    Ref<ItemSellPopupCount> _ItemSellPopup;
    Ref<SellConfirmPopup> _SellConfirmPopup;
    Ref<ItemResultPopup> _ItemResultPopup;
    Ref<Object> _FixedTooltipPos;
    ItemTooltip::Pivot _TooltipPivot;

private:
    ItemPortrait* CellOf(const ItemRef& item) const;
    // Some of one stack, or several pieces, as many as the game allows.
    void PickForSale(const Data::ItemDataBase& item);
    void SetTooltip(ItemPortrait& cell, ItemTooltip::TYPE type, const ItemCallback& ok, bool isFixed);
    template <class Do>
    void ForEachCell(Do what) const;

    STATE listState_ = STATE::NORMAL;
    Callback<void(ItemPortrait&)> tooltips_;

    FIELDS(ListItemMgrBase, OPTIONAL(_ItemSellPopup), OPTIONAL(_SellConfirmPopup), OPTIONAL(_ItemResultPopup),
           OPTIONAL(_FixedTooltipPos))
    ACTIONS(ListItemMgrBase, ShowSellPopup)
};
// Managers need not know the popups for this.
extern template const Record* RecordOf<ListItemMgrBase>();
