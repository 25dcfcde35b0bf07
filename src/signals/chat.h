/*
 * Holds a flag, up until taken, that the chat channel needs refreshing.
 */
#pragma once

#include "signals/signal.h"

struct NormalChatViewSignals {
    static inline Signal<> RefreshChattingChannel;
};
