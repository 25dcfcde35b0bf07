#pragma once

#include <array>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// What can be switched during a battle: automatic play, the camera at the side, and the retry after it.
class BattleSwitches : public Component {
public:
    // Shows what is on. Only some battles can be retried by themselves.
    void Refresh();

private:
    void OnClickAuto();
    void OnClickSideView();
    void OnClickAutoRetry();

    std::array<Ref<Object>, 2> _Auto, _SideView, _AutoRetry;  // shown when it is on, and when it is off
    Ref<Object> _AutoRetryParent;

    FIELDS(BattleSwitches, _Auto, _SideView, _AutoRetry, _AutoRetryParent)
    ACTIONS(BattleSwitches, OnClickAuto, OnClickSideView, OnClickAutoRetry)
};
