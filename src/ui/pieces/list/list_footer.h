#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;

// Stands on a strip along the lower edge of a panel. While the strip is there, the panel's list ends above
// it, and stays where it was scrolled to.
class ListFooter : public Component {
public:
    void Shown() override { MakeRoom(true); }
    void Hidden() override { MakeRoom(false); }

private:
    void MakeRoom(bool isShown);

    bool isShown_ = false;

    FIELDS(ListFooter)
};
