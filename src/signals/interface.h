#pragma once

#include <cstdint>

#include "signals/player.h"

struct TopPanelSignals {
    static inline Signal<> RefreshPlayerInfo;  // currencies and profile
};

struct TopObjectSignals {
    static inline Signal<> RefreshRedDot;
};

struct PlayerGroupSignals {
    static inline Signal<> RefreshBuffIcon;
};

struct ItemListViewSignals {
    static inline Signal<int64_t> RefreshLockIconIdx;  // the key of the item
};

struct SetupUserInfoSignals {
    static inline Signal<> RefreshRepresentPet;
    static inline Signal<> RefreshAccount;  // a guest has become more
};
