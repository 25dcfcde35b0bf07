#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Moves the widget on its object sideways, as little as it takes to have all of it on the screen: for a sheet
// that hangs from something narrower than itself. <Sprite ...><add.Edges
// right="22"/><add.StaysOnScreen/></Sprite>
class StaysOnScreen : public Component {
public:
    void AfterFrame() override;

    FIELDS(StaysOnScreen)
};
