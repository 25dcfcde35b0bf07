/*
 * Settles, once a result is shown, whether walking the field and retrying go on by themselves; a
 * way that was not running leaves its flags false.
 */
#include "battle/around/after_result.h"

#include "battle/flow/stage/battle_modes.h"

AfterResult AfterResult::Of(const BattleModeRule& mode, bool isWin, const Data::AppData& wishes,
                            bool isWalkingByItself, bool isRetryingByItself) {
    AfterResult after;
    if (isWalkingByItself && mode.isOnTheWay) {
        after.isClosed = isWin || wishes.captureBattleRetry;
        after.endsWalking = !after.isClosed;
    }
    if (isRetryingByItself) {
        after.isRetried = isWin || (mode.retrySetting && wishes.*mode.retrySetting);
        // A mode without a retry setting retries after a win, while a loss there neither retries
        // nor ends the retries.
        after.endsRetries = !after.isRetried && mode.retrySetting;
    }
    return after;
}
