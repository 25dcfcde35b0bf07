// The game in a window, while the system does what phones do.
#include "app/tour/battles.h"
#include "tests/support/journey/window_journey.h"

namespace {

class PictureTest : public WindowJourney {
protected:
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
        Tell({.type = SDL_RENDER_DEVICE_RESET});
    }
    void ComeBackIn(const char* place) {
        client->Pass(2);
        const Image before = Take();
        LoseContext();
        const Image after = window->GetRenderer().Picture();
        EXPECT_TRUE(before.pixels == after.pixels) << place;
    }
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
