#pragma once

#include <vector>

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// How fast the battle goes: normal or double. A touch changes it, and the choice is kept on the device, for
// stages and for the arena apart. The game's time is back to normal when the battle has been left.
class SpeedControl : public Component {
public:
    enum class Battle { Stage, Arena };

    static int Next(int speed) { return speed + 1 >= 2 ? 0 : speed + 1; }

    // As it was chosen, and free to be changed.
    void Apply();
    // Normal until the next Apply, whatever was chosen.
    void Lock();
    // Whoever watches at double speed still sees what beats the summoner: from that blow on it is normal.
    void Frame() override;
    void Destroyed() override;

private:
    void Show(int speed);
    void OnClickSpeedChange();

    Battle battle = Battle::Stage;
    bool isBeaten_ = false;
    std::vector<Ref<Object>> _Speed;  // one for each speed

    FIELDS(SpeedControl, battle, _Speed)
    ACTIONS(SpeedControl, OnClickSpeedChange)
};
ENUM_NAMES(SpeedControl::Battle, Stage, Arena)
