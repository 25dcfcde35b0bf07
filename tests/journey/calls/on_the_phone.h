#pragma once

#include <SDL2/SDL.h>

#include "engine/draw/screen.h"
#include "engine/time/uptime_clock.h"
#include "tests/support/journey/journey.h"
#include "tests/support/picture.h"

// A player whose phone rings while the game runs in its window.
class OnThePhone : public JourneyTest {
protected:
    OnThePhone() {
        window_ = Window::Open({.offscreen = true});
        KeepDriverLoaded();
    }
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

private:
    void Tell(SDL_Event event) {
        SDL_PushEvent(&event);
        window_->Update();
    }

    std::unique_ptr<Window> window_;
};
