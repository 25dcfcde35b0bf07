#pragma once

#include <string>

#include "core/kinds.h"
#include "signals/signal.h"

struct EquipSlotViewSignals {
    // The set of equipment that the summoner screen shows; it stays.
    static inline Signal<SummonerInfoUI::SLOT_TYPE> curSlot{SummonerInfoUI::SLOT_TYPE::PVE};
    static inline Signal<> RefreshEquipSlot;
};

struct LevelUpNoticeSignals {
    static inline Signal<> SummonerGrew;
    static inline Signal<float> PointsWait;  // told for so many seconds too few: something came between
};

struct TopRightSignals {
    // The newest line of the chat, for the preview in the top bar.
    static inline Signal<std::string> refreshChatLine;
    static inline Signal<std::string> chatLineShown;  // stays: the bar of the next scene begins with it
    static inline Signal<> refreshChatLineObj;        // the preview was switched on or off
};
