#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/draw/gpu/window.h"
#include "engine/scene/stepped_world.h"
#include "engine/scene/world.h"

// Plays the game as a person would, by what is seen and touched, but faster. Whatever does not come about in
// time ends in a Stuck.
//
//     Player player;
//     ResMgr::LoadInit();
//     player.Touch("LoginButton");
//     player.Write("Name", "Harin");
//     player.See("LobbyScene");
class Player {
public:
    struct Stuck : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    // Somebody has closed the window, or wants the program to end.
    struct Stopped : std::runtime_error {
        Stopped() : runtime_error("stopped before its end") {}
    };

    // Without a window nothing is drawn.
    explicit Player(Window* window = nullptr) : window_(window) {}

    static constexpr double STEP = 1 / 30.0;
    double step = STEP;  // seconds that a frame plays
    void Frame();
    void Pass(double seconds);
    // Nobody plays for so long, and no frame passes.
    void Skip(double seconds) { stepped_.clock->now += seconds, skipped_ += seconds; }
    double Played() const { return stepped_.clock->now - skipped_; }
    // Gives up when the patience is at an end and the game has run for as many seconds: on a busy machine it
    // runs slowly.
    void Until(const std::string& what, const std::function<bool()>& hasComeAbout, double played);
    void Until(const std::string& what, const std::function<bool()>& hasComeAbout) {
        Until(what, hasComeAbout, longest);
    }

    // Objects go by their names; "ItemSelect/1" is one that stands somewhere below the other.
    bool Sees(const std::string& object) const;
    void See(const std::string& object);
    // Waits until the object can be touched: nothing may lie above it. The finger rests there for so many
    // seconds. What may come up in the meantime can make the touch needless.
    void Touch(const std::string& object, double held = 0, const std::function<bool()>& isNeedless = {});
    // A point of the screen (layout pixels), whatever lies there.
    void Tap(Vec2 place);
    // Into an input field, in the place of what stands there.
    void Write(const std::string& field, const std::string& text);
    void SavePicture(const std::filesystem::path& file, double toSettle = 0.6);

    double patience = 60;    // real seconds
    double longest = 300;    // played ones, but for those in which the game loads; there is time for a battle
    bool isQuick = false;    // taps everything twice
    bool staysAwake = true;  // keeps the game from saving the battery while it waits
    // Answers that are not late arrive in the next frame. On a busy machine they may take longer.
    bool awaitsAnswers = false;
    std::chrono::milliseconds longestAnswer{25};
    std::function<void()> eachFrame;  // right after it

    // Where the object is on the screen; what stands in the world is found through its camera, and touched on
    // its body.
    static Vec2 PlaceOf(const Object& object);

private:
    void Until(const std::function<std::string()>& what, const std::function<bool()>& hasComeAbout,
               double played);
    Object* Find(const std::string& object) const;

    SteppedWorld stepped_;
    Window* window_;
    double skipped_ = 0;
};
