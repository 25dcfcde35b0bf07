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
    int active = 0;
    std::string msg;
    std::vector<int> option;
    FIELDS(AuthData, serverList, game_ko, game_en, asset, active, msg, option)
};

// The start-up file: entries by version for each platform. This client reads its own map only.
struct Auth {
    OrderedMap<std::string, AuthData> android;
    FIELDS(Auth, android)
};

enum class AppState { None, Maintenance, AppSelectUpdate, AppUpdate, Error };

// What the client knows of the start-up file. It outlives restarts within one process.
struct StartState {
    static inline bool isDebug = false;
    static inline std::string version;
    static inline std::optional<AuthData> authData = AuthData{};
    static inline AppState appState = AppState::None;
    static inline bool hasFetched = false;  // the file was read once
};

// What follows from a fetch of the start-up file.
struct StartDecision {
    AppState appState = AppState::None;
    std::optional<AuthData> authData;
    bool isFetched = false;
    std::optional<bool> isShowCouponBtn;
    bool switchesDebugOn = false;
    bool isFatal = false;  // nothing to go on with: the first fetch of the process failed
};

// `text` is none when the fetch failed; a text that cannot be read counts as failed too. `held` and
// `state` are what an earlier visit decided.
StartDecision DecideStart(const std::optional<std::string>& text, const std::string& version,
                          const std::optional<AuthData>& held, bool hasFetched, AppState state, bool isDebug);
