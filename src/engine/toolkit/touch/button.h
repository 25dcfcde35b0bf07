#pragma once

#include "engine/toolkit/touch/touch.h"

// A touch area that shows that it is pressed: it shrinks a little and changes its colour. Disabled in code
// (SetInteractive) it is grey and takes the touch without a click.
class Button : public TouchArea, public TouchListener {
public:
    bool IsInteractive() const { return interactive; }
    void SetInteractive(bool interactive);

    void Created() override;
    void OnTouchPress(bool down) override;

private:
    void ShowState();

    bool interactive = true;
    float pressedScale = 0.95f;
    Color pressedColor{0.8f, 0.8f, 0.8f, 1};
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};
    bool pressed_ = false;
    Color color_;
    Vec3 scale_{1};

public:
    FIELDS_OF(Button, TouchArea, interactive, pressedScale, pressedColor, disabledColor)
};
