#pragma once

#include "engine/toolkit/touch/touch.h"

// A touch area that shows that it is pressed: it shrinks a little and, if its sprite's atlas has a picture
// named like it with "_down", shows that one. Switched off (SetInteractive) it is grey and takes touches
// without a click.
class Button : public TouchArea, public TouchListener {
public:
    bool IsInteractive() const { return interactive; }
    void SetInteractive(bool interactive);

    void Created() override;
    void Hidden() override;
    void OnTouchPress(bool down) override;

private:
    void ShowInteractive();
    void ShowPressed(bool down);

    bool interactive = true;
    float pressedScale = 0.95f;
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};
    bool pressed_ = false;
    std::string sprite_;  // while it is not pressed
    Color color_;
    Vec3 scale_{1};

public:
    FIELDS_OF(Button, TouchArea, interactive, pressedScale, disabledColor)
};
