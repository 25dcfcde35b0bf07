#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;

namespace DBG {

// Frame rate, graphics device and memory, beside the console.
class SystemInfoWindow : public Component {
public:
    void Started() override;
    void Frame() override;
    void Show();
    // The frame rate stays.
    void Hide();
    void Fps();
    void SetSystemInfo();
    void OnClickChangeQuality() {}

private:
    Ref<Object> _Bg;
    Ref<Label> _FPS;
    Ref<Label> _Info;
    Ref<Object> _Quality;
    Ref<Label> _QualityName;
    float deltaTime_ = 0;  // smoothed

public:
    FIELDS(SystemInfoWindow, _Bg, _FPS, _Info, _Quality, _QualityName)
    ACTIONS(SystemInfoWindow, OnClickChangeQuality)
};

// The one console; its button opens and closes it.
class DebugWindow : public Component {
public:
    static inline Ref<DebugWindow> current;

    void Started() override;
    void OnLogWindowOnOff();

private:
    Ref<Object> _LogWindowObj;
    Ref<SystemInfoWindow> _SystemInfo;

public:
    FIELDS(DebugWindow, _LogWindowObj, _SystemInfo)
    ACTIONS(DebugWindow, OnLogWindowOnOff)
};

}  // namespace DBG
