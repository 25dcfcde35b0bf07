#pragma once

#include "engine/record/fields.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/pieces/values/holding.h"

// A button that clicks again and again while it is held: <Use layout="IconButton" ...><add.Repeating/></Use>
class Repeating : public Component, public TouchListener {
public:
    void OnTouchPress(bool down) override { holding_.Press(down); }
    void Frame() override;
    void Hidden() override { holding_.Press(false); }

private:
    Holding holding_;

    FIELDS(Repeating)
};
