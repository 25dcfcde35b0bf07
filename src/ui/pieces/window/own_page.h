#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on the picture of a window that is a place of its own: it takes the place of the desk that windows
// stand on (EveningPage).
class OwnPage : public Component {
public:
    void Created() override;

    FIELDS(OwnPage)
};
