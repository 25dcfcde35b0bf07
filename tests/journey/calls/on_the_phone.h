#pragma once

#include "engine/draw/screen.h"
#include "engine/time/uptime_clock.h"
#include "tests/support/journey/window_journey.h"

// A player whose phone rings while the game runs in its window.
class OnThePhone : public WindowJourney {
protected:
    ~OnThePhone() override {
        client = nullptr;
        UptimeClock::skipped = {};
    }

    // The game stands still meanwhile, but time passes for the servers.
    void TakeCall() {
        constexpr int SECONDS = 30;
        Tell({.type = SDL_APP_WILLENTERBACKGROUND});
        client->Frame();
        client->Skip(SECONDS);
        UptimeClock::skipped += std::chrono::seconds(SECONDS);
        sandbox.Game().MoveClock(SECONDS);
        Tell({.type = SDL_APP_DIDENTERFOREGROUND});
        client->Frame();
    }
    void MoveFinger(Uint32 how, Vec2 place) {
        SDL_Event event{.type = how};
        event.tfinger.x = (place.x / Screen::Aspect() + 1) / 2;
        event.tfinger.y = (1 - place.y) / 2;
        Tell(event);
        client->Frame();
    }
    // No scene is on its way.
    void AwaitRest() {
        client->Until("rest", [&] { return !ResMgr::IsHurried() && !client->Sees("Curtain/Cover"); });
    }
};
