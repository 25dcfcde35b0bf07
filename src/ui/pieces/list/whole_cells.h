#pragma once

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Grid;

// Stands beside the CellGrid of a list that moves sideways. Its cells grow until only whole ones have room,
// and the list always comes to rest on one: <add.CellGrid cell="FoodChoice"/><add.WholeCells/>
class WholeCells : public Component {
public:
    void Created() override;
    void Shown() override { Resized(); }
    void Resized() override;

private:
    void Rest();

    Ref<Grid> cells_;
    float narrowest_ = 0;  // a cell as its layout has it

    FIELDS(WholeCells)
};
