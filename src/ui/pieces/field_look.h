#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Beside an input field on its sprite: a gold edge while it is written in, a red one after what was written
// was refused, until it is written in again.
class FieldLook : public Component {
public:
    void SetRefused(bool refused) { isRefused_ = refused; }
    void AfterFrame() override;

private:
    bool isRefused_ = false;

    FIELDS(FieldLook)
};
