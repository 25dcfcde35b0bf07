#pragma once

#include "engine/toolkit/touch/touch.h"
#include "engine/tween/tween.h"

// A touch area that shows that it is pressed: it shrinks a little and, if its sprite's atlas has a picture
// named like it with "_down", shows that one with all that stands on it a little lower. Small ones reach
// around themselves for the finger.
//
// Switched off (SetInteractive) it takes touches without a click and shows the picture "..._off" of its kind
// ("button_off" for "button_gold"), or is grey where there is none.
class Button : public TouchArea, public TouchListener {
public:
    bool IsInteractive() const { return interactive; }
    void SetInteractive(bool interactive);
    Event<> switched;  // on or off

    bool IsButton() const override { return true; }
    void Created() override;
    void Hidden() override;
    void OnTouchPress(bool down) override;

private:
    void ShowInteractive();
    void ShowPressed(bool down);
    float Springing() const;  // the share of its size that it reaches when it is let go
    void ShowPicture(bool down);
    void SetShare(float share);

    bool interactive = true;
    float pressedScale = 0.97f;
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};
    bool pressed_ = false;
    std::string sprite_;    // while it is not pressed
    std::string onSprite_;  // while it is not switched off
    Color color_;
    struct Lowered {
        Ref<Object> object;
        Vec3 position;
    };
    std::vector<Lowered> lowered_;
    Tween motion_;
    float share_ = 1;     // of its full size
    Vec3 scale_{1};       // the full size
    Vec3 shownScale_{0};  // what it was made

public:
    FIELDS_OF(Button, TouchArea, interactive, pressedScale, disabledColor)
};
