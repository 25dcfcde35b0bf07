#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class ChildLayout;
class UILabelLocalize;
class WaveDisplay;

// The plate with the stage's name, its waves and the clock, as wide as the name needs.
class StageInfo : public Component {
public:
    void Show(const std::string& stage, int wave, int maxWaves);  // from 1

private:
    Ref<ChildLayout> _Row;
    Ref<UILabelLocalize> _StageName;
    Ref<WaveDisplay> _WaveDisplay;

    FIELDS(StageInfo, _Row, _StageName, _WaveDisplay)
};
