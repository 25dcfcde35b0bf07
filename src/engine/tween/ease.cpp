#include "engine/tween/ease.h"

#include <cmath>
#include <numbers>

namespace {

using Curve = float (*)(float);

// Each family is given by its In curve; Out is the same curve turned round, InOut one after the other.
float Quad(float t) {
    return t * t;
}
float Cubic(float t) {
    return t * t * t;
}
float Quint(float t) {
    return t * t * t * t * t;
}
float Circ(float t) {
    return 1 - std::sqrt(1 - t * t);
}
float Elastic(float t) {
    constexpr float PERIOD = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - PERIOD / 4) * 2 * std::numbers::pi_v<float> / PERIOD);
}
float Back(float t) {
    constexpr float OVERSHOOT = 1.70158f;
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}

constexpr Curve FAMILIES[] = {Quad, Cubic, Quint, Circ, Elastic, Back};

}  // namespace

float Eased(Ease ease, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    int index = static_cast<int>(ease) - 1;
    Curve in = FAMILIES[index / 3];
    switch (index % 3) {
        case 0:
            return in(time);
        case 1:
            return 1 - in(1 - time);
        default:
            return time < 0.5f ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
    }
}
