#pragma once

#include <cstdint>
#include <memory>

#include "signals/signal.h"

class PetData;
enum class ItemTab;

struct PetInfoBottomSignals {
    static inline Signal<> RefreshPetInfo;
    static inline Signal<> RecvSellPacket, RecvDecomPacket;  // pets have been sold, decomposed
    static inline Signal<int64_t> SelectShowPetIdx;          // the pet on show, to be marked in the strip
    static inline Signal<> OpenPetInfo;                      // the strip shall show where that one stands
    static inline SignalEvent<int64_t> DeletePetInfo;        // the pet is about to leave the roster
    static inline SignalEvent<const std::shared_ptr<PetData>&> UpdatePetInfo;
};

struct PetStatusSignals {
    static inline Signal<> RefreshPetLockInfo;
};

struct PetInfoSignals {
    static inline Signal<> RefreshPetWeaponList;
    static inline Signal<> RefreshPetEquipItem;
    static inline Signal<int64_t> OpenPet;  // the one that can be dressed now; it stays
};

struct EquipItemListMgrSignals {
    static inline Signal<> SendPetEquipChange;
};

struct SummonerInfoStatusSignals {
    static inline Signal<> RefreshSummonerInfo;
};

struct SummonerInfoMainSignals {
    static inline Signal<> RefreshSummonerObject;
};

struct SummonerInfoTapSignals {
    static inline Signal<> RefreshListView;
    static inline Signal<int64_t> ChooseItem;  // by its key, among what the summoner uses
};

struct SkillSlotViewSignals {
    static inline Signal<> RefreshSkillSlot;
};

struct ItemDetailInfoSignals {
    static inline Signal<> RefreshItemLockInfo;
};

struct BagMainSignals {
    static inline Signal<> RefreshBagItem{false, true};
    // Things of that list are to be sold now, by the window in sight that sells them.
    static inline SignalEvent<ItemTab> SellFrom;
};
