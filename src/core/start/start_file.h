#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

// What the start-up file says for one version of the client.
struct AuthData {
    std::string serverList;  // where the player's game server is asked for
    std::string game_ko;
    std::string game_en;
    std::string asset;  // root address of the asset bundles; ends in "/"
    int active = 0;     // 0: closed; 1: open; 2: open, and an update is offered; 3: an update is demanded
    std::string msg;    // why it is closed
    // A 1 in the first place hides the coupon button, one in the second opens the log.
    std::vector<int> option;
    FIELDS(AuthData, serverList, game_ko, game_en, asset, active, msg, option)
};

// The start-up file: entries by version for each platform. This client reads its own map only.
struct Auth {
    OrderedMap<std::string, AuthData> android;
    FIELDS(Auth, android)
};

enum class AppState { None, Maintenance, AppSelectUpdate, AppUpdate };

// What the client knows of the start-up file. It outlives restarts within one process.
struct StartState {
    static inline bool isDebug = false;
    static inline std::string version;
    static inline std::optional<AuthData> authData = AuthData{};
    static inline AppState appState = AppState::None;
};

// What follows from the start-up file.
struct StartDecision {
    AppState appState = AppState::None;
    std::optional<AuthData> authData = std::nullopt;
    std::optional<bool> isShowCouponBtn = std::nullopt;
    bool switchesDebugOn = false;
};

// None for a text that cannot be read, such as the page of a network that wants a sign-in. `state` is what an
// earlier visit decided.
std::optional<StartDecision> DecideStart(const std::string& text, const std::string& version, AppState state,
                                         bool isDebug);
