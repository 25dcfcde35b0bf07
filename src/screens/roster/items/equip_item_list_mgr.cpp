/*
 * Takes a wish to wear or take off a piece through its questions to the request. Take collects the
 * facts, lets EquipFlow choose the step and carries it out; the comparing popup answers by calling
 * Take again with another Choice. When a pet's worn piece is to be kept, two requests are needed:
 * the new piece waits in tmpPetItem_ while the old one comes off, and Frame sends it once
 * SendPetEquipChange is raised.
 */
#include "screens/roster/items/equip_item_list_mgr.h"

#include "data/model/user_data.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/http_manager.h"
#include "signals/player.h"
#include "ui/items/equip/equip_exchange_popup.h"
#include "ui/items/equip/exchange_compare.h"
#include "ui/notices/refuse.h"

COMPONENT(EquipItemListMgr)

namespace {

using Data::EquipItemData;
using Data::UserData;

// The piece's class, not the present target, decides which pair of packets is used.
bool IsSummoners(const EquipItemData& item) {
    return dynamic_cast<const Data::EquipSummonerItemData*>(&item) != nullptr;
}

}  // namespace

EquipItemListMgr::EquipRef EquipItemListMgr::WornInPlaceOf(const EquipItemData& item) const {
    return ExchangeCompare::WornInPlaceOf(item, petData_.get());
}

void EquipItemListMgr::EquipItemExchange(const EquipRef& item) {
    if (!item) return;
    // A piece still waiting from an earlier exchange would otherwise be put on after this one's
    // take-off.
    Forget();
    Take(EquipFlow::Choice::Touch, item);
}

void EquipItemListMgr::EquipOK(ItemRef item) {
    if (auto chosen = std::dynamic_pointer_cast<EquipItemData>(item)) Take(EquipFlow::Choice::Change, chosen);
}

void EquipItemListMgr::EquipDestroyOK(ItemRef item) {
    if (auto chosen = std::dynamic_pointer_cast<EquipItemData>(item))
        Take(EquipFlow::Choice::Destroy, chosen);
}

void EquipItemListMgr::Take(EquipFlow::Choice choice, const EquipRef& item) {
    // What lies in the place, which can be the touched piece itself when the player wants to take
    // it off.
    const EquipRef worn = WornInPlaceOf(*item);
    const EquipFlow flow{.isForPet = petData_ != nullptr,
                         .isWorn = item->IsEquip(),
                         .level = petData_ ? petData_->level() : UserData::Instance().summonerData->level,
                         .neededLevel = item->GetLimitLevel(),
                         .isPlaceTaken = worn != nullptr,
                         .isTakenLocked = worn && worn->isLock > 0};
    using enum EquipFlow::Step;
    switch (flow.Next(choice)) {
        case Nothing:
            break;
        case RefuseLevel:
            Tell("", "레벨이 낮습니다.");
            break;
        case RefuseLocked:
            Refuse("현재 착용중인 장비가 잠금상태입니다. 잠금상태인 장비는 파괴할 수 없습니다.");
            break;
        case Compare:
            // Only a pet gets the second callback; for the summoner the choice to destroy is left
            // empty, and EquipFlow would answer it with Nothing.
            _exchangePopup->Open(
                worn, item, {this, &EquipItemListMgr::EquipOK},
                petData_ ? ExchangeCallback{this, &EquipItemListMgr::EquipDestroyOK} : ExchangeCallback{});
            break;
        case ConfirmKeeping:
            Confirm(CHANGE_TYPE::CONSERVE, worn, item);
            break;
        case ConfirmDestroying:
            Confirm(CHANGE_TYPE::DESTROY, worn, item);
            break;
        case PutOn:
        case TakeOff:
            // Both steps share this call because the piece's own state gives the direction: one
            // that is worn comes off, another goes on.
            SEND_EQUIP_PACKET(*item, petData_.get(), !item->IsEquip());
            break;
    }
}

void EquipItemListMgr::Confirm(CHANGE_TYPE type, const EquipRef& worn, const EquipRef& next) {
    if (!worn) return;
    changeType_ = type;
    // If both are the same piece, it is only taken off and nothing has to wait. The pet is stored
    // with the piece, so a later SetEquipTarget cannot send it to another one.
    if (next != worn) tmpPetItem_ = {next, petData_};
    _confirmPopup->Open(type, worn, {this, &EquipItemListMgr::UnEquipConfirmOK},
                        {this, &EquipItemListMgr::Forget});
}

void EquipItemListMgr::UnEquipConfirmOK(ItemRef worn) {
    const CHANGE_TYPE type = std::exchange(changeType_, CHANGE_TYPE::NONE);
    const auto piece = std::dynamic_pointer_cast<EquipItemData>(worn);
    // Checked again, since the target or its equipment may have changed while the question was
    // open.
    if (!piece || !petData_ || !WornInPlaceOf(*piece)) return Forget();
    // Sends only the take-off and leaves tmpPetItem_ filled for Frame.
    if (type == CHANGE_TYPE::CONSERVE) return SEND_EQUIP_PACKET(*piece, petData_.get(), false);
    // Destroying needs no take-off: the new piece is sent straight into the taken place. It is
    // emptied first, so Frame does not send it a second time.
    const Waiting next = std::exchange(tmpPetItem_, {});
    if (next.item) SEND_EQUIP_PACKET(*next.item, next.pet.get(), true);
}

void EquipItemListMgr::SEND_EQUIP_PACKET(const EquipItemData& item, const PetData* pet, bool isEquip) {
    Log::Info("EQUIP ITEM idx :", item.idx);
    auto send = [this](const auto& packet) {
        HttpManager::SendPost(packet, LoadingOption::Full, {}, {this, &EquipItemListMgr::Forget});
    };
    // A piece that is not the summoner's is sent only with a pet; without one nothing happens.
    if (IsSummoners(item)) {
        // The packet counts sets from one, so a slot value of 0 is sent as 1.
        const int set = static_cast<int>(EquipSlotViewSignals::curSlot.Get()) + 1;
        isEquip ? send(P_ITEM_EQUIP{item.idx, item.sidx, set}) : send(P_ITEM_UNEQUIP{item.idx, item.sidx});
    } else if (pet) {
        isEquip ? send(P_PET_EQUIP_ITEM{pet->uid(), pet->idx(), item.idx, item.sidx})
                : send(P_PET_UNEQUIP_ITEM{pet->uid(), pet->idx(), item.idx, item.sidx});
    }
}

void EquipItemListMgr::Frame() {
    if (!SendPetEquipChange.Take()) return;
    // Empty after a plain take-off, and then the signal is used up without a request.
    const Waiting next = std::exchange(tmpPetItem_, {});
    if (next.item) SEND_EQUIP_PACKET(*next.item, next.pet.get(), true);
}

void EquipItemListMgr::Hidden() {
    ListItemMgrBase::Hidden();
    // Otherwise a signal after the list is shown again could put on a piece that the player has
    // long left behind.
    Forget();
}
