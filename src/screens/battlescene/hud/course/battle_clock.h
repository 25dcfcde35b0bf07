#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// How long the battle has lasted, beside the label that shows it: <Label ...><add.BattleClock/></Label>
class BattleClock : public Component {
public:
    static constexpr int ORDER = 1;  // after a battle has begun anew

    // "02:14". After an hour it starts again.
    static std::string Text(int seconds);

    void Shown() override { Show(); }
    void AfterFrame() override { Show(); }

private:
    void Show();

    int shown_ = -1;

    FIELDS(BattleClock)
};
