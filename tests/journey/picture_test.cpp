// The game in a window, while the system does what phones do.
#include "tests/support/picture.h"

#include <SDL2/SDL.h>

#include "app/tour/battles.h"
#include "tests/support/journey/journey.h"

namespace {

class PictureTest : public JourneyTest {
protected:
    PictureTest() {
        window = Window::Open({.offscreen = true});
        KeepDriverLoaded();
    }
    ~PictureTest() override {
        client = nullptr;
        window = nullptr;
    }

    // What the player sees now, with every picture in it.
    Image Take() {
        window->Draw();
        window->GetRenderer().DrawNext();  // what came to rest lies on whole pixels now
        window->Draw();
        return window->GetRenderer().Picture();
    }
    // As a phone does it when a call comes in.
    void LoseContext() {
        SDL_Window* system = SDL_GL_GetCurrentWindow();
        SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
        SDL_GL_CreateContext(system);
        SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
        SDL_PushEvent(&event);
        window->Update();
    }
    void ComeBackIn(const char* place) {
        client->Pass(2);
        const Image before = Take();
        LoseContext();
        const Image after = window->GetRenderer().Picture();
        EXPECT_TRUE(before.pixels == after.pixels) << place;
    }

    std::unique_ptr<Window> window;
};

}  // namespace

TEST_F(PictureTest, ComesBackAfterTheSystemHasTakenItAway) {
    StartAs("veteran");
    ComeBackIn("the town");
    Tour::SetOut(*client, {"Chapters/0", "StageRow3", "StageField"});
    client->See("FieldInterface");
    ComeBackIn("a field");
    Touch("Exit");
    client->See("LobbyScene");
    Tour::SetOut(*client, {"SPECIAL", "Chapters/0", "StageChallenge"});
    client->See("BattleUIPanel");
    ComeBackIn("a battle");
}
