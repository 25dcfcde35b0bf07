#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "signals/signal.h"

struct QuestData;

struct GuildQuestMainSignals {
    static inline Signal<> RefreshQuestList;
    static inline Signal<std::shared_ptr<QuestData>> CompleteQuestData;  // its reward was just taken
};

struct GuildShopMainSignals {
    static inline Signal<> RefreshGuildShop;
};

struct GuildSkillMainSignals {
    static inline Signal<> RefreshRemainSkillPoint;
};

struct GuildDonateMainSignals {
    static inline Signal<int64_t> ShowDonateItemPoint;  // points that a donation earned
};

struct DonatePointBuyPopupSignals {
    static inline Signal<> RefreshDonateBuy;
};

struct AssignmentMainSignals {
    static inline Signal<> RefreshAssignmentList;
};

// Taken in this order.
struct LoginBonusMainSignals {
    static inline Signal<> RecvDailyBonus;
    static inline Signal<> RecvNewBonus;
    static inline Signal<> RecvAccReward;
    static inline Signal<> RefreshLoginbonusUI;
};

struct LoginTimeRewardPopupSignals {
    static inline Signal<> RefreshRewardPopup;
};

struct MailboxPopupMainSignals {
    static inline Signal<> RefreshMailListInfo;
    static inline Signal<> NextExist;      // a state: read with Get
    static inline Signal<int> PageOnShow;  // another; 0 while the mailbox is closed
    // Currencies and table ids with what was gained of them; several answers collect here.
    static inline Signal<std::vector<std::pair<int, int64_t>>> RecvMailReward;
};

struct NormalChatViewSignals {
    static inline Signal<> RefreshChattingChannel;
};
