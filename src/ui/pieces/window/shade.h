#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Marks what lies between a popup and all below it, which can neither be used nor read meanwhile.
class Shade : public Component {
public:
    FIELDS(Shade)
};
