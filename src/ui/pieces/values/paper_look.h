#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Stands on a piece that was made for leather and here lies on paper: its texts, symbols and sunk areas
// become those of paper, from here on down. Cells, buttons and whatever else has a ground of its own keep
// what is on them.
class PaperLook : public Component {
public:
    void Created() override;

private:
    FIELDS(PaperLook)
};
