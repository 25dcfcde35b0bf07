#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class TargetBase;
class TextList;

// For developers: all numbers of a unit that was touched, with what each is made of.
class DebugStatus : public Component {
public:
    enum class Numbers { Rounded, Exact };
    void Show(const TargetBase& unit, Numbers numbers = Numbers::Rounded);
    void HideDebugStatus();

private:
    Ref<TextList> _DState, _DBuff;

    FIELDS(DebugStatus, _DState, _DBuff)
    ACTIONS(DebugStatus, HideDebugStatus)
};
