/*
 * Connects the item list of its base class with the popups and requests for consumables. The
 * public overrides are the ways in, and the private methods ending in OK take the popups' answers.
 */
#pragma once

#include "data/model/items/item_data.h"
#include "ui/items/list/list_item_mgr_base.h"
#include "ui/items/popups/item_select_popup.h"

// Naming these is enough, as they are only held through Ref here; ItemSelectPopup needs its header
// because SelectOK takes its nested PopupReturn.
class ItemUsePopup;
class ItemUseSelectPopup;
class SkillBookUsePopup;
class SkillExchangePopup;

// A list of things that are used up: food, boxes, books and soul pieces are used, cores are taken apart.
//
//     <Widget ...> <add.ItemListView/><add.ConsumItemListMgr/>
//         the list  <Use layout="DetailPlace"/>  <Use layout="UsePopups"/>
//     </Widget>
class ConsumItemListMgr : public ListItemMgrBase {
public:
    void UseItemCallBack(const ItemRef& item) override { UseItem(item); }
    void UseSkillBookCallBack(const std::shared_ptr<Data::SkillBookItemData>& book) override;
    void ComposeCallBack(const std::shared_ptr<Data::GhostPieceItemData>& pieces) override;
    void SkillCoreDecomeCallBack(const std::shared_ptr<Data::PetSkillCoreItemData>& core) override;

    void ItemTouch(const ItemRef& itemData) override;
    void ItemLongPress(const ItemRef& itemData) override;

    void Shown() override;
    void Hidden() override;

private:
    void OpenBook(const ItemRef& item);
    void UseItem(const ItemRef& item);
    void UseOK(ItemRef item, int count);
    void SelectOK(ItemSelectPopup::PopupReturn chosen);
    // Here box is the one to be opened and chosen the idx of the item wanted from it.
    void UseSelectPopupOK(ItemRef box, int chosen, int count);
    void ExchangeOK(std::shared_ptr<Data::SkillBookItemData> book);
    void ShowSkillLearnPopup(const std::shared_ptr<Data::SkillBookItemData>& book);
    void DecomeOK();

    // The popups also stand in FIELDS_OF below; a new one has to be added there too, since no
    // method of this class sets them.
    Ref<ItemUsePopup> _ItemUsePopup;
    Ref<ItemUseSelectPopup> _ItemUseSelectPopup;
    Ref<ItemSelectPopup> _ItemSelectPopup;
    Ref<SkillExchangePopup> _ExchangePopup;
    Ref<SkillBookUsePopup> _SKillBookUsePopup;
    // Holds the core while the question is open, because DecomeOK is called without an argument.
    std::shared_ptr<Data::PetSkillCoreItemData> tmpItemData_;  // may be taken apart
    Callback<void(const std::shared_ptr<Data::SkillBookItemData>&)> learnt_;

    FIELDS_OF(ConsumItemListMgr, ListItemMgrBase, _ItemUsePopup, _ItemUseSelectPopup, _ItemSelectPopup,
              _ExchangePopup, _SKillBookUsePopup)
    ACTIONS_OF(ConsumItemListMgr, ListItemMgrBase, ShowSellPopup)
};
