#pragma once

#include "engine/draw/draw_list.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

// Covers the picture of the camera on the same object and the panels before it, but for popups, for a change
// of scenery. It keeps its pace while the game's time stands still, but uncovers nothing before all that is
// to be seen has been drawn with its pictures, however long that takes.
class CameraFade : public Component {
public:
    CameraFade();
    // Uncovers the picture; `finished` follows when it is all there.
    void FadeIn(Callback<void()> finished = {}) { Start(0, std::move(finished)); }
    // Covers it.
    void FadeOut(Callback<void()> finished = {}) { Start(1, std::move(finished)); }
    // 0: all to be seen, 1: covered.
    float Value() const { return value_; }
    void SetValue(float value);

    void Shown() override;
    void Hidden() override { cover_.SetShown(false); }
    void Frame() override;
    void AfterFrame() override;

private:
    void Start(float goal, Callback<void()> finished);
    bool IsWaiting();
    // Only popups lie above the dark.
    void KeepTouches() const;

    float duration = 0.5f;
    Color color{0, 0, 0, 1};
    bool startsCovered = false;
    bool keepsTouches = false;  // from what lies in the dark
    float value_ = 0;
    float goal_ = 0;
    bool fading_ = false;
    bool waits_ = false;  // for pictures
    float waited_ = 0;    // seconds
    long since_ = 0;      // that frame
    DrawList cover_;
    Callback<void()> finished_;

public:
    FIELDS(CameraFade, duration, color, startsCovered, keepsTouches)
};
