#pragma once

#include <functional>
#include <memory>

#include "engine/maths.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/time/clock.h"
#include "engine/tween/ease.h"

class Object;
class TweenRun;

// How long a move takes: seconds, or as long as the way needs at a speed in units per second.
struct Pace {
    float seconds = 0;
    float perSecond = 0;
    Pace(float howLong) : seconds(howLong) {}
    float SecondsFor(float way) const { return perSecond > 0 ? way / perSecond : seconds; }

private:
    friend Pace AtSpeed(float unitsPerSecond);
    Pace() = default;
};
Pace AtSpeed(float unitsPerSecond);

// A motion written in code, one part after the other:
//
//     Tween(unit).MoveTo(place, 0.5f).Ease(Ease::OutBack).Then([=] { ... });
//     Tween(line).MoveLocalX(-4, 0.2f).Ease(Ease::OutCubic).Wait(2).MoveLocalX(w, 0.2f);
//     Tween(unit).MoveTo(home, AtSpeed(3)).Meanwhile().LookAt(home, 0.1f);
//
// It begins in the next frame. Each part starts from where the object is at that moment. It goes on while
// its object is hidden and ends silently with it. Copies stand for the same motion, so one can be kept to
// stop it.
class Tween {
public:
    Tween() = default;  // nothing that runs
    explicit Tween(Object& object);
    // Ends with the component, and moves its object.
    explicit Tween(Component& component);

    // Place in the world, or relative to the parent.
    Tween& MoveTo(const Vec3& place, Pace pace);
    Tween& MoveLocalTo(const Vec3& position, Pace pace);
    Tween& MoveLocalX(float x, Pace pace);
    Tween& ScaleTo(const Vec3& scale, float seconds);
    Tween& ScaleTo(float scale, float seconds) { return ScaleTo(Vec3(scale), seconds); }
    // Rotation in the world, the shorter way round.
    Tween& RotateTo(const Quat& rotation, float seconds);
    // Turns the object's front (+z) to a point in the world.
    Tween& LookAt(const Vec3& point, float seconds);
    // Trembles around wherever the object is, also while something else moves it.
    Tween& Shake(float seconds, float strength, int vibrations = 10, bool fadeOut = true);
    // Any number: a field of view, an alpha, a counter.
    Tween& Value(float from, float to, float seconds, std::function<void(float)> set);

    // How the part before it moves; Linear unless said.
    Tween& Ease(::Ease ease);
    // The next part starts together with the one before it.
    Tween& Meanwhile();
    Tween& Wait(float seconds);
    // Called when all before it is done.
    Tween& Then(Callback<void()> call);
    // Called so many seconds after the whole motion began.
    Tween& At(float seconds, Callback<void()> call);
    // Also runs while the game's time stands still.
    Tween& Unscaled();

    bool IsRunning() const;
    // Ends it where it is; nothing is called any more.
    void Stop();

private:
    std::shared_ptr<TweenRun> run_;
};

// Stops every code tween of an object.
void StopTweens(const Object& object);
