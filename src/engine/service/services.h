#pragma once

#include <memory>

#include "engine/service/accounts.h"
#include "engine/service/community.h"
#include "engine/service/reports.h"
#include "engine/service/rooms.h"

// The services outside the game that the client talks to. Local stand-ins serve until the application puts
// others in their place (see local.h); null means "not available on this device".
struct Services {
    std::unique_ptr<AccountService> accounts;
    std::unique_ptr<AccountProvider> google;
    std::unique_ptr<AccountProvider> apple;
    std::unique_ptr<PushService> push;
    std::unique_ptr<CrashCollector> crashes;
    std::unique_ptr<Analytics> analytics;
    std::unique_ptr<Attribution> attribution;
    std::unique_ptr<Community> community;
    std::unique_ptr<RoomService> rooms;

    static Services& Get();
    // A fresh set of stand-ins.
    static Services MakeLocal();
};
