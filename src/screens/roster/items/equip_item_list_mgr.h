#pragma once

#include "screens/roster/items/equip_flow.h"
#include "signals/roster.h"
#include "ui/items/equip/equip_confirm_popup.h"
#include "ui/items/list/list_item_mgr_base.h"

class PetData;

// A list of equipment: puts pieces on the summoner or a pet and takes them off, with all the questions in
// between.
//
//     <Widget ...> <add.ItemListView/><add.EquipItemListMgr/>
//         the list  <Use layout="DetailPlace"/>  <Use layout="EquipPopups"/>
//     </Widget>
class EquipItemListMgr : public ListItemMgrBase, public EquipItemListMgrSignals {
public:
    using EquipRef = std::shared_ptr<Data::EquipItemData>;

    // Whom the pieces are for; null is the summoner.
    void SetEquipTarget(std::shared_ptr<PetData> pet) { petData_ = std::move(pet); }

    void EquipCallBack(const EquipRef& item) override { EquipItemExchange(item); }
    // The player wants to wear the piece, or no longer to wear it.
    void EquipItemExchange(const EquipRef& item);

    void Frame() override;
    void Hidden() override;

private:
    // A pet's next piece, while the one that it wears comes off.
    struct Waiting {
        EquipRef item;
        std::shared_ptr<PetData> pet;
    };

    EquipRef WornInPlaceOf(const Data::EquipItemData& item) const;
    void Take(EquipFlow::Choice choice, const EquipRef& item);
    void Confirm(CHANGE_TYPE type, const EquipRef& worn, const EquipRef& next);
    void EquipOK(ItemRef item);
    void EquipDestroyOK(ItemRef item);
    void UnEquipConfirmOK(ItemRef worn);
    void Forget() { tmpPetItem_ = {}; }
    void SEND_EQUIP_PACKET(const Data::EquipItemData& item, const PetData* pet, bool isEquip);

    std::shared_ptr<PetData> petData_;
    Waiting tmpPetItem_;
    CHANGE_TYPE changeType_ = CHANGE_TYPE::NONE;
    Ref<EquipExchangePopup> _exchangePopup;
    Ref<EquipConfirmPopup> _confirmPopup;

    FIELDS_OF(EquipItemListMgr, ListItemMgrBase, _exchangePopup, _confirmPopup)
    ACTIONS_OF(EquipItemListMgr, ListItemMgrBase, ShowSellPopup)
};
