#pragma once

#include <SDL2/SDL.h>

#include "tests/support/journey/journey.h"
#include "tests/support/picture.h"

// A player whose game runs in its window, while the system does what phones do.
class WindowJourney : public JourneyTest {
protected:
    WindowJourney() {
        window = Window::Open({.offscreen = true});
        KeepDriverLoaded();
    }
    ~WindowJourney() override { client = nullptr; }  // before its window

    void Tell(SDL_Event event) {
        SDL_PushEvent(&event);
        window->Update();
    }

    std::unique_ptr<Window> window;
};
