/*
 * Holds the signals through which battle and arena answers reach their screens. A Signal keeps its
 * value until a screen takes it, and a newer Raise replaces an older value; a SignalEvent calls
 * whoever listens at that moment.
 */
#pragma once

#include <memory>
#include <vector>

#include "signals/signal.h"

struct ArenaRewardInfo;
struct BattleReward;
struct P_PVP_BATTLE_END_RESULT;

struct BattleResultPanelSignals {
    static inline Signal<> processRestartBattle;
};

struct BattleWinPopupSignals {
    static inline Signal<> areFindsKept;  // their disposal was refused
};

// The two battle scenes; they listen while they are there.
struct BattleMapMainSignals {
    static inline Signal<> startBattle;
    // The reward comes by reference, so a listener that needs it after the call must keep a copy.
    static inline SignalEvent<const BattleReward&> ShowBattleEndPopup;
};
struct ColosseumMapMainSignals {
    static inline SignalEvent<const P_PVP_BATTLE_END_RESULT&> ShowBattleEndPopup;
};

struct ColosseumMainSignals {
    static inline Signal<> isRefreshTab;
    static inline Signal<> isRefreshMyData;
    static inline Signal<> refreshTicketCount;
    static inline Signal<> isRefreshRewardBtn;
    static inline Signal<> isRecvTicketBuyInfo;
    static inline Signal<> isRecvTargetRefreshTimeInfo;
    static inline Signal<int> firstClassUp;
    static inline Signal<int> dayReward, weekReward;  // above 0: can be taken
    static inline Signal<int> rewardGradeKey;
    // Null while no list waits; shared ownership keeps the list alive after the answer is gone.
    static inline Signal<std::shared_ptr<const std::vector<ArenaRewardInfo>>> arenaRewardList;
};

struct ColosseumShopMainSignals {
    static inline Signal<> RecvCraftResult;
    static inline Signal<> RefreshColosseumShop;
};
