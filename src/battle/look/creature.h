#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// A creature that is one card. From the size of the card follow its shadow, its body under the finger, and
// the points where its gauges hang and where others meet it.
class Creature : public Component {
public:
    void Created() override;
    FIELDS(Creature)
};
