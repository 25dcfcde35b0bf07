/*
 * Reads the start-up file, finds the entry for the client's version and derives the state and the
 * switches from it. An unreadable text gives no decision, while a missing entry demands an update.
 */
#include "core/start/start_file.h"

#include "engine/log.h"
#include "engine/record/json.h"

namespace {

AppState StateOf(int active, AppState otherwise) {
    switch (active) {
        case 0:
            return AppState::Maintenance;
        case 1:
            return AppState::None;
        case 2:
            return AppState::AppSelectUpdate;
        case 3:
            return AppState::AppUpdate;
        default:
            // An unknown number keeps the state that the caller passed in.
            return otherwise;
    }
}

}  // namespace

std::optional<StartDecision> DecideStart(const std::string& text, const std::string& version, AppState state,
                                         bool isDebug) {
    Auth auth;
    std::string error;
    if (!ReadJson(text, auth, &error)) {
        Log::Error("CheckAuth() unreadable start-up file - ", error);
        return std::nullopt;
    }
    const AuthData* entry = auth.android.Get(version);
    if (!entry) {
        Log::Error("The start-up file does not name version ", version, ": it has to be updated");
        return StartDecision{.appState = AppState::AppUpdate};
    }
    StartDecision decision{.appState = StateOf(entry->active, state), .authData = *entry};
    if (!entry->option.empty()) {
        // A first option of 1 gives false, 0 gives true; an empty list leaves the button
        // undecided.
        decision.isShowCouponBtn = entry->option[0] < 1;
        decision.switchesDebugOn = !isDebug && entry->option.size() > 1 && entry->option[1] >= 1;
    }
    return decision;
}
