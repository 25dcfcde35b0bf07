/*
 * Holds the signals by which crafting, shop and alchemy answers reach their screens. Each is a
 * single slot: a second Raise before the Take overwrites the first. Take puts back the resting
 * value, which is false, 0 or null unless the declaration names another, as RefreshEnchantInfo
 * does with -1.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "signals/signal.h"

namespace Data {
class ItemDataBase;
}

struct SmithForceMainSignals {
    // 1 great success, 2 success, 3 failure, 4 great failure; -1 none.
    static inline Signal<int> RefreshEnchantInfo{-1};
};

struct SmithShopMainSignals {
    static inline Signal<> RefreshSmithShop;
    static inline Signal<> RefreshSmithShopSlot;  // a slot was bought
};

struct CookLabMainSignals {
    static inline Signal<> RecvCraftResult;
    static inline Signal<> RefreshCookLab;
};

struct CashShopMainSignals {
    static inline Signal<> RecvCraftResult;
    static inline Signal<> RefreshCashShop;
    static inline Signal<int> wantedItem;  // that a quest sends the player for
};

struct AlchemyComposeViewSignals {
    static inline Signal<int64_t> SuccessItemUidx;  // 0: it failed
    static inline Signal<> RefreshItemList;
};

struct AlchemyDuctilityViewSignals {
    // Both are null until filled, and taking one leaves the other in place.
    static inline Signal<std::shared_ptr<Data::ItemDataBase>> BeforeItemData, AfterItemData;  // copies
    static inline Signal<> CompleteFlag;
    static inline Signal<> RefreshItemList;
};

struct AlchemyDisassembleViewSignals {
    static inline Signal<> CompleteFlag;
    static inline Signal<> RefreshItemList;
};
