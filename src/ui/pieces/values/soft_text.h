#pragma once

#include <optional>

#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on a ground on which "soft" cannot be read: what its layout writes in that colour, from here on
// down, has another one. <add.SoftText color="white"/>
class SoftText : public Component {
public:
    void Created() override;

private:
    std::optional<Color> color;

    FIELDS(SoftText, color)
};
