#include "engine/tween/ease.h"

#include <cmath>
#include <numbers>

namespace {

using Curve = float (*)(float time, float beyond);

// Each family is given by its In curve; Out is the same curve turned round, InOut one after the other.
float Quad(float t, float) {
    return t * t;
}
float Cubic(float t, float) {
    return t * t * t;
}
float Quint(float t, float) {
    return t * t * t * t * t;
}
float Circ(float t, float) {
    return 1 - std::sqrt(1 - t * t);
}
float Elastic(float t, float) {
    constexpr float PERIOD = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - PERIOD / 4) * 2 * std::numbers::pi_v<float> / PERIOD);
}
// It leaves the range by 4/27 s^3 / (s + 1)^2.
float Back(float t, float beyond) {
    constexpr float FOR_A_TENTH = 1.70158f;
    float s = FOR_A_TENTH;
    if (beyond != BACK_BEYOND)
        for (int i = 0; i < 20; ++i) s = std::cbrt(27.0f / 4 * beyond * (s + 1) * (s + 1));
    return t * t * ((s + 1) * t - s);
}

constexpr Curve FAMILIES[] = {Quad, Cubic, Quint, Circ, Elastic, Back};

}  // namespace

float Eased(Ease ease, float time, float beyond) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    int index = static_cast<int>(ease) - 1;
    Curve in = FAMILIES[index / 3];
    switch (index % 3) {
        case 0:
            return in(time, beyond);
        case 1:
            return 1 - in(1 - time, beyond);
        default:
            return time < 0.5f ? in(2 * time, beyond) / 2 : 1 - in(2 - 2 * time, beyond) / 2;
    }
}
