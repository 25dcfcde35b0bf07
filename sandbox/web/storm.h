#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "engine/record/fields.h"
#include "sandbox/game/dice.h"
#include "sandbox/web/server.h"

// Bad weather on the way to the servers: some answers are refused, late, lost or damaged, by chance, but the
// same ones for the same seed and the same requests.
class Storm {
public:
    struct Figures {
        int requests = 0, refused = 0, late = 0, lost = 0, damaged = 0;
        FIELDS(Figures, requests, refused, late, lost, damaged)
    };

    void Begin(uint64_t seed);
    // What it has come to since it began.
    Figures End();
    // What happens to the next answer from that path on its way.
    std::optional<WebServer::Trouble> Meet(const std::string& path);
    // The number with which the game server refuses this request; 0: it is carried out. One that is sent
    // again may have been carried out already and is never refused.
    int Refusal(const WebRequest& request);

private:
    std::mutex mutex_;
    bool isRaging_ = false;
    uint64_t seed_ = 0;
    std::map<std::string, int> met_;  // requests by path
    Dice dice_{0};                    // for refusals
    Figures figures_;
    std::string last_;  // the request before
};
