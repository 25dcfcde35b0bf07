/*
 * Sends SDL events to the window and checks what it draws, reports and plays while it rests, is
 * hidden or comes back. The fixture pushes each event and updates the window at once, so the
 * effect is there for the next check. Frames are stepped by hand, which makes the counts
 * independent of real time.
 */
#include <SDL2/SDL.h>

#include <algorithm>

#include "engine/draw/input.h"
#include "engine/draw/quality.h"
#include "engine/scene/stepped_world.h"
#include "engine/sound/output.h"
#include "engine/sound/voice.h"
#include "engine/time/uptime_clock.h"
#include "tests/support/picture.h"
#include "tools/pack/sound/player.h"

namespace {

class WindowTest : public Picture, public SteppedWorld {
protected:
    WindowTest() { SoundOutput::UseMemory(); }
    ~WindowTest() override {
        // The flag is static and outlives the test, so it is put back here even if a test ends
        // early. The event does the same for a window left in the background.
        Graphics::isResting = false;
        Tell(SDL_APP_DIDENTERFOREGROUND);
    }

    void Tell(Uint32 type, Uint8 what = 0) {
        SDL_Event event{.type = type};
        if (type == SDL_WINDOWEVENT) event.window.event = what;
        SDL_PushEvent(&event);
        window->Update();
    }
    int PicturesInASecond() {
        int count = 0;
        for (int frame = 0; frame < 30; ++frame) {
            Step(1 / 30.0);
            window->Show(false);
            // A skipped frame leaves the renderer with an older number than the one just stepped,
            // and so adds 0.
            count += window->GetRenderer().DrawnFrame() == Time::FrameCount();
        }
        return count;
    }
};

}  // namespace

TEST_F(WindowTest, DrawsSeldomWhileItRestsAndNeverWhileHidden) {
    EXPECT_EQ(PicturesInASecond(), 30);
    Graphics::isResting = true;
    const int seldom = PicturesInASecond();
    EXPECT_TRUE(seldom >= 5 && seldom <= 10) << seldom;
    Graphics::isResting = false;

    const struct {
        Uint32 away, back;
        Uint8 hidden = 0, shown = 0;
    } ways[] = {{SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERFOREGROUND},
                {SDL_WINDOWEVENT, SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}};
    // Both events of the second way have the same type, and only hidden and shown tell them apart.
    for (const auto& way : ways) {
        Tell(way.away, way.hidden);
        EXPECT_EQ(PicturesInASecond(), 0);
        Tell(way.back, way.shown);
        EXPECT_EQ(PicturesInASecond(), 30);
    }
}

TEST_F(WindowTest, IsDrawnAnewOnceItWasCovered) {
    Take();
    Renderer& renderer = window->GetRenderer();
    EXPECT_FALSE(renderer.Draw());
    Tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_EXPOSED);
    EXPECT_TRUE(renderer.Draw());
}

TEST_F(WindowTest, TellsOnceThatThePlayerIsBack) {
    auto returns = [] {
        return std::ranges::count(Input::Take(), InputEvent::Kind::Return, &InputEvent::kind);
    };
    // Empties the queue, so that the counts below begin at zero.
    returns();
    Tell(SDL_APP_WILLENTERBACKGROUND);
    EXPECT_EQ(returns(), 0);
    Tell(SDL_APP_DIDENTERFOREGROUND);
    Tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    EXPECT_EQ(returns(), 1);
    // No event tells of the sleep itself. The skipped time has to be noticed at the next update,
    // whatever event brings it.
    UptimeClock::skipped = std::chrono::minutes(5);
    Tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_EXPOSED);
    UptimeClock::skipped = {};
    EXPECT_EQ(returns(), 1) << "with its lid closed a computer sleeps without a word";
}

TEST_F(WindowTest, MusicPausesInTheBackground) {
    Voice music;
    music.SetClip(SoundClip::Read(PlaySound("tone\n  a4:20", "test"), "test"));
    ASSERT_TRUE(music.Clip()->IsMusic());
    music.Play();
    SoundOutput::Advance(1);
    Tell(SDL_APP_WILLENTERBACKGROUND);
    EXPECT_EQ(std::ranges::max(SoundOutput::Advance(5)), 0);
    Tell(SDL_APP_DIDENTERFOREGROUND);
    SoundOutput::Advance(1);
    // One second before the pause and one after it make 2; the five in the background do not
    // count.
    EXPECT_NEAR(music.Position(), 2, 0.1f) << "goes on where it was";
}
