#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;

// The studs that show how far a unit's skill has been charged. When all are lit, further ones light them
// again from the left in the next colour.
class MagicBalls : public Component {
public:
    // How often that one of `balls` has been lit: 0 is dark, then white, yellow and red.
    static int Layer(int ball, int balls, int count) {
        return count <= ball ? 0 : (count - 1 - ball) / balls + 1;
    }

    void Show(int count);

private:
    std::vector<Ref<Sprite>> _MaginBalls;  // their lit pictures

    FIELDS(MagicBalls, _MaginBalls)
};
