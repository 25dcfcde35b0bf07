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
            return otherwise;
    }
}

}  // namespace

StartDecision DecideStart(const std::optional<std::string>& text, const std::string& version,
                          const std::optional<AuthData>& held, bool hasFetched, AppState state,
                          bool isDebug) {
    StartDecision decision;
    Auth auth;
    std::string error;
    if (!text || !ReadJson(*text, auth, &error)) {
        if (text) Log::Error("CheckAuth() unreadable start-up file - ", error);
        decision.appState = held ? AppState::Error : AppState::AppUpdate;
        decision.authData = held;
        decision.isFatal = !hasFetched;
        return decision;
    }
    decision.isFetched = true;
    const AuthData* entry = auth.android.Get(version);
    if (!entry) {
        decision.appState = AppState::AppUpdate;
        return decision;
    }
    decision.authData = *entry;
    decision.appState = StateOf(entry->active, state);
    if (!entry->option.empty()) {
        decision.isShowCouponBtn = entry->option[0] < 1;
        decision.switchesDebugOn = !isDebug && entry->option.size() > 1 && entry->option[1] >= 1;
    }
    return decision;
}
