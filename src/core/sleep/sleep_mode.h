#pragma once

#include <vector>

#include "engine/scene/component.h"

class Camera;
class TweenAlpha;

// The dark screen that covers the game after a chosen idle time: every camera but its own stops drawing,
// while the game goes on underneath and a small mark wanders about. Only its button wakes the game, but
// whoever was in another program meanwhile finds it as he left it.
class SleepMode : public Component {
public:
    static inline Ref<SleepMode> current;
    static inline int sleepTime = 0;  // idle seconds until it sleeps; 0 never
    static inline bool isSleepMode = false;
    static inline bool isLoading = false;          // idle time does not count meanwhile
    static inline bool isChangeSleepMode = false;  // a new screen asks to be put to sleep, too

    void Created() override;
    void Started() override;
    void AfterFrame() override;
    void OnClickExitSleep();
    void OnTweenFinish();

private:
    void Apply(bool sleeping);

    Ref<Camera> _SleepModeCamera;
    Ref<Object> _Main;
    Ref<Object> _Mark;
    Ref<TweenAlpha> _Tween;
    std::vector<Ref<Camera>> darkened_;  // that were at work
    bool cameUnseen_ = false;            // while another program was in sight
    float sleepTime_ = 0;
    bool isReverse_ = false;

    FIELDS(SleepMode, _SleepModeCamera, _Main, _Mark, _Tween)
    ACTIONS(SleepMode, OnClickExitSleep, OnTweenFinish)
};
