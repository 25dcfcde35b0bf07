#pragma once

#include "core/global/app_data.h"

struct BattleModeRule;

// What happens by itself once a result has been shown for a while, and which automatic ways end with it.
struct AfterResult {
    bool isClosed = false;     // on through the field
    bool isRetried = false;    // the same battle once more
    bool endsWalking = false;  // the field's automatic play
    bool endsRetries = false;

    static AfterResult Of(const BattleModeRule& mode, bool isWin, const Data::AppData& wishes,
                          bool isWalkingByItself, bool isRetryingByItself);
};
