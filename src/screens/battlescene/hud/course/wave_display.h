#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ComponentTween;

// The mark of one wave: lit when it has begun, and pulsing while it is fought.
class WaveMark : public Component {
public:
    enum class State { Passed, Present, Later };
    void Show(State state);

private:
    Ref<ComponentTween> onObj;
    Ref<Object> offObj;

    FIELDS(WaveMark, onObj, offObj)
};

// One mark for each wave of the battle; its layout has as many as the longest battle needs.
class WaveDisplay : public Component {
public:
    void ShowWave(int wave, int maxWaves);  // from 1

private:
    std::vector<Ref<WaveMark>> _WaveObj;

    FIELDS(WaveDisplay, _WaveObj)
};
