#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Turns its object all the time, like the rays behind a moment of joy: <add.Turning/>
class Turning : public Component {
public:
    void Frame() override;

private:
    float degrees = 6;  // a second

    FIELDS(Turning, degrees)
};
