/*
 * Gives each stud its layer for the count, then colours it or switches it off.
 */
#include "screens/battlescene/hud/status/magic_balls.h"

#include <algorithm>
#include <array>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(MagicBalls)

void MagicBalls::Show(int count) {
    static const std::array LAYERS{Color(1, 1, 1), Color(1, 0.92f, 0.016f), Color(1, 0, 0)};
    const int balls = static_cast<int>(_MaginBalls.size());
    for (int i = 0; i < balls; ++i) {
        const Ref<Sprite>& ball = _MaginBalls[static_cast<size_t>(i)];
        // With 5 studs and a count of 7, studs 0 and 1 have layer 2 and the others layer 1.
        const int layer = Layer(i, balls, count);
        ball->Owner().SetActive(layer > 0);
        // Layers above the third stay red.
        if (layer > 0)
            ball->SetColor(LAYERS[std::min<size_t>(static_cast<size_t>(layer), LAYERS.size()) - 1]);
    }
}
